#pragma once
#include "Forward.h"
#include "battle/entries/EntryMap.h"

// What the pieces of equipment bring: attributes, entries, and how far they have been forged.
namespace Ex {

// Without a row it is looked up. Adds base and additional stats and what strengthening gives.
void AddAttrLayer(const Proto::Com::EquipInfo& piece, Proto::Com::RoleAttrLayer& layer, int32 job,
                  Ptr<Data::Equip> row);

// Into the given map and into the role's own map for that origin.
void AddEntry(const Proto::Com::EquipInfo& piece, EntryMap& entries);
void addEntryFromInfo(const Proto::Com::EntryAttrInfo& info, EntryType type, EntryMap& entries);

void AddEntryOfFashion(const Proto::Com::FashionNetInfo& fashion, EntryMap& entries);

void AddEntryToDic(const Proto::Com::EntryAttr& entry, EntryMap& entries);         // merges equal ids
void AddEntryToDicComBine(const Proto::Com::EntryAttr& entry, EntryMap& entries);  // merges equal kinds
bool IsEntryTypeSame(Ptr<Data::Entry> a, Ptr<Data::Entry> b);

// Master forging takes base stat, pre and post entries from their least to their greatest value in a fixed number of
// steps. Steps done and steps left; none without a piece or its stats. Without a row it is looked up.
int32 GetEntryMasterTime(const Proto::Com::EntryAttr& entry);
int32 GetMasterTimesEntry(const Proto::Com::EntryAttr& entry);
int32 GetMasterTime_BaseAttr(Ptr<const Proto::Com::EquipInfo> piece, int32 job, Ptr<Data::Equip> row);
int32 GetMasterTimesBaseAttr(Ptr<const Proto::Com::EquipInfo> piece, int32 job, Ptr<Data::Equip> row);
// What one step adds, and what the value comes to with the last.
struct MasterStep {
  float adds = 0;
  int32 max = 0;
};
MasterStep GetMasterEntryNum(const Proto::Com::EntryAttr& entry);
MasterStep GetMasterEntryNum(Ptr<const Proto::Com::EquipInfo> piece, int32 job, Ptr<Data::Equip> row);
int32 GetEquipMasterTimes(Ptr<const Proto::Com::EquipInfo> piece, int32 job, Ptr<Data::Equip> row);
int32 GetEquipNeedTimesToMaster(Ptr<const Proto::Com::EquipInfo> piece, int32 job, Ptr<Data::Equip> row);
// How many of these values are at their greatest, and how many there are.
int32 GetEquipMaxVauelEntry(Ptr<const Proto::Com::EquipInfo> piece, int32 job, Ptr<Data::Equip> row);
int32 GetEquipMasterForgeAllEntry(Ptr<const Proto::Com::EquipInfo> piece);

}  // namespace Ex
