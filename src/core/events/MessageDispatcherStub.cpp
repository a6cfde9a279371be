/*
 * Ties the static message buses to one scene object that outlives scene loads. Update pumps four
 * buses in a fixed order, and OnDisable empties the three named there of messages and listeners.
 */
#include "core/events/MessageDispatcherStub.h"

#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/events/MSG_SP.h"
#include "core/events/PSPoolMsg.h"
#include "engine/scene/Scenes.h"

void MessageDispatcherStub::Awake() { Scenes::KeepAcrossLoads(object); }

void MessageDispatcherStub::Update() {
  MessageDispatcher<MsgConst>::Pump();
  MessageDispatcher<MSG_SP>::Pump();
  MessageDispatcher<UIMsg>::Pump();
  MessageDispatcher<PSPoolMsg>::Pump();
}

void MessageDispatcherStub::OnDisable() {
  // The argument is an enum value passed only for its type, which a call to a templated lambda
  // can't name plainly.
  auto clear = []<class T>(T) {
    MessageDispatcher<T>::ClearMessages();
    MessageDispatcher<T>::ClearListeners();
  };
  clear(MsgConst());
  clear(UIMsg());
  clear(MSG_SP());
}
