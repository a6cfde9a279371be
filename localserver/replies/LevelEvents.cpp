// Levels of the chapters in which something happens today: a grave that leads deeper, a golden chest, chaos.
#include "localserver/replies/LevelEvents.h"

#include "com/com_instance.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/data_chapter_activity.pb.h"
#include "data/data_chapter_activity_cfg.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_random_type.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_tombbell_controller.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Levels.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Pieces.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::RandomType> kTypes("random_type");
const ServerTable<Data::Instance> kLevels("instance");
const ServerTable<Data::SceneCfg> kScenes("scene_cfg");
const ServerTable<Data::TombbellController> kPoints("tombbell_controller");
const ServerTable<Data::ChapterActivity> kChances("chapter_activity");
const ServerTable<Data::ChapterActivityCfg> kActivities("chapter_activity_cfg");

// Whether the level has a place for such an event.
bool CanHappen(RandomEventType type, const Data::Instance& level) {
  constexpr int32 kGrave = 2;
  // The scene's id is kept as text in the level's row. A level without a scene can have no event.
  auto* scene = kScenes.Find(Ex::ParseInt(level.level_cfg_id()));
  if (!scene) return false;
  switch (type) {
    case RET_AbyssGrave:
      return std::ranges::any_of(kPoints.Rows(), [&](auto& point) {
        return point.instance_id() == level.id() && point.diffcult() == level.diffcult() && point.camp() == kGrave &&
               point.is_fixed() == 0;
      });
    case RET_GoldChest: return std::ranges::any_of(ChestsOf(level), IsGoldenChest);
    case RET_HighLevelChaos: return !scene->confusion_boss().empty();
    // A type that isn't known here finds no levels, so DrawEvents chooses nothing for it.
    default: return false;
  }
}

// Chooses the events of a new day, among levels that the role has won. Each level has one event at most.
void DrawEvents(Role& role) {
  constexpr int32 kSpots = 4;
  auto& places = role.levelEvents.places;
  // The day is stored and compared in one step, so the rest runs at most once a day. A place that
  // EndEvents has removed therefore stays away until the next day.
  if (std::exchange(role.levelEvents.day, Today()) == Today()) return;
  places.clear();
  for (auto& type : kTypes.Rows()) {
    std::vector<const Data::Instance*> levels;
    for (auto& level : kLevels.Rows()) {
      // The places chosen so far include those of earlier types, so types that come first in the
      // table have the first choice of levels.
      auto isSame = [&](auto& place) { return place.level == level.id() && place.difficulty == level.diffcult(); };
      if (CanHappen(RandomEventType{type.typeid_()}, level) && HasPassed(role, level.id(), level.diffcult()) &&
          std::ranges::none_of(places, isSame))
        levels.push_back(&level);
    }
    // Ends early when the levels run out: with a maximum of 3 and 2 fitting levels, 2 places are
    // made.
    for (int32 i = 0; i < type.maxnumber() && !levels.empty(); i++) {
      const auto chosen = levels.begin() + Roll(0, static_cast<int32>(levels.size()) - 1);
      // The place is filled before the erasure, which makes the iterator invalid.
      places.push_back({type.typeid_(), (*chosen)->diffcult(), (*chosen)->id(), Roll(1, kSpots)});
      levels.erase(chosen);
    }
  }
}

// ---- Activities: a victory in a chapter opens one of its levels for some minutes

void TellActivity(Session& session, int32 id, int64 since) {
  ChapterActivityOpenTrap open;
  open.set_id(id);
  open.set_start_time(since);
  session.Send(CT_Instance, CC_ChapterActivityTrap, open);
}

// Starts are kept in milliseconds, while Runs is asked in seconds. An activity whose row is gone
// counts as over, so it is neither told nor entered.
bool IsOver(int32 id, int64 since) {
  auto* row = kActivities.Find(id);
  return !row || !Runs(since / 1000, row->duration());
}

// Rolls for each activity that this level can open. With a chance of 30 the rolls 1 to 30 open it
// and 31 to 100 don't. One that is still running is left alone, so its time doesn't begin again.
void DrawActivity(Session& session, int32 level, bool isFirst) {
  auto& open = session.Role()->levelEvents.activities;
  for (auto& chance : kChances.Rows()) {
    const int32 percent = isFirst ? chance.first_probability() : chance.normal_probability();
    auto* since = open.Find(chance.activity_id());
    if (chance.instance_id() != level || Roll(1, 100) > percent || (since && !IsOver(chance.activity_id(), *since)))
      continue;
    // The assignment stores the new start and hands the same value on to the client, in
    // milliseconds.
    TellActivity(session, chance.activity_id(), open[chance.activity_id()] = UnixTime() * 1000);
  }
}

