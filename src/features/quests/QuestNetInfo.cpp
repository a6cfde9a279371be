/*
 * Joins the server's record of each quest to the matching table row by id and keeps the results in
 * the daily, chapter and hook lists. A full answer rebuilds the daily and chapter lists with new
 * quest objects; smaller messages then look a quest up and change it in place. The red point
 * checks follow those changes, so that they find the new state. The questions further down read
 * the lists and the tables without asking the server. The last part turns the counters of fights
 * into deeds and sends them.
 */
#include "features/quests/QuestNetInfo.h"

#include "account/QevCollectClient.h"
#include "battle/flow/SceneDropingManager.h"
#include "com/com_quest.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/KnownIds.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/data_item_part.pb.h"
#include "data/data_onhook_level.pb.h"
#include "data/data_quest_daily.pb.h"
#include "data/data_quest_onhook.pb.h"
#include "data/data_quest_part.pb.h"
#include "data/data_seven_daylist.pb.h"
#include "features/quests/NewQuestInfo.h"
#include "net/NetDataMgr.h"
#include "net/records/Quests.h"
#include "net/send/Quests.h"
#include "net/send/Roles.h"
#include "story/MoviePlayScreen.h"
#include "ui/redpoints/RedPointManager.h"

using enum Proto::Com::QuestType;
using Quests = QuestNetInfo::Quests;

namespace {

// The table decides which quests exist, the server only how far they are. A quest that the server
// doesn't mention keeps the record's default count and claim flag, with only the id filled in.
Shared<Proto::Com::QuestInfo> Record(int32 id, const std::vector<QuestInfo>& states) {
  auto record = MakeShared<Proto::Com::QuestInfo>();
  record->set_quest_id(id);
  auto state = std::ranges::find(states, id, &QuestInfo::questId);
  if (state == states.end()) return record;
  record->set_complete_count(state->completeCount);
  record->set_is_receive(state->isReceive);
  return record;
}

// Gives null for an id that is not in the list, so callers test the result before they use it.
Shared<NewQuestInfo> Find(const Quests& quests, int32 id) {
  auto found = std::ranges::find_if(quests, [id](auto& quest) { return quest->QuestId() == id; });
  return found == quests.end() ? nullptr : *found;
}

void Report(Proto::Com::QuestType type, const Quests& quests) {
  if (quests.empty()) return;
  QevCollectClient::Records records;
  for (auto& quest : quests) records.push_back({{"task_id", quest->QuestId()}, {"task_name", quest->QuestDes()}});
  QevCollectClient::UnlockedTasks(type, std::move(records));
}

// The empty text is caught before the split, so an unset value gives an empty list. A text such as
// "30,60" gives 30 and 60.
std::vector<int32> Numbers(GlobalType type) {
  const std::string text = DataManager::Instance()->GetGlobalValue(type, "");
  return text.empty() ? std::vector<int32>() : Ex::SplitToListInt(text, ',');
}

// A finished quest still counts as to do until its reward is claimed.
bool IsToDo(const NewQuestInfo& quest) { return !quest.IsReceive() && quest.IsUnLock(); }

}  // namespace

// Works the items out from the drop group at each call; the chest itself keeps none.
std::vector<DataMgr::DropItem> QuestChestData::RewardList() const {
  return SceneDropingManager::DropItemByGroup(DropGroup);
}

// ---- What the server says

void QuestNetInfo::HandleQuestInfoRes(Shared<ResQuestInfoList> reply) {
  ActivityValue = reply->DailyList.dailyActivity;
  isAllFinish = reply->currentChapterRewardReceive;
  // ReadDaily looks its ids up in this list, so it has to be replaced before that call. Otherwise
  // the new quests would be marked by the camp list of the previous answer.
  randomCampList = reply->CampList;
  ReadChests(reply->DailyList.dailyChest);
  ReadDaily(reply->DailyList.dailyData);
  ReadChapter(reply->ChapterList);
  auto red = RedPointManager::Instance();
  red->CheckDailyQuestReward();
  red->CheckDailyChestReward();
  red->CheckChapterQuestReward();

  // Any text stored under this key stops the report, so later answers don't repeat it. It covers
  // whichever chapter is current at that moment; chapters reached afterwards are reported by
  // HandleNewChapterUnlock.
  constexpr const char* kReported = "IsChapterOneUpdate";
  if (Store()->GetSignStrValue(kReported).empty()) {
    CClientSendMessage::SaveRoleSignStrValue(kReported, "True");
    Report(QT_Chapter, chapterQuestList);
  }
  // Set last, once the lists are built: from here on HandleQuestInfoChangeTrap accepts changes.
  isInit = true;
}

