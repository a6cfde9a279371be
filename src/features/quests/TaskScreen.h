#pragma once
#include <string>

#include "Forward.h"
#include "ui/ScreenBase.h"

// The book of story and branch tasks.
class TaskScreen : public ScreenBase {
 public:
  void ShowBranchScreen() { NOT_SHOWN; }

  // ---- What every screen with tasks needs (TaskActions.cpp)
  static std::string GetTaskConditionComboText(int32 conIndex, const Data::Quest& task);  // with its progress
  static void OnTaskGo(const Data::Quest& task);                                          // to where it is done
  static void OnTaskCommit(const Data::Quest& task);
  static int32 GetQuestExpPrize(const Data::Quest& task);  // for the role's level
  static int32 GetQuestGoldPrize(const Data::Quest& task);
};
