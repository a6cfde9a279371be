#pragma once
#include <vector>

#include "lang/Lang.h"

// What players show beside their names. An id of 0 is the default.
namespace CClientSendMessage {

void SendGetEquipHeadIconReq();
void SendOpenHeadIconInfoPanelReq();  // its reply opens their screen
void SendChangeHeadshotReq(int32 id);
void SendChangeHeadframesReq(int32 id);
void SendChangeTitleReq(int32 id);
void SendRemoveTitleReq();
void SendGetHeadIconInfoReq(const std::vector<uint64>& roles);

}  // namespace CClientSendMessage
