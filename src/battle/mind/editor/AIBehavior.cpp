/*
 * Tests values against conditions, keeps one behaviour per class and answers tasks of behaviour
 * trees from the animation now playing. DoBehavior asks conditionHit and, on a hit, passes its
 * data to the callback. GetAIBehavior registers a missing behaviour in the table here before it
 * returns it.
 */
#include "battle/mind/editor/AIBehavior.h"

#include "engine/animation/Animator.h"
#include "lang/Map.h"

template <class T>
bool AIConditionBase::Compare(T value, T stored) const {
  switch (eModifier) {
    case EModify::none: return true;
    case EModify::bigger: return value > stored;
    case EModify::smaller: return value < stored;
    case EModify::notsmaller: return value >= stored;
    case EModify::notbigger: return value <= stored;
    case EModify::equal: return value == stored;
    case EModify::notequal: return value != stored;
  }
  return false;
}
bool AIConditionBase::conditionHit(int32 value) const { return Compare(value, intValue); }
// Both sides must be floats: as a double, 0.2f is slightly above 0.2 and would miss a "notbigger"
// 0.2.
bool AIConditionBase::conditionHit(float value) const { return Compare(value, static_cast<float>(floatValue)); }
bool AIConditionBase::conditionHit(bool value) const {
  // Unlike with numbers, "none" is no hit here.
  return (eModifier == EModify::equal && value == boolValue) || (eModifier == EModify::notequal && value != boolValue);
}

AIBehaviorSkillMonster0::AIBehaviorSkillMonster0() {
  condition.eModifier = AIConditionBase::EModify::notbigger;
  condition.floatValue = 0.2;
  data = std::make_shared<AIDataSkill>();
  data->intValue = 10001;
}

static Map<std::string, std::shared_ptr<AIBehaviorBase>> behaviors;

void AIManager::RegistAIBehavior(std::shared_ptr<AIBehaviorBase> behavior) {
  const AIBehaviorBase& kind = *behavior;
  // Taken through a reference to the object, this is the name of its actual class, the same key
  // that GetAIBehavior looks up.
  const std::string type = typeid(kind).name();
  if (!behaviors.Add(type, std::move(behavior))) Give("there is one of these behaviours already");
}
std::shared_ptr<AIBehaviorBase> AIManager::Known(const std::string& type) { return behaviors.Or(type); }

TaskStatus AIAction::OnUpdate() const {
  if (!anim) return TaskStatus::Failure;
  return anim->Current().IsName(name) ? TaskStatus::Running : TaskStatus::Success;
}
TaskStatus SeleCurAction::OnUpdate() const {
  return anim && anim->Current().IsName(name) ? TaskStatus::Success : TaskStatus::Failure;
}
