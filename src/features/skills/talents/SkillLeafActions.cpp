// What can be done with the leaf that a panel shows. The panel is filled again when the server has answered.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_tree_hurt.pb.h"
#include "data/data_skill_tree_upgrade.pb.h"
#include "features/guide/RecommendScreen.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/SkillSoulItem.h"
#include "features/skills/talents/SkillLeafDetail.h"
#include "features/soulcores/bag/SoulCoreBagEquip.h"
#include "net/NetDataMgr.h"
#include "net/send/Skills.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

namespace {

Handle<SkillLinkScreen> Links() { return GameUIRoots::Get<SkillLinkScreen>(); }
void Play(UISoundID sound) { SoundManager::PlayUISound(sound); }
void Ask(const std::string& text, Action<> yes) {
  Click();
  GameUIRoots::ShowDialogEx(GetUIText("uiPopDialogTips"), text, PopDlgStyle::PS_YESNO, std::move(yes));
}

// For a second, from its start if it is running.
void ShowForASecond(Handle<SceneObject> effect, const char* key) {
  // Hiding it first starts the effect anew. The old timer must go as well: with presses at 0 and
  // 0.6 seconds it would hide the second showing at 1.0 instead of 1.6.
  Show(effect, false);
  Show(effect, true);
  TimerBehaviour::Instance()->RemoveTimer(key);
  TimerBehaviour::After(
      1, [effect] { Show(effect, false); }, false, key);
}

// The stage that a level belongs to.
struct Stage {
  // Tells a missing row from one whose numbers are zero.
  bool isThere = false;
  int32 item = 0, everyLevel = 0, everyLevelLimitUp = 0;
};
// The two tables have different row types with the same columns, so one template reads both.
template <class Row>
Stage Read(Ptr<Row> row) {
  return row ? Stage{true, row->unlock_item(), row->every_level(), row->every_levellimitup()} : Stage();
}
bool HasStages(const Data::SkillTree& leaf) { return leaf.func_type() == "1" || leaf.func_type() == "2"; }
// The first number of func_para is the id in the table: "301,5" gives 301. A leaf without stages
// gets an empty one silently, whereas a row that should be there but isn't gets logged.
Stage StageOf(const Data::SkillTree& leaf, int32 level) {
  if (!HasStages(leaf) || leaf.func_para().empty()) return {};
  const int32 id = Ex::ParseInt(Split(leaf.func_para(), ',')[0]);
  auto tables = DataManager::Instance();
  const Stage stage = leaf.func_type() == "1" ? Read(tables->GetSkillTreeUpgrade(id, level))
                                              : Read(tables->GetSkillTreeHurt(id, level));
  if (!stage.isThere)
    Console::Error("There is no stage " + leaf.func_para() + " for level " + std::to_string(level) + " of leaf " +
                   std::to_string(leaf.leaf_id()));
  return stage;
}

}  // namespace

// ---- Levels

int32 SkillLeafDetail::GetLevelUpCostId(int32 level) const {
  // Leaves without a stage for this level are paid for with skill points.
  const Stage stage = StageOf(*tData, level);
  return stage.isThere ? stage.item : kSkillPoint;
}

// Decides whether the role's level allows upLevel more levels. Example: unlocked at 10 with a
// limit of 5, and 2 more for every 3 role levels. At role level 17 there are 7 above, so 2 full
// steps, and the limit is 5 + 2 * 2 = 9.
bool SkillLeafDetail::CheckRoleLevel(bool showTip, int32 upLevel) const {
  const Data::SkillTree& leaf = *tData;
  const int32 target = Store()->GetSkillLevel(curId, false) + upLevel;
  // Beyond the leaf's own limit no role level helps, so there is no tip.
  if (target > leaf.level_limit()) return false;
  if (!HasStages(leaf) || leaf.func_para().empty()) return true;
  const Stage stage = StageOf(leaf, target);
  if (!stage.isThere) return false;

  const int32 aboveUnlock = Store()->RoleBaseInfo->level() - leaf.unlock_level();
  if (aboveUnlock < 0) {
    if (leaf.func_type() == "2") Play(UISoundID::NoClick);
    if (showTip) Tip("UISkillDetail_SkillUnlock", {std::to_string(leaf.unlock_level())});
    return false;
  }
  // Whole steps only, and none if the stage names no interval, which also avoids dividing by zero.
  const int32 steps = stage.everyLevel ? aboveUnlock / stage.everyLevel : 0;
  if (target <= leaf.unlock_levellimit() + steps * stage.everyLevelLimitUp) return true;
  if (showTip) {
    const int32 up = stage.everyLevelLimitUp;
    // Rounded up to whole steps. In the example above, skill level 10 lacks 5, which takes (5 + 2
    // - 1) / 2 = 3 steps, so the tip names role level 10 + 3 * 3 = 19.
    const int32 needed = up ? (target - leaf.unlock_levellimit() + up - 1) / up : 0;
    Tip("UISkillDetail_SkillLevelUp", {std::to_string(leaf.unlock_level() + needed * stage.everyLevel)});
  }
  return false;
}

