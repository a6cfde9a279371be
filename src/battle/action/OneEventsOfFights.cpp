// What actions do once in a fight: targets, blows, quick presses.
#include <limits>

#include "app/AppGlobal.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/HitReleEntity.h"
#include "battle/action/NormalOneEvents.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/WitchTime.h"
#include "battle/skill/buffs/BuffController.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_buffer.pb.h"
#include "data/data_instance.pb.h"
#include "engine/scene/Scenes.h"
#include "features/session/NetPlayerManager.h"
#include "player/ActorCtrl.h"
#include "player/QTEManager.h"
#include "player/QTEScreenPanel.h"
#include "player/moves/RidingManager.h"
#include "ui/GameUIRoots.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using namespace NormalEvents;

namespace {

// --- targets ---

// Up to a foe before him who stands a little out of reach, if that is no farther than this.
void StepUp(EntityPlayerMain& hero, float most) {
  // kReach is the gap left to the foe's body, kSeconds the time of the step, and kAside the widest
  // angle to either side, in degrees.
  constexpr float kReach = 1.2f, kSeconds = 0.2f, kAside = 45;
  Handle<EntityBase> foe = hero.LockTarget();
  // A foe already locked is preferred. Otherwise the search goes beyond the longest step: with
  // most = 3 it covers 3 + 2 * 1.2 = 5.4.
  if (!foe)
    if (auto near = Battle()->SearchTarget(&hero, false, most + 2 * kReach, true)) foe = near->entity;
  // The difference in height is flattened out, so a foe on higher or lower ground is judged by
  // direction alone.
  if (!foe || Vector3::Angle(hero.GetForward(), (foe->GetPos() - hero.GetPos()).Flat()) > kAside) return;
  // The body that needs the shortest step decides. One of radius 0.5 at a distance of 4 gives 4 -
  // 0.5 - 1.2 = 2.3. A foe without hit areas leaves the maximum here, which the test below
  // refuses.
  float way = std::numeric_limits<float>::max();
  for (auto& body : foe->GetHitAreaDatas)
    way = std::min(way, (body.CurPos() - hero.GetPos()).Flat().Length() - body.radius - kReach);
  // Zero or less means that the foe is within reach already, so the hero stays where he is.
  if (way > 0 && way <= most) hero.m_ActorCtrl->additiveMove->StartDistanceMove(0, way, kSeconds, false, 0, true);
}
void LockTarget(Owner owner, const One& event) {
  const bool isGuestsMonster = AppGlobal::isInPvp && Monster(owner) && AppGlobal::isJustCliect();
  const bool isTurnedByServer = NetPlayerManager::IsSync && owner != AppGlobal::m_MainPlayer;
  // With NetPlayerManager::IsSync set, only the main player picks a target here; all other owners
  // return at once.
  if (isGuestsMonster || isTurnedByServer || !Battle()->canLockEnemy) return;
  Battle()->PlayerLockTarget(owner, 0);
  // A mirror gets its target but does not step up to it.
  auto hero = Hero(owner);
  if (hero && !hero->IsMirror()) StepUp(*hero, Ex::ParseFloat(event.param));
}
void SelectPlayer(Owner owner, const One&) {
  if (owner.As<EnitiyMonsterBase>()) Battle()->SelectPlayer(owner.As<EntityAIBase>());
}
// A monster drops its whole list and ignores the parameter; for a player the battle manager does
// the clearing, with the number from the parameter.
void ClearSelection(Owner owner, const One& event) {
  if (auto monster = owner.As<EnitiyMonsterBase>())
    monster->attractionPlayers.clear();
  else if (auto player = owner.As<EntityPlayerBase>())
    Battle()->ClearSelectPlayer(player, Ex::ParseInt(event.param));
}
// RotateSelf and RotateAround among the events of looks work only while closeLock is set, so this
// event has to come before them.
void CloseLock(Owner owner, const One&) {
  if (!Monster(owner)) return;
  owner->SetLockTarget(nullptr);
  owner->closeLock = true;
}
void OpenLock(Owner owner, const One&) {
  auto monster = Monster(owner);
  if (!monster) return;
  monster->closeLock = false;
  // The target is chosen anew from the current attraction; the one held before CloseLock is not
  // remembered.
  monster->SetLockTarget(monster->CurrentAttractionPlayer());
}
void StartSpecialLock(Owner owner, const One& event) {
  if (Monster(owner)) owner->StartSpLock(Ex::ParseInt(event.param, 1));
}
void EndSpecialLock(Owner owner, const One&) {
  if (auto monster = Monster(owner)) monster->EndSpLock(monster->CurrentAttractionPlayer());
}
// The other parameter reads "flag;camp;seconds": "1;2;5" sets the flag, takes camp 2 and holds the
// target for 5 seconds. With fewer than three parts all of it is ignored, and the flag is false,
// the camp 0 and the time 0.
void ForceLock(Owner owner, const One& event) {
  auto monster = Monster(owner);
  if (!monster) return;
  const auto parts = Split(event.anotherParam, ';');
  const bool isComplete = parts.size() >= 3;
  const auto camp = static_cast<Data::Camp>(isComplete ? Ex::ParseInt(parts[1]) : 0);
  const float seconds = isComplete ? Ex::ParseFloat(parts[2]) : 0;  // -1: for good
  auto target = Battle()->ForceLockEnemy(owner, Ex::ParseInt(event.param), isComplete && parts[0] == "1", camp);
  // Without a target an earlier forced lock and its timer stay untouched.
  if (!target) return;
  monster->SendEvent(StateEventType::FSM_EVENT_FORCELOCK, {"forceLockEnemy"});
  monster->forceLockEntity = target;
  // The timer has a name of its monster's, so that a new lock can replace the old timer. It is
  // removed even when the new lock is for good; otherwise the earlier timer would still clear the
  // new target.
  const std::string timer = monster->ForceLockTimer();
  TimerBehaviour::Instance()->RemoveTimer(timer);
  if (seconds == -1) return;
  TimerBehaviour::After(seconds, Action<>(monster, [monster] { monster->forceLockEntity = nullptr; }), false, timer);
}
// Only a friendly monster that is not fighting yet sends the call; for others the parameter is not
// even parsed.
void WakeFriends(Owner owner, const One& event) {
  auto monster = Monster(owner);
  if (monster && Unit(owner).Kyv2NewCamp == Data::CampFRIENDLY && !monster->IsFight())
    Battle()->SendFriendAttackEvent(owner, Strict(event.param));
}

// --- fighting ---

void PlayEmission(Owner owner, const One& event) {
  // This target stands for anyone but a monster, whose own choice replaces it below.
  auto target = owner->LockTarget();
  if (auto monster = Monster(owner)) {
    if (Scenes::Active().name == "MonsterTest")
      target = monster->CurrentAttractionPlayer();  // monsters fight each other there
    else
      target = Heroes::AimOf(*owner);
  }
  EmissionManager::Instance()->PlayEmissionGroup(owner, target, event.param, "");
}
bool IsInNest() { return DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_MultiplayerNest; }

void PushMonsters(Owner owner, const One& event) {
  if (IsInNest()) return;
  const auto parts = Parts(event.param, 2);
  const float radius = Strict<float>(parts[0]), distance = Strict<float>(parts[1]);
  // All monsters in range move the same way, along the owner's forward direction and not away from
  // him. The position is written in one go, without a movement over time.
  for (auto& monster : Scenes::FindAllWithTag("Monster"))
    if (Vector3::Distance(monster->Position(), owner->GetPos()) <= radius)
      monster->localPosition = monster->localPosition + owner->GetForward() * distance;
}
// The event must carry releEntityData, which is dereferenced without a test.
void Repel(Owner owner, const One& event) {
  if (!IsInNest()) HitReleEntity::Create(owner, *event.releEntityData);
}
void EndBuff(Owner owner, const One& event) {
  const int32 buff = Ex::ParseInt(event.param);
  if (auto player = owner.As<EntityPlayerBase>())
    player->m_ActorCtrl->buffController->FinishBuffById(buff);
  else if (auto monster = Monster(owner))
    monster->m_ActorCtrl->buffController->FinishBuffById(buff);
}
void SlowFoes(Owner owner, const One& event) {
  auto hero = Hero(owner);
  if (!hero) return;
  // Parsed only after the test for a hero, so a bad parameter raises no error for other owners.
  const auto parts = Parts(event.param, 2);
  SlowEnemies(hero, Ex::ParseFloat(parts[0]), Ex::ParseFloat(parts[1]));
}
void DirectHurt(Owner owner, const One& event) {
  owner->DirectHurt(DataManager::Instance()->GetSkillHurt(Ex::ParseInt(event.param), 1), false, nullptr,
                    Ex::ParseInt(event.anotherParam));
}
void SendStateEvent(Owner, const One& event) {
  Battle()->SendStateEvent(event.param, {}, nullptr, 0, {}, {}, {}, "", "");
}
// buffData must be set for this event, as it is dereferenced directly.
void OpenBuffArea(Owner owner, const One& event) { Unit(owner).AddBufferAreaDic(*event.buffData, owner); }
void CloseBuffArea(Owner owner, const One& event) { Unit(owner).CloseBuffArea(event.param); }
// Each part of the other parameter yields one drawn id, and the fixed ids follow. Two such parts
// and a parameter "7,0" make four ids, of which the last is dropped below, as 0 stands for no
// entry.
void AddEntries(Owner owner, const One& event) {
  std::vector<int32> ids;
  if (!event.anotherParam.empty())
    for (auto& weights : Split(event.anotherParam, ','))
      ids.push_back(DataManager::Instance()->RandomEntryId(weights, {}));
  for (auto& id : Split(event.param, ',')) ids.push_back(Ex::ParseInt(id));
  for (int32 id : ids)
    if (id != 0) Battle()->AddEntry(owner, id, false);
}

// Nothing changes while somebody is held, so a second grab cannot replace the point and speed in
// use.
void OpenGrab(Owner owner, const One& event) {
  if (owner->GrabEntity) return;
  owner->startGrab = true;
  owner->grabPoint = owner->GetVirtualPoint(event.param);
  owner->grabSpeed = Ex::ParseFloat(event.anotherParam);
}
// This is the reset of OpenGrab. It withdraws an attempt that caught nobody; once somebody is held
// it does nothing, so leaving the action does not end the hold here.
void CloseGrab(Owner owner, const One&) {
  if (owner->GrabEntity) return;
  owner->grabPoint = nullptr;
  owner->grabSpeed = 0;
  owner->startGrab = false;
}
// Serves as play and as reset, so the victim is also let go when the action is left.
void ReleaseGrabbed(Owner owner, const One&) { LetGo(owner); }

// --- quick-time events ---

void NextHpStage(Owner owner, const One& event) {
  QTEManager::Instance()->EnterNextHPStage(Ex::ParseInt(event.param), Monster(owner));
}
void RecoverQteHp(Owner owner, const One& event) {
  // The call wants these the other way round: "1.5,30" is passed on as 30 and 1.5.
  const auto parts = Parts(event.param, 2);  // delay in seconds, per cent
  QTEManager::Instance()->resumeQTEHP(Ex::ParseInt(parts[1]), Ex::ParseFloat(parts[0]), Monster(owner));
}
void EnterSlider(Owner, const One& event) {
  const auto parts = Parts(event.param, 1);  // speed of the game, direction
  // The direction may be left out and is then the value 0.
  const auto direction = static_cast<QTEIndex>(parts.size() > 1 ? Ex::ParseInt(parts[1]) : 0);
  QTEManager::Instance()->EnterSliderArea(Ex::ParseFloat(parts[0]), direction);
}
void ExitSlider(Owner, const One&) { QTEManager::Instance()->ExitSliderArea(); }
void ShowFakeHit(Owner, const One& event) {
  if (auto screen = GameUIRoots::Get<QTEScreenPanel>(); screen && !event.param.empty())
    screen->StartActionQuickHitFakeQTE(Strict<float>(event.param), event.anotherParam);
}
// The inner lambda deduces the manager's class from the method pointer and calls the method on
// that class's instance. Any method without parameters and result can thus stand in the table,
// provided its class has Instance().
template <auto operation>
void Tell(Owner, const One&) {
  [&]<class T>(void (T::*)()) { (*T::Instance().*operation)(); }(operation);
}

// The order is free, because Find indexes by name. Only Grab_Enemy, UnGrab_Enemy and
// ENTER_SLIDER_AREA name a reset; for the others leaving the action undoes nothing.
constexpr Behaviour kEvents[] = {
    {Name::LOCK_TARGET, LockTarget},
    {Name::SELECT_PLAYER, SelectPlayer},
    {Name::CLEAR_SELECTION, ClearSelection},
    {Name::CloseLockEntity, CloseLock},
    {Name::OpenLockEntity, OpenLock},
    {Name::PAUSE_LOCKCAMERA, PauseLock},
    {Name::RESET_LOCKCAMERA, ResumeLock},
    {Name::StartSpLockEntity, StartSpecialLock},
    {Name::EndSpLockEntity, EndSpecialLock},
    {Name::ForceLockEntity, ForceLock},
    {Name::Friend_Check_Battle, WakeFriends},

    {Name::PLAY_EMISSION, PlayEmission},
    {Name::DIRECT_HURT, DirectHurt},
    {Name::SEND_STATE_EVENT, SendStateEvent},
    {Name::BuffAreaOpen, OpenBuffArea},
    {Name::BuffAreaClose, CloseBuffArea},
    {Name::ADD_ENTRY, AddEntries},
    {Name::Grab_Enemy, OpenGrab, CloseGrab},
    {Name::UnGrab_Enemy, ReleaseGrabbed, ReleaseGrabbed},
    {Name::PushEnemyPOS, PushMonsters},
    {Name::RelelEntity, Repel},
    {Name::ForceEndBuffByID, EndBuff},
    {Name::WitchTime, SlowFoes},

    {Name::NEXT_HP_STAGE, NextHpStage},
    {Name::QTE_RECOVER_HP, RecoverQteHp},
    {Name::ENTER_SLIDER_AREA, EnterSlider, ExitSlider},
    {Name::EXIT_SLIDER_AREA, ExitSlider},
    {Name::FINISH_QTE, Tell<&QTEManager::FinishQTE>},
    {Name::QTE_ACTION_END, Tell<&QTEManager::ActionEnd>},
    {Name::RIDING_UP_END, Tell<&RidingManager::RidingUpEnd>},
    {Name::RIDING_DOWN_END, Tell<&RidingManager::RidingDownEnd>},
    {Name::PLAT_QUICK_HIT_FAKE_QTE, ShowFakeHit},
};

}  // namespace

// The table is a constant with static storage, so the index may keep pointers to its entries.
std::span<const Behaviour> NormalEvents::EventsOfFights() { return kEvents; }
