/*
 * Sends requests about fashions, each under another command type: items, shop and equipment.
 */
#include "net/send/Fashions.h"

#include "com/com_item.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_shop.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

// ReqAdvertGift goes out default-built, with no field set; the command code alone tells what is
// asked.
void CClientSendMessage::SendFashionInfoGetReq() { Ask(CT_Item, CC_FashionInfoGetReq, ReqAdvertGift(), Quietly()); }
void CClientSendMessage::SendFashionBuyReq(int32 fashion) {
  FashionBuyReq request;
  request.set_fashion_id(fashion);
  Ask(CT_Shop, CC_FashionBuyReq, request);
}

void CClientSendMessage::SendFashionUpdateReq(const std::vector<Shared<Proto::Com::FashionNetInfo>>& fashions) {
  if (fashions.empty()) return;
  FashionUpateReq request;
  // Copies each message into the request, so no pointer in the list may be null.
  for (auto& fashion : fashions) *request.add_update_fashion() = *fashion;
  Ask(CT_Equip, CC_FashionUpateReq, request);
}
