/*
 * Shows one floor in the list and keeps the numbers of the selected and the entered floor, which
 * are static and so shared with the other entries and the fight screen. BindFloorData fills an
 * entry and ends in RefreshFloorState, where the selected entry also makes the parent screen show
 * its details. SetParent should come before it, since without a parent the hard mode and those
 * details are left out.
 */
#include "features/challenges/cloister/EndlessCloisterFloor.h"

#include "core/ex/SceneChores.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_endless_cloister.pb.h"
#include "features/challenges/cloister/EndlessCloisterControl.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

// The limit is the tower being shown: with 100 floors, 101 becomes 100. There is no lower limit.
static int32 InTower(int32 floor) {
  return std::min(floor, DataManager::Instance()->GetFloorCount(EndlessCloisterScreen::EndlessTypeCur));
}
void EndlessCloisterFloor::Select(int32 floor) { curSelectedFloorNo = InTower(floor); }
void EndlessCloisterFloor::Enter(int32 floor) { curEnterFloorNo = InTower(floor); }

void EndlessCloisterFloor::Start() {
  mControls = Get<EndlessCloisterFloorControl>();
  mControls->tgl_floor->onChange.Add(On<&EndlessCloisterFloor::OnSelectedFloorChanged>(this));
}

void EndlessCloisterFloor::BindFloorData(int32 floor, EndlessType type) {
  floorNo = floor;
  endlessType = type;
  UpdateFloorInfo();
}

void EndlessCloisterFloor::UpdateFloorInfo() {
  // An entry can be bound before its Start has run, so the control is fetched here as well.
  if (!mControls) mControls = Get<EndlessCloisterFloorControl>();
  auto row = DataManager::Instance()->GetFloorInfo(floorNo, endlessType);
  if (!row) return;
  ShowHardMode(parentScreen && parentScreen->IsHardModeOpen() ? row->hardmode() : 0);
  const std::string caption = GetUIText("uiEC_Level", {std::to_string(row->id())});
  for (auto& label : mControls->lbl_floors) label->SetText(caption);
  // One floor beyond the highest is open too: with 7 reached, floor 8 is open and 9 is locked.
  RefreshFloorState(Store()->GetHEndlessCloisterFloor(endlessType) + 1 >= floorNo, floorNo);
}

void EndlessCloisterFloor::ShowHardMode(int32 hardMode) {
  for (auto& icon : mControls->hardModeSp) {
    icon->spriteName = DataManager::Instance()->GetHardModeIconName(hardMode, false).second;
    // 0, used when the hard mode isn't open, and 1 both hide the icon.
    Ex::SetActiveWithArpha(icon, hardMode > 1);
  }
}

void EndlessCloisterFloor::RefreshFloorState(bool pass, int32 floorid) {
  bPass = pass;
  const bool isSelected = curSelectedFloorNo == floorNo;
  if (isSelected) mControls->tgl_floor->SetValue(true);
  Show(mControls->go_big, isSelected);
  Show(mControls->go_bigPass, pass);
  Show(mControls->go_smallPass, pass);
  Show(mControls->go_bigLock, !pass);
  Show(mControls->go_smallLock, !pass);
  // Only the selected entry goes on from here, or each bound entry would overwrite the details of
  // the one before.
  if (!isSelected || !parentScreen) return;
  parentScreen->ShowFirstDownItems(floorNo);
  parentScreen->RefreshFloorInfo(floorNo);
  parentScreen->RefreshFloorFastInfo(floorNo);
}

void EndlessCloisterFloor::SetIsBoss(int32 floorid) {
  for (auto& mark : mControls->BossTipSp) Show(mark, floorid % 5 == 0);
}

void EndlessCloisterFloor::OnSelectedFloorChanged() {
  // An entry that is switched off just folds up; the newly chosen one updates everything else.
  if (!mControls->tgl_floor->Value()) return Show(mControls->go_big, false);
  Click();
  // Must come before the refresh, which finds out from the shared number whether this entry is
  // selected.
  Select(floorNo);
  RefreshFloorState(bPass, floorNo);
}
