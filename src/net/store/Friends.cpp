#include "net/NetDataMgr.h"

void NetDataMgr::HandleFriendGetListRes(Shared<Proto::CS::FriendGetListRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleFriendGetRecommendListRes(Shared<Proto::CS::FriendGetRecommendListRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleFriendApplyTrap(Shared<Proto::CS::FriendApplyTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleFriendReplyRes(Shared<Proto::CS::FriendReplyRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleFriendInfosTrap(Shared<Proto::CS::FriendFriendInfosTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleFriendApplierInfosTrap(Shared<Proto::CS::FriendApplierInfosTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleFriendRemoveRes(Shared<Proto::CS::FriendRemoveRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleFriendAddToBlackRes(Shared<Proto::CS::FriendAddToBlackRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleFriendSendPowerRes(Shared<Proto::CS::FriendSendPowerRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleFriendReceivePowerRes(Shared<Proto::CS::FriendReceivePowerRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGetStrangerList(Shared<Proto::CS::RoleGetStrangerListRes> reply) { NOT_BUILT; }
void NetDataMgr::DeleteFriendFromRecommendList(uint64 playerId) { NOT_BUILT; }
void NetDataMgr::CheckIfCanSendEnergy() { NOT_BUILT; }
std::vector<uint64> NetDataMgr::OnClickFriendOneKeySend() { NOT_BUILT; }
std::vector<uint64> NetDataMgr::OnClickFriendOneKeyGet() { NOT_BUILT; }
void NetDataMgr::DeleteInvite(const InviteMsgItem& item) { NOT_BUILT; }
void NetDataMgr::DeleteInvite(int32 index) { NOT_BUILT; }
void NetDataMgr::DeleteTimeoutInvite() { NOT_BUILT; }
