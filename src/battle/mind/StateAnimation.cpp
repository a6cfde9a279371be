/*
 * Finds the animation for a state and plays it. PlayStateAnimation starts from the state's action
 * name; for a monster that fights like a player, AnimationOfPlayer translates it through a table
 * whose functions may also set the fighter's AI state, start timers and show marks. The final name
 * then decides about cross-fading and an NPC's voice, and PlayForAll hands it to the entity or, in
 * PvP, to the monster's network object.
 */
#include "battle/mind/StateAnimation.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "battle/DuelMarks.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerNPC.h"
#include "battle/mind/FSMXMLMotion.h"
#include "battle/mind/SwitchStateCtrl.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitNpcInfo.h"
#include "core/Logger.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/data_npc_audio.pb.h"
#include "data/data_soundCfg.pb.h"
#include "features/session/NetworkMonsterServer.h"
#include "fx/AnimCtrl.h"
#include "player/MotionState.h"

namespace {

constexpr const char* kExitAttack = "AutoExitHattackState";
constexpr const char* kHeavyShown = "HATKEFF";  // runs while the mark of a heavy attack isn't shown again

void After(float seconds, const char* key, Action<> action) {
  TimerBehaviour::After(seconds, std::move(action), false, key);
}

std::string Normal(Handle<EntityMonsterNormal> fighter, const std::string& action) {
  return fighter->StateCtrl().GetNormalStateAnim(action);
}
std::string Hurt(Handle<EntityMonsterNormal> fighter, const std::string& action) {
  return fighter->StateCtrl().GetHurtStateAnim(action);
}
std::string LightAttack(Handle<EntityMonsterNormal> fighter, const std::string&) {
  fighter->SetAIState(MotionState::LATTACK);
  return fighter->StateCtrl().GetAtkStateAnim(ComboTriggerType::LAttack);
}
std::string HeavyAttack(Handle<EntityMonsterNormal> fighter, const std::string&) {
  fighter->SetAIState(MotionState::HATTACK);
  // The timer of 1.5 seconds has no action; it matters only whether it still runs. Heavy attacks
  // at 0 and 1 second show one mark, at 0 and 2 seconds two.
  if (!TimerBehaviour::Instance()->IsExecuting(kHeavyShown)) {
    After(1.5f, kHeavyShown, nullptr);
    DuelMarks::Show(*fighter, DuelMarks::kHeavyAttack);
  }
  // Ends the state of the heavy attack after a second, unless the next action from the table
  // removes this timer first.
  After(1, kExitAttack, Action<>(fighter, [fighter] { fighter->SetAIState(MotionState::NONE); }));
  return fighter->StateCtrl().GetSkillLink();
}
std::string LongAttack(Handle<EntityMonsterNormal> fighter, const std::string&) {
  fighter->SetAIState(MotionState::LongAttack);
  DuelMarks::Show(*fighter, DuelMarks::kLongAttack);
  return fighter->StateCtrl().GetAtkStateAnim(ComboTriggerType::LongAttack);
}
template <int32 status>
std::string SwitchTo(Handle<EntityMonsterNormal> fighter, const std::string&) {
  // Only "finalskill" comes with 3. Its energy logic is triggered before the switch, which in turn
  // gives the name of the animation.
  if (status == 3) fighter->monsterInfo->EnergyLogic()->TriggerFinalStatus(true);
  return fighter->StateCtrl().SwitchState(status);
}

// The translation and IsMoveOfPlayer both read this table, so a new row changes both. Some of
// these functions do more than look up a name, so they should run once for an action.
constexpr struct {
  const char* name;
  std::string (*play)(Handle<EntityMonsterNormal> fighter, const std::string& action);
} kActionsOfPlayer[] = {
    {"appear", Normal},           {"standby", Normal},
    {"walking", Normal},          {"roll", Normal},
    {"stragger", Hurt},           {"hit", Hurt},
    {"normalatk", LightAttack},   {"skilllink", HeavyAttack},
    {"longatk", LongAttack},      {"witchstate1", SwitchTo<1>},
    {"witchstate2", SwitchTo<2>}, {"finalskill", SwitchTo<3>},
};

// A name outside the table comes back as it is, with the AI state and the timer untouched.
std::string AnimationOfPlayer(Handle<EntityMonsterNormal> fighter, const std::string& action) {
  for (auto& [name, play] : kActionsOfPlayer) {
    if (action != name) continue;
    // Otherwise the reset left by a heavy attack could fire during this action and wipe out the
    // state it sets.
    TimerBehaviour::Instance()->RemoveTimer(kExitAttack);
    // Has to come before play, since the attack functions set a state of their own that would be
    // lost afterwards.
    fighter->SetAIState(MotionState::NONE);
    const std::string animation = play(fighter, action);
    // An empty name falls back to the animation of the light attack, while the AI state stays as
    // play left it.
    return animation.empty() ? fighter->StateCtrl().GetAtkStateAnim(ComboTriggerType::LAttack) : animation;
  }
  return action;
}

// The people of the city are heard where they stand.
void Speak(const EntityPlayerNPC& npc, const std::string& animation) {
  auto data = DataManager::Instance();
  // The row depends on both the NPC and the animation; without one, the NPC stays silent.
  if (auto row = data->GetNPCaudioByid(npc.NpcInfo->property_id, animation))
    SoundManager::PlaySoundAt(npc.m_EntityGo, data->GetSound(row->audio_res())->name());
}

}  // namespace

bool IsMoveOfPlayer(std::string_view action) {
  return std::ranges::any_of(kActionsOfPlayer, [&](auto& known) { return known.name == action; });
}

void PlayStateAnimation(Handle<EntityAIBase> entity, const StateCommon& state) {
  std::string animation = state.ActionName;
  auto monster = entity.As<EntityMonsterNormal>();
  // One of the three is enough to give the monster a player's moves. Other entities play the
  // action name of the state unchanged.
  if (monster && (monster->otherRoleInfoRes || monster->monsterInfo->IsMirror() ||
                  monster->monsterCreateType == MonsterCreateType::ChaosNPCMonster)) {
    monster->StateCtrl().RestComboSkill();
    animation = AnimationOfPlayer(monster, state.ActionName);
  }
  Logger::Log(LoggerChannel::MONSTER_FSM_CHANNEL, "A monster plays ", animation);
  // Set anew for each state's animation, so that what an earlier standby allowed doesn't linger.
  // The translated name is compared here, and in the default state even standby leaves it off.
  if (auto animator = entity->CurAnimCtrl())
    animator->m_isCrossFadeEnableSelf = !entity->IsDefaultState() && animation == "standby";
  if (auto npc = entity.As<EntityPlayerNPC>()) Speak(*npc, animation);
  PlayForAll(entity, animation);
}

// Plays the name as it is given, without the table, so a caller with a player's action has to
// translate it first.
void PlayForAll(Handle<EntityAIBase> entity, const std::string& animation) {
  auto monster = entity.As<EntityMonsterNormal>();
  // Either the network object plays it or the entity does, not both. A monster in PvP that has no
  // such object plays it itself.
  if (AppGlobal::isInPvp && monster && monster->m_NetworkMonsterServer)
    monster->m_NetworkMonsterServer->PlayeAnim(animation);
  else
    entity->PlayAnim(animation);
}
