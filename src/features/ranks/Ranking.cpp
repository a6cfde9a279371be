/*
 * Turns the replies held in the store into one Ranking that a screen can show, whatever mode they
 * belong to. RankingOf picks a builder by type; the builder checks that the replies it needs have
 * come, gives nothing if one lacks, and otherwise copies times, rows, the player's own place and
 * the reward bands into a fresh Ranking. Templates serve the modes whose messages have the same
 * shape but other names for their lists. No state is kept here, so asking again after a new reply
 * gives the new picture.
 */
#include "features/ranks/Ranking.h"

#include "account/ProxyUser.h"
#include "app/Presets.h"
#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_combat_rank.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_rank_stage.pb.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/RankSeason.h"
#include "net/records/ServerTimeRes.h"

using enum RankType;

namespace {

// A start of 0 means that only the end is known, so the text names that moment and the server's
// zone instead of a period.
std::string TimeFrame(int64 start, int64 end) {
  if (start == 0) return GetUIText("UICommon_TimeSeasonFinish", {ServerMoment(end), ServerZone()});
  return GetUIText("uiRank_lbSeasonTime") + "\n" + ServerPeriod(start, end);
}

// Works on any list whose rows have rank_area and rewards. The area is copied as text and read
// later by RankBand::Places.
template <class Rewards>
std::vector<RankBand> BandsOf(const Rewards& rewards) {
  std::vector<RankBand> bands;
  for (auto& row : rewards) {
    RankBand band{row.rank_area(), {}};
    for (auto& item : row.rewards()) band.rewards.emplace_back(item.itemid(), item.itemcount());
    bands.push_back(std::move(band));
  }
  return bands;
}
// The rewards of a stage, however the season calls their list.
template <class Season>
std::vector<RankBand> BandsOf(const Season& season, int32 key) {
  for (auto& entry : season.reward_list()) {
    // The first entry with the key wins. If none has it, the result is empty, which a Ranking
    // takes as places that bring nothing.
    if (entry.key() != key) continue;
    // Settled while compiling, for each type of season: the branch not taken may name a method
    // that the message lacks, which a plain if wouldn't allow.
    if constexpr (requires { entry.value().rewards(); })
      return BandsOf(entry.value().rewards());
    else
      return BandsOf(entry.value().reward_list());
  }
  return {};
}

// Each row becomes a RankEntry through the constructor for its own type, in the order the list
// has. A new kind of row needs such a constructor in RankRows.h.
template <class Rows>
std::vector<RankEntry> RowsOf(const Rows& rows) {
  return {rows.begin(), rows.end()};
}

// The ranking of a mode with a season, points and rewards by stage.
template <class Season, class List>
std::optional<Ranking> Scores(const Shared<Season>& season, const Shared<List>& list, int32 key) {
  // Both replies are needed, since the times and the bands come from the season and the rows from
  // the list. With one of them there is no half-filled ranking.
  if (!season || !list) return std::nullopt;
  Ranking ranking;
  ranking.seasonTime = TimeFrame(season->start_time(), season->end_time());
  if constexpr (requires { list->rank_list(); })
    ranking.rows = RowsOf(list->rank_list());
  else
    ranking.rows = RowsOf(list->ranklist());
  ranking.place = list->user_rank();
  ranking.value = std::to_string(list->host_score());
  ranking.bands = BandsOf(*season, key);
  return ranking;
}

// Three rankings share one season and one list in the store; the type and the camp choose just the
// rewards.
std::optional<Ranking> Invasion(RankType type, int32 camp) {
  auto season = Store()->invadeSeasonInfoRes;
  auto list = Store()->invadeRankListRes;
  if (!season || !list) return std::nullopt;
  Ranking ranking;
  ranking.seasonTime = TimeFrame(season->start_time(), season->end_time());
  ranking.rows = RowsOf(list->ranklist());
  ranking.place = list->user_rank();
  ranking.value = std::to_string(list->cur_num());
  // Four keys for each type, counted from 1. For Score, camp 0 gives 1 and camp 3 gives 4; a type
  // one above Score begins at 5, so its camp 2 gives 7. The order of these types in RankType
  // therefore matters.
  ranking.bands = BandsOf(*season, 4 * (static_cast<int32>(type) - static_cast<int32>(Score)) + camp + 1);
  ranking.lastBandServesOthers = true;
  return ranking;
}

// Unlike the others, the season and the rewards come from ProxyUser and may belong to different
// rankings, so their ids are compared below.
std::optional<Ranking> GodChallenge() {
  auto list = Store()->COGRankLst;
  auto season = ProxyUser::Instance()->RankSeason;
  auto rewards = ProxyUser::Instance()->RankReward;
  if (!list || !season || !rewards) return std::nullopt;
  Ranking ranking;
  ranking.seasonTime = TimeFrame(season->RankStart, season->RankEnd);
  ranking.rows = RowsOf(list->RecordData);
  if (auto own = list->SelfRecord) {
    ranking.place = own->RankIndex;
    ranking.value = own->PassTime ? own->GetPassTime() : "--";
  } else {
    // Place stays 0 and the value empty; the flag keeps the rule for the last band from giving a
    // reward to somebody without a record.
    ranking.hasOwnRecord = false;
  }
  // Rewards of another season, or none for this level, leave the bands empty while the rows are
  // still shown.
  auto* bands = season->RankId == rewards->RankId ? rewards->RankRewardMap.Find(list->LvId) : nullptr;
  if (bands)
    for (auto& [area, text] : *bands) {
      // The second number here is the first place beyond the band, while RankBand counts its last
      // place in. "4,11" becomes "4,10", and "1,2" becomes "1,1", which reads as a single place.
      // Without the step down, neighbouring bands would share a place.
      const auto [first, end] = RankBand::Places(area);  // up to the one before
      const std::string last = first == end ? "" : "," + std::to_string(end - 1);
      ranking.bands.push_back(RankBand{std::to_string(first) + last, RankBand::GetItems(text)});
    }
  ranking.lastBandServesOthers = true;
  return ranking;
}

// The season and the list have to be chosen by the same flag, or the rows of one mode would stand
// beside the rewards of the other.
std::optional<Ranking> Endless(bool isOfTalents) {
  auto season = isOfTalents ? Store()->endlessTalentSeasonInfo : Store()->endlessSeasonInfo;
  auto list = isOfTalents ? Store()->endlessTalentRankList : Store()->endlessRankList;
  if (!season || !list) return std::nullopt;
  Ranking ranking;
  ranking.seasonTime = TimeFrame(season->start_time(), season->end_time());
  ranking.rows = RowsOf(list->ranklist());
  ranking.place = list->user_rank();
  // A total time of 0 means no run yet and shows as dashes. The layer is set even then, so its
  // label isn't hidden.
  ranking.value = list->total_time() ? Ex::FormatMs(list->total_time(), 2) : "--";
  ranking.layer = std::to_string(list->cur_step());
  ranking.bands = BandsOf(season->reward_list());
  ranking.lastBandServesOthers = true;
  return ranking;
}

// The entry counts the stages open to the player's own level, and the id of the stage is the key
// of its rewards. An entry past the end gives key 0; unless the season lists that key, the ranking
// comes without bands.
std::optional<Ranking> Trial(int32 entry) {
  auto& role = AppGlobal::OwnRole();
  auto stages = DataManager::Instance()->GetRankStageByLevels(role.level(), role.top_level());
  const int32 key = entry < static_cast<int32>(stages.size()) ? stages[static_cast<size_t>(entry)]->id() : 0;
  return Scores(Store()->ttobSeasonInfoRes, Store()->ttobRankListRes, key);
}

// There is no season here: the time text and the bands stay empty, and the list alone is enough.
std::optional<Ranking> OneLevel() {
  auto list = Store()->instanceRankList;
  if (!list) return std::nullopt;
  Ranking ranking;
  ranking.rows = RowsOf(list->ranklist());
  ranking.place = list->user_rank();
  ranking.value = list->total_time() ? Ex::FormatMs(static_cast<int32>(list->total_time()), 2) : "--";
  ranking.layer = std::to_string(list->cur_step());
  return ranking;
}

std::optional<Ranking> CombatPower() {
  auto list = Store()->CombatRankList;
  if (!list) return std::nullopt;
  Ranking ranking;
  ranking.rows = RowsOf(list->ranklist());
  ranking.place = list->user_rank();
  // The player's own power comes from his role, not from the list, so it may differ from what his
  // row in the ranking says.
  ranking.value = std::to_string(Store()->RoleBaseInfo->combat_power());
  return ranking;
}

// Fills guilds and leaves rows empty; isOfGuilds tells the screen which to read. The season must
// have come too, though just its presence counts.
std::optional<Ranking> Guilds() {
  if (!Store()->guildSeasonInfoRes || !Store()->guildRankListRes) return std::nullopt;
  Ranking ranking;
  ranking.isOfGuilds = true;
  ranking.guilds = Store()->resGuildInfos;
  ranking.place = Store()->guildRankListRes->user_rank();
  return ranking;
}

}  // namespace

// What the entry means depends on the type: a camp for the three invasion rankings, 1 for the
// talents in EndLess, an index of stages for BossRush, and the reward key less one for
// TeamBattleRank and InstanceRankSynthRank. The others ignore it.
std::optional<Ranking> RankingOf(RankType type, int32 entry) {
  switch (type) {
    case CombatRank: return CombatPower();
    case Score:
    case Sacrifice:
    case Help: return Invasion(type, entry);
    case COG: return GodChallenge();
    case EndLess: return Endless(entry == 1);
    case BossRush: return Trial(entry);
    case InstanceRank: return OneLevel();
    case GuildActiveRank: return Guilds();
    case TeamBattleRank: return Scores(Store()->teamBattleSeasonInfoRes, Store()->teamBattleRankList, entry + 1);
    case InstanceRankSynthRank:
      return Scores(Store()->instanceRankSeasonInfoRes, Store()->instanceRankSynthRankListRes, entry + 1);
    // To the caller an unknown type looks the same as a ranking whose replies haven't come.
    default: return std::nullopt;
  }
}
