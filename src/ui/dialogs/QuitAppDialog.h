#pragma once
#include <string>

#include "battle/flow/Pauses.h"
#include "engine/scene/Component.h"

class Button;
class Label;

// Asks before the game is left, above everything else. The game stands still meanwhile, unless others play on; a second
// question is dropped.
class QuitAppDialog final : public Component {
 public:
  static inline Handle<QuitAppDialog> Instance;
  void showDialogWithTwoBtn(const std::string& text, Action<> yes, Action<> no);
  void ShowDilaogWithSingleBtn(const std::string& text, Action<> yes);
  void CloseDialog();  // without a word

  Handle<SceneObject> dialogRoot;
  Handle<Button> btnRightYes, btnLeftNo, btnMiddleYes;
  Handle<Label> lbContent;
  void Awake() override;
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  bool Open(const std::string& text, bool isQuestion);
  void PauseSoon(bool withBattle);
  void Answer(const Action<>& callback);
  void OnYes() { Answer(yes_); }
  void OnNo() { Answer(no_); }
  Action<> yes_, no_;
  bool isShowing = false;
  Held<PauseBattleAlone> battle_;
  Held<StopTimeAlone> time_;
};
