#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/widgets/DragObject.h"

class InstanceEntranceScreen;

// A play mode in the list of the book.
class InstanceEntranceItem final : public Component {
 public:
  Handle<Label> lbTitle;
  Handle<DragObject> btnInstance, btnLock;
  Handle<Sprite> spBg, spLock, spSelect;
  Handle<PositionTween> tweenPos;
  Handle<Label> lbInActivity;  // it gives more today
  int32 index = 0;
  bool isLocked = false;  // its function isn't open yet
  Ptr<Data::SystemGuide> data;
  Handle<InstanceEntranceScreen> screen;

  static constexpr float kOut = -73;  // x of the chosen one
  void Init(Handle<InstanceEntranceScreen> book, int32 place, Ptr<Data::SystemGuide> row);
  void SelectInstanceMove(bool chosen);
  void CheckIsInActivityTime(int32 function);
  void Fields(FieldList& f) override;

 private:
  void OnClickInstance();
  void OnClickLock();
};
