/*
 * A chip that is switched on and off by clicking and reports its number to one of two callbacks. A
 * click flips isSelect first; the look, the sound and the choice of callback then follow from the
 * new state.
 */
#include "features/rooms/lobby/RoomFiltrateItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "ui/SmallWords.h"

void RoomFiltrateItem::Fields(FieldList& f) {
  f("lbContext", lbContext)("goSelect", goSelect)("lbSelectContext", lbSelectContext);
}

void RoomFiltrateItem::Init(const std::string& context, int32 value, bool isSelected) {
  lbContext->SetText(context);
  lbSelectContext->SetText(context);
  data = value;
  isSelect = isSelected;
  ShowSelect();
}
// The shorter Init sets words, value and look without calling back, so setting up a selected chip
// doesn't report a choice.
void RoomFiltrateItem::Init(const std::string& context, Action<int32> selected, Action<int32> unselected, int32 value,
                            bool isSelected) {
  Init(context, value, isSelected);
  selectCallback = std::move(selected);
  unSelectCallback = std::move(unselected);
  BindClick(object, On<&RoomFiltrateItem::OnClickSelect>(this));
}
void RoomFiltrateItem::SetDragScrollView(Handle<ScrollView> scrollView) {
  // Chips without a DragScroll are left as they are.
  if (auto drag = Get<DragScroll>()) drag->scrollView = scrollView;
}

void RoomFiltrateItem::ShowSelect() {
  Show(lbContext, !isSelect);
  Show(goSelect, isSelect);
  Show(lbSelectContext, isSelect);
}
void RoomFiltrateItem::OnClickSelect() {
  isSelect = !isSelect;
  ShowSelect();
  SoundManager::PlayUISound(isSelect ? UISoundID::BtnNormalClick : UISoundID::BtnBack);
  // Either callback may be unset, and then nobody is told.
  if (auto& told = isSelect ? selectCallback : unSelectCallback) told(data);
}
