/*
 * Fills the furnace's bag with cells, filters it by part of the body and shows the details of a
 * piece. ForgeBag keeps the full list in items_ and derives shown_ from it in UpdateRows, which
 * hands each cell to the owner's fill callback. The cells report clicks and long presses back
 * through the actions given to Bind. PieceDetails works apart from the bag: it loads its panel
 * once and remembers what to show in the meantime.
 */
#include "features/forge/ForgeBag.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/rows/Icons.h"
#include "engine/scene/Time.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowDetails.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/lists/StayScrolled.h"

using enum UISoundID;

// ---- A cell

void CastingFurnaceItem::Fields(FieldList& f) {
  f("btnItem", btnItem)("spEquipIcon", spEquipIcon)("spQuality", spQuality)("spMark", spMark);
  f("addicon", addicon, Optional)("goEquiped", goEquiped, Optional)("goProtected", goProtected, Optional);
  f("goWashed", goWashed, Optional)("redPoint", redPoint, Optional)("lbStreng", lbStreng, Optional);
  f("runeGrid1", runeGrid1, Optional)("runeGrid2", runeGrid2, Optional);
}

void CastingFurnaceItem::Bind(Action<Handle<CastingFurnaceItem>> click, Action<Handle<CastingFurnaceItem>> longPress) {
  click_ = std::move(click);
  longPress_ = std::move(longPress);
  BindClick(btnItem, On<&CastingFurnaceItem::OnClickItem>(this));
  // The press is watched even without a long press action; OnPress checks for one.
  BindPress(btnItem, {this, [this](auto, bool pressed) { OnPress(pressed); }});
}

void CastingFurnaceItem::UpdateItem(Shared<RoleBagItemVo> itemVo, Mark mark) {
  mBagItemVo = itemVo;
  const bool isFull = static_cast<bool>(itemVo);
  // The component is added at the first update and from then on merely switched.
  btnItem->GetOrAdd<EmptyCell>()->SetEnabled(!isFull);
  Show(spEquipIcon, isFull);
  Show(spQuality, isFull);
  Show(addicon, !isFull);
  SetMark(isFull ? mark : None);
  // Cells are reused for other items, so everything optional is hidden first and each case below
  // shows only what applies.
  for (auto& part : {goEquiped, goProtected, goWashed, redPoint}) Show(part, false);
  Show(lbStreng, false);
  // No mark has the index -1, so all of them are hidden.
  for (auto* runes : {&runeGrid1, &runeGrid2}) ShowOnly(*runes, -1);
  if (!isFull) return;
  // Without eInfo the item is a drawing, which takes its picture and quality from iData and has no
  // growth, runes or wear state.
  if (!itemVo->eInfo) {
    auto& drawing = *itemVo->iData;
    ItemShowCompent::UpdateItemIcon(spEquipIcon, IconRes(drawing), spQuality, drawing.quality());
    Show(redPoint, RedPointManager::Instance()->CastingRedPointState().CheckPointOneTrue(
                       drawing.id(), CastingRedPoint::GetNewDrawing));
    return;
  }
  auto& piece = *itemVo->eInfo;
  auto& growth = piece.equip_grow_info();
  ItemShowCompent::UpdateItemIcon(spEquipIcon, IconRes(*itemVo->eData), spQuality, itemVo->eData->quality());
  Show(goEquiped, Store()->IsEquipWearInbody(piece.item_info().id()));
  Show(goProtected, piece.is_protected());
  Show(goWashed, growth.is_have_wash());
  // Level 0 shows no label; the text is set regardless, but stays hidden.
  Show(lbStreng, growth.streng_level() >= 1);
  SetTxt(lbStreng, growth.streng_level());
  ShowRunes(piece);
}

void CastingFurnaceItem::ShowRunes(const Proto::Com::EquipInfo& piece) {
  auto& growth = piece.equip_grow_info();
  if (growth.runelink1_size() == 0 || !Store()->GetRuneState(*mBagItemVo)) return;
  auto show = [](const std::vector<Handle<Sprite>>& marks, const RuneLink& link) {
    // Stops at the shorter of the two lists, so marks without a place stay hidden.
    for (size_t i = 0; i < marks.size() && static_cast<int32>(i) < link.size(); i++) {
      auto& place = link[static_cast<int32>(i)];
      Show(marks[i], true);
      // Three states: a locked place has no sprite, an open one shows whether it holds a rune.
      marks[i]->spriteName = !place.isunlock() ? "" : place.runeid() ? "pic_ZhuangBei" : "pic_WeiZhuangBei";
    }
  };
  show(runeGrid1, growth.runelink1());
  show(runeGrid2, growth.runelink2());
}

void CastingFurnaceItem::SetMark(Mark mark) {
  Show(spMark, mark != None);
  // Selected and Target look alike, in white; red is kept for Chosen.
  spMark->color = mark == Chosen ? Color::red : Color::white;
}

void CastingFurnaceItem::OnClickItem() {
  if (!mBagItemVo) return;
  SoundManager::PlayUISound(BtnNormalClick);
  click_(this);
}

void CastingFurnaceItem::OnPress(bool pressed) {
  const bool wasPressed = std::exchange(isPressed_, pressed);
  // Only the change from released to pressed starts the routine, so a repeated press event doesn't
  // start a second one.
  if (pressed && !wasPressed && longPress_ && mBagItemVo) StartRoutine(Press());
}
Routine CastingFurnaceItem::Press() {
  constexpr float kLong = 1.7f;  // s
  const Vector3 place = object->Position();
  // Checks once a frame and gives up as soon as the finger lifts or the cell moves. The callback
  // runs while the button is still held.
  for (float held = 0; held < kLong; held += Time::deltaTime) {
    AWAIT(NextFrame());
    if (!isPressed_ || object->Position() != place) co_return;  // or the bag is being scrolled
  }
  SoundManager::PlayUISound(BtnNormalClick);
  longPress_(this);
}

