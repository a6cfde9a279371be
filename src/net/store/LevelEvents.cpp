// Events that the server puts on levels of the chapter maps, each for some time.
#include <algorithm>

#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

using Proto::CS::RandomEventType;

namespace {

// Reads instData without a test, as events are stored only when their table row was found.
bool IsIn(const LevelEventInfo& event, int32 chapter, int32 difficulty) {
  return event.instData->chapter_id() == chapter && event.instData->diffcult() == difficulty;
}

// The levels must not be empty, since the opening mark comes with the first name. Two levels A and
// B give "[f7e5be]【A; B】[-]", which takes the place of {0} in the text of the type.
std::string Tips(RandomEventType type, const std::vector<Ptr<Data::Instance>>& levels) {
  std::string names;
  for (auto level : levels)
    names += (names.empty() ? "[f7e5be]【" : "; ") + DataManager::Instance()->GetInstNameWithDiff(level);
  return Replace(DataManager::Instance()->GetLevelRandomEventTips(type), "{0}", names + "】[-]");
}

}  // namespace

void NetDataMgr::HandleLevelRandomEventInfoGetRes(Shared<Proto::CS::LevelRandomEventInfoGetRes> reply) {
  // Gathered apart from LevelEventInfos, because IsRandomEventTipsShowed still has to read the old
  // events there to carry over what the player has seen. Events missing from the reply vanish with
  // the exchange below.
  decltype(LevelEventInfos) events;
  for (auto& entry : reply->event_list()) {
    const RandomEventType type{entry.key()};
    // The key comes as a plain number, so values outside the known range are dropped. The test
    // counts on RET_AbyssGrave and RET_HighLevelChaos being the two ends of the enum's range.
    if (type < Proto::CS::RET_AbyssGrave || type > Proto::CS::RET_HighLevelChaos) continue;
    if (entry.value().levels().empty()) continue;
    // Creates the entry for the type even if none of its levels has a row. A type being contained
    // in the map therefore does not prove that it has an event.
    auto& ofType = events[type];
    for (auto& place : entry.value().levels())
      if (auto row = DataManager::Instance()->GetInstByIdByDiff(place.level_id(), place.diff()))
        ofType.push_back(MakeShared<LevelEventInfo>(
            LevelEventInfo{row, place.pos_index(), IsRandomEventTipsShowed(type, row, place.pos_index())}));
  }
  // Must come before the panel's update, so that the panel finds the new events in the store.
  LevelEventInfos = std::move(events);
  if (auto panel = GameUIRoots::Get<LevelSelectPanel>()) panel->UpdateRandomEvent();
}

// ---- Where events are

bool NetDataMgr::IsInstanceInEvent(RandomEventType type, int32 instance, int32 difficulty) {
  // Compares id and difficulty, so it works without a table row, unlike the overload below.
  auto* events = LevelEventInfos.Find(type);
  return events && std::ranges::any_of(*events, [&](auto& event) {
           return event->instData->id() == instance && event->instData->diffcult() == difficulty;
         });
}
bool NetDataMgr::IsInstanceInEvent(RandomEventType type, Ptr<Data::Instance> row) {
  // Both tests are needed: for a type that is not running the position is 0, which would pass the
  // first one.
  return GetLevelRandomEventPos(type, row) >= 0 && LevelEventInfos.contains(type);
}
bool NetDataMgr::IsChapterInEvent(RandomEventType type, int32 chapter, int32 difficulty) {
  return static_cast<bool>(GetLevelInEvent(type, chapter, difficulty));
}
Ptr<Data::Instance> NetDataMgr::GetLevelInEvent(RandomEventType type, int32 chapter, int32 difficulty) {
  // The first level is the one that the server listed first.
  auto levels = GetInstanceInEventByChapter(type, chapter, difficulty);
  return levels.empty() ? nullptr : levels.front();
}
std::vector<Ptr<Data::Instance>> NetDataMgr::GetInstanceInEventByChapter(RandomEventType type, int32 chapter,
                                                                         int32 difficulty) {
  std::vector<Ptr<Data::Instance>> levels;
  if (auto* events = LevelEventInfos.Find(type))
    for (auto& event : *events)
      if (IsIn(*event, chapter, difficulty)) levels.push_back(event->instData);
  return levels;
}
bool NetDataMgr::IsWorldInEvent(int32 difficulty) {
  for (auto& [type, events] : LevelEventInfos)
    for (auto& event : events)
      if (event->instData->diffcult() == difficulty) return true;
  return false;
}

// Has three kinds of answer: the position of the event on this row, -1 when the type is running
// but not on this row, and 0 when the type is not running at all. Rows are compared by address, so
// pass the row that DataManager gave, not a copy.
int32 NetDataMgr::GetLevelRandomEventPos(RandomEventType type, Ptr<Data::Instance> row) {
  auto* events = LevelEventInfos.Find(type);
  if (!events) return 0;
  for (auto& event : *events)
    if (event->instData == row) return event->event_pos;
  return -1;
}

// ---- Tips, until the player has seen them

bool NetDataMgr::IsRandomEventTipsShowed(RandomEventType type, Ptr<Data::Instance> row, int32 position) {
  // The position counts too: an event that has moved to another place on the same level is new to
  // the player, and its tip is due again.
  if (auto* events = LevelEventInfos.Find(type))
    for (auto& event : *events)
      if (event->instData == row && event->event_pos == position) return event->event_show;
  return false;
}

std::string NetDataMgr::GetLevelRandomEventTipsByInstance(RandomEventType type, Ptr<Data::Instance> row) {
  // Asks just whether the type is running, not whether it is on this row; that is for the caller
  // to know, for instance from IsInstanceInEvent.
  return row && LevelEventInfos.contains(type) ? Tips(type, {row}) : "";
}

// Names the levels whose event has not been seen, and is empty once ChapterRandomEventTipsShowed
// has marked them.
std::string NetDataMgr::GetLevelRandomEventTipsByChapter(RandomEventType type, int32 chapter, int32 difficulty) {
  std::vector<Ptr<Data::Instance>> levels;
  if (auto* events = LevelEventInfos.Find(type))
    for (auto& event : *events)
      if (IsIn(*event, chapter, difficulty) && !event->event_show) levels.push_back(event->instData);
  return levels.empty() ? "" : Tips(type, levels);
}

// Marks the events of every type at once, while the text is asked for type by type. Fetch the
// texts of all types that are to be shown before calling this.
void NetDataMgr::ChapterRandomEventTipsShowed(int32 chapter, int32 difficulty) {
  for (auto& [type, events] : LevelEventInfos)
    for (auto& event : events)
      if (IsIn(*event, chapter, difficulty)) event->event_show = true;
}
