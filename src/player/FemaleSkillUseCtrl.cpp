/*
 * Plays the skills of the weapon in hand and keeps a timer for each, along with that of the long
 * attack. A key or button leads to PlaySkill, which checks cool-down, present state and mp and
 * then sends the skill's event to the hero. No cool-down begins there: StartSkill has to be called
 * for that once the skill is really under way. Update runs the timers down and drains the gauge of
 * the second weapon, putting it away when it is empty. Timers are made from the skill table when
 * an id is first asked for.
 */
#include "player/FemaleSkillUseCtrl.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/StateEventType.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitBaseInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "data/DataManager.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/scene/Time.h"
#include "features/session/NetPlayerManager.h"
#include "features/session/NetworkRoleServer.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using enum StateEventType;

namespace {

constexpr int32 kSickle2 = 3032, kSickle3 = 3033;                 // second and third skill of the sickle,
constexpr int32 kSpecialOfThird = 3034, kSpecialOfSecond = 3035;  // and what can take their place

// Made ahead in Start. Ids outside this list, such as the 3051 to 3053 of the other outfit, get
// their timer when they are first asked for.
constexpr int32 kSkills[] = {
    kLongAttack,     2031, 2032, 2033, 2131, 2132, 2133, 2231, 2232, 2233, 3031, kSickle2, kSickle3, kSpecialOfThird,
    kSpecialOfSecond};

}  // namespace

Handle<EntityPlayerMain> FemaleSkillUseCtrl::Player() const { return _entity.As<EntityPlayerMain>(); }
// Weapon 1, slot 2: 1 * 100 + 2030 + 2 = 2132. With no second weapon the id is 2032.
int32 FemaleSkillUseCtrl::OfWeapon(int32 slot) const { return Player()->roleInfo->WeaponId * 100 + 2030 + slot; }
// Slot 2 is 3032 for the sickle, but 3052 with the gauntlet.
int32 FemaleSkillUseCtrl::OfOutfit(int32 slot) const {
  const auto& worn = Player()->fashionInfo;
  return (worn && worn->Holds(kDroversGauntlet) ? 3050 : 3030) + slot;
}
int32 FemaleSkillUseCtrl::SlotSkill(int32 slot) const {
  return Player()->HoldsSickle() ? OfOutfit(slot) : OfWeapon(slot);
}

void FemaleSkillUseCtrl::Start() {
  // Called for its side effect of making the entry.
  for (int32 id : kSkills) Skill(id);
  // The sickle's own skills cost what their specials cost, whatever their own rows say. This has
  // to follow the loop, which would otherwise not touch an entry that exists already.
  Skill(kSickle3).mp = Skill(kSpecialOfThird).mp;
  Skill(kSickle2).mp = Skill(kSpecialOfSecond).mp;
}

FemaleSkillUseCtrl::WeaponSkill& FemaleSkillUseCtrl::Skill(int32 id) {
  if (auto* known = skills_.Find(id)) return *known;
  auto& skill = skills_[id];
  auto row = DataManager::Instance()->GetSkillUpgrade(id, -1);
  // Without a row the entry stays in the map with its default values, and the table isn't asked
  // again.
  if (!row) return skill;
  constexpr int32 kBlock = 3;  // skill_type
  // The table has milliseconds: 12000 becomes 12 s.
  skill.full = static_cast<float>(row->cd()) / 1000;
  skill.mp = static_cast<float>(row->mp_use());
  // The event decides on the state: in IStatePlayer the first one leads to Block, the other to
  // SKILL with the id as its argument.
  skill.event = row->skill_type() == kBlock ? STATE_EVENT_NORMAL_BS_SKILL_SLOT2_BUTTON_PRESS
                                            : STATE_EVENT_Female_SKILL_SLOT1_BUTTON_PRESS;
  return skill;
}

// Only the long attack is changed by affixes and held to at least 3 s; other skills take the time
// of their row. In PVP it is 3 s flat, whatever the row or the affixes say.
float FemaleSkillUseCtrl::CoolDown(int32 id) {
  const float full = Skill(id).full;
  if (id != kLongAttack) return full;
  constexpr float kShortest = 3;
  auto hero = Player();
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) return kShortest;
  if (!hero || !hero->roleInfo->EntryControl()) return std::max(full, kShortest);
  const EntryAdd less = hero->roleInfo->EntryControl()->BreakSkillCdLess;
  // The share goes off first, then the fixed seconds. A full 10 s with 0.2 and 1 gives 10 * 0.8 -
  // 1 = 7 s; a full 4 s with 0.5 and 0 would give 2 and is raised to 3.
  return std::max(kShortest, full * (1 - less.percentAdd) - static_cast<float>(less.fixAdd));
}

void FemaleSkillUseCtrl::Update() {
  auto player = Player();
  // While the animation is paused, neither the gauge nor any cool-down moves.
  if (!player || player->m_ActorCtrl->m_AnimCtrl->IsPause()) return;
  if (player->roleInfo->WeaponId != 0) {
    constexpr float kAngerPerSecond = 3;
    UnitRoleInfo& role = *player->roleInfo;
    // A full gauge of 100 lasts about 33 s.
    role.SetFemaleAnger(role.FemaleAnger() - kAngerPerSecond * Time::deltaTime);
    // If the gauge runs out in the middle of an attack, the weapon stays in hand until the hero
    // stands or walks again.
    const bool listens =
        player->CurrentMotionState == MotionState::IDLE || player->CurrentMotionState == MotionState::WALKING;
    if (role.FemaleAnger() <= 0 && listens && !player->IsMirror())  // his own player's game tells the others
      player->SendEvent(STATE_EVENT_FEMALE_SWTICH_WEAPON_BUTTON__PRESS, {0});
  }
  for (auto& [id, skill] : skills_) skill.Run(Time::deltaTime);
}

