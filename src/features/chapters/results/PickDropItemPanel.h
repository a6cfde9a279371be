#pragma once
#include <deque>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/DropItemInfo.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class Drop;
class InstanceResultScreen;

// A banner that tells what was picked.
class PickItemInfo final : public DropItemBase {
 public:
  Handle<Sprite> qualityGem;
  using DropItemBase::InitItem;
  void InitItem(int32 quality, const std::string& name, int32 num) override;
  void Fields(FieldList& f) override {
    DropItemBase::Fields(f);
    f("qualityGem", qualityGem);
  }
};

class PickDropItemControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnPickAllItem, pickAllEff, btnPickOneItem, pickItemGrid, label, upObj, timeSlider, downObj;
  Handle<PickItemInfo> pickItemPrefab;
  Handle<Label> lbLevelTitle, playerLevel, playerExp, levelEXP, countDownTime;
  Handle<Sprite> expSlider, KeyBoard;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnPickAllItem", btnPickAllItem)("pickAllEff", pickAllEff)("btnPickOneItem", btnPickOneItem);
    f("pickItemGrid", pickItemGrid)("label", label)("upObj", upObj)("timeSlider", timeSlider)("downObj", downObj);
    f("pickItemPrefab", pickItemPrefab)("lbLevelTitle", lbLevelTitle)("playerLevel", playerLevel);
    f("playerExp", playerExp)("levelEXP", levelEXP)("countDownTime", countDownTime)("expSlider", expSlider);
    f("KeyBoard", KeyBoard);
  }
};

// The drops of a level, for the player to pick: open throughout the fight. After a victory whatever still lies there is
// picked by itself, and the result goes on behind the last banner.
class PickDropItemPanel final : public Screen<PickDropItemControl> {
 public:
  bool isGetDis = false;  // drops have come: those near the hero are looked for

  void Show(Shared<Proto::CS::InstanceLeaveRes> reply);  // the level is won
  void PickAllItem();
  void ShowPickAllBtn(bool show);
  void HideEff(bool show);
  void TTOBShowDropPick(Action<> callBack);  // of a trial: for some seconds
  void TTOBPickItem(Handle<Drop> drop);

  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}  // the fight goes on

 private:
  struct Banner;

  void ShowKeyTip();
  Routine CountDown();
  Routine PickAll();
  Routine TrialWindow(Action<> callBack);
  void ShowTime();
  void ShowExperience(int32 won);
  void Lift(float height);
  void AddBanner(const Banner& banner);
  Routine HideBanner(Handle<PickItemInfo> banner);
  void Finish();

  std::deque<Handle<PickItemInfo>> banners_;
  Handle<InstanceResultScreen> resultScreen_;
  float endTime_ = 10;  // s until it closes by itself
  float lifted_ = 0;    // the column of banners
};
