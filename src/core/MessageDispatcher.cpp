#include "core/MessageDispatcher.h"

#include <set>

#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "core/events/MSG_Invades.h"
#include "core/events/MSG_SP.h"
#include "core/events/MessageDispatcherStub.h"
#include "core/events/PSPoolMsg.h"
#include "core/events/TestSceneMsgConst.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lang/Console.h"
#include "lang/Statics.h"

template <class T>
struct MessageDispatcher<T>::State {
  // The listeners under one filter. An entry stays when it empties, so that a delivery can go by position.
  struct Filtered {
    std::string filter;
    Event<const Message<T>&> handler;
  };
  struct Change {
    T type;
    std::string filter;
    MessageHandler handler;
  };

  Map<T, std::vector<Filtered>> listeners;
  std::vector<Change> adds, removes;  // for the next pump
  std::vector<Message<T>> queue;
  MessageHandler notHandled;
  std::set<T> unheard;  // of which the log has been told
  EnumMessageRecipientType recipientType = EnumMessageRecipientType::NAME;

  void Add(const Change& change) {
    auto& filters = listeners[change.type];
    auto found =
        std::find_if(filters.begin(), filters.end(), [&](auto& entry) { return entry.filter == change.filter; });
    if (found == filters.end()) found = filters.insert(found, Filtered{change.filter, {}});
    found->handler.Remove(change.handler);
    found->handler.Add(change.handler);
  }
  void Remove(const Change& change) {
    auto* filters = listeners.Find(change.type);
    if (!filters) return;
    for (auto& entry : *filters)
      if (entry.filter == change.filter) entry.handler.Remove(change.handler);
  }
};

namespace {

// What a filter is compared with.
std::string KeyOf(const Boxed& recipient, EnumMessageRecipientType type) {
  if (auto text = recipient.As<std::string>()) return *text;
  bool byTag = type == EnumMessageRecipientType::TAG;
  if (auto object = recipient.As<SceneObject>()) return byTag ? object->tag : object->name;
  auto component = recipient.As<Component>();
  return component && !byTag ? component->object->name : "";
}
bool Matches(const std::string& filter, const Boxed& recipient, EnumMessageRecipientType type) {
  return filter.empty() || Lower(filter) == Lower(KeyOf(recipient, type));
}

// Of all enumerations whose bus has been used.
struct Buses {
  std::vector<void (*)()> pumps, clears;
};

}  // namespace

template <class T>
typename MessageDispatcher<T>::State& MessageDispatcher<T>::Get() {
  static constinit State* state = nullptr;
  if (!state) {
    AtReset([] { delete std::exchange(state, nullptr); });
    state = new State;
    Global<Buses>().pumps.push_back(&Pump);
    Global<Buses>().clears.push_back([] { ClearMessages(), ClearListeners(); });
  }
  return *state;
}

template <class T>
void MessageDispatcher<T>::SetMessageNotHandled(MessageHandler handler) {
  Get().notHandled = std::move(handler);
}
template <class T>
void MessageDispatcher<T>::SetRecipientType(EnumMessageRecipientType type) {
  Get().recipientType = type;
}

template <class T>
void MessageDispatcher<T>::AddListener(T type, std::string filter, MessageHandler handler, bool immediate) {
  typename State::Change change{type, std::move(filter), std::move(handler)};
  if (immediate)
    Get().Add(change);
  else
    Get().adds.push_back(std::move(change));
}
template <class T>
void MessageDispatcher<T>::RemoveListener(T type, std::string filter, MessageHandler handler, bool immediate) {
  typename State::Change change{type, std::move(filter), std::move(handler)};
  if (immediate)
    Get().Remove(change);
  else
    Get().removes.push_back(std::move(change));
}
template <class T>
void MessageDispatcher<T>::RemoveListener(T type) {
  if (auto* filters = Get().listeners.Find(type))
    for (auto& entry : *filters) entry.handler.Clear();
}

template <class T>
void MessageDispatcher<T>::SendMessage(T type, float delay, Boxed data) {
  Message<T> message;
  message.type = type;
  message.delay = delay;
  message.data = std::move(data);
  SendMessage(std::move(message));
}
template <class T>
void MessageDispatcher<T>::SendMessage(T type, std::string_view recipient) {
  Message<T> message;
  message.type = type;
  message.recipient = recipient;
  Deliver(message);
}
template <class T>
void MessageDispatcher<T>::SendMessage(Message<T> message) {
  if (message.delay == 0)
    Deliver(message);
  else
    Get().queue.push_back(std::move(message));
}

template <class T>
void MessageDispatcher<T>::Deliver(Message<T>& message) {
  State& bus = Get();
  message.isSent = false;
  auto* filters = bus.listeners.Find(message.type);
  const size_t count = filters ? filters->size() : 0;  // those that come during the delivery aren't reached
  for (size_t i = 0; i < count; i++) {
    auto& entry = (*bus.listeners.Find(message.type))[i];
    if (entry.handler.IsEmpty() || !Matches(entry.filter, message.recipient, bus.recipientType)) continue;
    message.isSent = true;
    entry.handler(message);
  }
  if (message.isSent) return;
  if (bus.notHandled)
    bus.notHandled(message);
  else if (bus.unheard.insert(message.type).second)
    Console::Warning("Nobody listens to " + NameOf(message.type));
}

template <class T>
void MessageDispatcher<T>::Pump() {
  State& bus = Get();
  auto& queue = bus.queue;
  constexpr float kDelivered = std::numeric_limits<float>::infinity();
  bool anyDelivered = false;
  for (size_t i = 0; i < queue.size(); i++) {  // also over those that are queued meanwhile
    queue[i].delay -= Time::deltaTime;
    if (queue[i].delay > 0) continue;
    Message<T> message = std::move(queue[i]);
    message.delay = 0;
    queue[i].delay = kDelivered;
    anyDelivered = true;
    Deliver(message);
  }
  if (anyDelivered) std::erase_if(queue, [](auto& message) { return message.delay == kDelivered; });

  auto removes = std::exchange(bus.removes, {});
  for (size_t i = removes.size(); i-- > 0;) bus.Remove(removes[i]);
  auto adds = std::exchange(bus.adds, {});
  for (size_t i = adds.size(); i-- > 0;) bus.Add(adds[i]);
}

template <class T>
void MessageDispatcher<T>::ClearMessages() {
  Get().queue.clear();
}
template <class T>
void MessageDispatcher<T>::ClearListeners() {
  for (auto& [type, filters] : Get().listeners)
    for (auto& entry : filters) entry.handler.Clear();
  Get().adds.clear();
  Get().removes.clear();
}

void MessageDispatcherStub::Awake() { Scenes::KeepAcrossLoads(object); }
void MessageDispatcherStub::Update() {
  auto& pumps = Global<Buses>().pumps;
  for (size_t i = 0; i < pumps.size(); i++) pumps[i]();  // there may be more by then
}
void MessageDispatcherStub::OnDisable() {
  for (auto clear : Global<Buses>().clears) clear();
}

template class MessageDispatcher<MsgConst>;
template class MessageDispatcher<UIMsg>;
template class MessageDispatcher<MSG_SP>;
template class MessageDispatcher<PSPoolMsg>;
template class MessageDispatcher<TestSceneMsgConst>;
template class MessageDispatcher<MSG_Invades>;
template class MessageDispatcher<DayMsg>;
