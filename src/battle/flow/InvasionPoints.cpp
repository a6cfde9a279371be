// Bells and graves at which images of other players come into the level.
#include "app/AppGlobal.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/InvasionSpots.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/flow/SpawnAreas.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/RoleLevel.h"
#include "data/TableEnums.h"
#include "data/data_battle.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_tombbell_controller.pb.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Random.h"
#include "features/chapters/InvadesPointCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerEvent.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"

using namespace Proto::CS;

// In the boss battles of the first chapter they cost nothing.
int32 TreasureOfBell(int32 levelsAbove) {
  auto store = Store();
  const int32 level = store->InstEnterId();
  const bool isFree = level >= 1011 && level <= 1019 && store->LevelDif() == 1 && AppGlobal::isEnterBossBattle(false);
  return isFree ? 0 : DataManager::Instance()->GetTreasureChange(TreasureUpDownType::bell, levelsAbove);
}

namespace {

// The camp of a table row holds these numbers, and they are also passed on as the first parameter
// of the trigger's action.
enum Kind : int32 { Bell = 1, Grave = 2, Chaos = 4 };

struct LevelRange {
  int32 min = 0, max = 0;
};

// The offsets are added to the own level, then held between 1 and the last level. At level 40,
// offsets of -5 and 3 give 35 to 43; at level 3 the lower end would be -2 and becomes 1.
LevelRange RangeAround(const Data::TombbellController& row) {
  const auto own = RoleLevel::Own();
  return {std::max(1, own.level + row.float_level_min()), std::min(own.last, own.level + row.float_level())};
}

// "job,role,style;...": whom a role of that job meets.
std::pair<int32, int32> FixedOpponent(const std::string& ai_job) {
  const std::string job = std::to_string(Store()->RoleJobId());
  for (auto& choice : Split(ai_job, ';'))
    if (const auto parts = Split(choice, ','); parts[0] == job && parts.size() >= 3)
      return {Ex::ParseInt(parts[1]), Ex::ParseInt(parts[2])};
  // Two zeros name nobody in particular; they are also what Ask sends by default.
  return {0, 0};
}

void Ask(const LevelRange& levels, int32 count, InvatesType type, bool isBossBattle = false, int32 role = 0,
         int32 job = 0) {
  CClientSendMessage::SendInstanceLuanRuReq(levels.min, levels.max, RoleLevel::Own().isPeak, count, type, isBossBattle,
                                            role, job);
}

// Who steps into it is offered the interaction, from as near by a large grave.
void AddTrigger(Handle<SceneObject> point, const std::string& name, int32 kind) {
  auto trigger = SceneObject::Create(name + "_Trigger");
  trigger->SetPosition(point->Position());
  trigger->SetParent(point);
  auto box = trigger->Add<BoxCollider>();
  box->isTrigger = true;
  box->size = {6, 6, 6};
  // The point keeps its trigger box, if it has such a control, and can reach it later.
  if (auto control = point->Get<InvadesPointCtrl>()) control->trigger = box;
  // Entering and leaving get an event each, with the same parameters, so that the offer which one
  // makes can be matched by the other.
  for (auto [on, action] : {std::pair(XoqTriggerEventType::TriggerEnter, XoqTriggerActionType::SI_Enter_JHArea),
                            {XoqTriggerEventType::TriggerExit, XoqTriggerActionType::SI_Exit_JHArea}}) {
    auto event = trigger->Add<XoqTriggerEvent>();
    event->eventName = "SceneInteraction";
    event->triggerOn = on;
    event->action = action;
    event->count = -1;
    event->actionParams = {std::to_string(kind), name};
  }
}

Handle<SceneObject> AreaOf(int32 group) {
  auto area = FirstSpawnPoint(group);
  if (!area) XoqGameComplexUtil::LogError("no spawn points for an invasion point: " + std::to_string(group));
  return area;
}

}  // namespace

// Draws points in the unit circle until one is at least 0.53 away in x from all earlier ones; z
// isn't compared. In an area 10 wide that means 2.65 m. As x runs from -1 to 1, no more than four
// points can keep this distance, so from the fifth on all 50 draws are used up and the last is
// taken as it is.
Vector3 InvasionSpots::Next(Handle<SceneObject> area) {
  constexpr int32 kMostDraws = 50;
  constexpr float kApart = 0.53f;
  Vector2 spot;
  for (int32 draws = 0; draws < kMostDraws; draws++) {
    spot = Random::InsideUnitCircle();
    if (std::ranges::none_of(taken_, [&](float x) { return std::abs(x - spot.x) < kApart; })) break;
  }
  // Stored before scaling, so spots in areas of different size are compared by their share of the
  // radius.
  taken_.push_back(spot.x);
  const float radius = area->Scale().x * 0.5f;
  return area->Position() + Vector3{spot.x * radius, 0, spot.y * radius};
}

