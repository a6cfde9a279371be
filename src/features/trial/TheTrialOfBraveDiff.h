#pragma once
#include "engine/scene/SceneObject.h"

class Label;

// A difficulty of the trial, to choose.
class TheTrialOfBraveDiff final : public Component {
 public:
  Handle<SceneObject> goNormal, goSelect, goLock, spNew;
  Handle<Label> lbDiff, lbDiffSelect, lbDiffLock;
  int32 diff = 0;

  void UpdateBtn(int32 diff);  // and chooses it, if it can be chosen
  void UpdateBtn();
  void OnClickDiff();
  bool IsOpen() const;  // can be chosen
  static void SyncTTOBDiff();  // the host's choice, for the room
  void Fields(FieldList& f) override;
};
