#pragma once
#include <string>

#include "Forward.h"
#include "battle/flow/Pauses.h"
#include "ui/Screen.h"

class FightLevelTipsCon;

// Compares the hero with what the level asks for, and offers ways to get stronger.
class FightLevelTips final : public Screen<FightLevelTipsCon> {
 public:
  using Answer = Action<Handle<SceneObject>>;
  // Enters, but asks first where a hero of this strength strikes less or suffers more.
  static void EnterOrAsk(const std::string& level, int32 own, int32 battleLevel, Action<> enter);
  void OnLoadSuccess() override;
  void OnClose() override;
  // Before a level: asks whether he goes there all the same.
  void ShowBtnTips(const std::string& level, int32 battleLevel, Ptr<Data::BattleRating> rating, Answer yes, Answer no);
  void ShowNormalTips(const std::string& level, int32 battleLevel, Ptr<Data::BattleRating> rating);  // in a fight

 private:
  void InitLab(const std::string& level, int32 battleLevel, const Data::BattleRating& rating);
  void BindAnswer(Handle<Component> button, Answer answer);
  void CloseUi() { OnClose(); }
  void clickToJump(void (*open)());
  void onJumpClose();

  Held<PauseAlone> battle_;  // while he reads
};
