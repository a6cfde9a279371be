#pragma once
#include "Forward.h"
#include "lang/Lang.h"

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

  Shared<Proto::Com::EntryAttrInfo> RefreshRuneEntry() { NOT_BUILT; }  // affixes of its runes, made anew
  int32 GetStrengAttributeByType() const { NOT_BUILT; }                // score that strengthening adds
};
