/*
 * Runs the client's side of the world boss battle: it builds the player's ship, gives other ships
 * the names the server sent, spawns the boss and plays its attacks and weak points. EnterWorld
 * comes first, then EnterWorldEnd once the scene has loaded, which registers the listeners that
 * bring in the boss and its health. The boss's health comes from messages, while hits on the
 * player's ship are worked out here after a delay. Update does nothing until the boss has a model.
 */
#include "features/challenges/worldboss/WorldBossManager.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/action/FSMMessage.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntityShipWeapon.h"
#include "battle/entity/player/EntityPlayerShip.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitShipInfo.h"
#include "core/MsgConst.h"
#include "core/common/Renderers.h"
#include "cs/cs_world_boss.pb.h"
#include "data/DataManager.h"
#include "data/data_worldboss_activity.pb.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "fx/EffectManager.h"
#include "lang/Numbers.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "ui/bars/PlayerHpBarUI.h"

namespace {

using Bus = MessageDispatcher<MsgConst>;

// kFirstWeapon starts a run of three ids, 101001 to 101003, which EnterWorldEnd adds to the ship.
// kMonsterLevel holds until the boss's level from the server replaces it.
constexpr int32 kShip = 101, kFirstWeapon = 101001, kMonsterLevel = 30;
constexpr const char* kHasBegun = "WorldBossStart";  // the boss's mind waits for it

struct WeakPoint {
  const char* name;  // of an area where it can be hit
  Vector2 shine;     // where its body glows then
};
// The four places are the corners of a unit square, passed to the shader as _ShineX and _ShineY.
constexpr WeakPoint kWeakPoints[] = {{"head", {0, 1}}, {"chest", {1, 1}}, {"belly", {1, 0}}, {"hand", {0, 0}}};

// The message carries no hit points, so a listener has to read them from the ship.
void TellShipHp() { Bus::SendMessage(MsgConst::Msg_UpdateShipHp, 0); }

}  // namespace

// ---- Into the scene

void WorldBossManager::EnterWorld() {
  // Reset before the scene loads: a "1" left from an earlier fight would let the boss's mind start
  // before its model is there.
  AppGlobal::mGlobalStrValue[kHasBegun] = "0";
  BattleLogicManager::Instance()->Clear();
  BattleLogicManager::Instance()->InstMonsterLevel = kMonsterLevel;
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::WorldBoss, 0.01f);
}

void WorldBossManager::EnterWorldEnd() {
  // Listening starts before the ship is made, so that messages sent meanwhile already find their
  // handlers.
  Listen();
  currentActivityID = 1;
  // Without the server's info the fight keeps activity 1 and the level set in EnterWorld.
  if (auto info = Store()->WorldBossInfo) {
    currentActivityID = info->id();
    BattleLogicManager::Instance()->InstMonsterLevel = info->boss_level();
  }
  PlayerShip = AppGlobal::ActiveGameWrold->Make<EntityPlayerShip>();
  PlayerShip->CreateShip(kShip);
  for (int32 weapon = kFirstWeapon; weapon < kFirstWeapon + 3; weapon++) PlayerShip->AddWeapon(weapon);
  PlayerShip->UseWeapon(kFirstWeapon);
  StartRoutine(InitUsedPlayerInfos());
}

void WorldBossManager::Listen() {
  const std::pair<MsgConst, Bus::MessageHandler> listeners[] = {
      {MsgConst::Msg_UpdateBossHp, On<&WorldBossManager::OnBossHpUpdate>(this)},
      {MsgConst::Msg_MonsterCreated, On<&WorldBossManager::OnMonsterCreated>(this)},
      {MsgConst::Msg_CreateWorldBoss, On<&WorldBossManager::CreatBoss>(this)},
      {MsgConst::Msg_BatteryDestroyed, On<&WorldBossManager::BossKillPlayer>(this)},
  };
  for (auto& [event, handler] : listeners) Bus::AddListener(event, handler);
}

void WorldBossManager::OnDestroy() { BattleLogicManager::Instance()->Clear(); }

// ---- Ships of the others: they bear the names that the server has sent, each once

