#pragma once
#include <functional>
#include <string>

#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "lang/Statics.h"

// One object for the run, made at the first access.
template <class T>
class Singleton {
 public:
  static Ptr<T> Instance() {
    if (!instance_) {
      AtReset([] { delete std::exchange(instance_, nullptr); });
      instance_ = new T;
    }
    return instance_;
  }
  static Ptr<T> GetInstance() { return Instance(); }

 private:
  static inline constinit T* instance_ = nullptr;
};

// A component that is there once: one that stands in a scene is taken, otherwise one is made.
template <class T>
class MonoSingleton : public Component {
 public:
  static Handle<T> Instance() {
    if (instance_ || World::IsQuitting()) return instance_;
    instance_ = Scenes::FindComponent<T>();
    if (!instance_) {
      auto object = SceneObject::Create("Singleton of " + ComponentType::Of<T>().name);
      instance_ = object->template Add<T>();
      instance_->Init();
    }
    return instance_;
  }

  virtual void Init() {}  // only for one that Instance has made
  void Awake() override {
    if (!instance_) instance_ = static_cast<T*>(this);
  }
  void OnApplicationQuit() override { instance_ = nullptr; }

 private:
  static inline Handle<T> instance_;
};

// Downloads a file and hands its bytes on; a failure is logged and nothing is called.
Routine LoadFileFrom(std::string url, Action<const std::string&> loaded);

// A component on an object of its own, made at the first access.
template <class T>
class BehaviorSingleton : public Component {
 public:
  static Handle<T> Instance() {
    if (instance_ || World::IsQuitting()) return instance_;
    auto object = SceneObject::Create(ComponentType::Of<T>().name);
    object->SetActive(false);
    instance_ = object->template Add<T>();
    object->SetActive(true);  // Awake finds the instance in place
    return instance_;
  }
  static bool Exists() { return static_cast<bool>(instance_); }

  virtual void ClearData() {}
  void DestroySelf() {
    instance_ = nullptr;
    Destroy(object);
  }
  void DestroyInEdirot() {  // at once
    instance_ = nullptr;
    DestroyNow(object);
  }

  // For Awake: survive scene loads, or give way to the instance that is already there.
  void AwakeDontDestroyOnLoad() {
    if (instance_ && instance_.Get() != this)
      Destroy(object);
    else
      Scenes::KeepAcrossLoads(object);
  }

  Routine LoadFile(std::string url, Action<const std::string&> loaded) { return LoadFileFrom(url, loaded); }
  void LoadBytes(std::string url, Action<const std::string&> loaded) { StartRoutine(LoadFileFrom(url, loaded)); }

 private:
  static inline Handle<T> instance_;
};
