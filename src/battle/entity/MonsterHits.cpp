// How a monster is hit: does it count, what is seen and heard, what it costs, how the monster reacts.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/ShakeManager.h"
#include "battle/StateEventType.h"
#include "battle/action/RoleActionData.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/HitPlace.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceSystem4Boss.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/CalculationFormula.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/common/Comparing.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "data/data_mosterSoundCfg.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/animation/FullBodySolver.h"
#include "engine/audio/AudioEmitter.h"
#include "features/guide/Lesson.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkRoleServer.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "fx/avatar/WeaponAnimCtrl.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "fx/post/BlurManager.h"
#include "player/ActorCtrl.h"
#include "player/FemaleSkillUseCtrl.h"
#include "player/FreezeFrameContronal.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/HudTextManager.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

constexpr auto kFighting = LoggerChannel::FIGHTING_CHANNEL;
// Compared with a squared length, so the reach is about 2.8: a monster 2 away (4) wakes, one 3
// away (9) doesn't.
constexpr float kTriggerDistance = 8;  // squared: so near a hit wakes a sleeping monster
constexpr int32 kNormalNumber = 1;     // kind of the numbers that come from no skill
constexpr int32 kKillsOutright = 1;    // kind of direct hurt

// An entry of a list separated by commas; the first when there is none at that place.
std::string EntryOf(std::string_view list, int32 place) {
  // Each round cuts off one entry: for "a,b,c" and place 1, rest becomes "b,c" and the result is
  // "b". Place 5 runs out of commas and falls back to the whole list, giving "a". Zero or a
  // negative place skips the loop and also gives the first entry; an empty list gives an empty
  // string.
  std::string_view rest = list;
  for (; place > 0; place--) {
    const size_t comma = rest.find(',');
    if (comma == std::string_view::npos) {
      rest = list;
      break;
    }
    rest.remove_prefix(comma + 1);
  }
  return std::string(rest.substr(0, rest.find(',')));
}

// With others the host knows of it: each hero's own game has to hear.
void CountBreak(Handle<EntityBase> attacker) {
  auto hero = attacker.As<EntityPlayerMain>();
  // Leaves here, so the counter below isn't raised as well for a hero with a network role.
  if (hero && hero->m_NetworkRoleServer) return hero->m_NetworkRoleServer->CountBreakClientRpc();
  if (attacker == AppGlobal::m_MainPlayer) QuestNetInfo::breakUse++;
}

bool IsPlayer(Handle<EntityBase> entity) { return static_cast<bool>(entity.As<EntityPlayerBase>()); }

void CountCombo(Handle<EntityBase> attacker) {
  // Attackers that are no players, and mirrors of players, leave the combo as it is.
  auto hero = attacker.As<EntityPlayerBase>();
  if (hero && !hero->IsMirror()) hero->roleInfo->SetComboNumber(hero->roleInfo->ComboNumber() + 1);
}

// Which of a row's effects shows: one for each kind of damage.
int32 EffectIndex(Handle<EntityBase> attacker, const Data::SkillHurt& sh) {
  auto monster = attacker.As<EntityMonsterNormal>();
  // A monster that stands in for a role picks its effects as a hero does.
  const bool isHero = attacker.As<EntityPlayerMain>() || (monster && monster->isRoleMonster);
  // Kinds count from 1 and entries from 0, so kind 2 takes index 1. Kind 0 gives -1, which EntryOf
  // answers with the first entry.
  if (!isHero || sh.skill_ratio_type() >= 2) return sh.skill_ratio_type() - 1;
  // A hero's plain damage takes the element of his weapon: element 3 gives index 2, and no element
  // is held at 0.
  return std::max(static_cast<int32>(attacker->GetUnitInfo()->WeaponElement()) - 1, 0);
}

}  // namespace

void EntityMonsterNormal::Hitted(Handle<EntityBase>, Ptr<Data::SkillHurt>) {
  SendEvent(StateEventType::FSM_EVENT_HIT_TARGET);
}

