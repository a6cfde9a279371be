// What actions do once to whoever acts: his skills, states and gauges.
#include <limits>

#include "app/AppGlobal.h"
#include "battle/action/NormalOneEvents.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnduranceView4Boss.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/data_buffer.pb.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/BSFemaleController.h"
#include "player/FSMMotion.h"
#include "player/moves/MoveControl.h"
#include "player/states/PlayerStateHAttack.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "ui/fight/FightUICommonPanel.h"

using namespace NormalEvents;

namespace {

constexpr auto kFighting = LoggerChannel::FIGHTING_CHANNEL;

// --- skills and states ---

void StartSkill(Owner owner, const One& event) {
  const int32 skill = Ex::ParseInt(event.param);
  // The achievement counts only a start that the unit itself reports as started and that belongs
  // to the main player. Refused starts and skills of other actors are left out.
  if (Unit(owner).StartSkill(skill).started && owner == AppGlobal::m_MainPlayer) AchievementMangaer::StartSkill(skill);
}
// The controller method is a template argument, so one body serves both StartBS and EndBS, and
// each instance fits into kEvents as a plain function. Owners that are no player, or have no
// BSController, are passed over.
template <void (BSController::*Change)()>
void ChangeRage(Owner owner, const One&) {
  auto player = owner.As<EntityPlayerBase>();
  if (player && player->BSController) (player->BSController.Get()->*Change)();
}
void EndSkill(Owner owner, const One& event) { Unit(owner).EndSkill(Ex::ParseInt(event.param)); }
void ResetSkill(Owner owner, const One&) { Unit(owner).ResetSkill(); }

// Only monsters turn by this value. StopRotation, its counterpart, writes 0 and does not bring
// back the speed from before the event.
void SetRotateSpeed(Owner owner, const One& event) {
  if (Unit(owner).unitType == UnitType::Monster) Unit(owner).RotateSpeed = Ex::ParseFloat(event.param);
}
void StopRotation(Owner owner, const One&) {
  if (Unit(owner).unitType == UnitType::Monster) Unit(owner).RotateSpeed = 0;
}

// Applies to players only. ResetMoveSpeed puts the scale to 0 whatever it was before, so two
// overlapping events do not restore each other's value.
void SetMoveSpeed(Owner owner, const One& event) {
  if (owner.As<EntityPlayerBase>()) Unit(owner).MoveSpeedScale3 = Strict<float>(event.param);
}
void ResetMoveSpeed(Owner owner, const One&) {
  if (owner.As<EntityPlayerBase>()) Unit(owner).MoveSpeedScale3 = 0;
}

void ChangeAI(Owner owner, const One& event) {
  auto actor = owner.As<EntityAIBase>();
  if (!actor || AppGlobal::isJustCliect()) return;  // in a room the host says when
  Console::Info("CHANGE_AI " + event.param);
  actor->UseAI(event.param);
}

// With "door,open" the key "door" gets the value "open", first in the owner's map and then through
// SetGlobalStrValueBack. Parts after the second are ignored, and without a comma nothing is
// changed.
void SetGlobalString(Owner owner, const One& event) {
  const auto parts = Split(event.param, ',');
  if (parts.size() < 2) {
    Logger::Error(kFighting, "SET_STATE_STRING needs \"state,parameter\"");
    return;
  }
  owner->mGlobalStrValue[parts[0]] = parts[1];
  owner->SetGlobalStrValueBack(parts[0], parts[1]);
}

void GoToAction(Owner owner, const One& event) {
  // A player's status is reset before the new animation starts. Other actors have no such step and
  // simply play it.
  if (auto player = owner.As<EntityPlayerBase>()) player->ResetStatus();
  if (auto anim = AnimOf(owner)) anim->Play(event.param);
}
void GoToActionByGrab(Owner owner, const One& event) {
  const auto player = owner.As<EntityPlayerBase>();
  const auto target = Monster(owner->LockTarget());
  // The animation plays only if a player has locked on to a monster whose grab type is the enum's
  // zero value. With no target, or one that is not a monster, nothing happens.
  if (player && target && target->monsterInfo->grabType == UnitGrabType{}) AnimOf(owner)->Play(event.param);
}
void GoToBuffDieAction(Owner owner, const One& event) {
  if (!owner.As<EntityAIBase>() || !Unit(owner).dieDebuff) return;
  // The second parameter is "id,level" of the debuff. With "12,3" the animation plays only if
  // dieDebuff has id 12 and level 3; the same id at level 2 does nothing.
  const auto debuff = Parts(event.anotherParam, 2);
  if (Unit(owner).dieDebuff->id() == Strict(debuff[0]) && Unit(owner).dieDebuff->level() == Strict(debuff[1]))
    AnimOf(owner)->Play(event.param);
}

void StartCharge(Owner owner, const One& event) {
  if (!Hero(owner)) return;
  // The list is replaced here, while StartDoubleHit adds to it. It is filled before the event is
  // sent, so whatever reacts to the event finds the new names.
  PlayerStateHAttack::Of(*Hero(owner)).chargeAnim = event.animNameList;
  owner->SendEvent(StateEventType::STATE_CHARGE_START, {event.param});
}
void StartDoubleHit(Owner owner, const One& event) {
  if (!Hero(owner)) return;
  // Appends to the same list that StartCharge fills: after a charge with "a", a double hit with
  // "b" leaves "a", "b". Running this twice without a charge in between adds the names twice.
  for (auto& name : event.animNameList) PlayerStateHAttack::Of(*Hero(owner)).chargeAnim.push_back(name);
  owner->SendEvent(StateEventType::STATE_DOUBLEHIT_START, {event.param});
}

void ExitHurt(Owner owner, const One& event) {
  // An empty parameter counts as 0, so the number may be left out in the action data.
  if (Hero(owner) || Monster(owner)) owner->ExitHurtStatus(event.param.empty() ? 0 : Strict(event.param));
}
void EnterBeBroken(Owner owner, const One& event) {
  if (!Hero(owner) && !Monster(owner)) return;
  const auto parts = Parts(event.param, 2);
  // The first part is a length in frames and is turned into seconds; the second is handed on as
  // text.
  owner->EnterBebrokenStatus(FrameSeconds(parts[0]), parts[1]);
}
void EnterBreak(Owner owner, const One& event) {
  if (!Hero(owner) && !Monster(owner)) return;
  // The semicolon parts the length from the rewards: "30;5,10,-20" means 30 frames, energy 5,
  // endurance 10 and hp -20. Both checks below return before the unit is touched, so a refused
  // event leaves no half-set reward.
  const auto parts = Split(event.param, ';');
  if (parts.size() != 2) {
    Console::Error("ENTER_BREAK_STATUS needs \"frames;energy,endurance,hp\": " + event.param);
    return;
  }
  const auto rewards = Parts(parts[1], 3);
  const int32 energy = Strict(rewards[0]), endurance = Strict(rewards[1]);
  const int32 hp = Strict(rewards[2]);
  // Only energy and endurance are held to 0 or more; hp may be negative.
  if (energy < 0 || endurance < 0) {
    Console::Error("ENTER_BREAK_STATUS: energy and endurance must not be below 0: " + event.param);
    return;
  }
  // The rewards are in place before the status begins. Clearing them is left to the callback given
  // to EnterBreakStatus, as nothing in this function does it.
  Unit(owner).SetExtraReward(energy, endurance, hp);
  owner->EnterBreakStatus(FrameSeconds(parts[0]), On<&UnitBaseInfo::ResetExtraReward>(&Unit(owner)));
}
// Open to each kind of owner, unlike the break events above. Ending the block clears only
// IsBlocking; blockType and the block name keep their last values, so read them only while the
// flag is set.
void EnterBlock(Owner owner, const One& event) {
  const auto parts = Parts(event.param, 2);
  Unit(owner).IsBlocking = true;
  Unit(owner).blockType = static_cast<UnitBlockType>(Strict(parts[0]));
  owner->SetBeBlockName(event.anotherParam, parts[1]);
}

// The flag is a member of UnitRoleInfo, which only heroes have, so other owners are ignored. A
// further flag needs just another row in kEvents, not a new function.
template <bool UnitRoleInfo::*Flag>
void ClearOfHero(Owner owner, const One&) {
  if (auto hero = Hero(owner)) (*hero->roleInfo).*Flag = false;
}
void AllowAzimuth(Owner owner, const One&) {
  if (auto hero = Hero(owner)) hero->AllownAzimuth = true;
}
void AddFemaleAnger(Owner owner, const One& event) {
  // The parameter is a change, not a new value: at an anger of 30, "10" sets 40.
  if (auto hero = Hero(owner))
    hero->roleInfo->SetFemaleAnger(hero->roleInfo->FemaleAnger() + Strict<float>(event.param));
}
void OpenFreeMove(Owner owner, const One&) {
  if (Hero(owner)) Unit(owner).OpenFreeMove = true;
}
void CloseFreeMove(Owner owner, const One&) {
  if (Hero(owner)) Unit(owner).OpenFreeMove = false;
}

template <bool isOn>
void SteerSkill(Owner owner, const One&) {
  if (auto hero = Hero(owner)) hero->m_ActorCtrl->_moveCtrl->JoystickSkillMoveOpen = isOn;
}
void ResetCombo(Owner owner, const One&) {
  if (auto hero = Hero(owner)) hero->fsmMotion->comboController.ResetComboValue();
}

Handle<FightUICommonPanel> Panel() { return GameUIRoots::Get<FightUICommonPanel>(); }
// Gives the panel only for the main player, so that the events of other heroes leave this screen
// alone. The result can be null even for him, and callers have to check it.
Handle<FightUICommonPanel> PanelOf(Owner owner) { return owner == AppGlobal::m_MainPlayer ? Panel() : nullptr; }

// A number and "bone,item,bone,item"; without a number the usual weapon.
void ChangeWeapon(Owner owner, const One& event) {
  constexpr int32 kJob = 1002;  // the one that switches weapons
  auto hero = Hero(owner);
  if (!hero) return;
  // A missing number and "0" mean the same. In both cases the model list is passed as an empty
  // string, even if event.param holds one.
  const int32 weapon = event.anotherParam.empty() ? 0 : Strict(event.anotherParam);
  hero->roleInfo->WeaponId = weapon;
  hero->SwitchWeaponActualModel(kJob, weapon == 0 ? "" : event.param);
  if (auto panel = PanelOf(owner)) panel->LoadFemaleSkillIcon();
}
// Second handler of the ChangeWeapon row, reading the same anotherParam: empty or 0 ends the BS
// finish, any other number starts it.
void FinishWeaponChange(Owner owner, const One& event) {
  auto hero = Hero(owner);
  if (!hero || !hero->BSFController) return;
  if (event.anotherParam.empty() || Strict(event.anotherParam) == 0)
    hero->BSFController->EndBSFinish();
  else
    hero->BSFController->StartBSFinish();
}
void StartSickleCombo(Owner owner, const One&) {
  auto hero = Hero(owner);
  if (!hero) return;
  // The flag is set for any hero, the button shown only to the main player.
  hero->roleInfo->IsInSickleCombo = true;
  if (auto panel = PanelOf(owner)) panel->showSickleNextBtn();
}
void EndSickleCombo(Owner owner, const One&) {
  if (auto hero = Hero(owner)) hero->roleInfo->IsInSickleCombo = false;
  if (auto panel = PanelOf(owner)) panel->SickleNextOver();
}
void DoZanshin(Owner owner, const One&) {
  // For the main player the panel does the whole job, hence the early return. Other heroes, and
  // the main player while there is no panel, go on below, where the entries are told only if
  // WinBack reports success.
  if (auto panel = PanelOf(owner)) return panel->DoZanshin(false);
  auto hero = Hero(owner);
  if (hero && hero->RoleEnduranceView && hero->RoleEnduranceView->WinBack())
    hero->roleInfo->EntryControl()->OnDoZanshin();
}

void LimitHp(Owner owner, const One& event) {
  if (!Monster(owner)) return;
  // Flag and value belong together: UnlimitHp clears both. The lock has no second handler in
  // kEvents, so it outlasts the action until the unlocking event comes.
  Unit(owner).IsLimitHP = true;
  Unit(owner).LimiteHp = Ex::ParseInt(event.param);
}
void UnlimitHp(Owner owner, const One&) {
  if (!Monster(owner)) return;
  Unit(owner).IsLimitHP = false;
  Unit(owner).LimiteHp = 0;
}

// --- gauges ---

Handle<EnduranceView> EnduranceViewOf(Owner owner) {
  if (auto hero = Hero(owner)) return hero->RoleEnduranceView;
  const auto monster = owner.As<EnitiyMonsterBase>();
  const auto bar = monster ? monster->m_ActorCtrl->HPBar : nullptr;
  // Boss bars give null on purpose, since they hold a CurEnduranceView4Boss instead, which
  // StaggerBoss uses. Callers treat null as "nothing to do", so the events built on this function
  // pass bosses over.
  return bar && !bar->IsBoss ? bar->CurEnduranceView : nullptr;
}

void UseEndurance(Owner owner, const One& event) {
  const auto view = EnduranceViewOf(owner);
  if (!Hero(owner) || !view) return;
  const auto parts = Parts(event.param, 2);
  // Case does not matter in the kind: "Red,1" asks for the red preview with the switch on. The
  // switch is on for exactly "1" and off for any other text.
  const std::string kind = Lower(parts[0]);
  const bool isWhite = kind == "white", isRed = kind == "red";
  // "none" has to be written out. Any other word is reported with the whole parameter, so a typing
  // error does not pass for "no preview".
  if (!isWhite && !isRed && kind != "none") Give("no kind of preview: " + event.param);
  view->UseEnduranceProactive(isWhite ? PREVIEW_BREAK::WHITE
                              : isRed ? PREVIEW_BREAK::RED
                                      : PREVIEW_BREAK::NONE,
                              parts[1] == "1");
}
void TriggerPreview(Owner owner, const One& event) {
  if (auto view = EnduranceViewOf(owner); view && Hero(owner))
    view->TriggerPreviewWhite(Ex::ParseInt(Split(event.param, ',')[0]));
}
// Runs an EnduranceView method without arguments for heroes and for monsters with an ordinary bar.
template <void (EnduranceView::*Operation)()>
void OfView(Owner owner, const One&) {
  if (auto view = EnduranceViewOf(owner)) (view.Get()->*Operation)();
}
void Stagger(Owner owner, const One& event) {
  // Only the frames are used, and the animation name stays empty. StaggerBoss is the counterpart
  // for bosses and takes more parts.
  if (auto view = EnduranceViewOf(owner)) view->SwitchStaggerStatus(FrameSeconds(Split(event.param, ',')[0]), "");
}
void StaggerBoss(Owner owner, const One& event) {  // "frames,endurance to recover,animation"
  auto monster = owner.As<EnitiyMonsterBase>();
  const auto bar = monster ? monster->m_ActorCtrl->HPBar : nullptr;
  if (!bar || !bar->IsBoss) return;
  const auto parts = Parts(event.param, 2);
  // The animation may be left out: "60,25.5" staggers for 60 frames with 25.5 endurance to recover
  // and an empty name.
  bar->CurEnduranceView4Boss->EnterStaggerStatus(FrameSeconds(parts[0]), Ex::ParseFloat(parts[1]),
                                                 parts.size() > 2 ? parts[2] : "");
}
void Recover(Owner owner, const One& event) {
  if (!Hero(owner) && !Monster(owner)) return;
  // The order is hp, endurance, energy, and all three have to be given; write 0 for a gauge that
  // should stay as it is.
  const auto parts = Parts(event.param, 3);
  UnitBaseInfo& unit = Unit(owner);
  unit.RecoverHP(Strict<float>(parts[0]), owner);
  const float endurance = Strict<float>(parts[1]), energy = Strict<float>(parts[2]);
  // The unit's endurance logic need not be an EnduranceSystem. If it is another kind or null, the
  // cast gives null and only this gauge is skipped; hp and energy are still added.
  if (auto logic = dynamic_cast<EnduranceSystem*>(unit.EnduranceLogic().Get())) logic->RecoverEndurance(endurance);
  unit.EnergyLogic()->AddEnergy(energy);
}

void DeductEndurance(Owner owner, const One& event) {
  // Heroes have a view too, so they are excluded by hand. What remains is monsters with an
  // ordinary bar.
  if (auto view = EnduranceViewOf(owner); view && !Hero(owner))
    view->EnduranceCostReactive(Ex::ParseFloat(event.param));
}
void EndRage(Owner owner, const One&) {
  // Calls the callback for empty energy directly; no energy is taken off here.
  if (Hero(owner)) Unit(owner).EnergyLogic()->TriggerEnergyZeroCallback();
}
void EndFinal(Owner owner, const One&) {
  // The two branches look alike but cannot be merged simply: each passes the actor as its own type
  // to the logic of its own info object.
  if (auto hero = Hero(owner))
    hero->roleInfo->EnergyLogic()->TriggerEnergyFinalEndCallback(hero);
  else if (auto monster = Monster(owner))
    monster->monsterInfo->EnergyLogic()->TriggerEnergyFinalEndCallback(monster);
}
void SetAttackSign(Owner owner, const One& event) {
  auto monster = owner.As<EnitiyMonsterBase>();
  // Boss and ordinary bars are treated alike here. Exactly 1 shows the sign, any other number
  // hides it, and ResetAttackSign hides it whatever the parameter was.
  if (monster && monster->m_ActorCtrl->HPBar)
    monster->m_ActorCtrl->HPBar->SetSign(HPBarSignType::Attack, Strict(event.param) == 1);
}
void ResetAttackSign(Owner owner, const One&) {
  auto monster = owner.As<EnitiyMonsterBase>();
  if (monster && monster->m_ActorCtrl->HPBar) monster->m_ActorCtrl->HPBar->SetSign(HPBarSignType::Attack, false);
}

using U = UnitBaseInfo;
using S = StateEventType;
// Each row ties an event name to its handler and, where there is one, to a second handler that
// takes the effect back. For flags the second one writes false rather than the earlier value:
// INVINCIBLE_OPEN sets true, then false, even if the unit was invincible before. Rows without a
// second handler, such as LocKEntityHP, leave their effect until another event changes it.
constexpr Behaviour kEvents[] = {
    {Name::HITDODGE_AREA_OPEN, Set<&U::CanHitDodge, true>, Set<&U::CanHitDodge, false>},
    {Name::HITDODGE_AREA_CLOSE, Set<&U::CanHitDodge, false>, Set<&U::CanHitDodge, false>},
    {Name::SENIORDODGE_AREA_OPEN, Set<&U::IsInSeniorDodgeArea, true>, Set<&U::IsInSeniorDodgeArea, false>},
    {Name::SENIORDODGE_AREA_CLOSE, Set<&U::IsInSeniorDodgeArea, false>, Set<&U::IsInSeniorDodgeArea, false>},
    {Name::INVINCIBLE_OPEN, Set<&U::IsInvincible, true>, Set<&U::IsInvincible, false>},
    {Name::INVINCIBLE_CLOSE, Set<&U::IsInvincible, false>, Set<&U::IsInvincible, false>},
    {Name::NORMAL_DODGE_AREA_OPEN, Set<&U::IsInNormalDodgeArea, true>, Set<&U::IsInNormalDodgeArea, false>},
    {Name::NORMAL_DODGE_AREA_CLOSE, Set<&U::IsInNormalDodgeArea, false>, Set<&U::IsInNormalDodgeArea, false>},
    {Name::PRE_IDLE_AREA_OPEN, Set<&U::IsInPreIdleArea, true>, Set<&U::IsInPreIdleArea, false>},
    {Name::PRE_DILE_AREA_CLOSE, Set<&U::IsInPreIdleArea, false>, Set<&U::IsInPreIdleArea, false>},
    {Name::HARMLESS_AREA_OPEN, Set<&U::IsInHarmlessArea, true>, Set<&U::IsInHarmlessArea, false>},
    {Name::HARMLESS_AREA_CLOSE, Set<&U::IsInHarmlessArea, false>, Set<&U::IsInHarmlessArea, false>},
    {Name::ENABLE_IN_AIR, Set<&U::IsInAir, true>, Set<&U::IsInAir, false>},
    {Name::DISABLE_IN_AIR, Set<&U::IsInAir, false>},
    {Name::RECOVERY_MAX_OPEN, Set<&U::IsInRecoveryMaxArea, true>, Set<&U::IsInRecoveryMaxArea, false>},
    {Name::RECOVERY_MAX_CLOSE, Set<&U::IsInRecoveryMaxArea, false>},
    {Name::END_BLOCK_STATUS, Set<&U::IsBlocking, false>},
    {Name::START_SKILL, StartSkill, ResetSkill},
    {Name::END_SKILL, EndSkill, ResetSkill},
    {Name::ROTATE_SPEED, SetRotateSpeed, StopRotation},
    {Name::MoveSpeed, SetMoveSpeed, ResetMoveSpeed},
    {Name::CHANGE_AI, ChangeAI},
    {Name::SET_GLOBAL_STRING, SetGlobalString},
    {Name::GOTO_ACTION, GoToAction},
    {Name::GOTO_ACTION_BY_GRAB, GoToActionByGrab},
    {Name::GOTO_BUFFDIE_ACTION, GoToBuffDieAction},
    {Name::START_CHARGE, StartCharge},
    {Name::START_DOUBLEHIT, StartDoubleHit},
    {Name::EXIT_HURT_STATUS, ExitHurt},
    {Name::ENTER_BEBROKEN_STATUS, EnterBeBroken},
    {Name::ENTER_BREAK_STATUS, EnterBreak},
    {Name::ENTER_BLOCK_STATUS, EnterBlock, Set<&U::IsBlocking, false>},
    {Name::INPUT_ROLL_WAIT, Send<S::STATE_EVENT_NORMAL_ROLL_INPUT_WAIT>},
    {Name::INPUT_ROLL_IMM, Send<S::STATE_EVENT_NORMAL_ROLL_INPUT_IMME>},
    {Name::INPUT_ROLL_FINISH, Send<S::STATE_EVENT_NORMAL_ROLL_INPUT_FINISH>},
    {Name::RESET_VARIANT_STATUS, ClearOfHero<&UnitRoleInfo::BInVariantSwitchStatus>},
    {Name::ALLOWN_AZIMUTH, AllowAzimuth},
    {Name::AddFemaleAnger, AddFemaleAnger},
    {Name::OpenFreeMove, OpenFreeMove, CloseFreeMove},
    {Name::LocKEntityHP, LimitHp},
    {Name::UnLocKEntityHP, UnlimitHp},
    {Name::START_BS, ChangeRage<&BSController::StartBS>},
    {Name::END_BS, ChangeRage<&BSController::EndBS>},
    {Name::OPEN_JOYSTICK_SKILL_MOVE, SteerSkill<true>, SteerSkill<false>},
    {Name::RESET_COMBO, ResetCombo},
    {Name::ChangeWeapon, ChangeWeapon, FinishWeaponChange},
    {Name::SickleCombo3, StartSickleCombo},
    {Name::SickleCombo3Over, EndSickleCombo},
    {Name::EnterDoVariant, DoZanshin},

    {Name::USE_ENDURANCE_PROACTIVE, UseEndurance},
    {Name::TRIGGER_PREVIEW_WHITE, TriggerPreview},
    {Name::ENTER_NATURE_RECOVER, OfView<&EnduranceView::EnterNatureRecover>},
    {Name::BREAK_NATURE_RECOVER, OfView<&EnduranceView::BreakNatureRecover>},
    {Name::SWITCH_STAGGER_STATUS, Stagger},
    {Name::PLAY_HuiFu, Recover},
    {Name::ENDURANCE_DEDUCT, DeductEndurance},
    {Name::TRIGGER_BS2NORMAL, EndRage},
    {Name::TRIGGER_FINAL2NORMAL, EndFinal},
    {Name::SET_ATTACK_STATE, SetAttackSign, ResetAttackSign},
    {Name::ENTER_STAGGER_STATUS, StaggerBoss},
};

}  // namespace

// The span points into a constexpr table with static storage, so callers may keep it for the whole
// run.
std::span<const Behaviour> NormalEvents::EventsOfStates() { return kEvents; }
