#pragma once
#include <vector>

#include "engine/scene/SceneObject.h"
#include "ui/SmallWords.h"

namespace QevSDK {

// Panels of which the last opened is seen; the way back goes through the others.
struct PanelStack {
  std::vector<Handle<SceneObject>> panels;

  void Open(Handle<SceneObject> panel) {
    if (!panels.empty()) Show(panels.back(), false);
    panels.push_back(panel);
    Show(panel, true);
  }
  bool Back() {  // false when nothing is left
    if (panels.empty()) return false;
    Show(panels.back(), false);
    panels.pop_back();
    if (panels.empty()) return false;
    Show(panels.back(), true);
    return true;
  }
};

}  // namespace QevSDK
