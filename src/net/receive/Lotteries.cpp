/*
 * Hands lottery replies to whoever keeps that lottery: a manager inside EventInfoManager, the dice
 * panel or NetDataMgr. Into calls the Take function first and raises its event afterwards, so
 * listeners find the new state. Where a page waits for the answer, some entries add a function for
 * refusals, which raises the same event without data or ends the draw on the screen.
 */
#include "com/com_lottery.pb.h"
#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_lottery.pb.h"
#include "cs/cs_shop.pb.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/lotteries/ChestLotteryScreen.h"
#include "features/activities/lotteries/DiceLotteryPanel.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/records/ChessLottery.h"
#include "ui/GameUIRoots.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// These managers are reached through EventInfoManager, while KeeperOf would by default ask the
// class for its Instance. Hence the small Take functions below instead of member pointers in the
// table.
Ptr<TurntableLotteryInfoManager> Turntable() { return Store()->EventInfoManager()->TurntableLotteryManager(); }
Ptr<ChessLotteryInfoManager> Board() { return Store()->EventInfoManager()->ChessLotteryInfoManager(); }

void TakeTurntable(Shared<ResShopTurntableLotteryInfo> reply) { Turntable()->HandleTurntableLotteryInfoRes(reply); }
void TakeTurntableDraw(Shared<ResShopTurntableLotteryDraw> reply) { Turntable()->HandleTurntableLotteryDrawRes(reply); }

// Kept in a static field, so the info is stored even when no panel is open. Draws and progress
// rewards go to an open panel only and are dropped without one.
void TakeRing(Shared<ResDiceLotteryInfo> reply) { DiceLotteryPanel::diceLotteryInfo = reply; }
void TakeRingDraw(Shared<ResShopDiceLotteryDraw> reply) {
  if (auto page = DiceLotteryPanel::Instance) page->UpdateDrawInfo(reply);
}
void TakeRingReward(Shared<ResShopDLProgressRewardGet> reply) {
  if (auto page = DiceLotteryPanel::Instance) page->UpdateProgressReward(reply);
}

void TakeBoard(Shared<ResChessLotteryInfo> reply) { Board()->HandleChessLotteryInfoRes(reply); }
void TakeThrow(Shared<ResChessLottery> reply) { Board()->HandleChessLotteryRes(reply); }
void TakeLock(Shared<ResChessLotteryLockReward> reply) { Board()->HandleChessLotteryLockRewardRes(reply); }
void TakeClear(Shared<ResChessLotteryClear> reply) { Board()->HandleChessLotteryClearRes(reply); }

// Tells the player of a refusal, and the page that waits for the answer, too.
template <UIMsg event>
void Refused(const CNetRecvMsg& msg) {
  // The tip comes first, then the event with empty data; after a success the same event carries
  // the message, which lets a listener tell the two apart.
  CommonNetErrorTips(msg);
  Tell<event>();
}

// Unlike Refused, this raises the event without showing an error tip.
void TellNoTurntable(const CNetRecvMsg&) { Tell<UIMsg::Shop_TurntableLotteryInfo>(); }

void RefuseChest(const CNetRecvMsg& msg) {
  CommonNetErrorTips(msg);
  // Ends the draw on the screen directly, since this entry has no event. If the screen has been
  // closed, only the tip remains.
  if (auto screen = GameUIRoots::Get<ChestLotteryScreen>()) screen->EndDraw();
}

}  // namespace

std::span<const Handler> LotteryHandlers() {
  using enum UIMsg;
  // The type is part of the match: the chess replies come under CT_Account, the turntable and dice
  // ones under CT_Shop. Entries without an event rely on the called function to update what is
  // shown.
  static constexpr Handler handlers[] = {
      {CT_Shop, CC_ShopTurntableLotteryInfoRes, Into<TakeTurntable, Shop_TurntableLotteryInfo>, TellNoTurntable},
      {CT_Shop, CC_ShopTurntableLotteryDrawRes, Into<TakeTurntableDraw, Shop_TurntableLotteryDraw>},
      {CT_Shop, CC_TurntableDrawRecordListRes, Told<ResTurntableDrawRecord, Shop_TurntableLotteryDrawRecord>},
      {CT_Shop, CC_ShopDiceLotteryInfoRes, Into<TakeRing, Shop_DiceLotteryInfo>, Refused<Shop_DiceLotteryInfo>},
      {CT_Shop, CC_ShopDiceLotteryDrawRes, Into<TakeRingDraw>},
      {CT_Shop, CC_ShopDLProgressRewardGetRes, Into<TakeRingReward>},
      {CT_LotteryHistory, CC_LotteryHistoryTrap, Into<&NetDataMgr::HandleLotteryHistoryTrap>},
      {CT_LotteryHistory, CC_ChestLotteryRes, Into<&NetDataMgr::HandleLotteryRes>, RefuseChest},
      {CT_LotteryHistory, CC_ChestLotteryHistoryRes, Into<&NetDataMgr::HandleLotteryHistoryRes>},
      {CT_Account, CC_ChessLotteryInfoRes, Into<TakeBoard>},
      {CT_Account, CC_ChessLotteryRes, Into<TakeThrow, Activity_ChessLottery>, Refused<Activity_ChessLottery>},
      {CT_Account, CC_ChessLotteryLockRewardRes, Into<TakeLock, Activity_ChessLotteryLockReward>},
      {CT_Account, CC_ChessLotteryClearRes, Into<TakeClear, Activity_ChessLotteryClear>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
