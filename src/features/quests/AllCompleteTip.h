#pragma once
#include "ui/Holds.h"
#include "ui/UIControlBase.h"

class Button;
class Label;

// Congratulates a role that has come through the whole story.
class AllCompleteTip final : public UIControlBase {
 public:
  static inline bool isWait = false;  // the next one comes by itself: it can't be closed at once
  static inline Handle<AllCompleteTip> shown;
  Handle<Button> btnClose, btnQuest, btnQuickCOG;
  Handle<Label> lbPlayerName, lbRoleId;
  void Start() override;
  void OnEnable() override { StartRoutine(LetRead()); }
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  Routine LetRead();
  void Offer(bool isRead);
  void Close();
  void OnClickQuest();
  void OnClickQuickCOG();
  Held<HoldJoystick> joystick_;
};
