/*
 * Answers which levels are passed, open or next, and which one is being entered. Records sit in
 * DictInstInfos by type, then chapter, then level id; GetInstInfo walks that path, and the pass
 * and unlock tests and GetNextInst build on it. SetInstEnterId keeps the id and difficulty of the
 * level being entered, from which InstEnterData, GetInstBattleLevel and isInTrialRoom work out the
 * rest. The trial room has a second set of equipment, soul cores and skills, and the getters pick
 * the set anew on each call.
 */
#include "app/GameAppStateManager.h"
#include "com/com_area.pb.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_area_shade.pb.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_warrior_trial.pb.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"

// The difficulty is the key of the outer map, cast to InstanceType. The result points into the
// chapter message and is paired with the chapter, so it stays usable while the caller holds it. It
// is null when the type, the chapter or the level has no record, and IsInstancePass takes that as
// not passed.
Shared<Proto::Com::InstanceInfo> NetDataMgr::GetInstInfo(int32 instance, int32 difficulty) {
  auto* chapters = DictInstInfos.Find(static_cast<Proto::CS::InstanceType>(difficulty));
  if (!chapters) return nullptr;
  auto chapter = chapters->Or(DataManager::Instance()->GetChapterIdById(instance, difficulty));
  if (!chapter) return nullptr;
  for (auto& info : *chapter->mutable_instance_list())
    if (info.instance_id() == instance) return {chapter, &info};
  return nullptr;
}

// Id 0 means no level is asked for, so it counts as passed.
bool NetDataMgr::IsInstancePass(int32 instance, int32 difficulty) {
  if (instance == 0) return true;
  auto info = GetInstInfo(instance, difficulty);
  return info && info->pass_star() > 0;
}

// Open when no earlier level is named, or when the table gives no list for the name. Otherwise
// each listed level must be passed at the difficulty of its own row, not at that of the level
// asked about.
bool NetDataMgr::IsInstanceUnlock(const Data::Instance& row) {
  if (row.pre_instance_id().empty()) return true;
  auto before = DataManager::Instance()->GetPreInstancesByInst(row.pre_instance_id());
  return !before || std::all_of(before->begin(), before->end(),
                                [this](auto one) { return IsInstancePass(one->id(), one->diffcult()); });
}

// ---- What comes next

Ptr<Data::Instance> NetDataMgr::GetNextInst() {
  // A row once found is returned as it is, with no new look at the passes, so it holds until
  // nextInstData is cleared. With no records yet the search is put off: every level would seem
  // unpassed, and the first open one would be kept as the answer.
  if (nextInstData || DictInstInfos.empty()) return nextInstData;
  auto tables = DataManager::Instance();
  // The difficulty is the outer loop, so an open, unpassed general level of difficulty 1 in the
  // last chapter comes before one of difficulty 2 in the first.
  for (int32 difficulty = 1; difficulty <= 3; difficulty++)
    for (auto chapter : tables->GetChapterMapDataList())
      for (auto row : tables->GetInstanceChapterByChapterIdByDiff(chapter->chapter_id(), difficulty))
        if (row->chapter_type() == Proto::CS::IT_General && IsInstanceUnlock(*row) &&
            !IsInstancePass(row->id(), row->diffcult()))
          return nextInstData = row;
  return nullptr;
}

int32 NetDataMgr::GetRoleWorldProgress() {
  auto next = GetNextInst();
  return next ? next->diffcult() : 1;
}

int32 NetDataMgr::MapWorld() {
  // 0 stands for not chosen yet. The first call fixes the world from the progress, and later
  // progress does not move it here.
  if (!MapWorld_) MapWorld_ = GetRoleWorldProgress();
  return MapWorld_;
}

// ---- The instance being entered

void NetDataMgr::SetInstEnterId(int32 id, int32 difficulty) {
  InstEnterId_ = id;
  LevelDif_ = difficulty;
  InstEnterData_ = nullptr;  // looked up when asked for
  if (id != 0) return;       // back in the city: what the last one would have given belongs to no other fight
  // For any other id these stay as they are; HandlerSpaceInstanceEnterRes fills them right after
  // its call.
  WeakMonsterDrop = StrongMonsterDrop = BossDrop = BrokenObjDrop = LevelDrop = nullptr;
  InstanceDoaDropList.clear();
  InstanceCollectionDropList.clear();
}

Ptr<Data::Instance> NetDataMgr::InstEnterData() {
  // A lookup that finds nothing leaves null, so it is tried again at the next call.
  if (!InstEnterData_ && InstEnterId_) InstEnterData_ = DataManager::Instance()->GetInstById(InstEnterId_, -1);
  return InstEnterData_;
}

