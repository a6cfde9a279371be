/*
 * Connects a channel of the bus to the XoqEventInterface part on the same object, from the first
 * enabling until destruction.
 */
#include "level/XoqTriggerReciever.h"

#include "engine/scene/SceneObject.h"
#include "level/XoqEventManager.h"

void XoqTriggerReciever::OnEnable() {
  if (!isRegistered_) StartRoutine(Register());
}

// A routine, because the name is set after the component is added and the bus may come later.
Routine XoqTriggerReciever::Register() {
  while (eventName.empty() || !XoqEventManager::Instance()) AWAIT(EndOfFrame());
  XoqEventManager::Instance()->RegisterEvent(eventName, On<&XoqTriggerReciever::_EventHandler>(this));
  isRegistered_ = true;
}

void XoqTriggerReciever::OnDestroy() {
  if (auto bus = XoqEventManager::Instance()) bus->RemoveEvent(eventName, On<&XoqTriggerReciever::_EventHandler>(this));
}

void XoqTriggerReciever::_EventHandler(XoqTriggerActionType action, const std::vector<std::string>& args) {
  // Disabling doesn't unregister, so messages still arrive for an inactive object and are dropped
  // here.
  if (!object->ActiveInHierarchy()) return;
  if (auto* part = object->Get<XoqEventInterface>()) part->ProcessEvent(action, args);
}
