// The other ways in which a hero is hurt or dies: emissions, traps, thrown bodies, executions.
#include <algorithm>
#include <cmath>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/ShakeManager.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_role_property.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/scene/Random.h"
#include "features/guide/Lesson.h"
#include "features/session/NetPlayerManager.h"
#include "features/session/NetworkRoleServer.h"
#include "fx/EffectManager.h"
#include "fx/post/BlurManager.h"
#include "level/traps/SceneTrapCtrl.h"
#include "player/MotionState.h"
#include "ui/SmallWords.h"
#include "xml_data/data_XoqEmissionData.pb.h"

void EntityPlayerMain::BeHittedByEmission(Handle<EntityBase> attacker, Handle<XoqEmission> data) {
  // A dead attacker's blows no longer hurt, but the souls that fly out of him still heal.
  const bool isBlow = data->emissionData->emissiontype() == Data::SKILL;
  // Only blows are stopped here. The souls pass this line whatever state he is in.
  if (isBlow && (AppGlobal::IgnoreHurt || attacker->GetUnitInfo()->IsDie || !IsCanbeHurt())) return;
  UnitRoleInfo& role = *roleInfo;
  // Under IsSync nothing is added here; the limits below are applied all the same.
  const bool canHeal = !NetPlayerManager::IsSync;
  switch (data->emissionData->emissiontype()) {
    case Data::SKILL:
      // A blow that is sent back doesn't strike him; the two exclude each other.
      if (!SendsBack(attacker, *data->emissionData)) data->Strike(attacker, *this);
      // What comes out of the ground or falls can't be sent back.
      if (this == AppGlobal::m_MainPlayer.Get() && std::abs(data->object->Forward().y) < 0.5f) Teach(Lesson::Missile);
      break;
    case Data::SOUL_HP:  // percent
      if (canHeal) role.SetHp(role.Hp() + HpShare(role, Ex::ParseInt(data->param)));
      if (role.Hp() > role.HpMax()) role.SetHp(role.HpMax());
      break;
    case Data::SOUL_MP:
      // A share of the maximum, not of what he has: param 15 with mpMax 200 gives 30, and the next
      // line cuts 180 + 30 down to 200.
      if (canHeal) role.mp += Ex::ParseInt(data->param) * role.mpMax / 100;
      role.mp = std::min(role.mp, role.mpMax);
      break;
    case Data::OBJECT: Tip(data->param); break;
    default: break;
  }
}

bool EntityPlayerMain::SendsBack(Handle<EntityBase> attacker, const Data::XoqEmissionData& emission) {
  if (!roleInfo->IsInBackEmission) return false;
  // The row came in as const and may be in use elsewhere, so the new hurt id goes into a copy.
  auto back = MakeShared<Data::XoqEmissionData>(emission);
  back->set_hurtid(105038);
  // Height is dropped, so it flies level from him towards the attacker.
  const Vector3 way = (attacker->GetPos() - GetPos()).Flat();  // wherever he looks
  XoqEmission::Create(this, attacker, back, "", GetPos(), way, GetPos(), way, {});
  return true;
}

// Damage that knows no block. A null attacker is allowed, as with traps: then the row's
// extra_damage is taken as it stands, and energy, toughness and endurance are left alone. With an
// attacker TakeDirectHurt does the whole reckoning.
void EntityPlayerMain::DirectHurt(Ptr<Data::SkillHurt> sh, bool isAction, Handle<EntityBase> attacker,
                                  int32 direcHurtType) {
  if (AppGlobal::IgnoreHurt || isHitReturn(0) || !IsCanbeHurt()) return;
  if (!attacker) {
    if (!NetPlayerManager::IsSync && IsLifeTakenHere()) roleInfo->SetHp(roleInfo->Hp() - sh->extra_damage());
    // Set even if the life isn't taken here, because the number shown below is read from it.
    roleInfo->realHurt = sh->extra_damage();
  } else if (!NetPlayerManager::IsSync) {
    TakeDirectHurt(sh, isAction, attacker);
  }

  const bool isOwn = this == AppGlobal::m_MainPlayer.Get() || attacker == AppGlobal::m_MainPlayer;
  isOwn ? SoundManager::PlaySound(sh->sound_name()) : SoundManager::PlaySoundAt(m_EntityGo, sh->sound_name());
  if (!sh->effect_name().empty()) EffectManager::Instance()->PlayEffect(this, sh->effect_name(), {0, 1, 0.5f}, 0.5f);
  if (!NetPlayerManager::IsSync) NormalHurtView(false, roleInfo->realHurt);
  // The camera shakes only for monsters, and not for those that play like a player.
  if (auto monster = attacker.As<EntityMonsterNormal>(); monster && !monster->monsterInfo->IsPlayerAI())
    ShakeManager::Shake(sh->shake_name(), 0);
  if (!sh->blur_name().empty()) BlurManager::Blur(m_EntityGo, sh->blur_name(), AppGlobal::MCamera());
  // Comes last, after the damage and everything shown for it, since his entries may still get him
  // up.
  DieWithoutHp();
}

