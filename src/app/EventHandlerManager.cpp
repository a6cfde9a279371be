/*
 * Attaches new handlers for action events and level logic to this object and makes them known to
 * those who call them.
 */
#include "app/EventHandlerManager.h"

#include "battle/action/ActionEventHandler.h"
#include "battle/action/XoqActionEventManager.h"
#include "battle/scene/SceneEventHandler.h"
#include "level/XoqComplexLevelConfig.h"

void EventHandlerManager::InitHandlers() {
  // Otherwise a repeated call would leave two scene handlers.
  if (auto before = object->Get<SceneEventHandler>()) Destroy(before);
  XoqActionEventManager::ActionEventHandler = object->Add<ActionEventHandler>();
  XoqComplexLevelConfig::Instance()->levelLogicInterface = object->Add<SceneEventHandler>();
}
