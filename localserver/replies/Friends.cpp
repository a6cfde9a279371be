/*
 * Keeps the friends, requests, blocks and recent chats of roles, and answers what clients ask
 * about them. A request stands on both sides, in applied of the one who asks and in applicants of
 * the one asked, and Befriend turns such a pair into an entry in friends on both sides. A handler
 * changes the lists of its own player directly, while Forget, Befriend and Apply also save the
 * other role and send its player the news if he is playing. TellFriends and TellOfChange spread a
 * role's coming, going or new looks to those who have it in a list. Whatever leaves here as a list
 * is built afresh from role ids by InfoOf.
 */
#include "localserver/replies/Friends.h"

#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_friend.pb.h"
#include "cs/cs_head_icon.pb.h"
#include "data/TableEnums.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Roles.h"
#include "localserver/rules/GuildNews.h"
#include "localserver/rules/Social.h"

using namespace Proto::CS;

namespace local {

// The role must exist, as the result of Find is used unchecked. Ids out of stored lists therefore
// go through InfosOf, which drops those that no longer lead to a role.
FriendInfoTemp InfoOf(House& house, uint64 id) {
  auto& role = *house.roles.Find(id);
  FriendInfoTemp info;
  info.UserId = id;
  info.ServerId = 1;
  info.UserName = role.info->name();
  info.ZDL = role.info->combat_power();
  info.UserLv = role.info->level();
  info.TopLv = role.info->top_level();
  info.IsOnLine = house.Playing(id);  // a robot answers no invitation: its likeness comes
  // A robot was last seen just now, whenever somebody looks.
  info.offlineTime = IsRobot(id) ? DateHere() : role.social.lastSeen;
  info.JOB = role.info->role_job();
  info.CampId = role.info->camp();
  return info;
}

namespace {

std::vector<FriendInfoTemp> InfosOf(House& house, const std::vector<uint64>& roles) {
  std::vector<FriendInfoTemp> infos;
  for (uint64 role : roles)
    if (house.roles.Find(role)) infos.push_back(InfoOf(house, role));
  return infos;
}

// Besides answering the request, this fills the list that ShowList sends unasked, so the unread
// counts are the same either way.
int32 ListFriends(Session& session, ResFriendList& reply) {
  auto& social = session.Role()->social;
  for (auto& info : InfosOf(session.house, social.friends))
    reply.FriendList.push_back({.FriendInfo = info, .OfflineNum = social.unread.Or(info.UserId)});
  return 0;
}

// Sends one of a player's lists anew, after somebody else has changed what stands there.
void ShowList(House& house, uint64 id, std::vector<uint64> Social::*list) {
  // Someone who isn't playing needs no message: his lists are built anew when he asks for them.
  Session* session = house.Playing(id);
  if (!session) return;
  // Friends need a message of their own, because it carries the number of unread messages with
  // each entry. Applicants and applied share a type and differ only in the message id; blocked and
  // recent have no case here and must not be passed.
  if (list == &Social::friends) {
    ResFriendList friends;
    ListFriends(*session, friends);
    return session->Send(CT_Friend, CC_FriendListGetRes, friends);
  }
  FriendListReply others;
  others.FriendList = InfosOf(house, session->Role()->social.*list);
  session->Send(CT_Friend, list == &Social::applied ? CC_FriendAddListGetRes : CC_FriendApplyListGetRes, others);
}

// Removes an id from one list of one role. If it wasn't there, nothing is saved and nothing sent,
// so callers can try lists without looking first.
void Forget(House& house, uint64 id, uint64 other, std::vector<uint64> Social::*list) {
  Role* role = house.roles.Find(id);
  if (!role || std::erase(role->social.*list, other) == 0) return;
  house.roles.Save(id);
  ShowList(house, id, list);
}

// What others see of a role, wherever they see it.
std::string LooksOf(const Role& role) {
  // The result is only compared with an earlier one and never read back, so any text will do that
  // differs when one of these values does. A value that others get to see but that is missing here
  // would change without anybody being told.
  auto& info = *role.info;
  std::string looks = info.name() + role.heads->SerializeAsString();
  for (int32 value :
       {info.level(), info.top_level(), info.combat_power(), info.role_job(), info.skill_type(), info.camp()})
    looks += "," + std::to_string(value);
  return looks;
}

// Whoever accepts him takes him for what his request says.
void ShowToAsked(House& house, const Role& role) {
  for (uint64 id : role.social.applied) ShowList(house, id, &Social::applicants);
}

}  // namespace

void TellOfChange(Session& session) {
  Role* role = session.Role();
  // The first call with a role only remembers its looks, as there is nothing yet to compare them
  // with. Later calls store the new looks before anything is sent, so one change is told once.
  const std::string before = role ? std::exchange(session.looks, LooksOf(*role)) : "";
  if (before.empty() || before == session.looks) return;
  House& house = session.house;
  GetHeadIconInfoRes heads;
  auto& entry = *heads.add_info_map();
  entry.set_key(session.roleId);
  *entry.mutable_value() = *role->heads;
  for (Session* other : house.sessions)  // he also stands in chats, and among members
    if (other != &session && other->Role()) other->Send(CT_HeadIcon, CC_GetHeadIconInfoRes, heads);
  // These lists hold full entries of each friend, so a new name or level reaches friends only when
  // the whole list is sent again.
  for (uint64 id : role->social.friends) ShowList(house, id, &Social::friends);
  ShowToAsked(house, *role);
  if (Guild* guild = house.guilds.Of(session.roleId))
    TellMembers(house, *guild, CC_GuildInfoRes, Describe(house, guild));
}

// Friends get a short message with the id, but those whom the role has asked get their whole list
// of applicants again, since InfoOf puts the online state and the last time into it.
void TellFriends(House& house, uint64 id, bool isThere) {
  Role* role = house.roles.Find(id);
  if (!role) return;
  // Set on coming as well as on going, and before the lists are built below, which show this time
  // for a player.
  role->social.lastSeen = DateHere();
  house.roles.Save(id);
  TrapFriendOnline trap;
  trap.roleId = id;
  for (uint64 other : role->social.friends)
    if (auto* session = house.Playing(other))
      session->Send(CT_Friend, isThere ? CC_FriendOnlineTrap : CC_FriendOfflineTrap, trap);
  ShowToAsked(house, *role);
}

void RemoveFromFriends(House& house, uint64 gone) {
  // Goes through all roles and not just the friends of the one that leaves, because chats, blocks
  // and recent entries can be on one side only.
  for (uint64 id : house.roles.All()) {
    auto& social = house.roles.Find(id)->social;
    size_t found = social.chats.erase(gone) + social.unread.erase(gone);
    for (auto* list : {&social.blocked, &social.recent}) found += std::erase(*list, gone);
    // Saves for the chats, unread counts, blocks and recent entries alone; Forget saves by itself
    // when it removes something.
    if (found) house.roles.Save(id);
    for (auto list : {&Social::friends, &Social::applicants, &Social::applied}) Forget(house, id, gone, list);
  }
}

namespace {

// A value that isn't a number counts as 0. As the limits are compared with >=, even an empty list
// is then full, and nobody can be befriended or blocked.
int32 Limit(GlobalType type) { return ParseNumber<int32>(GlobalValue(type)).value_or(0); }

bool IsFull(const Social& social) {
  return static_cast<int32>(social.friends.size()) >= Limit(GlobalType::FriendCountMax);
}

// Reads ids in the order given and skips parts that aren't numbers: "7,x,9,7" gives 7 and 9.
// Dropping repeats matters to Apply, which would otherwise handle the same role twice in one
// request.
std::vector<uint64> IdsOf(const std::string& text) {  // each once
  std::vector<uint64> ids;
  std::set<uint64> known;
  for (auto& part : Split(text, ','))
    if (auto id = ParseNumber<uint64>(part); id && known.insert(*id).second) ids.push_back(*id);
  return ids;
}
// The reverse of IdsOf: 7 and 9 become "7,9", and no ids give an empty text.
std::string TextOf(const std::vector<uint64>& ids) {
  std::string text;
  for (uint64 id : ids) text += (text.empty() ? "" : ",") + std::to_string(id);
  return text;
}

// ---- Lists

template <std::vector<uint64> Social::*roles>
int32 List(Session& session, FriendListReply& reply) {
  reply.FriendList = InfosOf(session.house, session.Role()->social.*roles);
  return 0;
}
int32 ListRecentChats(Session& session, ResFriendRecentChatListGet& reply) {
  reply.chatInfo = InfosOf(session.house, session.Role()->social.recent);
  return 0;
}

// Recommends players who are neither friends nor blocked. Those who are in the game come first.
int32 Recommend(Session& session, FriendListReply& reply) {
  constexpr size_t kMost = 12;
  auto& social = session.Role()->social;
  auto roles = session.Others();
  // The partition is stable, so within those who play and those who don't the order of Others
  // stays. It has to come before the loop, which stops adding at kMost.
  std::ranges::stable_partition(roles, [&](uint64 id) { return session.house.Playing(id); });  // they come first
  for (uint64 id : roles)
    if (!Has(social.friends, id) && !Has(social.blocked, id) && reply.FriendList.size() < kMost)
      reply.FriendList.push_back(InfoOf(session.house, id));
  return 0;
}
// Finds a part of a name, whatever its case, or a whole id: "12" finds the role 12 and any name
// with "12" in it, but not the role 123 by its id. The player himself is never listed, and he gets
// the refusal about himself only if nobody else fits.
int32 Search(Session& session, const ReqFriendSearch& request, ResFriendSearch& reply) {
  constexpr size_t kMost = 20;
  if (request.key_word.empty()) return EC_FriendNoSearchKeyWorld;
  bool isHimself = false;
  for (uint64 id : session.house.roles.All()) {
    const std::string name = Lower(session.house.roles.Find(id)->info->name());
    const bool fits = name.find(Lower(request.key_word)) != std::string::npos || std::to_string(id) == request.key_word;
    isHimself |= fits && id == session.roleId;
    if (fits && id != session.roleId && reply.FriendInfo.size() < kMost)
      reply.FriendInfo.push_back(InfoOf(session.house, id));
  }
  return isHimself && reply.FriendInfo.empty() ? EC_FriendCannotApplyToSelfForFriend : 0;
}

// ---- Friendship: always on both sides

void Befriend(House& house, uint64 asked, uint64 asking) {
  // The one asked has accepted the one asking. For each side, answered is the list in which this
  // request stands, and crossed the one in which a request the other way would stand. Only the one
  // asking gets the message of the agreement.
  auto join = [&](uint64 id, uint64 other, std::vector<uint64> Social::*answered,
                  std::vector<uint64> Social::*crossed) {
    auto& social = house.roles.Find(id)->social;
    std::erase(social.*answered, other);
    // Makes a second call for the same pair harmless, which Apply relies on.
    if (!Has(social.friends, other)) social.friends.push_back(other);
    social.unread.erase(other);  // of an earlier friendship
    house.roles.Save(id);
    // Unlike the plain erase above, Forget also sends the list again, but only if there was a
    // request in the other direction.
    Forget(house, id, other, crossed);  // both had asked
  };
  join(asked, asking, &Social::applicants, &Social::applied);
  join(asking, asked, &Social::applied, &Social::applicants);
  TrapFriendApplyAgree trap;
  trap.FriendInfo = InfoOf(house, asked);
  if (auto* session = house.Playing(asking)) session->Send(CT_Friend, CC_FriendApplyAgreeTrap, trap);
}

// The order of the checks decides which refusal the player sees when several apply. Whether the
// other one's list is full isn't checked here; Apply and Agree look at that.
int32 CanAsk(Session& session, uint64 id) {
  auto& own = session.Role()->social;
  Role* other = session.house.roles.Find(id);
  if (!other) return EC_FriendNoExist;
  if (id == session.roleId) return EC_FriendCannotApplyToSelfForFriend;
  if (Has(own.friends, id)) return EC_FriendAlreayBeTheFriends;
  if (IsFull(own)) return EC_FriendHaveReachedFriendNumberLimit;
  if (Has(own.blocked, id)) return EC_FriendFriendInPlayerBlacklist;
  if (Has(other->social.blocked, session.roleId)) return EC_FriendPlayerInFriendBlacklist;
  // Whoever has asked the player himself can be asked back, even if he refuses requests in
  // general.
  const bool hasAskedHimself = Has(own.applicants, id);
  if (!hasAskedHimself && Refuses(*other, Proto::Com::SST_RefuseAppliedForFriend))
    return EC_FriendHaveNoObjectsForApplying;
  return 0;
}

// Sends its reply itself, so that the client has the result before the messages that Befriend
// causes.
void Apply(Session& session, const ReqFriendIds& request) {
  ResFriendApplyAll reply;
  std::vector<uint64> asked;
  reply.result = EC_FriendHaveNoObjectsForApplying;
  for (uint64 id : IdsOf(request.be_uids)) {
    const int32 refusal = CanAsk(session, id);
    // Once somebody could be asked, the result stays 0. If the first is refused, the second fine
    // and the third refused, it goes from the first refusal to 0 and remains there; if all are
    // refused, the last refusal stands.
    if (asked.empty()) reply.result = refusal;
    if (refusal == 0) asked.push_back(id);
  }
  reply.UserId = TextOf(asked);
  session.Send(CT_Friend, CC_FriendApplyAllRes, reply);

  auto& house = session.house;
  for (uint64 id : asked) {
    auto& own = session.Role()->social;
    auto& other = house.roles.Find(id)->social;
    // If the other one's list is full, the crossed request doesn't become a friendship yet and is
    // kept like any other. The player's own list was checked in CanAsk.
    const bool haveBothAsked = Has(own.applicants, id) && !IsFull(other);
    if (IsRobot(id) || haveBothAsked) {
      Befriend(house, id, session.roleId);
      // The lists are already joined by the first call. This one, with the sides swapped, is there
      // for its message, which goes to the other player.
      if (haveBothAsked) Befriend(house, session.roleId, id);  // he hears of it, too
      continue;
    }
    if (!Has(own.applied, id)) own.applied.push_back(id);
    // A request that still waits for its answer isn't announced a second time.
    if (Has(other.applicants, session.roleId)) continue;
    other.applicants.push_back(session.roleId);
    house.roles.Save(id);
    TrapFriendApply trap;
    trap.FriendInfo = InfoOf(house, session.roleId);
    if (auto* there = house.Playing(id)) there->Send(CT_Friend, CC_FriendApplyTrap, trap);
  }
}

// Accepts only those who stand among the applicants, whatever ids the client names. One success
// makes the whole request succeed; otherwise the last refusal for a full list is returned, or
// EC_FriendNoExist if there was none.
int32 Agree(Session& session, const ReqFriendIds& request, ResFriendAgreeAll& reply) {
  std::vector<uint64> agreed;
  auto& own = session.Role()->social;
  int32 refusal = EC_FriendNoExist;
  for (uint64 id : IdsOf(request.be_uids)) {
    Role* other = session.house.roles.Find(id);
    if (!other || !Has(own.applicants, id)) continue;
    // Checked anew for each id, as Befriend lengthens the lists. With a limit of 50 and 49
    // friends, the first of two applicants is accepted, and the second stays among the applicants.
    if (IsFull(own) || IsFull(other->social)) {
      refusal = IsFull(own) ? EC_FriendHaveReachedFriendNumberLimit : EC_FriendTheOtherHaveReachedNumberLimit;
      continue;
    }
    Befriend(session.house, session.roleId, id);
    agreed.push_back(id);
  }
  reply.UserId = TextOf(agreed);
  return agreed.empty() ? refusal : 0;
}

// Takes the request from both sides, so the other one can ask again later. The reply repeats all
// ids, also those that had not asked.
int32 Disagree(Session& session, const ReqFriendDisAgree& request, ResFriendDisAgree& reply) {
  for (uint64 id : request.Ids)
    if (std::erase(session.Role()->social.applicants, id)) Forget(session.house, id, session.roleId, &Social::applied);
  reply.Ids = request.Ids;
  return 0;
}
// His own side is changed without sending the list, since the reply names who is gone; the other
// side learns of it from the list that Forget sends.
int32 Delete(Session& session, const ReqFriendDelete& request, ResFriendDelete& reply) {
  reply.UserId = request.TargetUserId;
  if (!std::erase(session.Role()->social.friends, reply.UserId)) return EC_FriendObjectNotYourFriend;
  Forget(session.house, reply.UserId, session.roleId, &Social::friends);
  return 0;
}

// Ends friendship and requests in both directions before the block is entered. The other player
// sees his lists shrink but isn't told of the block.
int32 Block(Session& session, const ReqFriendBlackList& request, ResFriendBlackListAdd& reply) {
  const uint64 id = reply.UserId = request.UserId;
  auto& blocked = session.Role()->social.blocked;
  if (!session.house.roles.Find(id) || id == session.roleId) return EC_FriendNoExist;
  if (Has(blocked, id)) return EC_FriendAlreadyInBlackList;
  if (static_cast<int32>(blocked.size()) >= Limit(GlobalType::BlackListCountMax))
    return EC_FriendHaveReachedBlackNumberLimit;
  // With the friend already gone from here, the first Forget below finds nothing and sends no
  // list.
  std::erase(session.Role()->social.friends, id);  // the reply says so
  for (auto list : {&Social::friends, &Social::applicants, &Social::applied}) {
    Forget(session.house, session.roleId, id, list);
    Forget(session.house, id, session.roleId, list);
  }
  blocked.push_back(id);
  return 0;
}
// Succeeds for somebody who wasn't blocked, too. An earlier friendship doesn't come back.
int32 Unblock(Session& session, const ReqFriendBlackList& request, ResFriendBlackListRemove& reply) {
  reply.UserId = request.UserId;
  std::erase(session.Role()->social.blocked, request.UserId);
  return 0;
}

// Ids without a role are left out, so the reply can have fewer entries than the request.
int32 ShowHeads(Session& session, const GetHeadIconInfoReq& request, GetHeadIconInfoRes& reply) {
  for (uint64 id : request.uidlist())
    if (auto* role = session.house.roles.Find(id)) {
      auto& entry = *reply.add_info_map();
      entry.set_key(id);
      *entry.mutable_value() = *role->heads;
    }
  return 0;
}

}  // namespace

// The apply list shows applicants and the add list shows applied, the same pairing that ShowList
// uses for lists sent unasked; change both together. The handlers use session.Role() unchecked, so
// they belong to a stage at which there is a role.
std::vector<Replies> FriendReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Friend, CC_FriendListGetReq, ListFriends},
               {CT_Friend, CC_FriendApplyListGetReq, List<&Social::applicants>},
               {CT_Friend, CC_FriendBlackListGetReq, List<&Social::blocked>},
               {CT_Friend, CC_FriendAddListGetReq, List<&Social::applied>},
               {CT_Friend, CC_FriendRecentChatListGetReq, ListRecentChats},
               {CT_Friend, CC_FriendRecommendListGetReq, Recommend},
               {CT_Friend, CC_FriendSearchReq, Search},
               {CT_Friend, CC_FriendApplyAllReq, Apply},
               {CT_Friend, CC_FriendAgreeAllReq, Agree},
               {CT_Friend, CC_FriendDisagreeReq, Disagree},
               {CT_Friend, CC_FriendDeleteReq, Delete},
               {CT_Friend, CC_FriendBlackListAddReq, Block},
               {CT_Friend, CC_FriendBlackListRemoveReq, Unblock},
               {CT_HeadIcon, CC_GetHeadIconInfoReq, ShowHeads},
           }}};
}

}  // namespace local
