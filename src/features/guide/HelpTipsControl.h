#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"

class Label;
class Sprite;

// Tips of the table behind a button each: a picture and a text.
class HelpTipsControl final : public Component {
 public:
  Handle<Sprite> item_picture;
  Handle<Label> item_info;
  Handle<SceneObject> grid;
  Handle<SceneObject> buttonModel;  // to copy from: a toggle with a "Label"

  void Awake() override;
  void ChangeTip(Handle<Label> label);  // of the button that has just changed
  void Fields(FieldList& f) override;

 private:
  Map<std::string, Ptr<Data::HelpTips>> tipList;  // by the names of their buttons
};
