#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

// An offer that lasts only for a while.
struct PushGiftInfo {
  Shared<Proto::CS::AdvertGiftInfo> info;
  Ptr<Data::PushGift> data;
  double GetRemainSecond() const;  // below 0: over
  bool IsOverdue() const { return GetRemainSecond() < 0; }
};

class PushGiftManager {
 public:
  std::vector<Shared<PushGiftInfo>> PushGiftInfoList;  // the latest first
  void AddGift(Shared<Proto::CS::AdvertGiftInfo> gift);
  void HandleGiftInfoList(Shared<Proto::CS::ResAdvertGiftInfoList> reply);
  void HandleGiftBuy(int32 id);
  Shared<PushGiftInfo> GetLastGiftInfo() const;  // that ends first; absent when none can be bought
};
