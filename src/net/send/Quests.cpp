#include "net/send/Quests.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "net/send/Common.h"

namespace {

struct QuestInfoUpdate {
  int32 type = 0, param1 = 0, param2 = 0, param3 = 0;
  void Fields(FieldList& f) { f("type", type)("param1", param1)("param2", param2)("param3", param3); }
};

struct ReqQuestInfoUpdate {
  std::vector<QuestInfoUpdate> content;
  void Fields(FieldList& f) { f("content", content); }
};

}  // namespace

void CClientSendMessage::SendQuestInfoUpdateReq(const std::vector<QuestDeed>& deeds) {
  ReqQuestInfoUpdate request;
  for (auto& deed : deeds)
    if (deed.param1 != 0)
      request.content.push_back({static_cast<int32>(deed.type), deed.param1, deed.param2, deed.param3});
  if (!request.content.empty()) Ask(Proto::CS::CT_QuestSystem, Proto::CS::CC_QuestChapterInfoUpdateReq, request);
}

void CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType type, int32 param1, int32 param2, int32 param3) {
  SendQuestInfoUpdateReq({{type, param1, param2, param3}});
}
