/*
 * Finds affixes in the tables, turns their values into plain or coloured text, and works out
 * quality colours, frames and fight-level figures. An Entry row leads by its entry_pram to an
 * attribute row or a function row; GrantOf merges the two kinds into one Grant, from which the
 * text methods take bounds, unit and format. Affix values are compared in the table's own units
 * and scaled when they are written out. The soul core ratings are parsed from a settings text on
 * first use and then kept in members.
 */
#include "com/com_item.pb.h"
#include "core/ex/Pairs.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/EntryTexts.h"
#include "data/Formatting.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_battle_rating.pb.h"
#include "data/data_buff_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_global.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_peak_ratio.pb.h"
#include "data/data_stone_score.pb.h"
#include "data/data_system_rating.pb.h"
#include "data/rows/Texts.h"

std::string DataManager::GetGlobalValue(GlobalType type, const std::string& otherwise) {
  auto row = _dicGlobalData.First<&Data::Global::id>(static_cast<int32>(type));
  return row ? row->value() : otherwise;
}

namespace {
// Both callers pass a temporary text and return this reference, so the list must not depend on
// that text's lifetime. The static list covers the empty case.
const std::vector<int32>& NumbersOrNone(const std::string& text) {
  static const std::vector<int32> none;
  return text.empty() ? none : Numbers(text, ',');
}
}  // namespace

const std::vector<int32>& DataManager::NoCombatEntryFunc() {
  return NumbersOrNone(GetGlobalValue(GlobalType::NoCombatEntryFunc, ""));
}
const std::vector<int32>& DataManager::NoCombatEntryNum() {
  return NumbersOrNone(GetGlobalValue(GlobalType::NoCombatEntryNum, ""));
}

// ---- Affixes

Ptr<Data::Entry> DataManager::GetEntryById(int32 id) { return _entryList.First<&Data::Entry::id>(id); }
Ptr<Data::AttributeEntry> DataManager::GetAttributeEntryById(int32 id, int32 /*level*/) {
  return _attributeEntryList.First<&Data::AttributeEntry::id>(id);  // of any level
}
Ptr<Data::FunctionEntry> DataManager::GetFunctionEntryById(int32 id) {
  return _functionEntryList.First<&Data::FunctionEntry::id>(id);
}
Ptr<Data::BuffEntry> DataManager::GetbuffEntryByIdAndLevel(int32 id, int32 level) {
  return _buffEntryList.First<&Data::BuffEntry::id, &Data::BuffEntry::level>(id, level);
}
const Rows<Data::Entry>& DataManager::GetEntryList() { return _entryList(); }

namespace {

constexpr uint32 kValueColor = 0xf7e5be, kBestValueColor = 0xffac54;

// What an affix can grant: an attribute, or whatever its function takes.
struct Grant {
  // Both bounds are in the table's units: 125 with isInTenths set is shown as 12.5.
  int32 least = 0;
  int32 most = 0;
  bool isInTenths = false;
  bool isElement = false;
  // Set for attribute affixes alone; a function's value has no EquipWashType to be formatted by.
  std::optional<Proto::CS::EquipWashType> attribute;
};

// The entry must not be null, here or in GrantOf, which starts with this check.
bool HasValue(Ptr<Data::Entry> entry) {
  const auto type = static_cast<ENTRY_TYPE>(entry->entry_type());
  return type == ENTRY_TYPE::ATTR_ENTRY || type == ENTRY_TYPE::FUNC_ENTRY;
}

std::optional<Grant> GrantOf(Ptr<Data::Entry> entry) {
  constexpr int32 kInTenths = 2;
  auto data = DataManager::Instance();
  if (!HasValue(entry)) return std::nullopt;
  if (entry->entry_type() == static_cast<int32>(ENTRY_TYPE::ATTR_ENTRY)) {
    auto row = data->GetAttributeEntryById(entry->entry_pram(), 1);
    // An affix whose row is missing grants nothing, the same answer as for a kind without a value.
    if (!row) return std::nullopt;
    return Grant{row->pram_min(), row->pram_max(), row->pram_type() == kInTenths, false,
                 static_cast<Proto::CS::EquipWashType>(row->attribute_type())};
  }
  auto row = data->GetFunctionEntryById(entry->entry_pram());
  if (!row) return std::nullopt;
  return Grant{row->variable_pram(), row->variable_pramax(), row->variable_type() == kInTenths,
               row->function_type() == static_cast<int32>(ENTRY_FUCTION_TYPE::EETWeaponElement), std::nullopt};
}

}  // namespace