// Goes like TakeHit, but without block, facing or the separate rules of duels. The order is the
// same: the attacker's entries, the damage, the end for both sides, then energy.
void EntityPlayerMain::TakeDirectHurt(Ptr<Data::SkillHurt> sh, bool isAction, Handle<EntityBase> attacker) {
  attacker->GetUnitInfo()->EntryControl()->OnHitSomeone(this, sh->id());
  roleInfo->handleBeHurt(attacker, sh, 0);
  attacker->GetUnitInfo()->EntryControl()->OnHurtEnd();
  roleInfo->EntryControl()->OnHurtEnd();
  if (ChangeEnergy(*sh, false)) return;

  if (!roleInfo->BreakLogic()->BInBrokenAnimStatus) {
    const bool isBroken = breakJudge(attacker);
    const Toughness toughness = toughDeduct(attacker, sh);
    if (isBroken) {
      // Only the host of a duel makes him weak. The return below leaves out the endurance cost,
      // unlike the break in TakeHit, which charges one.
      if (GameAppStateManager::IsIn(GameAppState::BattlePVP) && AppGlobal::isServer()) Weaken();
      if (auto hero = attacker.As<EntityPlayerBase>()) hero->TakeBreakReward();
      return;
    }
    // Three things must agree: toughness didn't hold, the caller wants a reaction, and he doesn't
    // shrug it off. The endurance is paid in any case.
    if (toughness != Toughness::Held && isAction && !ShrugsOff(attacker)) React(*sh);
  }
  CostEndurance(static_cast<float>(sh->hitsp_atstamina()));
}

// In a duel a light attack isn't disturbed by a charged one.
bool EntityPlayerMain::ShrugsOff(Handle<EntityBase> attacker) const {
  auto hero = attacker.As<EntityPlayerMain>();
  return GameAppStateManager::IsIn(GameAppState::BattlePVP) && hero && CurrentMotionState == MotionState::LATTACK &&
         hero->CurrentMotionState == MotionState::LongAttack;
}

// A hero that has been broken in a duel has no endurance, and is weak for 3 s.
void EntityPlayerMain::Weaken() {
  // Emptied on every break, also when he is weak already. But then the timer isn't started again:
  // broken anew after 2 s, he is still weak for only 1 s more.
  roleInfo->EnduranceLogic()->SetCurEndurance(0);
  if (roleInfo->WeakState()) return;
  roleInfo->SetWeakState(true);
  // FightObjId keeps the timers of several heroes apart; with one shared key, removing the old
  // timer would end another hero's.
  const std::string key = "WeakState" + std::to_string(roleInfo->FightObjId);
  TimerBehaviour::Instance()->RemoveTimer(key);
  TimerBehaviour::After(3, Action<>(this, [this] { roleInfo->SetWeakState(false); }), false, key);
}

void EntityPlayerMain::HurtPercent(float percent) {
  // The percent is a fraction of the maximum HP: 0.25 of 2000 takes 500, however much he has left.
  HurtDamage(ToInt(static_cast<float>(roleInfo->HpMax()) * percent));
}

