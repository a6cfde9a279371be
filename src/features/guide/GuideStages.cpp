/*
 * Runs the combat tutorial as a chain of stages. Entering a stage shows its text, and where needed
 * freezes the fight and puts a copy of a button above a mask. Pressing the copy removes it and
 * performs the action itself; messages from the fight report progress and lead to further stages.
 * The current stage lives in `GuideFightingManager`, so it has to be set there before the display
 * is updated.
 */
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_ghost_god.pb.h"
#include "core/MsgConst.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/physics/Collider.h"
#include "features/guide/GuideFightingControl.h"
#include "features/guide/GuideFightingManager.h"
#include "features/guide/GuideFightingPanel.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/DailyTaskManager.h"
#include "net/NetDataMgr.h"
#include "player/ComboController.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/input/InputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

using enum GuideFightEnum;
using enum MsgConst;
using Bus = MessageDispatcher<MsgConst>;
using Panel_ = GuideFightingPanel;

namespace {

constexpr int32 kCombo1 = 11, kCombo2 = 12;  // light, heavy; light, light, heavy

// Attacks that lead from one stage to the next.
struct ComboStep {
  GuideFightEnum stage;
  MsgConst done;
  GuideFightEnum next;
};
// Read in two directions: entering a stage looks up the message to listen for, and the arriving
// message looks up the next stage. A message may therefore stand in one row only, as the first
// match wins.
constexpr ComboStep kComboSteps[] = {
    {Stage_Combo1Step1, Msg_FightGuideCombo1Step1Done, Stage_Combo1Step2},
    {Stage_Combo1Step2, Msg_FightGuideCombo1Step2Done, Stage_Fighting},
    {Stage_Combo2Step1, Msg_FightGuideCombo2Step1Done, Stage_Combo2Step2},
    {Stage_Combo2Step2, Msg_FightGuideCombo2Step2Done, Stage_Combo2Step3},
    {Stage_Combo2Step3, Msg_FightGuideCombo2Step3Done, Stage_Fighting},
    {Stage_Combo2Step1_1002, Msg_FightGuideCombo2Step1Done_1002, Stage_Combo2Step2_1002},
    {Stage_Combo2Step2_1002, Msg_FightGuideCombo2Step2Done_1002, Stage_Combo2Step3_1002},
    {Stage_Combo2Step3_1002, Msg_FightGuideCombo2Step3Done_1002, Stage_Fighting},
};

// This job has its own buttons and combo stages, and its own stamp on the text plate.
bool IsRole2() { return Store()->RoleJob() == 1002; }

}  // namespace

void Panel_::ChangeGuideStage(GuideFightEnum stage) {
  GuideFightingManager::Instance()->NowStage = stage;
  UpdateFightGuideStage();
}

