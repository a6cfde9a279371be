#include "localserver/replies/Versus.h"

#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/TableEnums.h"
#include "data/data_item.pb.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/MultiplayManager.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/rules/Drops.h"
#include "localserver/rules/Seasons.h"
#include "xml_data/data_PVP_Rank.pb.h"

using namespace Proto::CS;

namespace local {

namespace {

constexpr int32 kWinDrops = 9310;  // what a victory brings, a few times a day
const ServerTable<Data::PVPRank> kRanks("PVP_Rank");
const ServerTable<Data::Item> kItems("item");

int32 MostRewards() { return Ex::ParseInt(GlobalValue(GlobalType::PVPRewardMaxTimes)); }

// The role's present season. A new one begins at the lowest rank.
DuelSeason& SeasonOf(Role& role) {
  auto& seasons = role.duels.seasons;
  if (seasons.empty() || seasons.back().id < SeasonId()) seasons.push_back({.id = SeasonId()});
  return seasons.back();
}

size_t PlaceOf(const DuelSeason& season) {
  auto& rows = kRanks.Rows();
  auto row =
      std::ranges::find_if(rows, [&](auto& row) { return row.rank() == season.rank && row.level() == season.level; });
  return static_cast<size_t>(row - rows.begin());
}

// Adds or takes points, and raises the rank when they are enough. A defeat costs no rank.
void Climb(DuelSeason& season, bool hasWon, std::vector<Goods>& goods, int32 job) {
  auto& rows = kRanks.Rows();
  size_t place = PlaceOf(season);
  season.exp = std::max(0, season.exp + (hasWon ? rows.at(place).success() : -rows.at(place).fail()));
  while (place + 1 < rows.size() && season.exp >= rows[place + 1].exp()) {
    auto& next = rows[++place];
    season.exp -= next.exp();
    season.rank = next.rank();
    season.level = next.level();
    if (std::pair(season.rank, season.level) <= std::pair(season.highRank, season.highLevel)) continue;
    season.highRank = season.rank;
    season.highLevel = season.level;
    for (auto& reward : DrawDrops(next.first_reward(), job)) goods.push_back(reward);
  }
}

void Tell(const DuelSeason& season, PVPRank& rank) {
  rank.set_rank(season.rank);
  rank.set_level(season.level);
  rank.set_curexp(season.exp);
}

int32 Season(Session& session, PVPSeasonInfoRes& reply) {
  auto& season = SeasonOf(*session.Role());
  TellSeason(reply, season.id);
  reply.set_rank(season.rank);
  reply.set_level(season.level);
  return 0;
}

int32 TellHistory(Session& session, const PVPGetHistoryInfoReq& request, PVPGetHistoryInfoRes& reply) {
  Role* role = session.house.roles.Find(request.uid());
  if (!role) return EC_USERNotFoundRole;
  SeasonOf(*role);
  auto& duels = role->duels;
  for (auto& [sign, style] : duels.styles) {
    auto& info = *reply.add_history_infos();
    info.set_job_sign(sign);
    info.set_battle_times(style.battles);
    info.set_success_times(style.wins);
  }
  for (auto at = duels.seasons.rbegin(); at != duels.seasons.rend(); ++at) {  // the present one first
    auto& season = *at;
    auto& info = *reply.add_historyseason_info();
    info.set_seasonid(season.id);
    info.set_game_time(season.time);
    info.set_battle_times(season.battles);
    info.set_success_times(season.wins);
    info.set_highrank(season.highRank);
    info.set_highlevel(season.highLevel);
    info.set_rank(season.rank);
    info.set_level(season.level);
    info.set_exp(season.exp);
  }
  reply.set_role_job(role->info->role_job());
  reply.set_get_like_times(duels.likes);
  reply.set_reward_times(duels.day == Today() ? duels.rewards : 0);
  reply.set_max_reward_times(MostRewards());
  return 0;
}

// ---- A duel. Both players report it by the number that its host was given

bool IsCounted(const Role& role, uint64 host, int32 number) {
  return role.duels.reported.Or(std::to_string(host)) >= number;
}

// Whether a result counts for who reports it. A client that hears no answer does so again. In a duel both games say
// that they fight: one that doesn't, though the other does, could leave without a defeat, so its player gains nothing
// by a victory either.
bool Counts(const Session& session, const Role& host, int32 number) {
  const uint64 hostId = host.info->id();
  const bool isHost = session.roleId == hostId, isLast = number == host.duels.started - 1;
  if ((number != host.duels.started && !isLast) || IsCounted(*session.Role(), hostId, number)) return false;
  const Duel& duel = isLast ? host.duels.last : host.duels.open;
  if (isLast && !isHost && session.roleId != duel.guest) return false;
  const double guests = isHost || session.roleId == duel.guest ? duel.guestFights : 0;
  return isHost ? duel.hostFights || !guests : guests || !duel.hostFights;
}

void NoteEnd(Duel& duel, bool hasWon) {
  if (!duel.IsOn()) return;
  duel.stage = duel.stage == Duel::Stage::On ? Duel::Stage::Half : Duel::Stage::Decided;
  duel.hasWon = hasWon;
  duel.reportedAt = Now();
}

// Counts a duel for one of its players, and says what it has brought.
std::vector<Goods> Count(Role& role, uint64 host, int32 number, bool hasWon, int32 seconds) {
  role.duels.reported[std::to_string(host)] = number;
  const int32 job = role.info->role_job();
  auto& season = SeasonOf(role);
  std::vector<Goods> goods;
  season.battles++;
  season.wins += hasWon;
  season.time += std::clamp(seconds, 0, 3600);
  auto& style = role.duels.styles[role.info->skill_type()];
  style.battles++;
  style.wins += hasWon;
  Climb(season, hasWon, goods, job);
  if (std::exchange(role.duels.day, Today()) != Today()) role.duels.rewards = 0;
  if (hasWon && role.duels.rewards < MostRewards()) {
    role.duels.rewards++;
    for (auto& drop : DrawDrops(kWinDrops, job)) goods.push_back(drop);
  }
  return goods;
}

// Who leaves a duel that is on has lost it, and so has a host who sends the guest away. A guest can't know whose line
// was cut: if he hasn't reported the end, and his host goes before he had time to, he has won. Otherwise whoever stays
// reports it himself.
void Leave(House& house, Role& host, uint64 gone, bool isFighting) {
  constexpr double kEarly = 40;  // s: until then two can part without a result
  constexpr double kHurry = 5;   // s: who goes sooner after his own report leaves the other no time for his
  const Duel duel = host.duels.open;
  const uint64 hostId = host.info->id();
  if (duel.IsOn() && gone != hostId && gone != duel.guest) return;
  host.duels.open.stage = Duel::Stage::Decided;
  const bool isHalf = duel.stage == Duel::Stage::Half;
  const bool isEarly = IsTooEarly(host.duels.since) || (!isFighting && Now() <= duel.hostFights + kEarly);
  if (!duel.IsOn() || (!isHalf && isEarly)) return;

  auto settle = [&house, hostId, number = host.duels.started](uint64 id, bool hasWon, const char* letter) {
    Role* role = house.roles.Find(id);
    if (!role || IsCounted(*role, hostId, number)) return;
    Mail(*role, "mail_duels", letter, Count(*role, hostId, number, hasWon, 0));
    house.roles.Save(id);
    if (auto* session = house.Playing(id)) session->Send(CT_Mail, CC_MailGetRes, RecMailList{role->mails});
  };
  if (!isHalf || duel.hasWon) settle(gone, false, "mail_forfeited");
  if (gone != hostId || (isHalf && Now() >= duel.reportedAt + kHurry)) return;
  auto win = [=] { settle(duel.guest, true, "mail_forfeit"); };
  isHalf ? house.Later(kHurry, win) : win();  // his own report may still be on its way
}

int32 Start(Session& session, const PVPStartReq& request, PVPStartRes& reply) {
  Duels& duels = session.Role()->duels;
  Leave(session.house, *session.Role(), session.roleId, true);  // nobody fights in two
  duels.last = duels.open;
  duels.started++;
  duels.since = UnixTime();
  duels.open = {.stage = request.battle_roles().size() > 1 ? Duel::Stage::Called : Duel::Stage::Decided};
  reply.set_uniqid(std::to_string(session.roleId) + "-" + std::to_string(duels.started));
  return 0;
}

int32 Finish(Session& session, const PVPFinishReq& request, PVPFinishRes& reply) {
  Role& role = *session.Role();
  auto& battle = request.battle_res();
  const bool isFirst = battle.role1_info().uid() == session.roleId;
  if (!isFirst && battle.role2_info().uid() != session.roleId) return EC_InvalidParameter;
  const bool hasWon = battle.is_success() == isFirst;
  const auto parts = Split(request.uniqid(), '-');
  const auto hostId = ParseNumber<uint64>(parts[0]).value_or(0);  // however the client writes it
  const int32 number = Ex::ParseInt(parts.back());
  Role* host = session.house.roles.Find(hostId);
  if (host && Counts(session, *host, number)) {
    WaitForEndOf(role.duels.since);
    role.duels.since = UnixTime();
    if (number == host->duels.started) NoteEnd(host->duels.open, hasWon);
    for (auto& one : Grant(session, Count(role, hostId, number, hasWon, battle.time_use())))
      Write(one, *reply.add_drop_list());
  }
  reply.set_success(hasWon);
  Tell(SeasonOf(role), *reply.add_playerrank());
  return 0;
}

int32 Like(Session& session, const PVPClickLikeReq& request, PVPClickLikeRes& reply) {
  Role* role = session.house.roles.Find(request.uid());
  auto& own = session.Role()->duels;
  if (!role || request.uid() == session.roleId) return EC_InvalidParameter;
  if (std::exchange(own.likeDay, Today()) != Today()) own.liked.clear();
  if (Has(own.liked, request.uid())) return EC_RoleAlreadyReceivedReward;
  own.liked.push_back(request.uid());
  role->duels.likes++;
  session.house.roles.Save(request.uid());
  reply.set_success(true);
  return 0;
}

// ---- Ranks

int32 TellRank(Session& session, const PVPGetRoleRankInfoReq& request, PVPGetRoleRankInfoRes& reply) {
  Role* role = session.house.roles.Find(request.uid());
  if (!role) return EC_USERNotFoundRole;
  reply.set_uid(request.uid());
  Tell(SeasonOf(*role), *reply.mutable_rolerank());
  return 0;
}

// Lists the rewards of all ranks. The client shows their clothes on two figures, for lower and for higher ranks.
int32 TellRewards(Session& session, PVPGetTotalRankRewardRes& reply) {
  constexpr int32 kHigh = 4;
  for (auto& row : kRanks.Rows()) {
    if (row.first_reward() == 0) continue;
    auto& rank = *reply.add_rewards();
    rank.set_key(row.rank_id());
    rank.mutable_value()->set_fashionsuit(row.rank() < kHigh ? 1 : 2);
    for (auto& one : DrawDrops(row.first_reward(), session.Role()->info->role_job())) {
      if (!kItems.Find(one.id)) continue;
      auto& item = *rank.mutable_value()->add_rewards();
      item.set_key(one.id);
      item.set_value(one.count);
    }
  }
  return 0;
}

}  // namespace

// A game says that the fight begins for its player. It counts only at the beginning, when nobody knows how it ends, and
// where the host fights: others may still sit in a room that he has lost.
void BeginDuel(House& house, const std::string& room, uint64 host, uint64 fighter) {
  constexpr double kBeginning = 30;  // s
  Role* role = house.roles.Find(host);
  if (!role || role->duels.open.stage != Duel::Stage::Called) return;
  Duel& duel = role->duels.open;
  if (fighter == host && duel.room != room) duel = {.stage = Duel::Stage::Called};
  auto& own = fighter == host ? duel.hostFights : duel.guestFights;
  const double others = fighter == host ? duel.guestFights : duel.hostFights;
  if (own > 0 || (others > 0 && (duel.room != room || Now() > others + kBeginning))) return;
  own = Now();
  duel.room = room;
  if (fighter != host) duel.guest = fighter;
  if (others > 0) duel.stage = Duel::Stage::On;
}

void DecideByParting(House& house, const Parting& parting) {
  Role* host = house.roles.Find(parting.host);
  if (!host || host->duels.open.room != parting.room.name) return;
  const int32 status = CustomRoomProperty::Of(parting.room)->RoomStatus;
  Leave(house, *host, parting.gone, status == static_cast<int32>(TeamRoomStatus::Fighting));
}

std::vector<Replies> VersusReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_PVP, CC_PVPSeasonInfoReq, Season},
               {CT_PVP, CC_PvpGetHistoryInfoReq, TellHistory},
               {CT_PVP, CC_PvpStartReq, Start},
               {CT_PVP, CC_PvpFinishReq, Finish},
               {CT_PVP, CC_PvpClickLikeReq, Like},
               {CT_PVP, CC_PVPGetRoleRankInfoReq, TellRank},
               {CT_PVP, CC_PVPGetTotalRankRewardReq, TellRewards},
           }}};
}

}  // namespace local
