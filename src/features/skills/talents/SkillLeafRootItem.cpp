/*
 * Draws a leaf of the skill tree and answers a press on it, in two layers: the root finds the row
 * and shows icon and level, and the usual leaf adds the lock, the red point, the placed look and
 * an effect for the role's style. Both reach the row through data(), which loads it again when the
 * style no longer fits. Init must have given the branch control before a press, since an accepted
 * press hands the leaf to it.
 */
#include "features/skills/talents/SkillLeafRootItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_skill_tree.pb.h"
#include "data/rows/Icons.h"
#include "engine/animation/Animation.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/SkillSoulItem.h"
#include "features/skills/talents/SkillBranchControl.h"
#include "features/skills/talents/SkillLeaves.h"
#include "features/skills/talents/SkillTreeScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

namespace {

constexpr int32 kNever = 100;  // a level that nobody reaches

Handle<SkillLinkScreen> Links() { return GameUIRoots::Get<SkillLinkScreen>(); }
RedPoint<int32>& Points() { return RedPointManager::Instance()->SkillRedPointState(); }
// Without a links screen or its tree, this counts as not changing a skill.
bool IsChangeSkill() {
  auto screen = Links();
  return screen && screen->treeScreen && screen->treeScreen->isChangeSkill;
}

}  // namespace

// ---- Any leaf

void SkillLeafRootItem::Fields(FieldList& f) {
  f("dataId", dataId)("btnLeaf", btnLeaf)("goNormalActive", goNormalActive, Optional);
  f("goSelectedActive", goSelectedActive, Optional)("costIcon1", costIcon1)("level", level);
  f("isLoadingTip", isLoadingTip, Optional);
}
void SkillLeafRootItem::Awake() {
  // The lambda calls the virtual onPress, so one binding here serves the derived leaf as well.
  BindClick(btnLeaf, {this, [this] { onPress(); }});
}

// The row is kept as long as it is for every style or for the role's present one. A row of style 1
// is loaded again once the role turns to style 2. If the tables have none the result is null, and
// the next call tries again, so callers have to test it.
Shared<Data::SkillTree> SkillLeafRootItem::data() {
  if (!data_ || (data_->job_sign() != kEveryStyle && data_->job_sign() != Store()->JobSkillType())) Load();
  return data_;
}

// Leaves of every style can't be switched.
void SkillLeafRootItem::Load() {
  // The first look leaves the core out, only to learn whether the row belongs to one style; just
  // such a row is looked up again with the core.
  auto shown = ShownLeafOf(dataId, 0, 0);
  if (shown.row && shown.row->job_sign() != kEveryStyle) shown = ShownLeafOf(dataId, soulCoreInfo_);
  data_ = shown.row;
  isSkillHun = shown.isSwitched;
}

// The tip is hidden in both cases; how a placed leaf looks is up to isLoadingCall, which does
// nothing in the root class.
void SkillLeafRootItem::SetIsLoading(bool isLoading) {
  Show(isLoadingTip, false);
  isLoadingCall(isLoading);
}

void SkillLeafRootItem::SetSoulCoreInfo(Shared<SoulCoreInfo> core) {
  if (soulCoreInfo_ == core) return;
  soulCoreInfo_ = core;
  // Called directly, because data() would keep the old row as long as its style fits. isSkillHun
  // also serves UpdateSoulSkillObj, which may make the mark only later.
  Load();
  Show(skillHunTipEff, isSkillHun);
}

void SkillLeafRootItem::UpdateUI() {
  // The call also brings data_ up to date, which is why the next line can use the field.
  if (!data()) return;
  ItemShowCompent::SetItemIcon(costIcon1, IconRes(*data_));
  UpdateLevel();
}

static bool CanRise(const Data::SkillTree& leaf) { return leaf.level_limit() > 1; }

// Hides the number while the role's level is too low, and for a leaf that can't go above level 1.
// Equal levels are enough to open it.
void SkillLeafRootItem::UpdateLevel() {
  auto row = data();
  const bool isOpen = row && Store()->RoleBaseInfo->level() >= row->unlock_level();
  Show(level, isOpen && CanRise(*row));
  if (!isOpen) return;
  SetTxt(level, Store()->GetSkillLevel(dataId, false));
  UpdateRedPoint();
}

