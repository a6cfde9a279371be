/*
 * Looks up items, equipment, suits, gems and the costs of improving equipment, and turns qualities
 * and wear positions into text. An equipment id can have a row for each difficulty and job, so its
 * lookups filter by both, with role 0 open to any job. The overloads with fewer arguments fill in
 * the player's values from Store() or settle on the difficulty of the first row found. Fight
 * levels and quality names are built on first use and kept in members. Missing rows mostly become
 * null or a neutral value such as 0, 1 or an empty text.
 */
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_bag.pb.h"
#include "data/data_bag_sort.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_equip_arrow.pb.h"
#include "data/data_equip_recommend.pb.h"
#include "data/data_equip_resource.pb.h"
#include "data/data_equip_score.pb.h"
#include "data/data_gem_stone.pb.h"
#include "data/data_inlaid_pos.pb.h"
#include "data/data_item.pb.h"
#include "data/data_item_part.pb.h"
#include "data/data_item_proportion.pb.h"
#include "data/data_materialCfg.pb.h"
#include "data/data_recommend.pb.h"
#include "data/data_refresh.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_streng_consum.pb.h"
#include "data/data_suit.pb.h"
#include "net/NetDataMgr.h"

// ---- Items

Ptr<Data::Item> DataManager::GetItemInfo(int32 itemId) { return _itemList.First<&Data::Item::id>(itemId); }
Ptr<Data::Item> DataManager::GetItemInfoByEffValue(int32 effectValue) {
  return _itemList.First<&Data::Item::effect_value>(effectValue);
}
std::string DataManager::GetItemName(int32 itemId) {
  auto row = GetItemInfo(itemId);
  // An item without a row shows its id as text, so the name is not empty and the missing item can
  // be identified.
  return row ? GetLanguageText(row->name()) : std::to_string(itemId);
}
Ptr<Data::BagSort> DataManager::GetBagSort(int32 sortId) { return _bagSortList.First<&Data::BagSort::id>(sortId); }
const Rows<Data::BagSort>& DataManager::GetBagSortList() { return _bagSortList(); }
int32 DataManager::GetBagCount(int32 bagId) {
  auto row = _bagData.First<&Data::Bag::id>(bagId);
  return row ? row->count() : 0;
}
Ptr<Data::ItemPart> DataManager::GetItemPartByPartNum(int32 part) {
  return _itemPartList.First<&Data::ItemPart::partnum>(part);
}
Ptr<Data::ItemPart> DataManager::GetLastItemPart() {
  const Rows<Data::ItemPart>& rows = _itemPartList();
  // This is the last row in table order, not the one with the highest part number. The check is
  // needed because back() on an empty list is undefined.
  return rows.empty() ? nullptr : rows.back();
}
Ptr<Data::MaterialCfg> DataManager::GetMaterial(const std::string& name) {
  return _materialDatas.First<&Data::MaterialCfg::name>(name);
}
Ptr<Data::MaterialCfg> DataManager::GetMaterial(int32 id) { return _materialDatas.First<&Data::MaterialCfg::id>(id); }

float DataManager::GetProportionByItemId(int32 itemId) {
  auto row = _itemProportionList.First<&Data::ItemProportion::id>(itemId);
  // The mode indexes the array of four below, so it has to be within 0 to 3. Outside that range,
  // or without a row, the factor 1 leaves amounts unchanged.
  if (!row || dataDifficultyMode < 0 || dataDifficultyMode > 3) return 1;
  const int32 proportions[] = {row->ord_proportion(), row->dif_proportion(), row->nig_proportion(),
                               row->aby_proportion()};
  // The table holds per cent: 150 becomes 1.5. The cast comes before the division, which would
  // otherwise cut 150 / 100 down to 1.
  return static_cast<float>(proportions[dataDifficultyMode]) / 100;
}

Ptr<Data::Recommend> DataManager::GetRecommendByItemId(int32 id) {
  const std::string wanted = std::to_string(id);
  Ptr<Data::Recommend> last;
  // The search does not stop at a hit, so the last matching row in the table wins. Whole list
  // entries are compared, so item 12 is not found in "112,120".
  for (auto row : _recommendList())
    for (auto& item : Split(row->item_id(), ','))
      if (item == wanted) last = row;
  return last;
}

