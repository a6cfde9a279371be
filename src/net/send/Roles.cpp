/*
 * Sends the requests that concern the role itself: its login, settings, camp, power, guide
 * progress, profile and gifts. Most only fill a message and pass it to Ask, with a wait chosen by
 * how much the player should notice. Some also write to Store() at once, without waiting for the
 * reply, so that the client's own copy is current. A login can be delayed, and a flag shared
 * through Global keeps a second one from being started during the delay.
 */
#include "net/send/Roles.h"

#include "account/AccountSystem.h"
#include "app/GameAppStateManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_vip.pb.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/records/LoginRequests.h"
#include "net/send/Common.h"
#include "quenra/base/dispatch/msg.pb.h"

using namespace Proto::CS;

void CClientSendMessage::SaveRoleSignStrValue(const std::string& key, const std::string& value) {
  RoleSaveSignStrValueReq request;
  request.set_sign_key(key);
  request.set_sign_value(value);
  Ask(CT_Role, CC_RoleSaveSignStrValueReq, request, Quietly());
  Store()->SetSignStrValue(key, value);  // the server's copy may come back with the next login only
}
void CClientSendMessage::SendRoleSwitchCampReq(int32 camp, bool pays) {
  RoleSwitchCampReq request;
  request.set_camp_id(camp);
  request.set_need_pay(pays);
  Ask(CT_Role, CC_RoleSwitchCampReq, request);
}
void CClientSendMessage::SendRoleGetCampDayGiftReq() {
  Ask(CT_Role, CC_RoleGetCampDayGiftReq, RoleGetCampDayGiftReq());
}
void CClientSendMessage::SendGetSaviorSacrificeGiftReq() {
  Ask(CT_Role, CC_RoleGetSaviorSacrificeGiftReq, RoleGetSaviorSacrificeGiftReq());
}
void CClientSendMessage::SendRoleDoSystemSetupReq(Proto::Com::SystemSetupType setting, bool refuses) {
  RoleDoSystemSetupReq request;
  request.set_type(setting);
  request.set_flag(refuses);
  Ask(CT_Role, CC_RoleDoSystemSetupReq, request);
}
void CClientSendMessage::SendSwitchDifficultyReq(Proto::Com::RoleDifficultyMode difficulty) {
  SwitchDifficultyReq request;
  request.set_difficulty_id(difficulty);
  Ask(CT_Role, CC_RoleSwitchDifficultyReq, request);
}
void CClientSendMessage::SendBuyPowerReq(int32 number, int32 isGuided) {
  RoleBuyPowerReq request;
  request.set_number(number);
  request.set_guide_flage(isGuided);
  // The wait is given its own message for a timeout, as in SendRoleLoginReq.
  Ask(CT_Role, CC_RoleBuyPowerReq, request, TellTimeout(MsgConst::Msg_BuyPowerRes));
}
void CClientSendMessage::SendPowerRecoverReq() { Ask(CT_Role, CC_RolePowerRecoverReq, RolePowerRecoverReq()); }
void CClientSendMessage::SendGuideInfoChangeNtf(int32 guideRing, bool bFinish, int32 guideId) {
  RoleUpdateGuideNtf news;
  news.mutable_info()->set_round(guideRing);
  news.mutable_info()->set_finish(bFinish);
  news.set_id(guideId);
  // A notification: the guide goes on without heeding a reply.
  Ask(CT_Role, CC_RoleUpdateGuideNtf, news, Quietly());
}
void CClientSendMessage::PlotDialogGetItem(int32 gift, Action<> given) {
  ItemGetPlotDialogReq request;
  request.set_id(gift);
  constexpr int32 kHadBefore = 2;
  // The callback is moved into the lambda, because the reply comes after this function has
  // returned.
  auto tell = [given = std::move(given)](const CNetRecvMsg& msg) {
    // A return code other than 0 leaves reply null, so given is called only when the request
    // succeeded and the state is not kHadBefore.
    auto reply = msg.nRetCode == 0 ? msg.GetMsgData<ItemGetPlotDialogRes>() : nullptr;
    if (reply && reply->state() != kHadBefore) given();
  };
  Ask(CT_Item, CC_ItemGetPlotDialogReq, request, Retry().Then(tell));
}

void CClientSendMessage::SendRoleLoginReq(const std::string& roleId, Answered answered, bool isBack) {
  auto id = ParseNumber<uint64>(roleId);
  if (!id) Give("no role id: " + roleId);
  // The number is stored in both places before the request goes out, whatever the answer will be;
  // the request itself carries the id as text. The text must therefore parse as a uint64.
  AccountSystem::Instance()->SetRoleId(*id);
  Store()->roleId = *id;
  ReqRoleCharid request(roleId);
  request.isBack = isBack;
  auto wait = TellTimeout(MsgConst::Msg_ServerRoleLogin).Then(std::move(answered));
  // On coming back the wait is hidden, so that the login does not interrupt the player.
  Ask(CT_Account, CC_RoleLoginReq, request, isBack ? wait.Hidden() : wait);  // he goes on playing
}

