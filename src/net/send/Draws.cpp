/*
 * Asks for the pools of soul cores, draws from them, and fetches the history and the reward for
 * many draws. The pools have two callers with the same reply, told apart by a flag in the store.
 */
#include "net/send/Draws.h"

#include "app/GameCommon.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_shop.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "ui/GameUIRoots.h"
#include "ui/UINetWaitting.h"

using namespace Proto::CS;

static void AskForPools(CClientSendMessage::ReplyWait wait, bool isToSee) {
  ReqDrawCardAct request;
  request.set_version(GameCommon::Version());
  request.set_ch(GameCommon::Channel());
  CClientSendMessage::Ask(CT_Draw, CC_DrawCardInfoReq, request, std::move(wait));
  // True means that the answer is just for the mark. The later request decides for both.
  Store()->IsDrawCallInit = !isToSee;
}
void CClientSendMessage::SendDrawCardInfoReq() { AskForPools(Reading(), true); }
// Without this check the mark would set the flag while the player waits, and his answer would
// count as the mark's.
void CClientSendMessage::SendDrawCardMarkReq() {  // what the player himself waits for brings it, too
  if (!UINetWaitting::HasResponse(CT_Draw, CC_DrawCardInfoRes)) AskForPools(Quietly(), false);
}

namespace {

// Creating one takes a snapshot of the store, so a pool must be selected by then.
struct Owned {
  size_t cores = Store()->SoulCoreBagitems().size();
  int32 tickets = Store()->GetRoleBagItemVoQtyByDataId(Store()->SelectPool->costitemid());
};

}  // namespace

// Without a reply the cores may have come all the same: then the player is told so.
void CClientSendMessage::SendDrawCardReq(const ReqDrawCard& request) {
  // The first count is taken before the request leaves. From 10 cores and 5 tickets to 11 and 4,
  // the draw is reported as done; if either number is unchanged, the common notice appears.
  auto timeOut = [before = Owned()](int32 code) {
    const Owned now;
    if (now.cores == before.cores || now.tickets == before.tickets) return ShowCommonNetFailedDialog(code);
    GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", "uiDrawNetError", PopDlgStyle::PS_YES, nullptr);
  };
  Ask(CT_Draw, CC_DrawCardReq, request, ReplyWait{timeOut});
}

void CClientSendMessage::SendDrawHistoryReq() { Ask(CT_Draw, CC_GetTotalDrawHistoryReq, ReqDrawHistory(), Reading()); }
void CClientSendMessage::SendGetTotalRewardReq() {
  Ask(CT_Draw, CC_GetTotalRewardReq, GetShopInfoReq(), ReplyWait{[](int32 code) {
        ShowCommonNetFailedDialog(code);
        // Sent after the notice, so listeners also learn of an answer that didn't come.
        MessageDispatcher<UIMsg>::SendMessage(UIMsg::DrawCard_GetTotalReward, 0);
      }});
}

void CClientSendMessage::ReqLanguageCsvData() {
  Proto::CS::ReqCsvData request;
  request.add_csvnames("lang");
  Ask(CT_GetCsv, cmd_GetCsv, request, Quietly());
}
