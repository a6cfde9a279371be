#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"

// Leads new players through the game, step by step.
class GuideMgr final : public Component {
 public:
  static inline Handle<GuideMgr> Instance;
  static bool BNotInGuide() { return !Instance || !Instance->GetCurrentGuideData(); }  // no step is shown

  Ptr<Data::Guide> GetCurrentGuideData() const { return current_; }
  void ClearGuide() { NOT_SHOWN; }  // hides all that the step shows
  static void EnableGuide(bool enable) { NOT_SHOWN; }
  static bool CheckIsGuideBtn(Handle<SceneObject> button) { NOT_BUILT; }  // the step's own copy of a button
  static void CheckSpecialGuide() { NOT_SHOWN; }  // those of roles that are already further

 private:
  Ptr<Data::Guide> current_;  // the step's row
};
