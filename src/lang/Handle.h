#pragma once
#include <cstddef>
#include <functional>
#include <type_traits>

#include "lang/Abandon.h"
#include "lang/Types.h"

// Base of everything with a life of its own: scene objects, components, screens, entities.
class Object {
 public:
  Object() : slot_(TakeSlot()) {}
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object() { Vanish(); }

  // From here on every handle reads as absent. The memory stays until the owner frees it.
  void Vanish();

 private:
  template <class T>
  friend class Handle;
  static uint32 TakeSlot();

  // Generation of each slot; a handle is good while it holds the same one. Slot 0 is nobody's and stays at 0.
  static constexpr uint32 kSlots = 1u << 22;
  static uint32 generations[kSlots];

  uint32 slot_;
};

// Refers to an Object without owning it; reads as absent once the object is destroyed. Main thread only.
template <class T>
class Handle {
 public:
  constexpr Handle() = default;
  constexpr Handle(std::nullptr_t) {}
  Handle(T* object) : object_(object) {
    if (!object) return;
    slot_ = static_cast<const Object*>(object)->slot_;
    if (slot_) generation_ = Object::generations[slot_];
  }
  template <class U>
  requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Handle(const Handle<U>& other)
      : object_(other.object_), slot_(other.slot_), generation_(other.generation_) {}

  explicit operator bool() const { return Object::generations[slot_] == generation_; }
  T* Get() const { return *this ? object_ : nullptr; }  // null when absent

  [[gnu::always_inline]] T* operator->() const {
    if (!*this) [[unlikely]]
      GiveAbsent();
    return object_;
  }
  [[gnu::always_inline]] T& operator*() const { return *operator->(); }

  template <class U>
  Handle<U> As() const {  // absent when it is of another class
    return Handle<U>(dynamic_cast<U*>(static_cast<Object*>(Get())));
  }

  // Absent equals absent, whatever it once was.
  template <class U>
  bool operator==(const Handle<U>& other) const {
    if (slot_ == other.slot_ && generation_ == other.generation_) return true;
    return !*this && !other;
  }
  bool operator==(std::nullptr_t) const { return !*this; }

  size_t Hash() const { return (static_cast<size_t>(slot_) << 32) | generation_; }

 private:
  template <class U>
  friend class Handle;

  T* object_ = nullptr;
  uint32 slot_ = 0;
  uint32 generation_ = 1;  // slot 0 stays at generation 0, so a new handle is absent
};

template <class T>
struct std::hash<Handle<T>> {
  size_t operator()(const Handle<T>& handle) const { return handle.Hash(); }
};
