#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

// A bond of the soul cores on skills. Those with a skill can be pulled onto each other: they are offered in this order
// in a fight.
class YokeItem final : public DragDropItem {
 public:
  bool isActivity = false;  // it has a skill
  void Init(int32 index);   // in the role's list
  Ptr<Data::Yoke> Yoke() const;
  void SetLineActivity(bool show);  // towards the next one
  static int32 GetYokeLevel(const Data::Yoke& row);  // 1 to 3

  void Fields(FieldList& f) override;

 private:
  void SetIcon();
  void SetEff();
  void OnDragDropMove(Vector2 delta) override;
  void OnDragDropRelease(Handle<SceneObject> surface) override;

  Handle<Sprite> sprIcon, sprBg, line, blackLine, levelLine;
  Vector2 moveRatio{1, 1};
  int32 index_ = 0, level_ = 0;
  Handle<SceneObject> effects_[2];  // of the highest level: without and with a skill
  bool isLoading_[2] = {};
};
