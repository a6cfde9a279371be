// Attacks, dodge and skills: what a press of their buttons asks of the hero.
#include "app/GameAppStateManager.h"
#include "battle/StateEventType.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "core/common/Parsing.h"
#include "data/data_role_BSstate.pb.h"
#include "data/data_role_SPState_info.pb.h"
#include "data/data_role_SPstate.pb.h"
#include "data/data_skill_hun.pb.h"
#include "engine/scene/Time.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleServer.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/trial/fight/TTOBDoorBtnControl.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "player/ActorCtrl.h"
#include "player/BSFemaleController.h"
#include "player/BSSkillUseCtrl.h"
#include "player/FemaleSkillUseCtrl.h"
#include "player/MotionState.h"
#include "player/QTEManager.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/input/InputManager.h"
#include "player/input/PreInPutKey.h"
#include "story/PlotManager.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUIFuncBtnControl.h"
#include "ui/fight/Parts.h"
#include "ui/fight/SoulUIControl.h"

using namespace fight;
using enum StateEventType;

namespace {

constexpr const char* kAttackTimer = "attackTimereKey";
constexpr const char* kForceTimer = "forceTimerKey";

// Whether the hero does what is pressed. One that plays by itself only waits for a while.
bool Obeys() {
  auto hero = Hero();
  if (hero->isFrozen) return false;
  const bool isWeak = GameAppStateManager::IsIn(GameAppState::BattlePVP) && Role().WeakState();
  if (isWeak)
    Tip("PushTipCantControl");
  else if (hero->playerAI)
    hero->playerAI->Delay();
  return !isWeak && !hero->playerAI;
}

bool IsFree() {
  const std::string& state = Hero()->CurrentMotionState;
  return state == MotionState::IDLE || state == MotionState::WALKING || state == MotionState::BS_IDLE ||
         state == MotionState::BS_WALK;
}
bool IsDeaf() {  // he does nothing else until it is over, whatever his movement opens
  const std::string& state = Hero()->CurrentMotionState;
  return state == MotionState::RE_BORN || state == MotionState::SwitchWeapon || state == MotionState::BS ||
         state == MotionState::JUMP || state == MotionState::GHOST_GOD_SKILL;
}
bool CanStrike() {  // other movements keep blows themselves
  const std::string& state = Hero()->CurrentMotionState;
  if (state == MotionState::BS_SKILL) return Role().IsInAttackArea;
  return state != MotionState::SCENE_INTERACTION && !IsDeaf();
}
bool CanRoll() {
  const bool isHit = Role().CanHitDodge && Hero()->CurrentMotionState == MotionState::HIT;
  return IsFree() || (!IsDeaf() && (isHit || Role().IsInNormalDodgeArea));
}
bool CanUseSkills() {  // one follows on another only once that is over
  const std::string& state = Hero()->CurrentMotionState;
  const bool isAtOne = state == MotionState::SKILL || state == MotionState::BS_SKILL;
  return IsFree() || (!isAtOne && !IsDeaf() && Role().IsInSkillArea);
}

constexpr float kAllButOver = 0.1f;  // of a cool-down: who presses then is a moment too early, too
bool IsAllButOver(float coolDown) { return coolDown > 0 && coolDown < kAllButOver; }
float LongAttackLeft() { return Hero()->m_ActorCtrl->femaleSkillUseCtrl->GetCurSkillCDPer(kLongAttack); }
bool CanStrikeHard() { return HasSecondWeapon() ? CanUseSkills() : CanStrike(); }
float ParryLeft() {
  const auto actor = Hero()->m_ActorCtrl;
  const bool hooks = Store()->IsSickleOnBody() && !Role().IsInSickleCombo;
  return hooks || HasSecondWeapon() ? actor->femaleSkillUseCtrl->GetCurSkill2CDPer()
                                    : actor->skillUseCtrl->GetCurSkillBlockCDPer();
}
bool CanParry() { return CanUseSkills() && !IsAllButOver(ParryLeft()); }
bool CanLunge() {
  const std::string& state = Hero()->CurrentMotionState;
  const bool isOpen =
      IsFree() || state == MotionState::LATTACK || state == MotionState::HATTACK || state == MotionState::ROLL;
  return isOpen && !IsAllButOver(LongAttackLeft());
}

bool ChangesShape() { return Hero()->CurrentMotionState == MotionState::BS; }

// In a duel the host says what becomes of a press. What follows before his answer would reach a hero who is busy there.
double answerBy = 0;  // s
bool AwaitsAnswer() { return IsFree() && Time::time < answerBy; }
void Ask(bool (*can)(), const Action<>& move) {
  move();
  auto online = Hero()->m_NetworkRoleServer;
  if (!online || !GameAppStateManager::IsIn(GameAppState::BattlePVP)) return;
  auto client = online->Get<NetworkRoleClient>();
  answerBy = Time::time + client->LastRTT;
  if (can == CanRoll || can == CanParry) client->AwaitEscape();
}

Handle<RoutineRun> keptPress;  // of the one hero who is played here

Routine OnceHeCan(bool (*can)(), Action<> move) {
  constexpr float kPatience = 1.7f;  // s: the final skill takes as long
  std::string state = Hero()->CurrentMotionState;
  // What has just begun hears nothing yet, and a weapon that is away may make room for his other shape.
  const auto isNew = [&state] {
    const std::string before = std::exchange(state, Hero()->CurrentMotionState);
    const bool isBlow = state == MotionState::LATTACK || state == MotionState::HATTACK;  // at once open to a parry
    if (before == state || isBlow) return false;
    return !IsFree() || before == MotionState::SwitchWeapon;
  };
  for (const float end = Time::time + kPatience; (isNew() || AwaitsAnswer() || !can()) && Time::time < end;) {
    AWAIT(NextFrame());
    if (!Hero() || (!InputManager::JoyStickEnable && !ChangesShape())) co_return;  // he has left, or a page has opened
  }
  keptPress = nullptr;
  if (can()) Ask(can, move);
}

// What is pressed a moment too early comes a moment later: nobody has to meet the first frame that takes it. Of several
// that come too early the last one counts.
void Do(FightUICommonPanel& panel, bool (*can)(), Action<> move) {
  if (QTEManager::Instance()->IsReaching() && can != CanRoll) return;  // who strikes on would never be free for it
  const std::string before = Hero()->CurrentMotionState;
  const bool isSecondRoll = before == MotionState::ROLL && can == CanRoll;  // the first one keeps it
  const bool isEarly = AwaitsAnswer() || (!can() && !isSecondRoll);
  // In duels the host answers later, and he may be further: what he is asked too early would come twice.
  if (!isEarly || !GameAppStateManager::IsIn(GameAppState::BattlePVP)) Ask(can, move);
  const bool hasBegun = Hero()->CurrentMotionState != before;
  if (keptPress) panel.control->StopRoutine(keptPress);
  if (hasBegun || !isEarly) return;  // if not, his present movement has taken it
  keptPress = panel.control->StartRoutine(OnceHeCan(can, move));
}

// What is pressed while he changes his shape is for the one that comes: its buttons do something else.
bool IsForNextShape(FightUICommonPanel& panel, void (FightUICommonPanel::*press)()) {
  if (!ChangesShape()) return false;
  if (!Obeys()) return true;
  if (keptPress) panel.control->StopRoutine(keptPress);
  const auto hasChanged = [] { return !ChangesShape(); };
  keptPress = panel.control->StartRoutine(OnceHeCan(hasChanged, {&panel, [&panel, press] { (panel.*press)(); }}));
  return true;
}

// The next of his weapons, between two light blows, too. A press too early is kept for a while, but not into a film.
Routine DrawWhenFree(FightUICommonPanel& panel, Handle<SceneObject> button) {
  constexpr float kPatience = 2;  // s
  const auto hero = Hero();
  for (const float end = Time::time + kPatience; Time::time < end;) {
    const bool isFree = IsFree();
    if (isFree || hero->CurrentMotionState == MotionState::LATTACK) {
      if (Role().BInBSStatus() || !button || !IsThere(panel, button)) co_return;
      auto weapons = hero->m_ActorCtrl->femaleSkillUseCtrl;
      HasSecondWeapon() ? weapons->PlaySwtichTwoBlade() : weapons->PlaySwtich();
    }
    if (isFree || hero->CurrentMotionState == MotionState::SwitchWeapon) co_return;
    AWAIT(NextFrame());
    if (!hero) co_return;
  }
}

// In its other form the hero has moves of its own, on the same buttons.
bool PlayInRage(FightUICommonPanel& panel, void (BSSkillUseCtrl::*move)(), bool (*can)() = CanUseSkills) {
  if (!IsInRage()) return false;
  const auto whileInIt = [move] {  // it may have ended before a kept press comes
    if (IsInRage()) (*Hero()->m_ActorCtrl->bsSkillUseCtrl.*move)();
  };
  if (Obeys()) Do(panel, can, whileInIt);
  return true;
}

}  // namespace