// The full path of a blow. It is first sifted by isHitReturn and by camp, then processNormalHurt
// shows it and takes life, threat and toughness. Camera, blur and freeze frame follow, then a
// possible electric shock, and last the death or the hurt event. Hurt from entries and direct hurt
// take shorter ways further down.
void EntityMonsterNormal::BeHitted(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh, Vector3 HitPos,
                                   bool ignoreInvincible, int32 reduceByEmission, bool isGrabSkill) {
  if (monsterInfo->IsDie) return;
  // isHitReturn does more than answer: it may wake the monster or take one point of life. With
  // ignoreInvincible all of that is skipped, including the test whether the monster is fighting at
  // all.
  if (!ignoreInvincible && isHitReturn(attacker)) return;
  if (AreFriends(*attacker->GetUnitInfo(), *monsterInfo) && !sh->teammate_damage()) return;

  const auto hurtType = static_cast<UnitHurtType>(sh->atk_type());
  if (hurtType == UnitHurtType::SkillGrab || isGrabSkill) {
    // Runs before the grab is processed. The grab doesn't end the method: its damage is taken
    // below like that of another blow.
    BattleLogicManager::Instance()->ClearHurtList(attacker);
    ProcessGrab(attacker);
  }
  // Only damage done on this machine raises the combo, so hits on a net monster don't.
  if (processNormalHurt(sh, attacker, HitPos, reduceByEmission)) CountCombo(attacker);
  if (hurtType == UnitHurtType::hookpicking) FollowSickle(attacker);
  ShakeCamera(*sh, attacker);
  BlurManager::Blur(m_EntityGo, sh->blur_name(), AppGlobal::MCamera());
  FreezeFrameContronal::Instance()->SetFreezeFrame(this, sh);

  if (monsterInfo->isElectrified) {
    // The shock is a second hit by the same attacker at the same place. Its result is ignored, so
    // one blow raises the combo once at most.
    if (auto shock = DataManager::Instance()->GetSkillHurt(monsterInfo->ElectriHurtID, 1))
      processNormalHurt(shock, attacker, HitPos, 0);
    // Cleared even when the row isn't found: one charge is spent by one blow.
    monsterInfo->isElectrified = false;
  }
  // Tested after both the blow and the shock, so a death by either is handled exactly once.
  if (monsterInfo->IsDie) {
    if (attacker == AppGlobal::m_MainPlayer) AchievementMangaer::SKillMonster(sh->id());
    DieFromHit(attacker);
  } else {
    // Sent to survivors only; a dying monster gets FSM_EVENT_DIE through Die instead.
    SendEvent(StateEventType::FSM_EVENT_HURT);
  }
  Bleed(*sh);
}

// ---- Does it count?

bool EntityMonsterNormal::isHitReturn(Handle<EntityBase> attacker) {
  // True means the hit is swallowed and the caller must stop. Outside a fight a hit can do no more
  // than wake the monster. Callers that pass no attacker therefore never wake it.
  if (!IsFight()) {
    if (attacker && attacker->m_EntityGo) CheckOpenAI(attacker);
    return true;
  }
  if (Heroes::HaveAllFallen()) return true;
  // Stands before the tests of invincibility, so a monster with this flag is hit in spite of them.
  if (monsterInfo->CanHitReturn) return false;
  if (monsterInfo->IsInvincible || monsterInfo->BuffInvincible || monsterInfo->IsInHarmlessArea) return true;
  if (!NOFightHurt) return false;
  // With NOFightHurt each hit costs exactly one point, whatever its row says.
  LoseHp(1);
  // The death has to be handled here, because the caller returns at once when it gets true.
  if (monsterInfo->IsDie) Die();
  return true;
}

