/*
 * Shows which cores a pool can give and the chance of each quality, in sections stacked from best
 * to worst. OpenProbabilityPanel stores the pool, fills one grid for each quality, then places the
 * sections by their counts and writes the percentages. Sections ties each quality to its widgets
 * and sets the order for all these steps, while IsOffered decides which qualities count for the
 * kind of pool. Cells are kept between openings and reused.
 */
#include "features/draws/DrawProbabilityPanel.h"

#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_draw.pb.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/draws/DrawLimits.h"
#include "features/items/ItemShowCompent.h"
#include "net/MapOf.h"
#include "ui/SmallWords.h"

// Sent with 0 when the panel opens and with 1 when it closes, so the two calls have to stay
// paired.
static void TellGuide(int32 isShown) { MessageDispatcher<UIMsg>::SendMessage(UIMsg::HideDrawGuide, 0, isShown); }

std::array<DrawProbabilityPanel::Section, 5> DrawProbabilityPanel::Sections() const {
  // Place stacks the sections in this order, so moving an entry moves it on the screen.
  return {{{5, gridOriginal, goOriginal, lbOriginaProbability},
           {4, gridLegend, goLegend, lbLegendProbability},
           {3, gridEpic, goEpic, lbEpicProbability},
           {2, gridRare, goRare, lbRareProbability},
           {1, gridNormal, goNormal, lbNormalProbability}}};
}

// Pools of type 1 begin lower than the others, and end lower.
bool DrawProbabilityPanel::IsOffered(int32 quality) const {
  // Type 1 offers qualities 1 to 4, other types 3 to 5. Reads poolInfo, which must be set by then.
  const bool isLow = poolInfo->pooltype() == 1;
  return quality == 3 || quality == 4 || (isLow ? quality == 1 || quality == 2 : quality == 5);
}

void DrawProbabilityPanel::OpenProbabilityPanel(Shared<Proto::CS::DrawCardPoolInfo> pool) {
  Show(object, true);
  TellGuide(0);
  panel->ResetPosition();
  BindClick(btnClose, On<&DrawProbabilityPanel::Close>(this));
  Show(templateSoulcore, false);
  poolInfo = pool;
  // An upid of 0 means that the pool favours no core; Place then leaves out that part as well.
  if (pool->upid() != 0) ShowCore(itemUpSoulcore, pool->upid());
  Map<int32, int32> counts;
  const auto groups = MapOf(pool->card_weight_info());
  for (auto& section : Sections()) {
    std::vector<int32> cores;
    // A quality that is missing or not offered leaves the list empty. It still goes through Fill,
    // which hides the cells an earlier pool left there.
    if (auto* group = groups.Find(section.quality); group && IsOffered(section.quality))
      for (auto& [id, weight] : MapOf(group->card_weight())) cores.push_back(id);
    counts[section.quality] = static_cast<int32>(cores.size());
    Fill(section, cores);
  }
  lbBottomTip->SetText(GetUIText(pool->pooltype() == 2   ? "UIDrawPanel_ProbabilityNormalTip"
                                 : pool->pooltype() == 1 ? "UIDrawPanel_ProbabilityLowTip"
                                                         : "UIDrawPanel_ProbabilityUpTip",
                                 {std::to_string(kGoodWithin), std::to_string(kBestWithin)}));
  // Follows the tip's text, because Place reads the height of that label.
  Place(counts);
  ShowRates();
}

void DrawProbabilityPanel::Fill(const Section& section, const std::vector<int32>& cores) {
  // The cells made so far for this quality. The list only grows: after a pool with 12 cores, one
  // with 5 shows the first 5 and hides 7.
  auto& cells = soulCoreItemListDic[section.quality];
  while (cells.size() < cores.size()) cells.push_back(AddChild(section.grid->object, templateSoulcore));
  for (size_t i = 0; i < cells.size(); i++) {
    Show(cells[i], i < cores.size());
    if (i >= cores.size()) continue;
    ShowCore(cells[i], cores[i]);
    cells[i]->SetIconScale(1.4f);
  }
  section.grid->Reposition();
}