// Sets up what the current stage needs. Stages without a case, such as `Stage_Fighting`, which
// ends the combos, change nothing on screen.
void Panel_::UpdateFightGuideStage() {
  const auto stage = GuideFightingManager::Instance()->NowStage;
  // Subscribed before the combo is set up below, so that its message can't arrive unheard.
  for (auto& step : kComboSteps)
    if (step.stage == stage) Bus::AddListener(step.done, On<&Panel_::OnComboDone>(this));
  auto& combos = Hero()->fsmMotion->comboController;
  // The hero is forced to idle first, so the combo is added from a known motion and not in the
  // middle of another attack.
  auto startCombo = [&](int32 combo) {
    Hero()->ForceChangeMotionState(MotionState::IDLE, {false});
    combos.AddCombo(*Hero(), combo, ComboTriggerType::HAttack);
  };
  auto tip = [&](GuideFightEnum text) { SetGuideTipInfo(text); };
  switch (stage) {
    case Stage_Move:
      tip(stage);
      Show(control->GuideLeftGroup, true);
      // The input check and the listener belong together; `OnMsg_MovePress` takes both away again.
      InputManager::Instance()->AddFightGuideMoveCheck();
      Bus::AddListener(Msg_FightGuideMoved, On<&Panel_::OnMsg_MovePress>(this));
      return;
    case Stage_PuGong:
    case Stage_Dodge:
    case Stage_Heavy:  // the hero's power is always full
    case Stage_Combo1Step2:
    case Stage_Combo2Step2:
    case Stage_Combo2Step3: tip(stage); return Freeze();
    case Stage_Normal:
      Show(control->GuideLight, false);
      // Invoked instead of called, so that a text set before it runs can still cancel it and stay
      // visible.
      control->Invoke(On<&Panel_::SlideOut>(this), 0);
      return;
    case Stage_JiaoHu:
      AddButtonToGuide(Hud().QTEBtn, On<&Panel_::OnJiaoHuPress>(this));
      tip(stage);
      return Freeze();
    case Stage_SeniorDodge:
      // The flag is set for both roles, but only the second gets a button to press here; the other
      // sees the text alone.
      GuideFightingManager::Instance()->IsCanSeniorDodge = true;
      if (IsRole2()) AddButtonToGuide(Hud().FemaleskillBtn.at(3)->object, On<&Panel_::OnSeniorDodgePress>(this));
      tip(stage);
      return Freeze();
    case Stage_Trap:
    case Stage_Ride:
    case Stage_QTE: return tip(stage);
    case Stage_SkillGrab:
    case Stage_SkillHurt:
    case Stage_Block:
      tip(stage);
      showNormolBtn(false);
      return Freeze();
    // Nothing is shown yet. The button appears once a monster has lost enough health.
    case Stage_Ghost: return Bus::AddListener(Msg_MonsterBeHurt, On<&Panel_::OnMsg_MonsterBeHurt>(this));
    case Stage_AutoFight: StartRoutine(AutoFightGuide(2)); return;
    case Stage_Combo1Step1:
    case Stage_Combo2Step1:
      startCombo(stage == Stage_Combo1Step1 ? kCombo1 : kCombo2);
      tip(stage);
      return Freeze();
    case Stage_Combo2Step1_1002:
      startCombo(kCombo2);
      // The three steps of this combo use attack buttons 0, 0 and 1, matching light, light, heavy.
      AddButtonToGuide(Hud().FemaleAttackBtn.at(0)->object, On<&Panel_::OnLightComboPress>(this));
      tip(Stage_Combo2Step2_1002);
      return Freeze();
    case Stage_Combo2Step2_1002:
      AddButtonToGuide(Hud().FemaleAttackBtn.at(0)->object, On<&Panel_::OnLightComboPress>(this));
      tip(Stage_Combo2Step2);
      return Freeze();
    case Stage_Combo2Step3_1002:
      AddButtonToGuide(Hud().FemaleAttackBtn.at(1)->object, On<&Panel_::OnHeavyCombo2Press>(this));
      tip(Stage_Combo2Step3);
      return Freeze();
    default: return;
  }
}

// ---- The plate with the stage's text

void Panel_::SetGuideTipInfo(GuideFightEnum stage) { SetGuideTipInfo(GetUIText(NameOf(stage) + "_Desc")); }
void Panel_::SetGuideTipInfo(const std::string& text) {
  auto plate = control->GuideInfoLb->object->Parent();
  // `SlideOut` leaves a `HidePlate` pending for 0.8 s. If a new text came after 0.5 s, that call
  // would hide it 0.3 s later, so both are dropped first.
  control->CancelInvoke(On<&Panel_::SlideOut>(this));  // as the text before this one would have
  control->CancelInvoke(On<&Panel_::HidePlate>(this));
  control->GuideInfoLb->SetText(text);
  control->GuideStamp->spriteName = IsRole2() ? "JX_role_1002" : "JX_role";
  Show(control->GuideStamp, true);
  Show(plate, true);
  if (auto slide = plate->Get<PositionTween>()) {
    // The last hide may have played the slide in reverse, so its direction is turned before it is
    // rewound.
    slide->PlayForward();
    slide->ResetToBeginning();
  }
}
void Panel_::HideGuideTipInfo(float delay) {
  auto plate = control->GuideInfoLb->object->Parent();
  if (auto slide = plate->Get<PositionTween>()) slide->PlayReverse();
  // With no delay the plate vanishes at once; otherwise it stays visible long enough for the slide
  // to play back.
  if (delay == 0) return HidePlate();
  control->Invoke(On<&Panel_::HidePlate>(this), delay);
}
void Panel_::HidePlate() {
  Show(control->GuideStamp, false);
  Show(control->GuideInfoLb->object->Parent(), false);
}
// Takes no argument, so it can be both invoked later and cancelled by its name.
void Panel_::SlideOut() { HideGuideTipInfo(0.8f); }
// Leaves the light and the copied button alone: `EndPress` destroys the copy, and the handlers
// decide about the light.
void Panel_::HideGuideTipAction() {
  Show(control->GuideMask, false);
  Show(control->GuideRightGroup, false);
}
// The text is found by the name of the current stage, so this must run before the stage changes.
void Panel_::ShowDone() { SetGuideTipInfo(GetUIText(NameOf(GuideFightingManager::Instance()->NowStage) + "_Done")); }
// Hides nothing by itself; the listeners of the message get the seconds to wait.
void Panel_::HideInfo(float seconds) { Bus::SendMessage(Msg_FightGuideHideInfo, seconds); }