void SkillLeafRootItem::UpdateSelecedInfo(int32 selectedId) {
  Show(goNormalActive, selectedId != dataId);
  Show(goSelectedActive, selectedId == dataId);
}

void SkillLeafRootItem::onPress() {
  branchControl->BtnInfo(this);
  Click();
}

// ---- The usual one

void SkillLeafItem::Fields(FieldList& f) {
  SkillLeafRootItem::Fields(f);
  f("goLocked", goLocked)("lbLocked", lbLocked)("goCanUnlock", goCanUnlock, Optional)("goCanActive", goCanActive);
  f("goNormal", goNormal)("goSelected", goSelected)("activeAnim", activeAnim, Optional)("spLine", spLine, Optional);
  f("redPoint", redPoint, Optional)("spZhong", spZhong);
}

void SkillLeafItem::Awake() {
  // The root's Awake binds the button, so leaving it out would make the leaf deaf to presses.
  SkillLeafRootItem::Awake();
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_UpdateMaincityRedPoint,
                                           On<&SkillLeafItem::UpdateRedPoint>(this));
}

void SkillLeafItem::OnEnable() {
  // Named with its class to skip the override: icon and level are drawn at once, the rest by
  // DrawLater in the next frame.
  SkillLeafRootItem::UpdateUI();
  StartRoutine(DrawLater());
}
Routine SkillLeafItem::DrawLater() {
  AWAIT(NextFrame());
  UpdateUI();
  UpdateSoulSkillObj();
}

// Makes the mark of a switched leaf once, by copying the one on the links screen; later calls
// return early. The offset is set after the pose is reset, or it would be lost.
void SkillLeafItem::UpdateSoulSkillObj() {
  auto screen = Links();
  if (skillHunTipEff || !screen) return;
  skillHunTipEff = screen->control->soulSkillEff->Copy(object);
  skillHunTipEff->ResetLocalPose();
  skillHunTipEff->localPosition = {-185, -50, 0};
  Show(skillHunTipEff, isSkillHun);
}

void SkillLeafItem::UpdateUI() {
  SkillLeafRootItem::UpdateUI();
  auto row = data();
  if (!row) return;
  const int32 style = row->skill_type(), link = row->skill_equip();
  // IsChangeSkill has already found the screen, so Links() can be used here without a test.
  auto place = IsChangeSkill() ? Links()->skillSoul : nullptr;
  // Marks a leaf of no use: of another style than the role's, where 0 suits all, or not fit for
  // the chosen place. With a place whose skillLinkID is 1, a link of 2 is marked, while 3 fits
  // every place.
  Show(goCanActive,
       (style != 0 && style != Store()->JobSkillType()) || (place && link != 3 && link != place->skillLinkID));
  CheckLockState();
  ShowStyleEffect();
}

// Loads the effect of a style when it is first needed and keeps it in Efs, so a change back only
// switches which one shows. A negative style becomes a huge size_t and is turned away by the
// bounds test.
void SkillLeafItem::ShowStyleEffect() {
  constexpr int32 kSpecial = 10000;
  const auto style = static_cast<size_t>(Store()->JobSkillType());
  if (dataId < kSpecial || style >= Efs.size()) return;
  auto showOnly = [this](size_t shown) {
    for (size_t i = 0; i < Efs.size(); i++) Show(Efs[i], i == shown);
  };
  if (Efs[style]) return showOnly(style);
  auto put = [this, style, showOnly](Handle<SceneObject> effect) {
    // Two loads for one style may be under way at once; the later arrival is destroyed.
    if (Efs[style]) return Destroy(effect);
    Efs[style] = effect;
    // The style is asked again because it may have changed while the effect was loading.
    showOnly(static_cast<size_t>(Store()->JobSkillType()));
  };
  // Effects are numbered from 1, so style 0 loads Ef_01.
  AttachAsset("arts/effect/$2d_prefeb/$UI_Skilllink/Ef_0" + std::to_string(style + 1) + ".prefab", costIcon1->object,
              {this, put});
}

