#pragma once
#include "engine/ui/Widgets.h"

// Shows how full something is: an animation that stands at its share, and two effects once it is full. Each is loaded
// at its first use.
class HandbookProgress final : public Component {
 public:
  struct Look {
    std::string effect, clip;  // "<effect>_eff", "<effect>_full_eff", "<effect>_brust_eff"
    int32 sortingOrder = 0;    // of its particles; 0 keeps theirs
    bool sounds = false;
  };
  void SetEffect(const Look& look, float progress);
  void SoundIfFull() const;

 private:
  struct Effect {
    Handle<SceneObject> object;
    bool isLoading = false;
  };
  void Load(Effect HandbookProgress::*which, const char* name);
  void Switch(Effect HandbookProgress::*which, const char* name, bool on);
  void Refresh();
  Look look_;
  float progress_ = 0;
  Effect effectProgress, fullEffect, brustEffect;
};

// The way to a page, with how much of it is there.
class HandbookHomeItem final : public Component {
 public:
  void Resresh(int32 progress, int32 max, Action<Handle<SceneObject>> click);
  void RefreshRedPoint(bool showRedPoint);
  void Fields(FieldList& f) override { f("lbProgress", lbProgress)("isL", isL, Optional)("redPoint", redPoint); }

 private:
  Handle<Label> lbProgress;
  bool isL = false;  // it stands on the left
  Handle<SceneObject> redPoint;
};
