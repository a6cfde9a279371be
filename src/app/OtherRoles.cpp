#include "app/OtherRoles.h"

#include "com/com_item.pb.h"
#include "com/com_role.pb.h"

namespace AppGlobal {

Shared<Proto::Com::RoleAttrInfo> GetOtherRoleAttrInfo(const Proto::CS::OtherRoleInfoRes& role,
                                                      std::vector<Shared<Proto::Com::EntryAttr>>& entries,
                                                      DependEntries& dependEntries,
                                                      std::vector<Shared<Proto::Com::EntryAttr>>* allEntries) {
  NOT_BUILT;
}

void GetEntryInSoulCore(const std::vector<Shared<SoulCoreInfo>>& soulCores,
                        const std::vector<Shared<SoulCoreLinkInfo>>& links, DependEntries& dependEntries) {
  NOT_BUILT;
}

Shared<Proto::Com::RoleAttrInfo> GetPVPRoleAttrInfo(int32 job, int32 skillType, int32 level, int32 exLevel,
                                                    const std::vector<Shared<Proto::Com::EquipInfo>>& pieces,
                                                    std::vector<Shared<Proto::Com::EntryAttr>>& entries) {
  NOT_BUILT;
}

DependEntries GetPVPRoleSoulcoreEntry(const std::vector<Shared<SoulCoreLinkInfo>>& placements,
                                      const std::vector<Shared<SoulCoreInfo>>& cores, int32 level, int32 skillLevel) {
  NOT_BUILT;
}

}  // namespace AppGlobal
