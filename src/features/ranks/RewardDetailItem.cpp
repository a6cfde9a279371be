/*
 * Reads the places that a reward band covers and shows the band as a row with a medal, a text and
 * its items. Places is the one reader of the area text; Holds, Text and Init build on it, so they
 * agree about single places and open ends. ShowRewards fills a grid with copies of a template cell
 * and can be used without a row.
 */
#include "features/ranks/RewardDetailItem.h"

#include "core/ex/Pairs.h"
#include "core/ex/Parse.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "ui/DropItemInfo.h"
#include "ui/SmallWords.h"

// Without a separator the whole text is one number and serves as both ends: "1" gives 1 and 1,
// "4;10" gives 4 and 10.
std::pair<int32, int32> RankBand::Places(const std::string& area) {
  const size_t split = area.find_first_of(",;");
  const int32 first = Ex::ParseInt(area.substr(0, split));
  return {first, split == std::string::npos ? first : Ex::ParseInt(area.substr(split + 1))};
}

// Both ends count. "11,-1" holds 11 and whatever follows; a place of 0, not ranked, is in no band,
// even one that begins at 0.
bool RankBand::Holds(int32 place) const {
  auto [first, last] = Places(area);
  return place >= 1 && place >= first && (place <= last || last == -1);
}

std::string RankBand::Text(const std::string& area) {
  auto [first, last] = Places(area);
  if (first == last) return GetUIText("uiRankReward_lbRankindex", {std::to_string(first)});
  if (last == -1) return GetUIText("uiRankReward_lbRankindex3", {std::to_string(first)});
  return GetUIText("uiRankReward_lbRankindex2", {std::to_string(first), std::to_string(last)});
}

RankBand::Items RankBand::GetItems(const std::string& text) { return Ex::PairsOf(text, ';', ':'); }

void ShowRewards(Handle<Grid> grid, Handle<DropItemInfo> copyFrom, const RankBand::Items& items) {
  // Old cells go first, so a row can be filled again without doubling its items.
  TransformExtension::DestroyAllChild(grid->object);
  for (auto [item, count] : items) {
    auto cell = AddChild(grid->object, copyFrom);
    cell->object->localScale = Vector3::one * 0.5f;
    cell->InitItem(item, count, nullptr);
  }
  grid->RepositionLater();
}

void RewardDetailItem::Fields(FieldList& f) {
  f("rankID", rankID)("rankSpr", rankSpr)("bgSprite", bgSprite, Optional)("rankGrid", rankGrid, Optional);
  f("rewardGrid", rewardGrid)("dropItemInfo", dropItemInfo);
}

void RewardDetailItem::Init(const RankBand& band, int32 index) {
  auto [first, last] = RankBand::Places(band.area);
  // A medal needs a band of exactly one place that has a sprite name; "1,3" gets none, though it
  // begins with 1.
  const std::string* medal = first == last ? RankDetailPanelScreen::rankSpName().Find(first) : nullptr;
  Show(rankSpr, medal);
  if (medal) rankSpr->spriteName = *medal;
  rankID->SetText(RankBand::Text(band.area));
  // Comes after the medal and the text, so that the grid is laid out with what is now shown.
  if (rankGrid) rankGrid->Reposition();
  if (bgSprite) bgSprite->spriteName = index % 2 == 0 ? "bg_right1" : "bg_right2";
  ShowRewards(rewardGrid, dropItemInfo, band.rewards);
  // Hidden last, because ShowRewards has just copied from it.
  Show(dropItemInfo, false);
}
