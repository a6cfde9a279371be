#pragma once
#include <string>

#include "engine/scene/Component.h"

class Button;
class Label;
class SceneObject;
class Sprite;

// A member in the ranking of damage, with a bar for his share of the whole.
class InstanceBattlePlayerInfoItem final : public Component {
 public:
  void Init(uint64 uid, const std::string& name, const std::string& lv, int32 damage, int32 totalDamage);
  void PlayDamageAnim();  // from empty

  Handle<Label> lbPlayerName, lbPlayerLv, lbDamageVal;
  Handle<Sprite> spDamageProgress, addFriendTips;  // the second: has been asked
  Handle<SceneObject> progressLight;               // at the bar's end
  Handle<Button> btnAddFriend;
  void Fields(FieldList& f) override;

 private:
  void ShowProgress(float share);
  Routine PlayDamageProgress();
  void OnClickAddFriend();
  uint64 userId = 0;
  float totalProgressVal = 0;
  Handle<RoutineRun> animation_;
};
