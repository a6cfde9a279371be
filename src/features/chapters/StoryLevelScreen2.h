#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

// Chapters and their levels, on maps of their own.
class StoryLevelScreen2 : public ScreenBase {
 public:
  static inline int32 s_NeedOpenLevelInfoId = 0;  // this level is shown at the next refresh
  static void ClearShowChapter() { NOT_SHOWN; }
  static void ShowChapterFromTask(int32 InstId) { NOT_SHOWN; }  // opens on its chapter
  static void ShowChapter(int32 InstId, bool mark, Proto::CS::InstanceType InstType) { NOT_SHOWN; }

  void Refresh() { NOT_SHOWN; }
  void OnOpenChest(Shared<Proto::CS::InstanceOpenChestRes> reply) { NOT_SHOWN; }
  void OnSweep(Shared<Proto::CS::InstanceSweepRes> reply) { NOT_SHOWN; }
};
