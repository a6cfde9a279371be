/*
 * Declares a button for one difficulty, and the difficulty values, which run from 0 to 3 and are
 * cast directly to table ids and back.
 */
#pragma once
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"

enum class DifficultyType : int32 { OrdinaryMode, DifficultMode, NightmareMode, AbyssalMode };

// A difficulty in which a new archive can be begun.
class DifficultyModeItem final : public Component {
 public:
  Handle<Sprite> btnMode;
  Handle<SceneObject> goLocked;
  Handle<Label> lbCondition;  // that opens it

  void Init(DifficultyType type, const std::vector<int32>& passModelist, Action<DifficultyType> onModeClick);
  void Fields(FieldList& f) override { f("btnMode", btnMode)("goLocked", goLocked)("lbCondition", lbCondition); }

 private:
  void OnModeClicked();
  // Stays true until Init finds the condition met.
  bool isLocked = true;
  // Set by Init before the click is bound; the tip and the value given to the callback both come
  // from it.
  Ptr<Data::DifficultyMode> difficultyMode;
  Action<DifficultyType> onModeClick_;
};
