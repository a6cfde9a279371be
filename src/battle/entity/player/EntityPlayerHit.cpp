// A hero is hit, or hits: from "was it hit at all" to the number on the screen.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/HitPlace.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/CalculationFormula.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/scene/Time.h"
#include "features/session/NetPlayerManager.h"
#include "features/session/NetworkRoleServer.h"
#include "features/trial/TTOBManager.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "ui/Holds.h"
#include "ui/bars/HudTextManager.h"

namespace {

// One effect for each element of the attacker's weapon, or one for all.
std::string EffectOfHit(const Data::SkillHurt& sh, Handle<EntityBase> attacker) {
  // The row names its effects in one string, parted by commas. With "a,b,c", element 2 picks "b";
  // element 0 or 4 lies outside the list and falls back to "a".
  std::vector<std::string> effects = Split(sh.effect_name(), ',');
  auto monster = attacker.As<EntityMonsterNormal>();
  bool hasWeapon = attacker.As<EntityPlayerMain>() || (monster && monster->isRoleMonster);
  if (!hasWeapon || sh.skill_ratio_type() >= 2) return effects[0];
  auto element = static_cast<size_t>(attacker->GetUnitInfo()->WeaponElement());
  return effects[element >= 1 && element <= effects.size() ? element - 1 : 0];
}

// Runs as the callback of PlayEffect, so all three handles are tested again here. The effect is
// turned towards the blow in either case, but moved only when hitPos is zero, which stands for a
// hit without a known point of contact.
void PlaceHitEffect(Handle<SceneObject> effect, Handle<EntityPlayerMain> hero, Handle<EntityBase> attacker,
                    Vector3 hitPos) {
  if (!hero || !attacker || !attacker->m_EntityGo) return;
  const float height = TurnHitEffect(effect, *attacker);
  if (hitPos == Vector3::zero) effect->SetPosition(SideOfBody(*hero, *attacker, height));
}

// Both stand still, or everything does, for the moment in which the blow lands.
void StopForHit(Handle<EntityBase> hero, Handle<EntityBase> attacker, const Data::SkillHurt& sh) {
  // The row holds thousandths: slow_speed 50 and slow_delay 120 mean a speed of 0.05 for 0.12 s.
  // Without a delay nothing is slowed, and so nothing has to be undone.
  if (sh.slow_delay() <= 0) return;
  const float speed = static_cast<float>(sh.slow_speed()) / 1000;
  const float seconds = static_cast<float>(sh.slow_delay()) / 1000;
  Action<> goOn;
  if (sh.slow_type() == 0) {
    // Called twice, now and when the time is up. It keeps handles and tests them on each call,
    // because either of the two may be gone by then.
    auto setSpeed = [hero, attacker](float value) {
      for (auto entity : {hero, attacker}) {
        if (!entity) continue;
        entity->SetEffectSpeed(value);
        entity->SetAnimSpeed(value);
      }
    };
    setSpeed(speed);
    goOn = [setSpeed] { setSpeed(1); };
  } else if (sh.slow_type() == 1) {
    AppGlobal::SetTimerScale(speed);
    goOn = [speed] { EndTimerScale(speed); };
  } else {
    // An unknown type has slowed nothing, so no timer may be started for it.
    return;
  }
  TimerBehaviour::After(seconds, goOn);
}

}  // namespace

// The gate that blows, direct damage and executions all pass. It asks only whether he can be
// harmed at all; invincibility and dodging are the matter of isHitReturn.
bool EntityPlayerMain::IsCanbeHurt() const {
  if (BSController && BSController->IsInBSAnimating()) return false;
  // In a film he can't defend himself, and others may have come to disturb him.
  if (PlayerAIeditor::isInMovieStory && this == AppGlobal::m_MainPlayer.Get()) return false;
  // What a layer's bosses have left behind can't cost the run: it is won.
  if (TTOBManager::Instance()->bRuning && !BattleLogicManager::Instance()->EnimyExist()) return false;
  // Both the flag and the motion state count. IsDie is set before the death event is sent, so a
  // second hit is refused even while the state machine hasn't yet changed its state.
  return !roleInfo->IsDie && CurrentMotionState != MotionState::DEAD && CurrentMotionState != MotionState::BS_DEAD;
}

