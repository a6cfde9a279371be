/*
 * Plays skills, blocks, the charged hammer, bond and ghost god skills, and changes of weapon or
 * variant. In most states Enter turns a slot or another argument into animation names, Process
 * plays the first of them, and later events or elapsed time choose the rest. Enter has to run
 * first, because Process and NeedEnergy read what it has looked up. Cool-downs live in the owner's
 * skillUseCtrl and not in the states, so they outlast them. Marks set on the role for the length
 * of a state are taken back in Exit.
 */
#include "player/states/SkillStates.h"

#include "audio/SoundManager.h"
#include "battle/action/ActionEventDataBase.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_skill.pb.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_skill_upgrade.pb.h"
#include "data/data_yoke.pb.h"
#include "engine/scene/Time.h"
#include "features/guide/GuideFightingManager.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectManager.h"
#include "fx/avatar/WeaponImprintEffectBase.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/BSFemaleController.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using enum StateEventType;
using enum UnitSkillSlotType;

namespace {

// What the slot's skill plays with the weapon's imprint, or else the skill itself.
std::vector<std::string> ActionsOf(UnitRoleInfo& role, UnitSkillSlotType slot, Shared<Data::SkillUpgrade>& skill,
                                   bool byImprint = true) {
  // The imprint goes first. If it names actions, the skill isn't looked up and the caller's
  // pointer keeps what it held.
  std::string actions = byImprint ? role.GetImprintActions(slot) : "";
  if (actions.empty()) {
    skill = role.GetCurSkill(slot);
    if (skill) actions = skill->actions();
  }
  if (actions.empty())
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "No skill to play in the slot ", static_cast<int32>(slot));
  // Block and the charged hammer read entry 0 without asking for the size, so they count on at
  // least one entry, even an empty one.
  return Split(actions, ',');
}

// No skill costs nothing, so NeedEnergy can be asked even where none was found.
int32 EnergyOf(const Shared<Data::SkillUpgrade>& skill) { return skill ? skill->energy_expend() : 0; }

}  // namespace

// ---- Skills of the slots

int32 PlayerStateSkill::NeedEnergy(EntityPlayerBase& owner, const Args& args) { return EnergyOf(skill_); }

void PlayerStateSkill::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetCrossFadeEnabled(false);
  IStatePlayer::Enter(owner, args);
  const int32 what = args.at(0).Or(0);  // a slot, or the skill itself
  // Slots and skill ids share one argument, told apart by size: whatever is above Hammer_switch is
  // an id. A new slot with a higher number would be taken for a skill.
  if (what > static_cast<int32>(Hammer_switch)) {
    SlotType = NONE;
    skillID_ = what;
    auto row = DataManager::Instance()->GetSkillUpgradeOrigin(what);
    if (!row) Give("no skill " + std::to_string(what));
    // The table only gives a row, while skill_ shares ownership, so it gets a copy of its own.
    skill_ = MakeShared<Data::SkillUpgrade>(*row);
    actions_ = Split(owner.roleInfo->ActionsOf(*row), ',');
  } else {
    SlotType = static_cast<UnitSkillSlotType>(what);
    // Read once on entry, so that a change of the special state in between can't alter what
    // Process does.
    if (SlotType == Hammer_switch) isNeedCD_ = !owner.roleInfo->Special_hammer_state;
    // The hurt slot passes false and so plays its own skill, whatever the imprint.
    actions_ = ActionsOf(*owner.roleInfo, SlotType, skill_, SlotType != Hurt_slot);
  }
  IsPursueAreaOpen = false;
  // Presses gathered during an earlier skill must not count for this one.
  IsPressAttack.clear();
  if (IsOwnHero(owner)) AchievementMangaer::UseOtherAtatac();
}

void PlayerStateSkill::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  if (IsOwnHero(owner)) CountSkill();
  if (SlotType == Hammer_switch) {
    // SwitchHammer chooses its own animation, so the common choice below must not run after it.
    if (isNeedCD_) return SwitchHammer(owner);
    owner.m_ActorCtrl->skillUseCtrl->ResetSkillHammerCD();
  }
  // In a sickle combo the second action replaces the first, provided the skill has one.
  PlayAnim(owner, owner.roleInfo->IsInSickleCombo && !Action(1).empty() ? Action(1) : Action(0));
}

