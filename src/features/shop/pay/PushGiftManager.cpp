/*
 * Keeps the timed offers sent by the server, each paired with its table row. The remaining time is
 * computed anew on each query, so offers run out without being removed.
 */
#include "features/shop/pay/PushGiftManager.h"

#include "core/TimeUtil.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/data_push_gift.pb.h"

// Without a row it has no time.
double PushGiftInfo::GetRemainSecond() const {
  constexpr double kMinute = 60;
  const auto begin = DateTime::Parse(info->starttime());
  if (!data || !begin) return -1;
  // A row of 30 minutes begun 10 minutes ago leaves 1800 - 600 = 1200 seconds.
  return data->exist_time() * kMinute -
         static_cast<double>(TimeUtil::GetDate() - *begin) / static_cast<double>(DateTime::kTicksPerSecond);
}

static Shared<PushGiftInfo> Known(Shared<Proto::CS::AdvertGiftInfo> gift) {
  return MakeShared<PushGiftInfo>(gift, DataManager::Instance()->GetPushGiftById(gift->id()));
}
void PushGiftManager::AddGift(Shared<Proto::CS::AdvertGiftInfo> gift) {
  PushGiftInfoList.insert(PushGiftInfoList.begin(), Known(gift));
}
void PushGiftManager::HandleGiftInfoList(Shared<Proto::CS::ResAdvertGiftInfoList> reply) {
  PushGiftInfoList.clear();
  // Each entry points into the reply and shares its ownership, which keeps the message alive.
  for (auto& gift : *reply->mutable_giftinfolist()) PushGiftInfoList.push_back(Known({reply, &gift}));
}

void PushGiftManager::HandleGiftBuy(int32 id) {
  for (auto& gift : PushGiftInfoList)
    if (gift->info->id() == id && !gift->info->isbuy() && !gift->IsOverdue()) return gift->info->set_isbuy(true);
}

Shared<PushGiftInfo> PushGiftManager::GetLastGiftInfo() const {
  Shared<PushGiftInfo> first;
  // On equal times the earlier entry in the list stays.
  for (auto& gift : PushGiftInfoList)
    if (!gift->info->isbuy() && !gift->IsOverdue() && (!first || gift->GetRemainSecond() < first->GetRemainSecond()))
      first = gift;
  return first;
}
