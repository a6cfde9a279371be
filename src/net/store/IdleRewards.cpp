// Chapters that gather rewards by themselves, and levels that are open only for some time.
#include <algorithm>

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_chapter_activity_cfg.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_worldmap.pb.h"
#include "data/data_item.pb.h"
#include "data/data_onhook_level.pb.h"
#include "data/data_output_level.pb.h"
#include "data/data_quest_onhook.pb.h"
#include "data/rows/Levels.h"
#include "features/chapters/DailyLevelScreen.h"
#include "features/chapters/worldmap/HookRewardsScreen.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/city/CityAreas.h"
#include "features/quests/QuestNetInfo.h"
#include "net/NetDataMgr.h"
#include "net/send/Chapters.h"
#include "net/store/Parts.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;
using Proto::Com::PaybackItemInfo;

namespace {

// A chapter has separate entries for each difficulty, so both must match. Null if the server has
// sent none.
Shared<ChapterHookRewardsInfo> Hook(const NetDataMgr& store, int32 chapter, int32 difficulty) {
  for (auto& info : store.ChapterHookInfos)
    if (info->chapter_id() == chapter && info->diff() == difficulty) return info;
  return nullptr;
}

// The tables give a name in Chinese and one for everybody else.
std::string ChapterName(int32 chapter) {
  auto row = DataManager::Instance()->GetWorldDataByChapter(chapter);
  const std::string name = row ? GetUIText(row->chapter_name()) : "";
  const size_t comma = name.find(',');
  // A name like "X,Alpha" gives "X" in Chinese and "Alpha" in other languages. Without a comma the
  // whole name serves for all.
  if (comma == std::string::npos) return name;
  return AppGlobal::WordsLanguage == LanguageType::zh_CN ? name.substr(0, comma) : name.substr(comma + 1);
}

}  // namespace

// ---- Rewards that chapters gather

bool NetDataMgr::GetChapterHookOpen(int32 chapter, int32 difficulty) {
  // The level that unlocks the chapter must be passed at the same difficulty that is asked about.
  auto row = DataManager::Instance()->GetChapterHookLevelData(chapter, difficulty);
  return row && IsInstancePass(row->umlock_level(), difficulty);
}

Map<int32, std::vector<int32>> NetDataMgr::GetAllHookChapter() {
  Map<int32, std::vector<int32>> open;
  for (auto row : DataManager::Instance()->GetAllOnhookLevelList()) {
    std::string needed;  // difficulty and level
    for (auto quest : DataManager::Instance()->GetHookQuestList())
      if (quest->id() == row->unlock_condition()) needed = quest->quest_open();
    const auto parts = Split(needed, ',');
    // Here the difficulty comes before the level, so the parts are swapped for IsInstancePass. An
    // empty condition, or a quest that isn't in the table, leaves the chapter open; a condition
    // without exactly two parts keeps it closed.
    if (needed.empty() || (parts.size() == 2 && IsInstancePass(Ex::ParseInt(parts[1]), Ex::ParseInt(parts[0]))))
      open[row->difficulty()].push_back(row->chapter());
  }
  return open;
}

int64 NetDataMgr::GetChapterHookStartTime(int32 chapter, int32 difficulty) {
  auto info = Hook(*this, chapter, difficulty);
  return info ? std::max<int64>(info->hook_time(), 0) : 0;
}

bool NetDataMgr::CheckAccumulateHookRewards(int32 hours) {
  constexpr int64 kHour = 3600;
  // Whole hours count, and one chapter is enough: 7199 seconds are 1 hour, not 2.
  return std::any_of(ChapterHookInfos.begin(), ChapterHookInfos.end(),
                     [&](auto& chapter) { return GetChapterHookTime(chapter->hook_time()) / kHour >= hours; });
}
int64 NetDataMgr::GetChapterHookTime(int64 start) {
  constexpr int64 kMinute = 60;
  // The table's limit is in minutes, the result in seconds: 720 gives at most 43200. A start later
  // than the server's time gives 0 rather than a negative span.
  const int64 most =
      Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::ChapterHookTimeLimit, "0")) * kMinute;
  return std::clamp<int64>(ProxyUser::Instance()->ServerTime() - start, 0, most);
}

bool NetDataMgr::CheckHookRewardsTimeByChapter(int32 difficulty, int32 chapter, int32 hours) {
  constexpr int64 kHour = 3600;
  // Hook has to be asked first. For an unknown chapter the start time would be 0, which
  // GetChapterHookTime turns into the full limit, as if the chest were brimming.
  return Hook(*this, chapter, difficulty) &&
         GetChapterHookTime(GetChapterHookStartTime(chapter, difficulty)) / kHour >= hours;
}

