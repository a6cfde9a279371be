#pragma once
#include <array>
#include <optional>
#include <string>

#include "data/TableEnums.h"

// The jobs of the role.
class RoleJobManager {
 public:
  // "role03_all_pf"; empty for a job without one.
  static std::string GetAnimCtrPrefabName(int32 jobId, const std::string& groupName, int32 skillType);

  // Its combat panel can be played by keys.
  static bool EnableKeyMap(int32 jobId) { return jobId > 1000; }

  // Pictures of the button that changes the stance: its face, its gauge, and what lies above both.
  static std::array<std::string, 3> GetNormalSprite(int32 jobId);

  // The setting that names the model on which a job's skills are shown.
  static GlobalType GetGlobalType(int32 jobId) {
    return static_cast<GlobalType>(jobId >= 1002 && jobId <= 1004 ? jobId * 100 : 100100);
  }
  static GlobalType GetGlobalType(RoleTypeIdEnum jobId) {
    const int32 job = static_cast<int32>(jobId);
    return static_cast<GlobalType>(job >= 1001 && job <= 1008 ? job * 100 : 100100);
  }

  static std::optional<std::string> GetDefaultModelPrefab(RoleTypeIdEnum roleType);  // for archives
  static std::string GetHeadsSpriteName(RoleTypeIdEnum) { return "Pic_Touxiang"; }
  static std::string GetGender(RoleTypeIdEnum roleType);  // "1" for the first job
  static void GetAttrLayer4AllJobReq();                   // asks for the attributes of every job
};