// ---- Equipment. An id can have a row for each difficulty and job.

void DataManager::putEquipInDictionary() { GetEquipInfoById(0, 0); }  // makes the index before anybody waits for it

Ptr<Data::Equip> DataManager::GetEquipInfo(int32 equipId, int32 jobId, int32 difficultyId) {
  Ptr<Data::Equip> found;
  // Returning false ends the search, so the first row that suits the job is taken. A general row
  // with role 0 wins over a row for the job itself if it stands earlier in the table.
  auto take = [&](Ptr<Data::Equip> row) {
    if (row->require_role() == 0 || row->require_role() == jobId) found = row;
    return !found;
  };
  _equipList.Find<&Data::Equip::id, &Data::Equip::difficulty_id>(take, equipId, difficultyId);
  return found;
}
Ptr<Data::Equip> DataManager::GetEquipInfo(int32 equipId) {
  auto store = Store();
  return GetEquipInfo(equipId, store->RoleJobId(), store->DifficultyMode());
}
Ptr<Data::Equip> DataManager::GetEquipInfoById(int32 equipId, int32 difficultyId) {
  // Job is not considered, so for an id with rows for several jobs this may be the row of another
  // one. Use GetEquipInfo when the job matters.
  return _equipList.First<&Data::Equip::id, &Data::Equip::difficulty_id>(equipId, difficultyId);
}
Ptr<Data::EquipResource> DataManager::GetEquipResource(int32 itemId) {
  return _equipResourceList.First<&Data::EquipResource::id>(itemId);
}
std::string DataManager::GetEquipAvatarPath(int32 itemId, int32 jobId, Proto::Com::ImprintType /*imprint*/) {
  const auto job = static_cast<RoleTypeIdEnum>(jobId);
  // Only jobs from Id_1001 up to but not including Max have a path; the test keeps other numbers
  // from being put into a file name.
  if (job < RoleTypeIdEnum::Id_1001 || job >= RoleTypeIdEnum::Max) return "";
  auto row = GetEquipResource(itemId);
  // The one column serves all jobs as a pattern, in spite of the number in its name: "{0}" is
  // replaced by the job id.
  return row ? Replace(row->avatar_res_1001(), "{0}", std::to_string(jobId)) : "";  // each hero has a form of his own
}
Ptr<Data::EquipRecommend> DataManager::GetEquipRecommendByOrder(int32 roleId, int32 job, int32 order) {
  using Row = Data::EquipRecommend;
  return _equipRecommendList.First<&Row::id, &Row::job, &Row::order>(roleId, job, order);
}

Ptr<Data::EquipArrow> DataManager::GetEquipArrow(int32 quality, int32 level, int32 extraLevel, int32 wornFight,
                                                 int32 newFight) {
  constexpr int32 kNothingWorn = 99998;
  // Worn 200 and new 250 give 25, worn 200 and new 150 give -25. The casts keep the fraction that
  // integer division would lose, and the test for 0 avoids dividing by it. With nothing worn, the
  // large constant reaches only rows with no upper limit or a limit above it.
  const int32 gain =  // per cent
      wornFight ? ToInt(static_cast<float>(newFight - wornFight) / static_cast<float>(wornFight) * 100) : kNothingWorn;
  // A score_max of 0 switches the gain test off, score_min included. Otherwise the upper limit is
  // left out, so rows for 0 to 10 and 10 to 20 do not both claim 10. Both level ranges include
  // their ends. The first fitting row wins, so table order matters.
  for (auto row : _equipArrowList())
    if ((row->score_max() == 0 || (row->score_min() <= gain && gain < row->score_max())) && row->quality() == quality &&
        row->level_min() <= level && level <= row->level_max() && row->exlevel_min() <= extraLevel &&
        extraLevel <= row->exlevel_max())
      return row;
  Console::Error("No row of equipment arrows fits");
  return nullptr;
}

