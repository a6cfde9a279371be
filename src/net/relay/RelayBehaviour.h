#pragma once
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "engine/scene/Component.h"
#include "lang/FieldList.h"

class RelayBehaviour;
class RelayManager;

namespace relay {

// Any value that lists its fields, as bytes. Reading gives false for damaged ones.
void Write(std::string& out, const FieldType& type, const void* value);
bool Read(std::string_view& bytes, const FieldType& type, void* value);
void Describe(std::string& out, const FieldType& type, void* value);

template <class M>
struct Signature;
template <class C, class... Args>
struct Signature<void (C::*)(Args...)> {
  using Class = C;
  using Arguments = std::tuple<std::decay_t<Args>...>;
};
template <auto Method>
using ArgumentsOf = typename Signature<decltype(Method)>::Arguments;
template <auto Method, class... Args>
void Call(RelayBehaviour& behaviour, Args&... args) {
  (static_cast<typename Signature<decltype(Method)>::Class&>(behaviour).*Method)(args...);
}

}  // namespace relay

// On the object that all members have: who it belongs to, and its end.
class RelayObject final : public Component {
 public:
  uint64 id = 0;     // the same for everybody; 0 before it is spawned
  uint64 owner = 0;  // the member who plays it
  Handle<RelayManager> manager;

  // Host only. With all values written so far, which count as first ones: nobody hears of them as changes.
  void Spawn(uint64 owner, bool destroyWithScene = true);

  void OnDestroy() override;

 private:
  friend class RelayManager;
  friend class RelayValueBase;
  std::string template_;
  bool destroyWithScene_ = true;
  bool isDirty_ = false;
  std::vector<Handle<RelayBehaviour>> behaviours_;
};

enum class RelayRight : uint8 { Host, Owner, Anybody };

// A value that everybody sees. Written by who has the right; anybody else's only changes for himself, until the next
// change comes. All values of one delivery are there before the first change is told.
class RelayValueBase {
 public:
  RelayValueBase(const RelayValueBase&) = delete;
  RelayValueBase& operator=(const RelayValueBase&) = delete;

 protected:
  RelayValueBase(RelayBehaviour* owner, RelayRight right, const FieldType& type, void* value);
  ~RelayValueBase() = default;
  virtual void Keep() = 0;  // the present value, as the previous one of the change that follows
  virtual void Tell() = 0;
  bool MayWrite(uint64 member) const;
  void Wrote();                                               // to be sent
  void WroteEntry(const FieldType& type, const void* entry);  // of a list; null: it has been cleared

  friend class RelayBehaviour;
  friend class RelayManager;
  RelayBehaviour* const owner_;
  const RelayRight right_;
  const FieldType& type_;
  void* const place_;
  const int32 index_;
  bool isDirty_ = false;
};

template <class T>
class RelayValue final : public RelayValueBase {
 public:
  explicit RelayValue(RelayBehaviour* owner, T start = {}, RelayRight right = RelayRight::Host)
      : RelayValueBase(owner, right, TypeOf<T>(), &value_), value_(std::move(start)) {}
  RelayValue(RelayBehaviour* owner, RelayRight right) : RelayValue(owner, T{}, right) {}

  Event<const T&, const T&> OnChanged;  // previous, new; on the writing side inside the write

  const T& Value() const { return value_; }
  operator const T&() const { return value_; }
  void Set(T value) {  // an equal one changes nothing
    if (value == value_) return;
    Keep();
    value_ = std::move(value);
    Wrote();
    Tell();
  }

 private:
  void Keep() override { previous_ = value_; }
  void Tell() override {
    const T previous = previous_, value = value_;
    OnChanged(previous, value);
  }
  T value_, previous_{};
};

// Entries that everybody sees; none is ever lost or merged with another.
template <class T>
class RelayList final : public RelayValueBase {
 public:
  explicit RelayList(RelayBehaviour* owner, RelayRight right = RelayRight::Host)
      : RelayValueBase(owner, right, TypeOf<std::vector<T>>(), &entries_) {}

  Event<> OnChanged;

  const std::vector<T>& Entries() const { return entries_; }
  void Add(T entry) {
    entries_.push_back(std::move(entry));
    WroteEntry(TypeOf<T>(), &entries_.back());
    Tell();
  }
  void Clear() {
    entries_.clear();
    WroteEntry(TypeOf<T>(), nullptr);
    Tell();
  }

 private:
  void Keep() override {}
  void Tell() override { OnChanged(); }
  std::vector<T> entries_;
};

// What members can call in one another.
class RelayCalls {
 public:
  template <auto... Methods>
  void Add() {
    (calls_.push_back({&kKey<Methods>, &Run<Methods>, &Describe<Methods>}), ...);
  }

