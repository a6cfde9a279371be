/*
 * Keeps a role's quests: daily ones with their activity chests, and chapters that open one after
 * another. Progress comes in through CountDeed, which raises the counts in role.quests and hands
 * the same deed on to passport, tasks and events. The claims compare a count with its table row,
 * mark the state as received and grant the goods. QuestsOf wipes the daily part when it is first
 * called on a new day, so LeaveQuests has to run before that to rescue rewards nobody claimed.
 */
#include "localserver/replies/Quests.h"

#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "data/TableEnums.h"
#include "data/data_item_part.pb.h"
#include "data/data_quest_daily.pb.h"
#include "data/data_quest_part.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/City.h"
#include "localserver/replies/Events.h"
#include "localserver/replies/Levels.h"
#include "localserver/replies/Passport.h"
#include "localserver/replies/Tasks.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Drops.h"
#include "localserver/rules/Leftovers.h"

using namespace Proto::CS;

namespace local {

namespace {

using ::ItemInfoTemp, ::QuestInfo;  // not the messages of those names

const ServerTable<Data::QuestPart> kChapterQuests("quest_part");
const ServerTable<Data::QuestDaily> kDailyQuests("quest_daily");
const ServerTable<Data::ItemPart> kChapters("item_part");

enum : int32 { kDaily, kChapter };  // as the client is told of progress

// Appends an empty state if the quest has none yet, so even a mere question leaves an entry. The
// reference points into the vector, and a later call that appends may make it invalid.
QuestInfo& StateOf(std::vector<QuestInfo>& states, int32 quest) {
  auto state = std::ranges::find(states, quest, &QuestInfo::questId);
  return state == states.end() ? states.emplace_back(QuestInfo{quest, 0, false}) : *state;
}

// What the role's camp asks of its members today.
std::vector<int32> CampQuests(const Role& role) {
  std::vector<int32> all;
  for (auto& row : kDailyQuests.Rows())
    if (row.camp_quest_group() && row.camp_quest_group() == role.info->camp()) all.push_back(row.id());
  if (all.empty()) return all;
  // One quest a day, in turn: with three rows and a Today() of 20000, 20000 % 3 = 2 picks the
  // third. The return above keeps the divisor from being 0.
  return {all[static_cast<size_t>(Today()) % all.size()]};
}
bool IsAsked(const Role& role, const Data::QuestDaily& row) {
  return !row.camp_quest_group() || Has(CampQuests(role), row.id());
}

// The role's quests. On a new day the daily ones begin anew, and so does the activity that they bring.
ResQuestInfoList& QuestsOf(Role& role) {
  // The exchange stores the new day and compares the old one, so the block runs once a day. Login
  // quests start at 1 here because TakeDeeds ignores a DailyLogin from the client unless
  // isForTesters is set.
  if (std::exchange(role.questDay, Today()) != Today()) {
    role.quests.DailyList = {};
    for (auto& row : kDailyQuests.Rows())
      if (row.quest_type() == static_cast<int32>(QuestCompleteType::DailyLogin))
        StateOf(role.quests.DailyList.dailyData, row.id()).completeCount = 1;
  }
  return role.quests;
}

const Data::ItemPart* ChapterRow(int32 chapter) {
  for (auto& row : kChapters.Rows())
    if (row.partnum() == chapter) return &row;
  return nullptr;
}

int32 List(Session& session, ResQuestInfoList& reply) {
  TellTasks(session);
  reply = QuestsOf(*session.Role());
  // Set on the copy in the reply only; the role's own record doesn't hold today's choice.
  reply.CampList = CampQuests(*session.Role());
  return 0;
}

// What only the client sees. The other deeds are counted where they are done.
int32 TakeDeeds(Session& session, const ReqQuestInfoUpdate& request) {
  using enum QuestCompleteType;
  constexpr int32 kMost = 1000;  // more of one kind nobody does at once
  constexpr QuestCompleteType kOwn[] = {InstanceLeaveById, LevelUp, EquipStrengthen, DailyQuestFinish, DailyLogin};
  for (auto& deed : request.content) {
    const QuestCompleteType type{deed.type};
    // A negative number is clamped to 0, which CountDeed then drops, so the client can't lower a
    // count.
    if (isForTesters || !Has(kOwn, type))
      CountDeed(session, type, std::clamp(deed.param1, 0, kMost), deed.param2, deed.param3);
  }
  return 0;
}

// ---- Rewards

std::vector<ItemInfoTemp> Reward(Session& session, int32 group) {
  std::vector<ItemInfoTemp> shown;
  for (auto& goods : Grant(session, DrawDrops(group, session.Role()->info->role_job())))
    shown.push_back({goods.id, goods.count, false});
  return shown;
}

template <class Row>
int32 Claim(Session& session, const Row* row, std::vector<QuestInfo>& states, ResQuestReward& reply) {
  if (!row) return EC_CHAPTERDAILYNoTaskIsConfigured;
  QuestInfo& state = StateOf(states, row->id());
  if (state.isReceive) return EC_CHAPTERDAILYRewardsCannotBeRepeated;
  if (state.completeCount < row->quest_param1()) return EC_CHAPTERDAILYNotCompletingTheTask;
  // Marked before the goods are granted. The reference isn't used after that, so it does no harm
  // if granting appends to the states.
  state.isReceive = true;
  reply.QuestId = row->id();
  reply.Reward = Reward(session, row->quest_reward());
  return 0;
}

int32 ClaimChapter(Session& session, const ReqQuestReward& request, ResQuestReward& reply) {
  auto& quests = QuestsOf(*session.Role()).ChapterList;
  auto* row = kChapterQuests.Find(request.quest_id);
  // A quest of another chapter is treated like one that doesn't exist. Later chapters may already
  // have counts, but they pay only once their chapter is the current one.
  return Claim(session, row && row->partnum() == quests.currentChapterId ? row : nullptr, quests.chapterData, reply);
}

int32 ClaimDaily(Session& session, const ReqQuestReward& request, ResQuestReward& reply) {
  auto& quests = QuestsOf(*session.Role()).DailyList;
  auto* row = kDailyQuests.Find(request.quest_id);
  if (row && !IsAsked(*session.Role(), *row)) row = nullptr;
  // Claim refuses a null row, so the row can be read from here on.
  if (const int32 refusal = Claim(session, row, quests.dailyData, reply)) return refusal;
  reply.ActivityValue = row->activity_reward();
  reply.hasExp = row->has_exp();
  reply.campExp = row->camp_exp();
  quests.dailyActivity += row->activity_reward();
  RiseInCamp(*session.Role()->info, row->camp_exp());
  GrantExperience(session, row->has_exp());  // tells of both
  CountDeed(session, QuestCompleteType::DailyQuestFinish, 1);
  return 0;
}

std::vector<std::string> Numbers(GlobalType type) { return Split(GlobalValue(type), ','); }

int32 ClaimChest(Session& session, const ReqQuestDailyChestRewardGet& request, ResQuestDailyChestRewardGet& reply) {
  auto& quests = QuestsOf(*session.Role()).DailyList;
  const auto needed = Numbers(GlobalType::ACTIVITY_VAL), groups = Numbers(GlobalType::ACTIVITY_CHEST_REWARD);
  const auto place = static_cast<size_t>(request.id);
  // Places count from 0: with needs of "20,40,60" an id of 1 asks for 40 activity. The place must
  // exist in both lists, since each is read with it below.
  if (request.id < 0 || place >= needed.size() || place >= groups.size()) return EC_CHAPTERDAILYNoTaskIsConfigured;
  quests.dailyChest.resize(needed.size());
  if (quests.dailyActivity < Ex::ParseInt(needed[place])) return EC_CHAPTERDAILYNotCompletingTheTask;
  // Comes after the test of activity because the exchange itself marks the chest as taken.
  if (std::exchange(quests.dailyChest[place], 1)) return EC_CHAPTERDAILYRewardsCannotBeRepeated;
  reply.id = request.id;
  reply.Reward = Reward(session, Ex::ParseInt(groups[place]));
  return 0;
}

// Opens the next chapter of quests, once all rewards of this one are claimed. After the last one nothing opens.
int32 UnlockChapter(Session& session, ResQuestChapterUnlock& reply) {
  auto& quests = QuestsOf(*session.Role());
  auto& list = quests.ChapterList;
  for (auto& row : kChapterQuests.Rows())
    if (row.partnum() == list.currentChapterId && !StateOf(list.chapterData, row.id()).isReceive)
      return EC_CHAPTERDAILYNotCompletingTheTask;
  auto* chapter = ChapterRow(list.currentChapterId);
  if (quests.currentChapterRewardReceive || !chapter) return EC_CHAPTERDAILYRewardsCannotBeRepeated;
  reply.MainChapterReward = Reward(session, chapter->quest_reward());
  // If chapters end at 5, a role at 4 moves on to 5, while one at 5 stays there and gets the flag,
  // which refuses a second reward above.
  if (ChapterRow(list.currentChapterId + 1))
    list.currentChapterId++;
  else
    quests.currentChapterRewardReceive = true;
  reply.ChapterList = list;
  reply.currentChapterRewardReceive = quests.currentChapterRewardReceive;
  return 0;
}

}  // namespace

// Who was through with the last chapter goes on once there is another.
void SettleQuests(Role& role) {
  auto& isThrough = role.quests.currentChapterRewardReceive;
  auto& [chapter, states] = role.quests.ChapterList;
  // If the table has become shorter, the role falls back to the last chapter there is: from 7 to 5
  // if 6 and 7 are gone, marked as through, so it isn't asked to do 5 again.
  for (; chapter > 1 && !ChapterRow(chapter); chapter--) isThrough = true;
  if (isThrough && ChapterRow(chapter + 1)) {
    isThrough = false;
    chapter++;
  }
  for (auto& row : kChapterQuests.Rows())  // nobody is sent twice
    if (row.quest_type() == static_cast<int32>(QuestCompleteType::InstanceLeaveById) && row.quest_param1() == 1 &&
        row.partnum() >= chapter && HasPassed(role, row.quest_param2(), std::max(row.quest_param3(), 1))) {
      // Raised to 1 but never lowered, so settling again changes nothing.
      auto& count = StateOf(states, row.id()).completeCount;
      count = std::max(count, 1);
    }
}

void CountDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third) {
  if (count <= 0) return;
  auto& quests = QuestsOf(*session.Role());
  auto tell = [&](int32 kind, auto& rows, auto& states, auto isMeant) {
    TrapQuestInfoChange news;
    news.type = kind;
    for (auto& row : rows) {
      if (!Fits(row, type, second, third) || !isMeant(row)) continue;
      StateOf(states, row.id()).completeCount += count;
      // The client is told the increase, not the new total.
      news.infoList.push_back({row.id(), count});
    }
    if (!news.infoList.empty()) session.Send(CT_QuestSystem, CmdCodeQuestSystem_CC_QuestInfoTrap, news);
  };
  tell(kDaily, kDailyQuests.Rows(), quests.DailyList.dailyData,
       [&](auto& row) { return IsAsked(*session.Role(), row); });
  // Quests of later chapters that want a thing done just once are counted ahead. In chapter 2 a
  // deed fills a fitting row of chapter 4 that asks for 1, but not one that asks for 3.
  tell(kChapter, kChapterQuests.Rows(), quests.ChapterList.chapterData, [&](auto& row) {
    const int32 chapter = quests.ChapterList.currentChapterId;
    return row.partnum() == chapter || (row.partnum() > chapter && row.quest_param1() == 1);  // nobody is sent twice
  });
  CountPassportDeed(session, type, count, second, third);
  CountTaskDeed(session, type, count, second, third);
  CountEventDeed(session, type, count, second, third);
}

