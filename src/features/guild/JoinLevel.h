#pragma once
#include <optional>

#include "engine/scene/SceneObject.h"

class InputField;

// From which level on roles may join a guild, 1 to 60: typed, or moved by two buttons. Stands on its input field.
class JoinLevel final : public Component {
 public:
  static Handle<JoinLevel> On(Handle<InputField> input, Handle<SceneObject> add, Handle<SceneObject> subtract);
  void Show(int32 level);
  std::optional<int32> Shown() const;  // absent: what is typed is no number

 private:
  void OnTyped();
  void Step(int32 by);
  Handle<InputField> Input() const;
  int32 level_ = 1;
};
