/*
 * Declares the requests that fetch, claim and delete mail, and the two that deal with supplement
 * transactions.
 */
#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {

void SendMailGetReq(bool checkTimeout);
void SendGetMailRewardsReq(const std::vector<uint64>& mailIds);
void SendDelMailReq(const std::vector<uint64>& mailIds);  // none: nothing is sent
void SendSupplementTransactionInfoReq();
void SendSupplementTransactionReq(const std::string& supplementId);

}  // namespace CClientSendMessage
