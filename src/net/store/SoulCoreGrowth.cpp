#include "net/NetDataMgr.h"

void NetDataMgr::HandleRoleSoulCoreGet(const std::vector<Shared<SoulCoreInfo>>& cores) { NOT_BUILT; }
void NetDataMgr::HandleRoleSoulCoreDelete(const std::vector<int32>& ids) { NOT_BUILT; }
void NetDataMgr::HandleRoleSoulCoreFenJie(const Map<int32, int32>& paybacks) { NOT_BUILT; }
void NetDataMgr::HandleRoleSoulCoreProtected(int32 id, bool protect) { NOT_BUILT; }
void NetDataMgr::HandleRoleSoulCoreUpgrade(Shared<SoulCoreInfo> core) { NOT_BUILT; }
void NetDataMgr::HandleRoleSoulCoreFuse(Shared<SoulCoreInfo> core) { NOT_BUILT; }
void NetDataMgr::HandleRoleSoulCoreBreach(Shared<SoulCoreInfo> core) { NOT_BUILT; }
void NetDataMgr::HandleRoleSoulCoreBreachList(const std::vector<Shared<SoulCoreInfo>>& cores,
                                              const std::vector<int32>& materials) {
  NOT_BUILT;
}
void NetDataMgr::HandleRoleSoulCoreAdvanced(Shared<SoulCoreInfo> core) { NOT_BUILT; }
bool NetDataMgr::showFuseWarning() const { NOT_BUILT; }
void NetDataMgr::SetShowFuseWarning(bool show) { NOT_BUILT; }
