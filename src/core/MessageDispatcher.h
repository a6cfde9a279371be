#pragma once
#include <string>
#include <string_view>

#include "lang/Action.h"
#include "lang/Boxed.h"

template <class T>
struct Message {
  T type = T();
  float delay = 0;  // seconds of game time; 0 delivers at once, less than 0 with the next pump
  Boxed data;
  Boxed recipient;  // a text, a scene object or a component: what filters are compared with
  Boxed sender;
  bool isSent = false;  // a listener has received it
};

namespace EnumMessageDelay {
inline constexpr float IMMEDIATE = 0, NEXT_UPDATE = -1, ONE_SECOND = 1;
}
enum class EnumMessageRecipientType { NAME, TAG };

// The event bus of one enumeration:
//
//   MessageDispatcher<UIMsg>::AddListener(UIMsg::Mail_HandleMailList, On<&MailScreen::OnMailList>(this));
//   MessageDispatcher<UIMsg>::SendMessage(UIMsg::Mail_HandleMailList, 0, list);
//
// Its body is compiled once for each enumeration, at the end of the source file.
template <class T>
class MessageDispatcher {
 public:
  using MessageHandler = Action<const Message<T>&>;

  // What is delivered to nobody; otherwise a warning is written.
  static void SetMessageNotHandled(MessageHandler handler);

  // What of a scene object filters are compared with; its name at first.
  static void SetRecipientType(EnumMessageRecipientType type);

  // A handler is there once: adding it again moves it to the end.
  static void AddListener(T type, MessageHandler handler) { AddListener(type, "", std::move(handler), true); }
  // With a filter it hears only what is sent to a recipient of that name, in any case. Not immediate: with the next
  // pump, removals first.
  static void AddListener(T type, std::string filter, MessageHandler handler, bool immediate);
  static void RemoveListener(T type);  // all of them
  static void RemoveListener(T type, const MessageHandler& handler) { RemoveListener(type, "", handler, true); }
  static void RemoveListener(T type, std::string filter, MessageHandler handler, bool immediate = false);

  static void SendMessage(T type, float delay, Boxed data = {});
  static void SendMessage(T type, std::string_view recipient);  // at once, without data
  static void SendMessage(Message<T> message);

  static void Pump();  // delivers what is due, then applies listener changes that waited
  static void ClearMessages();
  static void ClearListeners();

 private:
  struct State;
  static State& Get();
  static void Deliver(Message<T>& message);
};
