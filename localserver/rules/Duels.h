#pragma once
#include <string>
#include <vector>

#include "lang/FieldList.h"
#include "lang/Map.h"
#include "lang/Types.h"

namespace local {

struct DuelSeason {
  int32 id = 0, time = 0;  // s
  int32 battles = 0, wins = 0;
  int32 rank = 0, level = 0, exp = 0, highRank = 0, highLevel = 0;
  void Fields(FieldList& f) {
    f("id", id)("time", time)("battles", battles)("wins", wins)("rank", rank)("level", level)("exp", exp);
    f("highRank", highRank)("highLevel", highLevel);
  }
};

// Between two players. Their games say when the fight begins for them, and how it has ended.
struct Duel {
  enum class Stage { Called, On, Half, Decided } stage = Stage::Decided;  // only goes on. Half: one has reported it
  uint64 guest = 0;
  double hostFights = 0, guestFights = 0;  // since when
  std::string room = {};                   // where they do
  bool hasWon = false;                     // whoever has reported it, as he says
  double reportedAt = 0;
  bool IsOn() const { return stage == Stage::On || stage == Stage::Half; }
};

// What a role has fought against other players, or their likenesses.
struct Duels {
  struct Style {  // of its job
    int32 battles = 0, wins = 0;
    void Fields(FieldList& f) { f("battles", battles)("wins", wins); }
  };
  std::vector<DuelSeason> seasons;   // the present one last
  Map<int32, Style> styles;          // by job sign
  int32 likes = 0, rewards = 0;      // rewards: of this day
  int32 day = 0, started = 0;        // started: duels of which it has been the host
  Map<std::string, int32> reported;  // the last one counted, by their hosts' roles
  std::vector<uint64> liked;         // players, once each on that day
  int32 likeDay = 0;
  Duel open, last;  // as its host, and the one before; not kept
  int64 since = 0;  // the last began as its host, or counted; Unix time, s
  void Fields(FieldList& f) {
    f("seasons", seasons)("styles", styles)("likes", likes)("rewards", rewards)("day", day)("started", started);
    f("reported", reported)("liked", liked)("likeDay", likeDay);
  }
};

// What a role has reached in ranked levels.
struct Floors {
  Map<std::string, int64> times;  // ms, by "level,difficulty,floor"
  Map<int32, int64> scores;       // of the season: 1 floors, 2 disturbed, 3 helped
  int32 season = 0;
  void Fields(FieldList& f) { f("times", times)("scores", scores)("season", season); }
};

inline std::string FloorKey(int32 level, int32 difficulty, int32 floor) {
  return std::to_string(level) + "," + std::to_string(difficulty) + "," + std::to_string(floor);
}

}  // namespace local
