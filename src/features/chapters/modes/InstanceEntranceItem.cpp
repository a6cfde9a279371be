/*
 * Shows one play mode as a row of the list and passes a click on to the screen. Init decides
 * whether the mode is locked, and with that which of the two buttons works: an open row can be
 * chosen, a locked one only answers with the check of its function. The row doesn't choose itself;
 * it asks the screen, which then calls SelectInstanceMove to slide it.
 */
#include "features/chapters/modes/InstanceEntranceItem.h"

#include "com/com_activity.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_system_guide.pb.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "net/NetDataMgr.h"
#include "ui/ExFunctionOpen.h"
#include "ui/SmallWords.h"

using namespace Proto::Com;

void InstanceEntranceItem::Fields(FieldList& f) {
  f("lbTitle", lbTitle)("btnInstance", btnInstance)("btnLock", btnLock)("spBg", spBg)("spLock", spLock);
  f("spSelect", spSelect)("tweenPos", tweenPos)("lbInActivity", lbInActivity);
}

void InstanceEntranceItem::Init(Handle<InstanceEntranceScreen> book, int32 place, Ptr<Data::SystemGuide> row) {
  screen = book;
  index = place;
  data = row;
  // Without a picture of its own the row keeps that of the template.
  if (!row->system_show().empty()) {
    spBg->spriteName = row->system_show();
    spBg->color = Color::white;
  }
  Show(lbInActivity, false);
  lbTitle->SetText(GetUIText(row->system_title()));
  // A function_id of 0 or less depends on no function, so such a mode is open. The screen reads
  // this flag too and won't choose a locked row.
  isLocked = row->function_id() > 0 && !DataManager::Instance()->IsFunctionOpen(row->function_id());
  Show(spLock, isLocked);
  if (isLocked) {
    BindClick(btnLock, On<&InstanceEntranceItem::OnClickLock>(this));
  } else {
    BindClick(btnInstance, On<&InstanceEntranceItem::OnClickInstance>(this));
    CheckIsInActivityTime(row->function_id());
  }
}

// The store writes into the label how much more.
void InstanceEntranceItem::CheckIsInActivityTime(int32 function) {
  auto store = Store();
  // Five functions have a double reward activity here; for the others the label is hidden.
  switch (static_cast<FunctionType>(function)) {
    case FunctionType::EndlessCloister:
      store->IsInActivityTime(AT_EndlessCloisterDoubleReward, lbInActivity);
      break;
    case FunctionType::COGQuick: store->IsInActivityTime(AT_COGDoubleReward, lbInActivity); break;
    case FunctionType::LandOfLust: store->IsInActivityTime(DAT_GreedBorderDoubleReward, lbInActivity); break;
    case FunctionType::SoulOfSecrtArea: store->IsInActivityTime(DAT_SoulFamDoubleReward, lbInActivity); break;
    case FunctionType::TreasureOfSecrtArea: store->IsInActivityTime(DAT_TreasureFamDoubleReward, lbInActivity); break;
    default: Show(lbInActivity, false);
  }
}

void InstanceEntranceItem::OnClickInstance() {
  auto chosen = screen->Selected();
  // A click on the chosen row ends before the click sound. Ids are compared, not handles.
  if (chosen && chosen->data->system_id() == data->system_id()) return;
  Click();
  screen->SelectInstance(this);
}

void InstanceEntranceItem::OnClickLock() {
  ExFunctionOpen::CheckFunctionOpen(static_cast<FunctionType>(data->function_id()), "", true);
}

// Only x changes: -73 for the chosen row, 0 for the others. Starting from the present place lets a
// slide that was cut short go on without a jump, and keeping y leaves the row where the grid put
// it.
void InstanceEntranceItem::SelectInstanceMove(bool chosen) {
  const Vector3 place = object->localPosition;
  tweenPos->PlayFrom(place, {chosen ? kOut : 0, place.y, 0}, tweenPos->duration);
}
