/*
 * Passes on what players say, in the channels for world, camp and guild and between friends. The
 * three channel handlers check the text and the right to speak, then Say sends the line to all
 * sessions in the same circle and adds it to the house's history, which ShowHistory reads. Lines
 * between friends are kept with both roles by Keep, where ShowChat pages through them and MarkRead
 * clears the count of unread ones. Blocked speakers are left out for each listener, both on
 * sending and in the history.
 */
#include "net/records/Chat.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "data/TableEnums.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Rooms.h"
#include "localserver/rules/Chats.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Names.h"

using namespace Proto::CS;

namespace local {

namespace {

constexpr size_t kLongest = 500;  // characters, more than any field of the client takes
constexpr size_t kMostLines = 50;

int32 CheckText(const std::string& text, int32 ifEmpty) {
  // Text of nothing but blanks counts as empty and gets the code that the caller chose. 500
  // characters still pass, 501 don't, and 0 means the text may be sent.
  return Trim(text).empty() ? ifEmpty : Units(text) > kLongest ? EC_InvalidParameter : 0;
}

// ---- Channels. A line goes to its writer, too, like to all others

struct Channel {
  int32 number, trap;  // number in the history's request
};
constexpr Channel kWorld = {1, CC_ChatWorldMsgTrap}, kCamp = {2, CC_ChatCampMsgTrap}, kGuild = {3, CC_ChatGuildMsgTrap};

// Only the listener's list counts: if A blocks B, A no longer hears B, but B still hears A.
bool Hears(House& house, uint64 role, uint64 speaker) { return !Has(house.roles.Find(role)->social.blocked, speaker); }

// Whose lines a role hears in a channel: those of its camp, of its guild, or of everybody. 0: there is no such circle.
int32 CircleOf(House& house, uint64 role, const Channel& channel) {
  // Only the number is looked at, so a Channel without a trap will do. Every number other than
  // those of camp and guild leads to the one circle 1.
  if (channel.number == kCamp.number) return house.roles.Find(role)->info->camp();
  if (channel.number != kGuild.number) return 1;
  auto* guild = house.guilds.Of(role);
  return guild ? guild->info.GuildId : 0;
}

int32 Say(Session& session, const Channel& channel, const ReqChatMsgSend& request) {
  auto& house = session.house;
  auto& role = *session.Role();
  TrapChatWorldMsg trap;
  trap.fromRoleId = session.roleId;
  trap.fromName = role.info->name();
  trap.fromJob = role.info->role_job();
  trap.skilltype = role.info->skill_type();
  trap.fromLevel = role.info->level();
  trap.fromTopLevel = role.info->top_level();
  trap.content = request.Content;
  trap.crTime = DateHere();
  trap.camp = role.info->camp();
  trap.msgType = request.MsgType;
  const int32 circle = CircleOf(house, session.roleId, channel);
  // The test for a role comes first, as the later ones look the role up. Playing picks the one
  // session that now plays the role. Roles without a guild or camp all share circle 0 and would
  // hear each other, so SayToGuild and SayToCamp refuse such speakers before they get here.
  for (Session* other : house.sessions)
    if (other->Role() && house.Playing(other->roleId) == other && CircleOf(house, other->roleId, channel) == circle &&
        Hears(house, other->roleId, session.roleId))
      other->Send(CT_Chat, channel.trap, trap);

  // Kept once for the whole circle, whoever is online or has blocked the speaker. ShowHistory
  // sorts that out for each reader.
  house.chats.Add(channel.number, circle,
                  {.RoleId = session.roleId,
                   .SERVERID = 1,
                   .CONTENT = trap.content,
                   .Name = trap.fromName,
                   .Level = trap.fromLevel,
                   .TopLevel = trap.fromTopLevel,
                   .Job = trap.fromJob,
                   .skilltype = trap.skilltype,
                   .Camp = trap.camp,
                   .CrTime = trap.crTime,
                   .MsgType = trap.msgType});
  return 0;
}

int32 SayToWorld(Session& session, const ReqChatMsgSend& request, ResBanned&) {
  // Checked before the price is paid, so a refused line costs nothing.
  if (int32 refusal = CheckText(request.Content, EC_ChatFriendNoInput)) return refusal;
  const auto price = ReadGoods(GlobalValue(GlobalType::WorldChatConsume));
  // An empty price or a count of 0 makes the world channel free.
  if (!price.empty() && price[0].count > 0 && !Pay(session, price)) return EC_RoleGoldNoEnough;
  return Say(session, kWorld, request);
}
int32 SayToGuild(Session& session, const ReqChatMsgSend& request, ResBanned&) {
  if (!session.house.guilds.Of(session.roleId)) return EC_ChatGuildNotInGuild;
  if (int32 refusal = CheckText(request.Content, EC_ChatGuildNoInput)) return refusal;
  // An invitation does its work first, and is then said in the guild's channel like any other
  // line.
  if (request.MsgType == kInvitation) InviteGuild(session, request.Content);
  return Say(session, kGuild, request);
}
int32 SayToCamp(Session& session, const ReqChatMsgSend& request, ResBanned&) {
  if (!session.Role()->info->camp()) return EC_ChatNoCamp;
  const int32 refusal = CheckText(request.Content, EC_ChatCampNoInput);
  return refusal ? refusal : Say(session, kCamp, request);
}

int32 ShowHistory(Session& session, const ReqChatMsgListGet& request, ResChatMsgListGet& reply) {
  reply.type = request.type;
  const int32 circle = CircleOf(session.house, session.roleId, {request.type, 0});
  // Each line is put in front of those before it, so the reply runs in the reverse order of the
  // stored history.
  for (auto& line : session.house.chats.Of(request.type, circle))
    if (Hears(session.house, session.roleId, line.RoleId)) reply.chatLog.insert(reply.chatLog.begin(), line);
  return 0;
}

// ---- Friends

void Keep(House& house, uint64 id, uint64 partner, const ChatMessageTemp& line) {
  // SayToFriend calls this twice for a line, with the two roles swapped, so each side has its own
  // copy, list of recent partners and count.
  auto& social = house.roles.Find(id)->social;
  auto& lines = social.chats[partner];
  lines.push_back(line);
  // With the 51st line the oldest one goes.
  if (lines.size() > kMostLines) lines.erase(lines.begin());
  // Taken out before it is put in front, so a partner is listed once and the latest comes first.
  // The resize below then cuts off those not spoken to for longest.
  std::erase(social.recent, partner);
  social.recent.insert(social.recent.begin(), partner);
  const auto most = static_cast<size_t>(Ex::ParseInt(GlobalValue(GlobalType::RecentChatCountMax)));
  if (social.recent.size() > most) social.recent.resize(most);
  // Counts only for the one who receives. If 1 writes to 2, the copy of 1 has partner 2 and isn't
  // counted, while the copy of 2 has partner 1, the writer, and is.
  if (line.FROMUID == partner) social.unread[partner]++;
  house.roles.Save(id);
}

int32 SayToFriend(Session& session, const ReqChatFriendMsgSend& request, ResChatFriendMsgSend& reply) {
  if (int32 refusal = CheckText(request.Content, EC_ChatFriendNoInput)) return refusal;
  auto& house = session.house;
  // Both tests are needed: a friend may be listed whose role can't be found, and Keep uses the
  // role without testing it.
  if (!std::ranges::count(session.Role()->social.friends, request.UserId) || !house.roles.Find(request.UserId))
    return EC_FriendObjectNotYourFriend;
  // Built once, so both copies, the trap and the reply carry the same time.
  const ChatMessageTemp line{session.roleId, request.Content, DateHere()};
  Keep(house, session.roleId, request.UserId, line);
  Keep(house, request.UserId, session.roleId, line);
  TrapChatFriendMsg trap;
  trap.UserId = session.roleId;
  trap.Content = line.CONTENT;
  trap.crTime = line.CRTIME;
  if (auto* other = house.Playing(request.UserId)) other->Send(CT_Chat, CC_ChatFriendMsgTrap, trap);
  reply.UserId = request.UserId;
  reply.Content = line.CONTENT;
  reply.crTime = line.CRTIME;
  return 0;
}

int32 ShowChat(Session& session, const ReqChatFriendMsgListGet& request, ResChatFriendMsgListGet& reply) {
  reply.roleId = request.be_uid;
  const auto lines = session.Role()->social.chats.Or(request.be_uid);
  // Pages count from 1, and lower numbers mean the first. Page 2 with a limit of 20 starts at 20
  // and, of 45 lines, shows those at 24 down to 5, newest first. The sum is done in 64 bits so
  // that large pages don't overflow, and a limit of 0 or less shows nothing.
  const int64 first = static_cast<int64>(std::max(request.page, 1) - 1) * std::max(request.limit, 0);
  for (int64 i = first; i < first + request.limit && i < static_cast<int64>(lines.size()); i++)
    reply.FriendMsg.push_back(lines[lines.size() - 1 - static_cast<size_t>(i)]);
  return 0;
}

int32 MarkRead(Session& session, const ReqChatOfflineMsgConfirm& request, ResChatOfflineMsgConfirm& reply) {
  reply.be_uid = request.be_uid;
  // Only the count goes, the lines themselves stay in the chat.
  session.Role()->social.unread.erase(request.be_uid);
  return 0;
}

// ---- Names of rooms, and what is said in them

int32 TestWords(Session&, const BadwordsTestReq& request, BadwordsTestRes& reply) {
  reply.set_passtest(!SoundsOfficial(request.con()));
  return 0;
}

}  // namespace

std::vector<Replies> ChatReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Chat, CC_ChatWorldMsgSendReq, SayToWorld},
               {CT_Chat, CC_ChatGuildMsgSendReq, SayToGuild},
               {CT_Chat, CC_ChatCampMsgSendReq, SayToCamp},
               {CT_Chat, CC_ChatMsgListGetReq, ShowHistory},
               {CT_Chat, CC_ChatFriendMsgSendReq, SayToFriend},
               {CT_Chat, CC_ChatFriendMsgListGetReq, ShowChat},
               {CT_Chat, CC_ChatFriendOfflineMsgCheckReq, MarkRead},
               {CT_Login, CC_badwordsTestReq, TestWords},
           }}};
}

}  // namespace local
