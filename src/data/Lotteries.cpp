#include "data/DataManager.h"

Ptr<Data::LevelRangeLottery> DataManager::GetLotteryProbabilityWeightByLevel(int32 levelId) { NOT_BUILT; }
std::string DataManager::GetRaioByProbabilityWeight(const std::string& weights) { NOT_BUILT; }
Ptr<Data::LevelRangeLottery> DataManager::GetLevelRangeLottery(int32 ratioId) { NOT_BUILT; }
Ptr<Data::ChestLottery> DataManager::GetChestLottery(const Proto::Com::LotteryRecord& record) { NOT_BUILT; }
Ptr<Data::ChestLottery> DataManager::GetChestLottery(int32 index, int32 lotteryGroup) { NOT_BUILT; }
Rows<Data::ChestLottery> DataManager::GetChestLotteryLst(int32 lotteryGroup, bool inOrder) { NOT_BUILT; }
std::vector<bool> DataManager::GetChestLotteryStatusLst(const Rows<Data::ChestLottery>& prizes,
                                                        const std::vector<Shared<Proto::Com::LotteryRecord>>& won,
                                                        int32 lotteryGroup) {
  NOT_BUILT;
}
Ptr<Data::ChestLottery> DataManager::LotteryOnce(const std::vector<Shared<Proto::Com::LotteryRecord>>& won,
                                                 int32 lotteryGroup) {
  NOT_BUILT;
}
