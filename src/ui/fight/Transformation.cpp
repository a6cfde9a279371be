// The hero's other form, and the final skill.
#include "app/GameAppStateManager.h"
#include "battle/entries/EntryControl.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/EnergyView.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/ToughnessSystem.h"
#include "data/data_job_change.pb.h"
#include "data/data_role_BSstate.pb.h"
#include "data/data_role_SPstate.pb.h"
#include "data/data_role_status_toughness.pb.h"
#include "engine/scene/Time.h"
#include "features/guide/GuideFightingManager.h"
#include "features/guide/Lesson.h"
#include "features/quests/QuestNetInfo.h"
#include "features/versus/PVPFightScreen.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "player/input/InputManager.h"
#include "ui/SmallWords.h"
#include "ui/fight/Parts.h"

using namespace fight;

namespace {

constexpr int32 kTransformed = 2, kFinal = 3;  // stances as the table of changes knows them
constexpr int32 kFinalSkillUnlock = 5;

bool IsPlain(int32 stance) { return stance == 0 || stance == 1; }

// One change at a time, and none that he couldn't move for.
bool IsFreeToChange() {
  const std::string& state = Hero()->CurrentMotionState;
  return state != MotionState::HIT && state != MotionState::GHOST_GOD_SKILL && !IsTaken() && !IsHelpless() &&
         !Role().BInVariantSwitchStatus;
}
// Half a roll or a parry saves nobody.
bool IsWhole() {
  static const std::string kWhole[] = {MotionState::ROLL, MotionState::Block, MotionState::LongAttack,
                                       MotionState::SKILL};
  return Has(kWhole, Hero()->CurrentMotionState);
}
// Whether the hero can change his shape: a second weapon has no other one.
bool CanChange() { return IsFreeToChange() && !HasSecondWeapon(); }

void ShowDuelWidgets(bool show) {
  if (auto duel = GameUIRoots::Get<PVPFightScreen>()) duel->EnableBattleUI(show);
}

}  // namespace

void FightUICommonPanel::OnPressSwitch(Handle<SceneObject> go, bool press) {
  if (press) SwitchBetweenBSNormal();
}

void FightUICommonPanel::SwitchBetweenBSNormal() {
  if (formChange) control->StopRoutine(formChange);  // one is enough
  formChange = StartRoutine(ChangeWhenFree());
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) QuestNetInfo::pvPCount.CattackCount++;
}

// A press while he is struck, frozen or in a leap is kept for a while, but not into a film. A second weapon is put away
// for it.
Routine FightUICommonPanel::ChangeWhenFree() {
  constexpr float kPatience = 3;  // s: as long as frost or a spirit's blows last
  const bool waits = !CanChange();
  for (const float end = Time::time + kPatience; !CanChange() && Time::time < end;) {
    const bool isPossible = _normal2BSCDTimer <= 0 && Role().EnergyLogic()->AllowEnterBS();
    if (IsFreeToChange() && !isPossible) break;  // he is told why
    if (IsFreeToChange() && IsThere(*this, control->SwitchBtn))
      Hero()->SendEvent(StateEventType::STATE_EVENT_FEMALE_SWTICH_WEAPON_BUTTON__PRESS, {0});
    AWAIT(NextFrame());
  }
  // What he has asked for meanwhile comes first, and he may be struck again after it.
  for (const float end = Time::time + kPatience; waits && (IsWhole() || !IsFreeToChange()) && Time::time < end;)
    AWAIT(NextFrame());
  const std::string begun = Hero()->CurrentMotionState;
  if (IsThere(*this, control->SwitchBtn)) StateChange();
  if (!waits || Hero()->CurrentMotionState == begun) co_return;
  // The blow that was pressed meanwhile had just begun: it comes in his other shape, which hears nothing yet.
  AWAIT(NextFrame());
  if (begun == MotionState::LATTACK) PlayLightAttack();
  if (begun == MotionState::HATTACK) PlayHeavyAttack();
}

// ---- Time until the next change

void FightUICommonPanel::SetNormal2BSCDTimer(float time) {
  if (_normal2BSCDTimer > 0) SetCoolDown(_normal2BSCDTimer - time);
}

void FightUICommonPanel::SetCoolDown(float seconds) {
  seconds = std::max(seconds, 0.0f);
  if (std::exchange(_normal2BSCDTimer, seconds) == seconds) return;
  if (auto label = control->SwitchCDLbl; label && label->Enabled()) label->SetText(SkillUseCtrl::GetCurCD(seconds));
  for (auto& icon : {control->NormalSprite, control->BsSprite})  // dim below it, as on the other buttons
    icon->color = seconds > 0 ? Color(0.25f, 0.28f, 0.3f) : Color::white;
  const float share = seconds / normal2BSCD;
  control->SwitchCD_Point->SetActive(share > 0);
  control->SwitchCD_Point->SetLocalEulerAngles({0, 0, share * 360});
}

// ---- There and back