void FightUICommonPanel::onClicked(Handle<SceneObject> go) {
  auto &attacks = control->FemaleAttackBtn, &skills = control->FemaleskillBtn;
  if (go == attacks[0]->object) return PlayLightAttack();
  if (go == attacks[1]->object) return PlayHeavyAttack();
  if (go == skills[3]->object) return PlayDodge();
  if (!Obeys()) return;
  auto skill = Hero()->m_ActorCtrl->femaleSkillUseCtrl;
  const bool hasSickle = Store()->IsSickleOnBody();
  if (go == control->QTEBtn || go == control->zhanSoul->object || go == control->tTOBDoorBtn->object) {
    stopContinuousAttack();  // he would never be free for it
    if (!PlotManager::IsPlotting) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartInterac, 0);
  } else if (go == skills[0]->object) {
    Do(*this, CanUseSkills, [=] { hasSickle ? skill->PlaySkill31() : skill->PlaySkill1(); });
  } else if (go == skills[1]->object) {
    PlayParry();
  } else if (go == skills[2]->object) {
    Do(*this, CanUseSkills, [=] { hasSickle ? skill->PlaySkill33() : skill->PlaySkill3(); });
  }
}

// In a duel the host hears of light presses only, and would go on with one of them.
static bool IsHeavyNext() {
  return GameAppStateManager::IsIn(GameAppState::BattlePVP) && Hero()->CurrentMotionState == MotionState::HATTACK &&
         PreInPutKey::Instance()->GetState() == PreInPutKey::PreKeyState::HAtk &&
         Role().SkillLinkLogic()->IsReady(ChainStance());
}

