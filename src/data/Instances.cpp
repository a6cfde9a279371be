#include "data/DataManager.h"

#include "data/DropRecords.h"

Ptr<Data::Instance> DataManager::GetInstByIdByJob(int32 levelId, int32 jobId, int32 difficulty) { NOT_BUILT; }
Ptr<Data::Instance> DataManager::GetInstById(int32 levelId, int32 difficulty) { NOT_BUILT; }
Ptr<Data::Instance> DataManager::GetInstByIdByJobByDiff(int32 levelId, int32 jobId, int32 difficulty) { NOT_BUILT; }
Ptr<Data::Instance> DataManager::GetInstByIdByDiff(int32 levelId, int32 difficulty) { NOT_BUILT; }
Ptr<Data::Instance> DataManager::GetInstByIdByJobByDiff(int32 levelId, const std::string& preInstanceId, int32 jobId,
                                                        int32 difficulty) {
  NOT_BUILT;
}
Ptr<Data::Instance> DataManager::GetInstByIdByDiff(int32 levelId, const std::string& preInstanceId, int32 difficulty) {
  NOT_BUILT;
}
Ptr<Data::Instance> DataManager::GetInstBySceneCfgId(const std::string& id) { NOT_BUILT; }
std::vector<std::string> DataManager::InstLevelIdList(Ptr<Data::Instance> instance) { NOT_BUILT; }
std::vector<std::string> DataManager::InstLevelIdList(int32 levelId) { NOT_BUILT; }
int32 DataManager::GetInstLevelId(Ptr<Data::Instance> instance) { NOT_BUILT; }
int32 DataManager::GetInstLevelId(int32 levelId) { NOT_BUILT; }
int32 DataManager::GetFirstInstanceInChapterByJob(int32 chapterId, int32 jobId) { NOT_BUILT; }
int32 DataManager::GetFirstInstanceInChapter(int32 chapterId) { NOT_BUILT; }
bool DataManager::GetInstanceChapterByChapterIdDiff(int32 chapterId, int32 difficulty, int32 jobId,
                                                    Ptr<Data::Instance>& instance) {
  NOT_BUILT;
}
bool DataManager::GetInstanceChapterByChapterId(int32 chapterId, Ptr<Data::Instance>& instance) { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetInstanceChapterByChapterIdByJob(int32 chapterId, int32 difficulty, int32 jobId) {
  NOT_BUILT;
}
Rows<Data::Instance> DataManager::GetInstanceChapterByChapterIdDiff(int32 chapterId, int32 difficulty) { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetInstanceChapterByChapterIdByDiff(int32 chapterId, int32 difficulty) { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetInstanceChapterByChapterId(int32 chapterId) { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetInstancesByType(int32 type) { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetInstanceOfCOG() { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetInstanceOfCOGOffline() { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetInstanceOfQuickCOG() { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetInstanceOfCOG(COG_MODE mode) { NOT_BUILT; }
Proto::CS::InstanceType DataManager::GetChapterTypeById(int32 levelId) { NOT_BUILT; }
Proto::CS::InstanceType DataManager::GetCurrentInstType() { NOT_BUILT; }
int32 DataManager::GetChapterIdById(int32 levelId, int32 difficulty) { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetDailyInstances() { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetDailyInstancesByType(int32 type) { NOT_BUILT; }
bool DataManager::IsDailyInstanceOpen(int32 id) { NOT_BUILT; }
Ptr<Data::DailyActivity> DataManager::GetDailyInstancesOpen() { NOT_BUILT; }
std::optional<Rows<Data::Instance>> DataManager::GetPreInstancesByInst(const std::string& preInstanceId) { NOT_BUILT; }
std::string DataManager::GetPreInstancesTips(const std::string& preInstanceId) { NOT_BUILT; }
std::string DataManager::GetInstNameWithDiff(Ptr<Data::Instance> instance) { NOT_BUILT; }
Rows<Data::Instance> DataManager::GetNextInstancesByInst(Ptr<Data::Instance> instance) { NOT_BUILT; }
Ptr<Data::Instance> DataManager::GetCurrInstance(const ResGuildRoleInfo& info) { NOT_BUILT; }
Ptr<Data::InstanceChapter> DataManager::GetInstanceRewardByChapterId(int32 chapterId) { NOT_BUILT; }
std::vector<DataMgr::DropItem> DataManager::GetInstanceChapterRewards(int32 chapter, int32 type, int32 jobId) {
  NOT_BUILT;
}
Ptr<Data::InstanceName> DataManager::GetInstanceNameByLevel(int32 id, int32 difficulty) { NOT_BUILT; }
Ptr<Data::ChapterIntroduc> DataManager::GetChapterIntroducById(int32 levelId, int32 difficulty) { NOT_BUILT; }
Ptr<Data::ChapterActivityCfg> DataManager::GetChapterAcitivityCfg(int32 id) { NOT_BUILT; }
Ptr<Data::ChapterActivityCfg> DataManager::GetChapterAcitivityCfgByInstanceId(int32 instanceId) { NOT_BUILT; }
Ptr<Data::ChapterActivity> DataManager::GetChapterAcitivity(int32 instanceId) { NOT_BUILT; }
Rows<Data::OnhookLevel> DataManager::GetChapterHookDatasByDiff(int32 difficulty) { NOT_BUILT; }
Ptr<Data::OnhookLevel> DataManager::GetChapterHookLevelData(int32 chapterId, int32 difficulty) { NOT_BUILT; }
const Rows<Data::OnhookLevel>& DataManager::GetAllOnhookLevelList() { NOT_BUILT; }
Ptr<Data::OutputLevel> DataManager::GetHookOutputLevelData(int32 levelId, int32 difficulty) { NOT_BUILT; }
Rows<Data::OutputLevel> DataManager::GetHookOutputLevelDataByChapter(int32 chapterId, int32 difficulty) { NOT_BUILT; }
const Rows<Data::QuestOnhook>& DataManager::GetHookQuestList() { NOT_BUILT; }
Ptr<Data::InstanceEntry> DataManager::GetInstanceEntry(int32 levelId) { NOT_BUILT; }
Rows<Data::InstanceEntry> DataManager::GetInstanceEntries(int32 levelId) { NOT_BUILT; }
std::string DataManager::GetWorldName(const std::string& worldPath) { NOT_BUILT; }
std::string DataManager::GetWorldPath(int32 worldId) { NOT_BUILT; }
Ptr<Data::InstanceWorldmap> DataManager::GetWorldData(const std::string& worldPath) { NOT_BUILT; }
Ptr<Data::InstanceWorldmap> DataManager::GetWorldDataByChapter(int32 chapterId) { NOT_BUILT; }
int32 DataManager::GetCharpterID(int32 worldId, const std::string& chapterPath) { NOT_BUILT; }
Map<std::string, int32> DataManager::GetAllWorldPath() { NOT_BUILT; }
void DataManager::GetAllChapterData(const std::string& worldPath, Rows<Data::InstanceWorldmap>& chapters) { NOT_BUILT; }
Ptr<Data::AreaShade> DataManager::GetChapterMapDataById(int32 chapterId) { NOT_BUILT; }
const Rows<Data::AreaShade>& DataManager::GetChapterMapDataList() { NOT_BUILT; }
Ptr<Data::AreaUnlock> DataManager::GetAreaUnlockByid(int32 id) { NOT_BUILT; }
Rows<Data::AreaUnlock> DataManager::GetAreaUnlockByOpenlevel(const std::string& openLevel) { NOT_BUILT; }
Ptr<Data::WorldtreeProgress> DataManager::GetWorldtreeProgressById(int32 id) { NOT_BUILT; }
const Rows<Data::WorldtreeProgress>& DataManager::GetWorldtreeProgressList() { NOT_BUILT; }
Rows<Data::WorldtreeProgress> DataManager::GetWorldtreeByChaptere(int32 chapter) { NOT_BUILT; }
const Rows<Data::TrialRoom>& DataManager::GetTrialroomInfo() { NOT_BUILT; }
Rows<Data::TrialRoom> DataManager::GetTrialroomInfoByType(int32 type) { NOT_BUILT; }
Ptr<Data::TrialRoom> DataManager::GetTrialroomInfoById(int32 id) { NOT_BUILT; }
std::string DataManager::GetAttributeIcon(int32 attributeType) { NOT_BUILT; }
std::string DataManager::GetWorldDiifIcon(int32 difficulty) { NOT_BUILT; }
Ptr<Data::RandomType> DataManager::GetLevelRandomEventData(int32 type) { NOT_BUILT; }
Ptr<Data::RandomType> DataManager::GetLevelRandomEventData(Proto::CS::RandomEventType type) { NOT_BUILT; }
std::string DataManager::GetLevelRandomEventTips(Proto::CS::RandomEventType type) { NOT_BUILT; }
std::string DataManager::GetLevelRandomEventIcon(Proto::CS::RandomEventType type) { NOT_BUILT; }
int32 DataManager::GetLevelRandomEventPriority(Proto::CS::RandomEventType type) { NOT_BUILT; }
