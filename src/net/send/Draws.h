#pragma once

namespace CClientSendMessage {
void SendDrawCardInfoReq();  // pools of soul cores; the answer opens their screen
}
