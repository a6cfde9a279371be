/*
 * Finds instances, their chapters, rewards and map data, and works out which instances are open,
 * come next or were reached. Instance lookups turn a job into its index and test that against the
 * job_sign of each row, since rows of one id can serve different jobs. Where a caller gives no job
 * or difficulty, the player's own values come from Store(). The unlock logic rests on
 * GetPreInstancesByInst, which turns the text of a requirement into rows for the tips, the next
 * instances and the progress of another role.
 */
#include "account/ProxyUser.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/data_area_shade.pb.h"
#include "data/data_area_unlock.pb.h"
#include "data/data_chapter_activity.pb.h"
#include "data/data_chapter_activity_cfg.pb.h"
#include "data/data_chapter_introduc.pb.h"
#include "data/data_daily_activity.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_Entry.pb.h"
#include "data/data_instance_chapter.pb.h"
#include "data/data_instance_name.pb.h"
#include "data/data_instance_worldmap.pb.h"
#include "data/data_onhook_level.pb.h"
#include "data/data_output_level.pb.h"
#include "data/data_random_type.pb.h"
#include "data/data_role_init.pb.h"
#include "data/data_trial_room.pb.h"
#include "data/data_worldtree_progress.pb.h"
#include "data/rows/Levels.h"
#include "engine/scene/Random.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildRoles.h"

// ---- One instance. Rows of an id differ by difficulty and by the jobs that see them.

int32 DataManager::JobIndex(int32 job) {
  // An unknown job gets index 0, which then goes through the same job_sign test as a real index.
  auto row = GetRoleInitByRoleJob(job);
  return row ? row->job_index() : 0;
}

// The lenient lookup: it prefers the row of the wanted difficulty but can settle for another one.
// Use GetInstByIdByDiff or GetInstByIdByJobByDiff where a row of a different difficulty would be
// wrong.
Ptr<Data::Instance> DataManager::GetInstByIdByJob(int32 levelId, int32 jobId, int32 difficulty) {
  // A difficulty of -1 stands for the one the player has now. It must be replaced before the
  // search, because take compares rows with it.
  if (difficulty == -1) difficulty = Store()->LevelDif();
  const int32 job = JobIndex(jobId);
  Ptr<Data::Instance> exact, ofAnyDifficulty;
  // The callback returns true to go on to the next row of this id and false to stop. It notes the
  // first row the job may see as a fallback and stops once the difficulty fits too.
  auto take = [&](Ptr<Data::Instance> row) {
    if (!IsIncludeJobIndex(job, row->job_sign())) return true;
    if (!ofAnyDifficulty) ofAnyDifficulty = row;
    if (row->diffcult() == difficulty) exact = row;
    return !exact;
  };
  _storyLevelList.Find<&Data::Instance::id>(take, levelId);
  // Difficulty 1 gets no substitute. If an id has only a row for difficulty 2, asking for 3
  // returns that row, while asking for 1 returns null.
  return exact || difficulty == 1 ? exact : ofAnyDifficulty;
}
Ptr<Data::Instance> DataManager::GetInstById(int32 levelId, int32 difficulty) {
  return GetInstByIdByJob(levelId, Store()->RoleJobId(), difficulty);
}
// The strict lookup: both id and difficulty must match, and -1 is not replaced by the player's
// difficulty here. The first row the job may see wins.
Ptr<Data::Instance> DataManager::GetInstByIdByJobByDiff(int32 levelId, int32 jobId, int32 difficulty) {
  const int32 job = JobIndex(jobId);
  Ptr<Data::Instance> found;
  auto take = [&](Ptr<Data::Instance> row) {
    if (IsIncludeJobIndex(job, row->job_sign())) found = row;
    return !found;
  };
  _storyLevelList.Find<&Data::Instance::id, &Data::Instance::diffcult>(take, levelId, difficulty);
  return found;
}
Ptr<Data::Instance> DataManager::GetInstByIdByDiff(int32 levelId, int32 difficulty) {
  return GetInstByIdByJobByDiff(levelId, Store()->RoleJobId(), difficulty);
}
Ptr<Data::Instance> DataManager::GetInstByIdByJobByDiff(int32 levelId, const std::string& preInstanceId, int32 jobId,
                                                        int32 difficulty) {
  const int32 job = JobIndex(jobId);
  // Rows can share id, difficulty and job and differ only in what must be passed before them. The
  // requirement is compared as raw text, so it has to be written exactly as in the table.
  for (auto row : _storyLevelList.All<&Data::Instance::id, &Data::Instance::diffcult>(levelId, difficulty))
    if (IsIncludeJobIndex(job, row->job_sign()) && row->pre_instance_id() == preInstanceId) return row;
  return nullptr;
}
Ptr<Data::Instance> DataManager::GetInstByIdByDiff(int32 levelId, const std::string& preInstanceId, int32 difficulty) {
  return GetInstByIdByJobByDiff(levelId, preInstanceId, Store()->RoleJobId(), difficulty);
}

