#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Types.h"

// How pieces of equipment differ from each other.
namespace local {

int32 Roll(int32 from, int32 until);  // both included

std::vector<int32> EntriesOf(int32 pool);
Proto::Com::EntryAttr RollAffix(int32 entry);  // its value lies between the table's least and greatest
void RollAffixes(Proto::Com::EquipInfo& piece, const Data::Equip& row);
void RollRunePlaces(Proto::Com::EquipInfo& piece, const Data::Equip& row);

}  // namespace local