// Raises by one level. The role's level is checked before the material, so its tip comes first if
// both are lacking.
void SkillLeafDetail::onClickReUpgrade() {
  if (!CheckRoleLevel(true, 1)) return;
  const auto cost = DataManager::Instance()->GetSkillUpgreadCostDropItemData(tData.Get(), curSkillLevel);
  if (Store()->GetRoleBagItemNumByDataId(cost.id) < cost.Count) return Refuse("uiComposeLackMaterial");
  Play(UISoundID::SkillSoulUpgrade);
  // Leaves on a layer other than 0 go by a request of their own, and the effect below isn't shown
  // for them.
  if (tData->layer() != 0) return CClientSendMessage::SendSkillLappingReq(curId, 1);
  CClientSendMessage::SendSkillUpgradeReq(curId, 1);
  ShowForASecond(goLevelupEff, "ShowLevelupEff");
}

// What the owned material pays for, capped by what is left to the leaf's limit: at level 8 of 10,
// material for 5 levels still gives 2.
int32 SkillLeafDetail::PayableLevels() const {
  const int32 level = Store()->GetSkillLevel(curId, false), left = tData->level_limit() - level;
  const int32 owned = Store()->GetRoleBagItemVoQtyByDataId(GetLevelUpCostId(level));
  return std::min(DataManager::Instance()->GetUpMAXLevelByDrop(tData.Get(), level, owned), left);
}
// Goes up one level at a time until the role's level forbids the next, without tips. If 4 are
// payable but the limit lies 2 levels up, the result is 2, so it never exceeds PayableLevels.
int32 SkillLeafDetail::LevelsAtOnce() const {
  const int32 most = PayableLevels();
  int32 levels = 0;
  while (levels < most && CheckRoleLevel(false, levels + 1)) levels++;
  return levels;
}

// Raises as far as material and role level allow in one request. The refusals are ordered so that
// the player hears one reason: finished, too little material, then too low a role level.
void SkillLeafDetail::OnClickUpgradeMx() {
  const int32 level = Store()->GetSkillLevel(curId, false);
  if (level >= tData->level_limit()) return Refuse("UISkillDetail_SkillMax");
  const int32 most = PayableLevels(), levels = LevelsAtOnce();
  if (most < 1) return Refuse("uiComposeLackMaterial");
  // Called for its tip; the answer is already known to be no.
  if (levels == 0) return static_cast<void>(CheckRoleLevel(true, 1));
  // The price of all the levels together is held against the bag once more before anything is
  // sent.
  const auto cost = DataManager::Instance()->GetSkillUpgreadCostDropItemData(tData.Get(), level, levels);
  if (Store()->GetRoleBagItemNumByDataId(cost.id) < cost.Count) return Refuse("uiComposeLackMaterial");
  Play(UISoundID::SkillSoulUpgrade);
  if (levels < most) CheckRoleLevel(true, levels + 1);  // says why it goes no further
  CClientSendMessage::SendSkillUpgradeReq(curId, levels);
  ShowForASecond(goLevelupEff, "ShowLevelupEff");
}

void SkillLeafDetail::OnClickUpgradeNotEnough() {
  Play(UISoundID::NoClick);
  // If the role's level is in the way, its tip is enough; more material wouldn't help.
  if (!CheckRoleLevel(true, 1)) return;
  Tip("UISkillUpgradeMaterialIsNotEnough");
  RecommendScreen::OpenRecommendScreenByItemId(kSkillPoint);
}

void SkillLeafDetail::OnClickRestoreSkill() {
  // At level 1 or below there is nothing to take back.
  if (Store()->GetSkillLevel(curId, false) <= 1) return Refuse("UISkillDetail_SkillNoReset");
  Ask(GetUIText("UISkillDetail_SkillReset"), On<&SkillLeafDetail::DoRestoreSkill>(this));
}
void SkillLeafDetail::DoRestoreSkill() {
  Play(UISoundID::SkillResset);
  CClientSendMessage::SendSkillResetReq(curId);
  // Effect and tip follow the request at once, without waiting for an answer.
  if (auto screen = Links()) ShowForASecond(screen->control->goSkillResetEff, "ShowRestoreEff");
  Tip("UISkillDetail_SkillHaveReset");
}

