#pragma once
#include "engine/scene/Component.h"

class Input_Ctr;

// On a floor: tells the player's controller where it is clicked.
class Input_Floor final : public Component {
 public:
  Handle<SceneObject> mPlayer;

  void Start() override;
  void Fields(FieldList& f) override { f("mPlayer", mPlayer, Optional); }

 private:
  void Click();
  void DoubleClick();
  template <class Tell>
  void TellPlace(Tell tell);
};
