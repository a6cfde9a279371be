/*
 * Answers questions about the lottery from the last info reply and keeps that reply current
 * between two of them. A draw is written straight into it: stock falls, draw times rise, and for
 * the second wheel the ranks are replaced. The current step isn't stored but follows from the
 * stock of the first wheel, so each change of stock can change it. Parts are handed out as
 * pointers that share the reply, so holders see later changes to it.
 */
#include "features/activities/lotteries/TurntableLotteryInfoManager.h"

#include "account/ProxyUser.h"
#include "com/com_item.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"

using namespace Proto::CS;

namespace {

constexpr int32 kEndless = -1;  // stock

// A template so that it serves both read-only and mutable lists; the result points into the list,
// or is null when the id isn't there.
template <class Prizes>
auto* FindPrize(Prizes& prizes, int32 id) {
  auto found = std::ranges::find_if(prizes, [&](auto& prize) { return prize.id() == id; });
  return found == prizes.end() ? nullptr : &*found;
}

// Parts of a reply that keep the whole reply alive.
template <class Parts>
auto PartsOf(const Shared<ResShopTurntableLotteryInfo>& info, Parts& parts) {
  std::vector<Shared<typename Parts::value_type>> list;
  for (auto& part : parts) list.push_back({info, &part});
  return list;
}

}  // namespace

bool TurntableLotteryInfoManager::IsActive() const {
  const int64 now = ProxyUser::Instance()->ServerTime();
  // Both the first and the last second belong to the lottery.
  return info && info->starttime() <= now && now <= info->endtime();
}

int32 TurntableLotteryInfoManager::GetCurrentStep() const {
  if (!info) return 0;
  auto& prizes = info->stepone().lotteryitemlist();
  // Stock of 0, 0, 3 means step 1, and so does a single endless prize; 0, 0, 0 means step 2.
  return std::ranges::any_of(prizes, [](auto& prize) { return prize.count() > 0 || prize.count() == kEndless; }) ? 1
                                                                                                                 : 2;
}

// ---- Draws

void TurntableLotteryInfoManager::HandleTurntableLotteryDrawRes(Shared<ResShopTurntableLotteryDraw> res) {
  // Read before any count falls: the draw that takes the last prize still belongs to the first
  // wheel, though GetCurrentStep answers 2 right after it.
  const int32 step = GetCurrentStep();
  const std::vector<int32> won(res->idlist().begin(), res->idlist().end());
  UpdateDrawSoulCoreDic(step, won);
  auto wheel = GetStepInfo(step);
  if (!wheel) return;
  for (int32 id : won)
    if (auto* prize = FindPrize(*wheel->mutable_lotteryitemlist(), id); prize && prize->count() > 0)
      prize->set_count(prize->count() - 1);
  wheel->set_drawtimes(wheel->drawtimes() + res->times());
  if (step == 1) {
    // The first wheel can be over with prizes still on it; emptying them is what makes
    // GetCurrentStep go on to 2.
    if (res->is_complete())
      for (auto& prize : *wheel->mutable_lotteryitemlist()) prize.set_count(0);
    return;
  }
  *info->mutable_ranklist() = res->ranklist();
  // A reply without a place must also remove the old one, or MyRank would go on returning it.
  if (res->has_myrank())
    *info->mutable_myrank() = res->myrank();
  else
    info->clear_myrank();
}

void TurntableLotteryInfoManager::UpdateDrawSoulCoreDic(int32 step, const std::vector<int32>& idList) {
  constexpr int32 kGreat = 5, kLastFighter = 4;
  // Cleared even if the draw brings nothing, so cards of an earlier draw don't turn up again.
  drawSoulCoreDic.clear();
  auto wheel = GetStepInfo(step);
  auto tables = DataManager::Instance();
  for (int32 id : idList) {
    auto* prize = wheel ? FindPrize(wheel->lotteryitemlist(), id) : nullptr;
    if (!prize) continue;
    for (auto& reward : prize->reward()) {
      auto item = tables->GetItemInfo(reward.key());
      if (!item || item->type() != Proto::Com::IT_SoulCore) continue;
      auto core = tables->GetSoulcoreInfo(item->effect_value());
      // Lesser cores and types above the last fighter get no card; they appear in the list of
      // prizes alone.
      if (!core || core->quality() < kGreat || core->type() > kLastFighter) continue;
      // Looked up only after all checks, since the lookup itself creates the entry. A prize won
      // twice has one entry with count 2.
      auto& drawn = drawSoulCoreDic[id];
      if (drawn.count++ == 0) drawn.row = core;
    }
  }
}

