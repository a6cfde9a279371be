/*
 * Looks up fashions, portraits, head frames and titles in their tables. Single rows are found by
 * their keys, while lists are either filtered copies or references to a whole table. A fashion can
 * also be reached from an item, by the item's effect or by the price that unlocks the fashion.
 */
#include "com/com_item.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_fashion_entry.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_fashion_source.pb.h"
#include "data/data_fashion_type.pb.h"
#include "data/data_headframes.pb.h"
#include "data/data_headshot.pb.h"
#include "data/data_item.pb.h"
#include "data/data_role_title.pb.h"
#include "data/data_title.pb.h"

// ---- Fashions

Ptr<Data::FashionInfo> DataManager::GetFashionDataById(int32 id) {
  return _fashionInfoList.First<&Data::FashionInfo::fashion_id>(id);
}
Ptr<Data::FashionType> DataManager::GetFashionTypeByType(int32 type) {
  return _fashionTypeList.First<&Data::FashionType::fashion_type>(type);
}
Ptr<Data::FashionEntry> DataManager::GetFashionEntryByIdLevel(int32 fashionId, int32 fashionLevel) {
  using Row = Data::FashionEntry;
  return _fashionEntryList.First<&Row::fashion_id, &Row::fashion_level>(fashionId, fashionLevel);
}
Ptr<Data::FashionSource> DataManager::GetFashionSource(int32 fashionEquipId) {
  return _fashionSourceList.First<&Data::FashionSource::id>(fashionEquipId);
}

Rows<Data::FashionInfo> DataManager::GetFashionListByFashionType(Proto::Com::FashionType type) {
  // Type 0 means no filter and gives the whole table.
  return type == 0 ? _fashionInfoList() : _fashionInfoList.All<&Data::FashionInfo::fashion_type>(type);
}
Rows<Data::FashionType> DataManager::GetFashionTypeByJob(int32 job) {
  Rows<Data::FashionType> types;
  // Rows of job 0 are shared between jobs but need status 0; a job's own rows are taken whatever
  // their status.
  for (auto row : _fashionTypeList())
    if ((row->job() == 0 && row->status() == 0) || row->job() == job) types.push_back(row);
  return types;
}
Ptr<Data::FashionInfo> DataManager::GetFashionDataByItem(Ptr<Data::Item> item) {
  // For a fashion item, effect_value is the fashion's id.
  if (item->type() == Proto::Com::IT_Fashion) return GetFashionDataById(item->effect_value());
  // A fragment is matched from the other side, by the first field of the price: a fashion that
  // unlocks for "5001,20" belongs to item 5001. The first match in table order wins.
  if (item->type() == Proto::Com::IT_FashionFragment)
    for (auto row : _fashionInfoList())
      if (Ex::ParseInt(Split(row->unlock_price(), ',')[0]) == item->id()) return row;
  return nullptr;
}
std::vector<int32> DataManager::GetFashionSuitIds() { return {}; }

// ---- Portraits and titles

Ptr<Data::Headshot> DataManager::GetHeadshot(int32 id) { return _headshotData.First<&Data::Headshot::headshot_id>(id); }
Ptr<Data::Headframes> DataManager::GetHeadframes(int32 id) {
  return _headframesData.First<&Data::Headframes::headframes_id>(id);
}
Ptr<Data::Title> DataManager::GetTitle(int32 id) { return _titleData.First<&Data::Title::title_id>(id); }
const Rows<Data::Headshot>& DataManager::HeadshotList() { return _headshotData(); }
const Rows<Data::Headframes>& DataManager::HeadframesList() { return _headframesData(); }
const Rows<Data::Title>& DataManager::TitleList() { return _titleData(); }
std::string DataManager::GetRoleTitleById(int32 titleId) {
  auto row = _roleTitleList.First<&Data::RoleTitle::id>(titleId);
  // An unknown title gives an empty text, so callers needn't test for a row.
  return row ? row->title_res() : "";
}
