/*
 * Picks a point on a monster's road and either puts the monster there or makes the point its
 * target. Jump moves it at once and clears the target. Walk sets the target, and CheckArrival,
 * called again and again, compares the monster's place with it. Group, point and point reached are
 * kept as text in the monster's variables, so the group must be stored before CheckArrival can do
 * anything.
 */
#include "battle/mind/MonsterRoad.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityAIBase.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/mind/FsmStateEvents.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "engine/scene/Random.h"
#include "level/XoqComplexLevelConfig.h"

namespace {

using MonsterRoad::Places;

// Walk sets kReached to "-1"; on arrival it becomes a copy of kPoint.
constexpr const char *kPoint = "MonsterAIRoadPointIdx", *kReached = "MonsterAIArriveRoadPointIdx";
constexpr float kReach = 2;

enum class JumpWay : int32 { Special = 1, Farthest, Random, Next, Nearest };
enum class WalkWay : int32 { AwayFromPlayer = 1, Stay, Next, Next2 };  // to stay only looks whether it is there

// An index outside the road becomes 0. On an empty road that is no index either, so Jump and Walk
// leave before they get here.
size_t Valid(int32 index, const Places& points) {
  return index >= 0 && static_cast<size_t>(index) < points.size() ? static_cast<size_t>(index) : 0;
}

// Makes the road a ring: of three points, 1 is followed by 2, and 2 by 0, because 3 is out of
// range.
size_t After(const std::string& point, const Places& points) { return Valid(Ex::ParseInt(point) + 1, points); }

// The first one from here on for which the monster need not pass the player.
size_t AwayFromPlayer(const EntityAIBase& entity, size_t start, const Places& points) {
  const Vector3 fromPlayer = entity.GetPos() - Heroes::Nearest(entity)->GetPos();
  for (size_t step = 0; step < points.size(); step++) {
    const size_t index = (start + step) % points.size();
    // Both vectors end at the monster. With the player at 0 and the monster at 5, a point at 9
    // gives -4 against 5, which is 180 degrees, and is taken; a point at 2 gives 3 against 5, 0
    // degrees, and is passed over.
    if (Vector3::Angle(entity.GetPos() - points[index]->Position(), fromPlayer) > 90) return index;
  }
  // No point lies on the far side, so the monster just goes on to the next one.
  return (start + 1) % points.size();
}

// Which point has the greatest value; the first of several.
template <class Value>
size_t Best(const Places& points, Value value) {
  size_t best = 0;
  for (size_t i = 1; i < points.size(); i++)
    if (value(points[i]) > value(points[best])) best = i;
  return best;
}

size_t ChooseJump(const EntityAIBase& entity, const Places& points, int32 way, int32 special) {
  // Squares put distances in the same order and save the root.
  auto distance = [&](const Handle<SceneObject>& point) { return (point->Position() - entity.GetPos()).SqrLength(); };
  switch (static_cast<JumpWay>(way)) {
    case JumpWay::Special: return Valid(special, points);
    case JumpWay::Farthest: return Best(points, distance);
    case JumpWay::Random: return static_cast<size_t>(Random::Range(0, static_cast<int32>(points.size())));
    case JumpWay::Next: {
      auto* point = entity.mGlobalStrValue.Find(kPoint);
      return point && !point->empty() ? After(*point, points) : 0;
    }
    // Negated, so that the greatest value belongs to the nearest point.
    case JumpWay::Nearest: return Best(points, [&](auto& point) { return -distance(point); });
    // Also the way -1, when the event names none.
    default: return 0;
  }
}

}  // namespace

Places MonsterRoad::Points(int32 group) {
  return XoqComplexLevelConfig::Instance()->GetGroupPosByID(
      group == -1 ? BattleSceneManager::Instance()->m_nDefaultRoadPoint : group);
}

void MonsterRoad::Jump(EntityAIBase& entity, const Places& road, int32 way, int32 special) {
  entity.m_eMoveType = eMoveType::eMoveType_direct;
  if (road.empty()) return Console::Error("A monster's road has no points");
  const size_t index = ChooseJump(entity, road, way, special);
  entity.SetPosition(road[index]->Position(), road[index]->Forward());
  // Otherwise CheckArrival would go on comparing with the target of an earlier walk.
  entity.m_CurMoveTargetTrans = nullptr;
  Logger::Debug(LoggerChannel::MONSTER_FSM_CHANNEL, "On the way to point ", index);
}

void MonsterRoad::Walk(EntityAIBase& entity, const Places& road, int32 way, int32 special) {
  entity.m_eMoveType = eMoveType::eMoveType_step;
  // Stands before the branch for Stay, because CheckArrival may set it again in the same call.
  FsmStateEvents::SetGlobalVar(entity, kReached, "-1");

  const auto walkWay = static_cast<WalkWay>(way);
  if (walkWay == WalkWay::Stay) return CheckArrival(entity);
  const bool isAway = walkWay == WalkWay::AwayFromPlayer;
  if (road.empty() || (!isAway && walkWay != WalkWay::Next && walkWay != WalkWay::Next2)) return;
  // Counts only while no point is stored; a later walk replaces it below.
  size_t index = Valid(special, road);
  std::string& point = entity.mGlobalStrValue[kPoint];
  if (point.empty()) {
    point = "1";
  } else {
    // Going away starts with the stored point itself, so the monster may keep it; the other two
    // ways go one further.
    index = isAway ? AwayFromPlayer(entity, Valid(Ex::ParseInt(point), road), road) : After(point, road);
    point = std::to_string(index);
  }
  entity.m_CurMoveTargetTrans = road[index];
}

void MonsterRoad::CheckArrival(EntityAIBase& entity) {
  const std::string group = entity.mGlobalStrValue.Or(kRoad);
  if (group.empty()) return;
  // After a jump, for example, there is no target, and the first point of the road becomes it.
  if (!entity.m_CurMoveTargetTrans) {
    const Places road = Points(Ex::ParseInt(group));
    if (road.empty()) return;
    entity.m_CurMoveTargetTrans = road[0];
  }
  if (Vector3::Distance(entity.m_EntityGo->Position(), entity.m_CurMoveTargetTrans->Position()) > kReach) return;
  // Sent again by each call that finds the monster within reach, and before kReached is written.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ArriveRoadPoint, 0);
  entity.mGlobalStrValue[kReached] = entity.mGlobalStrValue.Or(kPoint);
}