std::string Tenths(float value) { return Decimals(value * 0.1, 1, 1); }
std::string ElementName(float element) {
  static constexpr const char* names[] = {"real", "Physics", "ice", "fire", "poison", "electric"};
  const int32 type = ToInt(element);
  // The position in names is the element's number, so 3 becomes the key uiEquipEntry_fire and
  // reordering the list would rename elements. Numbers outside 0 to 5 must not reach the array.
  return DataManager::GetLanguageText(type < 0 || type > 5 ? "" : std::string("uiEquipEntry_") + names[type]);
}
// The keys are the numbers that index names in ElementName, so the two have to change together: 3
// is fire and 0 is real in both.
const Map<int32, std::string> DataManager::dicAttributeToDes = {
    {3, "EwtFire"}, {2, "EwtIce"}, {5, "EwtElectric"}, {4, "EwtPoison"}, {1, "EwtPhysical"}, {0, "EwtReal"}};

float DataManager::GetEntryMaxValue(int32 entryId) {
  auto entry = GetEntryById(entryId);
  const auto grant = entry ? GrantOf(entry) : std::nullopt;
  if (!grant) return 0;
  // A bound of 125 in tenths gives 12.5. IsBestValue compares with the unscaled bound, so this
  // result can't replace it there.
  return static_cast<float>(grant->most) * (grant->isInTenths ? 0.1f : 1);
}
// 0 is the setting that shows an affix; another number hides it, and so does a missing entry.
bool DataManager::NeedShowEntryInRoleInfoPanel(Ptr<Data::Entry> entry) { return entry && entry->if_show() == 0; }

std::string DataManager::GetEntryValueText(float value, Ptr<Data::Entry> entry, bool showRatio) {
  const auto grant = entry ? GrantOf(entry) : std::nullopt;
  if (!grant) return "";
  // Elements go first because their value stands for a name, not an amount. Tenths come before
  // attributes, so an attribute stored in tenths is written by Tenths and not by
  // SetValToStringType. showRatio changes nothing for elements and plain function values.
  if (grant->isElement) return ElementName(value);
  if (grant->isInTenths) return Tenths(value) + (showRatio ? "%" : "");
  return grant->attribute ? Ex::SetValToStringType(value, *grant->attribute, showRatio) : ToText(value);
}
bool IsBestValue(float value, Ptr<Data::Entry> entry) {
  const auto grant = entry ? GrantOf(entry) : std::nullopt;
  // The value has to be in the table's units, not scaled for display, and reaching the maximum is
  // enough. Elements are left out because a higher number there is another element, not a better
  // one.
  return grant && !grant->isElement && value >= static_cast<float>(grant->most);
}
std::string DataManager::GetEntryValueColorText(float value, Ptr<Data::Entry> entry) {
  if (!entry) return "";
  const auto grant = GrantOf(entry);
  // Leaves before the colour and the plus sign are added, since an element is shown as a bare
  // name.
  if (grant && grant->isElement) return ElementName(value);
  return ColorTag(IsBestValue(value, entry) ? kBestValueColor : kValueColor) + "+" +
         GetEntryValueText(value, entry, false);
}

// The two texts below hold the description's key and the value, with "|" between them.
std::string DataManager::GetAttText(const Shared<Proto::Com::EntryAttr>& entry) {
  // A missing record and an unknown id both leave row null and end in the error below.
  auto row = entry ? GetEntryById(entry->entry_id()) : nullptr;
  if (row) return row->desc() + "|" + GetEntryValueText(static_cast<float>(entry->val()), row, false);
  Console::Error("An affix can't be shown");
  return "";
}
std::string DataManager::GetAttrText(Ptr<Data::Entry> entry) {
  if (!HasValue(entry)) return "";
  const auto grant = GrantOf(entry);
  if (!grant) return "词条未找到:" + std::to_string(entry->entry_pram());
  auto text = [&](int32 value) { return GetEntryValueText(static_cast<float>(value), entry, false); };
  // Equal bounds are shown as one value, different ones as a range: 55 and 125 in tenths go into
  // the text as 5.5 and 12.5.
  return entry->desc() + "|" +
         (grant->least == grant->most ? text(grant->least)
                                      : GetLanguageText("{0}～{1}", {text(grant->least), text(grant->most)}));
}

