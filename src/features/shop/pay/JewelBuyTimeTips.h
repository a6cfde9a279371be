#pragma once
#include "engine/scene/Component.h"

class Label;

// Asks whether soul jade is to be spent, and tells how often that is still possible.
class JewelBuyTimeTips final : public Component {
 public:
  using Answer = Action<Handle<SceneObject>>;  // with the button
  static void ShowBuyTimeTips(int32 cost, int32 leftTimes, Answer yes, Answer no);
  static void HideBuyTimeTips();
  void UpdateBuyTimeTips(int32 cost, int32 leftTimes, Answer yes, Answer no);

  Handle<Label> lbCost, lbLeftBuyTimes;
  Handle<SceneObject> btnSure, btnCancel;
  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  Answer mCallBackYes, mCallBackNo;
};
