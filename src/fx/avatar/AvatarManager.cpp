/*
 * Works out a model path for each place of a hero's outfit. GetAvatarDatas starts from empty paths
 * and lets the sources fill them by rank: fashions, then equipment, then the job's defaults. The
 * order matters, since WearBelow fills just what is still unset. Whose hero it is decides where
 * the pieces come from: the player's own store, the member list of one battle state, or the info
 * that came with another role.
 */
#include "fx/avatar/AvatarManager.h"

#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_space.pb.h"
#include "data/DataManager.h"
#include "data/data_equip.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_role_init.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"

using namespace Proto::Com;
using Paths = AvatarManager::Paths;

namespace {

enum EquipType { Equipment = 1, Fashion = 4 };

// All five places get a key here: WearBelow reads with at(), and Wear drops a place that isn't in
// the map. A job of 0 is logged, but the paths are still made.
Paths Empty(int32 job) {
  if (job == 0) Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "An avatar has no job");
  return {{EWP_Clothes, ""}, {EWP_Weapon, ""}, {EWP_Head, ""}, {EWP_Necklace, ""}, {EWP_Foot, ""}};
}

bool IsUnset(const std::string& path) { return path.size() <= 4; }

// Overwrites what is there, so of two fashions for one place the later one stays.
void Wear(Paths& paths, int32 wearPos, const std::string& fashion) {
  if (auto* path = paths.Find(static_cast<EquipWearPos>(wearPos))) *path = fashion;
}

// Equipment shows only where no fashion covers it.
void WearBelow(Paths& paths, int32 wearPos, const std::string& equipment) {
  if (wearPos != EWP_Clothes && wearPos != EWP_Weapon) return;
  auto& path = paths.at(static_cast<EquipWearPos>(wearPos));
  // The first piece to fill a place keeps it. An empty path leaves the place unset, so the next
  // source gets its turn.
  if (IsUnset(path)) path = equipment;
}

void DressSelf(Paths& paths, int32 job) {
  auto store = Store();
  auto data = DataManager::Instance();
  auto model = [&](const RoleBagItemVo& piece) {
    return data->GetEquipAvatarPath(piece.eData->id(), job, store->RoleImprintType);
  };
  // With show_equip off the fashions are left out, and the equipment shows in their place.
  if (store->RoleBaseInfo->show_equip())
    for (auto& [id, piece] : store->FashionsOnBodyByJob()) Wear(paths, piece->eData->wear_pos(), model(*piece));
  for (auto& [id, piece] : store->EquipsOnBodyByJob()) WearBelow(paths, piece->eData->wear_pos(), model(*piece));
}

void DressGodChallenger(Paths& paths, int32 job, uint64 roleId) {
  auto data = DataManager::Instance();
  auto model = [&](int32 item) { return data->GetEquipAvatarPath(item, job, ImprintNone); };
  for (auto& member : Store()->COGBattleTrap->members()) {
    // If no member has this role, the paths stay unset and the caller's defaults fill in.
    if (member.role_id() != roleId) continue;
    for (auto& piece : member.fashion_infos()) Wear(paths, piece.bag_pos(), model(piece.data_id()));
    for (auto& piece : member.equip_infos()) WearBelow(paths, piece.bag_pos(), model(piece.data_id()));
    return;
  }
}

void DressOther(Paths& paths, int32 job, const Proto::CS::SpaceRoleInfo& role) {
  auto data = DataManager::Instance();
  // The ids come mixed, so the list is walked once for each type, and the fashions are through
  // before any equipment. Ids without a row are skipped.
  auto each = [&](EquipType type, auto wear) {
    for (int32 id : role.equip())
      if (auto row = data->GetEquipInfo(id); row && row->type() == type)
        wear(paths, row->wear_pos(), data->GetEquipAvatarPath(row->id(), job, ImprintNone));
  };
  if (role.show_equip()) each(Fashion, Wear);
  each(Equipment, WearBelow);
}

}  // namespace

Paths AvatarManager::GetAvatarDatas(Handle<EntityPlayerMain> player, int32 jobid, bool /*isInScene*/,
                                    int32 jobSkillType) {
  Paths paths = Empty(jobid);
  if (player->IsSelfEntity())
    DressSelf(paths, jobid);
  else if (GameAppStateManager::IsIn(GameAppState::BattleCOG))
    DressGodChallenger(paths, jobid, player->MySpaceRoleInfo->role_id());
  else
    DressOther(paths, jobid, *player->MySpaceRoleInfo);

  if (auto row = DataManager::Instance()->GetRoleInitByRoleJob(jobid, jobSkillType)) {
    WearBelow(paths, EWP_Clothes, row->default_clothes());
    WearBelow(paths, EWP_Weapon, row->default_weapon());
  }
  return paths;
}

Paths AvatarManager::GetLoginAvatarDatas(int32 jobid, int32 jobSkillType) {
  Paths paths = Empty(jobid);
  // Just the clothes get a path here; the other four places stay empty.
  paths[EWP_Clothes] = DataManager::Instance()->GetJobChangeByIDJOB(jobid, jobSkillType)->role_res();
  return paths;
}
