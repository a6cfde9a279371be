/*
 * Turns the time a member has been away into items. Expected finds the row for the member's level,
 * limits the time to kMostSeconds, lets Held measure how much of that stretch falls to the altar,
 * and multiplies a freshly drawn group of items by both shares.
 */
#include "features/guild/GuildRewards.h"

#include "battle/flow/SceneDropingManager.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/KnownIds.h"
#include "data/TableEnums.h"
#include "data/data_camp_addtion.pb.h"
#include "data/data_guild_item_produced.pb.h"
#include "features/guild/GuildData.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildAltars.h"

// Clips a period to the stretch asked for: of 11:30 to 13:00, asked from 10:00 until 12:00, 1800
// seconds count. Periods must not overlap, or their common time counts twice.
int64 GuildRewards::Held(DateTime from, DateTime until, const std::vector<AltarOccupyDate>& periods) {
  int64 seconds = 0;
  for (auto& period : periods) {
    const auto begin = DateTime::Parse(period.CrTime);
    if (!begin) continue;
    // Without an end, a period lasts until the midnight after its start. An end that can't be
    // parsed becomes the start, so the period adds nothing.
    const DateTime end =
        period.EndTime.empty() ? begin->Date().AddDays(1) : DateTime::Parse(period.EndTime).value_or(*begin);
    const int64 shared = std::min(end, until) - std::max(*begin, from);
    if (shared > 0) seconds += shared / DateTime::kTicksPerSecond;
  }
  return seconds;
}

Map<int32, int32> GuildRewards::Expected(const GuildHangUpMemberInfo& member, const std::vector<AltarOccupyDate>& held,
                                         bool isOwn) {
  auto data = DataManager::Instance();
  Map<int32, int32> rewards;
  auto row = data->GetGuildItemProducedByLevel(member.Level);
  if (!row) return rewards;
  const DateTime from = TimeUtil::GetDate(member.GoddessRes->CreateTime);
  const DateTime until = std::min(from.AddSeconds(kMostSeconds), TimeUtil::GetDate());
  // Whole periods count, a begun one doesn't: 3500 seconds at a timel of 600 give 5.
  auto periods = [&](int64 seconds) { return row->timel() > 0 ? static_cast<int32>(seconds / row->timel()) : 0; };
  const int32 all = periods((until - from) / DateTime::kTicksPerSecond);
  const int32 atAltar = periods(Held(from, until, held));

  auto guild = Store()->GuildNetInfo();
  auto camp = data->GetCampAddtionBycampid(isOwn ? guild->guildCamp : guild->enemyGuildCamp);
  auto percent = [&](GlobalType type) { return Ex::ParseFloat(data->GetGlobalValue(type, "100"), 100) / 100; };
  const float altar = percent(GlobalType::GuildAltarBuff), whole = percent(GlobalType::GuildSaHelpAddtion);
  for (auto& drop : SceneDropingManager::DropItemByGroup(Ex::ParseInt(row->drop()))) {
    int32 weight = 100;
    if (camp && drop.Id() == kSacrificeCoin) weight = camp->sacrifice_addtion();
    if (camp && drop.Id() == kRescueCoin) weight = camp->redeem_addtion();
    // With a Count of 2, all 10 and atAltar 4, an altar of 1.5 gives 1.5 * 8 + 12 = 24. A whole of
    // 1 and a weight of 50 then leave 12.
    const float count =
        altar * static_cast<float>(drop.Count * atAltar) + static_cast<float>(drop.Count * (all - atAltar));
    rewards[drop.Id()] += ToInt(static_cast<float>(weight) / 100 * (whole * count));
  }
  return rewards;
}