Ptr<Data::Instance> DataManager::GetInstBySceneCfgId(const std::string& id) {
  // Goes through the whole table without regard to job or difficulty. If several instances use the
  // scene, the first one in the table is returned.
  for (auto row : _storyLevelList())
    for (auto& scene : InstLevelIdList(row))
      if (scene == id) return row;
  return nullptr;
}
// One instance can name several scenes, separated by semicolons. A null instance gives an empty
// list, so callers need no check of their own.
std::vector<std::string> DataManager::InstLevelIdList(Ptr<Data::Instance> instance) {
  return instance ? Split(instance->level_cfg_id(), ';') : std::vector<std::string>();
}
int32 DataManager::GetInstLevelId(Ptr<Data::Instance> instance) {
  const auto scenes = InstLevelIdList(instance);
  if (scenes.empty()) return 0;
  // One of the scenes is drawn at random, so two calls for the same instance can differ; keep the
  // result if it is needed again. The index relies on Range leaving out its upper bound: with
  // three scenes it must yield 0, 1 or 2.
  return Ex::ParseInt(scenes[static_cast<size_t>(Random::Range(0, static_cast<int32>(scenes.size())))]);
}
int32 DataManager::GetInstLevelId(int32 levelId) { return GetInstLevelId(GetInstById(levelId, -1)); }

Proto::CS::InstanceType DataManager::GetChapterTypeById(int32 levelId) {
  auto row = GetInstById(levelId, -1);
  // A level without a row counts as IT_Base, so callers cannot tell it from a real base instance.
  return static_cast<Proto::CS::InstanceType>(row ? row->chapter_type() : Proto::CS::IT_Base);
}
Proto::CS::InstanceType DataManager::GetCurrentInstType() { return GetChapterTypeById(Store()->InstEnterId()); }
int32 DataManager::GetChapterIdById(int32 levelId, int32 difficulty) {
  // Uses the strict lookup, so a chapter id of 0 can also mean that the level exists but not in
  // this difficulty.
  auto row = GetInstByIdByDiff(levelId, difficulty);
  return row ? row->chapter_id() : 0;
}

// ---- Instances of a chapter

