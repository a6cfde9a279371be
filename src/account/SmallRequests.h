/*
 * Declares small requests to the web services together with the replies they are read into. A
 * request derives from FormReq, names its reply type and passes its message code and fields to the
 * base when it is made. The caller then sets the callbacks and calls HttpRequest. Replies derive
 * from WebRecBase and list their members in Fields under the names used in the answer. Requests
 * without data of their own in the reply use WebRecBase itself.
 */
#pragma once
#include "account/AccountRequests.h"
#include "features/quests/tasks/TaskInfo.h"
#include "lang/Numbers.h"
#include "net/records/Login.h"

// What the web services answer besides. All but the daily tasks wait for somebody to ask:
//
//   ReqRecordDrawGifts request(drawId, giftId);
//   request.ReqSuccessCallback = ...;
//   request.HttpRequest();

// One whose fields are known when it is made.
template <class Reply = WebRecBase>
class FormReq : public WebReq<Reply> {
 protected:
  // The fields are moved into the request, so later changes to the caller's variables don't reach
  // it. Without a second argument the request adds nothing of its own to the form.
  explicit FormReq(WEB_MSG code, WebRequest::Pairs own = {}) : WebReq<Reply>(code), own_(std::move(own)) {}
  // The fields go behind those already in the form. They are copied, not moved, so the request
  // still has them afterwards.
  void AddFields(WebRequest::Pairs& form) const override { form.insert(form.end(), own_.begin(), own_.end()); }

 private:
  WebRequest::Pairs own_;
};

struct RecServerTime : WebRecBase {
  // Both are texts; whoever calculates with the time has to parse it first.
  std::string time, dateTime;  // seconds since 1970, and the same for people
  void Fields(FieldList& f) {
    // This Fields takes the place of the one in WebRecBase, so the base has to be called by name
    // or its fields would be left out. The other replies here follow the same rule.
    WebRecBase::Fields(f);
    f("time", time)("dateTime", dateTime);
  }
};
struct ReqServerTime final : FormReq<RecServerTime> {
  ReqServerTime() : FormReq(WEB_MSG::REQ_SERVER_TIME) {}
};

// ---- Roles and gifts

struct RecRoleName : WebRecBase {
  std::string uid, name, key;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("uid", uid)("name", name)("key", key);
  }
};
struct ReqRoleName final : FormReq<RecRoleName> {
  explicit ReqRoleName(const std::string& name);
};
struct ReqRoleRandName final : FormReq<RecRoleRandName> {  // in the service's own language
  ReqRoleRandName() : FormReq(WEB_MSG::REQ_RAND_NAME) {}
};

struct ReqAddConsumption final : FormReq<> {
  explicit ReqAddConsumption(int32 consumption)
      : FormReq(WEB_MSG::REQ_ADD_CONSUMPTION, {{"consumption", std::to_string(consumption)}}) {}
};
struct ReqRecordDrawGifts final : FormReq<> {
  // Numbers are turned into text because the form carries names and values as strings. The field
  // names are all lower case here, unlike the parameters.
  ReqRecordDrawGifts(int32 drawId, int32 giftId)
      : FormReq(WEB_MSG::REQ_RECORD_DRQWED_GIFTS,
                {{"drawid", std::to_string(drawId)}, {"giftid", std::to_string(giftId)}}) {}
};
struct ReqResetNum final : FormReq<> {
  ReqResetNum(int32 resetType, int32 reduceCount)
      : FormReq(WEB_MSG::REQ_RESET_NUM,
                {{"resettype", std::to_string(resetType)}, {"reducecount", std::to_string(reduceCount)}}) {}
};
struct ReqRecordSoldGiftBags final : FormReq<> {
  explicit ReqRecordSoldGiftBags(int32 giftBagId)
      : FormReq(WEB_MSG::REQ_RECORD_SOLD_GIFTBAGS, {{"giftbagid", std::to_string(giftBagId)}}) {}
};
struct ReqResetSoldGiftBags final : FormReq<> {
  explicit ReqResetSoldGiftBags(int32 costGold)
      : FormReq(WEB_MSG::REQ_RESET_SOLD_GIFTBAGS, {{"costgold", std::to_string(costGold)}}) {}
};
struct ReqResetDrawedGifts final : FormReq<> {
  explicit ReqResetDrawedGifts(int32 lotteryId)
      : FormReq(WEB_MSG::REQ_RESET_DRAWED_GIFTS, {{"lotteryid", std::to_string(lotteryId)}}) {}
};

// ---- Archives

using SavesByKind = Map<std::string, std::string>;  // under the names of DB_TYPE

struct ReqUploadUserSave final : FormReq<> {
  explicit ReqUploadUserSave(const SavesByKind& saves);
};
// Takes the same map as ReqUploadUserSave, but has its own message code and sends the account
// along.
struct ReqUploadAccSave final : FormReq<> {
  explicit ReqUploadAccSave(const SavesByKind& saves);
};

