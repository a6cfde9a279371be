/*
 * Wraps plain and shared pointers so that following an empty one calls GiveAbsent first. Ptr
 * neither owns its target nor notices its end, so the target has to outlive it; Shared keeps its
 * record alive through std::shared_ptr. Both convert from derived to base, and both compare and
 * hash by address, so two records with equal contents are still different keys.
 */
#pragma once
#include <cstddef>
#include <functional>
#include <memory>
#include <type_traits>

#include "lang/Abandon.h"

// A checked plain pointer to what lives for the run: table rows, managers.
template <class T>
class Ptr {
 public:
  constexpr Ptr() = default;
  constexpr Ptr(std::nullptr_t) {}
  constexpr Ptr(T* target) : target_(target) {}
  // Takes part only where U* converts to T*, such as derived to base or plain to const. Copies of
  // the same type are left to the implicit constructor.
  template <class U>
  requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) constexpr Ptr(const Ptr<U>& other)
      : target_(other.Get()) {}

  constexpr explicit operator bool() const { return target_; }
  constexpr T* Get() const { return target_; }
  [[gnu::always_inline]] constexpr T* operator->() const {
    if (!target_) [[unlikely]]
      GiveAbsent();
    return target_;
  }
  [[gnu::always_inline]] constexpr T& operator*() const { return *operator->(); }
  template <class U>
  constexpr bool operator==(const Ptr<U>& other) const {
    return target_ == other.Get();
  }
  constexpr bool operator==(std::nullptr_t) const { return !target_; }

 private:
  T* target_ = nullptr;
};

// A record with several holders. Never use it for a way back: two records that hold each other are never freed.
template <class T>
class Shared {
 public:
  Shared() = default;
  Shared(std::nullptr_t) {}
  Shared(std::shared_ptr<T> record) : record_(std::move(record)) {}
  template <class U>
  requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Shared(const Shared<U>& other)
      : record_(other.Record()) {}
  // A part of a whole record: keeps the whole alive.
  template <class Whole>
  Shared(const Shared<Whole>& whole, T* part) : record_(whole.Record(), part) {}

  // Looks at the stored pointer and not at the count: a Shared made from a whole and a null part
  // reads as absent, yet still keeps the whole alive.
  explicit operator bool() const { return static_cast<bool>(record_); }
  // Lends the record without a share in it; the pointer is good only while some holder remains.
  T* Get() const { return record_.get(); }
  const std::shared_ptr<T>& Record() const { return record_; }
  [[gnu::always_inline]] T* operator->() const {
    if (!record_) [[unlikely]]
      GiveAbsent();
    return record_.get();
  }
  [[gnu::always_inline]] T& operator*() const { return *operator->(); }
  template <class U>
  bool operator==(const Shared<U>& other) const {
    return Get() == other.Get();
  }
  bool operator==(std::nullptr_t) const { return !record_; }

 private:
  std::shared_ptr<T> record_;
};

template <class T, class... Args>
Shared<T> MakeShared(Args&&... args) {
  return std::make_shared<T>(std::forward<Args>(args)...);
}

// Map hashes its keys through std::hash, so this lets a Ptr be one. It must keep agreeing with ==,
// which compares addresses too.
template <class T>
struct std::hash<Ptr<T>> {
  size_t operator()(const Ptr<T>& ptr) const { return std::hash<T*>()(ptr.Get()); }
};
template <class T>
struct std::hash<Shared<T>> {
  size_t operator()(const Shared<T>& shared) const { return std::hash<T*>()(shared.Get()); }
};
