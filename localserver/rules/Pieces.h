#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Types.h"

// How pieces of equipment differ from each other.
namespace local {

int32 Roll(int32 from, int32 until);  // both included

// The least and the greatest value that something can have.
struct Range {
  int32 least = 0, most = 0;
};
Range RangeOf(int32 entry);
Range RangeOf(const Data::Equip& row, const Proto::Com::EquipInfo& piece);  // of its base stat
void SetBaseStat(Proto::Com::EquipInfo& piece, const Data::Equip& row);
// Of this world and extra level from now on: its base stat grows with them.
void SetLevel(Proto::Com::EquipInfo& piece, const Data::Equip& row, int32 world, int32 topLevel);

std::vector<int32> EntriesOf(int32 pool);
Proto::Com::EntryAttr RollAffix(int32 entry);
void RollAffixes(Proto::Com::EquipInfo& piece, const Data::Equip& row);
const Data::StrengConsum* StrengthOf(const Data::Equip& row, int32 level);  // null: it can't be made so strong
void SettleAffixes(Proto::Com::EquipInfo& piece, const Data::Equip& row);   // another one for each that is gone
void CheckPerfection(Proto::Com::EquipInfo& piece);  // one with nothing left to gain is a masterpiece
void RollRunePlaces(Proto::Com::EquipInfo& piece, const Data::Equip& row);

}  // namespace local