namespace {

// Set from the moment a delayed login is accepted until its pause is over.
struct DelayedLogin {
  bool isPending = false;
};
// The id is taken by value because the routine runs on after its caller has returned; a reference
// could dangle by then.
Routine LogInLater(std::string roleId, float seconds) {
  AWAIT(Seconds(seconds));
  // Cleared before the login is sent, so another delayed login may be started while this one is
  // still unanswered.
  Global<DelayedLogin>().isPending = false;
  CClientSendMessage::SendRoleLoginReq(roleId);
}

}  // namespace

void CClientSendMessage::DelaySendRoleLoginReq(const std::string& roleId, float seconds) {
  // exchange sets the flag and returns what it was, so a call during the pause is dropped together
  // with its arguments. After a call for role 5 in 3 s, one for role 6 in 1 s does nothing, and
  // role 5 is logged in.
  if (std::exchange(Global<DelayedLogin>().isPending, true)) return;
  GameAppStateManager::Instance()->StartRoutine(LogInLater(roleId, seconds));
}

void CClientSendMessage::SendGetOtherRoleInfoReq(uint64 role, bool isNpc, Action<const Shared<OtherRoleInfoRes>&> known,
                                                 bool isAwaited) {
  OtherRoleInfoReq request;
  request.set_roleid(role);
  request.set_is_npc(isNpc);
  // Captures by value, as it runs after this function has returned. The profile is looked up in
  // the store by role id rather than taken from the reply; if it is not there, known is not
  // called.
  auto tell = [=] {
    if (auto profile = Store()->GetOtherRoleInfo(role)) known(profile);
  };
  auto wait = Retry().IfGranted(tell);
  // isAwaited changes only whether the animation shows; the profile is reported either way.
  wait.showAnim = isAwaited;
  Ask(CT_Role, CS_GetOtherRoleInfoReq, request, wait);
}

void CClientSendMessage::SendSyncRoleInfoReq(int32 combatPower, int32 fightLevel) {
  SyncRoleInfoReq request;
  request.set_cp(combatPower);
  request.set_fightlevel(fightLevel);
  Ask(CT_Account, CS_SyncRoleInfoReq, request, Quietly());
  // Remembers the combat power last sent, not one that the server has confirmed. The fight level
  // is not kept.
  Store()->fightForceSent = combatPower;
}

// ---- Not every server answers these

void CClientSendMessage::SendRoleMeetNPC(int32 npc) {
  RoleMeetNPCReq request;
  request.set_npc_id(npc);
  Ask(CT_Role, CC_RoleMeetNpcReq, request, Quietly());
}
void CClientSendMessage::SendCCRoleEquipBadge(int32 position, int32 badge) {
  RoleEquipDabge request;
  request.set_pos_id(position);
  request.set_badge_id(badge);
  Ask(CT_Role, CC_RoleEquipBadge, request);
}
void CClientSendMessage::SendRoleSwitchCity(int32 city) {
  RoleSwitchCityReq request;
  request.set_city_flag(city);
  Ask(CT_Role, CC_RoleSwitchCityReq, request);
}
void CClientSendMessage::GetAttrLayerByJobReq(int32 job) {
  RoleGetAttrLayerByJobReq request;
  request.set_job_id(job);
  // The caller gets no result here; the function offers no callback.
  Ask(CT_Role, CC_RoleGetAttrLayerByJobReq, request, Quietly());
}
void CClientSendMessage::SendUseGiftCode(const std::string& code) {
  RoleUseGiftCodeReq request;
  request.set_gift_code(code);
  Ask(CT_Role, CC_RoleUseGiftCodeReq, request);
}
void CClientSendMessage::SendOfflineImportantMsgACK(int32 order) {
  // The acknowledgement is a notification that carries just the order id of the message received.
  RoleLogoutCacheInfoNtf request;
  request.set_order_id(order);
  Ask(CT_Role, CC_RoleLogoutCacheInfoNtf, request, Quietly());
}
void CClientSendMessage::SendSwitchJobRole(int32 job) {
  RoleSwitchJobReq request;
  request.set_job_id(job);
  Ask(CT_Role, CC_RoleSwitchJobReq, request);
}
void CClientSendMessage::SendModifyMoodReq(const std::string& mood) {
  RoleModifyMoodReq request;
  request.set_mood_des(mood);
  Ask(CT_Role, CC_RoleModifyMoodReq, request);
}
void CClientSendMessage::SendGetStrangerList(Action<> granted) {
  // There is nothing to fill in, so the shared empty message is the body.
  Ask(CT_Role, CC_RoleGetStrangerListReq, Quenra::NullReq(), Reading().IfGranted(std::move(granted)));
}
void CClientSendMessage::SendVIPGiftBagGet(int32 vipLevel) {
  VIPGetVipChestReq request;
  request.set_level(vipLevel);
  Ask(CT_Vip, CC_VIP_GetVipChestReq, request);
}
// Buys power through the VIP messages, without an amount; SendBuyPowerReq goes under CT_Role and
// names one.
void CClientSendMessage::SendEnergyBuyReq() { Ask(CT_Vip, CC_VIP_GetVipBuyPowerReq, Quenra::NullReq()); }
