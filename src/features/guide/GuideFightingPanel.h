#pragma once
#include <set>
#include <string>

#include "Forward.h"
#include "battle/flow/Pauses.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class EntityPlayerMain;
class FightUICommonControl;
class GuideFightingControl;
class SkillUseCtrl;
enum class GuideFightEnum : int32;
enum class MsgConst : int32;
enum class MsgGuide : int32;
enum class UnitSkillSlotType : int32;

// Teaches one button of the combat panel after another, over the panel itself. A lesson is a row of the table, started
// by what monsters and the hero do: it slows the fight down and waits until the player has pressed a copy of the
// button.
class GuideFightingPanel final : public Screen<GuideFightingControl> {
 public:
  using Msg = const Message<MsgConst>&;

  void OnLoadSuccess() override;
  void OnClose() override;
  void EnableJoystick(bool) override {}  // it stays in use

  void AddListenerFight();                   // the final skill is taught as the battle begins
  void OnGuideFinish(bool showNextGuide);    // the present lesson is over
  void HasDone(GuideFightEnum done);         // with a key, say: what a lesson asks for ends it, too
  void HandleMsgFromRoleState(Msg message);  // a lesson by its kind
  Ptr<Data::FightGuide> CurGuideData() const { return curGuideData; }
  Handle<SceneObject> Taught() const { return curBtn; }  // the copy to press

  // ---- Stages of a longer tutorial, which the manager knows (GuideStages.cpp)
  void ChangeGuideStage(GuideFightEnum stage);
  void UpdateFightGuideStage();  // what the present stage begins with
  bool B_ShowBtn = true;         // the player sees the usual buttons
  void UpdateShowKillBtn(bool) {}

  void SetGuideTipInfo(GuideFightEnum stage);
  void SetGuideTipInfo(const std::string& text);
  void HideGuideTipInfo(float delay);  // s
  void HideGuideTipAction();
  Handle<SceneObject> AddButtonToGuide(Handle<SceneObject> button, Action<Handle<SceneObject>> pressed);
  void destroyGuideBtn();
  void showNormolBtn(bool show);

  // The player has done what a lesson may wait for.
  void OnMsg_MovePress();
  void OnMsg_MonsterBeHurt(Msg message);
  void OnMsg_JiaoHu();
  void OnMsg_Ride();
  void OnMsg_BianShen();
  void OnMsg_QTE();
  void OnMsg_DodgeAdd();
  void OnMsg_HeavyHitAdd();
  void OnMsg_BlockAdd();
  void OnMsg_GrabAdd();
  void OnMsg_HurtAdd();

  // A lesson puts a copy of the real button over everything; these hear it pressed.
  void OnJiaoHuPress(Handle<SceneObject> copy);
  void OnSeniorDodgePress(Handle<SceneObject> copy);
  void OnGhostPress(Handle<SceneObject> copy);
  void OnAutoFightGuidePress(Handle<SceneObject> copy);
  void OnBianShenGuidePress(Handle<SceneObject> copy) { OnAutoFightGuidePress(copy); }
  void OnPuGongPress(Handle<SceneObject> copy);
  void OnDodgePress(Handle<SceneObject> copy);
  void OnHeavyPress(Handle<SceneObject> copy);
  void OnBianShenPress(Handle<SceneObject> copy);
  void OnSwitchEquipPress_1002(Handle<SceneObject> copy);
  void OnLightComboPress(Handle<SceneObject> copy);
  void OnHeavyCombo2Press(Handle<SceneObject> copy);
  void OnGrabPress();
  void OnHurtPress();
  void OnBlockPress();

 private:
  static Handle<EntityPlayerMain> Hero();
  static SkillUseCtrl& Skills();
  static FightUICommonControl& Hud();

  void HandleMsgFromMonsterAction(Msg message);
  void HandleMsgFromMainRoleAction(Msg message);
  void HandleMsgGuideEvent(Msg message);
  void Schedule(Ptr<Data::FightGuide> row);
  void HandleMsgFromeScene(Msg message);
  void HandleMsgDoFinial();
  void GuideFight(Ptr<Data::FightGuide> row);
  void AddButtonToPanel(bool isEnforce, Handle<SceneObject> button, Action<> pressed, bool showLight = true);
  void EndLesson();
  Routine Follow(Handle<SceneObject> copy, Handle<SceneObject> button);
  static Routine ReduceTimeScaleByDuration(Handle<GuideFightingPanel> panel, float seconds);

  std::set<MsgGuide> guideDic;         // taught since the screen has opened
  bool rollsAway = false;              // since the first blow at him: he needn't be told any more
  Ptr<Data::FightGuide> curGuideData;  // the last lesson
  Handle<SceneObject> curBtn;
  Held<HoldJoystick> pointer_;  // time stands until that is clicked: the mouse is free for it
  bool waitEnd = false;         // slow, and soon to stand still
  bool doFinialListener = false;

  Held<StopTimeAlone> time_;
  void Freeze() { time_ = true; }
  void EndPress(Handle<SceneObject> copy);
  void HideInfo(float seconds);
  void ShowDone();
  void SlideOut();
  void HidePlate();
  void OnComboDone(Msg message);
  void OnSkillPress(UnitSkillSlotType slot);
  Routine AutoFightGuide(float delay);
  Routine Refund(UnitSkillSlotType slot);

  int32 CountDodge = -1, CountBlock = -1, CountGrab = -1, CountHurt = -1, CountHeavy = 0;
  Handle<SceneObject> tmpGuideBtn;
};
