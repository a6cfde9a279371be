#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"
#include "net/Answers.h"

// Making, choosing and leaving a role, and what the server keeps of it.
namespace CClientSendMessage {

// isBack: its line was cut, and it goes on where it is.
void SendRoleLoginReq(const std::string& roleId, Answered answered = nullptr, bool isBack = false);
void DelaySendRoleLoginReq(const std::string& roleId, float seconds);  // one at a time: a second one is dropped
// A page waits for it; who only sees somebody come plays on meanwhile.
void SendGetOtherRoleInfoReq(uint64 role, bool isNpc, Action<const Shared<Proto::CS::OtherRoleInfoRes>&> known,
                             bool isAwaited = true);
void SendSyncRoleInfoReq(int32 combatPower, int32 fightLevel);
void SaveRoleSignStrValue(const std::string& key, const std::string& value);  // a small text kept for the role

void SendRoleSwitchCampReq(int32 camp, bool pays);
void SendRoleGetCampDayGiftReq();
void SendGetSaviorSacrificeGiftReq();
void SendRoleDoSystemSetupReq(Proto::Com::SystemSetupType setting, bool refuses);  // what others may ask for
void SendSwitchDifficultyReq(Proto::Com::RoleDifficultyMode difficulty);
void SendBuyPowerReq(int32 number, int32 isGuided);
void SendPowerRecoverReq();
void SendGuideInfoChangeNtf(int32 guideRing, bool bFinish, int32 guideId);  // a ring of the tutorial
void PlotDialogGetItem(int32 gift, Action<> given = nullptr);               // what somebody gives in a talk

// Not every server answers these.
void SendRoleMeetNPC(int32 npc);
void SendCCRoleEquipBadge(int32 position, int32 badge);
void SendRoleSwitchCity(int32 city);
void GetAttrLayerByJobReq(int32 job);
void SendUseGiftCode(const std::string& code);
void SendOfflineImportantMsgACK(int32 order);
void SendSwitchJobRole(int32 job);
void SendModifyMoodReq(const std::string& mood);
void SendGetStrangerList(Action<> granted);
void SendVIPGiftBagGet(int32 vipLevel);
void SendEnergyBuyReq();  // as often as the VIP level allows

}  // namespace CClientSendMessage
