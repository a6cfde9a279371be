/*
 * Sorts quest messages into two separate records: those of CT_QuestSystem go to QuestNetInfo,
 * those of CT_Quest to NetDataMgr. The functions here adjust a message before it is stored, or
 * start what has to follow it. The arrival of the quest list is also a step of the login, since it
 * sets off the requests for friends, chats and guild.
 */
#include "net/records/Quests.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_quest.pb.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_quest.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "data/DataManager.h"
#include "data/data_item_part.pb.h"
#include "features/friends/FriendNetInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/send/Guild.h"
#include "net/send/Roles.h"
#include "net/send/Social.h"

using enum Proto::CS::CmdType;
using enum Proto::CS::CmdCodeQuest;
using enum Proto::CS::CmdCodeQuestSystem;

namespace CHandleRecveMsg {
namespace {

// A login asks for its quests last; what the role's friends do comes after them.
void AskForSocialData() {
  using namespace CClientSendMessage;
  // These calls only send requests; the replies come later and separately, so nothing below may
  // count on the friends being there already.
  SendFriendListGetReq();
  SendFriendApplyListGetReq();
  Store()->FriendInfo()->AskForBlackList();
  SendFriendAddListGetReq();
  // A copy, taken before the cache is cleared, so the loop below still knows which chats to fetch
  // again. Without open chats the loop sends nothing.
  const auto chats = Store()->friendMessageListDic;  // open ones, when a lost connection has returned
  Store()->ChatMessageCacheClear();
  for (int32 channel : {1, 2, 3}) SendChatMsgListGet(channel);
  for (auto& [friendId, lines] : chats) SendChatFriendMsgListGetReq(friendId, 1, 20);
  SendGuildInfoReq();
}

// The quests are stored before the social requests begin, so trouble with those can't cost the
// player his quest list.
void HandleQuestInfoListRes(Shared<ResQuestInfoList> reply) {
  Store()->QuestInfo()->HandleQuestInfoRes(reply);
  Guard("friends, chats and guild", AskForSocialData);
}

// The quest type comes from the table row that names the function, one for chapters and one for
// daily quests, not from the reply.
template <Proto::Com::QuestType type>
void HandleReward(Shared<ResQuestReward> reply) {
  if (type == Proto::Com::QT_Chapter) SoundManager::PlayUISound(UISoundID::GetRewards);
  // Overwrites whatever type the reply came with, so the record is updated for the kind of quest
  // whose command code has arrived.
  reply->type = type;
  Store()->QuestInfo()->HandleQuestReward(*reply);
}

void HandleQuestInfoChangeTrap(Shared<TrapQuestInfoChange> trap) {
  // The trap counts quest types differently from QuestType: 0 becomes QT_Daily and 1 becomes
  // QT_Chapter, other values pass unchanged. The else matters, because two separate tests could
  // translate an already translated value a second time.
  if (trap->type == 0)
    trap->type = Proto::Com::QT_Daily;
  else if (trap->type == 1)
    trap->type = Proto::Com::QT_Chapter;
  Store()->QuestInfo()->HandleQuestInfoChangeTrap(*trap);
}

// Stores the unlocked chapter in any case; the rest reports the end of the first chapter once per
// role, with a saved sign as its memory.
void HandleQuestChapterUnlockRes(Shared<ResQuestChapterUnlock> reply) {
  constexpr const char* kDone = "CompleteChapter1Quest";
  Store()->QuestInfo()->HandleNewChapterUnlock(reply);
  auto row = DataManager::Instance()->GetItemPartByPartNum(reply->ChapterList.currentChapterId);
  // Reaching part 2 is what proves chapter 1 complete. With part 2 and an empty sign the report
  // goes out; once the sign reads "true", or for part 3, or when the table has no such row, the
  // function ends here.
  if (!row || row->partnum() != 2 || !Store()->GetSignStrValue(kDone).empty()) return;
  CClientSendMessage::SaveRoleSignStrValue(kDone, "true");
  Store()->PlatformSendGameEvent("chaptertask1_9", "");
}

}  // namespace

std::span<const Handler> QuestHandlers() {
  // Two info traps are written with the name of their enum in front, since both are called
  // CC_QuestInfoTrap and lead to different records.
  static constexpr Handler handlers[] = {
      {CT_QuestSystem, CC_QuestInfoListRes, Into<HandleQuestInfoListRes, UIMsg::Quest_LoadSuccess>},
      {CT_QuestSystem, CC_QuestChapterRewardGetRes, Into<HandleReward<Proto::Com::QT_Chapter>, UIMsg::Quest_Reward>},
      {CT_QuestSystem, CC_QuestDailyRewardInfoGetRes, Into<HandleReward<Proto::Com::QT_Daily>, UIMsg::Quest_Reward>},
      {CT_QuestSystem, CC_QuestDailyChestRewardGetRes,
       Into<&QuestNetInfo::HandleDailyChestReward, UIMsg::Quest_DailyChest_Reward>},
      {CT_QuestSystem, CmdCodeQuestSystem_CC_QuestInfoTrap, Into<HandleQuestInfoChangeTrap, UIMsg::Quest_Info_Change>},
      {CT_QuestSystem, CC_QuestChapterUnlockRes, Into<HandleQuestChapterUnlockRes>},
      {CT_QuestSystem, CC_QuestChapterInfoUpdateRes, Told<Nothing>, Silent},  // the progress comes by itself
      {CT_QuestSystem, CC_QuestDailyInfoUpdateRes, Told<Nothing>, Silent},

      {CT_Quest, CC_QuestGetRes, Into<&NetDataMgr::HandleQuestGetRes>},
      {CT_Quest, CC_QuestCommitRes, Into<&NetDataMgr::HandleTaskCommit, MsgConst::Msg_QuestCompleted>},
      {CT_Quest, CC_QuestCompleteTrap, Into<&NetDataMgr::HandleTaskCompleted>},
      {CT_Quest, CC_QuestAcceptTrap, Into<&NetDataMgr::HandleTaskAccepted>},
      {CT_Quest, CC_QuestAcceptChangeTrap, Into<&NetDataMgr::HandleQuestAcceptChangeTrap>},
      {CT_Quest, CmdCodeQuest_CC_QuestInfoTrap, Into<&NetDataMgr::HandleTaskInfoChange>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
