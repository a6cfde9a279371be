/*
 * Finds the rows of monsters, foes, battles and hard modes in the tables of DataManager, and
 * builds the texts and asset names with which a hard mode is shown. Most lookups compare one or
 * two columns with their arguments and hand back one row, so callers have to expect null. A battle
 * leads to its foes through the ids in its row, and a foe is tied to a monster by roleid. The
 * colour, name and effect of a hard mode come from its number alone, while its icon needs a row.
 */
#include "com/com_role.pb.h"
#include "data/DataManager.h"
#include "data/data_battle.pb.h"
#include "data/data_boss_warning.pb.h"
#include "data/data_collection.pb.h"
#include "data/data_exlevel_monstervalue.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_foe_tag.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_monster_endurance.pb.h"
#include "data/data_monster_feature.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_monster_value.pb.h"
#include "data/rows/Levels.h"
#include "net/TextKey.h"

// ---- Monsters

Ptr<Data::MonsterProperty> DataManager::GetMonsterProperty(int32 id) {
  return _monsterPropertyDatas.First<&Data::MonsterProperty::id>(id);
}
// The argument is compared with the type column and not with the id, so several monsters can
// match.
Rows<Data::MonsterProperty> DataManager::GetMonsterListById(int32 type) {
  return _monsterPropertyDatas.All<&Data::MonsterProperty::type>(type);
}
Ptr<Data::MonsterValue> DataManager::GetMonsterValue(int32 level) {
  return _monsterValueDatas.First<&Data::MonsterValue::monster_level>(level);
}
Ptr<Data::MonsterEndurance> DataManager::GetMonsterEndurance(int32 id) {
  return _monsterEnduranceDatas.First<&Data::MonsterEndurance::id>(id);
}
Ptr<Data::MonsterFeature> DataManager::GetMonsterFeature(int32 feature) {
  return _monsterFeatures.First<&Data::MonsterFeature::feature>(feature);
}
Ptr<Data::ExlevelMonstervalue> DataManager::GetExlevelMonstervalueByLevel(int32 extraLevel) {
  return _exlevelMonstervalueDatas.First<&Data::ExlevelMonstervalue::role_exlevel>(extraLevel);
}

// ---- Battles

Ptr<Data::Battle> DataManager::GetBattleInfo(int32 battleId, int32 level) {
  return _battleDatas.First<&Data::Battle::id, &Data::Battle::level>(battleId, level);
}
Ptr<Data::Foe> DataManager::GetFoeItem(int32 foeId) { return _foeDatas.First<&Data::Foe::id>(foeId); }
Ptr<Data::Foe> DataManager::GetFoeByMonsterID(int32 monsterId) {
  return _foeDatas.First<&Data::Foe::roleid>(monsterId);
}
Ptr<Data::FoeTag> DataManager::GetFoeTag(int32 foeTag) { return _foeTagDatas.First<&Data::FoeTag::id>(foeTag); }

// Foes come in the order of the ids in the battle's row, and an id named twice gives its foe
// twice. Ids without a foe are left out, so a position in this list need not match the one in the
// row. An unknown battle gives an empty list.
Rows<Data::Foe> DataManager::GetBattleFoeInfoList(int32 battleId, int32 level) {
  Rows<Data::Foe> foes;
  auto battle = GetBattleInfo(battleId, level);
  if (!battle) return foes;
  for (int32 id : MonsterGroupIDArr(*battle))
    if (auto foe = GetFoeItem(id)) foes.push_back(foe);
  return foes;
}

Ptr<Data::Collection> DataManager::GetBattleDropPos(int32 collectionId) {
  return _collectionList.First<&Data::Collection::collectionid>(collectionId);
}
Ptr<Data::BossWarning> DataManager::GetBossWarningByID(const std::string& id) {
  return _bossWarningList.First<&Data::BossWarning::id>(id);
}

// ---- Hard modes

Ptr<Data::HardmodeExlevel> DataManager::GetHardmodeExlevelById(int32 hardMode) {
  return _hardmodeExlevelDatas.First<&Data::HardmodeExlevel::hardmode_id>(hardMode);
}
// Both ends of a range belong to it. Where ranges overlap, the row that comes first in the table
// wins.
Ptr<Data::HardmodeExlevel> DataManager::GetHardmodeExlevelByTopLevel(int32 topLevel) {
  for (auto row : _hardmodeExlevelDatas())
    if (row->exlevel_min() <= topLevel && topLevel <= row->exlevel_max()) return row;
  return nullptr;
}

// The first string is the atlas, the second the sprite in it. An unknown mode still names the
// atlas, with an empty sprite.
std::pair<std::string, std::string> DataManager::GetHardModeIconName(int32 hardMode, bool withBackground) {
  auto row = GetHardmodeExlevelById(hardMode);
  return {"Prefab/Atlas/Icon/$HardMode/HardModeIcon", !row             ? ""
                                                      : withBackground ? row->hardmode_icon()
                                                                       : row->hardmode_iconnotbg()};
}

std::string DataManager::GetHardModeTextColor(int32 hardMode) {
  static constexpr const char* colors[] = {"[ffffff]", "[a1cbbd]", "[96cef1]", "[d796f1]",
                                           "[edcf84]", "[eea99d]", "[ffebbb]"};
  // Modes outside 1 to 6 use entry 0, white, which keeps the index inside the seven entries. Mode
  // 3 gives "[d796f1]".
  return colors[hardMode >= 1 && hardMode <= 6 ? hardMode : 0];
}

std::string DataManager::GetHardModeNameWithColor(int32 hardMode) {
  const std::string key = TextKey(static_cast<Proto::Com::RoleDifficultyMode>(hardMode));
  // The closing "[-]" ends the colour, so text put after the name keeps its own.
  return GetHardModeTextColor(hardMode) + GetLanguageText(key) + "[-]";
}

std::string DataManager::GetHardModeEffectPath(int32 hardMode) {
  // Mode 0 has no effect. Other numbers go into the path unchecked: 2 ends in "2_eff.prefab".
  if (hardMode == 0) return "";
  return "arts/effect/$2d_prefeb/$Common/$UI_shuangshengdifficulty/" + std::to_string(hardMode) + "_eff.prefab";
}