void PlayerStateSkill::CountSkill() const {
  auto guide = GuideFightingManager::Instance();
  switch (SlotType) {
    case Grab_slot: guide->CheckGuideFightingStage(GuideFightEnum::Stage_SkillGrab); break;
    case Counteraatack_slot: guide->CheckGuideFightingStage(GuideFightEnum::Stage_Block); break;
    case Hurt_slot: guide->CheckGuideFightingStage(GuideFightEnum::Stage_SkillHurt); break;
    // Returns from the whole method, so the daily tasks below count for grab, counter and hurt
    // skills but not for other slots.
    default: return;
  }
  const auto imprint = WeaponImprintEffectCtrl::OfOwnHero();
  if (imprint == Proto::Com::Fire) DailyTaskManager::Instance()->Record(DailyTaskType::FIRE, 1, false);
  if (imprint == Proto::Com::Ice) DailyTaskManager::Instance()->Record(DailyTaskType::ICE, 1, false);
}

// Each switch that found its cool-down over makes the next one stronger.
void PlayerStateSkill::SwitchHammer(EntityPlayerBase& owner) {
  auto& role = *owner.roleInfo;
  if (owner.m_ActorCtrl->skillUseCtrl->GetCurrSkillHammer2CDPer() == 0)
    role.SetProHammerAttackCount(role.ProHammerAttackCount() + 1);
  const int32 count = role.ProHammerAttackCount();
  // Counts 0 and 1 play action 1, a count of 2 plays action 2, and from 3 on it is action 3.
  // Action 0 is what Process plays when no cool-down is needed.
  PlayAnim(owner, Action(count > 2 ? 3 : count == 2 ? 2 : 1));
  role.SetProHammerAttackCount(0);
  owner.m_ActorCtrl->skillUseCtrl->StartSkillHammerCD();
}

bool PlayerStateSkill::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // The grab has caught someone: the second action carries it on. Without one the first just plays
  // to its end.
  if (event == FSM_EVENT_GRAB && SlotType == Grab_slot && !Action(1).empty()) PlayAnim(owner, Action(1));
  // A grab or hurt skill can be broken off into a block. The argument is a slot and no string, so
  // PlayerStateBlock::Enter finds no answer in it and keeps the block's own first action.
  if (event == STATE_EVENT_NORMAL_BS_SKILL_SLOT2_BUTTON_PRESS && (SlotType == Grab_slot || SlotType == Hurt_slot))
    Force(owner, MotionState::Block, {Counteraatack_slot});
  // The result is dropped and StartAnything isn't called, unlike in the bond state below.
  IStatePlayer::UpdateStateEvent(owner, event, args);
  return true;
}

// ---- Block and counter

bool PlayerStateBlock::ProCounterattackOpen() {
  constexpr int32 kCounteringJob = 1001;
  auto store = Store();
  // Both must hold. Otherwise the block is a plain one: no counters on a press, and no cool-down
  // started by Exit.
  return store->ProCounterAttackCount >= 1 && store->RoleJob() == kCounteringJob;
}

void PlayerStateBlock::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetCrossFadeEnabled(false);
  IStatePlayer::Enter(owner, args);
  // Goes from Start to BlockSucc when the animation begins, to HitSucc when a blow lands, back to
  // BlockSucc with each counter, and to End when the series is over.
  counterState_ = UnitCounterState::Start;
  // Null if the argument is something other than a string, such as the slot that PlayerStateSkill
  // passes.
  const auto answer = args.empty() ? nullptr : args[0].As<std::string>();  // to a blow that it has blocked
  Shared<Data::SkillUpgrade> skill;
  actions_ = ActionsOf(*owner.roleInfo, Counteraatack_slot, skill);
  // Replaces the first action only; the counters still come from entries 1 and 2.
  if (answer && !answer->empty()) actions_[0] = *answer;
  if (IsOwnHero(owner)) AchievementMangaer::UseOtherAtatac();
}

