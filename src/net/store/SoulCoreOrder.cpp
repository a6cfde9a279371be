#include "net/NetDataMgr.h"

void NetDataMgr::LstSoulCoreBagOrderAssistAdd(Shared<SoulCoreItemVo> core) { NOT_BUILT; }
void NetDataMgr::LstSoulCoreBagOrderAssistDelete(int32 id) { NOT_BUILT; }
void NetDataMgr::LstSoulCoreBagOrderAssistSort() { NOT_BUILT; }
void NetDataMgr::LstBagSoulCoreOrderAssistSortById(int32 dataId) { NOT_BUILT; }
void NetDataMgr::LstSoulCoreCultivateOrderAssistSort() { NOT_BUILT; }
void NetDataMgr::LstBagSoulCoreCultivateOrderAssistSortById(int32 dataId) { NOT_BUILT; }
void NetDataMgr::LstSoulCoreOrderAssistCultivateAdd(Shared<SoulCoreItemVo> core) { NOT_BUILT; }
void NetDataMgr::LstSoulCoreOrderAssistEquipRefresh() { NOT_BUILT; }
std::vector<int32> NetDataMgr::LstSoulCoreOrderAssistMultiResolvesRefresh() { NOT_BUILT; }
bool NetDataMgr::LstSoulCoreOrderAssistUpgradeRefresh(const std::vector<int32>& chosen) { NOT_BUILT; }
std::vector<Shared<SoulCoreItemVo>> NetDataMgr::UpgradeQuickSelectSoulCoreInfoGet(int32 count,
                                                                                  const std::vector<int32>& chosen) {
  NOT_BUILT;
}
bool NetDataMgr::LstSoulCoreOrderAssistFuseRefresh(const std::vector<int32>& chosen) { NOT_BUILT; }
bool NetDataMgr::LstSoulCoreOrderAssistBreachRefresh(const std::vector<int32>& chosen) { NOT_BUILT; }
bool NetDataMgr::LstSoulCoreOrderAssistSublimationRefresh(const std::vector<int32>& chosen) { NOT_BUILT; }
bool NetDataMgr::LstSoulCoreOrderAssistAdvancedRefresh() { NOT_BUILT; }
bool NetDataMgr::CheckLevelUpSoulCoreAssist(const SoulCoreItemVo& core) { NOT_BUILT; }
bool NetDataMgr::CheckBreachSoulCoreAssist(const SoulCoreItemVo& core) { NOT_BUILT; }
std::vector<Shared<BreachShortcutRowData>> NetDataMgr::BreachShortcutExecution() { NOT_BUILT; }