void NetDataMgr::HandleChapterHookRewardsInfoGetRes(Shared<ChapterHookRewardsInfoGetRes> reply) {
  ChapterHookInfos = PartsOf(reply, reply->mutable_chapter_info());
  if (reply->hook_quest_info_size() > 0) QuestInfo()->HandleHookQuestChangeTrap(*reply);

  // The chest stands in the main city, so it is shown only when that is the current level.
  if (AppGlobal::nLevelID == AppGlobal::MainCityId()) CityAreas::ShowIdleChest();
  if (auto panel = GameUIRoots::Get<LevelSelectPanel>()) panel->UpdateHookRewards();
  // An ordinary refresh ends here. The flag is set when the player is waiting for the screen, and
  // it is cleared before opening so that the next reply doesn't open it again.
  if (!IsRequestOpenHookRewardsScreen) return;
  IsRequestOpenHookRewardsScreen = false;
  GameUIRoots::Open<HookRewardsScreen>();
}

// What the server has sent is out of date soon.
void NetDataMgr::UpdateHookRewards() {
  auto tables = DataManager::Instance();
  constexpr int64 kMinute = 60;
  for (auto& info : ChapterHookInfos) {
    Map<int32, int32> amounts;
    // Counted by the clock, as the server does: who has been idle over midday gets what comes at midday.
    const int64 now = ProxyUser::Instance()->ServerTime();
    // Not simply the stored start: once the limit is reached, this moves along with the clock, so
    // older gains drop out.
    const int64 since = now - GetChapterHookTime(GetChapterHookStartTime(info->chapter_id(), info->diff()));
    for (auto level : tables->GetInstanceChapterByChapterIdDiff(info->chapter_id(), info->diff())) {
      auto output = tables->GetHookOutputLevelData(level->id(), level->diffcult());
      // The zero check must come before the division by the interval below.
      if (!output || output->number() == 0 || !IsInstancePass(level->id(), level->diffcult())) continue;
      // Counts the interval marks passed, not the time spent. With a number of 10 an interval is
      // 600 seconds; from 1000 to 1900 the marks at 1200 and 1800 are passed, 3 - 1 = 2, although
      // 900 seconds hold just one full interval.
      const int64 each = output->number() * kMinute, amount = now / each - since / each;
      // Levels of a chapter that yield the same item share one entry.
      if (amount > 0) amounts[output->out_put()] += ToInt(amount);
    }
    // The list is rebuilt from the start time on each call, so calling this often doesn't multiply
    // the rewards.
    info->clear_items();
    for (auto& [item, amount] : amounts) {
      auto& reward = *info->add_items();
      reward.set_item_id(item);
      reward.set_item_num(amount);
    }
  }
}

// The items point into the chapter's own record and keep it alive. Since UpdateHookRewards refills
// that record, use them before it runs again.
std::vector<Shared<PaybackItemInfo>> NetDataMgr::GetChapterHookRewards(int32 chapter, int32 difficulty) {
  UpdateHookRewards();
  std::vector<Shared<PaybackItemInfo>> rewards;
  if (auto info = Hook(*this, chapter, difficulty))
    for (auto& item : *info->mutable_items()) rewards.push_back({info, &item});
  return rewards;
}

// Sums over all chapters go into new messages, one for each item, so the chapters' own amounts
// stay as they are.
std::vector<Shared<PaybackItemInfo>> NetDataMgr::GetAllHookRewards() {
  UpdateHookRewards();
  Map<int32, Shared<PaybackItemInfo>> sums;
  for (auto& info : ChapterHookInfos)
    for (auto& item : info->items()) {
      auto& sum = sums[item.item_id()];
      if (!sum) {
        sum = MakeShared<PaybackItemInfo>();
        sum->set_item_id(item.item_id());
      }
      sum->set_item_num(sum->item_num() + item.item_num());
    }
  std::vector<Shared<PaybackItemInfo>> rewards;
  for (auto& [item, sum] : sums) rewards.push_back(sum);
  return rewards;
}

void NetDataMgr::HandleChapterHookRewardsGetRes(Shared<ChapterHookRewardsGetRes> reply) {
  GameUIRoots::Close<HookRewardsScreen>();
  if (reply->items().empty()) {
    // Nothing was gathered. If a chaos level is open the tip names its difficulty and chapter,
    // taken from the first event; otherwise a plain tip has to do.
    auto* chaos = LevelEventInfos.Find(RET_HighLevelChaos);
    if (!chaos || chaos->empty()) return Tip("onhook_tips1");
    auto level = chaos->front()->instData;
    return Tip("onhook_tips3",
               {GetUIText("LevelWorldPrefix" + std::to_string(level->diffcult())), ChapterName(level->chapter_id())});
  }
  SoundManager::PlayUISound(UISoundID::GetRewards);
  for (auto& item : reply->items())
    if (auto row = DataManager::Instance()->GetItemInfo(item.item_id()))
      Tip("onhook_tips4", {GetUIText(row->name()), std::to_string(item.item_num())});
  // The request below refreshes the amounts after the claim. With the flag still set, its reply
  // would reopen the screen that was closed above.
  IsRequestOpenHookRewardsScreen = false;
  CClientSendMessage::SendChapterHookRewardsInfoGetReq();
}

