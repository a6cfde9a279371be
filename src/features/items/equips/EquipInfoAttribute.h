#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

// An attribute with a bar for how much that is.
class EquipInfoAttribute : public Component {
 public:
  void UpdateAttribute(int32 type, int32 score);                 // as tables have it
  void UpdateAttribute(const Proto::Com::EquipAttr& equipAttr);  // as a piece has it
  // What a piece can have, from the least to the greatest.
  void UpdateAttribute(int32 type, int32 score, int32 random, int32 exlv, int32 diffMode);
  void Fields(FieldList& f) override;

 protected:
  Handle<Label> lbAttributeType, lbAttributeValue;
  Handle<Sprite> spAttribute, spAttributeBar;

 private:
  void Write(int32 type, int32 value, const std::string& text);
};
