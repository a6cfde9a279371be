#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

// Adds a second effect, which rides along for a while and then stays behind.
class EffectInstert final : public Component {
 public:
  Handle<SceneObject> TempEff;           // is copied once
  Handle<SceneObject> localposition;     // where it comes; absent: here
  std::vector<std::string> HideStrings;  // parts there that it hides
  float Length = 1, TimeScale = 1;       // of the trails that are there
  float DelayTime = 1, DestroyTime = 1;  // s until it stays behind, and until it is hidden

  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  void Insert();
  Handle<SceneObject> clone_;
};
