/*
 * Fills the panel for one skill leaf and keeps its buttons in step with the screen around it.
 * UpdateInfo is the way in: it stores the leaf and its row, then runs the Show steps in a fixed
 * order, since later ones read what earlier ones set and override some of what they showed.
 * ShowOther goes the same way for another player's leaf, after putting in the row itself. While
 * the panel is enabled, a change of currency runs the upgrade step again on the stored leaf.
 */
#include "features/skills/talents/SkillLeafDetail.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_tree_hurt_des.pb.h"
#include "data/rows/Icons.h"
#include "engine/video/VideoPlayer.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/DescribedHurt.h"
#include "features/skills/SkillBagItem.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/SkillSoulItem.h"
#include "features/skills/talents/SkillLeafRootItem.h"
#include "features/skills/talents/SkillLeaves.h"
#include "features/skills/talents/SkillTreeScreen.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/MainButton.h"
#include "ui/widgets/Prices.h"

static Handle<SkillLinkScreen> Links() { return GameUIRoots::Get<SkillLinkScreen>(); }
// Gates the upgrade buttons, the full-level tip and the reset button, and hides the cultivate
// button while the function is closed.
static bool CanTrain() { return DataManager::Instance()->IsFunctionOpen(FunctionType::SkillUpResetOpen); }

void SkillLeafDetail::Fields(FieldList& f) {
  f("lbLeafName", lbLeafName)("lbLeafType", lbLeafType)("lbLeafLevel", lbLeafLevel)("lbLeafLimit", lbLeafLimit);
  f("lbLeafNoLimit", lbLeafNoLimit)("spSkillIcon", spSkillIcon)("skillHunname", skillHunname);
  f("skillHunTipsBg", skillHunTipsBg, Optional)("moviePlayer", moviePlayer)("goMovie", goMovie)("ttPic", ttPic);
  f("lbSkillLeafDes", lbSkillLeafDes)("goSkillDes", goSkillDes)("lbHurt", lbHurt)("lbCD", lbCD)("lbMP", lbMP);
  f("btnUpgrade", btnUpgrade)("goUpgradeNotEnough", goUpgradeNotEnough)("btnMaxLevel", btnMaxLevel);
  f("fullLevelTip", fullLevelTip)("costNum", costNum)("costNumNotEnough", costNumNotEnough)("normalBtn", normalBtn);
  f("costNumMaxLevel", costNumMaxLevel, Optional);
  f("LoadingHaveBtn", LoadingHaveBtn)("btnLoadingSkill", btnLoadingSkill)("btnCultivate", btnCultivate);
  f("btnUnlaodSkill", btnUnlaodSkill)("btnReplaceSkill", btnReplaceSkill)("btnRestoreSkill", btnRestoreSkill);
  f("btnEquipSoulcore", btnEquipSoulcore)("btnReplaceSkill2", btnReplaceSkill2);
  f("cultivateRedPoint", cultivateRedPoint, Optional)("skillUpRedPoint", skillUpRedPoint, Optional);
  f("goLevelupEff", goLevelupEff);
}

void SkillLeafDetail::Awake() {
  using Self = SkillLeafDetail;
  BindClick(btnUpgrade, On<&Self::onClickReUpgrade>(this));
  BindClick(btnMaxLevel, On<&Self::OnClickUpgradeMx>(this));
  BindClick(goUpgradeNotEnough, On<&Self::OnClickUpgradeNotEnough>(this));
  BindClick(btnRestoreSkill, On<&Self::OnClickRestoreSkill>(this));
  BindClick(btnLoadingSkill, On<&Self::OnClickLoadingSkill>(this));
  BindClick(btnUnlaodSkill, On<&Self::OnClickUnLoadSkill>(this));
  BindClick(btnReplaceSkill, On<&Self::OnClickReplaceSkill>(this));
  BindClick(btnReplaceSkill2, On<&Self::OnClickReplaceSkill2>(this));
  BindClick(btnCultivate, On<&Self::OnClickCultivateSkill>(this));
  BindClick(btnEquipSoulcore, On<&Self::OnClickEquipSoulcore>(this));
}

void SkillLeafDetail::OnEnable() {  // what a level costs may come while it is shown
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&SkillLeafDetail::ShowUpgrade>(this));
}
void SkillLeafDetail::OnDisable() {
  // Names the same method and object as OnEnable, so that the listener added there is the one
  // taken off.
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Refresh_Currency, On<&SkillLeafDetail::ShowUpgrade>(this));
}

