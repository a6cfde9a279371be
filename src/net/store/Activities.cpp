#include "cs/cs_activity.pb.h"
#include "features/items/GetItemScreen.h"
#include "net/NetDataMgr.h"

void NetDataMgr::HandleSevenDaysState(Shared<Proto::CS::SevenDaysStateRes> reply) { NOT_BUILT; }
void NetDataMgr::CheckSevenDaysReward() { NOT_BUILT; }
Shared<Proto::CS::QuestInfo> NetDataMgr::GetSevenDayQuestInfo(int32 quest) { NOT_BUILT; }
void NetDataMgr::UpdateSevenDayQuestProgress(const std::vector<Shared<Proto::CS::QuestProgress>>& quests) { NOT_BUILT; }
void NetDataMgr::HandleSevenDayRewardGet(Shared<Proto::CS::SevenDayRewardGetRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleSevenDayChestRewardGet(Shared<Proto::CS::SevenDayChestRewardGetRes> reply) { NOT_BUILT; }
void NetDataMgr::SevenDayGetShow(const std::vector<Shared<Proto::CS::ItemInfoTemp>>& items) { NOT_SHOWN; }
void NetDataMgr::GetRewardShow(const Map<int32, int32>& items) {
  if (!items.empty()) GetItemScreen::ShowGetItems(items);
}
void NetDataMgr::HandleItemChoiceGift(const std::string& reward) { NOT_BUILT; }
bool NetDataMgr::IsInActivityTime(Proto::Com::ActivityType type, Handle<Label> text) { NOT_BUILT; }
bool NetDataMgr::IsInActivityTime(Proto::Com::DailyActivityType type, Handle<Label> text) { NOT_BUILT; }
int32 NetDataMgr::GetActiveRatio(Proto::Com::ActivityType type) { NOT_BUILT; }
void NetDataMgr::RegistRedeemCodeCallBack(Action<int32, std::string> callback) { redeemCallBack = std::move(callback); }
void NetDataMgr::HandleRedeemCodeRes(int32 code, const std::string& content) {
  std::exchange(redeemCallBack, nullptr)(code, content);
}
Shared<Proto::Com::BusinessActivityInfo> NetDataMgr::FindActivity(int32 activityId) { NOT_BUILT; }
bool NetDataMgr::IsActivityInPending(int32 activityId) { NOT_BUILT; }
void NetDataMgr::UpdateActivityCompState(int32 activityId, bool complete) { NOT_BUILT; }
void NetDataMgr::UpdateActivityGetState(int32 activityId, bool reward) { NOT_BUILT; }
void NetDataMgr::HandleActivityGetRes(Shared<Proto::CS::GetBusinessActivityRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleActivityOpenInfoGetRes(Shared<Proto::CS::ResActivityOpenInfoGet> reply) { NOT_BUILT; }
void NetDataMgr::HandleActivityPageWeightRes(Shared<Proto::CS::ResActivityPageWeight> reply) {
  activityPageWeightDic.clear();
  for (auto& page : reply->weight_info()) activityPageWeightDic[page.key()] = page.value();
}
void NetDataMgr::HandleActivityCommitResOK(Shared<Proto::CS::BusinessActivityCommitRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleActivityCommitResFail() { NOT_BUILT; }
Shared<Proto::Com::SevenDayInfo> NetDataMgr::GetSevenDayInfo(int32 dayIndex) { NOT_BUILT; }
void NetDataMgr::HandleOperationActivitySevenDayDailyRes(Shared<Proto::CS::OperationActivitySevenDayDailyRes> reply) {
  NOT_BUILT;
}
void NetDataMgr::HandleOperationActivitySevenDayReceiveRewardRes(
    bool isSuccess, Shared<Proto::CS::OperationActivitySevenDayReceiveRewardRes> reply) {
  NOT_BUILT;
}
void NetDataMgr::HandleOperationActivitySevenDayBuyRes(bool isSuccess) { NOT_BUILT; }
