#pragma once
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "lang/Handle.h"

namespace action {
template <auto Method, class Target>
struct Bound {
  Target* target;
};
template <auto Function>
struct Free {};
}  // namespace action

// A method on an object, or a function: On<&MailScreen::OnClickClose>(this), On<&ShowTip>(). It may take fewer
// arguments than the caller has: none at all.
template <auto Method, class Target>
action::Bound<Method, Target> On(Target* target) {
  return {target};
}
template <auto Function>
action::Free<Function> On() {
  return {};
}

// Something to call back. Two are equal when object and method are equal, so that a listener can be removed.
// A call whose object is gone does nothing.
template <class... Args>
class Action {
 public:
  Action() = default;
  Action(std::nullptr_t) {}

  template <auto Method, class Target>
  Action(action::Bound<Method, Target> bound) : target_(std::shared_ptr<void>(), ToVoid(bound.target)) {
    if constexpr (std::is_base_of_v<Object, Target>) owner_ = static_cast<Object*>(bound.target), hasOwner_ = true;
    call_ = +[](void* target, Args... args) {
      auto* object = static_cast<Target*>(target);
      if constexpr (std::is_invocable_v<decltype(Method), Target*, Args...>)
        (object->*Method)(std::forward<Args>(args)...);
      else
        (object->*Method)();
    };
  }

  template <auto Function>
  Action(action::Free<Function>) {
    call_ = +[](void*, Args... args) {
      if constexpr (std::is_invocable_v<decltype(Function), Args...>)
        Function(std::forward<Args>(args)...);
      else
        Function();
    };
  }

  // A lambda equals only copies of this Action: for places where nothing removes it. It, too, may take no arguments.
  template <class F>
    requires((std::is_invocable_v<F&, Args...> || std::is_invocable_v<F&>) && !std::is_same_v<std::decay_t<F>, Action>)
  Action(F&& function) : target_(std::make_shared<std::decay_t<F>>(std::forward<F>(function))) {
    call_ = +[](void* target, Args... args) {
      auto& function = *static_cast<std::decay_t<F>*>(target);
      if constexpr (std::is_invocable_v<F&, Args...>)
        function(std::forward<Args>(args)...);
      else
        function();
    };
  }

  // The same, but it ends with an object: for lambdas that capture `this`. BindClick(button, {this, [this] { Buy(); }})
  template <class F>
  Action(Handle<Object> owner, F&& function) : Action(std::forward<F>(function)) {
    owner_ = owner;
    hasOwner_ = true;
  }

  explicit operator bool() const { return call_ && !IsGone(); }
  bool IsGone() const { return hasOwner_ && !owner_; }

  void operator()(Args... args) const {
    if (!call_ || IsGone()) return;
    auto keep = target_;  // the call may replace this very Action
    call_(keep.get(), std::forward<Args>(args)...);
  }

  bool operator==(const Action& other) const { return call_ == other.call_ && target_ == other.target_; }

 private:
  template <class T>
  static void* ToVoid(T* target) {
    return const_cast<std::remove_const_t<T>*>(target);
  }

  std::shared_ptr<void> target_;  // a plain pointer without ownership for methods, the lambda's state otherwise
  void (*call_)(void*, Args...) = nullptr;
  Handle<Object> owner_;
  bool hasOwner_ = false;
};

// Several listeners. A call reaches those that were there when it began; each is guarded on its own.
template <class... Args>
class Event {
 public:
  void Add(Action<Args...> listener) {
    auto& list = Own();
    std::erase_if(list, [](auto& old) { return old.IsGone(); });  // many never say goodbye
    list.push_back(std::move(listener));
  }
  void Set(Action<Args...> listener) {  // in place of all others; none when it is empty
    Clear();
    if (listener) Add(std::move(listener));
  }
  void Remove(const Action<Args...>& listener) {  // the one added last
    if (!listeners_) return;
    auto& list = Own();
    for (size_t i = list.size(); i-- > 0;) {
      if (!(list[i] == listener)) continue;
      list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
      return;
    }
  }
  void Clear() { listeners_.reset(); }
  bool IsEmpty() const { return !listeners_ || listeners_->empty(); }

  void operator()(Args... args) const {
    if (!listeners_) return;
    auto listeners = listeners_;
    for (auto& listener : *listeners) Guard("listener", [&] { listener(args...); });
  }

 private:
  // A list that a running call walks is left to it.
  std::vector<Action<Args...>>& Own() {
    if (!listeners_)
      listeners_ = std::make_shared<std::vector<Action<Args...>>>();
    else if (listeners_.use_count() > 1)
      listeners_ = std::make_shared<std::vector<Action<Args...>>>(*listeners_);
    return *listeners_;
  }
  std::shared_ptr<std::vector<Action<Args...>>> listeners_;
};