// Creates a point for each row that has an area and asks the server for the opponents. A fixed row
// sends its own request at once, with the role and job meant for the player. The others are only
// counted, and one request for each kind follows after the loop.
void BattleSceneManager::Level_Create_InvadesPoint(const std::vector<Ptr<Data::TombbellController>>& tombbells) {
  auto store = Store();
  allBellName.clear();
  int32 abyss = 0;  // which of the graves leads there, from 1
  if (store->IsInstanceInEvent(RET_AbyssGrave, store->InstEnterId(), store->LevelDif())) {
    const auto count = std::ranges::count(tombbells, int32{Grave}, [](auto& row) { return row->camp(); });
    // Three graves in the table draw 1, 2 or 3. Fixed graves are part of this count.
    abyss = count ? Random::Range(1, static_cast<int32>(count) + 1) : 1;
  }
  int32 graves = 0, plots = 0, bells = 0;
  LevelRange bellLevels, graveLevels;
  // One object for the whole loop, since it remembers the spots already given out.
  InvasionSpots spots;
  for (auto& row : tombbells) {
    auto area = AreaOf(row->group_id());
    // Without an area there is neither a point nor a request, and the row isn't counted.
    if (!area) continue;
    const bool isFixed = row->is_fixed() == 1;
    const auto levels = RangeAround(*row);
    const auto [role, job] = isFixed ? FixedOpponent(row->ai_job()) : std::pair(0, 0);
    if (row->camp() == Bell) {
      bellLevels = levels;
      allBellName.push_back(row->prefab_name());
      isFixed ? Ask(levels, 1, IT_PlotBell, false, role, job) : void(bells++);
    } else if (row->camp() == Grave) {
      graveLevels = levels;
      isFixed ? Ask(levels, 1, IT_Plot, false, role, job) : void(graves++);
      // Fixed graves are counted apart, because their opponents have been asked for already and
      // must not be part of the common request.
      plots += isFixed;
    }
    // Name and kind are copied for the callback, which may run when this turn of the loop is over.
    const std::string name = row->prefab_name();
    const int32 kind = row->camp();
    InvadesPointCtrl::CreateInvadesByType({.type = kind,
                                           .position = spots.Next(area),
                                           .forward = area->Forward(),
                                           .name = name,
                                           .refreshId = row->group_id(),
                                           .scale = row->scale(),
                                           .created = [=](auto point) { AddTrigger(point, name, kind); },
                                           .isAbyss = abyss != 0 && graves + plots == abyss && !isFixed});
  }
  // Graves and bells share one range of levels each, the one stored last in the loop.
  if (graves > 0) Ask(graveLevels, graves, IT_Grave);
  if (bells > 0) Ask(bellLevels, bells, IT_Bell, AppGlobal::isEnterBossBattle(false));
  // Both sorts of graves count as treasures of the instance, bells don't. The sum is added to what
  // is there, not set.
  SceneDropingManager::treasureInInstance += graves + plots;
}

// A chaos level has a single point. The way to its foes leads from the stored battle id to the
// battle's row, and from its monster group to the foe's row, which names the refresh group and the
// role. If one of these rows is missing, an error is logged and no point appears.
void BattleSceneManager::Level_Create_MonsterInvadesPoint(const Data::SceneCfg& cfg) {
  constexpr const char* kGrave = "fen04";
  auto area = AreaOf(Ex::ParseInt(cfg.confusion_pos()));
  if (!area) return;
  const int32 id = Store()->ChaosBattleId;
  auto battle = DataManager::Instance()->GetBattleInfo(id, CurrentSceneLevel());
  if (!battle)
    return Console::Error("no row for the battle of a chaos level: " + std::to_string(id) + ", level " +
                          std::to_string(CurrentSceneLevel()));
  auto foe = DataManager::Instance()->GetFoeItem(Ex::ParseInt(battle->monstergroupid()));
  if (!foe) return Console::Error("no row for the foes of a chaos level: " + battle->monstergroupid());
  // The spots are a fresh object here, so there is nothing to keep away from and the first draw is
  // taken.
  InvadesPointCtrl::CreateInvadesByType({.type = Chaos,
                                         .position = InvasionSpots().Next(area),
                                         .forward = area->Forward(),
                                         .name = kGrave,
                                         .refreshId = foe->firstrefreshgoupid(),
                                         .monsterRefreshId = foe->roleid(),
                                         .scale = 1.5f,
                                         .created = [](auto point) { AddTrigger(point, kGrave, Chaos); }});
}
