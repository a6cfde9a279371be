#pragma once
#include <vector>

#include "battle/entries/EntryMap.h"
#include "features/items/RoleBagItemVo.h"
#include "net/StoreRecords.h"

struct EntryItem;
struct SoulCoreItemVo;
struct SoulCoreLinkInfo;
struct WarriorTrialBuffVo;

// All affixes that the role has outside of fights: from what it wears, its talents and soul cores. Plain attributes are
// summed up, some affixes change what the role may wear or what its skills cost, and all others go to the fighter.
class EntryMgr {
 public:
  using EntryAttr = Proto::Com::EntryAttr;

  void refreshRoleEntry();  // from the store's present state
  // To the layer of the equipment: first shares of base and equipment, then points.
  void AddEntryAttr(Proto::Com::RoleAttrInfo& attributes, bool refreshEntry);
  const std::vector<Shared<EntryAttr>>& GetRoleTrggierEntry(bool refreshEntry);  // for the fighter

  EntryMap DicEntry;                                      // all, by id
  Map<EntryType, EntryMap> DicSpeEntry;                   // those of equipment, by where they come from
  Map<Shared<RoleBagItemVo>, EntryMap> DicRuneEntry;      // by worn piece
  RoleBagItemVo::RuneWordEntries RuneWorldToAttr;         // those of rune words
  float fightValue = 0, fightLevel = 0;                   // their part of the role's
  int32 suitNeedMin = 3, suitLessLevel = 0;               // a suit of so many pieces counts as so many more
  std::vector<int32> suitLessPos;                         // places that count as worn for every suit
  int32 equipLessLevel = 0;                               // equipment needs so many levels less
  int32 soulLevelUp = 0, soulNeedLess = 0;                // soul cores are so much higher, and cost less
  bool emptySkillCore = false;                            // they may stay where there is no skill
  Map<int32, EntryAdd> soulSkillCdLess, soulSkillSpLess;  // off cool-down and endurance, by skill

  // ---- Soul cores, and the yokes that bind some of them together
  struct YokeState {
    bool isActive = false;
    Ptr<Data::Yoke> row;  // of its level
  };
  static YokeState checkYokeActivedState(int32 yokeId);
  static int32 CountSoulCoreType(int32 type);  // in skills; 0: of every type
  // An attribute of a soul core: so much more than its affix grants.
  static Shared<EntryAttr> GetSoulCoreEntryAttr(int32 entryId, int32 valueAdd);
  void ResetTestSkill();
  // An affix in a socket; the first of a soul core is its own.
  void AddOneEntryItem(int32 id, int32 link, int32 position, bool isFirst) {
    addOneEntryItem(id, 0, 100, link, position, isFirst);
  }
  void AddOneSoulcoreTest(const SoulCoreLinkInfo& place, const SoulCoreItemVo& core);  // whatever its stars

 private:
  void CheckEntryType(const EntryMap& entries, Shared<RoleBagItemVo> piece);
  void TrggierEntry();
  void ProcessFunctionEntry(Shared<EntryAttr> entry, Shared<RoleBagItemVo> piece);
  void HandOver(Shared<EntryAttr> entry);
  EntryMap CountSuitsAgain();
  void ActivateSuitPos(const RoleBagItemVo& piece);
  void AddForSoulCores(const EntryAttr& entry, const Data::FunctionEntry& function);
  void LowerSkillCosts(const EntryAdd& less);
  void CheckEquipLevel();
  void CheckEquipLess();
  void AddSuitFightVal();

  void GetEntryInSoulcore();
  void GetBaseSoulEntry();
  void getSoulcoreYoke();
  void addOneSoulcoreSkill(int32 skillId, int32 skillLevel, int32 link, int32 position);
  void addOneEntryItem(int32 id, int32 valueAdd, double percent, int32 link, int32 position, bool isFirstBaseEntry);
  void ProcessSoulcoreEntry(EntryItem& item, int32 link, int32 position);
  static void GetEntryTTOB(const Map<int32, Shared<WarriorTrialBuffVo>>& buffs);

  std::vector<Shared<EntryAttr>> EnableTrggierEntry_, TrggierEntryList_;
  Map<int32, int32> DicBaseAttrEntry_, DicPercentAttrEntry_;  // by attribute: points, per mille
};