Ptr<Data::AttributeScore> DataManager::GetAttributeScoreInfo(int32 type) {
  return _attributeScoreList.First<&Data::AttributeScore::attribute_type>(type);
}
std::string DataManager::GetAttrValueColorText(float value, Proto::CS::EquipWashType type, int32 baseValue,
                                               Ptr<Data::Equip> equip, const Proto::Com::EquipInfo& info) {
  auto data = Instance();
  auto score = data->GetAttributeScoreInfo(Ex::ParseInt(equip->attribute1_type()));
  const auto bestScore = static_cast<float>(equip->attribute1_score() + equip->attribute1_extra_random());
  // The highest base value the piece can reach. A score of 900 with 100 extra, 10 points for each
  // unit and a ratio of 1.5 give 1.5 * (1000 / 10) = 150, so a baseValue of 150 or more gets the
  // best colour.
  const int32 best = ToInt(data->GetEquipPeakRatio(info.top_level(), info.difficulty()) * (bestScore / score->score()));
  return ColorTag(best > baseValue ? kValueColor : kBestValueColor) + " +" + Ex::SetValToStringType(value, type, true);
}

// ---- Qualities

std::string DataManager::GetQualityColorText(ItemOREquipQuality quality, const std::string& text) {
  return ColorTag(TextColorOf(quality)) + text + "[-]";
}

namespace {

struct Frame {
  const char* background;
  const char* icon;
};
// Ordered by quality, starting at 1, because FrameOf uses the quality as an index; a row put in
// the middle would shift the later ones.
constexpr Frame kItemFrames[] = {
    {"Pic_TongYong_White", "Pic_Avatar_White"},   {"Pic_TongYong_Blue", "Pic_Avatar_Blue"},
    {"Pic_TongYong_Purple", "Pic_Avatar_Purple"}, {"Pic_TongYong_Orange", "Pic_Avatar_Orange"},
    {"Pic_TongYong_Green", "Pic_Avatar_Green"},   {"Pic_TongYong_Red", "Pic_Avatar_Red"},
    {"Pic_TongYong_Yellow", "Pic_Avatar_Yellow"}, {"Pic_TongYong_PINKBig", "Pic_Avatar_Yellow"},
};
constexpr Frame kSoulCoreFrames[] = {
    {"Pic_TongYong_White", "Pic_Avatar_White"},           {"Pic_TongYong_Blue", "Pic_Avatar_Blue"},
    {"Pic_TongYong_Purple", "Pic_Avatar_Purple"},         {"Pic_TongYong_Orange", "Pic_Avatar_Orange"},
    {"Pic_TongYong_HighOrange", "Pic_Avatar_HighOrange"}, {"Pic_TongYong_PINKBig", "Pic_Avatar_PINK"},
};

template <class Quality, size_t N>
const Frame& FrameOf(const Frame (&frames)[N], Quality quality) {
  // Quality 4 is at index 3. Quality 0 wraps round to the largest size_t, so the one comparison
  // below catches it together with qualities beyond the table, and they get the first frame.
  const auto at = static_cast<size_t>(quality) - 1;
  return frames[at < N ? at : 0];
}

}  // namespace

void DataManager::GetQualityInfoColor(SoulCore_QUALITY quality, Color& text, std::string& background,
                                      std::string& icon) {
  GetQualityInfoColor(quality, text);
  background = FrameOf(kSoulCoreFrames, quality).background;
  icon = FrameOf(kSoulCoreFrames, quality).icon;
}
void DataManager::GetQualityInfoColor(ItemOREquipQuality quality, Color& text, std::string& background,
                                      std::string& icon) {
  GetQualityInfoColor(quality, text);
  background = FrameOf(kItemFrames, quality).background;
  icon = FrameOf(kItemFrames, quality).icon;
}
void DataManager::GetQualityInfoColor(SoulCore_QUALITY quality, Color& text) {
  // Soul cores have their own frames but share the items' colours, through the quality that
  // ItemQualityOf matches to theirs.
  GetQualityInfoColor(ItemQualityOf(quality), text);
}
void DataManager::GetQualityInfoColor(ItemOREquipQuality quality, Color& text) {
  text = ToColor(FrameColorOf(quality));
}

// ---- Fight levels