// The order of these tests is the rule. Outside a level every hit is turned away; inside one,
// CanHitReturn lets it through whatever else protects him. This isn't a mere question: in the
// dodge area it also plays the dodge, so ask once for each hit.
bool EntityPlayerMain::isHitReturn(int32 dogeType) {
  if (!BattleSceneManager::Instance()->IsInLevel()) return true;
  if (roleInfo->CanHitReturn) return false;
  // Comes before the dodge area, so that an invincible hero doesn't start a dodge he has no need
  // of.
  if (roleInfo->IsInvincible || roleInfo->BuffInvincible) return true;
  if (roleInfo->IsInSeniorDodgeArea) {
    m_ActorCtrl->skillUseCtrl->PlaySeniorDodge(dogeType);
    return true;
  }
  return roleInfo->IsInHarmlessArea;
}

// A hit passes three gates: can he be hurt, is it a friend's, is it turned away. Behind them come
// the grab, the damage with its view, the pause, a shock if he is electrified, and death last.
// With ignoreInvincible isHitReturn isn't called at all, so no dodge is played either.
void EntityPlayerMain::BeHitted(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh, Vector3 HitPos,
                                bool ignoreInvincible, int32 reduceByEmission, bool isGrabSkill) {
  if (!sh || AppGlobal::IgnoreHurt || !IsCanbeHurt()) return;
  if (AreFriends(*attacker->GetUnitInfo(), *roleInfo) && !sh->teammate_damage()) return;
  if (!ignoreInvincible && isHitReturn(0)) {
    // The exchange closes the window that ShowParry has opened, whether it has run out or not, so
    // one parry yields sparks for one hit at most.
    if (std::exchange(awaitsSparksUntil_, 0) > Time::time)
      ShowHit(sh->block_sound(), sh->block_effect(), attacker, HitPos);
    return;
  }

  if (isGrabSkill || sh->atk_type() == static_cast<int32>(UnitHurtType::SkillGrab)) ProcessGrab(attacker);
  processNormalHurt(sh, attacker, HitPos, reduceByEmission);
  StopForHit(this, attacker, *sh);

  // The shock goes straight to processNormalHurt, past the gates above, and can't set off another.
  // The flag is cleared even if the row is missing, so it lasts for one hit.
  if (roleInfo->isElectrified) {
    if (auto shock = DataManager::Instance()->GetSkillHurt(roleInfo->ElectriHurtID, 1))
      processNormalHurt(shock, attacker, Vector3::zero, 0);
    roleInfo->isElectrified = false;
  }
  // Only the flag is looked at here, not the HP: whatever took the life must have set IsDie by
  // now.
  if (roleInfo->IsDie && !IsMirror()) SendEvent(StateEventType::FSM_EVENT_DIE);
}

// The way in for damage without a point of contact. It doesn't ask isHitReturn, so neither
// invincibility nor a dodge helps, and it has to see to his death itself.
void EntityPlayerMain::ProcessNormalHurt(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, int32 reduceByEmission) {
  if (!IsCanbeHurt() || !BattleSceneManager::Instance()->IsInLevel()) return;  // who has won burns no further
  processNormalHurt(sh, attacker, Vector3::zero, reduceByEmission);
  DieWithoutHp();
}

void EntityPlayerMain::DieWithoutHp() {
  // The entries are asked while IsDie is still false, and the HP is read again afterwards. With 30
  // HP and a loss of 50 he stands at -20; if an entry sets him to 100, IsDie stays false and no
  // death event is sent.
  if (roleInfo->Hp() < 1 && !roleInfo->IsDie) roleInfo->EntryControl()->OnEnityDie();  // may get him up again
  roleInfo->IsDie = roleInfo->Hp() < 1;
  if (roleInfo->IsDie) SendEvent(StateEventType::FSM_EVENT_DIE);
}