void FightUICommonPanel::PlayLightAttack() {
  if (IsForNextShape(*this, &FightUICommonPanel::PlayLightAttack)) return;
  if (!PlayInRage(*this, &BSSkillUseCtrl::PlayLightAttack, CanStrike) && Obeys() && DoAtk(false) && !IsHeavyNext())
    Do(*this, CanStrike, [] { Hero()->m_ActorCtrl->skillUseCtrl->PlayLightAttack(); });
}
void FightUICommonPanel::PlayHeavyAttack() {
  if (IsForNextShape(*this, &FightUICommonPanel::PlayHeavyAttack)) return;
  if (!IsThere(*this, control->FemaleAttackBtn[1]->object) || PlayInRage(*this, &BSSkillUseCtrl::PlaySkill3)) return;
  if (!Obeys()) return;
  // While it cools down, that is told, and what waits isn't dropped for it.
  const bool isReady = HasSecondWeapon() || Role().SkillLinkLogic()->IsReady(ChainStance());
  if (!isReady && CanStrike()) return PressHeavyAttack();
  Do(*this, CanStrikeHard, On<&FightUICommonPanel::PressHeavyAttack>(this));
}
void FightUICommonPanel::PlayDodge() {
  if (IsForNextShape(*this, &FightUICommonPanel::PlayDodge)) return;
  if (IsThere(*this, control->FemaleskillBtn[3]->object) && Obeys())
    Do(*this, CanRoll, [] { Hero()->m_ActorCtrl->skillUseCtrl->PlayDodge(); });
}

