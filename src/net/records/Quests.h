/*
 * Records for listing quests, reporting progress and claiming rewards. ResQuestInfoList carries
 * the full state of daily and chapter quests; later answers carry only a part, such as added
 * progress, one reward or a newly unlocked chapter, and have to be worked into what the client
 * already holds. Answers that extend WebRecBase list its fields first and then their own.
 */
#pragma once
#include <vector>

#include "net/records/WebRecBase.h"

// Bodies of the quest module.

struct QuestInfo {
  int32 questId = 0, completeCount = 0;
  bool isReceive = false;
  void Fields(FieldList& f) { f("questId", questId)("completeCount", completeCount)("isReceive", isReceive); }
};
struct DailyQuestInfo {
  int32 dailyActivity = 0;
  // One entry for each chest; a claim names its chest by the place in this list.
  std::vector<int32> dailyChest;  // 1: claimed today
  std::vector<QuestInfo> dailyData;
  void Fields(FieldList& f) { f("dailyActivity", dailyActivity)("dailyChest", dailyChest)("dailyData", dailyData); }
};
struct ChapterQuestInfo {
  int32 currentChapterId = 1;
  std::vector<QuestInfo> chapterData;
  void Fields(FieldList& f) { f("currentChapterId", currentChapterId)("chapterData", chapterData); }
};
struct ResQuestInfoList : WebRecBase {
  DailyQuestInfo DailyList;
  ChapterQuestInfo ChapterList;
  bool currentChapterRewardReceive = false;
  std::vector<int32> CampList;
  void Fields(FieldList& f) {
    // This Fields hides the one of the base, so without this call the base's members would be left
    // out.
    WebRecBase::Fields(f);
    f("DailyList", DailyList)("ChapterList", ChapterList);
    f("currentChapterRewardReceive", currentChapterRewardReceive)("CampList", CampList);
  }
};

struct QuestInfoUpdate {
  int32 type = 0, param1 = 0, param2 = 0, param3 = 0;
  void Fields(FieldList& f) { f("type", type)("param1", param1)("param2", param2)("param3", param3); }
};
struct ReqQuestInfoUpdate {
  // Several updates can go in one request.
  std::vector<QuestInfoUpdate> content;
  void Fields(FieldList& f) { f("content", content); }
};

struct QuestProgressInfo {
  // To be added to the count, not put in its place: 2 more on a count of 3 makes 5.
  int32 questId = 0, progress = 0;  // as much more
  void Fields(FieldList& f) { f("questId", questId)("progress", progress); }
};
struct TrapQuestInfoChange : WebRecBase {
  std::vector<QuestProgressInfo> infoList;
  // One type holds for the whole infoList, so daily and chapter progress can't share a message.
  int32 type = 0;  // 0 daily, 1 chapter
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("infoList", infoList)("type", type);
  }
};

struct ReqQuestReward {
  int32 quest_id = 0;
  void Fields(FieldList& f) { f("quest_id", quest_id); }
};
// The shape of a reward item in the answers for quests, daily chests and chapters.
struct ItemInfoTemp {
  int32 Id = 0, Count = 0;
  bool isEquip = false;
  void Fields(FieldList& f) { f("Id", Id)("Count", Count)("isEquip", isEquip); }
};
struct ResQuestReward : WebRecBase {
  int32 QuestId = 0;
  std::vector<ItemInfoTemp> Reward;
  int32 ActivityValue = 0, hasExp = 0, campExp = 0;
  int32 type = 0;  // as Proto::Com::QuestType, set by the client
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    // The member type is left out on purpose of the list: it doesn't come with the answer, so it
    // stays 0 until the client sets it.
    f("QuestId", QuestId)("Reward", Reward)("ActivityValue", ActivityValue)("hasExp", hasExp)("campExp", campExp);
  }
};

struct ReqQuestDailyChestRewardGet {
  int32 id = 0;  // place in the list
  void Fields(FieldList& f) { f("id", id); }
};
struct ResQuestDailyChestRewardGet : WebRecBase {
  int32 id = 0;
  std::vector<ItemInfoTemp> Reward;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("id", id)("Reward", Reward);
  }
};

struct ResQuestChapterUnlock : WebRecBase {
  // The same shape as in ResQuestInfoList, so it can take the place of the chapter held so far,
  // together with the flag below.
  ChapterQuestInfo ChapterList;
  std::vector<ItemInfoTemp> MainChapterReward;
  bool currentChapterRewardReceive = false;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("ChapterList", ChapterList)("MainChapterReward", MainChapterReward);
    f("currentChapterRewardReceive", currentChapterRewardReceive);
  }
};
struct ResQuestCampRandomList : WebRecBase {
  std::vector<int32> idList;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("idList", idList);
  }
};
