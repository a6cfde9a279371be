/*
 * Takes the replies about equipment: what is worn, broken up, refined, strengthened, washed or set
 * with gems. Handlers in rows marked Anyway look at nRetCode themselves, because a refusal also
 * has to reach the store or undo something. The bag screen is refreshed directly if it is open;
 * others learn of changes by Msg_EquipChange.
 */
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_item.pb.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "net/NetDataMgr.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/store/WornChanges.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// Settles a change of worn equipment: success confirms it, a refusal restores what was worn before
// and redraws the bag.
void HandleEquipWearRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode == 0) {
    ConfirmWorn();
  } else {
    CommonNetErrorTips(msg);
    RestoreWorn();
    if (auto screen = GameUIRoots::Get<EquipBagScreen>()) screen->UpdateBag(false);
  }
  // Needed after both outcomes, and only once the worn equipment is settled, so that attributes
  // and listeners go by the final state.
  Store()->UpdateRoleAttrs();
  Tell<MsgConst::Msg_EquipChange>();
}

void HandleBrokeEquipRes(Shared<BrokeEquipRes> reply) {
  SoundManager::PlayUISound(UISoundID::GetRewards);
  // An open bag shows the gains itself. Otherwise each gain becomes a tip of its own, so two kinds
  // of material give two tips.
  if (auto screen = GameUIRoots::Get<EquipBagScreen>()) {
    screen->UpdateBagRows(false);
    screen->ResolveItemGain(reply->payback_list());
    return;
  }
  for (auto& gain : reply->payback_list()) {
    auto row = DataManager::Instance()->GetItemInfo(gain.item_id());
    // An item missing from the table still gets its tip, with the number and an empty name.
    const std::string name = row ? GetUIText(row->name()) : "";
    Tip("UIRoleBagBrokeEquipPayback", {std::to_string(gain.item_num()), name});
  }
}

// The forge is told of refusals as well, because it waits for an answer.
void HandleEquipRefineRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode != 0) CommonNetErrorTipsEx(msg);
  Store()->HandleEquipRefineRes(msg.nRetCode == 0);
}
void HandleEquipStrengRes(const CNetRecvMsg& msg) {
  // The store gets the reply before the dialog opens and whatever the code is, as it isn't told
  // the code itself.
  Store()->HandleEquipStRes(msg.GetMsgData<StrengEquipRes>());
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
}
void HandleEquipWashAttrRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
  // Reads the body even after a refusal: if there is one, the store gets it besides the dialog.
  if (auto reply = msg.GetMsgData<WashAttrEquipRes>()) Store()->HandleEquipWashAttrRes(reply);
}

void HandleWearPosAttrTrap(Shared<WearPosAttrTrap> trap) {
  // Points at the part inside the trap and shares the trap's ownership, so the part lives as long
  // as somebody holds it.
  Store()->HandleEquipPosInfoUpdated({trap, trap->mutable_pos_info()});
}

// The body isn't read: one reply counts as one gem, for the achievements and for the tasks alike.
void HandleEquipInlaidRes(const CNetRecvMsg&) {
  AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::InlaidGem, 1, true);
  AddupTaskManager::Instance()->Record(AddupTaskType::GEM_LAY, 1);
}

}  // namespace

std::span<const Handler> EquipHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Equip, CC_EquipGetRes, Into<&NetDataMgr::HandleRoleBagEquipGet>},
      {CT_Equip, CC_EquipWearRes, By<HandleEquipWearRes>, Anyway},
      {CT_Equip, CC_FashionWearRes, Told<Nothing, MsgConst::Msg_EquipChange>},
      {CT_Equip, CC_EquipBrokeRes, Into<HandleBrokeEquipRes, MsgConst::Msg_EquipChange>},
      {CT_Equip, CC_EquipPosInfosRes, Into<&NetDataMgr::HandleEquipPosInfosRes>},
      {CT_Equip, CC_WearPosAttrTrap, Into<HandleWearPosAttrTrap>},
      {CT_Equip, CC_EquipRefineRes, By<HandleEquipRefineRes>, Anyway},
      {CT_Equip, CC_EquipAutoRefineRes, By<HandleEquipRefineRes>},
      {CT_Equip, CC_EquipStrengRes, By<HandleEquipStrengRes>, Anyway},
      {CT_Equip, CC_EquipAutoStrengRes, By<HandleEquipStrengRes>, Anyway},
      {CT_Equip, CC_EquipWashAttrRes, By<HandleEquipWashAttrRes>, Anyway},
      {CT_Equip, CC_EquipConfirmWashAttrRes, Into<&NetDataMgr::HandleEquipConfirmWashRes>},
      {CT_Equip, CC_GemInlaidRes, By<HandleEquipInlaidRes>},
      {CT_Equip, CC_EquipPosGemInfoRes, Told<Nothing>},  // gems are kept nowhere
      {CT_Equip, CC_EquipPosGemInfoTrap, Told<Nothing>},
      {CT_Equip, CC_EquipGemInlaidRes, Told<Nothing>},
      {CT_Equip, CC_EquipGemActivityRes, Told<Nothing>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