void EntityMonsterNormal::CheckOpenAI(Handle<EntityBase> attacker) {
  if (monsterInfo->monsterProperty->monster_type() != static_cast<int32>(MonsterType::WEAK) || !m_EntityGo) return;
  // Measured in all three directions, so height counts as well, and without taking a root.
  const Vector3 way = attacker->m_EntityGo->Position() - m_EntityGo->Position();
  if (Vector3::Dot(way, way) < kTriggerDistance) SendEvent(StateEventType::FSM_EVENT_ACTION_SEND_STATE, {"stear"});
}

// ---- A hit that counts

// Returns whether the hit has done damage on this machine. Monsters of other members take theirs over there.
bool EntityMonsterNormal::processNormalHurt(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, Vector3 hitPos,
                                            int32 reduceByEmission) {
  // Both belong to a single hit and are reset, or a hit without a bone of its own would keep the
  // previous one's. PlaceHitEffect may set buffEffectPos again.
  buffEffectPos = nullptr;
  effsize = 1;
  // Blocking alone isn't enough: GetBlockstate must agree for this attacker.
  const bool isBlocked = monsterInfo->IsBlocking && GetBlockstate(attacker);
  // Decides only the sound in this method, and a block goes before it.
  const bool isSteel =
      CalculationFormula::IsSteelSuccess(*sh, monsterInfo->monsterProperty->steel() + monsterInfo->steelAdd);
  if (isBlocked) {
    // Both sides are told, each with its own animation: the attacker is thrown off, the monster
    // succeeds.
    attacker->SendEvent(StateEventType::FSM_EVENT_BEBLOCK_ATTACK, {"BEBLOCK", beBlockAnimName});
    SendEvent(StateEventType::FSM_EVENT_BLOCK_SUCCESS, {blockAnimName});
  }
  monsterInfo->hurtMinus = 0;
  PlayHitSound(EntryOf(isBlocked ? sh->block_sound() : isSteel ? sh->steel_sound() : sh->sound_name(), 0), attacker);
  // A block uses its own effect list. The effect is placed in the callback, once there is an
  // object to move.
  if (m_EntityGo && attacker->m_EntityGo)
    EffectManager::Instance()->PlayEffect(
        this, isBlocked ? EntryOf(sh->block_effect(), 0) : EntryOf(sh->effect_name(), EffectIndex(attacker, *sh)),
        {0, 1, 0.5f}, 1.5f,
        EffectManager::Played(this,
                              [this, attacker, hitPos](Handle<EffectPrefabCtrl> effect) {
                                PlaceHitEffect(effect->object, attacker, hitPos);
                              }),
        true);

  // Everything above is seen and heard for a net monster too; life, threat and reaction below
  // belong to the machine that runs it.
  if (IsNetMonster) return false;
  // TakeHit must come first: it sets realHurt, which AddThreat reads in team battles and the
  // return value depends on.
  TakeHit(sh, attacker, reduceByEmission, isBlocked);
  AddThreat(*sh, attacker);
  if (React(*sh, attacker, isBlocked, true)) CountBreak(attacker);
  return monsterInfo->realHurt > 0;
}

void EntityMonsterNormal::TakeHit(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, int32 reduceByEmission,
                                  bool isBlocked) {
  auto affixes = attacker->GetUnitInfo()->EntryControl();
  // The attacker's entries hear of the hit before the damage is worked out, and both sides hear of
  // its end afterwards. This also holds for a blocked hit.
  affixes->OnHitSomeone(this, sh->id());
  // Reset first, since a blocked hit skips handleBeHurt and would otherwise pass on the damage of
  // the hit before.
  monsterInfo->realHurt = 0;
  if (!isBlocked) monsterInfo->handleBeHurt(attacker, sh, reduceByEmission);
  affixes->OnHurtEnd();
  monsterInfo->EntryControl()->OnHurtEnd();
}