int32 NetDataMgr::InstanceRankLevelId() {
  if (!InstanceRankLevelId_) InstanceRankLevelId_ = 1011;
  return InstanceRankLevelId_;
}

int32 NetDataMgr::GetInstBattleLevel(int32 job) {
  auto tables = DataManager::Instance();
  const int32 level = InstEnterId(), difficulty = LevelDif();
  // A rank decides alone: neither the job nor the chapter type is looked at.
  if (LevelRank != 0) return tables->GetInstBattleLevelByIdByDiff(level, difficulty, LevelRank);
  auto row = tables->GetInstByIdByJobByDiff(level, job, difficulty);
  if (!row) row = tables->GetInstByIdByJobByDiff(level, job, 1);  // those outside the story are alike in all worlds
  if (!row) {
    Console::Error("No level is known with id, job, difficulty " + std::to_string(level) + ", " + std::to_string(job) +
                   ", " + std::to_string(difficulty));
    return 0;
  }
  const int32 chapterType = row->chapter_type();
  if (chapterType == Proto::CS::IT_EndlessCloister) {
    auto floor = tables->GetFloorInfo(EndlessCloisterFloor::curEnterFloorNo, EndlessCloisterScreen::EndlessTypeCur);
    return floor ? floor->battle_level() : 0;
  }
  if (chapterType == Proto::CS::IT_Active) {
    // Until an order id is set there is no trial row to ask for, and the level is 0.
    if (TheTrialOfBraveOrderID() == 0) return 0;  // before the first door
    auto trial = tables->GetTTOBWarriorDataById(TheTrialOfBraveOrderID(), TTOBDiff, TTOBManager::World());
    return trial ? trial->battle_level() : 0;
  }
  const int32 own = tables->GetInstBattleLevelByIdByDiff(level, difficulty, 0);
  // Counts on the numeric order of InstanceType: each value up to IT_Epic, apart from IT_Base, is
  // story. A new type numbered in that range would get the raised level too.
  const bool isStory = chapterType != Proto::CS::IT_Base && chapterType <= Proto::CS::IT_Epic;  // duels are none
  // The higher of the two levels wins: with an own level of 40 and a mode level of 60 the result
  // is 60, with an own level of 70 it stays 70.
  if (isStory && DifficultyMode() != 0)  // behind Hask no level is easier than at home
    return std::max(own, tables->GetHardmodeExlevelById(DifficultyMode())->battle_level());
  return own;
}

// ---- Trial room

bool NetDataMgr::isInTrialRoom() const {
  // Both are needed, since the id alone may be set while the battle state has not begun. The
  // getters below therefore change sets with the game state, not at the moment the id is set.
  if (!GameAppStateManager::IsIn(GameAppState::BattlePVE) || !InstEnterId_) return false;
  auto row = DataManager::Instance()->GetInstById(InstEnterId_, -1);
  return row && row->chapter_type() == Proto::CS::IT_TrialRoom;
}

// The reference is to one of two maps. Ask again after a level is entered or left: a kept
// reference still leads to the set that was right before.
Map<uint64, Shared<RoleBagItemVo>>& NetDataMgr::EquipsOnBody() {
  return isInTrialRoom() ? EquipsOnBodyTrial_ : EquipsOnBody_;
}
Map<int32, Shared<SoulCoreItemVo>>& NetDataMgr::SoulCoreBagitems() {
  return isInTrialRoom() ? SoulCoreBagitemsTrial_ : SoulCoreBagitems_;
}
Map<int32, Shared<SoulCoreLinkInfo>>& NetDataMgr::SoulCoresOnSkills() {
  return isInTrialRoom() ? SoulCoresOnSkillsTrial_ : SoulCoresOnSkills_;
}
Map<int32, Map<int32, int32>>& NetDataMgr::SkillLinkDic() {
  return isInTrialRoom() ? SkillLinkDicTrial_ : SkillLinkDic_;
}
Map<int32, SkillLeafInfo>& NetDataMgr::SkillInfos() { return isInTrialRoom() ? SkillInfosTrial_ : SkillInfos_; }

// ---- Endless cloister and city areas

int32 NetDataMgr::GetHEndlessCloisterFloor(EndlessType type) {
  const int32 floor = RoleBaseInfo->endless_cloister_level();
  // Logs the skill floor, whichever type is asked for.
  Logger::Log(LoggerChannel::NET_CHANNEL, "Floor " + std::to_string(floor));
  return type == EndlessType::skill ? floor : RoleBaseInfo->endless_talent_level();
}

bool NetDataMgr::AreaIsActive(int32 area) {
  const auto& active = RoleBaseInfo->maincityareainfo().areaactive_infos();
  return Has(active, area);
}
