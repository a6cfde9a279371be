#pragma once
#include "net/Answers.h"
#include "net/send/Common.h"

namespace CClientSendMessage {

// ---- The turntable
void SendShopTurntableLotteryInfoReq();
void SendShopTurntableLotteryDrawReq(int32 id, int32 activityID, int32 times);  // of the whole, and of the step
void SendTurntableDrawRecordReq(int32 activityId);

// ---- The ring
void SendShopDiceLotteryInfoReq();
void SendShopDiceLotteryDrawReq(int32 activityID);
void SendShopDLProgressRewardGetReq(int32 activityID, int32 index);

// ---- The pedestals
void SendChestLotteryReq(int32 lotteryGroup, Action<> unanswered = nullptr);

// ---- The chess board
void SendChessLotteryInfoReq(Answered known = nullptr);
void SendChessLotteryReq(int32 progress, Action<> unanswered);
void SendChessLotteryLockRewardReq();
void SendChessLotteryFinishReq();
void SendChessLotteryClearReq();

}  // namespace CClientSendMessage
