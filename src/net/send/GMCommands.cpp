/*
 * Runs the text commands of testers. A line is split at blanks, its first word picks the command,
 * and the rest are arguments, which end in requests for items, experience, areas or quests, or in
 * a walk of the hero. A command may also name a stored set of commands, which is run by recursion
 * with a limited depth. Levels and quests are read from the shared store as it stands at that
 * moment, and costs from the data tables. The public entry wraps the whole run in Guard.
 */
#include "net/send/GMCommands.h"

#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "cs/cs_area.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_gm_cmd.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_quest_daily.pb.h"
#include "data/data_quest_part.pb.h"
#include "data/data_quest_passport.pb.h"
#include "data/data_role_upgrade.pb.h"
#include "data/data_top_level.pb.h"
#include "features/chapters/AdventureNavigationManager.h"
#include "features/city/NpcCtrl.h"
#include "features/guild/chat/ChatScreen.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/RewardState.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/Items.h"
#include "net/send/Levels.h"
#include "net/send/Passport.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;

namespace {

using Words = std::vector<std::string>;

int32 NumberOf(const std::string& word) {
  auto number = ParseNumber<int32>(word);
  // Give must not return here, since the line below reads the number without another test.
  if (!number) Give("\"" + word + "\" in a tester's command is no number");
  return *number;
}

// Exactly three words mean an item and its count: "2 500 10" asks for ten of item 500. With any
// other number of words each one is an item: "2 500 501 502" asks for one of each.
void GetItems(const Words& words) {
  if (words.size() == 3) return CClientSendMessage::SendItemGetItem(NumberOf(words[1]), NumberOf(words[2]));
  for (size_t i = 1; i < words.size(); i++) CClientSendMessage::SendItemGetItem(NumberOf(words[i]), 1);
}

void CloseChat() {
  if (auto chat = GameUIRoots::Get<ChatScreen>()) chat->OnCloseBtnClick();
}
void Walk(const std::string& target) {
  // Tested before the number is parsed, or 1011 would be taken for an NPC. A target that is
  // neither moves nobody, yet the chat still closes.
  if (target == "1011")
    AdventureNavigationManager::Instance()->DoNaviAction(AdventureRaidType::Chapter);
  else if (auto npc = ParseNumber<int32>(target))
    NpcCtrl::MoveToNPC(*npc, nullptr, false);
  CloseChat();
}
void ChangeArea(const Words& words) {
  // The code is optional: a missing or unreadable one becomes -1, and a code unknown to
  // CmdCodeArea is replaced by C_AreaActiveReq below. An unreadable area becomes 1.
  const int32 code = words.size() > 2 ? ParseNumber<int32>(words[2]).value_or(-1) : -1;
  CClientSendMessage::SendAreaChangeReq(CmdCodeArea_IsValid(code) ? code : C_AreaActiveReq,
                                        ParseNumber<int32>(words[1]).value_or(1));
  CloseChat();
}

// What so many levels take, the extra levels after the last one too.
int32 ExperienceFor(int32 levels) {
  auto data = DataManager::Instance();
  auto& role = *Store()->RoleBaseInfo;
  int32 sum = 0;
  // Ordinary levels count only while the role has no extra levels or is below the maximum. The
  // loop uses up levels as it goes, and what is left when the rows end passes to the next loop. If
  // rows ended at 59, a role at 58 asking for 3 would sum rows 58 and 59, then one row of extra
  // levels.
  if (role.top_level() <= 0 || role.level() < AppGlobal::MaxLevel)
    for (int32 level = role.level(); levels > 0; level++, levels--) {
      auto row = data->GetRoleUpgrade(level);
      if (!row) break;
      sum += row->exp_upgrade();
    }
  for (int32 level = role.top_level(); levels > 0; level++, levels--) {
    auto row = data->GetTopLevel(level);
    if (!row) break;
    sum += row->exp();
  }
  return sum;
}

// Its reward is taken, or it counts as done.
template <class Row>
void Advance(Shared<NewQuestInfo> quest, Ptr<Row> (DataManager::*rowOf)(int32), void (*claim)(int32)) {
  // A missing quest gives no row either, so the single test below covers both cases.
  auto row = quest ? (DataManager::Instance().Get()->*rowOf)(quest->QuestId()) : nullptr;
  if (!row) return;
  if (quest->ClaimState() == RewardState::AbleClaim) return claim(quest->QuestId());
  CClientSendMessage::SendQuestInfoUpdateReq(quest->CompleteType(), row->quest_param1(), row->quest_param2(),
                                             row->quest_param3());
}
// Picks the quest, its table and its claim request by kind; other kinds do nothing. The passport's
// claim takes all rewards at once, so its lambda drops the quest id.
void AdvanceQuest(int32 kind) {
  auto store = Store();
  if (kind == 1)
    Advance(store->QuestInfo()->GetCurrentChapterQuest(), &DataManager::GetChapterQuestById,
            &CClientSendMessage::SendQuestChapterRewardGetReq);
  if (kind == 2)
    Advance(store->QuestInfo()->GetCurrentDailyQuest(), &DataManager::GetDailyQuestById,
            &CClientSendMessage::SendQuestDailyRewardGetReq);
  if (kind == 3)
    Advance(store->PassportInfo()->GetCurrentPassportQuest(), &DataManager::GetQuestPassportById,
            [](int32) { CClientSendMessage::SendPassportAllQuestRewardGetReq(); });
}

void Run(const std::string& text, int32 depth) {
  constexpr int32 kDeepest = 8;  // a set of commands may name others, and itself by mistake
  const Words words = Split(text, ' ');
  // Every command below reads words[1], so a line without an argument must stop here.
  if (words.size() < 2) return;
  const std::string& command = words[0];
  if (command == "1") {
    if (depth == kDeepest) Give("sets of testers' commands name each other");
    // The first character of each part is cut off before it is run. Empty parts are skipped,
    // because substr(1) throws on an empty string.
    for (auto& part : Split(DataManager::Instance()->GetGMButtonSets(NumberOf(words[1])), ';'))
      if (!part.empty()) Run(part.substr(1), depth + 1);
  }
  if (command == "2") GetItems(words);
  if (command == "3") CClientSendMessage::SendGMCommandAddEXEReq(NumberOf(words[1]));
  if (command == "7") Walk(words[1]);
  if (command == "8") ChangeArea(words);
  if (command == "9")
    CClientSendMessage::SendGMCommandAddEXEReq(ExperienceFor(ParseNumber<int32>(words[1]).value_or(1)));
  if (command == "10") AdvanceQuest(ParseNumber<int32>(words[1]).value_or(1));
}

}  // namespace

void CClientSendMessage::SendGMCommandReq(const std::string& command) {
  Guard("a tester's command", [&] {
    Run(command, 0);
    // Compares the whole typed line, so the same set reached through another set brings no extra
    // experience.
    if (command != "1 7") return;
    if (int32 experience = ExperienceFor(1)) SendGMCommandAddEXEReq(experience);
  });
}

void CClientSendMessage::SendGMCommandAddEXEReq(int32 experience) {
  GmCmdExeReq request;
  request.set_exenum(experience);
  Ask(CT_GmCmd, CC_GmCmdExeReq, request, Quietly());
}
