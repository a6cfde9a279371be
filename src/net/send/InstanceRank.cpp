#include "net/send/InstanceRank.h"

#include "com/com_instance_rank.pb.h"
#include "cs/cs_def.pb.h"
#include "net/send/Common.h"

void CClientSendMessage::SendInstanceRankContaminateCost(int32 targetNumber) {
  Proto::Com::PowereChangeItemReq request;
  request.set_targetnum(targetNumber);
  ReplyWait wait = Retry(nullptr);
  wait.showAnim = false;
  Ask(Proto::CS::CT_InstanceRank, Proto::Com::CC_PowereChangeItemReq, request, wait);
}
