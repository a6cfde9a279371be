/*
 * Reports deeds that quests may count, and asks for quest rewards, the next chapter and the quest
 * list. These go under CT_QuestSystem, while committing and accepting a task go under CT_Quest.
 * Both ways of reporting deeds end in the overload that takes a list, so its filter holds for a
 * single deed, too.
 */
#include "net/send/Quests.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_quest.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "net/records/Quests.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendQuestInfoUpdateReq(const std::vector<QuestDeed>& deeds) {
  ReqQuestInfoUpdate request;
  // Of {LevelUp, 5} and {LevelUp, 0} only the first is packed. When no deed is left, Ask is not
  // called.
  for (auto& deed : deeds)
    if (deed.param1 != 0)
      request.content.push_back({static_cast<int32>(deed.type), deed.param1, deed.param2, deed.param3});
  // Twice is better than never: nobody could do it again.
  if (!request.content.empty()) Ask(CT_QuestSystem, CC_QuestChapterInfoUpdateReq, request, ReadingQuietly());
}

void CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType type, int32 param1, int32 param2, int32 param3) {
  // The inner braces make one deed and the outer ones the list, which selects the other overload.
  SendQuestInfoUpdateReq({{type, param1, param2, param3}});
}

void CClientSendMessage::SendQuestChapterRewardGetReq(int32 quest) {
  Ask(CT_QuestSystem, CC_QuestChapterRewardGetReq, ReqQuestReward{quest});
}
void CClientSendMessage::SendQuestDailyRewardGetReq(int32 quest) {
  Ask(CT_QuestSystem, CC_QuestDailyRewardInfoGetReq, ReqQuestReward{quest});
}
void CClientSendMessage::SendQuestDailyChestRewardGetReq(int32 index) {
  Ask(CT_QuestSystem, CC_QuestDailyChestRewardGetReq, ReqQuestDailyChestRewardGet{index});
}
void CClientSendMessage::SendQuestChapterUnlockReq() { Ask(CT_QuestSystem, CC_QuestChapterUnlockReq, std::string()); }

void CClientSendMessage::SendQuestInfoListReq() { Ask(CT_QuestSystem, CC_QuestInfoListReq, "", Quietly()); }

void CClientSendMessage::SendQuestCommint(int32 task) {
  CommitQuestReq request;
  request.set_data_id(task);
  Ask(CT_Quest, CC_QuestCommitReq, request);
}
void CClientSendMessage::SendQuestAcceptNty(int32 task) {
  QuestAcceptReq request;
  request.set_data_id(task);
  Ask(CT_Quest, CC_QuestAcceptReq, request);
}
