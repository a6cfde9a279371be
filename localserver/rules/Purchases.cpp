/*
 * Sells offers to a role and keeps count of what it has bought, per key and calendar span. A count
 * is stored with the number of its span, and Bought ignores it once that number has changed, so
 * nothing has to be reset when a day, week or month ends.
 */
#include "localserver/rules/Purchases.h"

#include <chrono>

#include "cs/cs_def.pb.h"
#include "localserver/rules/Days.h"

namespace local {

using namespace std::chrono;

// The cast relies on the order of the enum; numbers outside 1 to 3 mean no renewal.
Span SpanOf(int32 limitType) { return limitType >= 1 && limitType <= 3 ? static_cast<Span>(limitType) : Span::Ever; }
int32 Number(Span span) {
  const int32 day = Today();
  const year_month_day date = sys_days(days(day));
  switch (span) {
    case Span::Day: return day;
    // Day 0 was a Thursday: day 3, a Sunday, is still in week 0, and day 4 begins week 1.
    case Span::Week: return (day + 3) / 7;  // from Monday on
    case Span::Month:
      return static_cast<int32>(date.year()) * 12 + static_cast<int32>(static_cast<unsigned>(date.month()));
    default: return 0;
  }
}

int64 EndOf(Span span) {
  const sys_days today{days(Today())};
  const year_month_day date = today;
  sys_days end = today + days(1);
  if (span == Span::Ever) return 0;
  // On a Monday this adds 7 days, on a Sunday 1.
  if (span == Span::Week) end = today + days(7 - (Today() + 3) % 7);
  if (span == Span::Month) end = sys_days((date.year() / date.month() + months(1)) / 1);
  return BeginOfDay(static_cast<int32>(end.time_since_epoch().count()));
}

int64 Bought(Role& role, const std::string& key, int32 span) {
  auto known = role.purchases.Find(key);
  return known && known->span == span ? known->count : 0;
}
void Note(Role& role, const std::string& key, int64 count, int32 span) { role.purchases[key] = {count, span}; }

std::vector<Goods> Times(std::vector<Goods> goods, int32 count) {
  for (auto& part : goods) part.count *= count;
  return goods;
}

int32 Sell(Session& session, Offer& offer, int32 count) {
  constexpr int32 kMostAtOnce = 9999;
  Role& role = *session.Role();
  const int32 span = Number(offer.span);
  const int64 bought = Bought(role, offer.key, span);
  if (count < 1 || count > kMostAtOnce) return Proto::CS::EC_InvalidParameter;
  if (offer.limit > 0 && bought + count > offer.limit) return Proto::CS::EC_RoleReachDailyGainTimesLimit;
  const auto goods = Times(offer.goods, count);
  if (!HasRoomFor(role, goods)) return Proto::CS::EC_ItemBagFull;
  if (offer.price.count > 0) {
    // Paying comes after all other checks, as nothing below gives the price back. The product is
    // tested in 64 bits before it is computed in 32.
    if (int64{offer.price.count} * count > INT32_MAX || !Pay(session, {{offer.price.id, offer.price.count * count}}))
      return offer.price.id == kGold ? Proto::CS::EC_RoleGoldNoEnough : Proto::CS::EC_RoleDiamondNoEnough;
  }
  Note(role, offer.key, bought + count, span);
  offer.goods = Grant(session, goods);
  return 0;
}

}  // namespace local
