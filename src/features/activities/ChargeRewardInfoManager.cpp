/*
 * Keeps the server's last reply about the first purchase and answers from it whether there was
 * one, how many days ago, and what each day brings. A claim is marked in that stored reply, and
 * both handlers then have the red point checked again.
 */
#include "features/activities/ChargeRewardInfoManager.h"

#include "account/ProxyUser.h"
#include "core/time/DateTime.h"
#include "cs/cs_shop.pb.h"
#include "data/Formatting.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "ui/redpoints/RedPointManager.h"

void ChargeRewardInfoManager::HandleChargeRewardInfoRes(Shared<Proto::CS::ChargeRewardCheckRes> reply) {
  info_ = std::move(reply);
  RedPointManager::Instance()->CheckChargeReward();
}

void ChargeRewardInfoManager::HandleChargeRewardClaimRes(const Proto::CS::ChargeRewardClaimRes& reply) {
  for (auto& day : *info_->mutable_dayinfos()) {
    if (day.dayid() != reply.dayid()) continue;
    day.set_claim(true);
    break;
  }
  RedPointManager::Instance()->CheckChargeReward();
}

bool ChargeRewardInfoManager::IsCharged() const { return !info_->chargetime().empty() && info_->chargetime() != "0"; }

// The server writes its local time.
int32 ChargeRewardInfoManager::GetChargeDayCount() const {
  auto charged = IsCharged() ? DateTime::Parse(info_->chargetime()) : std::nullopt;
  if (!charged) return -1;
  // Counts calendar days, not spans of 24 hours: a purchase at 23:00 is one day old at 01:00. A
  // time that can't be parsed gives -1 as well.
  const int64 days = (*charged - DateTime(1970, 1, 1)) / DateTime::kTicksPerSecond / 86400;
  return Ex::Convert2DayIndex_CCT(ProxyUser::Instance()->ServerTime()) - static_cast<int32>(days);
}

Map<int32, int32> ChargeRewardInfoManager::GetRewardByDay(int32 day) const {
  Map<int32, int32> items;
  if (day < 1 || day > info_->reward_size()) return items;
  // "101,5;102,1;101,2" gives 101 -> 7 and 102 -> 1; a part that isn't two numbers is skipped.
  for (auto& part : Split(info_->reward(day - 1), ';')) {
    auto pair = Split(part, ',');
    auto id = ParseNumber<int32>(pair.front()), count = ParseNumber<int32>(pair.back());
    if (pair.size() == 2 && id && count) items[*id] += *count;
  }
  return items;
}

bool ChargeRewardInfoManager::IsClaimed(int32 day) const {
  for (auto& known : info_->dayinfos())
    if (known.dayid() == day) return known.claim();
  return false;
}
