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

}  // namespace AppGlobal
