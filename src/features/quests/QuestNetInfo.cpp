#include "features/quests/QuestNetInfo.h"

#include "net/send/Quests.h"

void QuestNetInfo::SendTTOBPass() {
  std::vector<QuestDeed> deeds;
  for (auto& [type, count] : TTOBQuestTypeInfo) {
    deeds.push_back({QuestCompleteType::TTOBAction, count, static_cast<int32>(type), 0});
    count = 0;
  }
  CClientSendMessage::SendQuestInfoUpdateReq(deeds);
}
