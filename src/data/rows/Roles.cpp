/*
 * Reads a role's effect and sound ids from comma-separated texts, each parsed once by Numbers.
 */
#include "data/rows/Roles.h"

#include "data/data_role_resource.pb.h"
#include "data/rows/Texts.h"

const std::vector<int32>& EffectIdArr(const Data::RoleResource& row) { return Numbers(row.effect_ids(), ','); }
const std::vector<int32>& SoundIdArr(const Data::RoleResource& row) { return Numbers(row.sound_ids(), ','); }