Routine WorldBossManager::InitUsedPlayerInfos() {
  AWAIT(Seconds(1));
  for (auto& player : Store()->WorldBossPlayerInfo) AddPlayerInfo(player->name(), player->level());
  // With an empty list the flag isn't touched, so a later run may still ask. Otherwise
  // std::exchange sets it and returns the old value, and the request goes out once.
  if (!usedPlayerInfos.empty() && !std::exchange(isCreateShip, true))
    Bus::SendMessage(MsgConst::Msg_ToSceneEditor, 0, "CreateShip");
}

// A known name gets no second entry. It keeps its recorded level and becomes free for a ship to
// bear.
void WorldBossManager::AddPlayerInfo(const std::string& name, int32 level) {
  auto known = std::ranges::find(usedPlayerInfos, name, &UsedPlayerInfo::name);
  if (known == usedPlayerInfos.end())
    usedPlayerInfos.push_back({false, name, level});
  else
    known->isUsed = false;
}

// Frees the name of a dead ship for the next one that is created. A name that isn't in the list
// changes nothing.
void WorldBossManager::MonsterDie(Handle<EntityMonsterNormal> monster) {
  auto known = std::ranges::find(usedPlayerInfos, monster->GetUnitInfo()->Name(), &UsedPlayerInfo::name);
  if (known != usedPlayerInfos.end()) known->isUsed = false;
}

void WorldBossManager::OnMonsterCreated(const Message<MsgConst>& message) {
  auto ship = message.data.As<EntityMonsterNormal>();
  if (!ship) return;
  // The model may load after the ship is announced. If it is there, the ship is set up at once;
  // otherwise the setup is chained behind the callback already in mInitCB, which still runs first.
  if (ship->m_EntityGo) return InitMonsterInfo(ship);
  ship->mInitCB = {this, [this, ship, before = ship->mInitCB](Handle<SceneObject> model, Handle<Object> loaded) {
                     before(model, loaded);
                     InitMonsterInfo(ship);
                   }};
}

void WorldBossManager::InitMonsterInfo(Handle<EntityMonsterNormal> ship) {
  constexpr float kPlateAbove = 15;
  auto& unit = *ship->monsterInfo;
  // FRIENDLY sets these ships against the boss, which is made ENERMY; BossAttack passes the boss's
  // camp to FiltAttack to find its victims.
  unit.camp = UnitCamp::FRIENDLY;
  ship->CheckFloor = false;
  // This name and level remain if no listed name is free; otherwise the first free entry replaces
  // both.
  unit.SetName("物质转换");
  unit.SetLevel(10);
  auto unused = std::ranges::find(usedPlayerInfos, false, &UsedPlayerInfo::isUsed);
  if (unused != usedPlayerInfos.end()) {
    unit.SetName(unused->name);
    unit.SetLevel(unused->level);
    // Marked at once, so that the next ship gets another name.
    unused->isUsed = true;
  }
  // The plate is a component of the model's object, which is why this method has to wait for the
  // model.
  auto plate = ship->m_EntityGo->Add<PlayerHpBarCtrl>();
  plate->vOffset.y += kPlateAbove;
  plate->SetOwner(ship);
  plate->ShowPlayerProfile(true);
}

// ---- The boss

Handle<EntityMonsterNormal> WorldBossManager::MakeBoss(int32 monster, Action<> loaded) {
  constexpr int32 kPlace = 10;  // group of spawn points
  auto made = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  // Set before CreateActualModel, since a model that is ready at once would otherwise load
  // unnoticed.
  made->mInitCB = [loaded](Handle<SceneObject>, Handle<Object>) { loaded(); };
  made->CreateActualModel(monster);
  made->monsterInfo->camp = UnitCamp::ENERMY;
  made->monsterInfo->BloodEnable = false;
  made->CheckFloor = false;
  BattleLogicManager::Instance()->AddEntity(made);
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(kPlace);
  // If the group has no points, the monster stays where it was created.
  if (!places.empty()) made->setPosition(places[0]);
  return made;
}

void WorldBossManager::CreatBoss() {
  auto row = DataManager::Instance()->GetWorldBossActivityByID(currentActivityID);
  if (!row) return Console::Error("There is no world boss " + std::to_string(currentActivityID));
  // Both values are kept for BossAttack, which plays this effect on the ship that the boss
  // strikes.
  attackShipEffectid = row->bossatkship_id();
  atkshipEffectExitTime = row->atkship_eff_duration();
  boss = MakeBoss(row->boss_id(), On<&WorldBossManager::OnBossLoaded>(this));
  boss->monsterInfo->InitWolrdBossProperty();
  // A second monster at the same spawn point. Its handle isn't kept, so health, weak points and
  // attacks concern the first one alone.
  MakeBoss(row->bossatk_id(), nullptr);
}

