/*
 * Shows one difficulty of the trial and stores it as the chosen one if it is open. Setting a
 * number caps it, redraws the entry and tries the choice at once, through the same OnClickDiff
 * that serves a click. The choice lives in the store's TTOBDiff, and a host in a room copies it to
 * the room.
 */
#include "features/trial/TheTrialOfBraveDiff.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/ui/Label.h"
#include "features/session/modes/NetworkTTOBMgrClient.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

void TheTrialOfBraveDiff::UpdateBtn(int32 wanted) {
  // A negative number leaves all as it was, while one above the limit of the current mode is
  // lowered to it.
  if (wanted < 0) return;
  diff = std::min(wanted, DataManager::Instance()->GetTTOBWarriorMaxDiff(Store()->DifficultyMode()));
  for (auto& label : {lbDiff, lbDiffSelect, lbDiffLock})
    label->SetText(GetUIText("uiTrialDifficulty", {std::to_string(diff)}));
  UpdateBtn();
  OnClickDiff();
}

// A run in progress keeps its difficulty.
bool TheTrialOfBraveDiff::IsOpen() const {
  auto store = Store();
  const bool isRunning = store->TheTrialOfBraveOrderID() != 0 || !store->TheTrialOfBraveNextOrderDoors.empty();
  // With TTOBDiffPass at 4 and no run, 5 is open and marked new, while 6 is locked.
  return isRunning ? diff == store->TTOBDiff : diff <= store->TTOBDiffPass + 1;
}

void TheTrialOfBraveDiff::UpdateBtn() {
  auto store = Store();
  const bool isOpen = IsOpen();
  Show(spNew, diff == store->TTOBDiffPass + 1);
  Show(goNormal, isOpen);
  Show(goSelect, isOpen && diff == store->TTOBDiff);
  Show(goLock, !isOpen);
}

void TheTrialOfBraveDiff::OnClickDiff() {
  auto store = Store();
  if (diff == store->TTOBDiff || !IsOpen()) return SoundManager::PlayUISound(UISoundID::NoClick);
  Click();
  // Stored first, since the sync and the redraw both read it from the store.
  store->TTOBDiff = diff;
  SyncTTOBDiff();
  UpdateBtn();
}

void TheTrialOfBraveDiff::SyncTTOBDiff() {
  if (!AppGlobal::isInPvp || !AppGlobal::isServer()) return;
  if (auto room = RelaySceneClient::Instance.As<NetworkTTOBMgrClient>()) room->TTOBDiff.Set(Store()->TTOBDiff);
}

void TheTrialOfBraveDiff::Fields(FieldList& f) {
  f("goNormal", goNormal)("goSelect", goSelect)("goLock", goLock)("spNew", spNew)("lbDiff", lbDiff);
  f("lbDiffSelect", lbDiffSelect)("lbDiffLock", lbDiffLock);
}
