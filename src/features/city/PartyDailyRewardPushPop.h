#pragma once
#include "features/city/MainCityPushPop.h"

class Label;
class Sprite;
class Widget;

// Tells of the guild's daily party, and leads there.
class PartyDailyRewardPushPop final : public MainCityPushPop {
 public:
  Handle<Label> lbTitleDes, lbGoLabel, lbGoDes;
  std::vector<Handle<Widget>> uiRepos;  // tied to the texts
  Handle<Sprite> spriteTitle;
  Handle<SceneObject> goSoulBallEffPoint;  // over the title

  void Awake() override;
  void Update() override;
  bool PopupAvailable() override;
  void onClickGo() override;
  void RefleshDisplay();
  static void SetStartEndTimeWithString(const std::string& start, const std::string& end);
  static bool IsDuringEventPeriod();
  static bool LeadOn();  // to where he was sent before the scene changed
  void Fields(FieldList& f) override;

 private:
  void ShowRewards();
  void LeadToParty();
  void LookForGuild();
  bool isAwake_ = false, isEffectSorted_ = false;
};