void NetDataMgr::ChapterHookGuideEffShowed(int32 chapter, int32 difficulty) {
  if (!IsChapterHookGuideEffShowed(chapter, difficulty)) ChapterHookGuideIds.emplace_back(chapter, difficulty);
}
bool NetDataMgr::IsChapterHookGuideEffShowed(int32 chapter, int32 difficulty) {
  return Has(ChapterHookGuideIds, std::pair(chapter, difficulty));
}

// ---- Activities of chapters

static bool IsOver(const ChapterActivityOpenInfo& activity, const Data::ChapterActivityCfg& row) {
  // The duration is in seconds and the clock in milliseconds. The factor is 64 bits wide because
  // 3000000 seconds already make 3000000000, too much for 32 bits. At the exact end the activity
  // counts as over.
  return activity.OpenTime + row.duration() * int64{1000} <= TimeUtil::GetDateTime();
}

void NetDataMgr::HandlerChapterActivityOpenTrap(Shared<ChapterActivityOpenTrap> trap) {
  auto row = DataManager::Instance()->GetChapterAcitivityCfg(trap->id());
  auto* known = openedChapterActivitys.Find(trap->id());
  // Repeated news of a running activity changes nothing and sends no message. An expired entry is
  // replaced by the new start.
  if (known && row && !IsOver(*known, *row)) return;  // the same news again
  const int32 chapter = row ? DataManager::Instance()->GetChapterIdById(row->instance_id(), 1) : 0;
  // Chapters are stored less kActivityChapters, so GetOpenedChapterActivitysByChapterId must be
  // asked with the reduced number as well.
  openedChapterActivitys[trap->id()] = {trap->id(), chapter - kActivityChapters,
                                        static_cast<int64>(trap->start_time())};
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ChapterActivityOpen, 0, trap->id());
}

void NetDataMgr::ChapterActivitEnd(int32 activityId) { openedChapterActivitys.erase(activityId); }
// The activity must be open when this is called. The reference leads into the map, so don't hold
// it beyond ChapterActivitEnd or the clearing of expired entries.
const ChapterActivityOpenInfo& NetDataMgr::GetChapterActivityOpenInfo(int32 activityId) {
  auto* info = openedChapterActivitys.Find(activityId);
  if (!info) Give("no open activity " + std::to_string(activityId));
  return *info;
}

std::vector<int32> NetDataMgr::GetOpenedChapterActivitysByChapterId(int32 chapter) {
  // Expired activities of all chapters are dropped on the way, not just those of the one asked
  // about. They are collected first, because erasing inside the loop would disturb the walk
  // through the map.
  std::vector<int32> open, over;
  for (auto& [id, info] : openedChapterActivitys) {
    auto row = DataManager::Instance()->GetChapterAcitivityCfg(id);
    if (!row || IsOver(info, *row))
      over.push_back(id);
    else if (info.ChapterId == chapter)
      open.push_back(id);
  }
  for (int32 id : over) openedChapterActivitys.erase(id);
  return open;
}

// ---- Levels of the day

void NetDataMgr::HandleAcitvityInfoRes(Shared<AcitvityInfoGetRes> reply) {
  // Each reply replaces the whole list. Entries whose level isn't in the tables are left out, and
  // those kept hold on to the reply they point into.
  dailyLevelInfos.clear();
  for (auto& info : *reply->mutable_activitylist())
    if (info.dataid() >= 1 && DataManager::Instance()->GetInstByIdByDiff(info.dataid(), info.diff()))
      dailyLevelInfos.push_back({reply, &info});
  GameUIRoots::Close<DailyLevelScreen>();
}

// A type without an entry of its own gets the general limit.
int32 NetDataMgr::GetDailyLevelCanEnter(InstanceType type) { return DailyLevelCanEnter.Or(type, DailyLevelEnterLimit); }
bool NetDataMgr::IsDailyLevelPass(InstanceType type, int32 difficulty) {
  // The highest difficulty passed is kept: after 3, difficulties 1 and 2 count as passed too.
  // Without an entry nothing does.
  auto* passed = DailyLevelDifPass.Find(type);
  return passed && *passed >= difficulty;
}
Shared<DailyLevelInfo> NetDataMgr::GetDailyLevelInfo(int32 levelId, int32 difficulty) {
  for (auto& info : dailyLevelInfos)
    if (info->dataid() == levelId && info->diff() == difficulty) return info;
  return nullptr;
}
