#include "localserver/rules/Days.h"

#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_mail.pb.h"
#include "localserver/replies/Activities.h"
#include "localserver/replies/Endless.h"
#include "localserver/replies/Events.h"
#include "localserver/replies/GodChallenge.h"
#include "localserver/replies/Guild.h"
#include "localserver/replies/HeadIcons.h"
#include "localserver/replies/InstanceRanks.h"
#include "localserver/replies/Lotteries.h"
#include "localserver/replies/Passport.h"
#include "localserver/replies/Quests.h"
#include "localserver/replies/SevenDayParty.h"
#include "localserver/replies/Shops.h"
#include "localserver/replies/TeamBattle.h"
#include "localserver/replies/Trials.h"
#include "localserver/rules/Leftovers.h"

using namespace Proto::CS;

namespace local {

// Gives the prizes of seasons that are over, and lets their scores begin anew. Seasons that go on are left alone.
static void EndSeasons(House& house) {
  for (auto* end : {EndClimbs, EndFloors, EndGods, EndGuilds, EndNests, EndSouls, EndTrials}) end(house);
}

void BeginDay(Role& role) {
  constexpr int32 kPassesADay = 3, kPower = 120;  // enough for all levels of the day
  auto& info = *role.info;
  if (DayOf(info.endless_cloister_last_refresh_reward_time()) == Today()) return;
  const auto midnight = static_cast<int32>(BeginOfDay(Today()));
  info.set_endless_cloister_last_refresh_reward_time(midnight);
  info.set_endless_cloister_talent_last_refresh_reward_time(midnight);
  info.clear_endless_cloister_receive_reward_cnt();
  info.clear_endless_cloister_talent_receive_reward_cnt();
  info.set_power(std::max(info.power(), kPower));
  info.mutable_daily_level_info()->set_pass_limit(kPassesADay);
  info.mutable_daily_level_info()->clear_pass_cnt();
  info.clear_buy_power_count();
  if (info.get_savior_sacrifice_present()) {  // the next one is for other souls
    info.clear_get_savior_sacrifice_present();
    info.clear_scrifice_times();
    info.clear_savior_times();
  }
}

void BeginNewDay(Session& session) {
  Role& role = *session.Role();
  Leftovers left;
  left.lastDay = std::exchange(role.day, Today());
  if (left.lastDay == Today()) return;
  EndSeasons(session.house);
  if (left.lastDay == 0 || left.lastDay > Today()) return;
  BeginDay(role);
  TellRole(session);
  for (auto* leave : {LeavePassport, LeaveQuests, LeaveEvents, LeaveVersion, LeaveParty, LeaveCards, LeaveLotteries})
    leave(role, left);
  GrantExperience(session, left.experience);
  std::erase_if(left.goods, [](auto& one) { return one.count <= 0; });
  if (!left.goods.empty()) Mail(role, "mail_council", "mail_left", left.goods);
  session.Send(CT_Mail, CC_MailGetRes, RecMailList{role.mails});
}

}  // namespace local
