/*
 * Turns job ids into the names of prefabs, sprites and settings, and asks the server for the
 * attributes of the known jobs. The functions keep no state; most of them rely on job ids starting
 * at 1001, so that subtracting 1000 gives the short number used in names.
 */
#include "features/forge/RoleJobManager.h"

#include "data/DataManager.h"
#include "data/data_job_change.pb.h"
#include "net/send/Roles.h"

std::string RoleJobManager::GetAnimCtrPrefabName(int32 jobId, const std::string& groupName, int32 skillType) {
  const int32 job = DataManager::Instance()->GetJobChangeByIDJOB(jobId, skillType)->other_job_id();
  // The short number has two digits at most: 1003 gives "role03", 1012 gives "role12", and 1098 is
  // the last id that gets a name.
  if (job > 1098) return "";
  const std::string number = std::to_string(job - 1000);
  return (number.size() < 2 ? "role0" : "role") + number + "_" + groupName + "_pf";
}

std::array<std::string, 3> RoleJobManager::GetNormalSprite(int32 jobId) {
  const std::string weapon = "Btn_weapon_";
  switch (jobId) {
    case 1003: return {weapon + "TaiDao_1", weapon + "TaiDao_2", weapon + "DaDao"};
    case 1004: return {weapon + "WuShiDao_1", weapon + "WuShiDao_2", weapon + "YeTaiDao"};
    case 1005: return {weapon + "DaJian_1", weapon + "DaJian_2", weapon + "CiJian"};
    case 1006: return {weapon + "YLN_SanDanQiang_1", weapon + "YLN_SanDanQiang_2", weapon + "YLN_SanDanQiang_3"};
    case 1007: return {weapon + "YLN_JuJiQiang_1", weapon + "YLN_JuJiQiang_2", weapon + "YLN_JuJiQiang_3"};
    case 1008: return {weapon + "YLN_HuoJianTong_1", weapon + "YLN_HuoJianTong_2", weapon + "YLN_HuoJianTong_3"};
    // Jobs without such a button get three empty strings, not an empty array.
    default: return {};
  }
}

std::optional<std::string> RoleJobManager::GetDefaultModelPrefab(RoleTypeIdEnum roleType) {
  const std::string folder = "Prefab/character/role/";
  switch (roleType) {
    case RoleTypeIdEnum::Id_1001: return folder + "role_create_models/$role1001/role01_default";
    case RoleTypeIdEnum::Id_1002: return folder + "role_create_models/$role1002/default";
    case RoleTypeIdEnum::Id_1003: return folder + "role03_ch_avatar/$a003/role03_pf";
    default: return {};
  }
}

std::string RoleJobManager::GetGender(RoleTypeIdEnum roleType) {
  const int32 job = static_cast<int32>(roleType);
  // Ids below 1001 have no short number and get the bare word; 1003 gives "3".
  return job < 1001 ? "Gender" : std::to_string(job - 1000);
}

void RoleJobManager::GetAttrLayer4AllJobReq() {
  // Max itself is excluded. Ids without initial data are skipped, so gaps in the table cause no
  // request.
  for (int32 job = 1001; job < static_cast<int32>(RoleTypeIdEnum::Max); job++)
    if (DataManager::Instance()->GetRoleInitDataByJobId(job)) CClientSendMessage::GetAttrLayerByJobReq(job);
}
