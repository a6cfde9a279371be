#pragma once
#include <string>
#include <vector>

#include "engine/ui/EventListener.h"
#include "lang/Boxed.h"

// A choice out of a list that a click opens.
class PopupList final : public Component, public PointerEvents {
 public:
  std::vector<std::string> items;
  std::vector<Boxed> itemData;  // beside the items
  Event<> onChange;
  static Handle<PopupList> open;  // the one whose list is open

  void Clear();
  void AddItem(std::string text, Boxed data = {});
  const std::string& Value() const { return value_; }
  void SetValue(const std::string& text);
  Boxed Data() const;  // of the chosen item

  void Open();
  void Close();
  void OnClick() override;
  void OnDisable() override { Close(); }
  void Fields(FieldList& f) override;

 private:
  void OnChoose(Handle<SceneObject> item);
  std::string value_;
  Handle<SceneObject> list_;
};