void PlayerStateBlock::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  if (IsOwnHero(owner)) GuideFightingManager::Instance()->CheckGuideFightingStage(GuideFightEnum::Stage_Block);
  // Without an animation the state stays at Start, and from there neither a landed blow nor a
  // press leads to a counter.
  if (actions_[0].empty()) return;
  counterState_ = UnitCounterState::BlockSucc;
  PlayAnim(owner, actions_[0]);
}

void PlayerStateBlock::Exit(EntityPlayerBase& owner, const Args& args) {
  counterState_ = UnitCounterState::None;
  if (!ProCounterattackOpen()) return;
  // Also covers a block that ended before its counters were used up. The count starts afresh with
  // the next one.
  owner.m_ActorCtrl->skillUseCtrl->StartSkillBlockCD();
  counters_ = 0;
}

bool PlayerStateBlock::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // A hit ends here with false; neither the counters nor the base class get to see it.
  if (event == FSM_EVENT_HIT) return false;
  if (ProCounterattackOpen()) {
    // Needs BlockSucc, so a blow that lands after End can't open the series again.
    if (event == FSM_EVENT_HIT_TARGET && counterState_ == UnitCounterState::BlockSucc)
      counterState_ = UnitCounterState::HitSucc;
    else if (event == STATE_EVENT_NORMAL_BS_SKILL_SLOT2_BUTTON_PRESS)
      Counter(owner);
  }
  IStatePlayer::UpdateStateEvent(owner, event, args);
  return true;
}

void PlayerStateBlock::Counter(EntityPlayerBase& owner) {
  auto skills = owner.m_ActorCtrl->skillUseCtrl;
  if (counterState_ == UnitCounterState::HitSucc) {
    // Back to waiting: each further counter needs another landed blow first.
    counterState_ = UnitCounterState::BlockSucc;
    // Odd counters play entry 2 and even ones entry 1, so the order is 2, 1, 2, 1. A shorter list
    // falls back to its last entry.
    const size_t action = ++counters_ % 2 == 1 ? 2 : 1;
    PlayAnim(owner, actions_[std::min(action, actions_.size() - 1)]);
    // The count rises by one at a time, so the comparison with 4 holds once in a series.
    if (counters_ == 4 && IsOwnHero(owner))
      AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::FiveBlock, 1, true);
    // With two counters allowed, the first returns here and the second goes on to End and the
    // cool-down.
    if (counters_ != Store()->ProCounterAttackCount) return;
  } else if (counterState_ != UnitCounterState::BlockSucc) {
    return;
  }
  counterState_ = UnitCounterState::End;
  skills->StartSkillBlockCD();
}

// ---- Charged hammer

namespace {

// One stage of the charge: the time from which it holds, what is shown and heard when it is
// reached, and the clips for standing, walking and striking.
struct ForceStage {
  float from;  // s
  int32 effect;
  const char* effectName;
  int32 sound;
  const char *stand, *walk, *strike;
};
// The empty entry at 0 lets a stage number serve as index. The times must rise, because StageOf
// searches from the top and takes the first that fits.
constexpr ForceStage kForceStages[] = {{},
                                       {0.5f, 12042, "role01@Charge_Hammer_flashing_03_eff", 8058,
                                        "Charge_Hammer_stand01", "Charge_Hammer_walk01", "Charge_attack01_Hammer"},
                                       {2, 12041, "role01@Charge_Hammer_flashing_02_eff", 8056, "Charge_Hammer_stand02",
                                        "Charge_Hammer_walk02", "Charge_attack02_Hammer"},
                                       {3, 12040, "role01@Charge_Hammer_flashing_01_eff", 8055, "Charge_Hammer_stand03",
                                        "Charge_Hammer_walk03", "Charge_attack03_Hammer"}};
constexpr float kPoseFade = 0.1f;

// How long another player has held the button his own game knows. Here it counts while the hammer is seen up.
void CountForOthers(EntityPlayerBase& owner) {
  auto hero = dynamic_cast<EntityPlayerMain*>(&owner);
  // The clips for standing and walking begin with this name and the strikes don't, so the count
  // stops with the blow.
  if (hero && hero->IsMirror() && hero->m_ActorCtrl->m_AnimCtrl->NowAnimName().starts_with("Charge_Hammer"))
    hero->ForceTime += Time::deltaTime;
}

float ChargedTime(EntityPlayerBase& owner) {
  auto hero = dynamic_cast<EntityPlayerMain*>(&owner);
  // A player that is no EntityPlayerMain has no charge and stays at stage 0.
  return hero ? hero->ForceTime : 0;
}
int32 StageOf(EntityPlayerBase& owner) {  // 0 below the first
  const float time = ChargedTime(owner);
  // After 2.4 s stage 3 fails, as it needs 3 s, and stage 2 fits. After 0.3 s all three fail and 0
  // is left.
  int32 stage = 3;
  while (stage > 0 && time < kForceStages[stage].from) stage--;
  return stage;
}

}  // namespace

