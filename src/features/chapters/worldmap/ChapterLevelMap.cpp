/*
 * Runs the map of one chapter: it refreshes the level items, animates taps on them and keeps the
 * clock and icon of the idle rewards. UpdateMap has to come first, since it sets the chapter and
 * whether idle rewards are open, which the later steps read. The level items add the places of
 * their event icons while they refresh, and ShowRandomEvent brings these up together. Reward
 * effects are asked of the LevelSelectPanel, which puts the finished object into this map's
 * handles, and the map destroys them from there.
 */
#include "features/chapters/worldmap/ChapterLevelMap.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Chapters.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

using namespace Proto::CS;

void ChapterLevelMap::Fields(FieldList& f) {
  f("ChapterInstItems", ChapterInstItems)("ChapterInstHook", ChapterInstHook)("chapterAlpha", chapterAlpha);
  f("btnStars", btnStars)("lbHookTime", lbHookTime)("spHookIcon", spHookIcon);
}

Handle<LevelSelectPanel> ChapterLevelMap::Lsp() {
  if (!lsp) lsp = GameUIRoots::Get<LevelSelectPanel>();
  return lsp;
}

void ChapterLevelMap::Start() {
  BindClick(ChapterInstHook->object, On<&ChapterLevelMap::OnClickOnhook>(this));
  BindClick(btnStars, {this, [this] {
                         Click();
                         StoryLevelScreen2::s_NeedOpenChapter = chapterId;
                         GameUIRoots::OpenInsteadOf<StoryLevelScreen2>(Lsp());
                       }});
}
void ChapterLevelMap::OnDestroy() { StopRoutine(hookTimer); }

void ChapterLevelMap::UpdateMap() {
  // The items below add their places again; without this an icon would be in the list twice.
  ClearRandomEventPos();
  chapterId = LevelSelectPanel::wmc()->cur_chapter->chapterID;
  for (auto& item : ChapterInstItems) item->UpdateMapItem();

  auto store = Store();
  // Both are for the first world, and for who has won something here.
  Show(btnStars, store->MapWorld() == 1 && store->IsInstancePass(ChapterInstItems.at(0)->LevelId, 1));
  ShowWaitingChests();
  // Without a quest, the prologue level at the present difficulty opens the idle rewards. A quest
  // names both instead: "2,105" gives difficulty 2 and level 105, a lone "2" gives level 0.
  int32 difficulty = store->MapWorld(), level = kPrologue;
  store->QuestInfo()->TryGetHookUnlockQuestByChapterId(difficulty, chapterId, hookQuestId);
  if (auto quest = store->QuestInfo()->GetHookQuetData(hookQuestId)) {
    const auto needed = Split(quest->QuestOpen(), ',');
    difficulty = Ex::ParseInt(needed[0]);
    level = needed.size() > 1 ? Ex::ParseInt(needed[1]) : 0;
  }
  isChaos = store->IsChapterInEvent(RET_LevelChaos, chapterId, store->MapWorld());
  tHookInst = DataManager::Instance()->GetInstByIdByDiff(level, difficulty);
  ishookOpen = store->IsInstancePass(level, difficulty);
  // Reads isChaos, ishookOpen and the hook level from the map, so they have to be set by now.
  ChapterInstHook->UpdateMapHook();
  if (!ishookOpen) {
    Show(lbHookTime, false);
    Show(spHookIcon, true);
    spHookIcon->spriteName = "icon_GuaJi_Kong";
  } else {
    UpdateRewards();
  }
}

// The player comes back from "Stars and chests", under which no clock runs.
void ChapterLevelMap::OnEnable() {
  // Before the first UpdateMap ishookOpen is still false, and UpdateRewards returns at once.
  ShowWaitingChests();
  UpdateRewards();
}

void ChapterLevelMap::ShowWaitingChests() { Show(btnStars->Find("news"), Store()->IsChapterChestCanGet(chapterId)); }

// ---- Taps

void ChapterLevelMap::ClickLevel(Handle<ChapterLevelMapItem> level) {
  // A tap during the press of another level is dropped: PressLevel takes the present size and
  // place as the ones to return to, and halfway through they would be wrong.
  if (!level || clickLevel) return;
  if (level->isUnlock()) {
    Click();
  } else {
    SoundManager::PlayUISound(UISoundID::NoClick);
    auto data = level->tInstData;
    std::string reason;
    // The first lock that holds gives the reason: an earlier level, then the player's level, then
    // a quest. Without a table row the first two stay silent.
    if (!level->isInstanceUnlock)
      reason = data ? DataManager::Instance()->GetPreInstancesTips(data->pre_instance_id()) : "";
    else if (!level->isLvLimitUnlock)
      reason = data ? GetUIText("uiEnterLevelLvLimitTips") : "";
    else
      reason = GetUIText("uiEnterLevelQuestLimitTips");
    if (!reason.empty()) UISuspendTextMgr::PushCommonTipText(reason, false);
  }
  // Locked levels are pressed too; the routine itself declines to open them.
  clickLevel = StartRoutine(PressLevel(level));
}

