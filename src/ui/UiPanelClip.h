#pragma once
#include "engine/scene/Component.h"

class Panel;
class ParticleSystem;

// Keeps the particles of an effect inside the clip region of a panel.
class UiPanelClip final : public Component {
 public:
  Handle<Panel> parentUIPanel;
  Handle<ParticleSystem> Psystem;
  float yOffset = 0;  // of the upper edge, in the world
  void OnStart() { NOT_SHOWN; }
};
