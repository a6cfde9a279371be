#include "localserver/replies/Rooms.h"

#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_room.pb.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/replies/Roles.h"

using namespace Proto::CS;

namespace local {

namespace {

// Tells the player who has invited another what has become of it.
template <class Answer>
void Tell(House& house, uint64 inviter, int32 code, uint64 invited, int32 mode) {
  auto* session = house.Playing(inviter);
  auto* role = house.roles.Find(invited);
  if (!session || !role) return;
  Answer answer;
  answer.set_invited_name(role->info->name());
  answer.set_mode(mode);
  session->Send(CT_Room, code, answer);
}

RoomSingleInviteRes InvitationTo(Session& session, const std::string& room, const std::string& password, int32 mode,
                                 int32 seats) {
  RoomSingleInviteRes invitation;
  invitation.set_invite_id(static_cast<int32>(session.roleId));
  invitation.set_invite_name(session.Role()->info->name());
  invitation.set_room_name(room);
  invitation.set_room_password(password);
  invitation.set_mode(mode);
  invitation.set_max_num(seats);
  return invitation;
}

void Invite(Session& session, const RoomSingleInviteReq& request) {
  constexpr size_t kLongest = 200;  // as the relay has them
  if (request.room_name().size() > kLongest || request.room_password().size() > kLongest) return;
  auto* other = session.house.Playing(request.object_id());
  if (!other)
    return Tell<RoomSingleInviteTimeoutRes>(session.house, session.roleId, CC_RoomSingleInviteTimeoutRes,
                                            request.object_id(), request.mode());
  if (request.room_name().empty()) session.awaited = request.object_id();
  const bool isAwaited = other->awaited == session.roleId;  // who takes no invitations still waits for this one
  if (Has(other->Role()->social.blocked, session.roleId) ||
      (!isAwaited && Refuses(*other->Role(), Proto::Com::SST_RefuseInvitedInTeam)))
    return Tell<RoomSingleInviteRefuseRes>(session.house, session.roleId, CC_RoomSingleInviteRefuseRes,
                                           request.object_id(), request.mode());
  if (isAwaited) other->awaited = 0;
  other->Send(CT_Room, CC_RoomSingleInviteRes,
              InvitationTo(session, request.room_name(), request.room_password(), request.mode(), request.max_num()));
}
void Refuse(Session& session, const RoomSingleInviteRefuseReq& request) {
  Tell<RoomSingleInviteRefuseRes>(session.house, request.invite_id(), CC_RoomSingleInviteRefuseRes, session.roleId,
                                  request.mode());
}
void LetPass(Session& session, const RoomSingleInviteTimeoutReq& request) {
  Tell<RoomSingleInviteTimeoutRes>(session.house, request.invite_id(), CC_RoomSingleInviteTimeoutRes, session.roleId,
                                   request.mode());
}

}  // namespace

void InviteGuild(Session& session, const std::string& line) {
  Guild* guild = session.house.guilds.Of(session.roleId);
  const auto parts = Split(line, ';');
  if (!guild || parts.size() < 4) return;
  const auto invitation = InvitationTo(session, parts[0], parts[1], Ex::ParseInt(parts[2]), Ex::ParseInt(parts[3]));
  for (auto& member : guild->members) {
    Session* other = session.house.Playing(member.role);
    if (!other || other == &session || Has(other->Role()->social.blocked, session.roleId)) continue;
    if (!Refuses(*other->Role(), Proto::Com::SST_RefuseInvitedInTeam))
      other->Send(CT_Room, CC_RoomSingleInviteRes, invitation);
  }
}

std::vector<Replies> RoomReplies() {
  return {{Door::Logic,
           Stage::Role,
           {{CT_Room, CC_RoomSingleInviteReq, Invite},
            {CT_Room, CC_RoomSingleInviteRefuseReq, Refuse},
            {CT_Room, CC_RoomSingleInviteTimeoutReq, LetPass}}}};
}

}  // namespace local
