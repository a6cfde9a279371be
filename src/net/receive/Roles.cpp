/*
 * Feeds answers and pushed changes about the player's role into the store, most of them directly
 * into methods of NetDataMgr. The small functions here unpack a reply for store methods that want
 * plain values or maps instead of the message. Two handlers, for gift codes and for bought power,
 * deal with refusals themselves, because the store or a listener has to hear of those as well.
 */
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "cs/cs_rec_collocate.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_space.pb.h"
#include "data/Language.h"
#include "features/session/NetPlayerManager.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/SmallWords.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// The message is not read, since its arrival alone means that the function is open. RoleBaseInfo
// must already be loaded at this point.
void HandelRoleHPMaxFuncOpen(const CNetRecvMsg&) { Store()->RoleBaseInfo->set_hpmax_open(true); }

void HandelRoleSwitchCampRes(Shared<RoleSwitchCampRes> reply) { Store()->HandleRoleSwitchCamp(reply->camp_id()); }
// The store receives the gifts as a map along with the time of the claim, so it needs no knowledge
// of the message type.
void HandelRoleGetCampDayGiftRes(Shared<RoleGetCampDayGiftRes> reply) {
  Store()->HandleRoleGetCampDayGiftRes(MapOf(reply->gift_info()), reply->get_gift_time());
}
void HandelGetSaviorSacrificeGiftRes(Shared<RoleGetSaviorSacrificeGiftRes> reply) {
  Store()->HandelGetSaviorSacrificeGiftRes(MapOf(reply->gift_info()));
}

void HandleUseGiftCodeRes(const CNetRecvMsg& msg) {
  // The store hears of success and failure alike, and before the dialog for a refusal appears.
  Store()->HandleUseGiftCode(msg.nRetCode == 0);
  if (msg.nRetCode != 0) CommonNetErrorTipsEx(msg);
}

void HandleBuyPowerRes(const CNetRecvMsg& msg) {
  // The row is marked Anyway, so a success has to be sent by hand along the path that an Into row
  // would take.
  if (msg.nRetCode == 0) return HandleInto<&NetDataMgr::BuyPowerRes>(msg);
  constexpr float kNextUpdate = -1;
  // A refusal because the power was already received counts as success for the listener: it gets
  // OK and the player a mild tip. Any other refusal gives Fail and the usual error dialog.
  const bool isReceived = msg.nRetCode == EC_RoleGuidePowerReceived;  // that is as good
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BuyPowerRes, kNextUpdate, isReceived ? OK : Fail);
  if (isReceived)
    Tip("uiSevenDayBtnRecived");
  else
    CommonNetErrorTips(msg);
}

void HandleRoleDoSystemSetupRes(Shared<RoleDoSystemSetupRes> reply) {
  // The true can be fixed, as this function is for accepted setups; the table sends refusals to
  // CommonNetErrorTipsEx.
  Store()->HandleRoleDoSystemSetupRes(true, reply);
}

}  // namespace

std::span<const Handler> RoleHandlers() {
  // Of the two CT_Space rows only the trap carries the new maximum into the game; the plain reply
  // is taken without being stored.
  static constexpr Handler handlers[] = {
      {CT_Role, CC_RoleBaseInfoRes, Into<&NetDataMgr::HandleRoleBaseInfo>},
      {CT_Role, CC_RoleBaseInfoTrap, Into<&NetDataMgr::HandleRoleBaseChange>},
      {CT_Role, CC_RoleAttrInfosRes, Into<&NetDataMgr::HandleRoleAttackInfo>},
      {CT_Role, CC_RoleAttrInfoTrap, Into<&NetDataMgr::HandleRoleAttackChange>},
      {CT_Role, CC_RoleSocialInfoTrap, Into<&NetDataMgr::HandleRoleSocialInfoTrap>},
      {CT_Role, CC_RoleCommonEventTrap, Into<&NetDataMgr::HandleCommonEventTrap>},
      {CT_Role, CC_RoleUseGiftCodeRes, By<HandleUseGiftCodeRes>, Anyway},
      {CT_Role, CC_RoleHpMaxOpenTrap, By<HandelRoleHPMaxFuncOpen>},
      {CT_Role, CC_RoleSwitchCityRes, Into<&NetDataMgr::HandleRoleSwitchCityRes>},
      {CT_Role, CC_RoleGetAttrLayerByJobRes, Into<&NetDataMgr::HandleRoleGetAttrLayerByJobRes>},
      {CT_Role, CC_RoleSwitchCampRes, Into<HandelRoleSwitchCampRes>},
      {CT_Role, CC_RoleGetCampDayGiftRes, Into<HandelRoleGetCampDayGiftRes>},
      {CT_Role, CC_RoleGetSaviorSacrificeGiftRes, Into<HandelGetSaviorSacrificeGiftRes>},
      {CT_Role, CC_RoleSwitchDifficultyRes, Into<&NetDataMgr::HandleSwitchDifficultyRes>},
      {CT_Role, CC_RoleUnlockJobTrap, Into<&NetDataMgr::HandleUnlockJobTrap>},
      {CT_Role, CC_RoleBuyPowerRes, By<HandleBuyPowerRes>, Anyway},
      {CT_Role, CC_RolePowerRecoverRes, Into<&NetDataMgr::PowerRecover>},
      {CT_Role, CC_RolePowerChangeTrap, Into<&NetDataMgr::HandleRolePowerChangeTrap>},
      {CT_Role, CS_GetOtherRoleInfoRes, Into<&NetDataMgr::HandleGetOtherRoleInfoRes>},
      {CT_Role, CC_RoleDoSystemSetupRes, Into<HandleRoleDoSystemSetupRes>, CommonNetErrorTipsEx},
      {CT_RecCollocate, RC_GetAwardRes, Into<&NetDataMgr::HandGetAwardRes>},
      {CT_Space, CC_HP_MaxRes, Told<Nothing>},
      {CT_Space, CC_HP_MaxTrap, Into<&NetPlayerManager::S2CHPMax>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