 private:
  friend class RelayBehaviour;
  friend class RelayManager;
  template <auto Method>
  static constexpr char kKey = 0;
  template <auto Method>
  static bool Run(RelayBehaviour& behaviour, std::string_view arguments);  // false: they are damaged

  template <auto Method>
  static void Describe(std::string& out);

  struct Call {
    const char* key;
    bool (*run)(RelayBehaviour& behaviour, std::string_view arguments);
    void (*describe)(std::string& out);
  };
  std::vector<Call> calls_;
};

// A part of an object that everybody has. Calls are written as one method that runs where it belongs:
//
//   void NetworkRoleServer::RespawnServerRpc(float share) {   // the object's owner calls it, the host does it
//     if (SentToHostByAnybody<&NetworkRoleServer::RespawnServerRpc>(share)) return;
//     RespawnClientRpc(share);
//   }
//   void NetworkRoleServer::RespawnClientRpc(float share) {   // the host calls it, everybody does it, the host too
//     if (SentToAll<&NetworkRoleServer::RespawnClientRpc>(share)) return;
//     ...
//   }
//
// and each class lists its own after those of its base: calls.Add<&NetworkRoleServer::RespawnServerRpc, ...>().
class RelayBehaviour : public Component {
 public:
  virtual void OnNetworkSpawn() {}    // the first values are there; changes and calls come later
  virtual void OnNetworkDespawn() {}  // before it is destroyed

  virtual void Calls(RelayCalls&) {}
  std::string Describe();  // what its members can tell one another: changes with its values and calls

  bool IsSpawned() const;
  bool IsHost() const;   // this process is the host
  bool IsOwner() const;  // the object is this member's
  uint64 OwnerClientId() const;
  uint64 NetworkObjectId() const;
  Handle<RelayManager> NetManager() const;
  uint64 Sender() const { return sender_; }  // whose call the host is running
  void Refuse(const char* what) const;       // what he has asked for: a warning

 protected:
  // True where the caller has nothing more to do: it has been sent, or may not be. A host takes from each member only
  // what is his: on objects of others a call is refused, unless it is one ByAnybody. Such a call does no more than its
  // Sender() may, and the host doesn't ask what it can know itself.
  template <auto Method, class... Args>
  bool SentToHost(const Args&... args) {
    return !AdmitOwnersCall(&RelayCalls::kKey<Method>) || SentToHostByAnybody<Method>(args...);
  }
  template <auto Method, class... Args>
  bool SentToHostByAnybody(const Args&... args) {
    return !BeginCall(&RelayCalls::kKey<Method>) && !IsHost() && Send<Method>(args...);
  }
  template <auto Method, class... Args>
  bool SentToAll(const Args&... args) {
    if (BeginCall(&RelayCalls::kKey<Method>)) return IsHost();  // nobody tells the host
    if (!IsHost()) return true;
    Send<Method>(args...);
    return false;
  }

 private:
  friend class RelayCalls;
  friend class RelayManager;
  friend class RelayObject;
  friend class RelayValueBase;

  // Notes who makes this call of a method. True: another member, and it has just been delivered.
  bool BeginCall(const char* call);
  bool AdmitOwnersCall(const char* call);  // refuses it from anybody else
  void Post(const char* call, std::string arguments);
  bool Run(int32 call, std::string_view arguments);  // false: they are damaged

  template <auto Method, class... Args>
  bool Send(const Args&... args) {
    std::string bytes;
    const auto write = [&bytes]<class T>(const T& value) { relay::Write(bytes, TypeOf<T>(), &value); };
    std::apply([&](const auto&... each) { (write(each), ...); }, relay::ArgumentsOf<Method>(args...));
    Post(&RelayCalls::kKey<Method>, std::move(bytes));
    return true;
  }

  Handle<RelayObject> Whole() const;

  mutable Handle<RelayObject> shared_;
  int32 place_ = 0;                      // among the behaviours of its object
  std::vector<RelayValueBase*> values_;  // in the order of their declaration
  const char* arriving_ = nullptr;
  uint64 sender_ = 0;
};

template <auto Method>
bool RelayCalls::Run(RelayBehaviour& behaviour, std::string_view arguments) {
  relay::ArgumentsOf<Method> values;
  const auto read = [&arguments]<class T>(T& value) { return relay::Read(arguments, TypeOf<T>(), &value); };
  if (!std::apply([&](auto&... each) { return (read(each) && ...); }, values)) return false;
  behaviour.arriving_ = &kKey<Method>;
  std::apply([&](auto&... each) { relay::Call<Method>(behaviour, each...); }, values);
  return true;
}
template <auto Method>
void RelayCalls::Describe(std::string& out) {
  relay::ArgumentsOf<Method> values;
  std::apply([&]<class... T>(T&... each) { (relay::Describe(out, TypeOf<T>(), &each), ...); }, values);
  out += ';';
}
