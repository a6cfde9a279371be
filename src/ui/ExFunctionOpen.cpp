/*
 * Answers whether a function of the game is open, in two ways that don't meet. CheckFunctionOpen
 * leaves the verdict to DataManager and words the refusal; the others work it out in ConditionOf
 * from the row's role level or instance, and Refuse tells what is missing.
 */
#include "ui/ExFunctionOpen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_function_open.pb.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

bool ExFunctionOpen::CheckFunctionOpen(FunctionType function, const std::string& tips, bool showTips) {
  constexpr int32 kTellWhy = 2, kAsDialog = 2;
  auto tables = DataManager::Instance();
  std::string reason;
  if (tables->IsFunctionOpen(function, reason)) return true;
  if (!showTips) return false;
  auto row = tables->GetFunctionOpen(function);
  // Rows with another front_show refuse silently.
  if (!row || row->front_show() != kTellWhy) return false;

  std::string text = tips.empty() ? reason : Replace(tips, "{0}", reason);
  SoundManager::PlayUISound(UISoundID::NoClick);
  // The first number of open_tips picks the form: "2,7" opens a dialog, "1" a floating tip.
  if (Ex::ParseInt(Split(row->open_tips(), ',')[0]) == kAsDialog)
    GameUIRoots::ShowDefDialog(text, nullptr);
  else
    UISuspendTextMgr::PushCommonTipText(text, false);
  return false;
}

namespace {
enum class Lock { None, NoRow, Level, Instance };
struct Condition {
  Lock lock;
  int32 difficulty = 0, instance = 0;
};
Condition ConditionOf(FunctionType function) {
  auto store = Store();
  auto row = DataManager::Instance()->GetFunctionOpen(function);
  if (!row) return {Lock::NoRow};
  // A role level decides alone; type_param counts just when it is 0.
  if (row->role_level() != 0) return {store->RoleBaseInfo->level() >= row->role_level() ? Lock::None : Lock::Level};
  auto parts = Split(row->type_param(), ',');
  // type_param holds the difficulty first: "2,15" is instance 15 at difficulty 2. Missing parts
  // become empty strings instead of being read past the end.
  parts.resize(2);
  const int32 difficulty = Ex::ParseInt(parts[0]), instance = Ex::ParseInt(parts[1]);
  return {store->IsInstancePass(instance, difficulty) ? Lock::None : Lock::Instance, difficulty, instance};
}
}  // namespace

bool ExFunctionOpen::IsUnlocked(FunctionType function) { return ConditionOf(function).lock == Lock::None; }

bool ExFunctionOpen::InstanceLockTips(FunctionType function) {
  const auto [lock, difficulty, instance] = ConditionOf(function);
  if (lock == Lock::Level)
    Refuse("UISkillItem_LevelFunOpen",
           {std::to_string(DataManager::Instance()->GetFunctionOpen(function)->role_level())});
  // An instance lock whose level has no row can't be told and lets the player in, unlike
  // IsUnlocked; a missing function row keeps it shut.
  return lock == Lock::Instance ? !TellLevelToWin(instance, difficulty) : lock == Lock::None;
}

bool ExFunctionOpen::TellLevelToWin(int32 level, int32 difficulty) {
  auto data = DataManager::Instance();
  auto row = data->GetInstByIdByDiff(level, difficulty);
  if (row) Refuse("FunctionOpenTipWithStory", {data->GetInstNameWithDiff(row)});
  return static_cast<bool>(row);
}