void WorldBossManager::OnBossLoaded() {
  // Turns the glow off and starts the wait for the first weak point.
  HideWeakness();
  AppGlobal::mGlobalStrValue[kHasBegun] = "1";
  // A ship already at zero isn't revived by the boss's arrival; that is left to the repair,
  // through AutoRepaired. Otherwise Reborn fills its health and starts the attacks.
  if (PlayerShip->ShipInfo->Hp() > 0) Reborn();
}

void WorldBossManager::OnBossHpUpdate(const Message<MsgConst>& message) {
  if (!boss)
    for (auto& entity : AppGlobal::ActiveGameWrold->m_EntityList)
      if (!boss) boss = entity.As<EntityMonsterNormal>();
  if (!boss) return;
  // The message holds 64 bits but Hp takes 32, so larger values are capped: 3,000,000,000 becomes
  // 2,147,483,647 and doesn't wrap to a negative number, which would count as death below.
  constexpr uint64 kMost = std::numeric_limits<int32>::max();
  boss->monsterInfo->SetHp(static_cast<int32>(std::min(message.data.Or(uint64{0}), kMost)));
  if (boss->monsterInfo->Hp() > 0) return;
  boss->monsterInfo->IsDie = true;
  boss->logicDie();
  boss->SendEvent(StateEventType::FSM_EVENT_DIE);
}

int32 WorldBossManager::GetBossHpPer() const {
  // The product is taken in 64 bits, as 2,000,000,000 * 100 overflows 32. The division cuts off:
  // 1,999 of 2,000 gives 99, and a living boss below 1% gives 0, just as no boss does.
  const int64 most = boss ? boss->monsterInfo->HpMax() : 0;
  return most == 0 ? 0 : static_cast<int32>(boss->monsterInfo->Hp() * int64{100} / most);
}

// ---- It attacks the player, or somebody else

Routine WorldBossManager::MonsterAttackPlayer() {
  // Two attacks, 10 and 20 seconds after Reborn, then the routine ends until Reborn starts it
  // anew. The event only puts the request to the boss's state machine; the harm is done in
  // BossAttack.
  for (int32 attack = 0; attack < 2; attack++) {
    AWAIT(Seconds(10));
    // Checked after each wait, as the boss may have gone in those ten seconds.
    if (!boss) co_return;
    boss->SendEvent(StateEventType::FSM_EVENT_ACTION_SEND_STATE, {"attackplayer"});
  }
}

void WorldBossManager::BossAttack(bool isPlayer) {
  if (isPlayer) {
    // The boss aims at the weapon in use, not at the ship itself; the loss of health follows in
    // ChangePlayerHp.
    boss->SetLockTarget(PlayerShip->InUsedWeapon());
    StartRoutine(ChangePlayerHp());
    return;
  }
  const auto others = BattleLogicManager::Instance()->FiltAttack(boss->monsterInfo->camp);
  if (others.empty()) return;
  // The range ends at size(), so this relies on the integer Range leaving out its upper bound.
  auto victim = others[static_cast<size_t>(Random::Range(0, static_cast<int32>(others.size())))];
  boss->SetLockTarget(victim);
  EffectManager::Instance()->PlayEffectTransform(victim->GetTransform(), attackShipEffectid, Vector3::zero,
                                                 atkshipEffectExitTime, false);
  // A victim of another type gets the effect but doesn't die here.
  auto ship = victim.As<EntityMonsterNormal>();
  if (!ship) return;
  // The ship is out of the fight logically at once, while its death event follows a second later
  // in BossAttackDead.
  ship->logicDie();
  StartRoutine(BossAttackDead(ship));
}

Routine WorldBossManager::ChangePlayerHp() {
  AWAIT(Seconds(1.5f));
  auto& ship = *PlayerShip->ShipInfo;
  // Takes a third of what is left, in whole numbers: 1000 becomes 667, then 445. Such hits alone
  // don't reach zero, as 2 - 2 / 3 stays 2; the ship's death comes through SetPlayerDead.
  ship.SetHp(ship.Hp() - ship.Hp() / 3);
  TellShipHp();
}