void EntityMonsterNormal::AddThreat(const Data::SkillHurt& sh, Handle<EntityBase> attacker) {
  if (AreFriends(*attacker->GetUnitInfo(), *monsterInfo)) return;
  // Asked before the entry is touched, because operator[] creates it. So isPlayer is set once,
  // when an attacker first appears.
  if (!attractionPlayers.contains(attacker)) attractionPlayers[attacker].isPlayer = IsPlayer(attacker);
  ThreatValue& threat = attractionPlayers[attacker];
  const bool isTeamBattle =
      AppGlobal::isInPvp && MultiplayManager::Instance()->SelectMode == MultiplayerType::TeamBattle;
  // In a team battle threat is the damage really done, elsewhere the fixed value of the row. A hit
  // of 120 damage with threat 10 adds 120 there and 10 elsewhere.
  threat.SetThreat(threat.Threat() + static_cast<float>(isTeamBattle ? monsterInfo->realHurt : sh.threat()));
  // The exchange runs first and clears the flag whatever the camp, so only the very first threat
  // can make a neutral monster a target.
  if (std::exchange(firstAdd_, false) && monsterInfo->Kyv2NewCamp == Data::Camp::CampNEUTRAL)
    BattleLogicManager::Instance()->SetTarget(this);
}

// Breaks, staggers or only tires. Has a hero broken it?
bool EntityMonsterNormal::React(const Data::SkillHurt& sh, Handle<EntityBase> attacker, bool isBlocked, bool isAction) {
  // A monster already lying broken can't be broken or staggered again; the hit only costs it
  // endurance.
  if (monsterInfo->BreakLogic()->BInBrokenAnimStatus) {
    enduranceDeduct(sh, attacker, false);
    return false;
  }
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) {
    PVPState(attacker, sh);
    return false;
  }
  // Both are worked out before the choice, so toughness is also deducted by a hit that breaks.
  const bool isBreak = breakJudge(attacker);
  const Toughness toughness = toughDeduct(attacker, sh);
  // A blocked hit never breaks, but goes on to the stagger and endurance steps below.
  if (isBreak && !isBlocked) {
    enduranceDeduct(sh, attacker, true);
    // At once, or its blow still lands; unless it falls of that.
    if (Has(mEventList, StateEventType::FSM_EVENT_BREAKUP) && !monsterInfo->IsDie)
      ForceSendEvent(StateEventType::FSM_EVENT_BREAKUP);
    if (auto hero = attacker.As<EntityPlayerBase>()) hero->TakeBreakReward();
    return true;
  }
  // DirectHurt can pass isAction as false to suppress the stagger; a break above happens
  // regardless. Toughness that held suppresses it too.
  if (isAction && toughness != Toughness::Held) {
    const int32 reaction = HurtTypeByState(sh);
    SendEvent(StateEventType::FSM_EVENT_HIT, {reaction});
    if (reaction == static_cast<int32>(UnitHurtType::CommonFlyUp) && !monsterInfo->IsBoss()) Teach(Lesson::Air);
  }
  enduranceDeduct(sh, attacker, false);
  return false;
}

// How the body reacts: on the ground or in the air, and more so the more a boss is worn out.
int32 EntityMonsterNormal::HurtTypeByState(const Data::SkillHurt& sh) const {
  const bool inAir = monsterInfo->IsInAir;
  // Monsters other than bosses count as status 0 and use the plain columns, as does a boss with a
  // status other than 1 or 2. A boss at status 2 in the air takes air_atk_type_exhaustionboss2.
  switch (monsterInfo->IsBoss() ? monsterInfo->BossEndurance()->StatusId() : 0) {
    case 1: return inAir ? sh.air_atk_type_exhaustionboss1() : sh.atk_type_exhaustionboss1();
    case 2: return inAir ? sh.air_atk_type_exhaustionboss2() : sh.atk_type_exhaustionboss2();
    default: return inAir ? sh.air_atk_type() : sh.atk_type();
  }
}

// The usual death. The event goes out first, while the monster is still in the battle, since
// logicDie removes it. BeKilled doesn't come through here: it sends its own event and calls
// logicDie itself.
void EntityMonsterNormal::Die() {
  SendEvent(StateEventType::FSM_EVENT_DIE);
  logicDie();
}

