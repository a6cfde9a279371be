/*
 * Groups the offers by difficulty and keeps the lowest and highest one, between which the screen
 * steps in a circle.
 */
#include "features/chapters/OldOnesInfo.h"

#include "cs/cs_old_ones.pb.h"
#include "ui/GameUIRoots.h"

class OldOnesActiveScreen;

void OldOnesInfo::HandleGetOldOnesActiveInfoRes() { GameUIRoots::Open<OldOnesActiveScreen>(); }

void OldOnesInfo::SetActiveList(const std::vector<Offer>& offers) {
  activeInfoDic.clear();
  // Both limits start reversed, so the first offer sets them both. Offers of difficulty 1, 1 and 3
  // give the range 1 to 3, with two offers under 1 and none under 2.
  minDifficulty = std::numeric_limits<int32>::max();
  maxDifficulty = std::numeric_limits<int32>::min();
  for (auto& offer : offers) {
    activeInfoDic[offer->difficulty()].push_back(offer);
    minDifficulty = std::min(minDifficulty, offer->difficulty());
    maxDifficulty = std::max(maxDifficulty, offer->difficulty());
  }
}

int32 OldOnesInfo::ChangeDifficulty(int32 difficulty) const {
  return difficulty > maxDifficulty ? maxDifficulty : std::max(difficulty, minDifficulty);
}
int32 OldOnesInfo::PrevChangeDifficulty(int32 difficulty) const {
  // In a range of 1 to 3, going back from 1 leads to 3, and going on from 3 leads to 1.
  return difficulty - 1 < minDifficulty ? maxDifficulty : difficulty - 1;
}
int32 OldOnesInfo::PostChangeDifficulty(int32 difficulty) const {
  return difficulty + 1 > maxDifficulty ? minDifficulty : difficulty + 1;
}

const std::vector<OldOnesInfo::Offer>* OldOnesInfo::GetOldOnesActiveList(int32 difficulty) const {
  auto* easiest = activeInfoDic.Find(minDifficulty);
  if (!easiest) {
    Console::Error("The server has no data on the challenge of the old ones");
    return nullptr;
  }
  auto* wanted = activeInfoDic.Find(ChangeDifficulty(difficulty));
  // A gap inside the range falls back to the lowest difficulty: with offers at 1 and 3, asking for
  // 2 gives those of 1.
  return wanted ? wanted : easiest;
}
