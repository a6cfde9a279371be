// What a new role is offered on each of its first seven days. The newer event of those days stands in Events.cpp.
#include "localserver/replies/SevenDayParty.h"

#include "com/com_activity.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_operation_activity.pb.h"
#include "data/data_seven_day.pb.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Leftovers.h"
#include "localserver/rules/Purchases.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::SevenDay> kDays("seven_day");

int32 LastDay(const Role& role) { return DayOf(static_cast<int64>(role.info->create_role_time())) + 6; }
int64 SecondsLeft(const Role& role) { return BeginOfDay(LastDay(role) + 1) - UnixTime(); }
bool HasCome(const Role& role, int32 day) { return SecondsLeft(role) > 0 && SecondsLeft(role) <= (8 - day) * kDay; }

std::string GiftOf(int32 day) { return "party/" + std::to_string(day); }
std::string OfferOf(int32 day) { return "party/" + std::to_string(day) + "/offer"; }

// Reads "1001$5" or, for one job only, "1003$1001$5".
std::vector<Goods> GoodsFor(const Role& role, const std::string& text) {
  std::vector<Goods> goods;
  for (auto& entry : Split(Replace(text, ",", ";"), ';')) {
    auto parts = Split(entry, '$');
    if (parts.size() == 3 && Ex::ParseInt(parts[0]) == role.info->role_job()) parts.erase(parts.begin());
    if (parts.size() == 2) goods.push_back({Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1])});
  }
  return goods;
}

int32 Show(Session& session, OperationActivitySevenDayDailyRes& reply) {
  Role& role = *session.Role();
  if (SecondsLeft(role) <= 0) return EC_OperationActivityNotOpen;
  reply.set_active_count_down(SecondsLeft(role));
  for (auto& row : kDays.Rows()) {
    auto& day = *reply.add_day_info();
    day.set_day_index(row.id());
    day.set_is_received(Bought(role, GiftOf(row.id())) > 0);
    day.set_buy_num(static_cast<int32>(Bought(role, OfferOf(row.id()))));
  }
  return 0;
}

int32 Claim(Session& session, const OperationActivitySevenDayReceiveRewardReq& request,
            OperationActivitySevenDayReceiveRewardRes& reply) {
  Role& role = *session.Role();
  auto* day = kDays.Find(request.day_index());
  if (!day || !HasCome(role, day->id())) return EC_OperationActivityNotOpen;
  if (Bought(role, GiftOf(day->id())) > 0) return EC_RoleAlreadyReceivedReward;
  Note(role, GiftOf(day->id()), 1);
  Grant(session, GoodsFor(role, day->daily_reward_item()));
  reply.set_day_index(day->id());
  return 0;
}

int32 Buy(Session& session, const OperationActivitySevenDayBuyReq& request, OperationActivitySevenDayBuyRes& reply) {
  Role& role = *session.Role();
  auto* day = kDays.Find(request.day_index());
  if (!day || !HasCome(role, day->id())) return EC_OperationActivityNotOpen;
  auto goods = GoodsFor(role, day->rush_purchase());
  if (goods.empty()) return EC_InvalidParameter;
  goods.resize(1);
  const int32 price = Ex::ParseInt(Split(day->details(), '$')[0]);
  const int32 code = Sell(session, {OfferOf(day->id()), {kDiamonds, price}, goods, 1});
  reply.set_day_index(day->id());
  reply.set_buy_times(static_cast<int32>(Bought(role, OfferOf(day->id()))));
  return code;
}

}  // namespace

void LeaveParty(Role& role, Leftovers& left) {
  if (left.lastDay > LastDay(role) || SecondsLeft(role) > 0) return;
  for (auto& row : kDays.Rows()) {
    if (Bought(role, GiftOf(row.id())) > 0) continue;
    Note(role, GiftOf(row.id()), 1);
    left.Add(GoodsFor(role, row.daily_reward_item()));
  }
}

std::vector<Replies> SevenDayPartyReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_OperationActivity, CC_OperationActivitySevenDayDailyReq, Show},
               {CT_OperationActivity, CC_OperationActivitySevenDayReceiveRewardReq, Claim},
               {CT_OperationActivity, CC_OperationActivitySevenDayBuyReq, Buy},
           }}};
}

}  // namespace local