void EntityMonsterNormal::DieFromHit(Handle<EntityBase> attacker) {
  Die();
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP) && monsterInfo->IsBoss())
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::PVP_BuffAdd, 0, attacker);
}

// ---- What is seen and heard

void EntityMonsterNormal::PlayHitSound(const std::string& sound, Handle<EntityBase> attacker) {
  // An empty list in the row means silence.
  if (sound.empty()) return;
  constexpr const char* kBody = "body_type";
  auto row = DataManager::Instance()->GetMosterSoundById(monsterInfo->property_id);
  // A monster without a sound row counts as body type 1.
  const auto body = static_cast<float>(row ? row->body_type() : 1);
  if (attacker == AppGlobal::m_MainPlayer) return SoundManager::PlaySoundWithParamValue(sound, kBody, body);
  SoundManager::PlaySoundAt(m_EntityGo, sound);
  // Other attackers' sounds play at the monster, so its model must exist. The parameter is set
  // after the start, on all emitters below the model.
  for (auto& emitter : m_EntityGo->GetAllBelow<AudioEmitter>()) emitter->SetParameter(kBody, body);
}

// Only monsters shake the camera with their hits on one another; images of players don't.
void EntityMonsterNormal::ShakeCamera(const Data::SkillHurt& sh, Handle<EntityBase> attacker) {
  auto other = attacker.As<EntityMonsterNormal>();
  if (other && !monsterInfo->IsPlayerAI() && !other->monsterInfo->IsPlayerAI()) ShakeManager::Shake(sh.shake_name(), 0);
}

void EntityMonsterNormal::Bleed(const Data::SkillHurt& sh) {
  // The row must ask for blood and the monster must be able to bleed.
  if (sh.blood_type() <= 0 || !monsterInfo->BloodEnable) {
    Logger::Debug(kFighting, "No blood: type", sh.blood_type(), "monster bleeds", monsterInfo->BloodEnable);
    return;
  }
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_Blood_Screen, 0, sh.blood_type());
  EffectManager::Instance()->addSplatterOnGround(2, GetPos(), 1);
}

// A hook that has caught something lets the sickle follow.
void EntityMonsterNormal::FollowSickle(Handle<EntityBase> attacker) {
  auto hero = attacker.As<EntityPlayerBase>();
  if (!hero) return;
  const bool goesOn = hero->CurrentMotionState == MotionState::SKILL;  // or he has been struck in that moment
  if (goesOn && monsterInfo->grabType == UnitGrabType::UnGrabable)
    hero->m_ActorCtrl->m_AnimCtrl->Play("roll04_longsickle");
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  // Without the fight panel the follow-up isn't opened at all: neither the combo flag nor the
  // skill is touched.
  if (!panel) return;
  hero->roleInfo->IsInSickleCombo = true;
  // The flag above is set for any player, but the button belongs to the one playing here.
  if (attacker == AppGlobal::m_MainPlayer) panel->showSickleNextBtn();
  hero->m_ActorCtrl->femaleSkillUseCtrl->ResetSkill33();
}

