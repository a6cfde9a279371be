#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Map.h"
#include "lang/Pointers.h"

struct EntryItem;
struct SoulCoreInfo;
struct SoulCoreLinkInfo;

// Other players' roles, put together from what the server sends of them.
namespace AppGlobal {

using DependEntries = Map<int32, Map<int32, std::vector<Shared<EntryItem>>>>;  // by skill link, then position
inline constexpr int32 kYokeLink = 10086;  // stands for a link there: affixes of yokes, by yoke

// Its attributes and affixes; those that go with a linked skill stand apart. All of them also go into the last list.
Shared<Proto::Com::RoleAttrInfo> GetOtherRoleAttrInfo(const Proto::CS::OtherRoleInfoRes& role,
                                                      std::vector<Shared<Proto::Com::EntryAttr>>& entries,
                                                      DependEntries& dependEntries,
                                                      std::vector<Shared<Proto::Com::EntryAttr>>* allEntries = nullptr);

// The same for duels, where all are alike: only the job's own attributes, weapon elements, and cores of one level. The
// core records are brought to that level.
Shared<Proto::Com::RoleAttrInfo> GetPVPRoleAttrInfo(int32 job, int32 skillType, int32 level, int32 exLevel,
                                                    const std::vector<Shared<Proto::Com::EquipInfo>>& pieces,
                                                    std::vector<Shared<Proto::Com::EntryAttr>>& entries);
DependEntries GetPVPRoleSoulcoreEntry(const std::vector<Shared<SoulCoreLinkInfo>>& placements,
                                      const std::vector<Shared<SoulCoreInfo>>& cores);
inline constexpr int32 kFairLevel = 30;  // of everybody in duels with equal attributes
// Attributes of a whole role, with the affixes of its equipment and its soul cores.
Shared<Proto::Com::RoleAttrInfo> GetFairRoleAttrInfo(const Proto::CS::OtherRoleInfoRes& role,
                                                     std::vector<Shared<Proto::Com::EntryAttr>>& entries,
                                                     DependEntries& dependEntries);

// Affixes that soul cores bring to the skill links in which they stand.
void GetEntryInSoulCore(const std::vector<Shared<SoulCoreInfo>>& soulCores,
                        const std::vector<Shared<SoulCoreLinkInfo>>& links, DependEntries& dependEntries);

// Whether every figure of a yoke is among these cores, and the highest tier for whose star all present ones have risen.
std::pair<bool, Ptr<Data::Yoke>> checkYokeActivedState(int32 yokeId, const std::vector<Shared<SoulCoreInfo>>& cores);

}  // namespace AppGlobal
