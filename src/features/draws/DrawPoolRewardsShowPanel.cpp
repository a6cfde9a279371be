/*
 * Builds a list of a pool's soul cores, grouped under quality headings, out of hidden templates.
 * Init looks up and sorts the cores, then walks them once, adding a heading and a grid where a new
 * group begins and a cell for each core. A click on a cell opens the preview in DrawCardPanel.
 * Init only adds to the table, so Close has to empty it before the next pool is shown.
 */
#include "features/draws/DrawPoolRewardsShowPanel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "features/draws/DrawCardPanel.h"
#include "features/items/ItemShowCompent.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "ui/GameUIRoots.h"

// Qualities as the soul core table numbers them; kLegend is also the highest one a heading is made
// for.
constexpr int32 kLegend = 4, kPrimordial = 5;

void DrawPoolRewardsShowPanel::Start() { BindClick(btnClose, On<&DrawPoolRewardsShowPanel::Close>(this)); }

// The two highest qualities share a group.
void DrawPoolRewardsShowPanel::Init(const std::vector<int32>& ids, int32 featured) {
  Show(object, true);
  for (auto& copied : {tempGrid->object, tempItem->object, labelQuality->object}) Show(copied, false);
  std::vector<Ptr<Data::Soulcore>> cores;
  for (int32 id : ids)
    if (auto core = DataManager::Instance()->GetSoulcoreInfo(id); core && !core->is_cherish()) cores.push_back(core);
  // Best first. The sort is stable, so cores of equal quality keep the order of the given ids.
  std::ranges::stable_sort(cores, std::greater(), [](auto& core) { return core->quality(); });
  Handle<Grid> grid;
  // No group is open yet; the empty grid, not this 0, makes the first core start one.
  int32 quality = 0;
  for (auto& core : cores) {
    const int32 before = std::exchange(quality, core->quality());
    // Qualities 5, 5, 4, 3 give two groups: the first 5 opens one, the 4 joins it, and the 3 opens
    // the next. This works only on the sorted list.
    if (!grid || (quality != before && !(before == kPrimordial && quality == kLegend))) {
      // A grid is laid out once its last cell is in, which shows when the next group begins; the
      // last grid is done after the loop.
      if (grid) grid->Reposition();
      SetQualityLabel(AddChild(listTable->object, labelQuality), std::min(quality, kLegend));
      grid = AddChild(listTable->object, tempGrid);
    }
    AddCore(grid->object, *core, core->id() == featured);
  }
  if (grid) grid->Reposition();
  // The table stacks the grids, so it comes after they have been laid out.
  listTable->Reposition();
}

void DrawPoolRewardsShowPanel::AddCore(Handle<SceneObject> grid, const Data::Soulcore& core, bool isFeatured) {
  auto cell = AddChild(grid, tempItem);
  SetTxt(cell->coreName, GetUIText(core.first_name()));
  SoulCoreBagItem::SetSoulCoreIcon(cell->spSoulCoreIcon, core.icon_res());
  ItemShowCompent::SetItemQuality(cell->spQualityBg, core.quality(), 1);
  Show(cell->goUp, isFeatured);
  // Copies the id, because the click comes long after the reference to the core has ended.
  BindClick(cell->btnSoulCoreItem, {this, [id = core.id()] { GameUIRoots::Get<DrawCardPanel>()->Preview(id); }});
}

void DrawPoolRewardsShowPanel::SetQualityLabel(Handle<Label> label, int32 quality) {
  label->color = DataManager::Instance()->GetColorByItemQuality(ItemOREquipQuality{quality});
  label->SetText(GetQualityText(quality));
}
std::string DrawPoolRewardsShowPanel::GetQualityText(int32 quality) {
  // Whatever isn't 1, 2 or 3 gets the last text, so a quality above 4 reads like 4.
  return GetUIText(quality == 3   ? "DrawPanel_shishi"
                   : quality == 2 ? "DrawPanel_xiyou"
                   : quality == 1 ? "DrawPanel_putong"
                                  : "DrawPanel_chuangshuo");
}

void DrawPoolRewardsShowPanel::Close() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  scroll->ResetPosition();
  Show(object, false);
  // Without this, the next Init would put its groups below the old ones.
  TransformExtension::DestroyAllChild(listTable->object);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::HideDrawGuide, 0, 1);
}

void DrawPoolRewardsShowPanel::Fields(FieldList& f) {
  f("tempGrid", tempGrid)("listTable", listTable)("tempItem", tempItem)("btnClose", btnClose);
  f("labelQuality", labelQuality)("scroll", scroll);
}
