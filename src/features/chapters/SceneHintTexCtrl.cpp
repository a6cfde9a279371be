/*
 * Fills the name display of a level in one of two forms. UpdataUI looks up the name and the kind
 * of level, then either splits the texts into pairs of labels or hands over to ShowSpecial for
 * single ones. ShowForm switches the tables so that one form is visible at a time.
 */
#include "features/chapters/SceneHintTexCtrl.h"

#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance_name.pb.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "ui/SmallWords.h"

using enum Proto::CS::InstanceType;

void SceneHintTexCtrl::Fields(FieldList& f) {
  f("line", line)("LevelName1", LevelName1)("LevelName2", LevelName2)("englishLevelName1", englishLevelName1);
  f("englishLevelName2", englishLevelName2)("LevelName3", LevelName3)("englishLevelName3", englishLevelName3);
  f("iTable1", iTable1)("iTable2", iTable2)("iTable3", iTable3)("iTable4", iTable4);
}

static bool IsSpecial(int32 level) {
  switch (DataManager::Instance()->GetChapterTypeById(level)) {
    case IT_LandOfLust:
    case IT_TreasureOfSecrtArea:
    case IT_Active:
    case IT_SoulOfSecrtArea: return true;
    default: return false;
  }
}

// "prefix;first;second": two lines that begin alike.
static bool ShowPair(const std::string& text, Label& first, Label& second) {
  const auto parts = Split(text, ';');
  // Parts after the third are ignored; with fewer than three, both labels are emptied and the
  // caller learns that there is no pair.
  const bool isPair = parts.size() >= 3;
  first.SetText(isPair ? parts[0] + parts[1] : "");
  second.SetText(isPair ? parts[0] + parts[2] : "");
  return isPair;
}

void SceneHintTexCtrl::UpdataUI(int32 id, int32 diff) {
  static const Map<int32, std::string> lines = {{1, "Pic_Line_XY"}, {2, "Pic_Line_GH"}, {3, "Pic_Line_ZH"}};
  auto name = DataManager::Instance()->GetInstanceNameByLevel(id, diff);
  const bool isSpecial = IsSpecial(id);
  // Leaves before anything is touched, so the display keeps its former state.
  if (isSpecial && !name) return;
  line->spriteName = lines.Or(diff);
  ShowForm(isSpecial);
  if (!name) return;
  // A plain level whose top name has no three parts, such as "Harbour", also takes the single
  // form. For special kinds the split isn't tried at all.
  if (isSpecial || !ShowPair(GetUIText(name->name_top()), *LevelName1, *LevelName2)) return ShowSpecial(*name);
  iTable1->Reposition();
  if (ShowPair(GetUIText(name->name_bottom()), *englishLevelName1, *englishLevelName2)) iTable2->Reposition();
}

void SceneHintTexCtrl::ShowForm(bool isSpecial) {
  for (auto& table : {iTable1, iTable2}) Show(table, !isSpecial);
  for (auto& table : {iTable3, iTable4}) Show(table, isSpecial);
}

void SceneHintTexCtrl::ShowSpecial(const Data::InstanceName& name) {
  // Needed for plain levels that end up here, since UpdataUI has already switched on the paired
  // tables for them.
  ShowForm(true);
  LevelName3->SetText(GetUIText(name.name_top()));
  englishLevelName3->SetText(GetUIText(name.name_bottom()));
  // Laid out after the texts are set, as their sizes may have changed.
  iTable3->Reposition();
  iTable4->Reposition();
}
