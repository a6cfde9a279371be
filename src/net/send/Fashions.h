/*
 * Declares the requests that ask for fashions, buy one and update who wears them.
 */
#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

namespace CClientSendMessage {

void SendFashionInfoGetReq();
void SendFashionBuyReq(int32 fashion);
void SendFashionUpdateReq(const std::vector<Shared<Proto::Com::FashionNetInfo>>& fashions);  // who wears them

}  // namespace CClientSendMessage