// 1 and 2 have texts of their own; any other value, 0 included, gets the common one.
std::string SkillLeafDetail::GetSkillTypeText(int32 skillType) {
  return GetUIText(skillType == 1   ? "UISkillDetail_SkillLight"
                   : skillType == 2 ? "UISkillDetail_SkillHeight"
                                    : "UISkillDetail_SkillCommon");
}

// ---- Filling it

void SkillLeafDetail::UpdateInfo(int32 leafid, int32 skillLevel, bool needUpdatetData, int32 soulCoreId, bool showBtn,
                                 int32 soulCoreStarlv) {
  // The exchange stores the new leaf and compares the old one in one go, so filling the panel
  // again for the same leaf leaves a running glow alone.
  if (std::exchange(curId, leafid) != leafid) {  // what glows was meant for the one before
    Show(goLevelupEff, false);
    if (auto screen = Links()) Show(screen->control->goSkillResetEff, false);
  }
  object->SetActive(true);
  // Later steps only turn on what suits this leaf: ShowPicture shows the film or the picture, or
  // neither. Without this, parts of the leaf before would stay beside the new ones.
  for (auto& part : {goUpgradeNotEnough, btnUpgrade, goSkillDes, goMovie, ttPic->object}) Show(part, false);
  Show(btnLoadingSkill, false);
  Show(btnReplaceSkill2, false);
  if (!CanTrain()) Show(btnCultivate, false);
  // When this is false, tData must already hold a row, as ShowOther arranges, because the lines
  // below dereference it without a test.
  if (needUpdatetData) {
    const auto shown = ShownLeafOf(leafid, soulCoreId, soulCoreStarlv);
    tData = shown.row;
    Show(skillHunname, shown.isSwitched);
    Show(skillHunTipsBg, shown.isSwitched);
  }
  ItemShowCompent::SetItemIcon(spSkillIcon, IconRes(*tData));
  lbLeafName->SetText(GetUIText(tData->name()));
  lbLeafType->SetText(GetSkillTypeText(tData->skill_equip()));
  // Has to come before ShowStats and ShowUpgrade, which read the curSkillLevel it sets.
  ShowLevel(skillLevel);
  ShowPicture();
  ShowStats();

  // Another player's leaf counts as open, as the store only knows the skills of the own role.
  const bool isOpen = !isOwn_ || Store()->GetSkillisActive(curId);
  Show(normalBtn, isOpen);
  Show(lbLeafNoLimit, isOpen);
  Show(lbLeafLimit->object->Parent(), !isOpen);
  SetTxt(lbLeafLimit, Store()->GetSkillLevel(curId, false));
  Show(LoadingHaveBtn, false);
  // Runs after normalBtn was set from isOpen, and overrides it: the tree shows that group even for
  // a locked leaf, the other places hide it.
  if (Links()) ShowButtonsForPlace();
  // Comes after the buttons for the place, since it has to hide some that they have just shown.
  if (Store()->isLimitState)
    for (auto& part : {btnLoadingSkill, normalBtn->object, LoadingHaveBtn->object}) Show(part, false);
  // A leaf whose limit is 1 has no raised levels to give back.
  Show(btnRestoreSkill, tData->level_limit() > 1 && CanTrain());
  // Kept in a field rather than passed on, because ShowUpgrade also runs from the currency message
  // and must still hide the buttons then.
  showsButtons_ = showBtn;
  ShowUpgrade();
}

// The row is set first and needUpdatetData is false, so UpdateInfo doesn't look up the own role's
// row instead. The level is at least 1 because 0 would make ShowLevel take the own role's level.
void SkillLeafDetail::ShowOther(Ptr<Data::SkillTree> leaf, int32 level) {
  isOwn_ = false;
  tData = {Shared<Data::SkillTree>(), leaf.Get()};  // it lives for the run
  Show(skillHunname, false);
  Show(skillHunTipsBg, false);
  UpdateInfo(leaf->leaf_id(), std::max(level, 1), false, 0, true, 0);
}

// curSkillLevel stays without the extra levels, since the limit and the cost are reckoned from it.
// A level of 5 with 2 extra shows a coloured 7 while 5 is kept; a negative extra counts as 0.
void SkillLeafDetail::ShowLevel(int32 skillLevel) {
  curSkillLevel = skillLevel ? skillLevel : Store()->GetSkillLevel(curId, false);
  auto hero = AppGlobal::m_MainPlayer;
  const int32 extra = isOwn_ && hero ? hero->roleInfo->EntryControl()->GetExSkillLevel(curId) : 0;
  lbLeafLevel->SetText((extra < 1 ? "" : "[09D22B]") + std::to_string(curSkillLevel + std::max(extra, 0)));
}