// Pays out the finished but unclaimed rewards of a day that is over, into the leftovers instead of
// straight to the role. What is paid gets marked, so a second call adds nothing.
void LeaveQuests(Role& role, Leftovers& left) {
  auto& quests = role.quests.DailyList;
  if (role.questDay == Today()) return;
  const int32 job = role.info->role_job();
  for (auto& state : quests.dailyData) {
    auto* row = kDailyQuests.Find(state.questId);
    // IsAsked isn't consulted, as it would go by today's camp quest while these counts belong to
    // the earlier day. The exchange stands last so that unfinished quests aren't marked.
    if (!row || state.completeCount < row->quest_param1() || std::exchange(state.isReceive, true)) continue;
    left.Add(DrawDrops(row->quest_reward(), job));
    left.experience += row->has_exp();
    RiseInCamp(*role.info, row->camp_exp());
    quests.dailyActivity += row->activity_reward();
  }
  // The chests come after the quests, whose activity may be what fills them.
  const auto needed = Numbers(GlobalType::ACTIVITY_VAL), groups = Numbers(GlobalType::ACTIVITY_CHEST_REWARD);
  quests.dailyChest.resize(std::min(needed.size(), groups.size()));
  for (size_t i = 0; i < quests.dailyChest.size(); i++)
    if (quests.dailyActivity >= Ex::ParseInt(needed[i]) && !std::exchange(quests.dailyChest[i], 1))
      left.Add(DrawDrops(Ex::ParseInt(groups[i]), job));
}

std::vector<Replies> QuestReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_QuestSystem, CC_QuestInfoListReq, List},
               {CT_QuestSystem, CC_QuestChapterInfoUpdateReq, TakeDeeds},
               {CT_QuestSystem, CC_QuestChapterRewardGetReq, ClaimChapter},
               {CT_QuestSystem, CC_QuestDailyRewardInfoGetReq, ClaimDaily},
               {CT_QuestSystem, CC_QuestDailyChestRewardGetReq, ClaimChest},
               {CT_QuestSystem, CC_QuestChapterUnlockReq, UnlockChapter},
           }}};
}

}  // namespace local