Routine WorldBossManager::BossAttackDead(Handle<EntityMonsterNormal> ship) {
  AWAIT(Seconds(1));
  // The ship may have been removed during the wait.
  if (!ship) co_return;
  ship->monsterInfo->IsDie = true;
  ship->SendEvent(StateEventType::FSM_EVENT_DIE);
  MonsterDie(ship);
}

// ---- The ship

Handle<EntityShipWeapon> WorldBossManager::GetWeapon(int32 weaponId) const {
  return PlayerShip ? PlayerShip->GetWeapon(weaponId) : nullptr;
}
float WorldBossManager::CurrentWeaponCD() const {
  auto weapon = PlayerShip ? PlayerShip->InUsedWeapon() : nullptr;
  // A share of the full time gives seconds: 0.25 of an 8 s cooldown is 2 s. Without a ship or a
  // weapon in use the result is 0.
  return weapon ? weapon->CurrentCDPercent() * weapon->GetCDValue() : 0;
}
void WorldBossManager::SetHurtPercent(float percent) { PlayerShip->SetHurtPercent(percent); }

void WorldBossManager::SetPlayerDead() {
  PlayerShip->ShipInfo->SetHp(0);
  // Ends the attack requests while the ship is down; Reborn starts them again.
  StopRoutine(std::exchange(attacks_, nullptr));
  TellShipHp();
}
void WorldBossManager::Reborn() {
  PlayerShip->ShipInfo->SetHp(PlayerShip->ShipInfo->HpMax());
  // An earlier run has to end first, or two of them would send attacks side by side.
  StopRoutine(std::exchange(attacks_, nullptr));
  attacks_ = StartRoutine(MonsterAttackPlayer());
}
void WorldBossManager::AutoRepaired() {
  Reborn();
  // Reborn sends no message itself, so the refilled health is announced here.
  TellShipHp();
}
// Broadcasts ATTACK_HERO to the state machines when a battery is destroyed; it changes no health
// itself.
void WorldBossManager::BossKillPlayer() {
  BattleLogicManager::Instance()->SendStateEvent("ATTACK_HERO", Vector3::zero, nullptr, 0, FSMMessageType::ALL,
                                                 FSMMessageTarget::ALL, FSMExcuteType::MESSAGE, "", "");
}

// ---- Weak points: one at a time, some seconds apart

void WorldBossManager::Update() {
  constexpr float kExists = 5;  // s
  if (!boss || !boss->m_EntityGo) return;
  // One clock serves both phases: a wait of 3 to 5 s, drawn anew by HideWeakness, then 5 s with
  // the weak point showing. Each change of phase sets it back to 0.
  currentTimePast += Time::deltaTime;
  if (!IsInWeakness && currentTimePast >= currentWeaknessIntervalTime)
    DisplayWeakness();
  else if (IsInWeakness && currentTimePast >= kExists)
    HideWeakness();
}

void WorldBossManager::DisplayWeakness() {
  const auto& point = kWeakPoints[Random::Range(0, static_cast<int32>(std::size(kWeakPoints)))];
  IsInWeakness = true;
  CurrentWeaknessPoint = point.name;
  currentTimePast = 0;
  Shine(point.shine, 0.5f);
}

// Called before the 5 s are up, this ends the weak point early and starts a new wait.
// CurrentWeaknessPoint keeps its old name, so IsInWeakness has to be checked before it.
void WorldBossManager::HideWeakness() {
  currentWeaknessIntervalTime = Random::Range(3.0f, 5.0f);
  IsInWeakness = false;
  currentTimePast = 0;
  Shine(Vector2(), 0);
}

void WorldBossManager::Shine(Vector2 place, float splash) {
  if (!boss || !boss->m_EntityGo) return;
  // On a model without this renderer nothing glows, though IsInWeakness still holds.
  auto [body, material] = CommonUtil::FindChildrenRender(boss->m_EntityGo, "boss10_02");
  if (!body) return;
  auto& look = body->PropertyBlock(material);
  // At 0 the glow is off and its place makes no difference, so the old coordinates stay.
  if (splash > 0) {
    look.SetFloat("_ShineX", place.x);
    look.SetFloat("_ShineY", place.y);
  }
  look.SetFloat("_MaxSplash", splash);
}