// "atlas,picture", or the name of a film, which plays without a sound.
void SkillLeafDetail::ShowPicture() {
  moviePlayer->volume = 0;
  // UpdateInfo has hidden both views by now, so a leaf without a picture shows neither.
  if (tData->picture().empty()) return;
  const auto parts = Split(tData->picture(), ',');
  if (parts.size() == 2) {
    // An atlas is loaded only when the sprite's name changes; the picture is shown either way.
    if (ttPic->spriteName != parts[1])
      CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + parts[0] + ".prefab", parts[1], ttPic);
    Show(ttPic, true);
  } else if (parts.size() == 1) {
    const std::string file = "Movie/" + parts[0] + ".mp4";
    // Read before Stop, so that the test below sees how the film stood and not what Stop made of
    // it.
    const VideoState state = moviePlayer->State();
    moviePlayer->Stop();
    // A film that is loaded and sound is simply played again; another name, or a player that isn't
    // ready or has failed, needs a load.
    if (moviePlayer->fileName != file || state == VideoState::NotReady || state == VideoState::Error)
      moviePlayer->Load(file);
    Show(goMovie, true);
    moviePlayer->Play();
  }
}

void SkillLeafDetail::ShowStats() {
  // Such a leaf has only its description; goSkillDes with the figures stays hidden, as UpdateInfo
  // left it.
  if (tData->unlock_pre_id() != 0) return lbSkillLeafDes->SetText(GetUIText(tData->desc()));
  // The own role's shorter cooldowns must not colour another player's figures, so those get an
  // empty reduction and the level that was passed in.
  const EntryAdd less = isOwn_ ? OwnSkillCdLess() : EntryAdd();
  const int32 level = isOwn_ ? Store()->GetSkillLevel(tData->leaf_id(), true) : curSkillLevel;
  SkillAtrs sum = GetSkillAtrs(*tData, level, less, true);
  // The leaves listed here add their damage and cooldown to the sum, each at its own stored level.
  // Their MP isn't added, and an id without a row is skipped.
  for (auto& part : Split(tData->skill_des_leafs(), ',')) {
    const int32 id = Ex::ParseInt(part);
    auto other = DataManager::Instance()->GetSkillLeafById(id, Store()->RoleJobId(), -1);
    if (!other) continue;
    const SkillAtrs more = GetSkillAtrs(*other, Store()->GetSkillLevel(id, true), less, true);
    sum.hurt += more.hurt;
    sum.cd += more.cd;
  }
  char seconds[32];
  // The cooldown is reckoned in milliseconds and shown in seconds: 8500 becomes "8.50".
  std::snprintf(seconds, sizeof seconds, "%.2f", static_cast<double>(sum.cd) / 1000);
  const std::string hurt = std::to_string(sum.hurt) + "%";
  lbHurt->SetText(hurt);
  lbCD->SetText(seconds);
  SetTxt(lbMP, sum.sp_expend);
  Show(goSkillDes, true);
  lbSkillLeafDes->SetText(GetUIText(tData->desc(), {hurt}));
  // A new text may be shorter than the last, so the view goes back to its start instead of keeping
  // the old scroll position.
  if (auto view = goSkillDes->GetAbove<ScrollView>()) view->ResetPosition();
}

// ---- Buttons

bool SkillLeafDetail::IsFree() const { return Links()->ChosenLeaf() != curId; }

// Picks the buttons by what is open on the links screen: the tree, the bag, or neither. The tree
// is asked first and wins if both are active. The screen must exist, as it is used here and in
// IsFree without a test; UpdateInfo checks that before the call.
void SkillLeafDetail::ShowButtonsForPlace() {
  auto screen = Links();
  if (screen->treeScreen && screen->treeScreen->object->ActiveInHierarchy()) {
    const bool canChange = screen->treeScreen->isChangeSkill && Store()->GetSkillisActive(curId);
    Show(btnReplaceSkill2, canChange);
    // ShowChange also writes the button's text and icon, so it is skipped while the button is
    // hidden. Just one of the two buttons then carries the main mark: replacing if the leaf fits,
    // upgrading if not.
    const bool isWanted = canChange && ShowChange();
    MarkMain(*btnReplaceSkill2->object, isWanted);
    MarkMain(*btnUpgrade, !isWanted);
    Show(normalBtn, true);
    Show(btnLoadingSkill, false);
  } else if (screen->control->bagControl->object->ActiveInHierarchy()) {
    // In the bag, only an active skill that isn't already in the chosen place can be put there.
    Show(btnLoadingSkill, IsFree() && Store()->GetSkillisActive(curId));
    Show(normalBtn, false);
  } else {
    Show(btnLoadingSkill, false);
    Show(normalBtn, false);
    Show(LoadingHaveBtn, true);
    // A skill whose tab is 0 can be neither taken out nor replaced.
    Show(btnUnlaodSkill, tData->skill_tab() != 0);
    Show(btnReplaceSkill, tData->skill_tab() != 0);
    Show(btnEquipSoulcore, DataManager::Instance()->IsFunctionOpen(FunctionType::SoulCore));
  }
}