Rows<Data::Instance> DataManager::GetInstanceChapterByChapterIdByJob(int32 chapterId, int32 difficulty, int32 jobId) {
  auto rows = _storyLevelList.All<&Data::Instance::chapter_id, &Data::Instance::diffcult>(chapterId, difficulty);
  // The job index is worked out once, when the lambda is made, and not again for each row.
  std::erase_if(rows, [&, job = JobIndex(jobId)](auto row) { return !IsIncludeJobIndex(job, row->job_sign()); });
  return rows;
}
Rows<Data::Instance> DataManager::GetInstanceChapterByChapterIdDiff(int32 chapterId, int32 difficulty) {
  return GetInstanceChapterByChapterIdByJob(chapterId, difficulty, Store()->RoleJobId());
}
Rows<Data::Instance> DataManager::GetInstanceChapterByChapterIdByDiff(int32 chapterId, int32 difficulty) {
  return GetInstanceChapterByChapterIdDiff(chapterId, difficulty);
}
Rows<Data::Instance> DataManager::GetInstanceChapterByChapterId(int32 chapterId) {
  // The difficulty here is the one chosen on the map, Store()->MapWorld(), and not
  // Store()->LevelDif(), which GetInstByIdByJob uses for -1.
  return GetInstanceChapterByChapterIdDiff(chapterId, Store()->MapWorld());
}
bool DataManager::GetInstanceChapterByChapterIdDiff(int32 chapterId, int32 difficulty, int32 jobId,
                                                    Ptr<Data::Instance>& instance) {
  const auto rows = GetInstanceChapterByChapterIdByJob(chapterId, difficulty, jobId);
  // The output is always written: it becomes null when the chapter has no row for this job and
  // difficulty, together with a result of false.
  instance = rows.empty() ? nullptr : rows[0];
  return !rows.empty();
}
int32 DataManager::GetFirstInstanceInChapterByJob(int32 chapterId, int32 jobId) {
  const int32 job = JobIndex(jobId);
  // Difficulty plays no part here, so the id comes from the first row in the table that the job
  // may see. A chapter without one gives -1, unlike the 0 that GetChapterIdById uses for a missing
  // row.
  for (auto row : _storyLevelList.All<&Data::Instance::chapter_id>(chapterId))
    if (IsIncludeJobIndex(job, row->job_sign())) return row->id();
  return -1;
}
int32 DataManager::GetFirstInstanceInChapter(int32 chapterId) {
  return GetFirstInstanceInChapterByJob(chapterId, Store()->RoleJobId());
}

// ---- Instances of a kind

Rows<Data::Instance> DataManager::GetInstancesByType(int32 type) {
  // No job filter is applied, so the list can hold rows meant for other jobs.
  return _storyLevelList.All<&Data::Instance::chapter_type>(type);
}
Rows<Data::Instance> DataManager::GetInstanceOfCOG() { return GetInstancesByType(Proto::CS::IT_Boss); }
Rows<Data::Instance> DataManager::GetInstanceOfCOGOffline() { return GetInstancesByType(Proto::CS::IT_COG_Offline); }
Rows<Data::Instance> DataManager::GetInstanceOfQuickCOG() { return GetInstancesByType(Proto::CS::IT_COG_Quick); }
Rows<Data::Instance> DataManager::GetInstanceOfCOG(COG_MODE mode) {
  // Any mode other than QUICK and multiplayer ends up with the instances of type IT_Boss.
  if (mode == COG_MODE::QUICK) return GetInstanceOfQuickCOG();
  return mode == COG_MODE::multiplayer ? GetInstanceOfCOGOffline() : GetInstanceOfCOG();
}

Rows<Data::Instance> DataManager::GetDailyInstances() {
  const int32 job = JobIndex(Store()->RoleJobId());
  Rows<Data::Instance> daily;
  // Rows of every difficulty are kept, so one id can appear more than once.
  for (auto row : _storyLevelList())
    if (IsDailyLevel(row->chapter_type()) && IsIncludeJobIndex(job, row->job_sign())) daily.push_back(row);
  return daily;
}
Rows<Data::Instance> DataManager::GetDailyInstancesByType(int32 type) {
  auto open = GetDailyInstances();
  // The type is tested first, so the schedule of the day is looked up only for rows of the wanted
  // type.
  std::erase_if(open, [&](auto row) { return row->chapter_type() != type || !IsDailyInstanceOpen(row->id()); });
  return open;
}
bool DataManager::IsDailyInstanceOpen(int32 id) {
  // Without a schedule row for today everything counts as closed. With a list of "101,102", id 102
  // is open and 103 is not; the parts are compared as numbers.
  auto today = GetDailyInstancesOpen();
  if (!today) return false;
  for (auto& open : Split(today->instance_id(), ','))
    if (ParseNumber<int32>(open) == id) return true;
  return false;
}
Ptr<Data::DailyActivity> DataManager::GetDailyInstancesOpen() {
  return _dailyActivityList.First<&Data::DailyActivity::week>(ProxyUser::ReturnWeeks());
}

// ---- What must be passed before

