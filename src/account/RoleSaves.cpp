/*
 * Moves saved records between this device and the server. Upwards, changed types gather in a list
 * until a timer sends them in one request, or ReqUploadSaves sends the full set. Downwards,
 * LoginRoles starts a chain: each reply is written to the device and leads to the next request,
 * until the count reaches zero or something fails. The chain's count and callbacks sit in one
 * global RoleLogin, so only one login can run at a time.
 */
#include "account/RoleSaves.h"

#include <map>

#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "account/saves/DBDataMrg.h"
#include "app/GameAppStateManager.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/encoding/Digest.h"
#include "core/ex/Encode.h"
#include "db/db_game.pb.h"
#include "lang/Statics.h"
#include "lang/Text.h"
#include "net/CNetRecvMsg.h"
#include "net/Json.h"
#include "net/records/Login.h"
#include "net/records/LoginRequests.h"
#include "net/records/ServerControl.h"
#include "net/send/Login.h"

using enum DB_TYPE;
using Bus = MessageDispatcher<MsgConst>;
using Records = DBDataMrg::ArchiveMap;

namespace {

constexpr const char* kUpload = "ProxyUser.Upload";
// Shared by the full upload, the digest and TakeOver, so a type added here takes part in all
// three.
constexpr DB_TYPE kOfRole[] = {
    ROLE_DB, INFO_DB,  QUEST_DB,  GHOSTGOD_DB, INSTANCEBASE_DB, INSTANCE_DB,        OPERRATIONACTIVITY_DB, ITEMBAG_DB,
    ITEM_DB, EQUIP_DB, GEMPOS_DB, SKILL_DB,    ACTIVITY_DB,     CHAPTERACTIVITY_DB, NPCSTORE_DB,           COUNTER_DB};

uint64 Role() { return AccountSystem::Instance()->accountData().role_id(); }

Records AllRecords() {
  Records all = {{NameOf(ACCOUNT_INFO), ToText(AccountSystem::Instance()->accountData())}};
  for (DB_TYPE type : {ID_SEED_INFO, PLAYER_DB}) all[NameOf(type)] = DBDataMrg::GetArchiveString(type, 0);
  for (DB_TYPE type : kOfRole) all[NameOf(type)] = DBDataMrg::GetArchiveString(type, Role());
  return all;
}

}  // namespace

// ---- To the server

void ProxyUser::AddSaveTypeList(DB_TYPE type) {
  // During a login the records are being replaced with the server's, so changes aren't queued
  // then. OnLoginEnd opens the way again.
  if (isLoginAccing || Role() == 0 || !DBDataMrg::IsOfRole(type)) return;
  if (!Has(needUploadSaveTypeList_, type)) needUploadSaveTypeList_.push_back(type);
  // These change all the time in a fight.
  const bool canWait =
      (type == DAILY_TASK_DB || type == ACHIEVEMENT_DB) && !GameAppStateManager::IsIn(GameAppState::MainCity);
  // Each change restarts the wait: with changes at 0 s and 1 s, one upload follows at 2.5 s. The
  // latest change sets the delay for the whole list.
  TimerBehaviour::Instance()->RemoveTimer(kUpload);
  TimerBehaviour::After(canWait ? 5 : 1.5f, On<&ProxyUser::UploadDataList>(this), true, kUpload);
}

void ProxyUser::UploadDataList() {
  ReqRoleSave request;
  // The list is emptied before the records are read, so a type added from here on waits for the
  // next upload. The text is today's state, not that of the moment it was queued.
  for (DB_TYPE type : std::exchange(needUploadSaveTypeList_, {}))
    request.dataDict[NameOf(type)] = DBDataMrg::GetArchiveString(type, Role());
  if (!request.dataDict.empty()) CClientSendMessage::SendRoleSaveReq(std::move(request));
}

void ProxyUser::ReqUploadSaves() {
  if (!Role()) return;
  ReqRoleSave request;
  request.dataDict = AllRecords();
  CClientSendMessage::SendRoleSaveReq(std::move(request));
}

