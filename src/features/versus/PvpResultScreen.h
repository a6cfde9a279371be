#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class Label;
class PvpResultScreenControl;

// What a duel has brought: the rank that it leads to and the way to the next, rewards and deeds.
class PvpResultScreen final : public Screen<PvpResultScreenControl> {
 public:
  static void Show();                    // once the server has taken the result
  static void BackToCity(bool toDuels);  // out of the room; and there to the screen of duels

  void OnLoadSuccess() override;

 private:
  void OnClickMainCity();
  void OnClickBackRoom();
  void OnClickOnceMore();
  void OnClickInfo();
  Routine ShowResult();
  void ShowReward(const Proto::CS::PVPRank& rank);
  void ShowDrops();
  void UpdateShowInfo();
  void UpdateRankLevel(const Proto::CS::PVPRank& rank);
  Routine CountExp(int32 from, int32 to);
};