// Walks the table, so an id that only the server knows gets no quest. The objects are new each
// time: a pointer kept from before the rebuild no longer follows the list.
void QuestNetInfo::ReadDaily(const std::vector<QuestInfo>& states) {
  dailyQuestList.clear();
  for (auto row : DataManager::Instance()->GetDailyQuestList()) {
    const bool isInCamp = Has(randomCampList, row->id());
    dailyQuestList.push_back(MakeShared<NewQuestInfo>(QT_Daily, Record(row->id(), states), *row, isInCamp));
  }
  Report(QT_Daily, dailyQuestList);
}

// Replaces chapterId as well, and the rows are asked for by the new one. Whoever needs the old
// chapter must read it before this call.
void QuestNetInfo::ReadChapter(const ChapterQuestInfo& list) {
  chapterId = list.currentChapterId;
  chapterQuestList.clear();
  for (auto row : DataManager::Instance()->GetChapterQuestListByChapterId(chapterId))
    chapterQuestList.push_back(MakeShared<NewQuestInfo>(QT_Chapter, Record(row->id(), list.chapterData), *row));
}

// Thresholds and drop groups are paired by position. Values 30,60 with groups 7,8 give chest 0,
// opened at 30 with group 7, and chest 1, opened at 60 with group 8. Lists of different length
// give no chests at all, since the pairs would be uncertain.
void QuestNetInfo::ReadChests(const std::vector<int32>& claimed) {
  const auto values = Numbers(GlobalType::ACTIVITY_VAL), groups = Numbers(GlobalType::ACTIVITY_CHEST_REWARD);
  dailyChestList.clear();
  if (values.size() != groups.size()) return;
  for (size_t i = 0; i < values.size(); i++) {
    auto chest = MakeShared<QuestChestData>();
    chest->Index = static_cast<int32>(i);
    chest->ActivityValue = values[i];
    chest->DropGroup = groups[i];
    // The claimed list may be shorter than the chests; those beyond its end count as unclaimed.
    // With five chests and claimed 1,0 only chest 0 is complete.
    chest->IsComplete = i < claimed.size() && claimed[i];
    dailyChestList.push_back(chest);
  }
}

void QuestNetInfo::HandleQuestInfoChangeTrap(const TrapQuestInfoChange& trap) {
  // Before the first full answer there is nothing to change, and that answer brings the counts
  // itself. Other types must be turned away here, because the choice below takes whatever is not a
  // chapter quest for a daily one.
  if (!isInit || (trap.type != QT_Chapter && trap.type != QT_Daily)) return;
  auto& quests = trap.type == QT_Chapter ? chapterQuestList : dailyQuestList;
  // Progress is the new total and replaces the count; it is not added to it. Ids without a quest
  // in the list are skipped.
  for (auto& change : trap.infoList)
    if (auto quest = Find(quests, change.questId)) quest->SetCompleteCount(change.progress);
  auto red = RedPointManager::Instance();
  trap.type == QT_Chapter ? red->CheckChapterQuestReward() : red->CheckDailyQuestReward();
}

// Extends the reply's own reward list, so that a listener who shows that list also shows
// experience and activity. It must run once for a reply: a second call would append the entries
// and add the activity again.
void QuestNetInfo::HandleQuestReward(ResQuestReward& reply) {
  for (auto [item, count] :
       {std::pair{kExperience, reply.hasExp}, {kCampExperience, reply.campExp}, {kActivity, reply.ActivityValue}})
    if (count > 0) reply.Reward.push_back({item, count, false});

  auto red = RedPointManager::Instance();
  if (reply.type == QT_Chapter) {
    if (auto quest = Find(chapterQuestList, reply.QuestId)) quest->SetIsReceive(true);
    // The claim is marked before the sort, so that CompareTo sees it.
    Sort(chapterQuestList, [](auto& a, auto& b) { return a->CompareTo(*b); });
    red->CheckChapterQuestReward();
  } else if (reply.type == QT_Daily) {
    // The activity gained is read from the reward list, where the loop at the top has put it. From
    // 80 with 20 gained it becomes 100: the event for 90 is sent, the one for 150 is not. The
    // value before the claim is kept so that a mark passed earlier doesn't send its event again.
    const int32 before = ActivityValue;
    for (auto& item : reply.Reward)
      if (item.Id == kActivity) ActivityValue += item.Count;
    for (int32 mark : {90, 150})
      if (before < mark && ActivityValue >= mark) Store()->PlatformSendGameEvent("activity" + std::to_string(mark), "");
    if (auto quest = Find(dailyQuestList, reply.QuestId)) quest->SetIsReceive(true);
    // One claim can change both: the quest is done with, and the added activity may reach the
    // threshold of a chest.
    red->CheckDailyQuestReward();
    red->CheckDailyChestReward();
  }
}

