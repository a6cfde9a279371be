#include "net/send/Rooms.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_room.pb.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "net/Answers.h"
#include "net/CNetRecvMsg.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendRoomSingleInviteReq(uint64 role, const std::string& room, const std::string& password,
                                                 int32 mode, int32 maxMembers) {
  // Who comes doesn't say so to the server: if the line breaks while he may still be reading, he is asked again, and
  // sees one question all the same.
  constexpr int32 kPatience = 30;  // s
  auto askAgain = [=] {
    auto rooms = MultiplayManager::Instance();
    auto own = rooms->RoomProperty;
    const bool hasCome = std::ranges::any_of(GameNetPortal::Instance()->ConnectPlayerDic,
                                             [=](auto& member) { return member.value && member.value->UID == role; });
    if (own ? own->RoomName == room && !hasCome && !rooms->HasBegun() : room.empty())
      SendRoomSingleInviteReq(role, room, password, mode, maxMembers);
  };
  Answers::Await(GameLogicProcessLayer(), CT_Room, CC_RoomSingleInviteRefuseRes, nullptr, kPatience, askAgain);
  RoomSingleInviteReq request;
  request.set_object_id(role);
  request.set_room_name(room);
  request.set_room_password(password);
  request.set_mode(mode);
  request.set_max_num(maxMembers);
  Ask(CT_Room, CC_RoomSingleInviteReq, request, Quietly());
}
void CClientSendMessage::SendRoomSingleInviteRefuseReq(uint64 inviter, int32 mode) {
  RoomSingleInviteRefuseReq request;
  request.set_invite_id(inviter);
  request.set_mode(mode);
  Ask(CT_Room, CC_RoomSingleInviteRefuseReq, request, Quietly());
}
void CClientSendMessage::SendRoomSingleInviteTimeoutReq(uint64 inviter, int32 mode) {
  RoomSingleInviteTimeoutReq request;
  request.set_invite_id(inviter);
  request.set_mode(mode);
  Ask(CT_Room, CC_RoomSingleInviteTimeoutReq, request, Quietly());
}
// The host may be in the middle of a fight: he hears of nothing. If his line breaks, the guest still waits before the
// door: he is asked for again.
void CClientSendMessage::SendMemberInfoReq(uint64 role, Action<const Shared<OtherRoleInfoRes>&> known) {
  OtherRoleInfoReq request;
  request.set_roleid(role);
  Ask(CT_Role, CS_GetOtherRoleInfoReq, request, ReadingQuietly().Then([known](const CNetRecvMsg& msg) {
    if (auto record = msg.nRetCode == 0 ? msg.GetMsgData<OtherRoleInfoRes>() : nullptr) known(record);
  }));
}
void CClientSendMessage::BadwordsTestReq(const std::string& text, Action<bool> isFit) {
  Proto::CS::BadwordsTestReq request;
  request.set_con(text);
  Ask(CT_Login, CC_badwordsTestReq, request, OkDialog().Then([isFit](const CNetRecvMsg& msg) {
    auto reply = msg.nRetCode == 0 ? msg.GetMsgData<BadwordsTestRes>() : nullptr;
    if (reply) isFit(reply->passtest());
  }));
}