Ptr<Data::SystemRating> DataManager::GetSystemRatingByType(SystemRatingType type) {
  return _systemRatingList.First<&Data::SystemRating::system_type>(static_cast<int32>(type));
}
Map<int32, int32> DataManager::RatingPairs(SystemRatingType type) {
  Map<int32, int32> pairs;
  auto row = GetSystemRatingByType(type);
  if (!row) return pairs;
  // Pairs with a zero key or value are dropped, as if they weren't listed. A repeated key keeps
  // its last value.
  for (auto& [key, value] : Ex::PairsOf(row->per_rating()))
    if (key && value) pairs[key] = value;
  return pairs;
}
int32 DataManager::GetFightLevelBySoulCoreQuality(int32 quality) {
  // The optional tells "not loaded" from "loaded but empty", so the text is parsed once even if it
  // yields no pairs.
  if (!SoulCoreQuality_FightLevel) SoulCoreQuality_FightLevel = RatingPairs(SystemRatingType::SOULCORE_QUALITY);
  return SoulCoreQuality_FightLevel->Or(quality);
}
float DataManager::GetSoulcoreQualityBattleLvRatio(int32 quality) {
  // Percentages are stored as factors: 150 becomes 1.5. A quality that isn't listed gets 1, which
  // leaves a product unchanged.
  if (dicSoulcoreQualityRatio.empty())
    for (auto& [key, percent] : RatingPairs(SystemRatingType::SOULCORE_QUALITY_RATIO))
      dicSoulcoreQualityRatio[key] = static_cast<float>(percent) / 100;
  return dicSoulcoreQualityRatio.Or(quality, 1);
}
int32 DataManager::GetRoleLevelFightLevel(int32 level, int32 topLevel) {
  auto weight = [&](SystemRatingType type) {
    auto row = GetSystemRatingByType(type);
    return row ? Ex::ParseInt(row->per_rating()) : 0;
  };
  // With weights of 10 and 20, level 60 and top level 5 give 600 + 100 = 700. A missing row weighs
  // 0 and drops its term.
  return level * weight(SystemRatingType::ROLE_LEVEL) + topLevel * weight(SystemRatingType::ROLE_TOPLEVEL);
}

Ptr<Data::BattleRating> DataManager::GetBattleRantingInfo(int32 roleBattleValue, int32 levelBattleValue) {
  const Rows<Data::BattleRating>& bands = _battleRatingList();
  if (bands.empty()) return nullptr;
  // Positive when the role falls short of what the level asks. A role at 480 against 500 has a gap
  // of 20 and gets the band whose bounds, both included, hold 20.
  const int32 gap = levelBattleValue - roleBattleValue;
  if (gap < bands[0]->rating_min()) return bands[0];
  for (auto band : bands)
    if (band->rating_min() <= gap && gap <= band->rating_max()) return band;
  // Reached when the gap lies above the bands or in a hole between them. Like the test against the
  // first band, this relies on the table's order, lowest band first and highest last.
  return bands.back();
}
float DataManager::GetStoneLevelScore(int32 level) {
  auto row = _stoneScoreList.First<&Data::StoneScore::stone_level>(level);
  // Scores are stored in hundredths, so 250 is 2.5; an unknown level counts as 1.
  return row ? static_cast<float>(row->score()) / 100 : 1;
}
Ptr<Data::PeakRatio> DataManager::getPeakRatioData(int32 extraLevel) {
  return _peakRatioList.First<&Data::PeakRatio::peak_level>(extraLevel);
}
float DataManager::GetEquipPeakRatio(int32 extraLevel, int32 difficultyMode) {
  auto row = getPeakRatioData(extraLevel);
  // A ratio of 1 leaves values as they are. The bounds on the mode also keep the index below
  // inside the array.
  if (!row || difficultyMode < 1 || difficultyMode > 6) return 1;
  const int32 ratios[] = {row->infernal_normal(), row->infernal_1(), row->infernal_2(),
                          row->infernal_3(),      row->infernal_4(), row->infernal_5()};
  // Ratios are stored in thousandths and modes count from 1: mode 1 reads infernal_normal, mode 3
  // reads infernal_2, and 1500 there gives 1.5.
  return static_cast<float>(ratios[difficultyMode - 1]) / 1000;
}
std::string DataManager::GetJobName(int32 jobId, int32 style) {
  return GetLanguageText(GetJobChangeByIDJOB(jobId, style)->job_name());
}
