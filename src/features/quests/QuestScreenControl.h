/*
 * Binds the widgets of the quest screen by name: two tab buttons with their red points, the effect
 * that marks the chosen tab, and one panel for each tab.
 */
#pragma once
#include "features/quests/QuestPanels.h"

class QuestScreenControl final : public UIControlBase {
 public:
  Handle<Button> btnDailyQuest, btnChapterQuest;  // each with "goLock", "goUnSelect" and "goSelect"
  Handle<SceneObject> goSelectEff;                // moves to the tab that is chosen
  Handle<SceneObject> dailyQuestRedPoint, chapterQuestRedPoint;
  Handle<DailyQuestPanel> dailyQuestPanel;
  Handle<ChapterQuestPanel> chapterQuestPanel;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // Of these fields goSelectEff alone is marked Optional.
    f("btnDailyQuest", btnDailyQuest)("btnChapterQuest", btnChapterQuest)("goSelectEff", goSelectEff, Optional);
    f("dailyQuestRedPoint", dailyQuestRedPoint)("chapterQuestRedPoint", chapterQuestRedPoint);
    f("dailyQuestPanel", dailyQuestPanel)("chapterQuestPanel", chapterQuestPanel);
  }
};