LevelRandomEventInfoGetRes PlacesOf(const Role& role) {
  LevelRandomEventInfoGetRes reply;
  // The client expects one entry for each type, with the levels below it, so the flat list is
  // grouped first. A type without a place gets no entry.
  std::map<int32, RandomPosInfos> events;
  for (auto& place : role.levelEvents.places) {
    auto& level = *events[place.type].add_levels();
    level.set_diff(place.difficulty);
    level.set_level_id(place.level);
    level.set_pos_index(place.spot);
  }
  for (auto& [type, levels] : events) {
    auto& entry = *reply.add_event_list();
    entry.set_key(type);
    *entry.mutable_value() = levels;
  }
  return reply;
}

int32 TellEvents(Session& session, LevelRandomEventInfoGetRes& reply) {
  // The draw comes first, so that the reply shows the places of today and not those of an earlier
  // day.
  DrawEvents(*session.Role());
  // Activities aren't part of the reply. Those still open are sent again as messages of their own,
  // with their old start.
  for (auto& [id, since] : session.Role()->levelEvents.activities)
    if (!IsOver(id, since)) TellActivity(session, id, since);
  reply = PlacesOf(*session.Role());
  return 0;
}

// ---- Somebody who waits in the chaos tells his story, one part at each meeting

int32 TellNextPlot(Session& session, const HeighChaosPilotReq& request, HeighChaosPilotRes& reply) {
  reply.set_pilot_index(session.Role()->levelEvents.plots.Or(request.npc_id()));
  return 0;
}

int32 NotePlot(Session& session, const HeighChaosTriggerPilotReq& request) {
  static const ServerTable<Data::MonsterProperty> foes("monster_property");
  // Numbers that aren't in the table are refused, so the request can't fill the role's plots with
  // them.
  if (!foes.Find(request.npc_id())) return EC_CantFindData;
  // Stores the part that comes next: after part 2 has been told, TellNextPlot answers 3.
  session.Role()->levelEvents.plots[request.npc_id()] = request.pilot_index() + 1;
  return 0;
}

}  // namespace

// Reads the places as they were last drawn and draws none itself; that happens in TellEvents.
bool HasEvent(const Role& role, RandomEventType type, int32 level, int32 difficulty) {
  return std::ranges::any_of(role.levelEvents.places, [&](auto& place) {
    return place.type == type && place.level == level && place.difficulty == difficulty;
  });
}

// Only a victory in the level itself (rank 0) uses up its event, as its ranked floors have none.
// All events of that level and difficulty go, and the client hears the shortened list only if
// something was removed.
void EndEvents(Session& session, const Run& run, bool isFirst) {
  const auto ended = std::erase_if(session.Role()->levelEvents.places, [&](auto& place) {
    return run.rank == 0 && place.level == run.level && place.difficulty == run.difficulty;
  });
  // From its result he may enter the same level again.
  if (ended > 0) session.Send(CT_Instance, CC_LevelRandomEventInfoGetRes, PlacesOf(*session.Role()));
  DrawActivity(session, run.level, isFirst);
}

bool IsActivity(const Data::Instance& level) {
  constexpr int32 kActivityChapters = 10000;  // so much above the chapter that shows them
  return level.chapter_id() > kActivityChapters;
}

// Uses up the opening whether or not its time has run out, so a second call returns false until
// DrawActivity opens it again. Whether it is open has to be worked out before the erasure, since
// the pointer leads into the map.
bool EnterActivity(Role& role, const Data::Instance& level) {
  auto row = std::ranges::find(kActivities.Rows(), level.id(), &Data::ChapterActivityCfg::instance_id);
  if (row == kActivities.Rows().end()) return false;
  auto* since = role.levelEvents.activities.Find(row->id());
  const bool isOpen = since && !IsOver(row->id(), *since);
  role.levelEvents.activities.erase(row->id());
  return isOpen;
}

std::vector<Replies> LevelEventReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Instance, CC_LevelRandomEventInfoGetReq, TellEvents},
               {CT_Instance, CC_HeighChaosPilotReq, TellNextPlot},
               {CT_Instance, CC_HeighChaosTriggerPilotReq, NotePlot},
           }}};
}

}  // namespace local