void QuestNetInfo::HandleDailyChestReward(Shared<ResQuestDailyChestRewardGet> reply) {
  // The chest is shared, so everyone who holds this object sees the claim. An id without a chest
  // changes nothing.
  if (auto chest = GetChestByIndex(reply->id)) chest->IsComplete = true;
  RedPointManager::Instance()->CheckDailyChestReward();
}

// Whoever hears of it finds the new chapter. A film of the old one comes first.
void QuestNetInfo::HandleNewChapterUnlock(Shared<ResQuestChapterUnlock> reply) {
  // Has to be looked up before ReadChapter replaces chapterId, or the film would be that of the
  // new chapter.
  auto left = DataManager::Instance()->GetItemPartByPartNum(chapterId);
  isAllFinish = reply->currentChapterRewardReceive;
  ReadChapter(reply->ChapterList);
  Report(QT_Chapter, chapterQuestList);
  RedPointManager::Instance()->CheckChapterQuestReward();
  // Holds the reply by shared pointer, which keeps it alive until the film is over.
  auto tell = [reply] { MessageDispatcher<UIMsg>::SendMessage(UIMsg::Quest_Chapter_Unlock, 0, reply); };
  if (left && !left->chaper_movie().empty())
    MoviePlayScreen::PlayMoive(left->chaper_movie(), 0, tell);
  else
    tell();
}

// Rebuilds the whole list from the table. A quest that the reply leaves out gets a fresh record
// with just its id, so nothing of its earlier progress is carried over.
void QuestNetInfo::HandleHookQuestChangeTrap(const Proto::CS::ChapterHookRewardsInfoGetRes& reply) {
  hookQuestList.clear();
  for (auto row : DataManager::Instance()->GetHookQuestList()) {
    Proto::CS::HookQuestInfo state;
    state.set_quest_id(row->id());
    auto& states = reply.hook_quest_info();
    auto found = std::ranges::find(states, row->id(), &Proto::CS::HookQuestInfo::quest_id);
    hookQuestList.push_back(MakeShared<NewQuestInfo>(QT_Hook, found == states.end() ? state : *found, *row));
  }
}

// Replaces the drawn ids only; ReadDaily consults them when it next builds the daily quests.
void QuestNetInfo::HandleCampRandomList(Shared<ResQuestCampRandomList> reply) { randomCampList = reply->idList; }

// ---- Questions

int32 QuestNetInfo::ActivityMaxValue() {
  // The fifth threshold counts as the full bar: 30,60,90,120,150 gives 150. With fewer than five
  // numbers the result stays 0, which callers must not divide by, and the table is read again at
  // the next call.
  constexpr size_t kLast = 4;
  if (activityMaxValue_ == 0)
    if (const auto values = Numbers(GlobalType::ACTIVITY_VAL); values.size() > kLast) activityMaxValue_ = values[kLast];
  return activityMaxValue_;
}

// Hook quests are not served here and give null, like any other type; GetHookQuetData finds those.
Shared<NewQuestInfo> QuestNetInfo::GetQuestByIdAndType(int32 id, Proto::Com::QuestType type) const {
  if (type == QT_Chapter) return Find(chapterQuestList, id);
  return type == QT_Daily ? Find(dailyQuestList, id) : nullptr;
}
Shared<QuestChestData> QuestNetInfo::GetChestByIndex(int32 index) const {
  for (auto& chest : dailyChestList)
    if (chest->Index == index) return chest;
  return nullptr;
}
Shared<NewQuestInfo> QuestNetInfo::GetHookQuetData(int32 id) const { return Find(hookQuestList, id); }

// Takes the lowest id among the unlocked, unclaimed quests, whatever the order of the list, which
// other code sorts. With 12 claimed and 14 and 13 open it gives 13. The result is never null.
Shared<NewQuestInfo> QuestNetInfo::GetCurrentChapterQuest() const {
  Shared<NewQuestInfo> current;
  for (auto& quest : chapterQuestList)
    if (IsToDo(*quest) && (!current || quest->QuestId() < current->QuestId())) current = quest;
  if (current) return current;

  auto record = MakeShared<Proto::Com::QuestInfo>();
  // With the chapter's reward taken too, the answer is a blank quest, whose id is left at its
  // default and not at -1.
  if (isAllFinish) return MakeShared<NewQuestInfo>(QT_Chapter, record, Data::QuestPart());
  // Stands for the step between chapters: no quest is to do, but the chapter's reward has not been
  // taken. Both the record and the row carry the -1, so the id is the same whichever is asked.
  constexpr int32 kNextChapter = -1;
  Data::QuestPart row;
  record->set_quest_id(kNextChapter);
  row.set_id(kNextChapter);
  row.set_guid_id(kNextChapter);
  row.set_quest_param1(1);
  row.set_quest_name("uiQuestScreen_UnlockChapter");
  auto chapter = DataManager::Instance()->GetItemPartByPartNum(chapterId);
  if (chapter) row.set_quest_desc(chapter->chapter_des());
  current = MakeShared<NewQuestInfo>(QT_Chapter, record, row);
  if (chapter) current->ChapterUnlockInfo = {true, chapter->npc_id(), chapter->plotdialog_id()};
  return current;
}

