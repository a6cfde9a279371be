#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

// Daily quests and those of the chapter.
class QuestScreen : public ScreenBase {
 public:
  static void OpenQuestScreenByQuestType(Proto::Com::QuestType type) { NOT_SHOWN; }
};