// Weapon and icons of the stance that the hero goes to.
void FightUICommonPanel::TakeStance(int32 from, int32 to) {
  auto change = DataManager::Instance()->GetRoleSPstate(Role().property_id, from, to, Role().JobSign);
  SwitchWeapon(Role().property_id, to, change->nextweaponid(), from, change->nextstatusid(), false);
  LoadRole3killIcon(change->nextweaponid());
}

void FightUICommonPanel::switch2BS() {
  UnitRoleInfo& role = Role();
  if (role.IsDie || !IsFreeToChange() || role.BInBSStatus()) return;
  if (_normal2BSCDTimer > 0) return Tip("PushTipSkillInCD");
  if (!role.EnergyLogic()->AllowEnterBS()) return Tip("PushTipSaveEnergy");
  if (HasSecondWeapon()) return;
  const int32 from = role.ThisEnduranceSys()->CurStatus(), to = role.BSStatus()->statusid();
  if (IsPlain(from) && to == kTransformed) SetCoolDown(normal2BSCD);
  TurnButton(ChangeToBS());
  RoleEnduranceView->TriggerStatusSwitch(On<&FightUICommonPanel::switchStatus>(this), kTransformed);
  TakeStance(from, to);
  role.EnergyLogic()->TriggerStatus(true);
  Hero()->KeepFashionState();
  RoleEnduranceView->object->SetActive(true);
  _lastStatus = to;
  SetReadyEffect(false);
  role.EntryControl()->OnSwitchWeapon();
  QuestNetInfo::stateChange++;
}

void FightUICommonPanel::switch2Normal() {
  if (_normal2BSCDTimer <= 0 && !IsTaken()) force2Normal(true);
}

void FightUICommonPanel::force2Normal(bool active) {
  UnitRoleInfo& role = Role();
  if (role.IsDie || (Hero()->CurrentMotionState == MotionState::HIT || IsHelpless())) return;
  const int32 from = role.ThisEnduranceSys()->CurStatus();
  int32 to = role.ThisEnduranceSys()->LastStatus;
  if (to == 0 && from == kTransformed) to = 1;
  const auto stances = role.BSStatus();
  if (to == stances->finalstatusid() || (active && to == stances->statusid())) to = 1;
  RoleEnduranceView->TriggerStatusSwitch(On<&FightUICommonPanel::switchStatus>(this), to);
  ReturnTo(from, to);
  role.EntryControl()->OnSwitchWeapon();
}

// Back into the usual stance, whatever the hero is doing.
void FightUICommonPanel::force2Normal(int32 tStatusId) {
  UnitRoleInfo& role = Role();
  const int32 from = role.ThisEnduranceSys()->CurStatus();
  if (tStatusId == from) return;
  const auto stances = role.BSStatus();
  const int32 to = tStatusId == stances->finalstatusid() || tStatusId == stances->statusid() ? 1 : tStatusId;
  RoleEnduranceView->TriggerStatusSwitch(nullptr, to);
  ReturnTo(from, to);
  InitSkillLinkIcon(to);
}

void FightUICommonPanel::ReturnTo(int32 from, int32 to) {
  TakeStance(from, to);
  if (from == kTransformed && IsPlain(to)) {
    SetCoolDown(normal2BSCD);
    Role().EnergyLogic()->SetStatus(EnergySystem::STATUS::NORMAL);  // what is left stays
  }
  TurnButton(to == kTransformed ? ChangeToBS() : ChangeToNormal());  // the final skill gives back either
  UpdateTransformation();                                            // and the buttons, in this frame
  _lastStatus = to;
}

void FightUICommonPanel::TurnButton(Routine turn) {
  if (!control->object->ActiveInHierarchy()) return;
  if (buttonTurn) control->StopRoutine(buttonTurn);  // the other way
  buttonTurn = StartRoutine(std::move(turn));
}

Routine FightUICommonPanel::ChangeToBS() {
  ResetSkillLinkCD();
  if (auto turn = control->SwitchBSRoot->Parent()->Get<RotationTween>()) turn->PlayForward();
  auto store = Store();
  auto job = DataManager::Instance()->GetJobChangeByIDJOB(store->RoleJob(), store->JobSkillType());
  if (job->other_job_id() == 1003) RoleEnergyView->SwitchFillAmount(true);
  AWAIT(Seconds(0.3f));
  control->SwitchBtn->SetActive(true);
  control->SwitchBSRoot->SetActive(false);
  control->SwitchNormalRoot->SetActive(true);
}

Routine FightUICommonPanel::ChangeToNormal() {
  ResetSkillLinkCD();
  control->SwitchBSRoot->SetActive(true);
  control->SwitchNormalRoot->SetActive(false);
  if (auto turn = control->SwitchBSRoot->Parent()->Get<RotationTween>()) turn->PlayReverse();
  RoleEnergyView->SwitchFillAmount(false);
  AWAIT(Seconds(0.3f));
  RoleEnduranceView->object->SetActive(true);
}

// ---- Final skill

