/*
 * Looks up rows of runes and rune words, works out which words a set of slots allows, and turns
 * affix values into coloured text. Comma lists from the tables are split into three maps, which
 * RuneTorunewords_id, Runewords_id_rune_group and Runewords_id_pos must fill before the lookups by
 * id can find anything there. The word search takes one row per word and tests its wear position,
 * then its runes against the slots. The affix part goes through the level rows of a word and takes
 * an affix of 0 as none.
 */
#include "com/com_item.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/EntryTexts.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_groove.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_number.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/rows/Items.h"

// Keys of names and, last, sprites.
const Map<int32, std::string> DataManager::rareRune = {{1, "uiRuneBagInfo_RuneLevelLow"},
                                                       {2, "uiRuneBagInfo_RuneLevelCommon"},
                                                       {3, "uiRuneBagInfo_RuneLevelMiddle"},
                                                       {4, "uiRuneBagInfo_RuneLevelHight"}};
const Map<int32, std::string> DataManager::typeRune = {{1, "uiRuneBagInfo_RuneTypeAttack"},
                                                       {2, "uiRuneBagInfo_RuneTypeDef"},
                                                       {3, "uiRuneBagInfo_RuneTypeRevery"},
                                                       {4, "uiRuneBagInfo_RuneTypeFunction"}};
const Map<int32, std::string> DataManager::typeSpNameRune = {
    {1, "Pic_FW_TiXing"}, {2, "Pic_FW_LiuBianXing"}, {3, "Pic_FW_LingXing"}, {4, "Pic_FW_YuanXING"}};

// ---- Rows

Ptr<Data::Rune> DataManager::GetRuneInfo(int32 itemId) {
  // Item 0 stands for no item and gives null without a search of the table.
  return itemId ? _runeList.First<&Data::Rune::item_id>(itemId) : nullptr;
}
Ptr<Data::Rune> DataManager::GetRuneInfoByIDLevel(int32 id, int32 level) {
  return _runeList.First<&Data::Rune::id, &Data::Rune::level>(id, level);
}
Ptr<Data::RuneWords> DataManager::GetRuneWordsInfo(int32 runeWordId, int32 level) {
  return _runeWordsList.First<&Data::RuneWords::id, &Data::RuneWords::level>(runeWordId, level);
}
// Searches rows fetched earlier, so a loop over levels needn't go back to the table each time.
Ptr<Data::RuneWords> DataManager::GetRuneWordsInfo(const Rows<Data::RuneWords>& words, int32 level) {
  for (auto row : words)
    if (row->level() == level) return row;
  return nullptr;
}
Ptr<Data::Groove> DataManager::GetGrooveInfo(int32 equipLevel, int32 equipPos, int32 difficultyId) {
  using Row = Data::Groove;
  return _grooveList.First<&Row::equip_level, &Row::equip_pos, &Row::difficulty_id>(equipLevel, equipPos, difficultyId);
}
Ptr<Data::RuneNumber> DataManager::GetRuneNumberByid(int32 id) {
  auto row = _runeNumberList.First<&Data::RuneNumber::id>(id);
  // The miss is only logged; the caller still gets null and has to check for it.
  if (!row) Console::Error("There is no rune number " + std::to_string(id));
  return row;
}
Rows<Data::RuneWords> DataManager::GetRuneWordsList(int32 runeWordId) {
  return _runeWordsList.All<&Data::RuneWords::id>(runeWordId);
}
Rows<Data::RuneWords> DataManager::GetAllRuneWordsList() {
  // The table has a row for each level of a word. Keying by id leaves one row per word, so the
  // result says which words exist, not which levels they have.
  Map<int32, Ptr<Data::RuneWords>> words;
  for (auto row : _runeWordsList()) words.Add(row->id(), row);
  Rows<Data::RuneWords> list;
  for (auto& word : words) list.push_back(word.value);
  return list;
}

// ---- Which runes form which words

void DataManager::RuneTorunewords_id() {
  // Levels of a rune repeat its id. The first row met supplies the list and later ones are skipped
  // before their text is split, so a second call adds nothing for known ids.
  for (auto row : _runeList())
    if (!rune_runewords_id.contains(row->id()))
      rune_runewords_id[row->id()] = Ex::SplitToListInt(row->runewords_id(), ',');
}
void DataManager::Runewords_id_rune_group() {
  for (auto row : _runeWordsList())
    if (!runewords_id_rune_group.contains(row->id()))
      runewords_id_rune_group[row->id()] = Ex::SplitToListInt(row->rune_group(), ',');
}
void DataManager::Runewords_id_pos() {
  for (auto row : _runeWordsList())
    if (!runewords_id_pos.contains(row->id())) runewords_id_pos[row->id()] = Ex::SplitToListInt(row->pos(), ',');
}
Ptr<const std::vector<int32>> DataManager::GetRunewords_idByid(int32 runeId) { return rune_runewords_id.Find(runeId); }
Ptr<const std::vector<int32>> DataManager::GetRuneGroupByid(int32 runeWordId) {
  return runewords_id_rune_group.Find(runeWordId);
}
Ptr<const std::vector<int32>> DataManager::GetRunePosByid(int32 runeWordId) {
  return runewords_id_pos.Find(runeWordId);
}

