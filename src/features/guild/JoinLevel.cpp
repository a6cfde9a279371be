/*
 * Keeps a level between kLowest and kHighest in step with an input field. Typing goes through
 * OnTyped, the buttons through Step, and level_ holds the last valid number.
 */
#include "features/guild/JoinLevel.h"

#include "core/ExUIEvent.h"
#include "ui/SmallWords.h"
#include "ui/widgets/CountField.h"

static constexpr int32 kLowest = 1, kHighest = 60;

Handle<JoinLevel> JoinLevel::On(Handle<InputField> input, Handle<SceneObject> add, Handle<SceneObject> subtract) {
  auto level = input->object->GetOrAdd<JoinLevel>();
  auto step = [&](int32 by) {
    return Action<Handle<SceneObject>>(level, [level = level.Get(), by] { level->Step(by); });
  };
  BindClick(add, step(1));
  BindClick(subtract, step(-1));
  input->onChange.Set(::On<&JoinLevel::OnTyped>(level.Get()));
  return level;
}

Handle<InputField> JoinLevel::Input() const { return Get<InputField>(); }
std::optional<int32> JoinLevel::Shown() const { return ParseNumber<int32>(Input()->Value()); }

void JoinLevel::Show(int32 level) {
  level_ = level;
  Input()->SetValue(std::to_string(level));
}

void JoinLevel::OnTyped() {
  KeepCount(*Input(), kHighest);
  const auto typed = Shown();
  // An empty field may stay while typing; the buttons go on from the last level_.
  if (!typed) return;
  level_ = std::max(*typed, kLowest);
  // Typing 0 puts 1 into the field.
  if (level_ != *typed) Show(level_);
}

void JoinLevel::Step(int32 by) {
  // At 60 a further step up does nothing, not even click.
  if (level_ + by < kLowest || level_ + by > kHighest) return;
  Click();
  Show(level_ + by);
}