// Compares digests, so names, order and case must match the server's way exactly. Empty records
// are left out, the session key comes last, and the whole text is lowered before hashing.
bool RoleSaves::CheckNeedUpdateSave(const std::string& md5) {
  std::map<std::string, std::string> sorted;
  // A space sorts before letters but an underscore after capitals, so ITEM_DB comes before
  // ITEMBAG_DB only with the replacement.
  for (auto& [kind, text] : AllRecords())
    if (!text.empty()) sorted[Replace(kind, "_", " ")] = kind + text;  // by words, not by letters
  std::string all;
  for (auto& entry : sorted) all += entry.second;
  all += ProxyUser::Instance()->SessionKey;
  return ProxyUser::GetCiphertext(Lower(all)) != Ex::Upper(md5);
}

std::string ProxyUser::GetCiphertext(const std::string& text) { return Ex::Upper(Md5Text(text)); }

// ---- From the server

namespace {

struct RoleLogin {
  size_t left = 0;
  Action<> success;
  Action<int32> failed;
};

// What the server doesn't keep goes here, too. Nothing has changed when the account's record can't be read.
void TakeOver(const Records& role) {
  auto roles = ProxyUser::Instance()->mRoles;  // the login may have brought the account's records already
  // Both account records must be there, or neither is used and the role's reply supplies them.
  const bool hasAccount = roles && !roles->StorableDic.Or(NameOf(ACCOUNT_INFO)).empty() &&
                          !roles->StorableDic.Or(NameOf(PLAYER_DB)).empty();
  const Records& account = hasAccount ? roles->StorableDic : role;
  Proto::DB::AccountInfo info;
  if (!Role() || !FromText(account.Or(NameOf(ACCOUNT_INFO)), info)) Give("the account's record can't be read");
  for (DB_TYPE type : kOfRole) DBDataMrg::SaveRoleArchiveString(type, role.Or(NameOf(type)), Role());
  // Not in kOfRole, so it is taken over here although full uploads and the digest leave it out.
  DBDataMrg::SaveRoleArchiveString(ACHIEVEMENT_DB, role.Or(NameOf(ACHIEVEMENT_DB)), Role());
  for (DB_TYPE type : {ID_SEED_INFO, PLAYER_DB}) DBDataMrg::SaveCommonArchiveString(type, account.Or(NameOf(type)));
  // Comes last because Role() reads this very data, and the records above must go under the role
  // in play.
  AccountSystem::Instance()->SetAccountData(info);
}

void End(int32 why) {
  // Emptied before a callback runs, so that callback may start another login without having it
  // wiped afterwards.
  const auto login = std::exchange(Global<RoleLogin>(), {});
  auto user = ProxyUser::Instance();
  user->OnLoginEnd();
  if (why) return login.failed(why);
  user->ReqServerControl(nullptr, nullptr);
  login.success();
}

void OnRoleData(const CNetRecvMsg& msg);

void LoginNextRole() {
  const auto state = GameAppStateManager::GetCurrentWorldState();
  // Asked before the battle check, so a chain that has finished succeeds even if a battle has
  // begun. With 2 roles the count goes 2, 1, 0 and two requests are sent; with none, success comes
  // at once.
  if (Global<RoleLogin>().left == 0) return End(0);
  if (state == GameAppState::BattlePVE || state == GameAppState::BattlePVP) return End(-1);
  Global<RoleLogin>().left--;
  CClientSendMessage::SendRoleDataLoadReq(On<&OnRoleData>(), [] { End(-1); });
}

void OnRoleData(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgDataJson<RecUserLogin>();
  if (!reply || reply->result) return End(reply ? reply->result : -1);
  if (!Guard("the records of a role", [&] { TakeOver(reply->StorableDic); })) return End(-1);
  Bus::SendMessage(MsgConst::Msg_GetRoleData, 0);
  LoginNextRole();
}

}  // namespace

void RoleSaves::LoginRoles(size_t roles, Action<> success, Action<int32> failed) {
  Global<RoleLogin>() = {roles, std::move(success), std::move(failed)};
  LoginNextRole();
}
