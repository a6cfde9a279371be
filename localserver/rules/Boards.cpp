/*
 * Keeps the game boards of all accounts in one file, read when the object is made, and turns a
 * finished board into goods once.
 */
#include "localserver/rules/Boards.h"

#include "localserver/rules/Goods.h"
#include "net/Json.h"

namespace local {

namespace {

constexpr const char* kFile = "boards";

struct AllBoards {
  Map<std::string, Boards::Board> boards;
  void Fields(FieldList& f) { f("boards", boards); }
};

}  // namespace

// An id is a place in this list, counted from 1. Saved boards hold such ids, so a new order
// changes what they pay.
const std::vector<Boards::Reward>& Boards::Rewards() {
  static const std::vector<Reward> rewards = {{kGold, 2000},    {kSpiritIron, 10}, {kLowTicket, 1}, {kGold, 5000},
                                              {kVoidSand, 3},   {kLowTicket, 2},   {kDiamonds, 50}, {kGold, 8000},
                                              {kHighTicket, 2}, {kSpiritIron, 20}, {kDiamonds, 80}, {kHighTicket, 5}};
  return rewards;
}

Boards::Boards(Disk& disk) : disk_(disk) {
  // With no file yet, "{}" stands in and no account has a board.
  auto kept = FromJson<AllBoards>(disk.Read(kFile).value_or("{}"));
  if (!kept) Give("damaged file " + disk.PathOf(kFile));
  boards_ = kept->boards;
  for (auto& [account, board] : boards_)  // it may have become smaller
    for (auto* ids : {&board.pool, &board.locked})
      std::erase_if(*ids, [](int32 id) { return id < 1 || id > std::ssize(Rewards()); });
}

void Boards::Save() const {
  disk_.Keep(kFile, [this] { return ToJson(AllBoards{boards_}); });
}

// For each place that isn't locked the first rewards of the board are given.
std::vector<Goods> Boards::TakePrizes(const std::string& account) {
  auto* board = boards_.Find(account);
  // The exchange comes last, so that a board still in play isn't marked as paid.
  if (!board || !board->isOver || std::exchange(board->isPaid, true)) return {};
  // With only 7 locked, 2 and 3 are added: 50 diamonds, 10 spirit iron and 1 low ticket.
  std::vector<int32> ids = board->locked;
  while (ids.size() < kPlaces) ids.push_back(static_cast<int32>(ids.size()) + 1);
  std::vector<Goods> goods;
  for (int32 id : ids) {
    auto& reward = Rewards()[static_cast<size_t>(id - 1)];
    goods.push_back({reward.item, reward.count});
  }
  return goods;
}

}  // namespace local
