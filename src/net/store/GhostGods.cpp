#include "com/com_ghost_god.pb.h"
#include "data/DataManager.h"
#include "data/data_ghost_god_base.pb.h"
#include "net/NetDataMgr.h"

std::vector<Shared<Proto::Com::GhoestGodBaseInfo>> NetDataMgr::GhostGodList() {
  std::vector<Shared<Proto::Com::GhoestGodBaseInfo>> gods;
  for (auto& god : ALLGhostGodList)
    if (auto row = DataManager::Instance()->GetGhostGodInfo(god->id()); row && row->job_id() == RoleJobId())
      gods.push_back(god);
  return gods;
}

void NetDataMgr::HandleGhostGodAllTrap(Shared<Proto::CS::GhostGodAllTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleGhostGodChangedTrap(Shared<Proto::CS::GhostGodChangeTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleGhostGodDelTrap(Shared<Proto::CS::GhostGodDelTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleGhostChipRes(Shared<Proto::CS::GhostGodChipTrap> trap) { NOT_BUILT; }
Shared<Proto::Com::GhoestGodBaseInfo> NetDataMgr::GetWearGhostGodByPos(int32 wearPos) { NOT_BUILT; }
bool NetDataMgr::IsPlayerHasGhostGod(int32 ghostId) { NOT_BUILT; }
Shared<Proto::Com::GhostGodChip> NetDataMgr::GetGhostChipInfo(int32 id) { NOT_BUILT; }
Shared<Proto::Com::GhoestGodBaseInfo> NetDataMgr::GetNeighbourGhost(int32 direction,
                                                                    Shared<Proto::Com::GhoestGodBaseInfo> ghost) {
  NOT_BUILT;
}
std::vector<Shared<Proto::Com::GhoestGodBaseInfo>> NetDataMgr::GetPosGhosts() { NOT_BUILT; }
void NetDataMgr::UpdateGhostSkillUseList(int32 position, bool isUsed) { NOT_BUILT; }
bool NetDataMgr::HasUnusedGhostSkill() { NOT_BUILT; }
