/*
 * Answers which hero is meant when several fight side by side, and keeps the own one still or out
 * of the others' way. The questions about standing heroes go through VisitStanding, which reads
 * the battle's list afresh each time, so no state is kept here. AimOf and LeaderOf prefer a bond
 * that exists, a locked target or a summoner, and turn to Nearest once that one has fallen.
 * StepAside works by timers that call MakeRoom later.
 */
#include "battle/flow/Heroes.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "engine/physics/Physics.h"
#include "player/MotionState.h"
#include "player/moves/MoveControl.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using Hero = Handle<EntityPlayerMain>;

// False for null and for whoever isn't a hero, so a dead monster doesn't count as fallen.
bool Heroes::IsFallen(Handle<EntityBase> entity) {
  const auto hero = entity.As<EntityPlayerBase>();
  return hero && hero->GetUnitInfo()->IsDie;
}

// Asked in each frame, so nothing is gathered.
template <class Visit>
static void VisitStanding(Visit visit) {
  // The own hero comes first and is skipped in the list, so he is visited once whether or not the
  // list holds him. The list is walked directly, not as a copy; a visit that may change it should
  // go over Standing instead.
  const Hero own = AppGlobal::m_MainPlayer;
  if (own && !own->GetUnitInfo()->IsDie) visit(own);
  for (auto& hero : BattleLogicManager::Instance()->heroes)
    if (hero && hero != own && !hero->GetUnitInfo()->IsDie) visit(hero);
}

void Heroes::EachStanding(const std::function<void(const Hero&)>& visit) {
  VisitStanding([&](auto& hero) { visit(hero); });
}

std::vector<Hero> Heroes::Standing() {
  std::vector<Hero> heroes;
  VisitStanding([&](auto& hero) { heroes.push_back(hero); });
  return heroes;
}

std::vector<Hero> Heroes::OfOurSide() {
  auto heroes = Standing();
  std::erase_if(heroes, [](auto& hero) { return CampOf(*hero) != Data::CampFRIENDLY; });
  return heroes;
}

// Squared distances are enough for comparing. A hero without a body is passed over, as is the
// asker, who would otherwise find himself at distance 0. The fallback can be a fallen hero, or an
// empty handle if there is no own one.
Hero Heroes::Nearest(const EntityBase& to) {
  Hero nearest;
  float best = 0;
  VisitStanding([&](auto& hero) {
    if (!hero->m_EntityGo || hero.Get() == &to) return;
    const float distance = SqrDistance(to, *hero);
    if (nearest && distance >= best) return;
    nearest = hero;
    best = distance;
  });
  return nearest ? nearest : Hero(AppGlobal::m_MainPlayer);
}

void Heroes::StandStill(bool fades) {
  constexpr std::string_view kHelpless[] = {MotionState::FROZEN, MotionState::BS_FROZEN, MotionState::FAINT,
                                            MotionState::BS_FAINT};
  const Hero hero = AppGlobal::m_MainPlayer;
  if (!hero || !hero->m_ActorCtrl || IsFallen(hero)) return;  // with a lost room he has lost his body
  if (!Has(kHelpless, hero->CurrentMotionState)) hero->ForceChangeMotionState(MotionState::IDLE, {fades});
}

// Once he gets up, a page ends that like all else.
void Heroes::StandForPage() {
  const Hero hero = AppGlobal::m_MainPlayer;
  const bool rests = hero && hero->CurrentMotionState == MotionState::SLEEP && !MoveControl::sleepCanEnd;
  if (!rests) StandStill();
}

Handle<EntityBase> Heroes::AimOf(const EntityBase& fighter) {
  const auto aim = fighter.LockTarget();
  return aim && !IsFallen(aim) ? aim : Nearest(fighter);
}

// Only an EntityMonsterNormal knows its summoner; any other ally follows the nearest hero.
Hero Heroes::LeaderOf(const EntityAIBase& ally) {
  const auto* summoned = dynamic_cast<const EntityMonsterNormal*>(&ally);
  const Hero summoner = summoned ? summoned->m_Launcher : nullptr;
  return summoner && !IsFallen(summoner) ? summoner : Nearest(ally);
}

bool Heroes::DisturbsOthers() {
  const Hero own = AppGlobal::m_MainPlayer;
  return own && CampOf(*own) == Data::CampNEUTRAL;
}

// Without an own hero this is false, because IsFallen is false for an empty handle.
bool Heroes::HaveAllFallen() { return IsFallen(AppGlobal::m_MainPlayer) && Standing().empty(); }

static void MakeRoom() {
  constexpr float kSame = 0.5f, kBeside = 1.2f, kStep = 0.5f;  // m; the last is how far down the floor may lie
  const Hero own = AppGlobal::m_MainPlayer;
  if (!AppGlobal::isJustCliect() || !own || !own->m_EntityGo || Heroes::IsFallen(own)) return;
  if (own->CurrentMotionState != MotionState::IDLE) return;
  const Vector3 spot = own->GetPos();
  if (std::ranges::none_of(Heroes::Standing(), [&](auto& hero) {
        return hero != own && hero->m_EntityGo && Vector3::Distance(hero->GetPos(), spot) < kSame;
      }))
    return;
  // Tries eight directions in steps of 45 degrees, first 90 degrees to the side; straight ahead,
  // at 360, comes second to last. If none fits, he stays where he is.
  for (float angle = 90; angle < 450; angle += 45) {
    const Vector3 way = Quaternion::Euler(0, angle, 0) * own->GetForward(), chest = spot + Vector3::up;
    // The ray starts at chest height, 1.2 m away. First the way there must be free of walls, then
    // the floor must lie within 1.5 m below: 1 m down to his own level and half a metre more. So
    // he isn't put over an edge.
    const Ray down{chest + way * kBeside, Vector3::down};
    if (Physics::Linecast(chest, down.origin, TagManager::WallsMask)) continue;
    if (auto floor = Physics::Raycast(down, 1 + kStep, TagManager::FloorLayerMask))
      return own->m_EntityGo->SetPosition(floor->point);
  }
}

void Heroes::StepAside() {
  // Each try checks everything again, so once he stands apart the later ones change nothing.
  for (float untilAllAreThere : {1.0f, 2.0f, 4.0f})  // s; who has just been hit, or is seen late, does it later
    TimerBehaviour::After(untilAllAreThere, Action<>(AppGlobal::m_MainPlayer, [] { MakeRoom(); }));
}