std::optional<Rows<Data::Instance>> DataManager::GetPreInstancesByInst(const std::string& preInstanceId) {
  // An empty result has two forms that callers must keep apart: nullopt means nothing has to be
  // passed, while an empty list means a requirement is written down but none of its instances has
  // a row for the player's job.
  if (preInstanceId.empty() || preInstanceId == "0") return std::nullopt;
  Rows<Data::Instance> before;
  for (auto [id, difficulty] : InstancesToPass(preInstanceId))
    if (auto row = GetInstByIdByDiff(id, difficulty)) before.push_back(row);
  return before;
}
std::string DataManager::GetInstNameWithDiff(Ptr<Data::Instance> instance) {
  if (!instance) return "";
  // The difficulty number is part of the language key, so difficulty 2 reads the text of
  // "LevelWorldPrefix2". A new difficulty needs a language entry of that form.
  return GetLanguageText("LevelWorldPrefix" + std::to_string(instance->diffcult())) + GetLanguageText("·") +
         GetLanguageText(instance->lv_name());
}
std::string DataManager::GetPreInstancesTips(const std::string& preInstanceId) {
  std::vector<std::string> names;
  // Here nullopt and an empty list are treated alike, and both lead to the placeholder text below.
  for (auto row : GetPreInstancesByInst(preInstanceId).value_or(Rows<Data::Instance>()))
    names.push_back(GetInstNameWithDiff(row));
  const std::string tips =
      GetLanguageText("uiLockLevel", {names.empty() ? GetLanguageText("------没有数据-----")
                                                    : "[f7e5be]【" + Join(names, GetLanguageText("、")) + "】[-]"});
  // Only the first line of the translated text is kept. Without a line break find gives npos, and
  // substr then returns the whole text.
  return tips.substr(0, tips.find('\n'));
}
Rows<Data::Instance> DataManager::GetNextInstancesByInst(Ptr<Data::Instance> instance) {
  Rows<Data::Instance> next;
  if (!instance) return next;
  // Compares id and difficulty instead of pointers, because the same instance can have several
  // rows, one of which may have been passed in while another was found by the lookup.
  auto isThis = [&](Ptr<Data::Instance> row) {
    return row->id() == instance->id() && row->diffcult() == instance->diffcult();
  };
  // Candidates come only from the same chapter type, so an instance of another type that requires
  // this one is not reported.
  for (auto row : _storyLevelList.All<&Data::Instance::chapter_type>(instance->chapter_type())) {
    const auto before = GetPreInstancesByInst(row->pre_instance_id());
    if (!before || std::none_of(before->begin(), before->end(), isThis)) continue;
    // The given instance counts as passed even if the store does not know it yet, so this can be
    // asked right at its end. A row that needs both A and B is listed after A only if B was passed
    // earlier.
    if (std::all_of(before->begin(), before->end(), [&](auto other) {
          return isThis(other) || Store()->IsInstancePass(other->id(), other->diffcult());
        }))
      next.push_back(row);
  }
  return next;
}

// ---- How far another role has come

Ptr<Data::Instance> DataManager::GetCurrInstance(const ResGuildRoleInfo& info) {
  // The slot is the difficulty minus 1, so the order of Dif1, Dif2 and Dif3 matters. A slot may be
  // null, and then nothing of that difficulty counts as passed.
  const Shared<InstanceTemp> progress[] = {info.Dif1(), info.Dif2(), info.Dif3()};
  auto isPassed = [&](Ptr<Data::Instance> row) {
    const int32 difficulty = row->diffcult();
    if (difficulty < 1 || difficulty > 3 || !progress[difficulty - 1]) return false;
    auto& passed = progress[difficulty - 1]->instanceInfo;
    // An entry for the instance is not enough: it must also hold stars, so an instance recorded
    // without any is still unpassed.
    return std::any_of(passed.begin(), passed.end(),
                       [&](auto& one) { return one.instanceId == row->id() && !one.passStar.empty(); });
  };
  // Checks the requirements against the progress of the given role, whereas GetNextInstancesByInst
  // asks the store about the player.
  auto isOpen = [&](Ptr<Data::Instance> row) {
    const auto before = GetPreInstancesByInst(row->pre_instance_id());
    return !before || std::all_of(before->begin(), before->end(), isPassed);
  };

  // The walk goes by difficulty, then map area, then instance, and remembers the last one passed.
  // It ends at the first instance that is open but not passed: with 101 and 102 passed and 103
  // open, the answer is 102. Instances that are neither passed nor open are skipped, so a locked
  // side branch does not end it. Null means that nothing was passed before the first open
  // instance.
  Ptr<Data::Instance> reached;
  for (int32 difficulty = 1; difficulty <= 3; difficulty++)
    for (auto area : _chapterMapAreaDatas())
      for (auto row : GetInstanceChapterByChapterIdDiff(area->chapter_id(), difficulty)) {
        // The passed test must come first, since a passed instance is normally open as well and
        // would otherwise end the walk too early.
        if (isPassed(row))
          reached = row;
        else if (isOpen(row))
          return reached;
      }
  return reached;
}

