#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class GoodsAdScreenControl;
struct PayStateInfo;

// Adverts over the whole screen, one after another, each with a way to what it offers.
class GoodsAdScreen final : public Screen<GoodsAdScreenControl> {
 public:
  enum class GoodsAdState : int32 { Normal, GoodsAd1, GoodsAd2, GoodsAd3, ActivityAd1 = 11, ActivityAd2 };
  enum class PushAdState : int32 { Normal, PushAd1, PushAd2 };

  // By itself it shows as many of the events as the server says, others each time.
  void ShowGoodsAd(bool isAutoPush);
  static bool HaveGoodsAd();
  static bool CheckShowAutoAd();
  static void CheckAddupTaskState();

  void OnLoadSuccess() override;

 private:
  void showNextAd();
  void initAutoActivity();
  void ShowFashions();
  void ShowTasks();
  void ShowLottery();
  void OnClickBuy();
  void OnClickFashions();
  void OnClickTasks();

  static inline bool addupTaskNotOpen = true;  // that event isn't running

  Ptr<Data::Transactions> goodsData;
  GoodsAdState curState = GoodsAdState::Normal;
  PushAdState curPushState = PushAdState::Normal;
  bool bAutoPush = false;
  Action<> showAd1, showAd2;
};
