/*
 * Handles the cells of materials while a soul core grows: those in the list to choose from, and
 * the places that hold what was chosen. A click on either kind passes the core's id to SelectItem
 * of a growth panel and then has the panel update its selection. The places also tell what a
 * material does for the skills of the growing core. A place that asks for a certain kind of core
 * pictures it while empty, on top of what its base class has drawn.
 */
#include "features/soulcores/SoulCoreMaterialItem.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "features/soulcores/bag/SoulCoreBagCultivate.h"
#include "features/soulcores/bag/SoulCoreBagCultivateControl.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/growth/SoulCoreGrowPanel.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"

using namespace SoulCoreUtils;

// Null while there is no bag screen, so callers that may run without one have to check.
static Handle<SoulCoreBagCultivate> Cultivate() {
  auto screen = GameUIRoots::Get<SoulCoreBagScreen>();
  return screen ? screen->mSoulCoreCultivate : nullptr;
}

// ---- In the list

void SoulCoreMaterialItem::Start() {
  SoulCoreBagItem::Start();
  SetPress();
}

void SoulCoreMaterialItem::UpdateSoulCoreItem(Shared<SoulCoreItemVo> core) {
  SoulCoreBagItem::UpdateSoulCoreItem(core);
  auto cultivate = Cultivate();
  auto panel = cultivate ? cultivate->PanelOf(bagPanelType) : nullptr;
  // An empty cell is never marked, and neither is one whose panel cannot be found.
  ShowCultivateSelect(core && panel && panel->IsChosen(mBagItemId));
}

void SoulCoreMaterialItem::OnClickSoulCoreItem(Handle<SceneObject>) {
  Click();
  // An id of 0 means that no core is in the cell, so there is nothing to put in or take out.
  if (!mBagItemId) return;
  auto panel = Cultivate()->PanelOf(bagPanelType);
  panel->SelectItem(mBagItemId);
  panel->UpdateSelected();
}

// ---- Put in

Handle<SoulCoreUpgradeChooseItemControl> SoulCoreUpgradeChooseItem::Places() const {
  return mControl.As<SoulCoreUpgradeChooseItemControl>();
}
// A core set on the place itself goes before the one selected in the store.
Shared<SoulCoreItemVo> SoulCoreUpgradeChooseItem::Grown() const { return mSelect ? mSelect : Store()->soulCoreSelect; }

void SoulCoreUpgradeChooseItem::Start() {
  // Goes through a lambda, so the click reaches the override of the actual class.
  BindClick(mControl->btnSoulCoreItem, {this, [this](auto btn) { OnClickSoulCoreItem(btn); }});
}

void SoulCoreUpgradeChooseItem::OnClickSoulCoreItem(Handle<SceneObject>) {
  Click();
  auto cultivate = Cultivate();
  // Takes the panel in front, where the list's cells look theirs up by bagPanelType.
  auto panel = cultivate ? cultivate->Panel() : nullptr;
  if (!mBagItemId || !panel) return;
  panel->SelectItem(mBagItemId);
  panel->UpdateSelected();
}

// What a material does for the skills of the core that grows.
static std::string SkillWords(const SoulCoreItemVo& material, const SoulCoreItemVo& grown) {
  const Data::Soulcore &row = *material.sData, &its = *grown.sData;
  // A core without a first skill has nothing to raise, so no words are shown.
  if (its.skill1_id() < 1) return "";
  auto levels = [](int32 count) { return GetUIText("SoulCoreSkillsUpN", {std::to_string(count)}); };
  const bool isOfQuality = row.quality() == its.quality();
  // These materials promise a level only to a core of their own quality; with another quality the
  // checks below decide.
  if ((row.type() == kSkillMaterial || row.type() == kBreachMaterial) && isOfQuality) return levels(1);
  if (row.type() == kLimitMaterial) return GetUIText("SoulCoreSkillsUpLimit1", {"1"});
  if (!IsFighter(row) || !IsSameFigure(row, its)) return "";
  // Only a cherished core put into one that is not can take this path: totals of 5 and 3 raise the
  // limit by 2. With no lead, the ordinary words below apply.
  const int32 more = GetSouldCoreSkillTotalBBlv(material) - GetSouldCoreSkillTotalBBlv(grown);
  if (row.is_cherish() && !its.is_cherish() && more > 0)
    return GetUIText("SoulCoreSkillsUpLimit1", {std::to_string(more)});
  // The material counts for one level itself, on top of those it has gathered: 2 gathered give 3.
  return levels(GetSoulCoreSkillTotalLvAdd(material) + 1);
}

void SoulCoreUpgradeChooseItem::UpdateSoulCoreItem(Shared<SoulCoreItemVo> core) {
  SoulCoreBagItem::UpdateSoulCoreItem(core);
  mControl->btnSoulCoreItem->GetOrAdd<EmptyCell>()->SetEnabled(!core);
  // Undoes the tint that an empty SoulCoreBreachChooseItem leaves, since the same cell is used
  // again once a core is put in.
  mControl->spSoulCoreIcon->color = mControl->spQualityBg->color = Color::white;
  auto grown = Grown();
  const std::string words = core && grown ? SkillWords(*core, *grown) : "";
  Show(Places()->lbUpgradeAdd, !words.empty());
  SetTxt(Places()->lbUpgradeAdd, words);
  Show(Places()->spAdd, !core);
}

void SoulCoreBreachChooseItem::UpdateSoulCoreItem(Shared<SoulCoreItemVo> core) {
  constexpr Color kAsked{1, 1, 1, 0.75f};
  // Must run first: it resets the colours and shows the plus, which the lines below then change
  // for an empty place.
  SoulCoreUpgradeChooseItem::UpdateSoulCoreItem(core);
  auto places = Places();
  // No plus over a wanted figure, because its picture already fills the place.
  Show(places->spAdd, !core && consum_type != SameFigure);
  auto grown = Grown();
  if (core || !grown) return;
  // At most one of the two is shown: the figure's picture or the frame of its quality. For Any
  // both stay hidden.
  Show(places->spSoulCoreIcon, consum_type == SameFigure);
  Show(places->spQualityBg, consum_type == SameQuality);
  places->spSoulCoreIcon->color = places->spQualityBg->color = kAsked;
  // The picture is borrowed from the growing core, as the material has to be of the same figure.
  if (consum_type == SameFigure) SetSoulCoreIcon(places->spSoulCoreIcon, grown->sData->icon_res());
  if (consum_type == SameQuality) ItemShowCompent::SetItemQuality(places->spQualityBg, grown->sData->quality(), 1);
  Show(places->starGrid, true);
  // The stars drawn are the least that the place asks for, not those of a core.
  SoulCoreStars::Show(places->starGrid, places->spStar, consum_star, places->bagPanel);
}