void FightUICommonPanel::PlayParry() {
  if (IsForNextShape(*this, &FightUICommonPanel::PlayParry)) return;
  if (!IsThere(*this, control->FemaleskillBtn[1]->object) || PlayInRage(*this, &BSSkillUseCtrl::PlaySkill2)) return;
  if (!Obeys() || (keptPress && ParryLeft() >= kAllButOver)) return;  // a roll that waits would be lost for nothing
  Do(*this, CanParry, [] {
    auto actor = Hero()->m_ActorCtrl;
    if (HasSecondWeapon())  // by now: he may have been drawing it
      actor->femaleSkillUseCtrl->PlaySkill2();
    else if (!Store()->IsSickleOnBody())
      actor->skillUseCtrl->PlaySkillBlock();
    else if (Role().IsInSickleCombo)
      actor->femaleSkillUseCtrl->PlaySkill33();  // whom it has hooked
    else
      actor->femaleSkillUseCtrl->PlaySkill32();
  });
}

// During a heavy attack a press counts for later.
void FightUICommonPanel::PressHeavyAttack() {
  if (HasSecondWeapon()) return Hero()->m_ActorCtrl->femaleSkillUseCtrl->PlaySkill1();
  if (Role().Power() < 100) return Tip("PushTipSaveEnergy");
  auto later = PreInPutKey::Instance();
  if (Hero()->CurrentMotionState == MotionState::HATTACK) {
    later->AddPreList(PreInPutKey::PreKeyState::HAtk);
    if (IsHeavyNext()) Hero()->SendEvent(PRE_EVENT_HEAVY_ATTACK);
    return;
  }
  later->ClearPreList();
  if (Hero()->AllowDoubelHit)
    Hero()->SendEvent(STATE_DOUBLEHIT_RUNING);
  else
    TriggerLinkSkill();
}

void FightUICommonPanel::onPressed(Handle<SceneObject> go, bool pressed) {
  if (pressed) onClicked(go);
}
void FightUICommonPanel::onPressComplexAttack(Handle<SceneObject> go, bool pressed) { onClicked(go); }

void FightUICommonPanel::onPressSkillLink(Handle<SceneObject> go, bool pressed) {
  if (pressed)
    onClicked(go);
  else if (Hero()->AllowChargeStatus)
    Hero()->SendEvent(STATE_CHARGE_END);
}

// ---- Held: light attacks, one after another

void FightUICommonPanel::onPressAttack(Handle<SceneObject> go, bool pressed) {
  if (!pressed) {
    if (Hero()->AllowChargeStatus) Hero()->SendEvent(STATE_CHARGE_END);
    return stopContinuousAttack();
  }
  onClicked(go);
  auto again = [this, go] {
    if (keptPress || !InputManager::JoyStickEnable) return;  // what is pressed meanwhile comes first, and so do films
    if (control && IsThere(*this, go)) return onClicked(go);
    stopContinuousAttack();
  };
  TimerBehaviour::Instance()->StartTimer(longPressParams[1], longPressParams[1], std::numeric_limits<int32>::max(),
                                         Action<>(this, again), nullptr, true, kAttackTimer);
}
void FightUICommonPanel::stopContinuousAttack() { TimerBehaviour::Instance()->RemoveTimer(kAttackTimer); }

void FightUICommonPanel::initAttackLongPress() {
  const auto set = CommonUtil::ParseToArray<float>(
      DataManager::Instance()->GetGlobalValue(GlobalType::LONG_PRESS_ATTACK_PARAM, ""), ',');
  if (set.empty()) return;
  for (size_t i = 0; i < longPressParams.size(); i++) longPressParams[i] = set[std::min(i, set.size() - 1)];
}

// ---- The long attack, and one that is charged

