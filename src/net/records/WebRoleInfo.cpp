/*
 * Fills the role record from what the client's store holds at that moment, without waiting for the
 * server. The four jobs go through one loop over references to their members, and the figures that
 * don't depend on a job are copied around it.
 */
#include "net/records/WebRoleInfo.h"

#include "battle/unit/RoleAttrLayer.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "data/data_equip.pb.h"
#include "db/db_game.pb.h"
#include "features/forge/RoleJobManager.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "net/StoreRecords.h"

void WebRoleInfo::Init(NetDataMgr& store, const Proto::DB::AccountInfo& account) {
  auto& role = *store.RoleBaseInfo;
  Uin = std::to_string(account.uin());
  RoleId = account.role_id();
  ProfileName = account.uname();
  JobId = 1001;
  PlayerLv = role.level();

  RoleJobManager::GetAttrLayer4AllJobReq();  // for the next time
  // The references point into this record, so the loop writes straight to Atk, Atk1002 and so on.
  struct Job {
    int32 id;
    int32 &attack, &defence, &hp;
    Equips& equips;
    std::vector<int32>& fashions;
  } jobs[] = {{1001, Atk, Def, HP, EquipMap, FashionIdLst},
              {1002, Atk1002, Def1002, HP1002, EquipMap1002, FashionIdLst1002},
              {1003, Atk1003, Def1003, HP1003, EquipMap1003, FashionIdLst1003},
              {1004, Atk1004, Def1004, HP1004, EquipMap1004, FashionIdLst1004}};
  for (auto& job : jobs) {
    // Without layers for a job its three figures stay as they were, which is 0 in a new record.
    if (auto layers = store.GetAttrInfoByJob(job.id)) {
      const auto sum = BaseSumLayer(*layers);
      job.attack = sum.attack();
      job.defence = sum.defense();
      job.hp = sum.hp();
    }
    job.equips.clear();
    // The key is the id of the table row, so two worn pieces of the same row give one entry. Its
    // list stays empty.
    for (auto& [id, piece] : store.EquipsOnBody())
      if (piece->eData && piece->eData->require_role() == job.id) job.equips[piece->eData->id()] = {};
    job.fashions.clear();
    for (auto& [id, piece] : store.FashionsOnBody)
      if (piece->eData && piece->eData->require_role() == job.id) job.fashions.push_back(piece->eData->id());
  }

  StoryProgress = store.InstLastNormalId;
  EndlessProgress = role.endless_cloister_level();
  // Turns the id of a bag item into that of its table row; 0 if the item or its row is missing.
  auto badge = [&](int32 id) {
    auto piece = store.GetRoleBagItemVoById(static_cast<uint64>(id), BagShowType::BagShowType_Item);
    return piece && piece->eData ? piece->eData->id() : 0;
  };
  Badge1st = badge(role.badge_first());
  Badge2nd = badge(role.badge_second());
  AchievementIdLst.clear();
  PrizeCountMap = store.GetRoleBagItemCount(Proto::Com::IT_QuickPrize);
}