int32 DataManager::GetFightLevelByEquipQuality(int32 quality) {
  // The pairs are built on the first call and kept in the member, so later calls skip RatingPairs.
  if (!EquipQuality_FightLevel) EquipQuality_FightLevel = RatingPairs(SystemRatingType::EQUIP_QUALITY);
  return EquipQuality_FightLevel->Or(quality);
}
int32 DataManager::GetFightLevelByEquipLevel(int32 level) {
  if (!EquipLevel_FightLevel) EquipLevel_FightLevel = RatingPairs(SystemRatingType::EQUIP_LEVEL);
  return EquipLevel_FightLevel->Or(level);
}
float DataManager::GetEquipLevelScore(int32 level) {
  auto row = _equipScoreList.First<&Data::EquipScore::equip_level>(level);
  // Scores are stored in hundredths, so 250 gives 2.5. A level without a row gets the neutral
  // factor 1.
  return row ? static_cast<float>(row->score()) / 100 : 1;
}

// ---- Suits

int32 DataManager::GetSuitIDByID(int32 id, int32 jobId, int32 difficultyId) {
  auto equip = GetEquipInfo(id, jobId, difficultyId);
  // 0 stands both for equipment without a row and for a row whose suit id is 0.
  return equip ? equip->suit_id() : 0;
}

namespace {

// Edits the list in place and keeps the pieces for this job together with those open to all,
// marked by role 0.
void KeepForJob(Rows<Data::Equip>& equips, int32 job) {
  std::erase_if(equips, [&](auto row) { return row->require_role() != 0 && row->require_role() != job; });
}

}  // namespace

Rows<Data::Equip> DataManager::GetAllEquipListBySuitID(int32 suitId, int32 roleJob, int32 difficultyId) {
  // A difficulty of -1 means that the caller does not care, and the other overload then picks one.
  if (difficultyId == -1) return GetAllEquipListBySuitID(suitId, roleJob);
  auto pieces = _equipList.All<&Data::Equip::suit_id, &Data::Equip::difficulty_id>(suitId, difficultyId);
  KeepForJob(pieces, roleJob);
  return pieces;
}
Rows<Data::Equip> DataManager::GetAllEquipListBySuitID(int32 suitId, int32 roleJob) {
  auto pieces = _equipList.All<&Data::Equip::suit_id>(suitId);
  // The job filter must run before the difficulty is chosen. Otherwise the first piece could
  // belong to another job, and its difficulty might not occur among the pieces this job can wear.
  KeepForJob(pieces, roleJob);
  if (pieces.empty()) return pieces;
  // Copied into a local variable because erase_if moves elements, which could change what
  // pieces[0] refers to during the pass. The result then holds pieces of one difficulty only.
  const int32 difficulty = pieces[0]->difficulty_id();
  std::erase_if(pieces, [&](auto row) { return row->difficulty_id() != difficulty; });
  return pieces;
}
std::vector<int32> DataManager::GetAllEquipPosListBySuitID(int32 suitId, int32 roleJob, int32 difficultyId) {
  // Here -1 has no special meaning and is looked up like any other difficulty. Pieces that share a
  // wear position each add an entry, so positions can repeat.
  auto pieces = _equipList.All<&Data::Equip::suit_id, &Data::Equip::difficulty_id>(suitId, difficultyId);
  KeepForJob(pieces, roleJob);
  std::vector<int32> positions;
  for (auto piece : pieces) positions.push_back(piece->wear_pos());
  return positions;
}

Ptr<Data::Suit> DataManager::GetSuitAttrByid(int32 suitId) { return _suitList.First<&Data::Suit::id>(suitId); }
// A suit has rows for different wear counts, and this asks for an exact one: a count between two
// steps gives null. GetSuitAttrByid takes just the first row of the suit.
Ptr<Data::Suit> DataManager::GetSuitAttrByWearCount(int32 suitId, int32 count) {
  return _suitList.First<&Data::Suit::id, &Data::Suit::wear_count>(suitId, count);
}
Rows<Data::Suit> DataManager::GetSuitAttrbySuitID(int32 suitId) { return _suitList.All<&Data::Suit::id>(suitId); }

// ---- Gems, strengthening, washing

