#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class ChestLotteryScreenControl;
class LotteryControl;
class LotteryViewControl;

// Prizes on pedestals, each worn by a hero. All turn, one after another vanishes, and the one that stays is won.
class ChestLotteryScreen final : public Screen<ChestLotteryScreenControl> {
 public:
  using Records = std::vector<Shared<Proto::Com::LotteryRecord>>;
  void HandleLotteryHistory(const Records& records);
  void HandleLotteryResult(Shared<Proto::Com::LotteryRecord> record);
  void EndDraw();                                           // without a prize
  static void Fetch(const Proto::Com::LotteryRecord& won);  // and pays for it
  static void Tell(const Proto::Com::LotteryRecord& won);   // to who no longer sees the pedestals

  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  struct Prize {
    Ptr<Data::ChestLottery> row;
    bool isLeft = true;
    int32 toCome = 0;  // model and effect
    Handle<SceneObject> model, effect;
    Handle<LotteryViewControl> motion;
  };
  void InitLottery();
  void Refresh();
  void RefreshCount();
  void LoadPrize(size_t place);
  void Place(Prize& prize);
  Handle<LotteryControl> PedestalOf(const Prize& prize) const;
  bool IsReady() const;
  void OnClickLottery();
  void StartRot();
  void Announce(size_t place);
  void OnClickMask();
  void ShowTip(bool isEmpty);
  void CloseTip();
  void OnClickShop();
  void OnClickBack();
  void SetDrawing(bool on);

  std::vector<Prize> prizes;
  Records filterLst;
  Shared<Proto::Com::LotteryRecord> untold_;  // won, while the others still vanish
  int32 curLotteryGroup = 1;
  size_t lastLotteryIndex = SIZE_MAX;
  bool isDrawing = false;
};
