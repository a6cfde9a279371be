#include "net/send/Draws.h"

#include "app/GameCommon.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_draw.pb.h"
#include "net/send/Common.h"

void CClientSendMessage::SendDrawCardInfoReq() {
  Proto::CS::ReqDrawCardAct request;
  request.set_version(GameCommon::Version());
  request.set_ch(GameCommon::Channel());
  Ask(Proto::CS::CT_Draw, Proto::CS::CC_DrawCardInfoReq, request, OkDialog());
}