void FightUICommonPanel::doFinalSkill() {
  UnitRoleInfo& role = Role();
  if (role.BInFinalStatus() || role.IsDie || Hero()->isFrozen || IsInRage()) return;
  if (Hero()->CurrentMotionState == MotionState::HIT) Hero()->ExitHurtStatus(0);
  if (IsHelpless() || role.WeakState() || !role.EnergyLogic()->AllowDoFinal()) return;
  const int32 from = role.ThisEnduranceSys()->CurStatus();
  const auto switched = On<&FightUICommonPanel::switchStatus>(this);
  RoleEnduranceView->TriggerStatusSwitch(switched, kFinal);
  if (GameAppStateManager::IsIn(
          GameAppState::BattlePVP))  // the host's answer comes later, and who is struck until then doesn't hear it
    control->Invoke(On<&FightUICommonPanel::CheckFinalSkill>(this), 1);
  else if (Hero()->CurrentMotionState != MotionState::VARIANT_3) {  // he is busy with what lets nothing through
    RoleEnduranceView->TriggerStatusSwitch(switched, from);
    if (formChange) control->StopRoutine(formChange);
    formChange = StartRoutine(FinalSkillAfter(Hero()->CurrentMotionState));
    return;
  }
  TakeStance(from, role.BSStatus()->finalstatusid());
  role.EnergyLogic()->TriggerFinalStatus(true);
  control->SwitchBtn->SetActive(true);
  control->SwitchBSRoot->SetActive(false);
  control->SwitchNormalRoot->SetActive(true);
  _lastStatus = from;
  final_ = true;
  ShowDuelWidgets(false);
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) QuestNetInfo::pvPCount.FattackCount++;
}

// Pressed amid such a movement, it follows on it.
Routine FightUICommonPanel::FinalSkillAfter(std::string movement) {
  constexpr float kPatience = 3;  // s: as long as a spirit's blows last
  for (const float end = Time::time + kPatience; Hero()->CurrentMotionState == movement;) {
    AWAIT(NextFrame());
    if (!Hero() || Time::time >= end) co_return;
  }
  if (InputManager::JoyStickEnable && IsThere(*this, control->DoFinalBtn)) doFinalSkill();
}

void FightUICommonPanel::CheckFinalSkill() {
  if (final_ && Hero()->CurrentMotionState != MotionState::VARIANT_3) EndFinalSkill();
}

// The stance goes with its action, also when that was cut short.
void FightUICommonPanel::EndFinalSkill() {
  final_ = false;
  ShowDuelWidgets(true);
  if (std::exchange(isMenuWanted_, false)) control->Invoke(On<&FightUICommonPanel::onPressOpenExitUI>(this), 0);
  if (!Role().BInFinalStatus()) return;
  Role().EnergyLogic()->SetStatus(EnergySystem::STATUS::NORMAL);
  force2Normal(Role().ThisEnduranceSys()->LastStatus);
}

// ---- What the energy says

void FightUICommonPanel::SetReadyEffect(bool isReady) {
  if (auto effect = RoleEnergyView->slider_effect) effect->SetActive(isReady);
  if (auto turn = RoleEnergyView->tr_s) turn->SetEnabled(isReady);
}
void FightUICommonPanel::onEnergyEnough4BS() { SetReadyEffect(true); }

void FightUICommonPanel::onEnergyZero() {
  if (!Role().BInBSStatus()) return;  // the player has changed it back before
  SetCoolDown(0);
  force2Normal(false);
  if (Role().BInBSStatus()) force2Normal(1);  // in the middle of a blow, too
}
void FightUICommonPanel::onEnergyZero4Final() { force2Normal(false); }

void FightUICommonPanel::onEnergyChange4Final(bool enable) {
  const bool isReady = enable && DataManager::Instance()->IsSkillOpen(kFinalSkillUnlock);
  ::Show(control->DoFinalBtn, isReady);
  if (isReady) Teach(Lesson::Final);
}

void FightUICommonPanel::InitExtraToughness(int32 statusId) {
  auto row = DataManager::Instance()->GetRoleStatusTough(Role().property_id, statusId, Role().JobSign);
  if (row) Role().ToughLogic()->SetExtraToughness(row->extratoughness());
}

// ---- Messages

void FightUICommonPanel::OnMsg_SwitchNormal(Msg msg) { force2Normal(*msg.data.As<int32>()); }

void FightUICommonPanel::OnMsg_StartBS_UI() {
  if (Store()->IsSickleOnBody()) control->Female->SetActive(false);
  control->tGAG->SetActive(false);
  LoadIcon(3041, control->FemaleskillBtn[0], false);
  LoadIcon(3042, control->FemaleskillBtn[1], false);
  LoadIcon(3043, control->FemaleAttackBtn[1], false);
}

void FightUICommonPanel::OnMsg_EndBS_UI() {
  if (Store()->IsSickleOnBody()) control->Female->SetActive(true);
  control->tGAG->SetActive(true);
  LoadRole3killIcon(0);
  RefreshSkilllinkInfo();
  ResetSkillLinkCD();
  GuideFightingManager::Instance()->CheckGuideFightingStage(GuideFightEnum::Stage_Fighting);
}