// ---- Requests

bool FemaleSkillUseCtrl::PozhaoSkill() {
  if (Skill(kLongAttack).IsReady()) return true;
  Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, "PlayFemaleSkill: the long attack in CD");
  return false;
}

bool FemaleSkillUseCtrl::IsSkillMpEnough(int32 id) {
  return Skill(id).mp <= static_cast<float>(Player()->GetUnitInfo()->mp);
}

void FemaleSkillUseCtrl::PlaySkill(int32 id) {
  auto& skill = Skill(id);
  auto player = Player();
  constexpr auto kChannel = LoggerChannel::FIGHTING_CHANNEL;
  // Waives the mp only; the cool-down still has to be over.
  const bool isFree = id == kSickle3 && player->roleInfo->IsInSickleCombo;
  if (!skill.IsReady()) {
    Logger::Warn(kChannel, "PlayFemaleSkill:", id, " in CD");
  } else if (player->CurrentMotionState == MotionState::SKILL) {
    // it goes on
  } else if (isFree || IsSkillMpEnough(id)) {
    if (NetPlayerManager::IsSync) BattleLogicManager::Instance()->PlayerLockTarget(player, 0);
    player->SendEvent(skill.event, {id});
  } else {
    Logger::Warn(kChannel, "mp is not enough");
    // The panel belongs to the own hero, so another's lack of mp isn't shown on it.
    auto panel = player == AppGlobal::m_MainPlayer ? GameUIRoots::Get<FightUICommonPanel>() : nullptr;
    if (panel) panel->OnMpNotEnough();
  }
  player->roleInfo->EntryControl()->OnEnityUseSkill();
}

// Takes up another weapon, always with a full gauge, or puts it away.
void FemaleSkillUseCtrl::SwitchTo(int32 weapon) {
  Player()->roleInfo->SetFemaleAnger(100);
  // Asking for the weapon that is already in hand sends 0, which puts it away: 1 in hand and 1
  // asked gives 0, 2 asked gives 2.
  const bool isBack = Player()->roleInfo->WeaponId == weapon;
  _entity->SendEvent(STATE_EVENT_FEMALE_SWTICH_WEAPON_BUTTON__PRESS, {isBack ? 0 : weapon});
}

// ---- Cool-downs

void FemaleSkillUseCtrl::StartSkill(int32 skillId) {
  // The special of the third skill runs on the timer of 3033 alone, and its own isn't started. The
  // special of the second starts both 3032 and itself.
  if (skillId == kSpecialOfThird) {
    Skill(kSickle3).left = CoolDown(kSpecialOfThird);
    return;
  }
  if (skillId == kSpecialOfSecond) Skill(kSickle2).left = CoolDown(kSpecialOfSecond);
  Skill(skillId).left = CoolDown(skillId);
  // Other heroes get their cool-down here too, but only the own one sets off the soul core.
  if (skillId == kLongAttack && Player() == AppGlobal::m_MainPlayer) FireSoulCore();
}

void FemaleSkillUseCtrl::FireSoulCore() {
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (!panel) return;
  const int32 position = panel->ThisGroupId + 3;
  // In PVP the request goes through the server; elsewhere it takes effect directly.
  if (AppGlobal::isInPvp)
    Player()->m_NetworkRoleServer->JXSendOnUseSoulcoreInlaySkillServerRpc(0, position);
  else
    Player()->roleInfo->EntryControl()->OnUseSoulcoreInlaySkill(0, position);
}

void FemaleSkillUseCtrl::SetPoZhaoSoulTimer(float time, bool isThound) {
  // With isThound, time is a share of the whole cool-down: 0.2 of 10 s takes off 2 s. Otherwise it
  // is in seconds.
  Skill(kLongAttack).Run(isThound ? CoolDown(kLongAttack) * time : time);
}

float FemaleSkillUseCtrl::GetCurSkillCDPer(int32 id) {
  // With nothing left the answer is 0 without dividing, which also covers skills that have no
  // cool-down. 3 s left of 12 give 0.25.
  const float left = Skill(id).left;
  return left <= 0 ? 0 : left / CoolDown(id);
}

// ---- Keys

const Map<int32, Action<>>& FemaleSkillUseCtrl::KeyActionMap() {
  // Filled on the first call and kept. The actions are bound to this component, so whoever holds
  // them must drop them before it goes.
  if (keyActionMap_.empty()) {
    keyActionMap_['u'] = On<&FemaleSkillUseCtrl::PlaySkill1>(this);
    keyActionMap_['i'] = On<&FemaleSkillUseCtrl::PlaySkill2>(this);
    keyActionMap_['o'] = On<&FemaleSkillUseCtrl::PlaySkill3>(this);
    keyActionMap_['p'] = On<&FemaleSkillUseCtrl::PlaySwtich>(this);
  }
  return keyActionMap_;
}
const Map<int32, Action<>>& FemaleSkillUseCtrl::KeyActionMap_Sickle() {
  if (keyActionMapSickle_.empty()) {
    keyActionMapSickle_['u'] = On<&FemaleSkillUseCtrl::PlaySkill31>(this);
    keyActionMapSickle_['i'] = On<&FemaleSkillUseCtrl::PlaySkill32>(this);
    keyActionMapSickle_['o'] = On<&FemaleSkillUseCtrl::PlaySkill33>(this);
  }
  return keyActionMapSickle_;
}
