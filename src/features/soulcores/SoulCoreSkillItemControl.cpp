/*
 * Fills the lines that show a skill of a soul core, or a role's skill changed by one, with icon,
 * name and level. Skills not yet open are faded and read as level 0. The stars of a locked core
 * skill are drawn by UpdateStarLimit, a separate call, while an open skill hides its star row.
 */
#include "features/soulcores/SoulCoreSkillItemControl.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_soulcore_skill.pb.h"
#include "data/rows/Icons.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/soulcores/growth/SoulCoreStars.h"
#include "ui/SmallWords.h"

namespace {

constexpr float kLocked = 0.2f;

// The limit follows the colour code: 3 of 10 gives "3[bea36c]/10".
std::string LevelText(int32 level, int32 limit) { return std::to_string(level) + "[bea36c]/" + std::to_string(limit); }
void ShowStarRow(Handle<SceneObject> star, bool on) {
  if (star) Show(star->Parent(), on);
}

}  // namespace

void SoulCoreSkillItemControl::UpdateSkillItem(int32 skillId, bool unLock, int32 level, int32 levelLimit,
                                               int32 starLimit) {
  // A skill at level 0 is looked up at level 1, to have a name and an icon to show.
  auto row = DataManager::Instance()->GetSoulcoreSkillInfo(skillId, std::max(level, 1));
  ItemShowCompent::SetItemIcon(spSkillIcon, IconRes(*row));
  SetTxt(lbSkillName, GetUIText(row->name()));
  SetTxt(lbUnLock, GetUIText("SoulcoreUnLock"));
  SetTxt(lbSkillLevelTitle, GetUIText("soulcoreSkillLevel"));
  const float alpha = unLock ? 1 : kLocked;
  // A widget on the line itself fades everything at once; without one, the icon, background and
  // name are faded one by one, as far as they exist.
  if (Get<Widget>()) {
    SetAlpha(object, alpha);
  } else {
    for (Handle<Component> part :
         {Handle<Component>(spSkillIcon), Handle<Component>(spBg), Handle<Component>(lbSkillName)})
      if (part) SetAlpha(part, alpha);
  }
  SetTxt(lbSkillLevel, LevelText(unLock ? level : 0, levelLimit));
  // A locked line keeps its star row as it is, for UpdateStarLimit to fill.
  if (!unLock) return;
  if (skillLevelTable) skillLevelTable->Reposition();
  ShowStarRow(star_yellow, false);
}

void SoulCoreSkillItemControl::UpdateStarLimit(int32 starLimit) {
  if (!gridStars) return;
  SoulCoreStars::ShowNeeded(gridStars, star_yellow, star_purple, star_Sun, starLimit);
  ShowStarRow(star_yellow, true);
  SetTxt(lbTips, GetUIText("UISoulcoreFetterTips"));
}

void SoulcoreSkillFusion::UpdateSoulSkillFusion(Ptr<Data::SkillHun> fused, int32 starLv,
                                                Handle<SkillLinkScreen> screen) {
  if (!fused) return;
  FusionData = fused;
  ItemShowCompent::SetItemIcon(spSkillIcon, IconRes(*fused));
  SetTxt(lbSkillName, GetUIText(fused->fusion_name()));
  const bool isOpen = starLv >= fused->unlock();
  SetAlpha(spSkillIcon, isOpen ? 1 : kLocked);
  SetAlpha(lbSkillName, isOpen ? 1 : kLocked);
  // The flag itself serves as the level, so the text shows 1 of 1 or 0 of 1.
  SetTxt(lbSkillLevel, LevelText(isOpen, 1));
  // Lit for an open skill whose leaf is the one chosen on the screen; without a screen it stays
  // off.
  Show(SoulSkillEff, isOpen && screen && screen->ChosenLeaf() == fused->leaf_id());
  if (!isOpen) return;
  if (skillLevelTable) skillLevelTable->Reposition();
  ShowStarRow(star_yellow, false);
}
