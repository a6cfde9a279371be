#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

// Chapters and their levels, on maps of their own.
class StoryLevelScreen2 : public ScreenBase {
 public:
  static void ClearShowChapter() { NOT_SHOWN; }
  static void ShowChapter(int32 InstId, bool mark, Proto::CS::InstanceType InstType) { NOT_SHOWN; }
};
