/*
 * Shows how the fight level of one piece of equipment adds up, in five rows: base, entries, force,
 * runes and total. Awake sets the titles and the click that hides the panel; Init fills in the
 * numbers for each piece.
 */
#include "features/items/equips/EquipBattleLevelDesc.h"

#include "battle/unit/FightForce.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "ui/SmallWords.h"

void EquipBattleLevelDesc::Awake() {
  static constexpr const char* kTitles[] = {"uiEquipBLvBase", "uiEquipBLvEntry", "uiEquipBLvForce", "uiEquipBLvRune",
                                            "uiEquipBLvTotal"};
  BindClick(mask, On<&EquipBattleLevelDesc::Hide>(this));
  lbTitle->SetText(GetUIText("uiEquipBLvTitle"));
  for (size_t i = 0; i < lbTitles.size() && i < std::size(kTitles); i++) lbTitles[i]->SetText(GetUIText(kTitles[i]));
}

void EquipBattleLevelDesc::Init(const Proto::Com::EquipInfo& eInfo, Ptr<Data::Equip> eData) {
  Show(this, true);
  const auto level = Ex::GetEquipFightLevel(&eInfo, eData, true);
  const int32 values[] = {level.base, level.entries, level.force, level.runes, level.Total()};
  // Needs at least five value labels, in the order of the titles.
  for (size_t i = 0; i < std::size(values); i++) SetTxt(lbValues[i], values[i]);
  // With runes closed, row 3 goes and rows 0, 1, 2 and 4 stay.
  for (auto [line, function] : {std::pair(2, FunctionType::EquipStrength), std::pair(3, FunctionType::Rune)}) {
    const bool isOpen = DataManager::Instance()->IsFunctionOpen(function);
    Show(lbTitles[static_cast<size_t>(line)], isOpen);
    Show(lbValues[static_cast<size_t>(line)], isOpen);
  }
  // Comes last, when it is settled which rows show.
  gridBLvDesc->Reposition();
}