int32 PlayerStateForce::NeedEnergy(EntityPlayerBase& owner, const Args& args) { return EnergyOf(skill_); }

void PlayerStateForce::Enter(EntityPlayerBase& owner, const Args& args) {
  IStatePlayer::Enter(owner, args);
  owner.SetCrossFadeEnabled(false);
  isOver_ = false;
  isShown_ = {};
  // One of the two poses is 0 and the other holds the stage shown. Starting at 1 means that
  // letting go of the stick at stage 1 plays nothing until he has walked.
  standPose_ = 1;
  walkPose_ = 0;
  SlotType = args.at(0).Or(NONE);
  actions_ = ActionsOf(*owner.roleInfo, SlotType, skill_);
}

void PlayerStateForce::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  PlayAnim(owner, actions_[0]);
}

void PlayerStateForce::Exit(EntityPlayerBase& owner, const Args& args) {
  owner.roleInfo->MoveSpeedScale3 = 0;
  // A mirror's time was counted here, so it is cleared here too, or the next charge would begin
  // with the old one.
  if (auto hero = dynamic_cast<EntityPlayerMain*>(&owner); hero && hero->IsMirror()) hero->ForceTime = 0;
}

// A stage that was skipped follows one frame later.
void PlayerStateForce::UpdateState(EntityPlayerBase& owner) {
  CountForOthers(owner);
  if (isOver_) return;
  // Highest first, one a frame: if the time leaps from 0.4 s to 2.1 s, stage 2 is shown now and
  // stage 1 in the next frame.
  for (int32 stage = 3; stage > 0; stage--)
    if (ChargedTime(owner) >= kForceStages[stage].from && !isShown_[static_cast<size_t>(stage)])
      return ShowStage(owner, stage);
}

void PlayerStateForce::ShowStage(EntityPlayerBase& owner, int32 stage) {
  isShown_[static_cast<size_t>(stage)] = true;
  EffectManager::Instance()->PlayEffectTransform(owner.m_EntityGo, kForceStages[stage].effectName, {}, 0.5f, true);
  // The flash is played for each player who charges, but the sound only for the own hero.
  if (IsOwnHero(owner)) SoundManager::PlaySound(kForceStages[stage].sound);
}

bool PlayerStateForce::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  const int32 stage = StageOf(owner);
  auto& anim = *owner.m_ActorCtrl->m_AnimCtrl;
  // isOver_ lets one release through, so there is one strike and one start of the cool-down.
  if (event == FSM_EVENT_FORCE_OVER && SlotType == Force_slot && !isOver_) {
    // A release before the first stage, say after 0.3 s, still strikes with the clip of stage 1.
    PlayAnim(owner, kForceStages[std::max(1, stage)].strike);
    owner.m_ActorCtrl->skillUseCtrl->StartSkillForceCD();
    isOver_ = true;
  } else if (event == FSM_EVENT_JOYSTICKEND && stage > 0 && standPose_ != stage) {
    standPose_ = stage;
    walkPose_ = 0;
    // The first stage starts without a fade, the later ones blend over 0.1 s.
    anim.Play(kForceStages[stage].stand, stage == 1 ? 0 : kPoseFade);
  } else if (event == FSM_EVENT_JOYSTICKMOVE && stage > 0 && standPose_ != 0 && walkPose_ != stage) {
    walkPose_ = stage;
    standPose_ = 0;
    anim.Play(kForceStages[stage].walk, kPoseFade);
  }
  IStatePlayer::UpdateStateEvent(owner, event, args);
  return true;
}

