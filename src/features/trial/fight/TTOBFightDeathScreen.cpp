/*
 * Shows what a dead hero has won in the trial and counts down to the end. Loading binds the cancel
 * button, fills both grids and starts the countdown; button and countdown meet in OnClickCancel.
 * During a run that asks the server to leave, otherwise it just closes the screen.
 */
#include "features/trial/fight/TTOBFightDeathScreen.h"

#include "app/AppGlobal.h"
#include "com/com_drop_item.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "features/items/ItemShowCompent.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Trials.h"

void TTOBFightDeathScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnCancel, On<&TTOBFightDeathScreen::OnClickCancel>(this));
  ShowAwards();
  StartRoutine(CountDown());
}

void TTOBFightDeathScreen::ShowAwards() {
  auto store = Store();
  ItemShowCompent::ShowItemsGain(
      control->objAwardGridCurLevel,
      DataManager::Instance()->GetTTOBCurLevelAwardListByOrder(store->TheTrialOfBraveOrderID(), store->TTOBDiff), 1);
  // Nothing may have been won yet. The grid of the current level is filled by then.
  if (!store->TheTrialOfBraveAward) return;
  for (auto* list :
       {&store->TheTrialOfBraveAward->ever_reward_list(), &store->TheTrialOfBraveAward->extra_reward_list()})
    for (auto& item : *list)
      ItemShowCompent::CopyItemShowCompent(item.item_id(), item.item_count(), control->objAwardGridGet->object);
  control->objAwardGridGet->RepositionLater();
}

Routine TTOBFightDeathScreen::CountDown() {
  // Shows 60 down to 1, a second each. At 0 it does what the cancel button does.
  for (; iLeftTime > 0; iLeftTime--) {
    SetTxt(control->lbTime, iLeftTime);
    AWAIT(Seconds(1));
  }
  OnClickCancel();
}

void TTOBFightDeathScreen::OnClickCancel() {
  if (!TTOBManager::Instance()->bRuning) return OnClose();  // otherwise the end of the run closes it
  auto store = Store();
  CClientSendMessage::SendTheTrialOfBraveLeaveReq(false, store->TheTrialOfBraveOrderID(), AppGlobal::isInPvp,
                                                  AppGlobal::isServer(), store->TTOBDiff, 0, store->TTOBPvpHurtPre);
}

SCREEN(TTOBFightDeathScreen);
