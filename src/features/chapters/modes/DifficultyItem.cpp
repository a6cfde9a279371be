/*
 * Fills the entry of one difficulty from its table row and reports clicks on it. Init stores the
 * callback, fills the widgets and binds the button. A click hands curDiffmode to the callback, and
 * UpdateSelectedDiffmode compares the same field with the owner's choice to light the entry.
 */
#include "features/chapters/modes/DifficultyItem.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "net/NetDataMgr.h"
#include "net/TextKey.h"
#include "ui/SmallWords.h"

void DifficultyItem::Fields(FieldList& f) {
  f("lbDiffName", lbDiffName)("lbDiffLevel", lbDiffLevel)("lbDiffTopLvArea", lbDiffTopLvArea);
  f("spDiffIcon", spDiffIcon)("spDiffBg", spDiffBg)("btnSelectDiff", btnSelectDiff)("goSelectEff", goSelectEff);
  f("goCurModeSign", goCurModeSign);
}

// A stored 0 becomes 1 and a stored 3 stays 3.
int32 DifficultyItem::Present() { return std::max(Store()->DifficultyMode(), 1); }

void DifficultyItem::Init(int32 diffMode, Action<int32> clicked) {
  onClickedDiffMode = std::move(clicked);
  // Forced, so that a repeated Init with the same mode still refreshes the sign of the present
  // difficulty.
  UpdataDiffMode(diffMode, true);
  BindClick(btnSelectDiff, On<&DifficultyItem::onClickSelectDiff>(this));
}

void DifficultyItem::UpdataDiffMode(int32 diffMode, bool force) {
  if (diffMode == curDiffmode && !force) return;
  curDiffmode = diffMode;
  Show(goCurModeSign, diffMode == Present());
  auto row = DataManager::Instance()->GetHardmodeExlevelById(diffMode);
  if (!row) return;
  const auto text = [](const std::string& key, const std::vector<std::string>& args = {}) {
    return GetUIText(key, args);
  };
  lbDiffName->SetText(text(TextKey(static_cast<Proto::Com::RoleDifficultyMode>(row->hardmode_id()))));
  lbDiffLevel->SetText(text("DiffMode_Lv60"));
  // An upper end below 1 means no range and leaves the label empty. Otherwise the lower end is
  // raised to at least 1: 0 and 60 are written as 1 and 60.
  lbDiffTopLvArea->SetText(row->exlevel_max() < 1
                               ? ""
                               : text("DiffMode_TopLvArea", {std::to_string(std::max(row->exlevel_min(), 1)),
                                                             std::to_string(row->exlevel_max())}));
  spDiffIcon->spriteName = row->hardmode_icon();
  spDiffBg->spriteName = row->hardmode_banner();
}

void DifficultyItem::onClickSelectDiff() {
  Click();
  onClickedDiffMode(curDiffmode);
}

void DifficultyItem::UpdateSelectedDiffmode(int32 curSelectMode) { Show(goSelectEff, curSelectMode == curDiffmode); }
