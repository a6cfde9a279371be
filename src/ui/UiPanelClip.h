#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Panel;
class ParticleSystem;

// Keeps the particles of an effect inside the clip region of a panel.
class UiPanelClip final : public Component {
 public:
  Handle<Panel> parentUIPanel;
  Handle<ParticleSystem> Psystem;  // none: the one on its object
  float yOffset = 0;
  void OnStart();  // once both are set; after that it looks after itself
  void Update() override;

 private:
  Vector3 panelPlace_, effectPlace_;
};
