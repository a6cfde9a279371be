#pragma once
#include <concepts>
#include <cstring>
#include <new>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "lang/Handle.h"
#include "lang/Pointers.h"

// Any value, as payload of events and state changes. Up to 32 bytes stand inside, larger ones are shared.
// Enumerations travel as int32, literals as text, objects as handles.
class Boxed {
 public:
  Boxed() = default;
  Boxed(std::nullptr_t) {}
  Boxed(const char* text) : Boxed(std::string(text)) {}
  Boxed(std::string_view text) : Boxed(std::string(text)) {}

  template <class T>
  requires(!std::is_same_v<std::decay_t<T>, Boxed> && !std::is_convertible_v<T, std::string_view>) Boxed(T&& value) {
    Put(std::forward<T>(value));
  }
  Boxed(std::string text) { Store(std::move(text)); }
  Boxed(const Boxed& other) : kind_(other.kind_) {
    if (kind_) kind_->copy(room_, other.room_);
  }
  Boxed(Boxed&& other) noexcept : kind_(other.kind_) {
    if (!kind_) return;
    kind_->move(room_, other.room_);
    other.kind_ = nullptr;
  }
  Boxed& operator=(Boxed other) noexcept {
    this->~Boxed();
    return *new (this) Boxed(std::move(other));
  }
  ~Boxed() {
    if (kind_) kind_->destroy(room_);
    kind_ = nullptr;
  }

  explicit operator bool() const { return kind_; }

  // What is inside, or absent when it is of another type. Objects may be asked for by any of their base classes and
  // are absent once destroyed; enumerations come as std::optional.
  template <class T>
  auto As() const {
    if constexpr (std::is_enum_v<T>) {
      const int32* value = Peek<int32>();
      return value ? std::optional<T>(static_cast<T>(*value)) : std::nullopt;
    } else if constexpr (std::is_base_of_v<Object, T>) {
      auto* handle = Peek<Handle<Object>>();
      return handle ? handle->template As<T>() : Handle<T>();
    } else if constexpr (kIsLarge<T>) {
      auto* shared = Peek<Large<T>>();
      return Ptr<const T>(shared ? shared->value.get() : nullptr);
    } else {
      return Ptr<const T>(Peek<T>());
    }
  }

  // The same, or a start value.
  template <class T>
  T Or(T otherwise) const {
    auto value = As<T>();
    return value ? *value : otherwise;
  }

 private:
  static constexpr size_t kRoom = 32;
  template <class T>
  static constexpr bool kIsLarge = sizeof(T) > kRoom || alignof(T) > 8 || !std::is_nothrow_move_constructible_v<T>;
  template <class T>
  struct Large {
    std::shared_ptr<const T> value;
  };

  struct Kind {
    void (*copy)(void*, const void*);
    void (*move)(void*, void*);  // leaves nothing to destroy
    void (*destroy)(void*);
  };
  template <class T>
  static constexpr Kind kKind = {
      [](void* to, const void* from) { new (to) T(*static_cast<const T*>(from)); },
      [](void* to, void* from) {
        new (to) T(std::move(*static_cast<T*>(from)));
        static_cast<T*>(from)->~T();
      },
      [](void* value) { static_cast<T*>(value)->~T(); },
  };

  template <class T>
  void Put(T&& value) {
    using V = std::decay_t<T>;
    if constexpr (std::is_enum_v<V>)
      Store(static_cast<int32>(value));
    else if constexpr (std::is_pointer_v<V> && std::is_base_of_v<Object, std::remove_pointer_t<V>>)
      Store(Handle<Object>(value));
    else if constexpr (std::is_convertible_v<V, Handle<Object>>)
      Store(Handle<Object>(value));
    else if constexpr (kIsLarge<V>)
      Store(Large<V>{std::make_shared<const V>(std::forward<T>(value))});
    else
      Store(V(std::forward<T>(value)));
  }
  template <class T>
  void Store(T value) {
    new (room_) T(std::move(value));
    kind_ = &kKind<T>;
  }
  template <class T>
  const T* Peek() const {
    return kind_ == &kKind<T> ? std::launder(reinterpret_cast<const T*>(room_)) : nullptr;
  }

  const Kind* kind_ = nullptr;
  alignas(8) std::byte room_[kRoom];
};

using Args = std::vector<Boxed>;
