#include "data/DataManager.h"

Ptr<Data::FashionInfo> DataManager::GetFashionDataById(int32 id) { NOT_BUILT; }
Ptr<Data::FashionType> DataManager::GetFashionTypeByType(int32 type) { NOT_BUILT; }
Ptr<Data::FashionEntry> DataManager::GetFashionEntryByIdLevel(int32 fashionId, int32 fashionLevel) { NOT_BUILT; }
Ptr<Data::FashionSource> DataManager::GetFashionSource(int32 fashionEquipId) { NOT_BUILT; }
Ptr<Data::Headshot> DataManager::GetHeadshot(int32 id) { NOT_BUILT; }
Ptr<Data::Headframes> DataManager::GetHeadframes(int32 id) { NOT_BUILT; }
Ptr<Data::Title> DataManager::GetTitle(int32 id) { NOT_BUILT; }
const Rows<Data::Headshot>& DataManager::HeadshotList() { NOT_BUILT; }
const Rows<Data::Headframes>& DataManager::HeadframesList() { NOT_BUILT; }
const Rows<Data::Title>& DataManager::TitleList() { NOT_BUILT; }
std::string DataManager::GetRoleTitleById(int32 titleId) { NOT_BUILT; }
Rows<Data::FashionInfo> DataManager::GetFashionListByFashionType(Proto::Com::FashionType type) { NOT_BUILT; }
Rows<Data::FashionInfo> DataManager::GetFashionListByFashionType(Ptr<Data::FashionType> type) { NOT_BUILT; }
Rows<Data::FashionType> DataManager::GetFashionTypeByJob(int32 job) { NOT_BUILT; }
Ptr<Data::FashionInfo> DataManager::GetFashionDataByItem(Ptr<Data::Item> item) { NOT_BUILT; }
std::vector<int32> DataManager::GetFashionSuitIds() { NOT_BUILT; }
