#pragma once
#include <limits>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

// Bosses that an activity offers for some time, by difficulty.
class OldOnesInfo {
 public:
  using Offer = Shared<Proto::CS::OldOnesActiveInfo>;

  int32 activeStartTime = 0, activeEndTime = 0;  // server time, s
  int32 angerValue = 0;
  Offer selectOldOnesInfo;

  void HandleGetOldOnesActiveInfoRes();  // opens the screen
  void SetActiveTime(int32 start, int32 end) { activeStartTime = start, activeEndTime = end; }
  void SetAngerValue(int32 anger) { angerValue = anger; }
  void SetActiveList(const std::vector<Offer>& offers);
  void SetSelectActiveInfo(Offer offer) {
    if (offer) selectOldOnesInfo = offer;
  }
  // Difficulties go round, and may lack offers.
  int32 ChangeDifficulty(int32 difficulty) const;  // into their range
  int32 PrevChangeDifficulty(int32 difficulty) const;
  int32 PostChangeDifficulty(int32 difficulty) const;
  const std::vector<Offer>* GetOldOnesActiveList(int32 difficulty) const;  // null when there is nothing at all

 private:
  Map<int32, std::vector<Offer>> activeInfoDic;
  int32 minDifficulty = std::numeric_limits<int32>::max(), maxDifficulty = std::numeric_limits<int32>::min();
};
