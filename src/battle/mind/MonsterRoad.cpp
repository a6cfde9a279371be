#include "battle/mind/MonsterRoad.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityAIBase.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/mind/FsmStateEvents.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "engine/scene/Random.h"
#include "level/XoqComplexLevelConfig.h"

namespace {

using Places = std::vector<Handle<SceneObject>>;

constexpr const char *kRoad = "RoadPointsIdx", *kPoint = "MonsterAIRoadPointIdx",
                     *kReached = "MonsterAIArriveRoadPointIdx";
constexpr float kReach = 2;

enum class JumpWay : int32 { Special = 1, Farthest, Random, Next, Nearest };
enum class WalkWay : int32 { AwayFromPlayer = 1, Next = 3, Next2 };

struct Order {
  int32 way = -1;
  int32 special = -1;
};

Order ReadOrder(EntityAIBase& entity, const std::vector<std::string>& params) {
  FsmStateEvents::SetGlobalVar(entity, kRoad, std::to_string(Ex::ParseInt(params.at(1))));
  if (params.size() <= 3) return {};
  return {Ex::ParseInt(params[2]), Ex::ParseInt(params[3])};
}

Places RoadOf(const EntityAIBase& entity) {
  return MonsterRoad::Points(Ex::ParseInt(entity.mGlobalStrValue.Or(kRoad)));
}

size_t Valid(int32 index, const Places& points) {
  return index >= 0 && static_cast<size_t>(index) < points.size() ? static_cast<size_t>(index) : 0;
}

size_t After(const std::string& point, const Places& points) { return Valid(Ex::ParseInt(point) + 1, points); }

// The first one from here on for which the monster need not pass the player.
size_t AwayFromPlayer(const EntityAIBase& entity, size_t start, const Places& points) {
  const Vector3 fromPlayer = entity.GetPos() - AppGlobal::m_MainPlayer->GetPos();
  for (size_t step = 0; step < points.size(); step++) {
    const size_t index = (start + step) % points.size();
    if (Vector3::Angle(entity.GetPos() - points[index]->Position(), fromPlayer) > 90) return index;
  }
  return (start + 1) % points.size();
}

// Of the first at the greatest value.
template <class Value>
size_t Best(const Places& points, Value value) {
  size_t best = 0;
  for (size_t i = 1; i < points.size(); i++)
    if (value(points[i]) > value(points[best])) best = i;
  return best;
}

size_t ChooseJump(const EntityAIBase& entity, Order order, const Places& points) {
  auto distance = [&](const Handle<SceneObject>& point) { return (point->Position() - entity.GetPos()).SqrLength(); };
  switch (static_cast<JumpWay>(order.way)) {
    case JumpWay::Special: return Valid(order.special, points);
    case JumpWay::Farthest: return Best(points, distance);
    case JumpWay::Random: return static_cast<size_t>(Random::Range(0, static_cast<int32>(points.size())));
    case JumpWay::Next: {
      auto* point = entity.mGlobalStrValue.Find(kPoint);
      return point && !point->empty() ? After(*point, points) : 0;
    }
    case JumpWay::Nearest: return Best(points, [&](auto& point) { return -distance(point); });
    default: return 0;
  }
}

}  // namespace

Places MonsterRoad::Points(int32 group) {
  return XoqComplexLevelConfig::Instance()->GetGroupPosByID(
      group == -1 ? BattleSceneManager::Instance()->m_nDefaultRoadPoint : group);
}

void MonsterRoad::Jump(EntityAIBase& entity, const std::vector<std::string>& params) {
  const Order order = ReadOrder(entity, params);
  entity.m_eMoveType = eMoveType::eMoveType_direct;
  const Places points = RoadOf(entity);
  if (points.empty()) return Console::Error("refreshid 不存在");
  const size_t index = ChooseJump(entity, order, points);
  entity.SetPosition(points[index]->Position(), points[index]->Forward());
  entity.m_CurMoveTargetTrans = nullptr;
  Logger::Debug(LoggerChannel::MONSTER_FSM_CHANNEL, " DirectToWayPoint = ", index);
}

void MonsterRoad::Walk(EntityAIBase& entity, const std::vector<std::string>& params) {
  const Order order = ReadOrder(entity, params);
  entity.m_eMoveType = eMoveType::eMoveType_step;
  FsmStateEvents::SetGlobalVar(entity, kReached, "-1");

  const auto way = static_cast<WalkWay>(order.way);
  const bool isAway = way == WalkWay::AwayFromPlayer;
  if (!isAway && way != WalkWay::Next && way != WalkWay::Next2) return;
  const Places points = RoadOf(entity);
  if (points.empty()) return;
  size_t index = Valid(order.special, points);
  std::string& point = entity.mGlobalStrValue[kPoint];
  if (point.empty()) {
    point = "1";
  } else {
    index = isAway ? AwayFromPlayer(entity, Valid(Ex::ParseInt(point), points), points) : After(point, points);
    point = std::to_string(index);
  }
  entity.m_CurMoveTargetTrans = points[index];
}

void MonsterRoad::CheckArrival(EntityAIBase& entity) {
  if (entity.mGlobalStrValue.Or(kRoad).empty()) return;
  if (!entity.m_CurMoveTargetTrans) {
    const Places points = RoadOf(entity);
    if (points.empty()) return;
    entity.m_CurMoveTargetTrans = points[0];
  }
  if (Vector3::Distance(entity.m_EntityGo->Position(), entity.m_CurMoveTargetTrans->Position()) > kReach) return;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ArriveRoadPoint, 0);
  entity.mGlobalStrValue[kReached] = entity.mGlobalStrValue.Or(kPoint);
}
