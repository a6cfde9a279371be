// How far the role has come in the chapters of each difficulty.
#include "account/ProxyUser.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_chapter.pb.h"
#include "data/data_version_switch.pb.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/guide/GuideTypes.h"
#include "features/quests/QuestNetInfo.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

using namespace Proto::CS;

namespace {

// Null if the difficulty or the chapter has no record yet. Searching instead of indexing keeps a
// mere question from adding empty entries.
Shared<InstanceChapterInfo> Chapter(NetDataMgr& store, int32 difficulty, int32 chapter) {
  auto* chapters = store.DictInstInfos.Find(static_cast<InstanceType>(difficulty));
  return chapters ? chapters->Or(chapter) : nullptr;
}

// Passes are written and read under this key, so another format would lose those already saved.
// Role 7, instance 1011, difficulty 1 and rank 0 give 7101110.
std::string PassKey(uint64 role, int32 instance, int32 difficulty, int32 rank) {
  return std::to_string(role) + std::to_string(instance) + std::to_string(difficulty) + std::to_string(rank);
}

}  // namespace

// ---- What the server says

void NetDataMgr::HandleInstanceInitTrap(Shared<InstanceInitTrap> trap) {
  InstLastNormalId = trap->last_general_instance();
  InstLastJyId = trap->last_hero_instance();
  InitGuideInfo.assign(trap->guide_instance_info().begin(), trap->guide_instance_info().end());
  mInitGuideStep = trap->guide_instance_step();
}

void NetDataMgr::HandlerSpaceInstanceGetInstChapterRes(Shared<InstanceGetByTypeRes> reply) {
  // Chapters in the reply replace their former records; others of the same difficulty stay. The
  // records point into the reply, which they name as their owner.
  auto& chapters = DictInstInfos[static_cast<InstanceType>(reply->type())];
  for (auto& info : *reply->mutable_info()) chapters[info.chapter_id()] = {reply, &info};
  if (reply->type() == IT_Epic) isGetInstanceInfo = true;
}

// Only the record of the level that has been played counts.
void NetDataMgr::HandlerSpaceInstanceSingleInstChapterTrap(Shared<InstanceGetByChapterTrap> trap) {
  const Proto::Com::InstanceInfo* played = nullptr;
  for (auto& info : trap->info().instance_list())
    if (info.instance_id() == InstEnterId()) played = &info;
  // Without a record of the entered level the whole message is ignored, its chest info included.
  if (!played) return;

  // The difficulty comes from the level being played, not from the message, so this must run while
  // LevelDif and InstEnterId still describe that level. The chapter is changed in place, and the
  // records of its other levels remain.
  auto& chapter = DictInstInfos[static_cast<InstanceType>(LevelDif())][trap->info().chapter_id()];
  if (!chapter) {
    chapter = MakeShared<InstanceChapterInfo>();
    chapter->set_chapter_id(trap->info().chapter_id());
  }
  // Cleared first, so that a message without chest info leaves none behind.
  chapter->clear_chest_info();
  if (trap->info().has_chest_info()) *chapter->mutable_chest_info() = trap->info().chest_info();
  for (auto& info : *chapter->mutable_instance_list())
    if (info.instance_id() == played->instance_id()) {
      // A level already known has its record overwritten; one played for the first time is
      // appended after the loop, so no level is listed twice.
      info = *played;
      return;
    }
  *chapter->add_instance_list() = *played;
}

