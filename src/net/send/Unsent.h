#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

struct ChatMessageType;

// What older screens and modes ask for. Today's servers don't know these requests, or take their numbers for something
// else: nothing is sent.
namespace CClientSendMessage {

// Levels and fights
inline void SendInstanceNtf(Proto::CS::EventType type, int32 foe, int32 count) {}
inline void SendInstanceTurnCardReq(Proto::CS::CardType type) {}
inline void SendCOGOfflineRebornReq() {}
inline void SendHitEvent(uint64 hit, uint64 attacker, int32 skill, int32 skillInfo) {}

// Malls and the stores of people in the city
inline void SendGetShopInfoReq(Proto::CS::ShopType type) {}
inline void SendBuyShopItemRes(Proto::CS::ShopType type, int32 index, int32 count) {}
inline void SendMysteriousShopRefresh() {}
inline void SendNPCStoreInfoReq(Proto::Com::NPCStoreType type) {}
inline void SendNPCStoreBuyReq(int32 goods, int32 count) {}

// The chat screen, and the old list of friends
inline void SendChatMsgReq(const ChatMessageType& message, uint64 receiver) {}
inline void SendChatSysMsgReq(uint32 kind, const std::vector<uint64>& parameters) {}  // to everybody
inline void SendRoleSearchReq(const std::string& name) {}
inline void SendFriendGetListReq() {}

// Rewards
inline void SendLoginRewardReq(int32 activity) {}
inline void SendActiveHuoYueReq(int32 reward) {}
inline void SendGetSignInfoReq() {}
inline void SendGetSignRewardReq(int32 day) {}
inline void SendGetSignChestReq(int32 chest) {}
inline void SendGetMorrowLoginRewardReq() {}
inline void SendFirstChargeRewardGetReq() {}

// Roles
inline void SendLoginLogout() {}
inline void SendRoleCreateRole(int32 job, const std::string& name) {}
inline void SendShowFasionEquip() {}
inline void RoleHPMaxFuncOpen() {}
inline void SendActivateLeafReq(int32 leaf) {}
inline void SendReActivateLeafReq(int32 leaf, bool active) {}
inline void SendLuaCmd(uint32 number, const std::string& command) {}

}  // namespace CClientSendMessage
