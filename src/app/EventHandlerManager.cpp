#include "app/EventHandlerManager.h"

#include "battle/action/ActionEventHandler.h"
#include "battle/action/XoqActionEventManager.h"

void EventHandlerManager::InitHandlers() {
  XoqActionEventManager::ActionEventHandler = object->Add<ActionEventHandler>();
}