Ptr<Data::GemStone> DataManager::GetGemStoneInfo(int32 gemId) {
  return _gemStoneList.First<&Data::GemStone::id>(gemId);
}
const Rows<Data::GemStone>& DataManager::GemStoneList() { return _gemStoneList(); }
Ptr<Data::InlaidPos> DataManager::GetInlaidPosInfo(int32 pos, int32 type) {
  return _inlaidPosList.First<&Data::InlaidPos::pos, &Data::InlaidPos::type>(pos, type);
}
Rows<Data::InlaidPos> DataManager::GetInlaidPosInfosByType(int32 type) {
  return _inlaidPosList.All<&Data::InlaidPos::type>(type);
}
const Rows<Data::InlaidPos>& DataManager::InlaidPosList() { return _inlaidPosList(); }

Ptr<Data::StrengConsum> DataManager::GetEquipStrengConsumeInfo(int32 strengthLevel, int32 equipLevel, int32 wearPos,
                                                               int32 quality) {
  // Equipment of level 1 or quality 1 has no strengthening cost, whatever the table says.
  if (equipLevel == 1 || quality == 1) return nullptr;
  using Row = Data::StrengConsum;
  return _strengConsume.First<&Row::streng_level, &Row::equip_level, &Row::wear_pos, &Row::quality>(
      strengthLevel, equipLevel, wearPos, quality);
}
Rows<Data::StrengConsum> DataManager::GetStrengInfoList(int32 equipLevel, int32 wearPos, int32 quality) {
  using Row = Data::StrengConsum;
  auto steps = _strengConsume.All<&Row::equip_level, &Row::wear_pos, &Row::quality>(equipLevel, wearPos, quality);
  // Rows with entry id 0 carry no entry and are left out, so the size of this list does not give
  // the highest level.
  std::erase_if(steps, [](auto row) { return row->entry_id() == 0; });
  return steps;
}
int32 DataManager::GetStrengMaxLeve(int32 equipLevel, int32 wearPos, int32 quality) {
  using Row = Data::StrengConsum;
  auto steps = _strengConsume.All<&Row::equip_level, &Row::wear_pos, &Row::quality>(equipLevel, wearPos, quality);
  // Counts the unfiltered rows and takes off one, which assumes one row for each level starting at
  // 0: rows for 0 to 10 are 11 and give 10. The cast before the subtraction makes an empty table
  // give -1 and not a huge unsigned number.
  return static_cast<int32>(steps.size()) - 1;
}
Ptr<Data::Refresh> DataManager::GetEquipWashCost(int32 equipLevel, int32 quality) {
  return _equipWashCost.First<&Data::Refresh::equip_level, &Data::Refresh::quality>(equipLevel, quality);
}
std::string DataManager::GetWashAttText(int32 entryId) {
  auto entry = GetEntryById(entryId);
  return entry ? GetAttrText(entry) : "";
}

// ---- Qualities and kinds

Color DataManager::GetColorByItemQuality(ItemOREquipQuality quality) { return ToColor(TextColorOf(quality)); }
std::string DataManager::GetEquipQualityName(int32 quality) {
  // Each quality is translated once and then served from the map, so a change of the language text
  // shows only after the map is emptied.
  if (!dicEquipQualityName.contains(quality))
    dicEquipQualityName[quality] = GetLanguageText(NameOf(static_cast<ItemOREquipQuality>(quality)));
  return dicEquipQualityName.at(quality);
}
std::string DataManager::getEquipQualityNickName(int32 quality) {
  static constexpr const char* names[] = {"Blue", "Purple", "Orange", "Green", "Red", "Yellow", "Colorful"};
  // Qualities 2 to 8 map to slots 0 to 6, so 4 gives the key "uiBagInfoQualityOrange". Anything
  // outside, 1 included, counts as White.
  return GetLanguageText(std::string("uiBagInfoQuality") + (quality < 2 || quality > 8 ? "White" : names[quality - 2]));
}
std::string DataManager::GetEquipTypeName(int32 wearPos) {
  return GetLanguageText(NameOf(static_cast<RoleEquipType>(wearPos)));
}
