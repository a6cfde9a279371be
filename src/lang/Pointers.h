#pragma once
#include <atomic>
#include <cstddef>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "lang/Abandon.h"
#include "lang/Types.h"

template <class T>
class Shared;
template <class T, class... Args>
Shared<T> MakeShared(Args&&... args);

// A checked plain pointer to what lives for the run: table rows, managers.
template <class T>
class Ptr {
 public:
  constexpr Ptr() = default;
  constexpr Ptr(std::nullptr_t) {}
  constexpr Ptr(T* target) : target_(target) {}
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

// What Shared and Action are made of: it knows no types, so that no source has to compile it anew. The last holder
// frees the whole; any thread may be that.
class Holder {
 public:
  Holder() = default;
  Holder(const Holder& other) : Holder(other, other.target_) {}
  Holder(Holder&& other) noexcept
      : target_(std::exchange(other.target_, nullptr)), whole_(std::exchange(other.whole_, nullptr)) {}
  Holder(const Holder& whole, void* part);
  Holder& operator=(Holder other) noexcept {
    std::swap(target_, other.target_);
    std::swap(whole_, other.whole_);
    return *this;
  }
  ~Holder() {
    if (whole_) Leave();
  }

  template <class T, class... Args>
  static Holder Make(Args&&... args) {
    struct Record : Whole {
      explicit Record(Args&&... args)
          : Whole{[](Whole* whole) { delete static_cast<Record*>(whole); }}, value(std::forward<Args>(args)...) {}
      T value;
    };
    auto* record = new Record(std::forward<Args>(args)...);
    return Holder(record, const_cast<std::remove_const_t<T>*>(&record->value));
  }

  void* Target() const { return target_; }
  bool IsAlone() const { return whole_ && whole_->holders == 1; }

 private:
  struct Whole {
    void (*free)(Whole*);
    std::atomic<int32> holders = 1;
  };
  Holder(Whole* whole, void* target) : target_(target), whole_(whole) {}
  void Leave();

  void* target_ = nullptr;
  Whole* whole_ = nullptr;
};

// A record with several holders. Never use it for a way back: two records that hold each other are never freed.
template <class T>
class Shared {
 public:
  Shared() = default;
  Shared(std::nullptr_t) {}
  explicit Shared(Holder holder) : holder_(std::move(holder)) {}
  template <class U>
  requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Shared(const Shared<U>& other)
      : Shared(other, other.Get()) {}
  // A part of a whole record: keeps the whole alive.
  template <class Whole>
  Shared(const Shared<Whole>& whole, T* part) : holder_(whole.holder_, const_cast<std::remove_const_t<T>*>(part)) {}
  // Records that hand out themselves are made by the standard library.
  template <class U>
  requires std::is_convertible_v<U*, T*> Shared(const std::shared_ptr<U>& record) {
    if (record) *this = Shared(MakeShared<std::shared_ptr<U>>(record), record.get());
  }

  explicit operator bool() const { return Get(); }
  bool IsAlone() const { return holder_.IsAlone(); }
  T* Get() const { return static_cast<T*>(holder_.Target()); }
  [[gnu::always_inline]] T* operator->() const {
    if (!Get()) [[unlikely]]
      GiveAbsent();
    return Get();
  }
  [[gnu::always_inline]] T& operator*() const { return *operator->(); }
  template <class U>
  bool operator==(const Shared<U>& other) const {
    return Get() == other.Get();
  }
  bool operator==(std::nullptr_t) const { return !Get(); }

 private:
  template <class U>
  friend class Shared;
  Holder holder_;
};

template <class T, class... Args>
Shared<T> MakeShared(Args&&... args) {
  return Shared<T>(Holder::Make<T>(std::forward<Args>(args)...));
}

template <class T>
struct std::hash<Ptr<T>> {
  size_t operator()(const Ptr<T>& ptr) const { return std::hash<T*>()(ptr.Get()); }
};
template <class T>
struct std::hash<Shared<T>> {
  size_t operator()(const Shared<T>& shared) const { return std::hash<T*>()(shared.Get()); }
};