Shared<NewQuestInfo> QuestNetInfo::GetCurrentDailyQuest() const {
  auto order = [](const NewQuestInfo& quest) {  // done ones come first
    // False sorts before true, so a finished quest wins over an unfinished one and the lower id
    // decides between equals. Quest 9 at 3 of 3 gives (false, 9) and beats quest 5 at 1 of 3 with
    // (true, 5).
    return std::pair(quest.CompleteCount() < quest.MaxCount(), quest.QuestId());
  };
  Shared<NewQuestInfo> current;
  for (auto& quest : dailyQuestList)
    if (IsToDo(*quest) && (!current || order(*quest) < order(*current))) current = quest;
  return current;
}

// The id is set to -1 first, so it is defined on every way out. When the quest exists but is
// unfinished, the result is false and the id is still given. Reaching the count is enough; the
// reward need not be claimed.
bool QuestNetInfo::TryGetHookUnlockQuestByChapterId(int32 difficulty, int32 chapter, int32& quest) const {
  quest = -1;
  auto row = DataManager::Instance()->GetChapterHookLevelData(chapter, difficulty);
  auto found = row ? GetHookQuetData(row->unlock_condition()) : nullptr;
  if (!found) return false;
  quest = found->QuestId();
  return found->CompleteCount() >= found->MaxCount();
}
bool QuestNetInfo::CheckLevelHookUnlockByChapterId(int32 difficulty, int32 chapter) const {
  int32 quest = 0;
  return TryGetHookUnlockQuestByChapterId(difficulty, chapter, quest);
}

// Counts table rows, not the role's own quests, and takes the chapter quests without regard to the
// current chapter. Three daily rows and two chapter rows of one type give 5. The first call that
// finds rows fills the map, and later ones return it as it is.
const Map<int32, int32>& QuestNetInfo::QuestTypeDic() {
  if (!questTypeDic_.empty()) return questTypeDic_;
  auto data = DataManager::Instance();
  auto count = [this](const auto& rows) {
    for (auto row : rows) questTypeDic_[row->quest_type()]++;
  };
  count(data->GetDailyQuestList());
  count(data->ChapterQuestList());
  count(data->GetSevenDaylistQuestList(0));
  return questTypeDic_;
}

// ---- Deeds

void QuestNetInfo::SendDeeds() {
  auto store = Store();
  auto level = store->InstEnterData();
  // Taken out once because two deeds need the same number; a second exchange would give 0. The
  // counters are static and are zeroed as they are read, so the next report starts afresh.
  const int32 kills = std::exchange(killCount, 0);
  using enum QuestCompleteType;
  CClientSendMessage::SendQuestInfoUpdateReq({
      {MonsterKillByInstanceType, kills, level ? level->chapter_type() : 0},
      {MonsterKillByInstanceId, kills, store->InstEnterId(), store->LevelDif()},
      {DodgeUse, std::exchange(dodgeCount, 0)},
      {JobSkillUse, std::exchange(jobSkillUseCount, 0)},
      {StateChange, std::exchange(stateChange, 0)},
      {BreakJudgeUse, std::exchange(breakUse, 0)},
  });
}

void QuestNetInfo::SendTTOBPass() {
  std::vector<QuestDeed> deeds;
  // The counts are zeroed but the entries stay, so the next report again names every type. The
  // number of the enum value goes to the server as a parameter, so renumbering the enum changes
  // the message.
  for (auto& [type, count] : TTOBQuestTypeInfo) {
    deeds.push_back({QuestCompleteType::TTOBAction, count, static_cast<int32>(type), 0});
    count = 0;
  }
  CClientSendMessage::SendQuestInfoUpdateReq(deeds);
}

// Leaves the counters as they are, unlike SendDeeds, so a new duel needs them reset elsewhere. The
// second number of each pair is sent as the kind of action; it is written out because the numbers
// have a gap at 6. A victory adds one more deed.
void PVPCount::SendDataToServer(bool win) const {
  std::vector<QuestDeed> deeds;
  for (auto [count, kind] : {std::pair{dodgeCount, 1},
                             {HattackCount, 2},
                             {LongattackCount, 3},
                             {CattackCount, 4},
                             {FattackCount, 5},
                             {HattackBreakCount, 7}})
    deeds.push_back({QuestCompleteType::PVPAction, count, kind, 0});
  if (win) deeds.push_back({QuestCompleteType::PVPSuccessWithTimeLimit, 1, 0, 0});
  CClientSendMessage::SendQuestInfoUpdateReq(deeds);
}
