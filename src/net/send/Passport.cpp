#include "net/send/Passport.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendPassportInfoGetReq() {
  Ask(CT_PassportActivity, CC_PassportInfoGetReq, ReqPassportHighBuy(), OkDialog());
}
void CClientSendMessage::SendPassportBuyExpReq(int32 count) {
  ReqPassportBuyExp request;
  request.set_buy_count(count);
  Ask(CT_PassportActivity, CC_PassportBuyExpReq, request, OkDialog());
}
