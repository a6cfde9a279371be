#pragma once
#include "features/quests/QuestPanels.h"

class QuestScreenControl final : public UIControlBase {
 public:
  Handle<Button> btnDailyQuest, btnChapterQuest;  // each with "goLock", "goUnSelect" and "goSelect"
  Handle<SceneObject> dailyQuestRedPoint, chapterQuestRedPoint;
  Handle<DailyQuestPanel> dailyQuestPanel;
  Handle<ChapterQuestPanel> chapterQuestPanel;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnDailyQuest", btnDailyQuest)("btnChapterQuest", btnChapterQuest)("dailyQuestRedPoint", dailyQuestRedPoint);
    f("chapterQuestRedPoint", chapterQuestRedPoint)("dailyQuestPanel", dailyQuestPanel);
    f("chapterQuestPanel", chapterQuestPanel);
  }
};