// ---- Chapters

Ptr<Data::InstanceChapter> DataManager::GetInstanceRewardByChapterId(int32 chapterId) {
  return _InstanceChapterList.First<&Data::InstanceChapter::id>(chapterId);
}
// The type picks the chest: 1 for low, 2 for mid, 3 for high stars. An unknown chapter or another
// type gives an empty list.
std::vector<DataMgr::DropItem> DataManager::GetInstanceChapterRewards(int32 chapter, int32 type, int32 jobId) {
  std::vector<DataMgr::DropItem> rewards;
  auto row = GetInstanceRewardByChapterId(chapter);
  if (!row || type < 1 || type > 3) return rewards;
  // Pointers avoid copying all three texts to read one. They point into the row, so they must not
  // outlive it.
  const std::string* chests[] = {&row->low_star_chest(), &row->mid_star_chest(), &row->high_star_chest()};
  for (auto& entry : Split(*chests[type - 1], ';')) {
    auto parts = Split(entry, '$');  // item and count, perhaps after the job that gets them
    // For job 1001 the entry "1001$5$2" loses its first part and becomes item 5, count 2. The
    // entry "1002$5$2" keeps three parts and fails the size test below, which is how rewards of
    // other jobs are left out.
    if (parts.size() == 3 && Ex::ParseInt(parts[0]) == jobId) parts.erase(parts.begin());
    if (parts.size() == 2) rewards.emplace_back(Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]));
  }
  return rewards;
}
Ptr<Data::InstanceName> DataManager::GetInstanceNameByLevel(int32 id, int32 difficulty) {
  return _instanceName.First<&Data::InstanceName::id, &Data::InstanceName::diffcult>(id, difficulty);
}
Ptr<Data::ChapterIntroduc> DataManager::GetChapterIntroducById(int32 levelId, int32 difficulty) {
  using Row = Data::ChapterIntroduc;
  return _chapterIntroducDatas.First<&Row::levelid, &Row::difficulty>(levelId, difficulty);
}
Ptr<Data::ChapterActivityCfg> DataManager::GetChapterAcitivityCfg(int32 id) {
  return _chapterActivityCfg.First<&Data::ChapterActivityCfg::id>(id);
}
Ptr<Data::ChapterActivityCfg> DataManager::GetChapterAcitivityCfgByInstanceId(int32 instanceId) {
  return _chapterActivityCfg.First<&Data::ChapterActivityCfg::instance_id>(instanceId);
}
Ptr<Data::ChapterActivity> DataManager::GetChapterAcitivity(int32 instanceId) {
  return _chapterActivity.First<&Data::ChapterActivity::instance_id>(instanceId);
}
// Gives only the first entry of the level; an id can have several rows, and GetInstanceEntries
// returns them all.
Ptr<Data::InstanceEntry> DataManager::GetInstanceEntry(int32 levelId) {
  return _InstanceEntryList.First<&Data::InstanceEntry::id>(levelId);
}
Rows<Data::InstanceEntry> DataManager::GetInstanceEntries(int32 levelId) {
  return _InstanceEntryList.All<&Data::InstanceEntry::id>(levelId);
}

// ---- Idle rewards