void FightUICommonPanel::onPressComplexSkill(Handle<SceneObject> go, bool pressed) {
  if (pressed && IsForNextShape(*this, &FightUICommonPanel::PlayLongAttack)) return;
  if (Hero()->BSController) {
    if (pressed && !PlayInRage(*this, &BSSkillUseCtrl::PlaySkill1) && RageShare() >= 1 && !IsHelpless() && Obeys())
      MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartBS, 0, Hero());
    return;
  }
  if (Hero()->BSFController) {
    if (pressed && Obeys()) StartRoutine(DrawWhenFree(*this, go));
    return;
  }
  if (Store()->IsHammerOnBody()) return onPressForce(go, pressed);
  if (Store()->IsSickleOnBody()) return onPressed(go, pressed);
  const auto lunge = [] {
    if (LongAttackLeft() <= 0) Hero()->m_ActorCtrl->skillUseCtrl->PlayLongttack();
  };
  if (pressed && DoAtk(false) && LongAttackLeft() < kAllButOver) Do(*this, CanLunge, lunge);
}

void FightUICommonPanel::onPressForce(Handle<SceneObject> go, bool pressed) {
  if (!pressed) return stopForce();
  auto charge = [this, go] {
    if (go && IsThere(*this, go) && Store()->IsHammerOnBody())
      Hero()->ForceTime += 0.1f;
    else
      stopForce();
  };
  TimerBehaviour::Instance()->StartTimer(0, 0.1f, std::numeric_limits<int32>::max(), Action<>(this, charge), nullptr,
                                         true, kForceTimer);
  const bool coolsDown = Hero()->m_ActorCtrl->skillUseCtrl->GetCurrSkillForceCDPer() >= kAllButOver;
  if ((keptPress && coolsDown) || !Obeys() || !DoAtk(false)) return;
  Do(*this, CanUseSkills, [] {
    Hero()->ForceTime = 0;  // what he was busy with charges nothing
    Hero()->m_ActorCtrl->skillUseCtrl->PlaySkillForce();
    if (!TimerBehaviour::Instance()->IsExecuting(kForceTimer)) Hero()->SendEvent(FSM_EVENT_FORCE_OVER);
  });
}
void FightUICommonPanel::stopForce() {
  TimerBehaviour::Instance()->RemoveTimer(kForceTimer);
  Hero()->SendEvent(FSM_EVENT_FORCE_OVER);
  Hero()->ForceTime = 0;
}

// ---- The stance: the first attack of a fight draws the weapon

void FightUICommonPanel::SwitchWeapon(int32 job, int32 stance, int32 weapon, int32 from, int32 to, bool force) {
  if (HasSecondWeapon()) return;  // it has no stances
  auto info = DataManager::Instance()->GetRoleSPStateInfo(job, stance, Role().JobSign);
  Hero()->SwitchWeaponRole3ActualModel(job, info->weaponroot(), weapon, from, to, force);
}

bool FightUICommonPanel::DoAtk(bool forceStatus) {
  if (IsHelpless()) return false;
  if (Role().WeakState()) {
    Tip("UIPVPExhausting");
    return false;
  }
  if (Role().BInFinalStatus()) return true;                                // the stance before it comes back by itself
  if (_lastStatus == Role().BSStatus()->finalstatusid()) _lastStatus = 0;  // that skill is over
  const int32 next = RoleEnduranceView->TriggerAtkSwitchStatus();
  if (next == _lastStatus) return true;
  const int32 job = Store()->RoleJobId();
  auto change = DataManager::Instance()->GetRoleSPstate(job, _lastStatus, next, Role().JobSign);
  SwitchWeapon(job, next, change->nextweaponid(), _lastStatus, change->nextstatusid(), forceStatus);
  _lastStatus = next;
  return true;
}

void FightUICommonPanel::onClickSwitchStatus(Handle<SceneObject> go, bool pressed) {
  if (pressed) DoVariant();
}

