#pragma once
#include <string>
#include <vector>

#include "localserver/Roles.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Robots.h"

// Seasons of four weeks, whose rankings end with prizes.

namespace local {

constexpr int32 kSeason = 28;   // days
constexpr int32 kBefore = 700;  // seasons of 1970 to 2023
constexpr int32 kThursday = 3;  // 1 January 1970 was one: seasons and their weeks begin on Mondays
inline int32 SeasonId() { return (Today() + kThursday) / kSeason - kBefore; }
inline bool HasEnded(int32 season) { return season < SeasonId(); }  // a clock that was wrong once ends none
inline int32 BeginOf(int32 season) { return static_cast<int32>(BeginOfDay((season + kBefore) * kSeason - kThursday)); }

inline int32 PassSeason() { return SeasonId() + kBefore + 1; }      // of the season pass
inline int32 GodSeason() { return (Today() + kThursday) / 7 - 1; }  // of the challenges of gods: a week each

template <class Reply>
void TellSeason(Reply& reply, int32 season = SeasonId()) {
  reply.set_seasonid(season);
  reply.set_start_time(BeginOf(season));
  reply.set_end_time(BeginOf(season + 1));
}

// For the places of most rankings: gold, and for the best something to be known by. The last band is for all others who
// stand there.
constexpr int32 kLaurels = 300003, kAmongTheBest = 400004;  // a frame and a title
struct Band {
  int32 first, last;
  std::vector<Goods> prize;
};
inline const Band kBands[] = {{1, 1, {{kGold, 50000}, {kLaurels, 1}}},
                              {2, 3, {{kGold, 30000}, {kAmongTheBest, 1}}},
                              {4, 10, {{kGold, 15000}}},
                              {11, -1, {{kGold, 5000}}}};
inline std::vector<Goods> RankPrize(int32 place) {
  for (auto& band : kBands)
    if (band.first <= place && (place <= band.last || band.last < 0)) return band.prize;
  return {};
}
// Who has climbed together shares a place.
template <class Ranking>
int32 PlaceOfScore(const Ranking& ranking, int64 score) {
  return static_cast<int32>(std::ranges::count_if(ranking, [=](auto& one) { return one.score > score; })) + 1;
}

template <class Prizes>
void ListPrizes(Prizes& prizes) {
  for (auto& [first, last, goods] : kBands) {
    auto& prize = *prizes.Add();
    prize.set_rank_area(std::to_string(first) + (last == first ? "" : ";" + std::to_string(last)));
    for (auto& [id, count] : goods) {
      auto& item = *prize.add_rewards();
      item.set_itemid(id);
      item.set_itemcount(count);
    }
  }
}

// Mails the prizes of a ranking, the best first. Roles that are in the new season already have got theirs.
template <class Ended, class PrizeFor>
void MailPrizes(const std::vector<Role*>& ranking, const char* from, Ended hasEnded, PrizeFor prizeFor) {
  for (int32 place = 1; auto* role : ranking) {
    if (!IsRobot(role->info->id()) && hasEnded(*role))
      if (const auto prize = prizeFor(place); !prize.empty()) Mail(*role, from, "mail_season", prize);
    place++;
  }
}

// Puts all roles into the new season. One that has done nothing in the ended one isn't saved before it is played.
template <class SeasonOf, class Clear>
void BeginSeason(House& house, SeasonOf seasonOf, Clear clear) {
  for (uint64 id : house.roles.All()) {
    Role& role = *house.roles.Find(id);
    if (IsRobot(id) || !HasEnded(*seasonOf(role))) continue;
    const int32 ended = std::exchange(*seasonOf(role), SeasonId());
    if (clear(role, ended)) house.roles.Save(id);
  }
}

}  // namespace local
