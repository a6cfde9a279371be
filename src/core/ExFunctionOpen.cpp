/*
 * Passes on DataManager's answer whether a function is open and, when it is closed, shows the
 * reason if the caller and the table row both allow it.
 */
#include "core/ExFunctionOpen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_function_open.pb.h"
#include "ui/GameUIRoots.h"
#include "ui/UISuspendTextMgr.h"

bool ExFunctionOpen::CheckFunctionOpen(FunctionType function, const std::string& tips, bool showTips) {
  constexpr int32 kTellWhy = 2, kAsDialog = 2;
  auto tables = DataManager::Instance();
  std::string reason;
  if (tables->IsFunctionOpen(function, reason)) return true;
  if (!showTips) return false;
  auto row = tables->GetFunctionOpen(function);
  if (!row || row->front_show() != kTellWhy) return false;

  // With the tip "Locked: {0}" and the reason "level 10" the text is "Locked: level 10".
  std::string text = tips.empty() ? reason : Replace(tips, "{0}", reason);
  SoundManager::PlayUISound(UISoundID::NoClick);
  if (Ex::ParseInt(Split(row->open_tips(), ',')[0]) == kAsDialog)
    GameUIRoots::ShowDefDialog(text, nullptr);
  else
    UISuspendTextMgr::PushCommonTipText(text, false);
  return false;
}