void FightUICommonPanel::DoVariant() {
  UnitRoleInfo& role = Role();
  const std::string& state = Hero()->CurrentMotionState;
  if (state == MotionState::HIT || state == MotionState::HATTACK || IsHelpless() || role.BInVariantSwitchStatus) return;
  auto data = DataManager::Instance();
  auto endurance = role.ThisEnduranceSys();
  const int32 job = role.property_id, next = endurance->EnduranceRecoverStatus();
  const int32 stance = data->GetRoleSPstate(job, endurance->CurStatus(), next, role.JobSign)->nextstatusid();
  auto change = data->GetRoleSPstate(job, next, stance, role.JobSign);
  RoleEnduranceView->TriggerStatusSwitch(On<&FightUICommonPanel::switchStatus>(this), 1);
  SwitchWeapon(job, stance, change->nextweaponid(), change->statusid(), change->nextstatusid(), false);
  LoadRole3killIcon(change->nextweaponid());
  _lastStatus = change->statusid();
}

void FightUICommonPanel::switchStatus(int32 from, int32 to, std::string anim) {
  auto hero = Hero();
  if (anim.empty()) {
    if (from == 2 && to == 0) {
      // Its looks have changed: it walks or stands on with those of the new stance.
      auto row = DataManager::Instance()->GetRoleSPStateInfo(Role().property_id, Role().ThisEnduranceSys()->CurStatus(),
                                                             Role().JobSign);
      for (auto [action, state] :
           {std::pair(row->walkanim(), MotionState::WALKING), {row->idleanim(), MotionState::IDLE}})
        if (!action.empty() && hero->CurrentMotionState == state) hero->ForceChangeMotionState(state);
    }
  } else if (from != to && from >= 0 && from <= 3 && to >= 0 && to <= 3) {
    static constexpr StateEventType kWays[4][4] = {{{}, FSM_EVENT_VARIANT_2, FSM_EVENT_VARIANT_2, FSM_EVENT_VARIANT_3},
                                                   {FSM_EVENT_VARIANT_1, {}, FSM_EVENT_VARIANT_2, FSM_EVENT_VARIANT_3},
                                                   {FSM_EVENT_VARIANT_1, FSM_EVENT_VARIANT_1, {}, FSM_EVENT_VARIANT_3},
                                                   {FSM_EVENT_VARIANT_4, FSM_EVENT_VARIANT_4, FSM_EVENT_VARIANT_4, {}}};
    hero->SendEvent(kWays[from][to], {anim});
  }
  InitSkillLinkIcon(to);
  InitExtraToughness(to);
}

void FightUICommonPanel::StateChange() { Role().BInBSStatus() ? switch2Normal() : switch2BS(); }

// An action done just in time: what it has cost comes back.
void FightUICommonPanel::DoZanshin(bool triggerAnim) {
  if (IsHelpless()) return;
  auto endurance = Role().ThisEnduranceSys();
  const int32 next = endurance->EnduranceRecoverStatus(), present = endurance->CurStatus();
  auto row = DataManager::Instance()->GetRoleSPStateInfo(Role().property_id, next, Role().JobSign);
  if (!RoleEnduranceView->WinBack()) return;
  Role().EntryControl()->OnDoZanshin();
  if (triggerAnim && row) switchStatus(present, next, row->animcxname());
}

// ---- Buttons show that they are held

void FightUICommonPanel::initFuncBtnLst() {
  if (uiFuncLst.empty())
    for (auto* buttons : {&control->FemaleAttackBtn, &control->FemaleskillBtn})
      for (auto& button : *buttons)
        if (auto mark = button ? button->Get<FightUIFuncBtnControl>() : nullptr) uiFuncLst.push_back(mark);
  for (auto& mark : uiFuncLst) mark->SelectIcon->localScale = Vector3::zero;
}

void FightUICommonPanel::onPressBtnIcon(Handle<SceneObject> go, bool pressed) {
  auto mark = go->Get<FightUIFuncBtnControl>();
  if (!mark) return;
  mark->SelectIcon->SetActive(true);
  mark->SelectIcon->localScale = pressed ? Vector3::one : Vector3::zero;
}

// ---- For keys and gamepads

void FightUICommonPanel::PlayLongAttack() {
  auto button = control->FemaleskillBtn[0]->object;
  if (IsThere(*this, button)) onPressComplexSkill(button, true);
}
void FightUICommonPanel::TempPick() {
  if (auto drops = GameUIRoots::Get<PickDropItemPanel>()) drops->PickAllItem();
}
