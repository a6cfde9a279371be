#pragma once
#include "engine/ui/Widgets.h"

// One of the difficulties that the world can have.
class DifficultyItem final : public Component {
 public:
  Handle<Label> lbDiffName, lbDiffLevel, lbDiffTopLvArea;
  Handle<Sprite> spDiffIcon, spDiffBg;
  Handle<SceneObject> btnSelectDiff, goSelectEff;
  Handle<SceneObject> goCurModeSign;  // the role plays it now

  static int32 Present();  // who has never chosen plays the first
  void Init(int32 diffMode, Action<int32> clicked);
  void UpdateSelectedDiffmode(int32 curSelectMode);
  void UpdataDiffMode(int32 diffMode, bool force = false);
  int32 CurDiffmode() const { return curDiffmode; }
  void Fields(FieldList& f) override;

 private:
  void onClickSelectDiff();
  int32 curDiffmode = 0;
  Action<int32> onClickedDiffMode;
};