// ---- Buttons to press

void Panel_::showNormolBtn(bool show) {
  B_ShowBtn = show;
  Show(control->SkillMask, !show);
}

void Panel_::destroyGuideBtn() {
  // The member is emptied before the object is destroyed, so calling this again does nothing.
  if (auto old = std::exchange(tmpGuideBtn, nullptr)) Destroy(old);
}

// Puts a copy of the button above the mask while the original stays beneath it. There is one copy
// at a time, so an earlier one is removed first.
Handle<SceneObject> Panel_::AddButtonToGuide(Handle<SceneObject> button, Action<Handle<SceneObject>> pressed) {
  destroyGuideBtn();
  auto copy = tmpGuideBtn = AddChild(control->GuideObject, button);
  // The copy has a new parent, so it takes over the world position; the original's local one would
  // put it elsewhere.
  copy->SetPosition(button->Position());
  Show(control->GuideMask, true);
  // The original may be switched off for touches at this moment, yet its copy has to be pressable.
  if (auto box = copy->Get<BoxCollider>()) box->SetEnabled(true);
  constexpr float kUsualWidth = 72;
  auto sprite = copy->Get<Sprite>();
  // A button 144 wide gives size 2, so the marks double. The hand is scaled by 0.5 against that
  // and keeps its own size. Without a sprite the size is 1.
  const float size = sprite ? static_cast<float>(sprite->Width()) / kUsualWidth : 1;
  for (auto& mark : {control->GuideRightGroup, control->GuideLight}) {
    // Taking over the local position fits as long as the marks hang in the same space as the copy.
    mark->localPosition = copy->localPosition;
    mark->localScale = Vector3::one * size;
  }
  control->GuideHand->localScale = Vector3::one * (1 / size);
  Show(control->GuideRightGroup, true);
  // `pressed` is captured by value because it is called long after this method has returned. It
  // runs on the way down, not again on release.
  BindPress(copy, [pressed](Handle<SceneObject> object, bool isDown) {
    if (isDown) pressed(object);
  });
  return copy;
}

// Shared end of a press on a copy. The object is destroyed here, so the handlers don't touch it
// afterwards.
void Panel_::EndPress(Handle<SceneObject> copy) {
  HideGuideTipAction();
  if (copy) Destroy(copy);
  time_ = false;
}

