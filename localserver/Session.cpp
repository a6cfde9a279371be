/*
 * Takes frames from a client's bytes, answers each from the tables and saves its role once per
 * batch. Sessions find each other through the House, which also runs delayed work, writes the disk
 * and tells players when it gets full or has room again. house.answered names the session whose
 * requests are being handled, and Send goes by it when a client reads too slowly.
 */
#include "localserver/Session.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_gm_cmd.pb.h"
#include "cs/cs_login.pb.h"
#include "localserver/Reply.h"
#include "localserver/replies/Friends.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/GuildNews.h"

using namespace Proto::CS;

namespace local {

Session::Session(int socket, House& house, Door door) : Connection(socket, &house.disk), house(house), door(door) {
  house.sessions.push_back(this);
}
Session::~Session() {
  // Off the list first, so that nobody who walks house.sessions during the farewell meets a
  // session that is being destroyed.
  std::erase(house.sessions, this);
  Guard("farewell", [this] { LeaveRole(); });
}

void Session::LeaveRole() {
  // Cleared before Playing is asked, so this session doesn't count: friends hear of it only if no
  // other session plays the role.
  const uint64 role = std::exchange(roleId, 0);
  awaited = 0;
  house.roles.Save(role);
  if (role && !house.Playing(role)) TellFriends(house, role, false);
  TellGuildOfComing(house, role);
}

void Session::EndLogin() {
  SendText(CT_Account, CC_AccountLoginAnotherDevice, "{}");
  LeaveRole();
  account.clear();
}

// The latest one: a client whose line was cut may be back before the server knows of the cut.
Session* House::Playing(uint64 role) const {
  auto found = std::ranges::find(sessions.rbegin(), sessions.rend(), role, &Session::roleId);
  // Sessions without a role hold 0 as well, so a search for 0 mustn't return one.
  return role == 0 || found == sessions.rend() ? nullptr : *found;
}

bool House::IsHere(const std::string& account) const {
  return std::ranges::any_of(sessions, [&](Session* other) { return other->roleId && other->account == account; });
}

std::vector<uint64> Session::Others() const {
  auto ids = house.roles.All();
  std::erase_if(ids, [this](uint64 id) { return house.roles.Find(id)->account == account; });
  return ids;
}

static void TellOfDisk(Session& session) {
  enum : int32 { kDiskIsFull = 1, kDiskHasRoom };  // rows of the notices
  GmCmdSystemNoticeTrap notice;
  notice.set_data_id(session.knowsOfFullDisk ? kDiskIsFull : kDiskHasRoom);
  notice.set_priority(SystemNoticePriorityS);
  notice.set_play_times(1);
  session.Send(CT_GmCmd, CC_GmCmdSystemNoticeTrap, notice);
}

double House::DoWhatIsDue() {
  answered = nullptr;
  while (!later.empty() && later.begin()->first <= Now()) Guard("later", later.extract(later.begin()).mapped());
  disk.Write();
  const bool isFull = disk.IsFull();
  // exchange stores the new state before TellOfDisk reads it, so each change is told once.
  // Sessions without a role are skipped and keep the old state.
  for (Session* session : sessions)
    if (session->roleId && std::exchange(session->knowsOfFullDisk, isFull) != isFull) TellOfDisk(*session);
  // While the disk is full, the next try is due at Now() + 1, even if nothing else waits.
  if (isFull) return Now() + 1;
  return later.empty() ? std::numeric_limits<double>::infinity() : later.begin()->first;
}

// Who reads too little misses what others say, or they could keep him from hearing his own answers.
void Session::Send(int32 type, int32 code, std::string frame) {
  if (house.answered && house.answered != this && IsBehind()) return;
  Trouble trouble = house.troubles.Next(frame::CommandWord(type, code));
  if (trouble.body) {
    frame.clear();
    frame::Write(frame, {type, code, *trouble.body});
  }
  Connection::Send(std::move(frame), trouble);
}

void Session::SendText(int32 type, int32 code, std::string_view json) {
  std::string bytes;
  frame::WriteText(bytes, type, code, json);
  Send(type, code, std::move(bytes));
}

void Session::Answer(std::string_view& received) {
  house.answered = this;
  for (Frame request; !EndTurnIfDue();) {
    const auto cut = frame::Take(received, request);
    if (cut == frame::Cut::Broken) Give("a frame of an impossible length");
    if (cut == frame::Cut::Partial) break;
    Answer(request);
  }
  house.roles.Save(roleId);
  TellOfChange(*this);
}

void Session::Answer(const Frame& request) {
  constexpr size_t kLongest = 64 << 10;  // others hear of much that a client says; only its saves are longer
  const bool isSave = request.type == CT_Account && request.code == CC_RoleSaveReq;
  // Of JSON only the text counts. 65536 bytes still pass, 65537 don't.
  const size_t size = (frame::IsJson(request.type) ? frame::Text(request.body) : request.body).size();
  if (size > kLongest && !isSave) Give("a request of " + std::to_string(size) + " bytes");
  Known known = FindReply(door, frame::CommandWord(request.type, request.code));
  if (!known.reply || Progress() < known.stage) return Refuse(request);
  if (Role()) BeginNewDay(*this);
  try {
    known.reply->answer(*this, request.body, request.type, known.reply->replyCode);
  } catch (NotYet) { AnswerLater(request); }
}

void Session::AnswerLater(const Frame& request) {
  constexpr int32 kMost = 10;
  // Ten requests of a role may wait; the eleventh is refused.
  if (house.early[roleId] >= kMost) return Refuse(request);
  house.early[roleId]++;
  // Keeps copies and looks the player up again, since the session and the received bytes may be
  // gone by then. The count drops first, so that a request which is still too early can wait once
  // more.
  house.Later(
      1, [&house = house, role = roleId, type = request.type, code = request.code, body = std::string(request.body)] {
        house.early[role]--;
        if (auto* player = house.Playing(role)) player->Answer({type, code, body});
        house.roles.Save(role);
      });
}

// Answers a request that isn't known, or comes too early: the client stops waiting, without a dialog. An empty success
// could make it forget what it has.
void Session::Refuse(const Frame& request) {
  char text[64];
  // The low byte comes first, the code before the type: type 3 with code 258 (0x0102) gives
  // "02010300 not answered: 3/258".
  std::snprintf(text, sizeof text, "%02X%02X%02X%02X not answered: %d/%d", request.code & 0xFF,
                request.code >> 8 & 0xFF, request.type & 0xFF, request.type >> 8 & 0xFF, request.type, request.code);
  SendText(CT_System, CC_LoginHello, text);
}

}  // namespace local