void DrawProbabilityPanel::ShowCore(Handle<ItemShowCompent> cell, int32 id) const {
  // One below the details panel, so that details opened there cover the cell's effects.
  cell->effSortOrder = infoPanel->sortingOrder - 1;
  cell->infoParent = infoPanel->object;
  cell->SetItemIcon(id, 1);
  cell->BindClick();
}

// Places one section below the other and leaves out those without cores.
void DrawProbabilityPanel::Place(const Map<int32, int32>& counts) {
  constexpr int32 kInRow = 8;
  constexpr float kUp = 183, kRow = 92, kHeader = 101, kMargin = 100;
  const bool hasUp = poolInfo->upid() != 0, hasTip = poolInfo->pooltype() != 1;
  Show(goUp, hasUp);
  // Offsets run downwards and are therefore negative; the favoured core, if there is one, takes
  // the first 183.
  float y = hasUp ? -kUp : 0;
  for (auto& section : Sections()) {
    const int32 count = counts.Or(section.quality);
    section.place->localPosition = {0, y, 0};
    Show(section.place, count > 0);
    // Whole rows, rounded up: 9 cores need 2 rows, so the next section starts 2 * 92 + 101 = 285
    // lower. The division must stay in integers, before the cast.
    if (count > 0) y -= static_cast<float>((count + kInRow - 1) / kInRow) * kRow + kHeader;
  }
  Show(goBottomTip, hasTip);
  goBottomTip->localPosition = {0, y, 0};
  // y is negative, so subtracting it adds the height used: at -468 the container gets 568, plus
  // the tip where one is shown.
  wigContainer->SetHeight(ToInt(kMargin - y) + (hasTip ? lbBottomTip->Height() : 0));
}

// Shows the chances by the weights that the server draws with.
void DrawProbabilityPanel::ShowRates() {
  // Indexed by quality less one, so the order here runs from 1 to 5, opposite to Sections.
  static constexpr const char* kNames[] = {"DrawPanel_probolityputong", "DrawPanel_probolitycxiyou",
                                           "DrawPanel_probolityshishi", "DrawPanel_probolitychuangshuo",
                                           "DrawPanel_yuanchu"};
  // This 50 is fixed text and isn't worked out from the weights.
  lbUpProbability->SetText(GetUIText("UIDrawPanel_UpProbabilityTip", {"50"}));
  const auto groups = MapOf(poolInfo->card_weight_info());
  double total = 0;
  // Sums all groups of the pool, also those that IsOffered leaves out, so each percentage is a
  // share of the whole.
  for (auto& [quality, group] : groups) total += group.group_weight();
  for (auto& section : Sections()) {
    auto* group = groups.Find(section.quality);
    if (!group || !IsOffered(section.quality)) continue;
    // The total is a double, so the division keeps its fraction: a weight of 1 in 3 gives 33.33.
    const double percent = RoundEven(group->group_weight() / total * 100, 2);
    section.label->SetText(GetUIText("UIDrawPanel_Probability",
                                     {GetUIText(kNames[section.quality - 1]), ToText(static_cast<float>(percent))}));
  }
}

void DrawProbabilityPanel::Close() {
  Show(object, false);
  TellGuide(1);
}

void DrawProbabilityPanel::Fields(FieldList& f) {
  f("panel", panel)("templateSoulcore", templateSoulcore)("itemUpSoulcore", itemUpSoulcore);
  f("gridOriginal", gridOriginal)("gridLegend", gridLegend)("gridEpic", gridEpic)("gridRare", gridRare);
  f("gridNormal", gridNormal)("lbUpProbability", lbUpProbability)("lbOriginaProbability", lbOriginaProbability);
  f("lbLegendProbability", lbLegendProbability)("lbEpicProbability", lbEpicProbability);
  f("lbRareProbability", lbRareProbability)("lbNormalProbability", lbNormalProbability)("btnClose", btnClose);
  f("lbBottomTip", lbBottomTip)("wigContainer", wigContainer)("infoPanel", infoPanel)("goUp", goUp);
  f("goOriginal", goOriginal)("goLegend", goLegend)("goEpic", goEpic)("goRare", goRare)("goNormal", goNormal);
  f("goBottomTip", goBottomTip);
}
