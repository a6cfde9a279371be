#pragma once
#include "engine/scene/SceneObject.h"

class Button;

// Asks whether to try again or to give up. Whoever shows it waits for bContinue.
class LoadingTipBox final : public Component {
 public:
  Handle<Button> btnSure, btnCancel;
  bool bContinue = false;   // there is an answer
  bool bTryAgagin = false;  // it was yes

  void Init();  // shows it
  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void OnClickSure() { Answer(true); }
  void OnClickCancel() { Answer(false); }
  void Answer(bool again);
};
