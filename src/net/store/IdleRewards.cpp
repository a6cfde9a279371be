#include "net/NetDataMgr.h"

void NetDataMgr::HandleChapterHookRewardsInfoGetRes(Shared<Proto::CS::ChapterHookRewardsInfoGetRes> reply) {
  NOT_BUILT;
}
void NetDataMgr::HandleChapterHookRewardsGetRes(Shared<Proto::CS::ChapterHookRewardsGetRes> reply) { NOT_BUILT; }
Map<int32, std::vector<int32>> NetDataMgr::GetAllHookChapter() { NOT_BUILT; }
bool NetDataMgr::GetChapterHookOpen(int32 chapter, int32 difficulty) { NOT_BUILT; }
int64 NetDataMgr::GetChapterHookStartTime(int32 chapter, int32 difficulty) { NOT_BUILT; }
bool NetDataMgr::CheckHookRewardsTimeByChapter(int32 difficulty, int32 chapter, int32 hours) { NOT_BUILT; }
void NetDataMgr::UpdateHookRewards() { NOT_BUILT; }
std::vector<Shared<Proto::Com::PaybackItemInfo>> NetDataMgr::GetChapterHookRewards(int32 chapter, int32 difficulty) {
  NOT_BUILT;
}
std::vector<Shared<Proto::Com::PaybackItemInfo>> NetDataMgr::GetAllHookRewards() { NOT_BUILT; }
void NetDataMgr::ChapterHookGuideEffShowed(int32 chapter, int32 difficulty) { NOT_BUILT; }
bool NetDataMgr::IsChapterHookGuideEffShowed(int32 chapter, int32 difficulty) { NOT_BUILT; }
void NetDataMgr::HandlerChapterActivityOpenTrap(Shared<Proto::CS::ChapterActivityOpenTrap> trap) { NOT_BUILT; }
void NetDataMgr::ChapterActivitEnd(int32 activityId) { NOT_BUILT; }
const ChapterActivityOpenInfo& NetDataMgr::GetChapterActivityOpenInfo(int32 activityId) { NOT_BUILT; }
std::vector<int32> NetDataMgr::GetOpenedChapterActivitysByChapterId(int32 chapter) { NOT_BUILT; }
void NetDataMgr::HandleAcitvityInfoRes(Shared<Proto::CS::AcitvityInfoGetRes> reply) { NOT_BUILT; }
int32 NetDataMgr::GetDailyLevelCanEnter(Proto::CS::InstanceType type) { NOT_BUILT; }
bool NetDataMgr::IsDailyLevelPass(Proto::CS::InstanceType type, int32 difficulty) { NOT_BUILT; }
Shared<Proto::CS::DailyLevelInfo> NetDataMgr::GetDailyLevelInfo(int32 levelId, int32 difficulty) { NOT_BUILT; }
