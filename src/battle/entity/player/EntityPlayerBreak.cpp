// Does a hero block a hit, and does the hit break it?
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/unit/HitDamage.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "data/DataManager.h"
#include "data/data_role_hurt_anim.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "features/quests/QuestNetInfo.h"
#include "features/session/NetworkRoleServer.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "xml_data/data_data_PVP_Function.pb.h"

namespace {

// Gives monsters and heroes a common measure: the AI state of the one, the motion state of the
// other, and an empty name for anything else.
std::string StateOf(Handle<EntityBase> entity) {
  if (auto monster = entity.As<EntityMonsterNormal>()) return monster->AIState();
  if (auto hero = entity.As<EntityPlayerMain>()) return hero->CurrentMotionState;
  return "";
}

}  // namespace

bool EntityPlayerMain::GetBlockstate(Handle<EntityBase> attacker) {
  if (!attacker || !IsFighter(*attacker->GetUnitInfo())) return false;
  // A hit is breaking only if both sides agree: this hero can be broken now and the attacker can
  // break now. BlockSkill stops every other hit, BlockBreak stops only breaking ones, and BlockAll
  // stops both.
  const bool isBreaking =
      roleInfo->BreakLogic()->BInCanBeBrokenStatus && attacker->GetUnitInfo()->BreakLogic()->BInCanBreakStatus;
  switch (roleInfo->blockType) {
    case UnitBlockType::BlockSkill: return !isBreaking;
    case UnitBlockType::BlockBreak: return isBreaking;
    case UnitBlockType::BlockAll: return true;
    default: return false;
  }
}

// True means that the hit breaks the hero; the break system then gets playBreakupAnim as its
// callback. Duels between heroes have two rules of their own, tried before the general one.
bool EntityPlayerMain::breakJudge(Handle<EntityBase> attacker) {
  if (!attacker || !IsFighter(*attacker->GetUnitInfo())) return false;
  auto own = roleInfo->BreakLogic();
  const bool canBreak = attacker->GetUnitInfo()->BreakLogic()->BInCanBreakStatus;
  const auto hero = attacker.As<EntityPlayerBase>();
  if (hero && GameAppStateManager::IsIn(GameAppState::BattlePVP)) {
    if (CurrentMotionState == MotionState::HATTACK && canBreak) {
      // A heavy attack in a duel can be broken without the hero's own flag being set. The hurt
      // types are left for the next state, so they must be stored before the switch that may lead
      // into it.
      sharedData4FSM = MakeShared<FSMData>(FSMData{UnitHurtType::CommmonBlow, UnitHurtType::Min});
      own->SwitchBebrokenStatus(On<&EntityPlayerMain::playBreakupAnim>(this));
      return true;
    }
    if (CurrentMotionState == MotionState::LongAttack && hero->CurrentMotionState == MotionState::LATTACK) {
      // A charged attack met by a light one plays the breaking animation, yet the answer is false:
      // the caller isn't to count it as a break.
      ForceChangeMotionState(MotionState::BREAKUP, {BrokenAnim()});
      return false;
    }
  }
  // The general rule, also for duels that matched neither case above: both flags are needed.
  if (!own->BInCanBeBrokenStatus || !canBreak) return false;
  own->SwitchBebrokenStatus(On<&EntityPlayerMain::playBreakupAnim>(this));
  return true;
}

// How it looks when the hero's attack is broken in its present stance.
std::string EntityPlayerMain::BrokenAnim() {
  constexpr auto kBreak = static_cast<int32>(UnitHurtType::CommmonBlow);
  // The row depends on the endurance status at this moment, so the animation must be asked for
  // when the break happens. The table needs a row for each hero, status and job sign used here.
  return DataManager::Instance()
      ->GetRoleHurtAnim(roleInfo->property_id, roleInfo->ThisEnduranceSys()->CurStatus(), kBreak, false,
                        roleInfo->JobSign)
      ->be_broken_anim();
}

void EntityPlayerMain::playBreakupAnim(std::string animName) {
  Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "The hero breaks with " + animName);
  // The same animation plays in either case, but a duel puts the hero into STAGGER and other
  // fights into BREAKUP.
  ForceChangeMotionState(
      GameAppStateManager::IsIn(GameAppState::BattlePVP) ? MotionState::STAGGER : MotionState::BREAKUP, {animName});
}

EntityPlayerMain::Toughness EntityPlayerMain::toughDeduct(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh) {
  auto toughness = roleInfo->ToughLogic();
  // The armour break is reset before the attacker is tested, so even a hit that ends as Unjudged
  // clears it. Otherwise the answer tells whether this deduction broke the toughness.
  toughness->ResetArmorBreakStatus();
  if (!attacker || !IsFighter(*attacker->GetUnitInfo())) return Toughness::Unjudged;
  return toughness->DeductToughness(static_cast<float>(sh->toughness_cutdown())) ? Toughness::Broken : Toughness::Held;
}

