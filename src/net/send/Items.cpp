#include "net/send/Items.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_item.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendItemUseGeneralReq(int32 itemId, int32 count) {
  ItemUseGeneralReq request;
  request.set_id(itemId);
  request.set_count(count);
  Ask(CT_Item, CC_ItemUseGeneralReq, request);
}
void CClientSendMessage::SendItemChoiceGiftReq(int32 optionId, int32 amount) {
  ItemChoiceGiftReq request;
  request.set_id(optionId);
  request.set_amount(amount);
  Ask(CT_Item, CC_ItemChoiceGiftReq, request);
}
