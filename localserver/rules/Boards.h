#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"
#include "localserver/Disk.h"

namespace local {

struct Goods;

// The board game that is played before a hero is chosen: each account has one.
class Boards {
 public:
  struct Board {
    int32 cell = 0;           // where the piece stands; 0: the start
    std::vector<int32> pool;  // what it has landed on, until it is locked
    std::vector<int32> locked;
    bool isOver = false, isPaid = false;
    void Fields(FieldList& f) { f("cell", cell)("pool", pool)("locked", locked)("isOver", isOver)("isPaid", isPaid); }
  };
  struct Reward {
    int32 item, count;
  };
  static constexpr int32 kPlaces = 3;  // that can be locked
  static const std::vector<Reward>& Rewards();

  explicit Boards(Disk& disk);
  Board& Of(const std::string& account) { return boards_[account]; }
  void Save() const;
  std::vector<Goods> TakePrizes(const std::string& account);  // of a game that is over: once. To be saved

 private:
  Disk& disk_;
  Map<std::string, Board> boards_;
};

}  // namespace local
