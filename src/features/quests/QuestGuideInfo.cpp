/*
 * Rebuilds the list of reminders whose check holds, passing over marked ones; the marks outlive
 * the rebuild, so a dismissed reminder stays away when Init runs again.
 */
#include "features/quests/QuestGuideInfo.h"

#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/data_remind.pb.h"
#include "features/guide/GuideTips.h"

void QuestGuideInfo::Init() {
  guideTipList_.clear();
  for (auto row : DataManager::Instance()->GetRemindList()) {
    if (markTipsSet_.contains(row->id())) continue;
    Guard("a reminder", [&] {
      auto tips = MakeShared<GuideTips>(row);
      const bool isOn = tips->CheckTips();
      Console::Info("Reminder " + std::to_string(row->id()) + (isOn ? " is on" : " is off"));
      if (isOn) guideTipList_.push_back(tips);
    });
  }
}

void QuestGuideInfo::RemoveGuideTips(Shared<GuideTips> tips, bool mark) {
  // A tip that is absent or no longer listed ends here, so it is neither marked nor announced.
  if (!tips || std::erase(guideTipList_, tips) == 0) return;
  if (mark) AddMarkTips(tips->Id());
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::QuestGuideTips_UpdateTips, 0);
}

void QuestGuideInfo::RemoveGuideTipsByType(int32 remindId) {
  for (auto& tips : Tips(guideTipList_))
    if (tips->Id() == remindId) return RemoveGuideTips(tips, false);
}
