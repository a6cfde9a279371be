#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

// A soul core as a large card.
class DrawResCard final : public Component {
 public:
  // A tap opens the core alone; the panels are hidden meanwhile.
  void Init(Ptr<Data::Soulcore> core, int32 starLv, bool showTitleBar, const std::vector<Handle<SceneObject>>& panels) {
    NOT_SHOWN;
  }
  void StartAni() { NOT_SHOWN; }  // turns it over
  void SetImageGray(bool setGray) { NOT_SHOWN; }
  void CanFetter(bool flag) { NOT_SHOWN; }
  void RefreshImage() { NOT_SHOWN; }
};
