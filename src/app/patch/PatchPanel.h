#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

class Button;
class Label;

// On the top of the patch screen: takes it away when start-up has finished.
class PatchPanel final : public Component {
 public:
  bool bLoadOK = false;
  void FadeOut() {
    bLoadOK = true;
    StartRoutine(Leave());
  }

 private:
  Routine Leave() {
    AWAIT(Seconds(1));
    DestroyNow(object);
  }
};

// Tells that a newer program is required. Whoever shows it fills in the texts.
class GoToShopTipPanel final : public Component {
 public:
  Handle<Label> lbTitle, lbDesc, lbSure, lbCancle;
  Handle<Button> btnSure, btnCancel;
  void Init(Action<Handle<SceneObject>> sure, Action<Handle<SceneObject>> cancel);
  void Fields(FieldList& f) override;
};
