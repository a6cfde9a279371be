#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "lang/Boxed.h"

// A choice out of a list that opens on a click.
class PopupList final : public Component {
 public:
  std::vector<std::string> items;
  std::vector<Boxed> itemData;  // beside the items
  bool isOpen = false;
  Event<> onChange;

  void Clear();
  void AddItem(std::string text, Boxed data = {});
  const std::string& Value() const { return value_; }
  void SetValue(const std::string& text);
  Boxed Data() const;  // of the chosen item
  void Fields(FieldList& f) override { f("items", items, Optional)("value", value_, Optional); }

 private:
  std::string value_;
};
