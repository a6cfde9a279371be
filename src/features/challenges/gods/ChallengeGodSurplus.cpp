/*
 * Writes entries left and in total into the label; while CountEntries has no numbers, the old text
 * stays.
 */
#include "features/challenges/gods/ChallengeGodSurplus.h"

#include "features/challenges/gods/ChallengeGodScreenControl.h"
#include "features/challenges/gods/GodRules.h"

void ChallengeGodSurplus::UpdateItemInfo() {
  int32 left = 0, total = 0;
  if (GodRules::CountEntries(left, total))
    Get<ChallengeGodScreenControl>()->lbSurplusTime->SetText(std::to_string(left) + "/" + std::to_string(total));
}
