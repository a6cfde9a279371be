#include "level/XoqComplexSceneFourAttributeEff.h"

#include "app/AppGlobal.h"
#include "data/DataManager.h"
#include "data/data_instance_Entry.pb.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/GameUIRoots.h"

void XoqComplexSceneFourAttributeEff::Awake() {
  XoqGameComplexUtil::AddTriggerReciever(object, ConstComplexEvent::SceneAttributeEvents);
}

void XoqComplexSceneFourAttributeEff::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>&) {
  const bool isOpen = action == XoqTriggerActionType::Level_OpenSceneAttributeEvents;
  if (!isOpen && action != XoqTriggerActionType::Level_CloseSceneAttributeEvents) return;
  StopRoutine(waitForFightCommonUI_);
  waitForFightCommonUI_ = StartRoutine(Show(isOpen));
}

Routine XoqComplexSceneFourAttributeEff::Show(bool isShown) {
  while (!GameUIRoots::Get<FightUICommonPanel>()) AWAIT(Seconds(0.1f));
  if (!isShown) {
    NOT_SHOWN;
    co_return;
  }
  auto store = AppGlobal::NetData();
  for (auto& row : DataManager::Instance()->GetInstanceEntries(store->InstEnterId())) {
    if (row->diffcult() != store->LevelDif()) continue;
    NOT_SHOWN;
    co_return;
  }
}
