/*
 * Declares the pieces of two kinds of list entry for the endless cloister: a mystery room, and a
 * block of floors with a progress slider. Each kind splits into a Component with the behaviour and
 * a UIControlBase with the widgets. Fields pairs the widgets with name strings. An entry does not
 * look for its screen: SetParent or UpdateItem hands it over, so that call has to come before
 * anything that uses the screen.
 */
#pragma once
#include <string>

#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A forward declaration is enough, since the entries keep and pass only handles to the screen.
class EndlessCloisterScreen;

class EndlessCloisterRoomControl final : public UIControlBase {
 public:
  Handle<Label> lbl_OwnerName, lbl_OwnerLevel;
  Handle<Sprite> sp_OwnerHead;
  Handle<Label> lbl_RoomName, lbl_RoomCondition, lbl_Record, lbl_RecordOwner;
  Handle<Label> lbl_RecordLab, lbl_RecordOwnerLab, lbl_RewardLab;
  Handle<Sprite> sp_reward;  // above its icons
  Handle<Label> lbl_occupy;
  Handle<Button> btn_occupy;
  // The base class lists its own fields first. The strings are keys apart from the member names,
  // so renaming a member must not change its string.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbl_OwnerName", lbl_OwnerName)("lbl_OwnerLevel", lbl_OwnerLevel)("sp_OwnerHead", sp_OwnerHead);
    f("lbl_RoomName", lbl_RoomName)("lbl_RoomCondition", lbl_RoomCondition)("lbl_Record", lbl_Record);
    f("lbl_RecordOwner", lbl_RecordOwner)("lbl_RecordLab", lbl_RecordLab, Optional);
    f("lbl_RecordOwnerLab", lbl_RecordOwnerLab, Optional)("lbl_RewardLab", lbl_RewardLab, Optional);
    f("sp_reward", sp_reward)("lbl_occupy", lbl_occupy, Optional)("btn_occupy", btn_occupy);
  }
};

// A mystery room of the tower of skills: who holds it, and who was fastest against him.
class EndlessCloisterRoom final : public Component {
 public:
  void SetParent(Handle<EndlessCloisterScreen> parent) { parentScreen = parent; }
  void BindRoom(int32 floor);
  void SetRoomOwner(const std::string& level, const std::string& name, const std::string& icon);
  // The time is in whole seconds, unlike the records of ordinary floors, which are kept in
  // milliseconds.
  void SetRoomRecord(const std::string& player, int32 seconds);
  void OnClickOccupy();
  void Start() override;

 private:
  Handle<EndlessCloisterRoomControl> Control();
  int32 floorNo = 0;
  Handle<EndlessCloisterRoomControl> mControls;
  Handle<EndlessCloisterScreen> parentScreen;
};

class EndlessCloisterQuickControl final : public UIControlBase {
 public:
  Handle<Slider> SliderProgress;
  Handle<SceneObject> BgSliderProgress, btn_disable, btn_able;  // the first floor is locked, or open
  Handle<Label> floor;
  Handle<SceneObject> btn_special, btn_disspecial;  // of the last entry
  Handle<Label> floor2;
  Handle<SceneObject> CenterTips;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("SliderProgress", SliderProgress)("BgSliderProgress", BgSliderProgress, Optional)("btn_disable", btn_disable);
    f("btn_able", btn_able)("floor", floor)("btn_special", btn_special)("btn_disspecial", btn_disspecial);
    f("floor2", floor2)("CenterTips", CenterTips);
  }
};

// Twenty floors as one entry.
class EndlessCloisterQuick final : public Component {
 public:
  Handle<EndlessCloisterQuickControl> mControl;
  void UpdateItem(int32 startfloor, int32 currProgress, Handle<EndlessCloisterScreen> endObject, bool isFinal);
  void OnAble();
  // The last entry's button does the same as the others, so a change to OnAble reaches both.
  void OnFinal() { OnAble(); }
  void Fields(FieldList& f) override { f("mControl", mControl); }

 private:
  int32 startFloor = 0;
  Handle<EndlessCloisterScreen> EndlessObject;
};

// A player as these entries show him.
class EndlessCloisterPlayerProfile final : public Component {
 public:
  // The level is text here, just as SetRoomOwner takes it.
  std::string headIcon, level, name;
  void Fields(FieldList& f) override {
    f("headIcon", headIcon, Optional)("level", level, Optional)("name", name, Optional);
  }
};