// The first reason that applies gives the text. A leaf with skill_equip 2 at a place with
// skillLinkID 1 gets the wrong-weapon text, even if it is set. With no chosen place isOfLink is
// false, so the later cases that read the place aren't reached.
bool SkillLeafDetail::ShowChange() {
  auto place = Links()->skillSoul;
  const bool isOfLink = place && tData->skill_equip() == place->skillLinkID, fits = isOfLink && IsFree();
  Show(btnReplaceSkill2->spIcon, fits);
  SetTxt(btnReplaceSkill2->lbTxt, GetUIText(!isOfLink       ? "UISkillDetail_WeaponErroe"
                                            : !IsFree()     ? "UISkillDetail_HaveSet"
                                            : place->leafid ? "UISkillDetail_Change"
                                                            : "UISkillDetail_Set"));
  return fits;
}

void SkillLeafDetail::ShowUpgrade() {
  if (!tData) return;  // there is no leaf yet
  const bool canUp = RedPointManager::Instance()->SkillRedPointState().CheckPoint(curId, SkillRedPointType::SkillCanUp);
  Show(cultivateRedPoint, canUp);
  Show(skillUpRedPoint, canUp);
  Show(fullLevelTip, false);
  // Only the part before the first '|' counts: "1|2" goes on, while "0" means nothing can be
  // raised, so both button groups go and no cost is looked up.
  if (Ex::ParseInt(Split(tData->func_type(), '|')[0]) == 0) {
    Show(normalBtn, false);
    return Show(LoadingHaveBtn, false);
  }
  const bool isFull = curSkillLevel >= tData->level_limit();
  bool canPay = false;
  if (!isFull) {
    auto tables = DataManager::Instance();
    const auto cost = tables->GetSkillUpgreadCostDropItemData(tData.Get(), curSkillLevel);
    // Both cost labels are filled because either button may turn out to be the one shown.
    CostUIUpdata(costNumNotEnough, cost.id, cost.Count);
    // The cost comes first in the condition, so its label is filled even when the role's level is
    // what stands in the way.
    canPay = CostUIUpdata(costNum, cost.id, cost.Count) && CheckRoleLevel(false, 1);
    if (canPay)
      SetTxt(costNumMaxLevel,
             tables->GetSkillUpgreadCostDropItemData(tData.Get(), curSkillLevel, LevelsAtOnce()).Count);
  }
  // With training open, just one case holds: full, payable, or not payable. At the limit canPay is
  // still false, which keeps both upgrade buttons hidden.
  Show(fullLevelTip, isFull && CanTrain());
  Show(btnUpgrade, canPay && CanTrain());
  Show(btnMaxLevel, canPay && CanTrain());
  Show(goUpgradeNotEnough, !isFull && !canPay && CanTrain());
  // Follows the Show calls above, so that the grids are laid out with the buttons that are now on.
  LayOutButtons();
  if (!showsButtons_) Show(normalBtn, false);
}

void SkillLeafDetail::LayOutButtons() {
  for (auto& grid : {normalBtn, LoadingHaveBtn}) {
    grid->Reposition();
    ButtonAndTxt::ShowButtonLight(grid, true);
  }
}

// Writes the cost and marks it when the bag holds too little. Holding exactly the count is enough:
// 5 of 5 pays, 4 of 5 doesn't.
bool SkillLeafDetail::CostUIUpdata(Handle<Label> num, int32 item, int32 count) {
  const bool canPay = Store()->GetRoleBagItemVoQtyByDataId(item) >= count;
  SetTxt(num, count);
  ShowLack(num, !canPay);
  return canPay;
}

// ---- Numbers

float SkillLeafDetail::getHurt(const std::string& name) {
  auto row = DataManager::Instance()->GetSkillTreeHurtDes(name);
  // An unknown name is logged and counts as 0 damage, so the caller can go on.
  if (!row) {
    Console::Error("There is no description of damage " + name);
    return 0;
  }
  return DescribedHurt(*row);
}
