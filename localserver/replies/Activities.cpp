#include <ctime>

#include "com/com_role.pb.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_pop_event_window.pb.h"
#include "localserver/Goods.h"
#include "localserver/Reply.h"

using namespace Proto::CS;

namespace local {

namespace {

constexpr const char* kReward = "1000,20";  // of each day

int32 Today() {
  constexpr int32 kZone = 8 * 3600;
  return static_cast<int32>((std::time(nullptr) + kZone) / 86400);
}

// A week, and on each of its days what goes on: nothing at present.
int32 GetCalendar(Session& session, ResActivityCalendarInfo& reply) {
  for (int32 day = 0; day < 7; day++) reply.add_info()->set_key(day);
  reply.set_reward(kReward);
  reply.set_is_get(session.Role()->calendarDay == Today());
  return 0;
}
int32 TakeReward(Session& session, ResActivityCalendarReward& reply) {
  if (std::exchange(session.Role()->calendarDay, Today()) == Today()) return EC_RoleAlreadyReceivedReward;
  const auto goods = ReadGoods(kReward);
  Grant(session, goods);
  for (auto& [id, count] : goods) {
    auto& entry = *reply.add_rewards();
    entry.set_key(id);
    entry.set_value(count);
  }
  return 0;
}

int32 GetAnnouncements(Session&, GetPopEventWindowInfoRes& reply) {
  constexpr int32 kToSeason = 4, kPictureOnly = 2;
  auto& event = *reply.add_infos();
  event.set_id(1);
  event.set_festival_title("PopActivity_Season");
  event.set_jump_tab(std::to_string(kToSeason));
  event.set_frequece(EveryDayEnterGame);
  event.set_pop_type(kPictureOnly);
  return 0;
}

}  // namespace

std::vector<Replies> ActivityReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Activity, CC_ActivityCalendarInfoReq, GetCalendar},
               {CT_Activity, CC_ActivityCalendarRewardReq, TakeReward},
               {CT_Activity, CC_GetPopEventWindowInfoReq, GetAnnouncements},
           }}};
}

}  // namespace local
