/*
 * Shows a difficulty as a button that is either open or locked. Init settles the lock from the
 * table row and the list of passed modes, and paints the button to match; a click then either
 * calls the owner back or shows the condition as a tip.
 */
#include "features/chapters/modes/DifficultyModeItem.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_difficulty_mode.pb.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

void DifficultyModeItem::Init(DifficultyType type, const std::vector<int32>& passModelist,
                              Action<DifficultyType> onModeClick) {
  difficultyMode = DataManager::Instance()->GetDifficultyModebyId(static_cast<int32>(type));
  const int32 before = difficultyMode->open_condition();
  // A negative condition opens the mode at once, whatever islocked says. Otherwise the required
  // mode must be in the list and the row not locked: condition 1 with the list {0, 1} opens it
  // only while islocked is false.
  if (before < 0 || (Has(passModelist, before) && !difficultyMode->islocked())) isLocked = false;
  Show(goLocked, isLocked);
  btnMode->color = isLocked ? Color::black : Color::white;
  // The tint is captured by value and set again in the callback, so a locked mode is black under
  // its new picture too.
  CommonUtil::PictureSwitch(btnMode, difficultyMode->mode_icon(),
                            [mode = btnMode, tint = btnMode->color] { mode->color = tint; });
  onModeClick_ = std::move(onModeClick);
  BindClick(btnMode, On<&DifficultyModeItem::OnModeClicked>(this));
  lbCondition->SetText(GetUIText(difficultyMode->open_des()));
}

void DifficultyModeItem::OnModeClicked() {
  if (isLocked) return UISuspendTextMgr::PushCommonTipText(GetUIText(difficultyMode->open_des()));
  onModeClick_(static_cast<DifficultyType>(difficultyMode->id()));
}