void EntityMonsterNormal::PlaceHitEffect(Handle<SceneObject> effect, Handle<EntityBase> attacker, Vector3 hitPos) {
  // Called once the effect exists, by which time the attacker or his model may be gone.
  if (!attacker || !attacker->m_EntityGo) return;
  // Turns the effect and also returns the height that SideOfBody needs further down.
  const float height = TurnHitEffect(effect, *attacker);
  const Vector3 from = attacker->m_EntityGo->Position();
  // Vector3::zero stands for "no point known", as ProcessNormalHurt passes it. Such hits, and
  // those by other attackers, are placed at the side of the body.
  if (hitPos != Vector3::zero && attacker.As<EntityPlayerMain>()) {
    // Halfway between attacker and hit on the ground, at the height of the hit: with x at 2 and 6
    // the effect stands at 4.
    effect->SetPosition({(hitPos.x + from.x) * 0.5f, hitPos.y, (hitPos.z + from.z) * 0.5f});
    auto weapon = attacker->m_EntityGo->GetBelow<WeaponAnimCtrl>();
    if (weapon && weapon->weaponDirection)
      weapon->SetEffectDirection(effect, attacker.As<EntityPlayerMain>()->m_ActorCtrl->m_AnimCtrl->NowAnimName());
    else
      effect->Rotate(Vector3{0, 0, std::atan((from.y - hitPos.y) / (from.x - hitPos.x)) * Maths::kDegrees});
    // Looked up after the effect has been moved to its place.
    if (m_EntityGo->Get<FullBodySolver>()) buffEffectPos = GetNearBones(effect);
    return;
  }

  const Vector3 place = SideOfBody(*this, *attacker, height);
  const std::string& node = monsterInfo->monsterProperty->hurt_pos();
  if (node.empty()) return effect->SetPosition(place);
  // Searched by name only until it is found, then kept for later hits.
  if (!hurtEffectPos_) hurtEffectPos_ = CommonUtil::FindTransform(m_EntityGo, node, true);
  if (!hurtEffectPos_) return Console::Error(m_EntityGo->name + " has no point to show hits at");
  // The node gives the place on the ground, the side of the body the height.
  effect->SetPosition({hurtEffectPos_->Position().x, place.y, hurtEffectPos_->Position().z});
}

bool EntityMonsterNormal::NormalHurtView(bool isCrit, int32 hpHurt, HurtType kind, bool isImmune,
                                         Handle<EntityBase> attacker) {
  // A negative amount shows nothing. Zero still flashes the material and sends the message, and
  // shows a text only if the monster is immune.
  if (hpHurt < 0) return false;
  auto numbers = HudTextManager::Instance();
  const int32 style = static_cast<int32>(kind);
  // Tested before the critical hit, so other attackers' numbers look the same whether critical or
  // not.
  if (hpHurt > 0 && attacker && attacker != AppGlobal::m_MainPlayer)
    numbers->AddOthersHud(m_EntityGo, hpHurt);
  else if (hpHurt > 0 && isCrit)
    numbers->AddBaoJiHud(m_EntityGo, hpHurt, style);
  else if (hpHurt > 0)
    numbers->AddPuGongHud(m_EntityGo, hpHurt, style);
  else if (isImmune)
    numbers->AddImmuneHud(m_EntityGo, style);
  const Data::MonsterProperty& row = *monsterInfo->monsterProperty;
  m_ActorCtrl->materialChangeCtrl->ChangeMaterial(row.hurt_material_id(), row.hurt_material_time());
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_MonsterBeHurt, 0, this);
  return true;
}

// ---- Other ways to be hurt

void EntityMonsterNormal::ProcessNormalHurt(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker,
                                            int32 reduceByEmission) {
  // Passing no attacker means such a hit never wakes a sleeping monster, though it may still cost
  // a point under NOFightHurt.
  if (monsterInfo->IsDie || isHitReturn(nullptr)) return;
  processNormalHurt(sh, attacker, Vector3::zero, reduceByEmission);
  // Worked out again from the life left, so the death is handled here and not left to the caller.
  monsterInfo->IsDie = monsterInfo->Hp() < 1;
  if (monsterInfo->IsDie) DieFromHit(attacker);
}

void EntityMonsterNormal::BeHittedByEmission(Handle<EntityBase> attacker, Handle<XoqEmission> data) {
  // Emissions of other kinds are ignored. For a skill the emission itself carries out the strike.
  if (data->emissionData->emissiontype() == Data::XoqEmissionType::SKILL) data->Strike(attacker, *this);
}