void EntityPlayerMain::processNormalHurt(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, Vector3 hitPos,
                                         int32 reduceByEmission) {
  if (AppGlobal::IgnoreHurt) return;
  // He must be blocking, and the block must also hold against this attacker. A block outranks
  // steel when sound and effect are chosen below.
  const bool isBlocked = roleInfo->IsBlocking && GetBlockstate(attacker);
  const bool isSteel =
      CalculationFormula::IsSteelSuccess(*sh, roleInfo->steel + roleInfo->steelAdd + roleInfo->steelAddBuff);
  if (isBlocked) {
    // ShowParry reads this to tell whether the sparks of this parry have been shown already.
    parriedAt_ = Time::time;
    attacker->SendEvent(StateEventType::FSM_EVENT_BEBLOCK_ATTACK, {"BEBLOCK", beBlockAnimName});
    SendEvent(StateEventType::FSM_EVENT_BLOCK_SUCCESS, {blockAnimName});
  }

  // The attacker's entries hear of the hit before the damage is worked out, and of its end in
  // TakeHit.
  attacker->GetUnitInfo()->EntryControl()->OnHitSomeone(this, sh->id());
  // Under IsSync this game shows the hit but works out no damage, and below it shows no number.
  if (!NetPlayerManager::IsSync) TakeHit(sh, attacker, reduceByEmission, isBlocked);
  // Cleared after every hit, a blocked one too, so that what was set for this one doesn't carry
  // over to the next.
  roleInfo->hurtMinus = 0;

  const auto& sound = isBlocked ? sh->block_sound() : isSteel ? sh->steel_sound() : sh->sound_name();
  ShowHit(sound,
          isBlocked ? sh->block_effect()
          : isSteel ? sh->steel_effect()
                    : EffectOfHit(*sh, attacker),
          attacker, hitPos);
  // Both values are what TakeHit has just left in roleInfo. After a block they are false and 0, so
  // no number appears.
  if (!NetPlayerManager::IsSync) NormalHurtView(roleInfo->isCrit, roleInfo->realHurt);
}

// His copy here has been struck as well, or will be in a moment: then the sparks come with the blow.
void EntityPlayerMain::ShowParry() {
  constexpr double kMoment = 0.2;  // s
  // Blow and message may come in either order. Parried here at 10.0 and told at 10.1, the sparks
  // have been seen and nothing happens. Told at 10.3, the window stays open until 10.5, and a hit
  // turned away at 10.4 shows them.
  if (parriedAt_ < Time::time - kMoment) awaitsSparksUntil_ = Time::time + kMoment;
}

void EntityPlayerMain::ShowHit(const std::string& sound, const std::string& effect, Handle<EntityBase> attacker,
                               Vector3 hitPos) {
  const bool isOwn = this == AppGlobal::m_MainPlayer.Get() || attacker == AppGlobal::m_MainPlayer;
  // A hit that concerns the local player is heard without a place, others from where the hero
  // stands. The sound needs no attacker's model; the effect does, as it is placed by it.
  isOwn ? SoundManager::PlaySound(sound) : SoundManager::PlaySoundAt(m_EntityGo, sound);
  if (!m_EntityGo || !attacker->m_EntityGo) return;
  EffectManager::Instance()->PlayEffect(
      this, effect, {0, 1, 0.5f}, 0.5f,
      [hero = Handle<EntityPlayerMain>(this), attacker, hitPos](Handle<EffectPrefabCtrl> played) {
        PlaceHitEffect(played->object, hero, attacker, hitPos);
      });
}

// Damage, and what it does to energy, stance and endurance.
void EntityPlayerMain::TakeHit(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, int32 reduceByEmission,
                               bool isBlocked) {
  if (isBlocked) {
    // Without this the values of an earlier hit would remain and be shown as this one's.
    roleInfo->realHurt = 0;
    roleInfo->isCrit = false;
  } else {
    roleInfo->handleBeHurt(attacker, sh, reduceByEmission);
  }
  // Both sides hear of the end before the early returns below, so their entries can count on it.
  attacker->GetUnitInfo()->EntryControl()->OnHurtEnd();
  roleInfo->EntryControl()->OnHurtEnd();

  // The final form, and a hero that plays by itself, pay for a hit and feel nothing else of it.
  if (ChangeEnergy(*sh, IsRobot)) return;

  // While he is playing his broken animation he can't be broken or staggered anew; the hit only
  // costs endurance.
  if (!roleInfo->BreakLogic()->BInBrokenAnimStatus) {
    // Duels have their own rules for stance, which replace all that follows, the endurance cost
    // included.
    if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) return PVPState(attacker, sh);
    // Both are called before either result is used, so toughness is deducted even from a hit that
    // breaks him or is blocked.
    const bool isBroken = breakJudge(attacker);
    const Toughness toughness = toughDeduct(attacker, sh);
    if (isBroken && !isBlocked) {
      // The two costs are paid as one, 20 and 5 as 25, and the return keeps the second from being
      // charged again at the end.
      CostEndurance(sh->breakup_sp_ratio() + static_cast<float>(sh->hitsp_atstamina()));
      if (auto hero = attacker.As<EntityPlayerBase>()) hero->TakeBreakReward();
      return;
    }
    // Unjudged counts like Broken here: only toughness that held spares him the reaction.
    if (toughness != Toughness::Held) {
      React(*sh);
      // Who leaps, is held, frozen or a wolf goes on as he was.
      const bool reels = CurrentMotionState == MotionState::HIT && !IsMirror();
      // React comes first because only the state after it tells whether he really reels. He is
      // then turned against the attacker's direction, for the kinds from 1 to BEBLOCK.
      if (reels && sh->atk_type() >= 1 && sh->atk_type() <= static_cast<int32>(UnitHurtType::BEBLOCK))
        m_EntityGo->SetForward(-attacker->GetForward());
    }
  }
  CostEndurance(static_cast<float>(sh->hitsp_atstamina()));
}

