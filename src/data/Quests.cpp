#include "data/DataManager.h"

Ptr<Data::Quest> DataManager::GetTaskById(int32 id) { return Instance()->mTaskDic.Or(id); }
Ptr<Data::Quest> DataManager::GetNextStoryTaskById(int32 id) { NOT_BUILT; }
Ptr<Data::Quest> DataManager::GetPreStoryTaskById(int32 id) { NOT_BUILT; }
Ptr<Data::Quest> DataManager::GetFristStoryTaskByChapterIndex(int32 chapterIndex) { NOT_BUILT; }
Rows<Data::Quest> DataManager::GetTaskByType(Proto::Com::TaskType type) { NOT_BUILT; }
int32 DataManager::GetTotalStoryTaskByChapterIndex(int32 index) { NOT_BUILT; }
const Rows<Data::Quest>& DataManager::QustList() { NOT_BUILT; }
Ptr<Data::Quest1003> DataManager::GetTask1003ById(int32 id) { NOT_BUILT; }
QuestStatus DataManager::GetQuestStatus(int32 questId, int32 job) { NOT_BUILT; }
const Rows<Data::QuestDaily>& DataManager::GetDailyQuestList() { NOT_BUILT; }
const Rows<Data::QuestDaily>& DataManager::DailyQuestList() { NOT_BUILT; }
Ptr<Data::QuestDaily> DataManager::GetDailyQuestById(int32 id) { NOT_BUILT; }
const Rows<Data::QuestPart>& DataManager::ChapterQuestList() { NOT_BUILT; }
Ptr<Data::QuestPart> DataManager::GetChapterQuestById(int32 id) { NOT_BUILT; }
Rows<Data::QuestPart> DataManager::GetChapterQuestListByChapterId(int32 chapterId) { NOT_BUILT; }
int32 DataManager::GetChaspterQuestPartnum(int32 chapterId, int32 difficulty) { NOT_BUILT; }
const Rows<Data::QuestPassport>& DataManager::GetQuestPassportList() { NOT_BUILT; }
Ptr<Data::QuestPassport> DataManager::GetQuestPassportById(int32 id) { NOT_BUILT; }
Ptr<Data::QuestSeason> DataManager::GetQuestSeasonById(int32 id) { NOT_BUILT; }
std::vector<int32> DataManager::GetQuestSeasonListId() { NOT_BUILT; }
Ptr<Data::QuestPasslaw> DataManager::GetPassportTaskByIdByParm(int32 id) { NOT_BUILT; }
Ptr<Data::BattlepassLevel> DataManager::GetPassportInfoByLevel(int32 level) { NOT_BUILT; }
Rows<Data::QuestActivity> DataManager::GetQuestActivityListByGroup(int32 groupId) { NOT_BUILT; }
Ptr<Data::QuestGuide> DataManager::GetQuestGuideById(int32 id) { NOT_BUILT; }
Ptr<Data::DailyTask> DataManager::GetDailyTask(int32 type) { NOT_BUILT; }
Ptr<Data::AddupTask> DataManager::GetAddupTask(int32 type) { NOT_BUILT; }
const Rows<Data::Remind>& DataManager::GetRemindList() { NOT_BUILT; }
const Rows<Data::HelpTips>& DataManager::AllTipsList() { NOT_BUILT; }
const Rows<Data::SystemGuide>& DataManager::GetSystemGuideList() { NOT_BUILT; }
const Rows<Data::LoadingTips>& DataManager::GetLoadingToturialList() { NOT_BUILT; }
const Rows<Data::DrawActivity>& DataManager::DrawActivityList() { NOT_BUILT; }
const Rows<Proto::CS::Daily_rewards_shop>& DataManager::GetDailyRewardsList() { NOT_BUILT; }
const Rows<Data::Achievement>& DataManager::GetAllAchievements() { NOT_BUILT; }
Ptr<Data::Achievement> DataManager::GetAchievementsById(int32 id) { NOT_BUILT; }
Ptr<Data::Achievement> DataManager::GetAchievementItemInfo(int32 id) { NOT_BUILT; }
Rows<Data::Achievement> DataManager::GetAchievementsByType(int32 type) { NOT_BUILT; }
Rows<Data::Achievement> DataManager::GetAchievementsBySubType(int32 id) { NOT_BUILT; }
const Map<int32, Rows<Data::Guide>>& DataManager::GetGuideInfoDictionary() { NOT_BUILT; }
Rows<Data::Guide> DataManager::GetGuideInfoByRingId(int32 ringId) { NOT_BUILT; }
Ptr<Data::Guide> DataManager::GetGuideInfoById(int32 ringId, int32 stepId) { NOT_BUILT; }
const Rows<Data::FightGuide>& DataManager::GetFightGuideList() { NOT_BUILT; }
Ptr<Data::FightGuide> DataManager::GetFightGuideById(int32 guideId) { NOT_BUILT; }
Ptr<Data::FightGuide> DataManager::GetFightGuideByGuideMsg(const std::string& guideMsg, int32 roleId) { NOT_BUILT; }
Ptr<Data::FightGuide> DataManager::GetFightGuideByGuideType(MsgGuide guideType, int32 roleId) { NOT_BUILT; }
Ptr<Data::FightGuide> DataManager::GetFightGuideByGuideParam(const std::string& actionName, int32 levelId,
                                                             int32 difficulty, int32 roleId) {
  NOT_BUILT;
}
Ptr<Data::FightGuide> DataManager::GetFightGuideByRoleGuideParam(const std::string& actionRole, int32 levelId,
                                                                 int32 difficulty, int32 roleId) {
  NOT_BUILT;
}
bool DataManager::CheckHaveFightGuide(int32 levelId, int32 difficulty, int32 roleId) { NOT_BUILT; }
const Rows<Data::SignIn>& DataManager::SignInList() { NOT_BUILT; }
Ptr<Data::SignIn> DataManager::GetSignInDataByDay(int32 day) { NOT_BUILT; }
const Rows<Data::SignIn>& DataManager::GetAllSignInChestData() { NOT_BUILT; }
Ptr<Data::SignIn> DataManager::GetSignInChestDataByIndex(int32 chestIndex) { NOT_BUILT; }
Ptr<Data::SevenDay> DataManager::GetSevenDayItem(int32 dayIndex) { NOT_BUILT; }
Ptr<Data::SevenDaylist> DataManager::GetSevenDaylistQuest(int32 questId) { NOT_BUILT; }
Rows<Data::SevenDaylist> DataManager::GetSevenDaylistQuestList(int32 dayIndex) { NOT_BUILT; }
const Rows<Data::ActivityDaily>& DataManager::GetActivityDailyInfos() { NOT_BUILT; }
Ptr<Data::ActivityDaily> DataManager::GetActivityDailyInfo(int32 activityId) { NOT_BUILT; }
Ptr<Data::ActivityDaily> DataManager::GetActivityDailyInfoByIndex(int32 index) { NOT_BUILT; }
int32 DataManager::GetTotalActivityDailyNum() { NOT_BUILT; }
Map<int32, int32> DataManager::GetRCRewards(Ptr<Data::EquipRecommend> recommendation, int32 progress) { NOT_BUILT; }
Map<int32, int32> DataManager::GetRCRewards(int32 roleId, int32 job, int32 order, int32 progress) { NOT_BUILT; }
