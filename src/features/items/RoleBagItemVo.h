#pragma once
#include <string>
#include <utility>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"
#include "net/records/RuneLink.h"

// One thing that the role owns, an item, a piece of equipment or a rune: what the server says of it with its table row.
struct RoleBagItemVo {
  bool bItem = false;  // neither equipment nor rune
  Shared<Proto::Com::ItemInfo> iInfo;
  Shared<Proto::Com::EquipInfo> eInfo;
  Shared<Proto::Com::RuneInfo> rInfo;
  Ptr<Data::Item> iData;
  Ptr<Data::Equip> eData;
  Ptr<Data::Rune> rData;
  bool equipBattleScoreChange = true;  // since its fight level was last worked out

  int32 GetBattleScore();                  // fight level; worked out anew after a change only
  int32 GetBaseBattleScore() const;        // the same, always anew
  int32 GetStrengAttributeByType() const;  // score that strengthening adds
  int32 GetBaseAttributeByType() const;    // scores of base and washed attributes, and of affixes
  int32 GetWashAttrByType() const;
  int32 GetBaseEntryScore() const;
  int32 GetEquipAttrByType(Proto::CS::EquipWashType washType) const;
  bool IsFashionEquip() const;
  bool IsItemEndTime() const;  // it was lent for a time, which is over
  bool IsEquipEndTime() const;

  // ---- What the runes in both links of a piece bring. Entries are appended.
  using Entries = std::vector<Shared<Proto::Com::EntryAttr>>;
  using RuneWordEntries = Map<int32, std::vector<std::pair<int32, Shared<Proto::Com::EntryAttr>>>>;  // word -> level
  static void CreatEntryAttrInfoRuneBase(const RuneLink& link1, const RuneLink& link2, Entries& entries);
  static void CreatEntryAttrInfoRuneWords(const RuneLink& link1, const RuneLink& link2, int32 wearPos, Entries& entries,
                                          RuneWordEntries& byWord);
  static int32 GetRuneEntryVal(int32 entryId);
  static std::string EffectOf(const Data::Rune& rune);  // "Attack +12"
};
