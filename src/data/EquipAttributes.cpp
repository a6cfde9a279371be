#include "data/DataManager.h"

Shared<Proto::Com::EquipAttr> DataManager::GenerateEquipAttr(int32 type, int32 value, int32 random) { NOT_BUILT; }
Shared<Proto::Com::EquipAttr> DataManager::GenerateEquipAttr(Proto::CS::EquipWashType& drawn, const std::string& types,
                                                             int32 value, int32 random) {
  NOT_BUILT;
}
Proto::CS::EquipWashType DataManager::RandomAttributeType(const std::string& types) { NOT_BUILT; }
Proto::CS::EquipWashType DataManager::GetEquipWashTypeByEntyid(int32 entryId) { NOT_BUILT; }
Ptr<Data::EntryDropWeight> DataManager::GetEntryDropWeightById(int32 id) { NOT_BUILT; }
Shared<Proto::Com::EntryAttr> DataManager::GenerateEntryAttrInfo(int32 entryId) { NOT_BUILT; }
Shared<Proto::Com::EntryAttr> DataManager::GenerateEntryAttrInfo(int32 entryId, int32 level, int32 strengthLevel) {
  NOT_BUILT;
}
std::vector<int32> DataManager::GetEntryIdByweightId(int32 weightId) { NOT_BUILT; }
int32 DataManager::RandomOneId(const std::vector<std::string>& entries, char separator,
                               const std::vector<int32>& except, int32 seed) {
  NOT_BUILT;
}
int32 DataManager::RandomEntryId(int32 weightId, const std::vector<int32>& except, int32 seed) { NOT_BUILT; }
int32 DataManager::RandomEntryId(const std::string& weightIds, const std::vector<int32>& except) { NOT_BUILT; }
void DataManager::SetLimitEquipAttrInfo(const Rows<Data::Equip>& equips,
                                        const Map<int32, Shared<SoulCoreLinkInfoLimit>>& soulCores,
                                        Proto::Com::RoleAttrLayer& equipLayer, Proto::Com::RoleAttrLayer& baseLayer) {
  NOT_BUILT;
}
void DataManager::GetNormalEntry(Ptr<Data::Equip> equip, std::vector<Shared<Proto::Com::EntryAttr>>& entries,
                                 const Map<int32, Shared<SoulCoreLinkInfoLimit>>& soulCores,
                                 Proto::Com::RoleAttrLayer& equipLayer) {
  NOT_BUILT;
}