Rows<Data::OnhookLevel> DataManager::GetChapterHookDatasByDiff(int32 difficulty) {
  return _onhookLevelList.All<&Data::OnhookLevel::difficulty>(difficulty);
}
// Idle data sits in two tables: this one is keyed by chapter and difficulty, while the output
// table below can also be asked for a single level.
Ptr<Data::OnhookLevel> DataManager::GetChapterHookLevelData(int32 chapterId, int32 difficulty) {
  return _onhookLevelList.First<&Data::OnhookLevel::chapter, &Data::OnhookLevel::difficulty>(chapterId, difficulty);
}
const Rows<Data::OnhookLevel>& DataManager::GetAllOnhookLevelList() { return _onhookLevelList(); }
Ptr<Data::OutputLevel> DataManager::GetHookOutputLevelData(int32 levelId, int32 difficulty) {
  return _outputLevelList.First<&Data::OutputLevel::levelid, &Data::OutputLevel::difficulty>(levelId, difficulty);
}
Rows<Data::OutputLevel> DataManager::GetHookOutputLevelDataByChapter(int32 chapterId, int32 difficulty) {
  return _outputLevelList.All<&Data::OutputLevel::chapter_id, &Data::OutputLevel::difficulty>(chapterId, difficulty);
}
const Rows<Data::QuestOnhook>& DataManager::GetHookQuestList() { return _questOnhookList(); }

// ---- World map

std::string DataManager::GetWorldName(const std::string& worldPath) {
  auto row = GetWorldData(worldPath);
  return row ? GetLanguageText(row->world_name()) : "";
}
std::string DataManager::GetWorldPath(int32 worldId) {
  auto row = _worldMapData.First<&Data::InstanceWorldmap::world_id>(worldId);
  return row ? row->world_path() : "";
}
// A world has one row for each of its chapters, and this returns the first. That suits fields
// shared by the world, such as its name, but for the chapter of a given path use GetCharpterID.
Ptr<Data::InstanceWorldmap> DataManager::GetWorldData(const std::string& worldPath) {
  return _worldMapData.First<&Data::InstanceWorldmap::world_path>(worldPath);
}
Ptr<Data::InstanceWorldmap> DataManager::GetWorldDataByChapter(int32 chapterId) {
  return _worldMapData.First<&Data::InstanceWorldmap::chapter_id>(chapterId);
}
int32 DataManager::GetCharpterID(int32 worldId, const std::string& chapterPath) {
  using Row = Data::InstanceWorldmap;
  auto row = _worldMapData.First<&Row::world_id, &Row::chapter_path>(worldId, chapterPath);
  return row ? row->chapter_id() : 0;
}
Map<std::string, int32> DataManager::GetAllWorldPath() {
  Map<std::string, int32> worlds;
  for (auto row : _worldMapData()) worlds.Add(row->world_path(), row->world_id());
  return worlds;
}
void DataManager::GetAllChapterData(const std::string& worldPath, Rows<Data::InstanceWorldmap>& chapters) {
  // Replaces whatever the caller's list held; nothing is appended.
  chapters = _worldMapData.All<&Data::InstanceWorldmap::world_path>(worldPath);
}
Ptr<Data::AreaShade> DataManager::GetChapterMapDataById(int32 chapterId) {
  return _chapterMapAreaDatas.First<&Data::AreaShade::chapter_id>(chapterId);
}
const Rows<Data::AreaShade>& DataManager::GetChapterMapDataList() { return _chapterMapAreaDatas(); }
Ptr<Data::AreaUnlock> DataManager::GetAreaUnlockByid(int32 id) { return _areaUnlocks.First<&Data::AreaUnlock::id>(id); }
Rows<Data::AreaUnlock> DataManager::GetAreaUnlockByOpenlevel(const std::string& openLevel) {
  Rows<Data::AreaUnlock> areas;
  for (auto row : _areaUnlocks())
    if (row->open_level() == openLevel || row->open_level() == "0") areas.push_back(row);
  return areas;
}
Ptr<Data::WorldtreeProgress> DataManager::GetWorldtreeProgressById(int32 id) {
  return _worldtreeProgress.First<&Data::WorldtreeProgress::id>(id);
}
const Rows<Data::WorldtreeProgress>& DataManager::GetWorldtreeProgressList() { return _worldtreeProgress(); }
Rows<Data::WorldtreeProgress> DataManager::GetWorldtreeByChaptere(int32 chapter) {
  return _worldtreeProgress.All<&Data::WorldtreeProgress::chapter>(chapter);
}

