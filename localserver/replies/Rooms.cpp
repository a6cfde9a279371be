#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_room.pb.h"
#include "localserver/Reply.h"
#include "localserver/rules/Social.h"

using namespace Proto::CS;

namespace local {

namespace {

// Invitations go from one player to another. Who isn't there doesn't answer.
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

void Invite(Session& session, const RoomSingleInviteReq& request) {
  auto* other = session.house.Playing(request.object_id());
  if (!other)
    return Tell<RoomSingleInviteTimeoutRes>(session.house, session.roleId, CC_RoomSingleInviteTimeoutRes,
                                            request.object_id(), request.mode());
  if (Refuses(*other->Role(), Proto::Com::SST_RefuseInvitedInTeam))
    return Tell<RoomSingleInviteRefuseRes>(session.house, session.roleId, CC_RoomSingleInviteRefuseRes,
                                           request.object_id(), request.mode());
  RoomSingleInviteRes invitation;
  invitation.set_invite_id(static_cast<int32>(session.roleId));
  invitation.set_invite_name(session.Role()->info->name());
  invitation.set_mode(request.mode());
  invitation.set_room_name(request.room_name());
  invitation.set_room_password(request.room_password());
  invitation.set_max_num(request.max_num());
  other->Send(CT_Room, CC_RoomSingleInviteRes, invitation);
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

std::vector<Replies> RoomReplies() {
  return {{Door::Logic,
           Stage::Role,
           {{CT_Room, CC_RoomSingleInviteReq, Invite},
            {CT_Room, CC_RoomSingleInviteRefuseReq, Refuse},
            {CT_Room, CC_RoomSingleInviteTimeoutReq, LetPass}}}};
}

}  // namespace local
