/*
 * Turns the parameters of a lottery action into a request message and hands it to Ask with a
 * message code and, for some, a wait that says how the reply is met. Nothing is returned and no
 * state is kept, so a caller who wants to hear of the outcome passes a callback, which is moved
 * into the wait. The turntable and the ring go out under CT_Shop and the chest under
 * CT_LotteryHistory. The chess board goes under CT_Account through GatewayProcessLayer().
 */
#include "net/send/Lotteries.h"

#include "app/GameCommon.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_lottery.pb.h"
#include "cs/cs_shop.pb.h"
#include "net/records/ChessLottery.h"

using namespace Proto::CS;

void CClientSendMessage::SendShopTurntableLotteryInfoReq() {
  // The body has no field set; the message code alone says which information is wanted.
  Ask(CT_Shop, CC_ShopTurntableLotteryInfoReq, GetShopInfoReq(), ReadingQuietly());
}
void CClientSendMessage::SendShopTurntableLotteryDrawReq(int32 id, int32 activityID, int32 times) {
  ReqShopTurntableLotteryDraw request;
  request.set_id(id);
  request.set_activityid(activityID);
  request.set_times(times);
  Ask(CT_Shop, CC_ShopTurntableLotteryDrawReq, request);
}
void CClientSendMessage::SendTurntableDrawRecordReq(int32 activityId) {
  ReqTurntableDrawRecord request;
  request.set_activity_id(activityId);
  Ask(CT_Shop, CC_TurntableDrawRecordListReq, request, Reading());
}

void CClientSendMessage::SendShopDiceLotteryInfoReq() {
  Ask(CT_Shop, CC_ShopDiceLotteryInfoReq, ReqDiceLotteryInfo(), ReadingQuietly());
}
void CClientSendMessage::SendShopDiceLotteryDrawReq(int32 activityID) {
  ReqShopDiceLotteryDraw request;
  request.set_activityid(activityID);
  Ask(CT_Shop, CC_ShopDiceLotteryDrawReq, request);
}
void CClientSendMessage::SendShopDLProgressRewardGetReq(int32 activityID, int32 index) {
  ReqShopDLProgressRewardGet request;
  request.set_activityid(activityID);
  request.set_index(index);
  Ask(CT_Shop, CC_ShopDLProgressRewardGetReq, request);
}

void CClientSendMessage::SendChestLotteryReq(int32 lotteryGroup, Action<> unanswered) {
  ChestLotteryReq request;
  request.set_lotterygroup(lotteryGroup);
  Ask(CT_LotteryHistory, CC_ChestLotteryReq, request, OkDialog(5).OrElse(std::move(unanswered)));
}

// ---- The chess board: it is played before the role enters

static void AskForBoard(int32 code, const auto& request,
                        const CClientSendMessage::ReplyWait& wait = CClientSendMessage::OkDialog(5)) {
  // Handing over the gateway layer is what sets the board's requests apart from those above. A
  // caller that names no wait gets OkDialog(5).
  CClientSendMessage::Ask(CClientSendMessage::GatewayProcessLayer(), CT_Account, code, request, wait);
}
void CClientSendMessage::SendChessLotteryInfoReq(Answered known) {
  AskForBoard(CC_ChessLotteryInfoReq, ReqChessLotteryInfo{GameCommon::Channel()}, OkDialog(5).Then(std::move(known)));
}
void CClientSendMessage::SendChessLotteryReq(int32 progress, Action<> unanswered) {
  AskForBoard(CC_ChessLotteryReq, ReqChessLottery{progress}, OkDialog(5).OrElse(std::move(unanswered)));
}
void CClientSendMessage::SendChessLotteryLockRewardReq() {
  // ReqChessLotteryInfo is only an unfilled body here, as for clearing and finishing; the code
  // tells the three apart.
  AskForBoard(CC_ChessLotteryLockRewardReq, ReqChessLotteryInfo());
}
void CClientSendMessage::SendChessLotteryClearReq() { AskForBoard(CC_ChessLotteryClearReq, ReqChessLotteryInfo()); }
void CClientSendMessage::SendChessLotteryFinishReq() {
  // Calls Ask itself, with the same layer and type as AskForBoard, but waits with Quietly() in
  // place of the OkDialog(5) default.
  Ask(GatewayProcessLayer(), CT_Account, CC_ChessLotteryFinishReq, ReqChessLotteryInfo(), Quietly());
}