// Plain points without attacker or row. isHitReturn isn't asked, so invincibility doesn't help
// against it.
void EntityPlayerMain::HurtDamage(int32 damage) {
  if (AppGlobal::IgnoreHurt || !IsCanbeHurt() || !BattleSceneManager::Instance()->IsInLevel()) return;
  LoseHp(damage);
  DieWithoutHp();
}

void EntityPlayerMain::LoseHp(int32 points) {
  // Recorded before the return, so it is set even in a game that takes no life itself.
  roleInfo->realHurt = points;
  // In a duel only the host goes on; a guest gets neither loss, sound nor number from here.
  if (NetPlayerManager::IsSync || (GameAppStateManager::IsIn(GameAppState::BattlePVP) && !AppGlobal::isServer()))
    return;
  // Where his life isn't taken, the blow is still heard and seen.
  if (IsLifeTakenHere()) roleInfo->SetHp(roleInfo->Hp() - points);
  // A log has no row that would say how it feels.
  constexpr const char* kBlow = "hurt";
  IsSelfEntity() ? SoundManager::PlaySound(kBlow) : SoundManager::PlaySoundAt(m_EntityGo, kBlow);
  NormalHurtView(false, points);
}

// An execution: both play a matching action, and he is dead without any damage being reckoned.
// False means that nothing has been changed, so the caller may go on as if it hadn't been tried.
bool EntityPlayerMain::BeKilled(Handle<EntityBase> attacker) {
  if (!IsCanbeHurt() || !roleInfo->CanKilled()) return false;
  // Pairs are parted by commas, their halves by a colon. From "7:21,8:22" the second pair gives
  // the hero action 8 and the attacker 22.
  auto pairs = Split(roleInfo->RoleProperty()->bekilled_actions(), ',');
  auto pair = pairs[static_cast<size_t>(Random::Range(0, static_cast<int32>(pairs.size())))];
  auto actions = Split(pair, ':');  // the hero's and the attacker's
  if (actions.size() < 2) {
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "A death action is misconfigured: " + pair);
    return false;
  }
  // Set before the events, so that IsCanbeHurt refuses further hits while the action plays.
  roleInfo->IsDie = true;
  m_EntityGo->SetForward(-attacker->GetForward());
  // The attacker is put on the hero's own spot, and the hero turned against him, so both actions
  // start from one known position.
  attacker->m_EntityGo->SetPosition(GetPos());
  SendEvent(StateEventType::FSM_EVENT_BEKILLED, {Ex::ParseInt(actions[0])});
  attacker->SendEvent(StateEventType::FSM_EVENT_KILLED, {Ex::ParseInt(actions[1])});
  return true;
}

// It hurts where its player sees it, and the host, who takes life, hears of it.
void EntityPlayerMain::RunInto(TrapType trap, int32 hurt) {
  RunIntoLocal(trap, hurt);
  if (IsRelayed()) m_NetworkRoleServer->RunIntoServerRpc(trap, hurt);
}
void EntityPlayerMain::RunIntoLocal(TrapType trap, int32 hurt) {
  // What hurt means depends on the trap: points, hundredths of the maximum HP, or the id of a row.
  // Negative amounts become 0, as they would otherwise heal. A Blow without a row does nothing.
  switch (trap) {
    case TrapType::Kill: return DirectDie();
    case TrapType::FixedHurt: return HurtDamage(std::max(hurt, 0));
    case TrapType::PercentHurt: return HurtPercent(static_cast<float>(std::max(hurt, 0)) / 100);
    case TrapType::Blow:
      if (auto row = DataManager::Instance()->GetSkillHurt(hurt, 1)) DirectHurt(row, !playerAI, nullptr, -1);
      return;
    default: return;
  }
}

void EntityPlayerMain::DirectDie() {
  // Asks neither IsCanbeHurt nor isHitReturn, so nothing that protects from hits helps here. A
  // second call does nothing.
  if (roleInfo->IsDie || !IsLifeTakenHere()) return;
  roleInfo->SetHp(0);  // by that his friends hear of it
  // Set directly, not through DieWithoutHp: OnEnityDie isn't called here, so no entry gets the
  // chance to raise him.
  roleInfo->IsDie = true;
  SendEvent(StateEventType::FSM_EVENT_DIE);
}
