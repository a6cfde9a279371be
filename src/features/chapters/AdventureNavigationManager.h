#pragma once
#include "core/Singletons.h"

enum class AdventureRaidType : int32;

// Leads the hero of the city to the ways to play.
class AdventureNavigationManager {
 public:
  static Ptr<AdventureNavigationManager> Instance() { return Singleton<AdventureNavigationManager>::Instance(); }
  void ResetDefaultNavInfo();
  void DoNaviAction(AdventureRaidType raidType);

 private:
  void GoToChapter();
  int32 chapterId_ = 0;  // where the story went on when he was last sent there
};
