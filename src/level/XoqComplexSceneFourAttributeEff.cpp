/*
 * Switches the combat panel's element effect on or off when a message asks for it. ProcessEvent
 * starts a routine that waits for the panel, since messages can come before it exists, and then
 * shows the effect written for the instance at its present difficulty.
 */
#include "level/XoqComplexSceneFourAttributeEff.h"

#include "data/DataManager.h"
#include "data/data_instance_Entry.pb.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

void XoqComplexSceneFourAttributeEff::Awake() {
  XoqGameComplexUtil::AddTriggerReciever(object, ConstComplexEvent::SceneAttributeEvents);
}

void XoqComplexSceneFourAttributeEff::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>&) {
  const bool isOpen = action == XoqTriggerActionType::Level_OpenSceneAttributeEvents;
  if (!isOpen && action != XoqTriggerActionType::Level_CloseSceneAttributeEvents) return;
  // Ends a wait that is still running. Otherwise an open and a close sent before the panel exists
  // would both go on waiting, and both would act on it.
  StopRoutine(waitForFightCommonUI_);
  waitForFightCommonUI_ = StartRoutine(Show(isOpen));
}

Routine XoqComplexSceneFourAttributeEff::Show(bool isShown) {
  while (!GameUIRoots::Get<FightUICommonPanel>()) AWAIT(Seconds(0.1f));
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (!isShown) {
    panel->SetSceneFourAttributeEff(0, false);
    co_return;
  }
  auto store = Store();
  for (auto& row : DataManager::Instance()->GetInstanceEntries(store->InstEnterId())) {
    if (row->diffcult() != store->LevelDif()) continue;
    panel->SetSceneFourAttributeEff(row->environment_effect(), true);
    co_return;
  }
}