// Chest types 1, 2 and 3 are the low, middle and high chest. The gains shown come from the reward
// table for the chapter, chest and job, not from the reply. Without records for kWorld nothing
// happens at all; if merely the chapter is unknown, the tips are left out, but the screen and the
// guide still hear of the chest.
void NetDataMgr::HandlerSpaceInstanceOpenChestRes(Shared<InstanceOpenChestRes> reply) {
  constexpr int32 kWorld = 1;  // no other has chests
  if (!DictInstInfos.contains(static_cast<InstanceType>(kWorld))) return;
  if (auto chapter = Chapter(*this, kWorld, reply->chapter_id())) {
    if (chapter->has_chest_info()) {
      auto& chests = *chapter->mutable_chest_info();
      if (reply->chest_type() == 1) chests.set_low_chest_open(true);
      if (reply->chest_type() == 2) chests.set_mid_chest_open(true);
      if (reply->chest_type() == 3) chests.set_high_chest_open(true);
    }
    Tip("UIInstOpenCHestSuccess");
    for (auto& gain :
         DataManager::Instance()->GetInstanceChapterRewards(reply->chapter_id(), reply->chest_type(), RoleJob()))
      UISuspendTextMgr::PushItemGetTipText(gain.id, gain.Count);
  }
  if (auto screen = GameUIRoots::Get<StoryLevelScreen2>()) screen->HandlerSpaceInstanceOpenChestRes();
  // The guide gets chapter and chest type joined by a comma: chapter 3 with the middle chest is
  // "3,2".
  TriggerGuideEvent(GuideStartType::GuideStartType_ChapterRewardIsGot,
                    std::to_string(reply->chapter_id()) + "," + std::to_string(reply->chest_type()));
}

void NetDataMgr::HandlerSpaceInstanceSweepRes(Shared<InstanceSweepRes> reply) {
  // Sweeps count as entries and are booked under difficulty 1: 2 entries and a sweep of 3 make 5.
  // This happens before the screen is told, so it can read the new number.
  if (auto info = GetInstInfo(reply->instance_id(), 1)) info->set_enter_count(info->enter_count() + reply->count());
  if (auto screen = GameUIRoots::Get<StoryLevelScreen2>()) screen->HandlerSpaceInstanceSweepRes(reply);
}

// ---- Levels

std::vector<Shared<Proto::Com::InstanceInfo>> NetDataMgr::GetInstInfoByPreinstance(const std::string& preInstance) {
  std::vector<Shared<Proto::Com::InstanceInfo>> infos;
  // Both an empty string and "0" mean that there is no preceding level. Rows that follow it but
  // have no record yet are left out of the result.
  if (preInstance.empty() || preInstance == "0") return infos;
  if (auto rows = DataManager::Instance()->GetPreInstancesByInst(preInstance))
    for (auto row : *rows)
      if (auto info = GetInstInfo(row->id(), row->diffcult())) infos.push_back(info);
  return infos;
}

// Searches the records themselves, not the table, and returns the first whose row names
// preInstance as its predecessor. The result shares ownership with its chapter, so it stays valid
// even if the chapter is replaced in the map.
Shared<Proto::Com::InstanceInfo> NetDataMgr::CheckInstPre(const std::string& preInstance) {
  if (preInstance.empty() || preInstance == "0") return nullptr;
  for (auto& [difficulty, chapters] : DictInstInfos)
    for (auto& [id, chapter] : chapters)
      for (auto& info : *chapter->mutable_instance_list())
        if (auto row = DataManager::Instance()->GetInstByIdByDiff(info.instance_id(), 1);
            row && row->pre_instance_id() == preInstance)
          return {chapter, &info};
  return nullptr;
}

void NetDataMgr::GetPassInstanceByDiff(Map<int32, Map<int32, std::vector<Shared<Proto::Com::InstanceInfo>>>>& records,
                                       int32 difficulty) {
  constexpr int32 kNoStory = 803;
  // Adds to what records holds already and does not clear it, so a caller can collect several
  // difficulties in turn. Levels are grouped by the chapter in their table row; records under
  // chapter 0 or kNoStory are passed over.
  for (auto& [id, chapter] : DictInstInfos.Or(static_cast<InstanceType>(difficulty)))
    for (auto& info : *chapter->mutable_instance_list())
      if (auto row = DataManager::Instance()->GetInstById(info.instance_id(), difficulty);
          row && id != 0 && id != kNoStory)
        records[difficulty][row->chapter_id()].push_back({chapter, &info});
}