void SkillLeafItem::isLoadingCall(bool isLoading) {
  auto row = data();
  // Only links up to 2 have the two looks; other leaves keep their sprites.
  if (!row || row->skill_equip() > 2) return;
  goNormal->spriteName = isLoading ? "Pic_PuTong" : "Pic_MosaicSlot_4";
  spZhong->spriteName = isLoading ? "Pic_ZhongWuQiXZ" : "Pic_ZhongWuQi";
}

// Sets locked, which onPress and UpdateInfo rely on, and needs a row, which its callers test for.
// With an unlock level of 30, a role at 29 finds it locked and one at 30 doesn't, provided the
// style can be used.
void SkillLeafItem::CheckLockState() {
  auto row = data();
  const int32 needed = row->unlock_level();
  contOpen = !DataManager::Instance()->IsOpenJob(row->job(), row->skill_type()) ||
             !Store()->IsUnlockJob(row->job(), row->skill_type());
  locked = contOpen || Store()->RoleBaseInfo->level() < needed;
  Show(goNormal, !locked);
  Show(goLocked, locked);
  Show(goCanUnlock, false);
  if (spLine) spLine->spriteName = locked ? "Pic_Line_Dark" : "Pic_Line_Light";
  Show(level, !locked && CanRise(*row));
  // A needed level of 100 or more reads as not open instead of naming a level to reach.
  if (locked)
    lbLocked->SetText(needed >= kNever ? GetUIText("UISkillItem_NotOpen")
                                       : GetUIText("uiLevelCeil", {std::to_string(needed)}));
}

void SkillLeafItem::onPress() {
  auto row = data();
  if (!row) return;
  // A locked leaf answers with a sound and a reason, and is not passed to the branch control.
  if (locked) {
    SoundManager::PlayUISound(UISoundID::NoClick);
    return contOpen || row->unlock_level() >= kNever
               ? Tip("UISkillItem_NotOpen")
               : Tip("UISkillItem_LevelFunOpen", {std::to_string(row->unlock_level())});
  }
  Click();
  // Pressing counts as having seen the unlocked skill: that one kind of point is removed, and the
  // message lets everything that listens, this leaf included, check its point again.
  if (redPoint && redPoint->ActiveSelf()) {
    Points().RemovePoint(row->leaf_id(), SkillRedPointType::UnlockSkill);
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
  }
  branchControl->BtnInfo(this);
  // Unlike HasRedPoint, this mask leaves out 2, so a point that had only that reason goes away on
  // the press.
  Show(redPoint, Points().CheckPoint(row->leaf_id(), IsChangeSkill() ? 4 | 8 : 4));
  if (auto screen = Links(); screen && screen->treeScreen) screen->treeScreen->CenterOn(*object, 1);
}

// ---- Marks

void SkillLeafItem::UpdateSelecedInfo(int32 selectedId) { Show(goSelected, selectedId == dataId); }

void SkillLeafItem::UpdateInfo(int32 selectedId) {
  auto row = data();
  if (!row) return;
  // Comes first because the lines below read locked.
  CheckLockState();
  Show(redPoint, !locked && HasRedPoint());
  Show(spZhong, row->skill_equip() == 2);
  spZhong->color = locked ? Color{1, 1, 1, 0.2f} : Color::white;
  UpdateSelecedInfo(selectedId);
}
void SkillLeafItem::ActiveUpdateInfo(int32 selectedId) {
  if (activeAnim) activeAnim->Play();
  UpdateInfo(selectedId);
}

// Needs a row; both callers test for one. Changing a skill adds 8 to the mask, making it 14
// instead of 6.
bool SkillLeafItem::HasRedPoint() {
  return Points().CheckPointOneTrue(data()->leaf_id(), IsChangeSkill() ? 2 | 4 | 8 : 2 | 4);
}
void SkillLeafItem::UpdateRedPoint() {
  if (data()) Show(redPoint, HasRedPoint());
}