void Panel_::OnJiaoHuPress(Handle<SceneObject> copy) {
  Bus::SendMessage(Msg_StartInterac, 0);
  EndPress(copy);
  // The normal stage puts out the light and slides the text away. The listener is removed next, so
  // this lesson isn't started again by the same message.
  ChangeGuideStage(Stage_Normal);
  Bus::RemoveListener(Msg_FightGuideJiaoHu, On<&Panel_::OnMsg_JiaoHu>(this));
}
void Panel_::OnSeniorDodgePress(Handle<SceneObject> copy) {
  EndPress(copy);
  // The press landed on the copy and not on the real button, so the dodge has to be played from
  // here.
  Skills().PlayDodge();
  Hero()->SendEvent(StateEventType::FSM_EVENT_SENIOR_DODGE);
  ShowDone();
  HideInfo(2);
  // The daily task counts just in general instances, while the cumulative one counts wherever this
  // lesson takes place.
  if (DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_General)
    DailyTaskManager::Instance()->Record(DailyTaskType::SENIOR_DODGE, 1, false);
  AddupTaskManager::Instance()->Record(AddupTaskType::SENIOR_DODGE, 1);
}
// Serves the first two steps of the second role's combo. It doesn't change the stage; that waits
// for the combo's own message in `OnComboDone`.
void Panel_::OnLightComboPress(Handle<SceneObject> copy) {
  EndPress(copy);
  Skills().PlayLightAttack();
  Show(control->GuideLight, false);
  SlideOut();
}
void Panel_::OnHeavyCombo2Press(Handle<SceneObject> copy) {
  EndPress(copy);
  // The last hit is played through the combo controller under the combo's number, unlike the light
  // ones, which go through the usual attack.
  Hero()->fsmMotion->comboController.PlayGuideCombo(kCombo2, ComboTriggerType::HAttack);
  Show(control->GuideLight, false);
  SlideOut();
}
void Panel_::OnGhostPress(Handle<SceneObject> copy) {
  EndPress(copy);
  Skills().PlayGhostGodSkill(Proto::Com::GGQ_PosOne);
  HideInfo(1);
}
void Panel_::OnAutoFightGuidePress(Handle<SceneObject> copy) {
  EndPress(copy);
  // Passes the press on to the real button's handler, so the mode is switched the same way as
  // outside the tutorial.
  GameUIRoots::Get<FightUICommonPanel>()->ClickAutoFightButton();
  HideInfo(0);
  SlideOut();
}
void Panel_::OnPuGongPress(Handle<SceneObject> copy) {
  EndPress(copy);
  Show(control->GuideLight, true);
  HideInfo(0);
}
void Panel_::OnDodgePress(Handle<SceneObject> copy) {
  EndPress(copy);
  Skills().PlayDodge();
  ShowDone();
  HideInfo(2);
}
void Panel_::OnHeavyPress(Handle<SceneObject> copy) {
  EndPress(copy);
  Show(control->GuideLight, true);
  Skills().PlayHeavyAttack();
  HideInfo(0);
}
void Panel_::OnBianShenPress(Handle<SceneObject> copy) {
  EndPress(copy);
  Bus::SendMessage(Msg_StartBS, 0, Hero());
  ShowDone();
  HideInfo(2);
}
void Panel_::OnSwitchEquipPress_1002(Handle<SceneObject> copy) {
  EndPress(copy);
  Hero()->SendEvent(StateEventType::STATE_EVENT_FEMALE_SWTICH_WEAPON_BUTTON__PRESS, {0});
  ShowDone();
  HideInfo(2);
}

// These skills cost nothing while they are learnt.
void Panel_::OnGrabPress() { OnSkillPress(UnitSkillSlotType::Grab_slot); }
void Panel_::OnHurtPress() { OnSkillPress(UnitSkillSlotType::Hurt_slot); }
void Panel_::OnBlockPress() { OnSkillPress(UnitSkillSlotType::Counteraatack_slot); }
void Panel_::OnSkillPress(UnitSkillSlotType slot) {
  // The skill can also be used when no pointer is shown; then there is no tip to take away, but
  // the refund is still given.
  if (control->GuideRightGroup->ActiveSelf()) {
    HideGuideTipAction();
    SlideOut();
  }
  time_ = false;
  StartRoutine(Refund(slot));
}
Routine Panel_::Refund(UnitSkillSlotType slot) {
  auto& role = *Hero()->roleInfo;
  // Paid in advance: with 100 mp and a cost of 30, the hero holds 130 and is back at 100 once the
  // skill has taken its price.
  role.mp += role.GetCurSkill(slot)->mp_use();
  // The cooldown is cleared two frame ends later, since one that the skill starts in the meantime
  // would otherwise remain.
  AWAIT(EndOfFrame());
  AWAIT(EndOfFrame());
  switch (slot) {
    case UnitSkillSlotType::Grab_slot: Skills().ClearGrabCD(); break;
    case UnitSkillSlotType::Hurt_slot: Skills().ClearHurtCD(); break;
    default: Skills().ClearBlockCD();
  }
}