// ---- Trial rooms

const Rows<Data::TrialRoom>& DataManager::GetTrialroomInfo() { return _trialroomtList(); }
Rows<Data::TrialRoom> DataManager::GetTrialroomInfoByType(int32 type) {
  auto rooms = _trialroomtList.All<&Data::TrialRoom::type>(type);
  // A missing type is logged but is not fatal, so the caller still gets an empty list and has to
  // cope with it.
  if (rooms.empty()) Console::Error("There is no trial room of type " + std::to_string(type));
  return rooms;
}
Ptr<Data::TrialRoom> DataManager::GetTrialroomInfoById(int32 id) {
  auto room = _trialroomtList.First<&Data::TrialRoom::id>(id);
  // Callers must still check for null after the error is logged.
  if (!room) Console::Error("There is no trial room " + std::to_string(id));
  return room;
}

// ---- Icons and random events

const Map<Proto::CS::InstanceType, std::string> DataManager::DailyLevelTypeToIconName = {
    {Proto::CS::IT_LandOfLust, "Icon_GreedBorder"},
    {Proto::CS::IT_TreasureOfSecrtArea, "Icon_TreasureFam"},
    {Proto::CS::IT_SoulOfSecrtArea, "Icon_SoulFam"},
    {Proto::CS::IT_MultiplayerNest, "Icon_SoulFam"},
};

std::string DataManager::GetAttributeIcon(int32 attributeType) {
  static constexpr const char* icons[] = {"Icon_FIRE", "Icon_ICE", "Icon_ELECTRIC", "Icon_ POISON", "Icon_PHYSICS"};
  // Types count from 1, so type 3 reads slot 2, "Icon_ELECTRIC". Anything outside 1 to 5 gives an
  // empty name; a new icon needs the upper limit raised as well.
  return attributeType < 1 || attributeType > 5 ? "" : icons[attributeType - 1];
}
std::string DataManager::GetWorldDiifIcon(int32 difficulty) {
  static constexpr const char* icons[] = {"icon_XY", "icon_GH", "icon_ZH"};
  // Difficulties 1 to 3 map to slots 0 to 2, so 2 gives "icon_GH", and other values give an empty
  // name.
  return difficulty < 1 || difficulty > 3 ? "" : icons[difficulty - 1];
}

Ptr<Data::RandomType> DataManager::GetLevelRandomEventData(int32 type) {
  // The underscore comes from protobuf, which adds it because typeid is a C++ keyword.
  return _randomTypeList.First<&Data::RandomType::typeid_>(type);
}
Ptr<Data::RandomType> DataManager::GetLevelRandomEventData(Proto::CS::RandomEventType type) {
  return GetLevelRandomEventData(static_cast<int32>(type));
}
std::string DataManager::GetLevelRandomEventTips(Proto::CS::RandomEventType type) {
  auto row = GetLevelRandomEventData(type);
  return row ? GetLanguageText(row->tips()) : "";
}
std::string DataManager::GetLevelRandomEventIcon(Proto::CS::RandomEventType type) {
  // These names live in code and not in the table, so a new event type has no icon until it gets a
  // case here.
  switch (type) {
    case Proto::CS::RET_AbyssGrave: return "icon_BianYiFen";
    case Proto::CS::RET_GoldChest: return "icon_GoldBox";
    case Proto::CS::RET_LevelChaos: return "icon_HunLuan_Low";
    case Proto::CS::RET_HighLevelChaos: return "icon_HunLuan";
    case Proto::CS::RET_HookRewards: return "icon_GuaJi_Man";
    default: return "";
  }
}
int32 DataManager::GetLevelRandomEventPriority(Proto::CS::RandomEventType type) {
  // Idle rewards get -1 without a look at the table, which puts them below events that have no row
  // and so count as 0.
  if (type == Proto::CS::RET_HookRewards) return -1;
  auto row = GetLevelRandomEventData(type);
  return row ? row->iconpriority() : 0;
}
