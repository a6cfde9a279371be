#pragma once
#include <string>

#include "lang/Lang.h"

// Questions to the people who run the game.
namespace CClientSendMessage {

void SendFAQuestionReq();
void SendFeedbackReq(const std::string& text);
void GetFeedbackReq(int32 kind);  // 0 what is new, 1 all

}  // namespace CClientSendMessage