Routine Panel_::AutoFightGuide(float delay) {
  AWAIT(Seconds(delay));
  SetGuideTipInfo(GetUIText("点击按钮可以切换自动战斗模式"));
  Freeze();
  auto button = Hud().btnFightManual;
  // The parent is shown before the button is copied, as the button may be hidden along with it.
  Show(button->Parent(), true);
  AddButtonToGuide(button, On<&Panel_::OnAutoFightGuidePress>(this));
}

// ---- What the player has done

void Panel_::OnMsg_MovePress() {
  Bus::RemoveListener(Msg_FightGuideMoved, On<&Panel_::OnMsg_MovePress>(this));
  InputManager::Instance()->RemoveFightGuideMoveCheck();
  Show(control->GuideLeftGroup, false);
  // Only the text moves on here; `NowStage` is still the moving stage until something else changes
  // it.
  SetGuideTipInfo(Stage_MoveNext);
}

void Panel_::OnMsg_MonsterBeHurt(Msg message) {
  // A hit reported in another stage is ignored, and the listener stays for later.
  if (GuideFightingManager::Instance()->NowStage != Stage_Ghost) return;
  auto& monster = *message.data.As<EntityBase>()->GetUnitInfo();
  // Waits until health is down to 80%: of 1000, 801 is still too much and 800 goes on. The
  // listener is then removed, so further hits don't bring the button up again.
  if (static_cast<float>(monster.HpMax()) * 0.8f < static_cast<float>(monster.Hp())) return;
  Bus::RemoveListener(Msg_MonsterBeHurt, On<&Panel_::OnMsg_MonsterBeHurt>(this));
  auto button = Hud().btnGhost->object;
  // Switched on before it is copied, so that the copy is active too.
  button->SetActive(true);
  AddButtonToGuide(button, On<&Panel_::OnGhostPress>(this));
  SetGuideTipInfo(GetUIText("uiGhostSkillTips"));
  Freeze();
}

void Panel_::OnComboDone(Msg message) {
  // One handler serves all combo messages, so it unsubscribes by the type that arrived. This comes
  // before the stage changes, because the next stage adds its own listener.
  Bus::RemoveListener(message.type, On<&Panel_::OnComboDone>(this));
  for (auto& step : kComboSteps)
    if (step.done == message.type) return ChangeGuideStage(step.next);
}

void Panel_::OnMsg_JiaoHu() { ChangeGuideStage(Stage_JiaoHu); }
void Panel_::OnMsg_Ride() { ChangeGuideStage(Stage_Ride); }
void Panel_::OnMsg_BianShen() { ChangeGuideStage(Stage_BianShen); }
void Panel_::OnMsg_QTE() { ChangeGuideStage(Stage_QTE); }

void Panel_::OnMsg_DodgeAdd() {
  CountDodge++;
  // The number shown stops at 1, so a second dodge still reads 1/1. The hide message goes out on
  // the first alone.
  SetGuideTipInfo(GetUIText("使用闪避 ") + std::to_string(std::min(CountDodge, 1)) + "/1");
  if (CountDodge == 1) HideInfo(0);
}
void Panel_::OnMsg_HeavyHitAdd() {
  CountHeavy++;
  SetGuideTipInfo(GetUIText("使用重击 ") + std::to_string(std::min(CountHeavy, 3)) + "/3");
  // Sent on exactly the third hit; a fourth still shows 3/3 but doesn't report the fight again.
  if (CountHeavy == 3) Bus::SendMessage(Msg_FightGuideFighting, 1);
}
// Blocks, grabs and hurts are counted without a text of their own; each one just asks for the tip
// to go after 0.1 s.
void Panel_::OnMsg_BlockAdd() {
  CountBlock++;
  HideInfo(0.1f);
}
void Panel_::OnMsg_GrabAdd() {
  CountGrab++;
  HideInfo(0.1f);
}
void Panel_::OnMsg_HurtAdd() {
  CountHurt++;
  HideInfo(0.1f);
}
