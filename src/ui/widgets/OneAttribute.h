#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Label;
class Sprite;

// An attribute with its value on a bar. What is gained or lost shows for two seconds before the value settles.
class OneAttribute final : public Component {
 public:
  Handle<Label> LbAttrTitle, LbAttrValue, LbAttrChange;
  Handle<Sprite> SpBackAttrBar, SpFrontAttrBar;
  Handle<SceneObject> EffAttrChange;
  float MaxValue = 0;  // where a call gives 0

  // An empty title leaves the old one.
  void SetAttrValue(int32 curValue, int32 nextLevelValue, const std::string& title, bool useFormula, float MaxValue);
  void SetAttrCount(int32 count, float MaxValue, const std::string& title = "");  // at once
  void SetAttrChange(int32 count, const std::string& title, float MaxValue);
  void PlayAttrChangeEff();
  void Fields(FieldList& f) override;

 private:
  void SetTitle(const std::string& title);
  Routine Change(int32 count, float max);
  Routine PlayEffect();
  int32 curValue = 0, newValue = 0;
  Handle<RoutineRun> effect_;
};