// Both the level and the top level must suffice. A missing row counts as locked here, but as
// reached in IsDoingOrDoneChapterQuest.
bool NetDataMgr::IsInstanceLevelLimitUnlock(Ptr<Data::Instance> row) {
  return row && RoleBaseInfo->level() >= row->enter_level() && RoleBaseInfo->top_level() >= row->enter_exlevel();
}
bool NetDataMgr::IsDoingOrDoneChapterQuest(Ptr<Data::Instance> row) {
  return !row ||
         QuestInfo()->chapterId >= DataManager::Instance()->GetChaspterQuestPartnum(row->chapter_id(), row->diffcult());
}
bool NetDataMgr::IsFirstInstancePass(int32 instance, int32 difficulty) {
  auto info = GetInstInfo(instance, difficulty);
  return info && info->pass_star() > 0 && info->is_first();
}

int32 NetDataMgr::GetInstanceRankPassProcess(int32 instance, int32 difficulty) {
  auto info = instance ? GetInstInfo(instance, difficulty) : nullptr;
  return info ? info->max_passrank() : 0;
}
// True while the recorded max_passrank is below the rank given: a record of 2 gives true for 3 and
// false for 2. A level without a record gives false, instance 0 gives true.
bool NetDataMgr::IsInstanceRankPassRank(int32 instance, int32 difficulty, int32 rank) {
  if (instance == 0) return true;
  auto info = GetInstInfo(instance, difficulty);
  return info && info->max_passrank() < rank;
}
// Answers from the saved preferences, not from the server's records. The rank is part of the key,
// so a pass at rank 2 says nothing about rank 1. Instance 0 stands for no condition and counts as
// passed.
bool NetDataMgr::IsInstancePass(int32 instance, int32 difficulty, int32 rank) {
  return instance == 0 ||
         QevPlayerPrefs::Instance()->GetBool(PassKey(RoleBaseInfo->id(), instance, difficulty, rank), false);
}
// Saves the pass for the level that is entered now, so it must be called before those values move
// on to another level.
void NetDataMgr::SetInstancePass() {
  QevPlayerPrefs::Instance()->SetBool(PassKey(RoleBaseInfo->id(), InstEnterId(), LevelDif(), LevelRank), true);
}

bool NetDataMgr::CanEnterInstance(COG_MODE mode, int32 instance) {
  std::string tip = "EcLevelNotFinish";
  for (auto row : DataManager::Instance()->GetInstanceOfCOG(mode)) {
    if (row->id() != instance) continue;
    // In these rows enter_level holds the id of an instance that must have been passed at
    // difficulty 1. If it has not, the id is added to the key of the tip: 1015 gives
    // EcLevelNotFinish_1015. An instance that the mode does not list is refused with the bare key.
    if (IsInstancePass(row->enter_level(), 1)) return true;
    tip += "_" + std::to_string(row->enter_level());
    break;
  }
  Tip(tip);
  return false;
}

// ---- Chapters

Shared<Proto::Com::InstanceChestInfo> NetDataMgr::GetChapteChestInfo(int32 chapter, int32 difficulty) {
  auto info = Chapter(*this, difficulty, chapter);
  if (!info || !info->has_chest_info()) return nullptr;
  // Points into the chapter's record, so a chest opened later shows through it.
  return {info, info->mutable_chest_info()};
}

// Asks for every level of the chapter at difficulty 1. A chapter without rows counts as passed.
bool NetDataMgr::IsPassedChapter(int32 chapter) {
  for (auto row : DataManager::Instance()->GetInstanceChapterByChapterIdDiff(chapter, 1))
    if (!IsInstancePass(row->id(), 1)) return false;
  return true;
}