// ---- Bonds of soul cores

void PlayerStateYokeSkill::Process(EntityPlayerBase& owner, const Args& args) {
  auto row = args.empty() ? Ptr<const Ptr<Data::Yoke>>() : args[0].As<Ptr<Data::Yoke>>();
  // Without a bond nothing is played, and data_ keeps what it held.
  if (!row) return;
  data_ = *row;
  if (data_->active_action().empty()) return Console::Error("No animation for the bond " + std::to_string(data_->id()));
  PlayAnim(owner, data_->active_action());
}

void PlayerStateYokeSkill::Exit(EntityPlayerBase& owner, const Args& args) {
  // Tells that the state is over, whether the animation has ended or was cut short.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_YokeSkillStateExit, 0);
}

bool PlayerStateYokeSkill::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // Sent before the base class handles the end, so that if it leaves the state, the finish is
  // heard before the exit.
  if (event == STATE_EVENT_ANIMATION_PLAY_END && data_)
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_YokeAniFinish, 0);
  if (!IStatePlayer::UpdateStateEvent(owner, event, args)) return true;
  StartAnything(owner, event, args);
  return true;
}

// ---- Ghost gods

void PlayerStateGhostGodSkill::Enter(EntityPlayerBase& owner, const Args& args) {
  past_ = 0;
  state_ = PREPARE;
  owner.SetCrossFadeEnabled(false);
  IStatePlayer::Enter(owner, args);
  auto skill = owner.roleInfo->GetGhostGodSkill(args.at(0).Or(Proto::Com::GhostGodPos{}));
  if (!skill) {
    // Without a skill he still goes through all three phases, for two seconds and with the names
    // already in actions_, but without emissions or camera.
    stay_ = 2;
    emissionGroup_.clear();
    camera_.clear();
    return;
  }
  auto actions = Split(skill->actions(), ',');
  // Takes three names at most, for preparing, staying and finishing; a missing one keeps its
  // present value.
  for (size_t i = 0; i < std::min(actions.size(), actions_.size()); i++) actions_[i] = actions[i];
  auto parts = Split(skill->actions_data(), ',');
  // In order: the emission group, the camera, and the seconds to stay. With "a,b,3" the group is
  // a, the camera b, and he finishes after 3 s.
  emissionGroup_ = parts[0];
  if (parts.size() > 1) camera_ = parts[1];
  if (parts.size() > 2) stay_ = Ex::ParseFloat(parts[2]);
}

void PlayerStateGhostGodSkill::Process(EntityPlayerBase& owner, const Args& args) {
  auto hero = dynamic_cast<EntityPlayerMain*>(&owner);
  if (hero) MoveByAnimation(owner);
  PlayAnim(owner, actions_[state_]);
  if (!emissionGroup_.empty()) {
    // There may be no target in reach; the emissions are then played without one.
    auto sphere = BattleLogicManager::Instance()->SearchTarget(&owner, false, 100, true);
    EmissionManager::Instance()->PlayEmissionGroup(&owner, sphere ? sphere->entity : nullptr, emissionGroup_, "");
  }
  // A mirror must not move the camera of the one who watches.
  if (!owner.IsMirror() && !camera_.empty() && BattleSceneManager::Instance()->IsHeroCameraEnable)
    XoqEventManager::Instance()->SendEvent("AllCameraStartEvents", XoqTriggerActionType::HeroAnim_Start, {camera_});
}

void PlayerStateGhostGodSkill::UpdateState(EntityPlayerBase& owner) {
  if (state_ == FINISH) {
    if (owner.m_ActorCtrl->m_AnimCtrl->IsAnimEnd()) Rest(owner);  // also where there is no animation for it
    return;
  }
  past_ += Time::deltaTime;
  // Counted from Enter, so preparing is part of it: with 0.5 s of preparing and a stay of 2 s, 1.5
  // s are left. If preparing takes longer than that, he goes straight to the finish.
  if (past_ < stay_) return;
  state_ = FINISH;
  PlayAnim(owner, actions_[state_]);
}

