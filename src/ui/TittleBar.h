#pragma once
#include "engine/scene/Component.h"
#include "lang/Action.h"

class Label;

// The bar with title and back button that screens share.
class TittleBar final : public Component {
 public:
  static void ShowTittle(Action<> onBack, const std::string& title);

  Handle<SceneObject> btnBack;
  Handle<Label> lbTitle;
  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void OnClickBack();
  static inline Handle<TittleBar> instance_;
  std::vector<std::pair<Action<>, std::string>> shown_;
};