// In a duel a charged attack breaks a heavy one, a light one shrugs off a heavy one, and a charged one a light one.
void EntityPlayerMain::PVPState(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh) {
  // This is a reference to the live state, while the attacker's state is a copy.
  const std::string& mine = CurrentMotionState;
  const std::string theirs = StateOf(attacker);
  // The three returns here cost the hero no toughness at all.
  if (mine == MotionState::STAGGER) return;
  if (mine == MotionState::LATTACK && theirs == MotionState::HATTACK) return;
  if (mine == MotionState::LongAttack && theirs == MotionState::LATTACK) return;
  // Only a heavy attack met by a charged one goes on to lose endurance. Every other pair that gets
  // here loses toughness alone.
  if (mine != MotionState::HATTACK || theirs != MotionState::LongAttack) {
    toughDeduct(attacker, sh);
    return;
  }

  constexpr int32 kBreakState = 1;
  auto row = DataManager::Instance()->GetPVPFuction(roleInfo->property_id, roleInfo->JobSign, kBreakState);
  if (!row) {
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "The duel table has no row for this hero");
    return;
  }
  auto endurance = roleInfo->EnduranceLogic();
  // The cut is a share of the maximum, not of what is left. With a maximum of 200 and a cutdown of
  // 30 the loss is 60, so a hero with 50 left is asked to go to -10 and meets the test for a break
  // below.
  endurance->SetCurEndurance(endurance->CurEndurance() -
                             endurance->MaxEndurance() * static_cast<float>(row->endurance_cutdown()) / 100);
  toughDeduct(attacker, sh);
  // Only the server of a duel announces the break, and it needs the hero's network object for
  // that.
  if (endurance->CurEndurance() <= 0 && AppGlobal::isInPvp && AppGlobal::isServer()) {
    Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "The host is told of a break: " + m_NetworkRoleServer->object->name);
    // The row's own animation comes first; BrokenAnim fills in if it is empty. The speed is in
    // hundredths, so 80 is sent as 0.8.
    std::string anim = row->broken_anim().empty() ? BrokenAnim() : row->broken_anim();
    m_NetworkRoleServer->JXSendSetBreakActioClientRpc(kBreakState, anim, static_cast<float>(row->anim_speed()) / 100);
  }
  // Counted when the attacker is this window's own player, even if endurance hasn't run out.
  if (attacker == AppGlobal::m_MainPlayer) QuestNetInfo::pvPCount.HattackBreakCount++;
}

void EntityPlayerMain::StaggerBrokenAnim(int32 brokeID, const std::string& brokenAnim, float animSpe) {
  Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "A stagger is broken: " + m_NetworkRoleServer->object->name);
  ForceChangeMotionState(MotionState::STAGGER, {brokenAnim});
  // This speed outlasts the call; ExitHurtStatus takes it off again with -1.
  SetAbsoluteAnimSpeed(animSpe);
  SoundManager::PlaySound(31892);
  EffectManager::Instance()->PlayEffectTransform(m_EntityGo, "l010@hurt4_S_eff", Vector3::zero, 4, false,
                                                 [](Handle<EffectPrefabCtrl> effect) {
                                                   // The scale is set in the callback, which receives
                                                   // the effect once there is one to change.
                                                   effect->object->localScale = {0.5f, 0.5f, 0.5f};
                                                 });
  MonsterHpBarManager::Instance()->AddBreakAnimBar(m_EntityGo, false, this);
}

void EntityPlayerMain::ExitHurtStatus(int32 type) {
  roleInfo->ToughLogic()->ResetArmorBreakStatus();
  roleInfo->BreakLogic()->ResetBrokenAnimStatus();
  // Only a hero still in one of the states named below is sent to idle. One who has moved on to an
  // attack keeps it, so the end of an old hit doesn't cut his new move short. In a duel, leaving
  // HIT is a local change.
  const std::string& state = CurrentMotionState;  // he may strike or roll by now
  // The host of a duel has seen a hit end before his guest does, and obeys his next press already.
  if (state == MotionState::HIT && GameAppStateManager::IsIn(GameAppState::BattlePVP))
    ForceChangeMotionStateLocal(MotionState::IDLE);
  else if (state == MotionState::HIT || state == MotionState::STAGGER || state == MotionState::BREAKUP ||
           state == MotionState::IDLE)
    ForceChangeMotionState(MotionState::IDLE);
  // Runs whatever the state, so that a speed set for a stagger doesn't carry over into the next
  // move.
  SetAbsoluteAnimSpeed(-1);
}

// Goes to idle without looking at the current state, unlike ExitHurtStatus.
void EntityPlayerMain::OnStaggerExitHandler(std::string animName) { ForceChangeMotionState(MotionState::IDLE); }

void EntityPlayerMain::EnterBreakStatus(float seconds, Action<> ended) {
  // The time and the callback are handed to the break system; the hero keeps neither.
  roleInfo->BreakLogic()->EnterBreakStatus(seconds, ended);
}
void EntityPlayerMain::EnterBebrokenStatus(float seconds, const std::string& animName) {
  roleInfo->BreakLogic()->EnterBebrokenStatus(seconds, animName);
}