// ---- Of a step

Shared<TurntableStepInfo> TurntableLotteryInfoManager::GetStepInfo(int32 step) const {
  if (!info || (step != 1 && step != 2)) return nullptr;
  // Points into the reply and keeps it alive, so what is changed through it is changed for all.
  return {info, step == 1 ? info->mutable_stepone() : info->mutable_steptwo()};
}
int32 TurntableLotteryInfoManager::GetTokenId(int32 step) const {
  auto wheel = GetStepInfo(step);
  return wheel ? wheel->tokenid() : 0;
}
int32 TurntableLotteryInfoManager::GetDrawTimes(int32 step) const {
  auto wheel = GetStepInfo(step);
  return wheel ? wheel->drawtimes() : 0;
}
std::string TurntableLotteryInfoManager::GetRuleDes(int32 step) const {
  auto wheel = GetStepInfo(step);
  return wheel ? wheel->ruledes() : "";
}
TurntableLotteryInfoManager::Token TurntableLotteryInfoManager::OneToken(int32 step) const {
  // Needs the info reply and a step of 1 or 2, as does TenToken; there is no fallback as in
  // GetTokenId.
  auto wheel = GetStepInfo(step);
  return {wheel->tokenid(), wheel->oneprice()};
}
TurntableLotteryInfoManager::Token TurntableLotteryInfoManager::TenToken(int32 step) const {
  auto wheel = GetStepInfo(step);
  return {wheel->tokenid(), wheel->tenprice()};
}

int32 TurntableLotteryInfoManager::GetRemainLotteryCount(int32 step) const {
  auto wheel = GetStepInfo(step);
  int32 left = 0;
  if (wheel)
    for (auto& prize : wheel->lotteryitemlist()) left += prize.count() == kEndless ? 10 : std::max(prize.count(), 0);
  return left;
}

int32 TurntableLotteryInfoManager::GetFinalSoulCoreId(int32 step) const {
  auto wheel = GetStepInfo(step);
  if (wheel)
    for (auto& prize : wheel->lotteryitemlist()) {
      // The first wheel marks its great prize, the second is judged by quality. The first match in
      // list order that has a reward counts; 0 if there is none.
      const bool isIt = step == 1 ? prize.is_special() : prize.quality() == 4 || prize.quality() == 5;
      if (isIt && !prize.reward().empty()) return prize.reward(0).key();
    }
  return 0;
}

// ---- Of the whole

int32 TurntableLotteryInfoManager::ActivityId() const { return info->activityid(); }
std::vector<Shared<TurntableLotteryRankInfo>> TurntableLotteryInfoManager::RankList() const {
  return PartsOf(info, *info->mutable_ranklist());
}
std::vector<Shared<TLRankReward>> TurntableLotteryInfoManager::RankRewardList() const {
  return PartsOf(info, *info->mutable_rankrewardlist());
}
Shared<TurntableLotteryRankInfo> TurntableLotteryInfoManager::MyRank() const {
  // Asked first, because mutable_myrank would create an empty place where there is none.
  return info->has_myrank() ? Shared<TurntableLotteryRankInfo>(info, info->mutable_myrank()) : nullptr;
}
std::pair<int64, int64> TurntableLotteryInfoManager::ActivityDate() const {
  return {info->starttime(), info->endtime()};
}
int64 TurntableLotteryInfoManager::GetRemainSecond() const {
  // Below 0 once the lottery is over.
  return info->endtime() - ProxyUser::Instance()->ServerTime();
}
