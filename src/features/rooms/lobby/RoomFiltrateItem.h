#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

class Label;
class ScrollView;

// Something to filter a list by. It stands for a number, such as a difficulty or an instance.
class RoomFiltrateItem final : public Component {
 public:
  void Init(const std::string& context, int32 data, bool isSelect);  // keeps its callbacks
  void Init(const std::string& context, Action<int32> selectCallback, Action<int32> unSelectCallback, int32 data,
            bool isSelect);
  void SetDragScrollView(Handle<ScrollView> scrollView);  // dragging it scrolls that one

  Handle<Label> lbContext, lbSelectContext;  // while it is not selected, and while it is
  Handle<SceneObject> goSelect;
  bool isSelect = false;
  int32 data = 0;
  void Fields(FieldList& f) override;

 private:
  void OnClickSelect();
  void ShowSelect();
  Action<int32> selectCallback, unSelectCallback;
};
