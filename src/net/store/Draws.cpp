/*
 * Handles replies about card draws, compounding and chest lotteries: it updates the stored state
 * and then whichever screen is open. Pool lists reach DrawPool by two ways, one asked for at login
 * and one by the player, and IsDrawCallInit tells them apart. Chest records gather in FilterLst,
 * which full histories replace and single results extend, so IsAllLotteried can judge without the
 * screen.
 */
#include "com/com_lottery.pb.h"
#include "core/MessageDispatcher.h"
#include "cs/cs_compound.pb.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_lottery.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "features/activities/lotteries/ChestLotteryScreen.h"
#include "features/draws/DrawCardPanel.h"
#include "features/draws/DrawLimits.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/forge/compound/CompoundScreen.h"
#include "features/guide/GuideTypes.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

void NetDataMgr::HandleDrawCardRes(Shared<Proto::CS::ResDrawCardRewards> reply) {
  if (SelectPool) {
    // Turns the count of draws left into the count already made: with 7 left, kBestWithin - 7 is
    // stored.
    SelectPool->set_drawtime(kBestWithin - reply->drawtime());  // the reply says how many are left
    SelectPool->set_drawtime2(reply->drawtime2());
  }
  // Holds the reply by shared pointer, because it may run later, once the panel has been opened.
  auto present = [this, reply] {
    auto panel = GameUIRoots::Get<DrawRewardsPanel>();
    panel->GetGameobject()->SetActive(true);
    panel->InitRes(reply);
    TriggerGuideEnd(GuideEndType::GuideEndType_GGDrawCard, 0);
  };
  // An open panel is filled at once; otherwise the same step is handed over as post. The void cast
  // gives both branches one type.
  GameUIRoots::Get<DrawRewardsPanel>() ? present() : void(GameUIRoots::Open<DrawRewardsPanel>({.post = present}));
}

// He is back after a broken line: his page keeps its pools, but some of his draws may have come meanwhile.
static void ShowDraws(Proto::CS::ResDrawCardPoolList& shown, const Proto::CS::ResDrawCardPoolList& known) {
  *shown.mutable_totalreward() = known.totalreward();
  // Pools are matched by id and overwritten in place. A pool missing from the new list keeps its
  // old state, and a new one isn't added.
  for (auto& pool : *shown.mutable_cardpoollist()) {
    auto now = std::ranges::find(known.cardpoollist(), pool.cardpoolid(), &Proto::CS::DrawCardPoolInfo::cardpoolid);
    if (now != known.cardpoollist().end()) pool = *now;
  }
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::DrawCard_RefreshUi, 0, 0);
}

void NetDataMgr::HandleDrawCardInfoRes(Shared<Proto::CS::ResDrawCardPoolList> reply) {
  // With the panel open, DrawPool stays the same object and is refreshed instead of being
  // replaced. This path skips the red point check and opens nothing.
  if (IsDrawCallInit && DrawPool && GameUIRoots::Get<DrawCardPanel>()) return ShowDraws(*DrawPool, *reply);
  DrawPool = reply;
  // Comes after DrawPool is set, so that the check can see the new pools.
  RedPointManager::Instance()->CheckFunctionDailyRedPoint(FunctionType::DrawCard);
  if (IsDrawCallInit) return;  // the login has asked for them, not the player
  // The player asked for the pools but none is running: the panel closes and a tip says why.
  if (reply->cardpoollist().empty()) {
    GameUIRoots::Close<DrawCardPanel>();
    return Tip("uiEventNotOpen");
  }
  if (auto panel = GameUIRoots::Get<DrawCardPanel>()) {
    panel->UpdateOneDrawState(reply);
    panel->ResetMidNum(0);
  } else {
    GameUIRoots::Open<DrawCardPanel>();
  }
}

void NetDataMgr::HandleDrawHistoryRes(Shared<Proto::CS::ResDrawHistory> reply) {
  drawHistory = reply;
  if (auto panel = GameUIRoots::Get<DrawCardPanel>()) panel->UpdateDrawHistory();
}

void NetDataMgr::HandleDrawCompoundRes(Shared<Proto::CS::CompoundRes> reply) {
  auto screen = GameUIRoots::Get<CompoundScreen>();
  // Nothing is stored here, so a result without its screen is dropped.
  if (!screen) return;
  if (reply->mode() == Proto::CS::CM_Equip) screen->OnHandleCompoundEquipSuccess(reply->compound_id());
  if (reply->mode() == Proto::CS::CM_Gem) screen->OnHandleCompoundStoneSuccess(*reply);
}

// ---- Chests. What has been won stays known between two openings of the screen.

static std::vector<Shared<Proto::Com::LotteryRecord>> RecordsOf(const auto& message) {
  // Records are copied, so they don't depend on the message. The auto parameter lets both history
  // messages share this.
  std::vector<Shared<Proto::Com::LotteryRecord>> records;
  for (auto& record : message->lottery_history_infos())
    records.push_back(MakeShared<Proto::Com::LotteryRecord>(record));
  return records;
}

void NetDataMgr::HandleLotteryHistoryTrap(Shared<Proto::CS::LotteryHistoryTrap> trap) {
  FilterLst = RecordsOf(trap);
  if (auto screen = GameUIRoots::Get<ChestLotteryScreen>()) screen->HandleLotteryHistory(FilterLst);
}
void NetDataMgr::HandleLotteryHistoryRes(Shared<Proto::CS::ChestLotteryHistoryRes> reply) {
  FilterLst = RecordsOf(reply);
  if (auto screen = GameUIRoots::Get<ChestLotteryScreen>()) screen->HandleLotteryHistory(FilterLst);
}
void NetDataMgr::HandleLotteryRes(Shared<Proto::CS::ChestLotteryRes> reply) {
  auto record = MakeShared<Proto::Com::LotteryRecord>();
  record->set_index(reply->index());
  record->set_lottery_group(reply->lottery_group());
  // Added before the screen is told, so that what it reads from the store already includes this
  // win.
  FilterLst.push_back(record);
  ChestLotteryScreen::Fetch(*record);  // also when nobody looks any more
  if (auto screen = GameUIRoots::Get<ChestLotteryScreen>())
    screen->HandleLotteryResult(record);
  else
    ChestLotteryScreen::Tell(*record);
}

bool NetDataMgr::IsAllLotteried() {
  auto tables = DataManager::Instance();
  const auto left = tables->GetChestLotteryStatusLst(tables->GetChestLotteryLst(1, true), FilterLst, 1);
  // True when no entry is left that counts as true, and so also for an empty list.
  return std::ranges::none_of(left, std::identity());
}