bool PlayerStateGhostGodSkill::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // Other events end here, so an attack or the joystick can't break off the skill.
  if (event != STATE_EVENT_ANIMATION_PLAY_END) return true;
  if (state_ == FINISH) Rest(owner);
  // The end of the clip for staying is ignored; that phase is ended by time alone.
  if (state_ != PREPARE) return true;
  state_ = STAY;
  PlayAnim(owner, actions_[state_]);
  return true;
}

// ---- Weapons and stances

// He may have changed his style since the press, and another player's game may ask for anything. While the new style's
// figure is on its way, the old one's weapons take its place and vanish with it: the fight would stand for ever.
bool PlayerStateSwitchWeapon::PreEnter(EntityPlayerBase& owner, const Args& args) {
  if (IsOwnHero(owner) && Store()->DoingTestChangeJobSign()) return false;
  const auto weapon = args.at(0).Or(WeaponState::NORMAL);
  // Process uses the weapon as index into three names and calls the controller without a test, so
  // both must be settled before the state is entered.
  return owner.BSFController && weapon >= WeaponState::NORMAL && weapon <= WeaponState::TwoBlade;
}

void PlayerStateSwitchWeapon::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetCrossFadeEnabled(false);
  IStatePlayer::Enter(owner, args);
  owner.roleInfo->IsInPreIdleArea = false;
  weapon_ = args.at(0).Or(WeaponState::NORMAL);
}

void PlayerStateSwitchWeapon::Process(EntityPlayerBase& owner, const Args& args) {
  static constexpr const char* kActions[] = {"swtichgun", "swtichsword", "swtichblade"};
  if (dynamic_cast<EntityPlayerMain*>(&owner)) MoveByAnimation(owner);
  // NORMAL is the way back out of a stance; the others enter one or change it.
  if (weapon_ == WeaponState::NORMAL)
    owner.BSFController->EndBS();
  else
    owner.BSFController->StartBS(weapon_);
  PlayAnim(owner, kActions[static_cast<size_t>(weapon_)]);
}

// Interrupted or not, he has it now.
void PlayerStateSwitchWeapon::Exit(EntityPlayerBase& owner, const Args& args) {
  constexpr int32 kOfStances = 2;    // weapons whose blows these have
  if (!owner.BSFController) return;  // he has another style now
  // Has to come before CurWeaponState is read: the role takes its weapon from it.
  owner.BSFController->Finish();
  auto& role = *owner.roleInfo;
  role.WeaponId = static_cast<int32>(owner.BSFController->CurWeaponState);
  // Weapon 0 uses set 0, weapon 1 set 3 and weapon 2 set 4.
  role.InitFemaleComboSkill(role.WeaponId == 0 ? 0 : kOfStances + role.WeaponId);
  auto panel = IsOwnHero(owner) ? GameUIRoots::Get<FightUICommonPanel>() : nullptr;
  if (!panel) return;
  // Comes after the role has its new weapon and combo, so that the panel doesn't show the old
  // ones.
  panel->RefreshSkilllinkInfo();
  panel->LoadRole3killIcon(0);
  panel->ResetSkillLinkCD();  // that of the other weapon
}

bool PlayerStateSwitchWeapon::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // Other events do nothing here and don't reach the base class, so a press can't break off the
  // change.
  if (event == STATE_EVENT_ANIMATION_PLAY_END) Rest(owner);
  return true;
}

void PlayerStateVariant::Enter(EntityPlayerBase& owner, const Args& args) {
  // Holds from here until Exit, which clears it however the state ends.
  owner.roleInfo->BInVariantSwitchStatus = true;
  IStatePlayer::Enter(owner, args);
}
void PlayerStateVariant::Process(EntityPlayerBase& owner, const Args& args) {
  PlayAnim(owner, args.at(0).Or(std::string()));
}
void PlayerStateVariant::Exit(EntityPlayerBase& owner, const Args& args) {
  owner.roleInfo->BInVariantSwitchStatus = false;
  // One class serves several variant states, told apart by name; only this one closes the final
  // skill on the panel.
  if (name != MotionState::VARIANT_3 || !IsOwnHero(owner)) return;
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->EndFinalSkill();  // interrupted or not
}
