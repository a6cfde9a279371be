#include "localserver/rules/Days.h"

#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_passport_activity.pb.h"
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
#include "localserver/replies/TaskBook.h"
#include "localserver/replies/TeamBattle.h"
#include "localserver/replies/Trials.h"
#include "localserver/rules/Leftovers.h"
#include "localserver/rules/Seasons.h"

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

// What was begun or shut while the clock was ahead would wait until that time comes: it counts as begun now.
static void ReturnToPresent(House& house, Role& role) {
  const int32 present = SeasonId(), today = Today();
  const int64 now = UnixTime();
  auto noLaterThan = [](auto latest, auto&... values) {
    ((values = std::min(values, static_cast<std::decay_t<decltype(values)>>(latest))), ...);
  };
  noLaterThan(present, role.trial.season, role.climbSeason, role.teamBattles.season, role.floors.season,
              role.coinSeason);
  noLaterThan(GodSeason(), role.gods.season);
  auto& duels = role.duels.seasons;
  while (!duels.empty() && duels.back().id > present) {
    if (duels.size() > 1 && duels.end()[-2].id >= present)
      duels.pop_back();
    else
      duels.back().id = present;
  }
  auto& pass = *role.passport;
  pass.set_activity_id(std::min(pass.activity_id(), PassSeason()));
  pass.set_last_refresh_time(std::min<int64>(pass.last_refresh_time(), BeginOfDay(today)));
  for (auto& guild : house.guilds.all) {
    noLaterThan(present, guild.season);
    for (auto& member : guild.members) noLaterThan(now, member.since);
    for (auto& altar : guild.held) noLaterThan(DateHere(), altar.CrTime, altar.EndTime);
  }

  noLaterThan(today, role.events.firstDay);
  noLaterThan(DateHere(), role.events.chargeTime);
  for (auto& [chapter, since] : role.idleSince) noLaterThan(now, since);
  role.info->set_create_role_time(std::min<int64>(role.info->create_role_time(), now));
  if (role.info->last_camp_gift_time() > now) role.info->clear_last_camp_gift_time();
  for (auto& [key, purchase] : role.purchases)
    if (key.starts_with("card/") || key.starts_with("daily/")) {  // days that are paid for, and those that were claimed
      noLaterThan(now + (key == "daily/week" ? 7 * kDay : 0), purchase.count);
      noLaterThan(today - 1, purchase.span);
    }
}

// A clock can be wrong for an evening. A day that comes after a later one is such an evening, or follows one: nobody
// knows which of them was wrong before the next day. Until then nothing ends but the tasks of the day itself.
void BeginNewDay(Session& session) {
  Role& role = *session.Role();
  Leftovers left;
  left.lastDay = std::exchange(role.day, Today());
  if (left.lastDay == Today()) return;
  const bool isNew = left.lastDay == 0, goesOn = left.lastDay < Today();
  if (goesOn && !isNew) ReturnToPresent(session.house, role);
  EndSeasons(session.house);
  if (isNew) return;
  for (auto* leave : {LeavePassport, LeaveQuests}) leave(role, left);
  if (goesOn) {
    const int32 later = std::exchange(role.laterDay, 0);
    if (later <= Today()) left.lastDay = std::max(left.lastDay, later);  // the clock was behind since
    BeginDay(role);
    TellRole(session);
    for (auto* leave : {LeaveEvents, LeaveVersion, LeaveParty, LeaveTaskBook, LeaveCards, LeaveLotteries})
      leave(role, left);
  } else {
    role.laterDay = std::max(role.laterDay, left.lastDay);
  }
  GrantExperience(session, left.experience);
  std::erase_if(left.goods, [](auto& one) { return one.count <= 0; });
  if (!left.goods.empty()) Mail(role, "mail_council", "mail_left", left.goods);
  session.Send(CT_Mail, CC_MailGetRes, RecMailList{role.mails});
}

}  // namespace local