// ---- The chosen place of a link

void SkillLeafDetail::OnClickLoadingSkill() {
  // Asks first if the same link already has a skill on this layer, since this one would take its
  // place.
  if (tData->layer() != 0 && Store()->GetExistLapping(tData->skill_equip(), tData->layer()))
    return Ask(GetUIText("UISkillDetail_SkillChange"), On<&SkillLeafDetail::OnClickLoadingSkill_2>(this));
  const int32 style = tData->skill_type(), job = Store()->RoleJobId();
  // Style 0 suits every style of the job. A skill of another style leads to a question, and a yes
  // to that changes the style.
  if (style == 0 || style == Store()->JobSkillType()) return OnClickLoadingSkill_2();
  auto tables = DataManager::Instance();
  Ask(GetUIText("UISkillDetail_JobChange", {tables->GetJobName(job, Store()->JobSkillType()),
                                            tables->GetJobName(job, style), GetUIText(tData->name())}),
      [style] { Store()->ChangeJob(style); });
}

void SkillLeafDetail::OnClickLoadingSkill_2() {
  auto screen = Links();
  if (!screen || !screen->skillSoul) return;
  auto place = screen->skillSoul;
  Play(UISoundID::BtnInlay);
  place->ShowChangeEffect(false, true);
  // The skill may already sit in another place, with posid 1 or higher. Then both places show the
  // effect, and the request names both positions and both leaves.
  const SkillPos now = Store()->GetSkillPosByLeafid(curId);
  if (now.posid >= 1)
    if (auto old = screen->GetSkillSoulItemBylinkposID(now.linkid, now.posid)) old->ShowChangeEffect(false, true);
  CClientSendMessage::SendSkillExchangeReq(place->skillLinkID, place->skillPosID, place->leafid, now.posid, curId);
}

// Refuses a skill made for the other link, or one that is already in this place, before it goes
// the usual way of OnClickLoadingSkill. The details stay open after a refusal.
void SkillLeafDetail::OnClickReplaceSkill2() {
  auto screen = Links();
  if (!screen || !screen->skillSoul) return;
  const int32 link = screen->skillSoul->skillLinkID;
  if (tData->skill_equip() != link)
    return Tip("UISkillDetail_SetSkillType", {GetUIText(link == 1 ? "UISkillDetail_Light" : "UISkillDetail_Heavy")});
  if (screen->skillSoul->leafid == curId) return Tip("UISkillDetail_SkillHaveSet");
  OnClickLoadingSkill();
  screen->OnClickCloseSkillDetail();
}

void SkillLeafDetail::OnClickUnLoadSkill() {
  Play(UISoundID::BtnTakeOf);
  auto screen = Links();
  if (!screen || !screen->skillSoul) return;
  // The place is the one chosen on the link screen, and its own leafid is sent, not the panel's
  // curId.
  auto& place = *screen->skillSoul;
  place.ShowChangeEffect(false, true);
  CClientSendMessage::SendSkillUnequipReq(place.skillLinkID, place.skillPosID, place.leafid);
}

void SkillLeafDetail::OpenTree(bool isChangeSkill) {
  Click();
  auto screen = Links();
  if (!screen) return;
  // The leaf is handed over before the details close; the flag tells replacing from cultivating.
  screen->ShowSkillBagPanel(curId, isChangeSkill);
  screen->OnClickCloseSkillDetail();
}
void SkillLeafDetail::OnClickReplaceSkill() { OpenTree(true); }
void SkillLeafDetail::OnClickCultivateSkill() { OpenTree(false); }

void SkillLeafDetail::OnClickEquipSoulcore() {
  Play(UISoundID::BtnInlay);
  auto screen = Links();
  if (!screen || !screen->skillSoul) return;
  // Static, so it is set before the equip panel opens, to have the main soul core of this place as
  // the selected one.
  SkillLinkSoulCoreItem::s_SelectBagItem = screen->skillSoul->soulCoreMain;
  screen->soulCoreEquip->ShowEquipPanel();
  screen->ShowSoulCoreDetail(false);
  screen->OnClickCloseSkillDetail();  // it lies above
}