Routine ChapterLevelMap::PressLevel(Handle<ChapterLevelMapItem> level) {
  constexpr float click_time = 0.25f, kSmaller = 0.8f, kDown = 16;
  const float size = level->tweenScale->object->localScale.x;
  const Vector3 place = level->tweenPosition->object->localPosition;
  // The drop goes with the size: at scale 1 it is 16 and the level shrinks to 0.8, at scale 0.5 it
  // is 8 and 0.4.
  const Vector3 usual = Vector3::one * size, small = usual * kSmaller, low = place - Vector3{0, kDown * size, 0};
  level->tweenScale->PlayFrom(usual, small, click_time);
  level->tweenPosition->PlayFrom(place, low, click_time);
  AWAIT(Seconds(click_time));
  level->tweenScale->PlayFrom(small, usual, click_time);
  level->tweenPosition->PlayFrom(low, place, click_time);
  AWAIT(Seconds(click_time));
  // Freed before the checks, so that each way out leaves the map open to taps. The checks come
  // after the half second because the panel or the lock may have changed meanwhile.
  clickLevel = nullptr;
  if (!level->tInstData || !level->isUnlock()) co_return;
  if (!Lsp() || Lsp()->inLevel) co_return;  // he has left the map, or "Go" has opened a level
  Lsp()->OpenLevel(level->tInstData);
  ShowHookRewardsGuideEff(false);
}

void ChapterLevelMap::OnClickOnhook() {
  if (ishookOpen) {
    SoundManager::PlayUISound(UISoundID::AreaLevelOpen);
    Store()->IsRequestOpenHookRewardsScreen = true;  // with the answer
    CClientSendMessage::SendChapterHookRewardsInfoGetReq();
    return ShowHookRewardsGuideEff(false);
  }
  SoundManager::PlayUISound(UISoundID::NoClick);
  if (tHookInst) Tip("Onhook_Tips", {DataManager::Instance()->GetInstNameWithDiff(tHookInst)});
}

// ---- Events

void ChapterLevelMap::ShowRandomEvent() {
  if (!map_event_icon.empty()) SoundManager::PlayUISound(UISoundID::LevelEventShow);
  for (auto& place : map_event_icon) {
    Show(place, true);
    Lsp()->ShowEventIconEff(place);
  }
  auto store = Store();
  // No finger in chaos, as the rewards can't be fetched then.
  if (ishookOpen && !isChaos && store->CheckHookRewardsTimeByChapter(store->MapWorld(), chapterId, 1))
    ShowHookRewardsGuideEff(true);
}

// ---- Idle rewards

void ChapterLevelMap::UpdateRewards() {
  auto store = Store();
  // A hidden map starts no clock; OnEnable calls this again.
  if (!ishookOpen || store->ChapterHookInfos.empty() || !object->ActiveInHierarchy()) return;
  Show(spHookIcon, true);
  Show(lbHookTime, false);
  const bool isFull = store->CheckAccumulateHookRewards(3);
  spHookIcon->spriteName = isFull                                 ? "icon_GuaJi_Man"
                           : store->CheckAccumulateHookRewards(1) ? "icon_GuaJi_Ban"
                                                                  : "icon_GuaJi_Kong";
  ShowHookRewardsEff(isFull);
  startTime = store->GetChapterHookStartTime(chapterId, store->MapWorld());
  // Otherwise each refresh would add a clock beside the old one.
  StopRoutine(hookTimer);
  hookTimer = StartRoutine(CountHookTime());
}

void ChapterLevelMap::ShowHookTime() {
  // Taken anew from the start time, not counted up, so late ticks don't add up to an error.
  hookTime = Store()->GetChapterHookTime(startTime);
  if (lbHookTime->object->ActiveInHierarchy()) lbHookTime->SetText(Ex::FormatTimeStr(hookTime));
  auto panel = Lsp();
  if (panel && panel->control->lbHookRewardsTime->object->ActiveInHierarchy())
    panel->control->lbHookRewardsTime->SetText(
        GetUIText("UISelectLevel_AlreadyHookTime", {Ex::FormatTimeStr(hookTime)}));
}

Routine ChapterLevelMap::CountHookTime() {
  constexpr int64 kMinute = 60;
  // The table gives minutes: 720 becomes 43200 s.
  const int64 most =
      Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::ChapterHookTimeLimit, "")) * kMinute;
  ShowHookTime();
  // Full from the start: it must leave without the call at the end, since UpdateHookRewards leads
  // back to UpdateRewards, which starts this routine again, and so on without end. That call stays
  // last because UpdateRewards also stops the present clock, which is this one.
  if (hookTime >= most) co_return;
  while (hookTime < most) {
    AWAIT(Seconds(1));
    ShowHookTime();
  }
  Lsp()->UpdateHookRewards();
}

void ChapterLevelMap::ShowHookRewardsEff(bool show) {
  // The panel fills hookRewardsEff, perhaps only after loading. Emptying the handle as the effect
  // is destroyed lets the next show ask anew.
  if (show && !hookRewardsEff) Lsp()->ShowHookRewardsEff(spHookIcon->object);
  if (!show && hookRewardsEff) Destroy(std::exchange(hookRewardsEff, nullptr));
}

// A finger points at the idle rewards, once for each chapter and difficulty.
void ChapterLevelMap::ShowHookRewardsGuideEff(bool show) {
  if (!show) {
    if (hookRewardsGuideEff) Destroy(std::exchange(hookRewardsGuideEff, nullptr));
    return;
  }
  auto store = Store();
  if (store->IsChapterHookGuideEffShowed(chapterId, store->MapWorld())) return;
  Lsp()->ShowHookRewardsGuideEff(spHookIcon->object);
  // Noted as soon as it is asked for, not when the finger stands there.
  store->ChapterHookGuideEffShowed(chapterId, store->MapWorld());
}