// Exactly one of the three changes applies, and the final form is asked before the rage form.
// TakeHit passes IsRobot as isFinal, so a hero that plays by itself pays the final rate;
// TakeDirectHurt passes false.
bool EntityPlayerMain::ChangeEnergy(const Data::SkillHurt& sh, bool isFinal) {
  auto energy = roleInfo->EnergyLogic();
  isFinal = isFinal || (roleInfo->BInFinalStatus() && CurrentMotionState == MotionState::VARIANT_3);
  if (isFinal)
    energy->UseEnergy(static_cast<float>(sh.energy_delta_final()));
  else if (roleInfo->BInBSStatus())
    energy->UseEnergy(static_cast<float>(sh.energy_delta_bs()));
  else
    energy->AddEnergy(static_cast<float>(sh.energy_delta()));
  return isFinal;
}

void EntityPlayerMain::React(const Data::SkillHurt& sh) {
  // The air has its own column: with atk_type 3 and air_atk_type 0 he reels on the ground, but not
  // in the air.
  int32 reaction = roleInfo->IsInAir ? sh.air_atk_type() : sh.atk_type();
  if (reaction != 0) SendEvent(StateEventType::FSM_EVENT_HIT, {reaction});
}

void EntityPlayerMain::CostEndurance(float endurance) {
  // The cost goes through the bar, so a hero without one pays nothing, nor does one in the rage
  // form.
  if (RoleEnduranceView && !roleInfo->BInBSStatus()) RoleEnduranceView->EnduranceCostReactive(endurance);
}

bool EntityPlayerMain::NormalHurtView(bool isCrit, int32 hpHurt) {
  // Less than one point shows nothing at all: no number, no flash, no red screen.
  if (hpHurt < 1) return false;
  if (!isCrit)
    HudTextManager::Instance()->AddBeiDongHud(m_EntityGo, hpHurt);
  else if (!IsRelayed())
    HudTextManager::Instance()->AddBaoJiHud(m_EntityGo, hpHurt, 1);
  else if (AppGlobal::isServer())
    m_NetworkRoleServer->ShowCriticalClientRpc(hpHurt);
  m_ActorCtrl->materialChangeCtrl->ChangeMaterial(10044, 100);
  if (IsSelfEntity()) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_Blood_Screen, 0, 6);
  return true;
}

// The attacker's half of a hit. Event, anger and the endurance bar follow from any target that
// isn't spared as a friend; energy, HP and endurance are won only from normal monsters and heroes.
void EntityPlayerMain::Hitted(Handle<EntityBase> defender, Ptr<Data::SkillHurt> sh) {
  if (AreFriends(*defender->GetUnitInfo(), *roleInfo) && !sh->teammate_damage()) return;  // it passes through him
  SendEvent(StateEventType::FSM_EVENT_HIT_TARGET);
  roleInfo->SetFemaleAnger(roleInfo->FemaleAnger() + static_cast<float>(sh->anger_add()));
  if (BSController) roleInfo->SetAnger(roleInfo->Anger() + sh->anger_add());
  if (RoleEnduranceView) RoleEnduranceView->TriggerHit();

  if (!defender.As<EntityMonsterNormal>() && !defender.As<EntityPlayerBase>()) return;
  roleInfo->EnergyLogic()->AddEnergy(static_cast<float>(sh->energy_add()));
  roleInfo->RecoverHP(sh->hp_add(), this);
  roleInfo->ThisEnduranceSys()->RecoverEndurance(sh->endurance_add());
}

Ptr<Data::SkillHurt> EntityPlayerMain::GetNetSkillHurt(int32 hurtID) {
  // A row of his own goes before the shared one. The result can still be null if neither has the
  // id.
  auto own = roleInfo->GetNetSkillHurt(hurtID);
  return own ? own : DataManager::Instance()->GetSkillHurt(hurtID, 1);
}