Rows<Data::RuneWords> DataManager::GetRuneWordsByRunePosType(const RuneLink& slots, int32 wearPos) {
  auto words = GetAllRuneWordsList();
  std::erase_if(words, [&](auto word) {
    const std::vector<int32>& positions = RuneGroupPos(*word);
    // A position text of exactly "0" lets the word fit any wear position.
    const bool fitsThere = word->pos() == "0" || Has(positions, wearPos);
    return !fitsThere || !RuneTypeByEquipRuneType(RuneGroupList(*word), slots);
  });
  return words;
}
// Compares runes and slots pairwise, in order. Runes of types 1 and 3 need an unlocked first slot
// of type 1 and an unlocked second one of type 3; slots of types 3 and 1 fail. Slots beyond the
// last rune are not looked at, and an empty list of runes passes. It reads the type a slot
// accepts, not the rune put into it.
bool DataManager::RuneTypeByEquipRuneType(const std::vector<int32>& runes, const RuneLink& slots) {
  // This must come first, as the loop reads slots[i] for every rune.
  if (static_cast<size_t>(slots.size()) < runes.size()) return false;
  for (int32 i = 0; i < static_cast<int32>(runes.size()); i++) {
    // The group names runes by id alone, so the type is taken from the row of level 1. A rune
    // without that row rules the word out.
    auto rune = GetRuneInfoByIDLevel(runes[i], 1);
    if (!rune || rune->type() != slots[i].postype() || !slots[i].isunlock()) return false;
  }
  return true;
}

// ---- Affixes of a word, in up to three places that open with its level

namespace {
// A place outside 1 to 3 gives 0, the same as a place with no affix.
int32 EntryAt(Ptr<Data::RuneWords> word, int32 place) {
  return place == 1 ? word->entry1() : place == 2 ? word->entry2() : place == 3 ? word->entry3() : 0;
}
}  // namespace

// Keys are places in the list plus one, not row->level(), so the rows have to come in level order
// from 1. Affixes 0, 0, 501 give {3: 501}.
Map<int32, int32> DataManager::GetRuneWordsLevelEntryInfo(const Rows<Data::RuneWords>& words, int32 entryIndex) {
  Map<int32, int32> entries;
  for (size_t i = 0; i < words.size(); i++)
    if (const int32 entry = EntryAt(words[i], entryIndex)) entries[static_cast<int32>(i) + 1] = entry;
  return entries;
}
// Maps each level at which a place opens to that place's affixes by level. A place that never
// opens has 0 in openAt and is passed over, since levels start at 1. If two places open at one
// level, the higher place is kept.
Map<int32, Map<int32, int32>> DataManager::GetRuneWordsLevelInfo(int32 runeWordId) {
  const auto words = GetRuneWordsList(runeWordId);
  const int32 openAt[] = {GetRuneWordsLevelInfo(runeWordId, 1), GetRuneWordsLevelInfo(runeWordId, 2),
                          GetRuneWordsLevelInfo(runeWordId, 3)};
  Map<int32, Map<int32, int32>> levels;
  for (int32 level = 1; level <= static_cast<int32>(words.size()); level++)
    for (int32 place = 1; place <= 3; place++)
      if (openAt[place - 1] == level) levels[level] = GetRuneWordsLevelEntryInfo(words, place);
  return levels;
}
// Gives the lowest level whose row has an affix in this place, or 0 if none has. The number of
// rows is the highest level tried, so levels are expected to run from 1 without gaps.
int32 DataManager::GetRuneWordsLevelInfo(int32 runeWordId, int32 entryIndex) {
  const auto words = GetRuneWordsList(runeWordId);
  for (int32 level = 1; level <= static_cast<int32>(words.size()); level++)
    if (auto word = GetRuneWordsInfo(words, level); word && EntryAt(word, entryIndex)) return level;
  return 0;
}

// The number is formatted first, then the kind of affix may replace it: by tenths, by an element
// name, or by "[x]" for a level one affix. The element name comes before "[x]", so an element
// shows even at level one.
std::string DataManager::GetRuneEntryValueColorText(float value, bool levelOneEntry, bool active, int32 entryId,
                                                    float strengthValue) {
  constexpr int32 kInTenths = 2;
  // A strength of 0 or less is left out: 12 with 3 shows 15, 12 with -1 shows 12.
  std::string text = ToText(strengthValue > 0 ? value + strengthValue : value);
  auto data = Instance();
  auto entry = data->GetEntryById(entryId);
  // An unknown affix still shows its number, in a colour of its own, whatever active says.
  if (!entry) return "[00ffff]" + text;

  bool isElement = false;
  const auto type = static_cast<ENTRY_TYPE>(entry->entry_type());
  if (type == ENTRY_TYPE::ATTR_ENTRY) {
    auto row = data->GetAttributeEntryById(entry->entry_pram(), 1);
    if (row && row->pram_type() == kInTenths) text = Tenths(value);
  } else if (type == ENTRY_TYPE::FUNC_ENTRY) {
    auto row = data->GetFunctionEntryById(entry->entry_pram());
    if (row && row->variable_type() == kInTenths) text = Tenths(value);
    // For an element the value is no amount but the number that ElementName turns into a name.
    isElement = row && row->function_type() == static_cast<int32>(ENTRY_FUCTION_TYPE::EETWeaponElement);
  } else {
    // Affixes of other types keep their number, so the "[x]" below is switched off for them.
    levelOneEntry = false;
  }
  if (isElement)
    text = ElementName(value);
  else if (levelOneEntry)
    text = "[x]";
  return active ? "[479ccd]" + text : text;
}