bool NetDataMgr::IsChapterUnlock(int32 difficulty, int32 chapter) {
  // A chapter with a recorded level is open whatever the version says. Without one, the version
  // must allow it and at least one of its levels must be unlocked.
  if (auto info = Chapter(*this, difficulty, chapter); info && info->instance_list_size() > 0) return true;
  if (!CheckCurVersionChapterOpen(difficulty, chapter)) return false;
  for (auto row : DataManager::Instance()->GetInstanceChapterByChapterIdDiff(chapter, difficulty))
    if (IsInstanceUnlock(*row)) return true;
  return false;
}

int32 NetDataMgr::GetTotalPassStarsByChapterId(int32 chapter, int32 difficulty) {
  int32 stars = 0;
  if (auto info = Chapter(*this, difficulty, chapter))
    for (auto& level : info->instance_list()) stars += level.pass_star();
  return stars;
}

// Looks at difficulty 1 alone. One unopened chest within reach is enough: with limits of 5, 10 and
// 15 stars, 11 stars and the low chest open, the middle one makes it true; once that is open too,
// it is false.
bool NetDataMgr::IsChapterChestCanGet(int32 chapter) {
  auto row = DataManager::Instance()->GetInstanceRewardByChapterId(chapter);
  auto chests = GetChapteChestInfo(chapter, 1);
  if (!row || !chests) return false;
  const int32 stars = GetTotalPassStarsByChapterId(chapter, 1);
  return (!chests->low_chest_open() && stars >= row->low_star()) ||
         (!chests->mid_chest_open() && stars >= row->mid_star()) ||
         (!chests->high_chest_open() && stars >= row->high_star());
}

// An expansion can hold back chapters and rings of the guide.
bool NetDataMgr::CheckCurVersionChapterOpen(int32 difficulty, int32 chapter) {
  // Without version data nothing is held back, nor is a chapter whose quest part is 0. With
  // partnum 3, a chapter of part 3 is open and one of part 4 is not.
  if (!CurVersionData) return true;
  const int32 part = DataManager::Instance()->GetChaspterQuestPartnum(chapter, difficulty);
  return part == 0 || part <= CurVersionData->partnum();
}
bool NetDataMgr::CheckCurVersionGuideNotOpen(int32 ring) {
  constexpr int32 kLastGuide = 19999999;
  // True means held back: with ring_id 500, ring 501 is and ring 500 is not. Rings above
  // kLastGuide are not limited by the version.
  return ring <= kLastGuide && CurVersionData && CurVersionData->ring_id() < ring;
}

// ---- How far the role is

bool NetDataMgr::CheckNextInst(Ptr<Data::Instance> row) {
  // A row other than the stored next level cannot move the progress, so the stored value stays and
  // false is returned. The same row, or a null one, drops it before GetNextInst is asked again.
  if (row && nextInstData && nextInstData != row) return false;
  nextInstData = nullptr;
  GetNextInst();
  return true;
}
int32 NetDataMgr::GetRoleInstanceProgress() {
  auto next = GetNextInst();
  // Used when there is no next level. The three methods here fall back to different values: 1011
  // as a level, 1 and 101 as chapters.
  return next ? next->id() : 1011;
}
int32 NetDataMgr::GetLastUnLockChapterId() {
  auto next = GetNextInst();
  // A next level with chapter 0 also gives 1, while GetRoleChapterProgress would hand on the 0.
  return next && next->chapter_id() ? next->chapter_id() : 1;
}
int32 NetDataMgr::GetRoleChapterProgress() {
  auto next = GetNextInst();
  return next ? next->chapter_id() : 101;
}

bool NetDataMgr::IsRoleInstanceProgress(Ptr<Data::Instance> row) {
  if (!row) return false;
  // The progress is saved per account and role name, as difficulty, chapter and level joined by
  // hyphens, such as 1-3-1034. All three must match; with nothing saved the answer is false.
  const std::string key = "RoleInstanceProgress" + ProxyUser::Instance()->AccountName() + RoleBaseInfo->name();
  return QevPlayerPrefs::Instance()->GetString(key, "") ==
         std::to_string(row->diffcult()) + "-" + std::to_string(row->chapter_id()) + "-" + std::to_string(row->id());
}
