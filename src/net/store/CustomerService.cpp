/*
 * Keeps the questions and feedback chat that the server sends, and tells the UI when feedback
 * changes.
 */
#include "net/records/CustomerService.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "net/NetDataMgr.h"

void NetDataMgr::HandleFAQuestionRes(std::vector<Shared<FAQInfomation>> questions) {
  FAQuestions = std::move(questions);
}
Shared<FAQInfomation> NetDataMgr::GetFAQuestion(int32 index) {
  // Both bounds are tested before the cast, since -1 would turn into a huge size_t; an index
  // outside the list gives null.
  return index >= 0 && index < static_cast<int32>(FAQuestions.size()) ? FAQuestions[static_cast<size_t>(index)]
                                                                      : nullptr;
}
void NetDataMgr::SendFeedbackSuccess() { MessageDispatcher<UIMsg>::SendMessage(UIMsg::Feedback_SendSuccess, 0); }
void NetDataMgr::HandleGetFeedbackChatRes(std::vector<Shared<FeedbackChatMessage>> lines) {
  feedbackChatList = std::move(lines);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Feedback_UpdateChat, 0);
}