void EntityMonsterNormal::BeHittedByEntry(Handle<EntityBase> attacker, int32 extra_damage, int32 extra_damage_type) {
  // A row made up for this one call, with all other fields at their defaults. It lives on the
  // stack, so nothing called from here may keep its address.
  Data::SkillHurt row;
  row.set_extra_damage(extra_damage);
  row.set_extra_damage_type(extra_damage_type);
  ProcessNormalHurt(&row, attacker, 0);  // no blow: it makes no combo
}

void EntityMonsterNormal::DirectHurt(Ptr<Data::SkillHurt> sh, bool isAction, Handle<EntityBase> attacker,
                                     int32 direcHurtType) {
  if (monsterInfo->IsDie) return;
  // Comes before isHitReturn, so invincibility doesn't stop it. It goes straight to logicDie,
  // without FSM_EVENT_DIE.
  if (direcHurtType == kKillsOutright) {
    monsterInfo->IsDie = true;
    return logicDie();
  }
  if (isHitReturn(nullptr)) return;
  if (!IsNetMonster) {
    if (attacker) {
      // Passed as not blocked: a guard is no help against direct hurt. The result of React is
      // dropped, so a break here isn't counted for the hero.
      TakeHit(sh, attacker, 0, false);
      AddThreat(*sh, attacker);
      React(*sh, attacker, false, isAction);
    } else {
      // Without an attacker there are no entries, threat or reaction to work out, only the row's
      // extra damage to take.
      LoseHp(sh->extra_damage());
    }
  }

  // Here the lists are sorted by body type, counted from 1: type 2 takes the second entry. A type
  // below 1 has neither sound nor effect.
  if (const int32 body = monsterInfo->monsterProperty->body_type(); body >= 1) {
    PlayHitSound(EntryOf(sh->sound_name(), body - 1), attacker);
    EffectManager::Instance()->PlayEffect(this, EntryOf(sh->effect_name(), body - 1), {0, 1, 0.5f}, 0.5f);
  }
  if (attacker) ShakeCamera(*sh, attacker);
  BlurManager::Blur(m_EntityGo, sh->blur_name(), AppGlobal::MCamera());

  // Judged by the life left for net monsters too, so their death or hurt event also happens on
  // this machine.
  monsterInfo->IsDie = monsterInfo->Hp() < 1;
  if (monsterInfo->IsDie)
    Die();
  else
    SendEvent(StateEventType::FSM_EVENT_HURT);
  if (IsNetMonster) return;
  CountCombo(attacker);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_MonsterBeHurt, 0, this);
}

void EntityMonsterNormal::HurtPercent(float percent) {
  if (monsterInfo->IsDie || IsNetMonster) return;
  // The percentage is a fraction of the full life, not of what is left: 0.25 of 800 takes 200.
  LoseHp(ToInt(static_cast<float>(monsterInfo->HpMax()) * percent));
  if (monsterInfo->IsDie) Die();
}

// Takes life. What follows from a death is the caller's business.
void EntityMonsterNormal::HurtDamage(int32 damage) {
  if (!monsterInfo->IsDie && !IsNetMonster) LoseHp(damage);
}

// Sets realHurt, life and IsDie, but starts no death: callers that want one test IsDie afterwards
// and call Die. They must also test it before, since it is overwritten here.
void EntityMonsterNormal::LoseHp(int32 hurt) {
  monsterInfo->realHurt = hurt;
  // Where the life is taken elsewhere it stays unchanged, but the number is still shown.
  if (IsLifeTakenHere()) monsterInfo->SetHp(monsterInfo->Hp() - hurt);
  monsterInfo->CheckLimitHP();
  // Judged after CheckLimitHP, so on the corrected life. With 1 point left and a hurt of 1, life
  // is 0 and the monster is dead.
  monsterInfo->IsDie = monsterInfo->Hp() < 1;
  ShowLoss(hurt);
}

void EntityMonsterNormal::ShowLoss(int32 hurt) {
  HudTextManager::Instance()->AddPuGongHud(m_EntityGo, hurt, kNormalNumber);
}