struct RecLoadUserSave : WebRecBase {
  std::string UserSave;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("UserSave", UserSave);
  }
};
struct ReqLoadUserSave final : FormReq<RecLoadUserSave> {
  // columnId says which column is meant. The entries of RecSaveList carry theirs as Cid.
  ReqLoadUserSave(const std::string& verifyKey, int32 columnId)
      : FormReq(WEB_MSG::REQ_LOAD_USERSAVE, {{"verify_key", verifyKey}, {"columnid", std::to_string(columnId)}}) {}
};

struct UserListData {
  std::string Content, SaveTime;
  int32 Cid = 0;  // its column
  // An entry of a list and not a reply by itself, so there is no WebRecBase to call. The same
  // holds for RoleRankInfo.
  void Fields(FieldList& f) { f("Content", Content)("SaveTime", SaveTime)("Cid", Cid); }
};
struct RecSaveList : WebRecBase {
  std::vector<UserListData> SaveList;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("SaveList", SaveList);
  }
};
struct ReqSaveList final : FormReq<RecSaveList> {
  ReqSaveList() : FormReq(WEB_MSG::REQ_SAVE_LIST) {}
};
// Writes one text to a chosen column, whereas ReqUploadUserSave sends a whole map of saves by kind
// and names no column.
struct ReqUploadUserSaveById final : FormReq<> {
  ReqUploadUserSaveById(int32 columnId, const std::string& userSave)
      : FormReq(WEB_MSG::REQ_UPLOAD_USERSAVE_BY_ID, {{"columnid", std::to_string(columnId)}, {"usersave", userSave}}) {}
};

// ---- Accounts

struct ReqSaveUserTags final : FormReq<> {
  // One tag goes with each request: its name is the value of the field "key", not a field name
  // itself.
  ReqSaveUserTags(const std::string& key, const std::string& value)
      : FormReq(WEB_MSG::REQ_SAVE_USER_TAGS, {{"key", key}, {"value", value}}) {}
};
// Sends only the new password, as "pwd". ReqChangeACCPwd has another message code, names the
// account too and calls the field "password"; the two can't be exchanged.
struct ReqChangePwd final : FormReq<> {
  explicit ReqChangePwd(const std::string& password) : FormReq(WEB_MSG::REQ_USER_CHANGE_PWD, {{"pwd", password}}) {}
};
struct ReqChangeACCPwd final : FormReq<> {
  explicit ReqChangeACCPwd(const std::string& password);
};

struct RecGetInviteAward : WebRecBase {
  std::string Awards;
  int32 InviteCnt = 0;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("Awards", Awards)("InviteCnt", InviteCnt);
  }
};
struct ReqGetInviteAward final : FormReq<RecGetInviteAward> {
  explicit ReqGetInviteAward(const std::string& inviter)
      : FormReq(WEB_MSG::REQ_GET_INVITE_AWARD, {{"inviter", inviter}}) {}
};
// Has no fields of its own, so the message code alone says what is wanted.
struct ReqMarkAsSkilledPlayer final : FormReq<> {
  ReqMarkAsSkilledPlayer() : FormReq(WEB_MSG::REQ_MARK_AS_SKILLED_PLAYER) {}
};
struct ReqAccountRoleListInfo final : FormReq<RecAccountRoleList> {
  ReqAccountRoleListInfo(const std::string& accountName, const std::string& password, const std::string& type);
};

struct RecVerifyThirdLogin : WebRecBase {
  std::string accountId;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("accountId", accountId);
  }
};
struct ReqVerifyThirdLogin final : FormReq<RecVerifyThirdLogin> {  // of another provider's account
  ReqVerifyThirdLogin(const std::string& thirdSession, const std::string& thirdUserId);
};

// ---- Ranks and tasks

struct RoleRankInfo {
  // All four are texts, also the rank and the time, while RecRoleRank holds the player's own as
  // numbers. Comparing an entry with him needs a conversion.
  std::string crtime, TimeSpent, name, Rank;
  void Fields(FieldList& f) { f("crtime", crtime)("TimeSpent", TimeSpent)("name", name)("Rank", Rank); }
};
struct RecRoleRank : WebRecBase {
  int32 UserRank = 0;
  float UserSpentTime = 0;
  std::vector<RoleRankInfo> RankList;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("UserRank", UserRank)("UserSpentTime", UserSpentTime)("RankList", RankList);
  }
};
// Despite its name this has to do with ranks: it sends REQ_UPDATE_ROLERANK and reads the list and
// the player's own place into RecRoleRank.
struct ReqRoleTask final : FormReq<RecRoleRank> {
  ReqRoleTask() : FormReq(WEB_MSG::REQ_UPDATE_ROLERANK) {}
};
// The answer to a score is a plain WebRecBase without ranks; those come with ReqRoleTask.
struct ReqRoleScore final : FormReq<> {
  ReqRoleScore(const std::string& name, float spentTime)
      : FormReq(WEB_MSG::REQ_UPDATE_ROLESCORE, {{"name", name}, {"spenttime", Decimals(spentTime, 2, 2)}}) {}
};

// The constructors of both task requests are in the source file, where the client's shared fields
// are put together.
struct ReqDailyTask final : FormReq<RecDailyTask> {
  ReqDailyTask();
};
struct ReqAddupTask final : FormReq<RecAddupTask> {
  ReqAddupTask();
};
