#pragma once
#include <string>
#include <type_traits>
#include <vector>

#include "engine/scene/Routine.h"
#include "lang/Action.h"
#include "lang/FieldList.h"
#include "lang/Handle.h"
#include "lang/TypeName.h"

class Collider;
class SceneObject;
struct ComponentType;

// Part of a scene object. Override what is needed; callbacks are public. Constructors set fields and call nothing:
// the work begins in Awake.
class Component : public Object {
 public:
  Handle<SceneObject> object;  // who carries it

  virtual void Awake() {}     // once, inside the call that adds or copies it, or when its object first becomes active
  virtual void OnEnable() {}  // after Awake, and whenever it is switched on again
  virtual void Start() {}     // once, before its first Update, never inside the creating call
  virtual void FixedUpdate() {}  // in steps of at most 0.02 s of game time, one a frame at least
  virtual void Update() {}
  virtual void LateUpdate() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}  // only if it has had Awake

  virtual void OnTriggerEnter(Handle<Collider>) {}
  virtual void OnTriggerStay(Handle<Collider>) {}  // once each fixed step
  virtual void OnTriggerExit(Handle<Collider>) {}
  virtual void OnCollisionEnter(Handle<Collider>) {}  // a character controller runs into this solid object
  virtual void OnCollisionStay(Handle<Collider>) {}
  virtual void OnCollisionExit(Handle<Collider>) {}
  virtual void OnAnimatorMove() {}  // takes over the animation's own movement
  virtual void OnPreRender() {}     // on the objects of cameras that draw
  virtual void OnPostRender() {}

  virtual void OnApplicationPause(bool /*toBackground*/) {}
  virtual void OnApplicationFocus(bool /*gained*/) {}
  virtual void OnApplicationQuit() {}

  virtual void Fields(FieldList&) {}  // what data can name; exactly these go along into copies

  bool Enabled() const { return enabled_; }
  void SetEnabled(bool on);
  bool IsActiveAndEnabled() const { return on_; }
  const ComponentType& Type() const { return *type_; }

  // Other components of the same object.
  template <class T>
  auto Get() const;
  template <class T>
  Handle<T> Add() const;

  // Runs up to the first wait inside the call. It ends with this component, or when its object becomes inactive.
  Handle<RoutineRun> StartRoutine(Routine routine);
  void StopRoutine(Handle<RoutineRun> run);
  void StopAllRoutines();

  // Calls after some game time, and then every so often if asked; they end with the component.
  void Invoke(Action<> action, float seconds) { InvokeRepeating(std::move(action), seconds, 0); }
  void InvokeRepeating(Action<> action, float seconds, float every);
  void CancelInvoke(const Action<>& action);
  void CancelInvoke();
  bool IsInvoking(const Action<>& action) const;

 private:
  friend class SceneObject;
  friend class Schedule;
  friend class RoutineRun;

  friend void DestroyNow(Handle<Object> object);

  static void Sync(Component& component);  // with the activity of its object
  bool Part();                             // false when it has had its last callbacks before
  void Bury();

  const ComponentType* type_ = nullptr;
  RoutineRun* routines_ = nullptr;  // newest first
  int32 places_[3] = {-1, -1, -1};  // in the lines of the frame loop
  bool enabled_ = true;
  bool on_ = false;  // enabled, on an active object, and told so
  bool awake_ = false;
  bool started_ = false;
  bool parted_ = false;  // has had its last callbacks
};

// What the world knows of a component's class.
struct ComponentType {
  enum Callback : uint32 { Fixed = 1, Frame = 2, Late = 4, Begin = 8, Move = 16 };

  std::string name;      // with its namespace
  uint32 callbacks = 0;  // which of the frequent ones it has
  Component* (*make)() = nullptr;

  template <class T>
  static const ComponentType& Of();
};

template <class T>
const ComponentType& ComponentType::Of() {
  static_assert(std::is_base_of_v<Component, T>);
  static const ComponentType type = [] {
    ComponentType type{std::string(TypeName<T>()), 0, nullptr};
    if (!std::is_same_v<decltype(&T::FixedUpdate), decltype(&Component::FixedUpdate)>) type.callbacks |= Fixed;
    if (!std::is_same_v<decltype(&T::Update), decltype(&Component::Update)>) type.callbacks |= Frame;
    if (!std::is_same_v<decltype(&T::LateUpdate), decltype(&Component::LateUpdate)>) type.callbacks |= Late;
    if (!std::is_same_v<decltype(&T::Start), decltype(&Component::Start)>) type.callbacks |= Begin;
    if (!std::is_same_v<decltype(&T::OnAnimatorMove), decltype(&Component::OnAnimatorMove)>) type.callbacks |= Move;
    if constexpr (std::is_default_constructible_v<T>) type.make = +[]() -> Component* { return new T; };
    return type;
  }();
  return type;
}

// How a field finds the type of the component that it refers to.
template <class T>
requires(std::is_base_of_v<Component, T>) const ComponentType& ComponentTypeOf(T*) { return ComponentType::Of<T>(); }