// ---- A bag

void ForgeBag::Fields(FieldList& f) { f("tgTypes", tgTypes, 4)("scrollView", scrollView)("grid", grid); }

void ForgeBag::Init(Handle<CastingFurnaceItemRow> rowTemplate, Fill fill) {
  rowTemplate_ = rowTemplate;
  fill_ = std::move(fill);
  // Each handler keeps its own copy of the index, which is also the number of the filter.
  for (size_t i = 0; i < tgTypes.size(); i++) BindClick(tgTypes[i], {this, [this, i] { Choose(i); }});
}

void ForgeBag::Choose(size_t filter) {
  SoundManager::PlayUISound(filter == filter_ ? NoClick : BtnNormalClick);
  // Set even if the filter is unchanged, so that a click on the active tab can't switch it off. In
  // that case the rows are left alone.
  tgTypes[filter]->SetValue(true);
  if (std::exchange(filter_, filter) == filter) return;
  UpdateRows();
  ToStart();
}

void ForgeBag::ShowAll(Items items) {
  // The filter has to be reset before Show, because UpdateRows reads it.
  filter_ = 0;
  for (size_t i = 0; i < tgTypes.size(); i++) tgTypes[i]->SetValue(i == 0);
  Show(std::move(items));
  ToStart();
}
void ForgeBag::Show(Items items) {
  items_ = std::move(items);
  StayScrolled(scrollView, [this] { UpdateRows(); });
}
void ForgeBag::ToStart() { scrollView->ResetPosition(); }

static size_t PartOf(const RoleBagItemVo& item) {
  const int32 wearPos = item.eData->wear_pos();
  // Positions 1 and 2 are part 1, 3 to 6 part 2, 7 to 10 part 3. Anything else is 0, which matches
  // no filter and appears only in the unfiltered bag.
  return wearPos < 1 || wearPos > 10 ? 0 : wearPos <= 2 ? 1 : wearPos <= 6 ? 2 : 3;
}

void ForgeBag::UpdateRows() {
  constexpr size_t kPerRow = 4, kFewest = 4;
  shown_ = items_;
  if (filter_) std::erase_if(shown_, [this](auto& item) { return PartOf(*item) != filter_; });
  // Rounded up to whole rows, with at least four: 17 items take 5 rows, while 5 items would need 2
  // but get 4.
  const size_t rows = std::max((shown_.size() + kPerRow - 1) / kPerRow, kFewest);
  while (rows_.size() < rows) rows_.push_back(AddChild(grid->object, rowTemplate_));
  // Surplus rows go at once, before the grid is laid out again.
  while (rows_.size() > rows) {
    DestroyNow(rows_.back()->object);
    rows_.pop_back();
  }
  grid->Reposition();
  size_t next = 0;
  for (auto& row : rows_)
    for (auto& cell : row->items) {
      // Cells past the end get null, which clears what they held before.
      fill_(cell, next < shown_.size() ? shown_[next] : nullptr);
      next++;
    }
}

std::vector<Handle<CastingFurnaceItem>> ForgeBag::Cells() const {
  std::vector<Handle<CastingFurnaceItem>> cells;
  for (auto& row : rows_)
    for (auto& cell : row->items)
      if (cell->mBagItemVo) cells.push_back(cell);
  return cells;
}

Handle<SceneObject> ForgeBag::BringToFront(size_t place) {
  // Swaps within items_, not shown_, because UpdateRows rebuilds shown_ from it and keeps the
  // order. The wanted item becomes the first one shown, and the former first takes its place. The
  // bag must show something, and place must lie within it: at() throws otherwise.
  auto first = std::ranges::find(items_, shown_.at(0)), wanted = std::ranges::find(items_, shown_.at(place));
  std::iter_swap(first, wanted);
  UpdateRows();
  ToStart();
  return rows_[0]->items[0]->btnItem;
}

// ---- Details

void PieceDetails::Show(Shared<RoleBagItemVo> piece, EquipBagInfoPanelType type) {
  piece_ = piece;
  type_ = type;
  // A null recipe is what makes Refresh show the plain details.
  recipe_ = nullptr;
  Load();
}
void PieceDetails::Show(Shared<RoleBagItemVo> drawing, Ptr<Data::LegendFroge> recipe) {
  piece_ = drawing;
  recipe_ = recipe;
  Load();
}
void PieceDetails::Hide() {
  isShown_ = false;
  // The qualifier is needed because the members named Show hide the helper of that name.
  if (panel) ::Show(panel->mControl, false);
}

void PieceDetails::Load() {
  isShown_ = true;
  if (panel) return Refresh();
  // Calls during the load start no second one. They only replace the stored piece, and the panel
  // shows the latest when it arrives.
  if (std::exchange(isLoading_, true)) return;
  ItemShowDetails::LoadEquipInfo(object,
                                 Action<Handle<EquipBagInfo>>(this,
                                                              [this](Handle<EquipBagInfo> loaded) {
                                                                panel = loaded;
                                                                // Hide may have been called while the panel was
                                                                // loading.
                                                                if (isShown_) Refresh();
                                                              }),
                                 nullptr, EquipBagInfoPanelType::BagPanel, false);
}

void PieceDetails::Refresh() {
  ::Show(panel->mControl, true);
  if (recipe_)
    panel->UpdateInfoLegendForge(piece_, recipe_);
  else
    panel->UpdateEquipInfo(piece_, type_);
  ::Show(panel->mControl->spIsEquip, false);
  ::Show(panel->mControl->btnInfoCloseMask, false);
}
