#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "lang/Pointers.h"

class GhostGodItemControl;

// A ghost god at its place on the disk: in the colour of its element, or dark if the role lacks it.
class GhostGodItem final : public Component {
 public:
  Handle<GhostGodItemControl> mControl;
  Shared<Proto::Com::GhoestGodBaseInfo> InstanceInfo;  // absent: the role lacks it
  Ptr<Data::GhostGodBase> TemplateInfo;

  void Refresh(Shared<Proto::Com::GhoestGodBaseInfo> data);
  void Refresh(Ptr<Data::GhostGodBase> data);
  void ShowSelectEff(bool show);  // dark ones have no light

 private:
  void Draw(Color icon, Color place, Color effect);
};
