#include "app/AppGlobal.h"
#include "battle/entries/EntryMgr.h"
#include "data/DataManager.h"
#include "data/data_skill_tree.pb.h"
#include "net/NetDataMgr.h"

int32 NetDataMgr::GetSkillLevel(int32 leafId, bool withExtra) {
  auto row = DataManager::Instance()->GetSkillLeafById(leafId, RoleJobId(), -1);
  auto* leaf = SkillInfos().Find(leafId);
  if (!row || !leaf) return 1;
  if (row->layer() != 0) return leaf->graduate;
  if (withExtra && AppGlobal::m_MainPlayer) NOT_BUILT;
  return leaf->level;
}

int32 NetDataMgr::GetSkillLevel(int32 leafId, int32 job, const Map<int32, SkillLeafInfo>& leaves) {
  auto row = DataManager::Instance()->GetSkillLeafById(leafId, job, -1);
  auto* leaf = leaves.Find(leafId);
  if (!row || !leaf) return 1;
  return row->layer() == 0 ? leaf->level : leaf->graduate;
}

const Map<int32, EntryAdd>& NetDataMgr::SoulSkillCdLess() { return EntryMgr()->soulSkillCdLess; }
const Map<int32, EntryAdd>& NetDataMgr::SoulSkillSpLess() { return EntryMgr()->soulSkillSpLess; }
