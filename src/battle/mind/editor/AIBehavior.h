#pragma once
#include <memory>
#include <string>
#include <typeinfo>

#include "engine/scene/Component.h"

class Animator;

// Behaviours that act when a value meets their condition.
struct AIConditionBase {
  enum class EModify : int32 { none, bigger, smaller, notsmaller, notbigger, equal, notequal };
  enum class EConditionType : int32 { curHp, timer, death };

  EModify eModifier{};
  EConditionType eType{};
  int32 intValue = 0;
  double floatValue = 0;
  bool boolValue = false;

  bool conditionHit(int32 value) const;
  bool conditionHit(float value) const;
  bool conditionHit(bool value) const;  // only equal or not

 private:
  template <class T>
  bool Compare(T value, T stored) const;
};

struct AIDataBase {
  int32 intValue = 0;
  double floatValue = 0;
  std::string stringValue;
  virtual ~AIDataBase() = default;
};
struct AIDataSkill : AIDataBase {};
struct AIDataChat : AIDataBase {};

class AIBehaviorBase {
 public:
  virtual ~AIBehaviorBase() = default;
  bool valid = true;
  std::shared_ptr<AIDataBase> data;
  AIConditionBase condition;
  std::shared_ptr<AIBehaviorBase> nextBehavior;

  void RegistDoBehaviorDelegate(Action<const AIDataBase&> callback) { callback_ = std::move(callback); }
  template <class T>
  void DoBehavior(T value) const {
    if (condition.conditionHit(value) && data) callback_(*data);
  }

 private:
  Action<const AIDataBase&> callback_;
};

// With a fifth of its health left it uses its skill.
class AIBehaviorSkillMonster0 final : public AIBehaviorBase {
 public:
  AIBehaviorSkillMonster0();
};

// One behaviour of each class.
class AIManager {
 public:
  static void RegistAIBehavior(std::shared_ptr<AIBehaviorBase> behavior);  // a second one is refused
  template <class T>
  static std::shared_ptr<T> GetAIBehavior() {
    if (!Known(typeid(T).name())) RegistAIBehavior(std::make_shared<T>());
    return std::static_pointer_cast<T>(Known(typeid(T).name()));
  }

 private:
  static std::shared_ptr<AIBehaviorBase> Known(const std::string& type);
};

// ---- Tasks of behaviour trees. They go by the animation that is called like them.

enum class TaskStatus { Failure, Success, Running };

class AIAction final {
 public:
  std::string name;
  Handle<Animator> anim;
  TaskStatus OnUpdate() const;  // runs while it plays
};
class SeleCurAction final {
 public:
  std::string name;
  Handle<Animator> anim;
  TaskStatus OnUpdate() const;  // holds while it plays
};
