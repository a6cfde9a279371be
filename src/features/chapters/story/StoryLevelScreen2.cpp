/*
 * Runs the story page: one chapter at a time on its map, with level marks, chests, activities and
 * a panel for what is chosen. Static calls from outside leave a wanted chapter, level or activity
 * in shared fields, and ChooseChapter and Refresh take each of them once and set it back to 0.
 * Loading wires the controls, chooses a chapter and unfolds the map; arrows, drags and the switch
 * between normal and hero change the chapter and flip the map. Both ways end in Refresh, which
 * fills the page. Clicks on marks and chests come back here and are passed on to the panel.
 */
#include "features/chapters/story/StoryLevelScreen2.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_instance.pb.h"
#include "core/Logger.h"
#include "core/events/DayMsg.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_chapter.pb.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "features/chapters/story/StoryLevelScreen2Control.h"
#include "features/city/MainCityScreen.h"
#include "features/city/PlayerDistanceCheck.h"
#include "features/guide/GuideMgr.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/widgets/DragObject.h"

// ---- From outside

void StoryLevelScreen2::ShowChapter(int32 InstId, bool, Proto::CS::InstanceType) {
  // If the screen is open already, the wish simply waits for the next Refresh, which calls
  // ChooseChapter.
  s_NeedOpenChapter = DataManager::Instance()->GetChapterIdById(InstId, 1);
  if (!GameUIRoots::Get<StoryLevelScreen2>()) GameUIRoots::Open<StoryLevelScreen2>();
}

void StoryLevelScreen2::ShowChapterOpenActivity(int32 instId, int32 activityId) {
  // Set first, because ShowChapter may open the screen, and its Refresh takes this id.
  needOpenActivityId = activityId;
  ShowChapter(instId, false, Proto::CS::IT_General);
}

// Doesn't open the screen. It leaves the level id behind, and the next Refresh chooses that level.
void StoryLevelScreen2::ShowChapterFromTask(int32 instId, int32 world) {
  auto store = Store();
  auto isOpen = [&](int32 difficulty) {
    auto level = DataManager::Instance()->GetInstByIdByDiff(instId, difficulty);
    return level && store->IsInstanceUnlock(*level);
  };
  // A harder world is taken if the level is open there. World 1 is taken only if the level is
  // closed in the map's present world: with the map at 3 and the level open in 3, the map stays at
  // 3. If the level isn't open in the wanted world, the map is left as it is.
  if (isOpen(world) && (world > 1 || !isOpen(store->MapWorld()))) store->SetMapWorld(world);
  store->EnterInstFlag = true;
  store->InstTaskId = s_NeedOpenLevelInfoId = instId;
}

// Takes back the flag and the ids from ShowChapterFromTask, but not the world that it may have
// set.
void StoryLevelScreen2::ClearShowChapter() {
  auto store = Store();
  store->EnterInstFlag = false;
  store->InstTaskId = s_NeedOpenLevelInfoId = 0;
}

// A level counts as new while it has no record in world 1 or one with 0 stars. Hero levels never
// do. An id without a row is judged by its record alone.
bool StoryLevelScreen2::IsFirstEnterInstance(int32 instanceID) {
  auto row = DataManager::Instance()->GetInstById(instanceID, 1);
  if (row && row->chapter_type() == Proto::CS::IT_Hero) return false;
  auto record = Store()->GetInstInfo(instanceID, 1);
  Logger::Log(LoggerChannel::UI_CHANNEL, "Stars of the level so far:", record ? record->pass_star() : 0);
  return !record || record->pass_star() == 0;
}

// ---- Opening

void StoryLevelScreen2::InitLanguage() {
  ScreenBase::InitLanguage();
  const std::pair<Handle<Label>, const char*> texts[] = {{control->lbRequireTitle, "uiStoryLevelRequired"},
                                                         {control->lbChapter, "uiStageChapterDesc"},
                                                         {control->lbDropTitle, "uiCommonDrop"},
                                                         {control->lbActivityDropTitle, "uiCommonDrop"},
                                                         {control->lbBtnFight, "uiCommonBattle"},
                                                         {control->lbActivityBtnFight, "uiCommonBattle"},
                                                         {control->lbActivityClose, "uiCommonBattleClose"}};
  for (auto& [label, key] : texts) SetTxt(label, GetUIText(key));
}

void StoryLevelScreen2::OnLoadSuccess() {
  using Screen = StoryLevelScreen2;
  ScreenBase::OnLoadSuccess();
  mLvInfo = control->LevelInfo->object->Add<StoryLevelLevelInfoPanel>();
  // The template gets its panel here, so that UpdateLevelMask can ask each copy for one.
  control->lvMarkTemplete->object->Add<StoryLevelLevelMarkPanel>();
  chests_ = control->chestReward->object->Add<StoryLevelChestRewardsPanel>();
  music_.emplace(UISoundID::StoryLevelBgm);
  BindClick(control->btnClose, On<&Screen::OnClickClose>(this));
  // A new day is treated like an opened chest: the chests of the current chapter are drawn again.
  Listen(DayMsg::NewDay, On<&Screen::HandlerSpaceInstanceOpenChestRes>(this));
  if (auto modes = GameUIRoots::Get<InstanceEntranceScreen>()) modes->ScreenShow(false);
  TittleBar::ShowTittle(true, On<&Screen::OnClickClose>(this), GetUIText("uiStarsAndChests"));
  BindClick(control->btnNormal, {this, [this] { ShowKind(false); }});
  BindClick(control->btnJY, {this, [this] { ShowKind(true); }});
  auto turn = [this](Handle<Sprite> arrow, int32 by) {
    BindClick(arrow, {this, [this, by] {
                        Click();
                        Turn(by);
                      }});
  };
  // Only the first look of each arrow can be clicked. The second, for when there is nothing
  // further, gets no handler.
  turn(control->spLeftArrow.at(0), -1);
  turn(control->spRightArrow.at(0), 1);
  control->dragEvent->DragPanel = On<&Screen::OnDragPanel>(this);
  control->dragEvent->PressPanel = On<&Screen::OnPressPanel>(this);
  Show(control->LevelInfo, false);
  Show(control->activityInfo, false);
  Store()->CheckNextInst(nullptr);  // the last victory may have opened a level
  // The chapter has to be known before the map is drawn, so that the right map unfolds. The rest
  // of the page is filled by Refresh when OpenMap is done.
  ChooseChapter();
  ShowMap(mCurrentChapterId);
  control->StartRoutine(OpenMap());
}

// Chooses in this order: the wanted chapter, the one already shown, that of the last level of this
// kind, and at last the first one, 1 or 101.
void StoryLevelScreen2::ChooseChapter() {
  if (s_NeedOpenChapter != 0) {
    // Taken and cleared in one step, so that a later Refresh doesn't jump back to it.
    mCurrentChapterId = std::exchange(s_NeedOpenChapter, 0);
    // A wanted chapter 103 is a hero chapter, so the page and both toggles change over to that
    // kind.
    if (mCurrentChapterId > kHeroChapters) {
      isHero_ = true;
      control->tgNormal->SetValue(false);
      control->tgJY->SetValue(true);
    }
  }
  // Refresh comes here each time, so a chapter that has been chosen must be kept.
  if (mCurrentChapterId != 0) return;
  auto store = Store();
  const int32 last = isHero_ ? store->InstLastJyId : store->InstLastNormalId;
  if (last != 0) mCurrentChapterId = DataManager::Instance()->GetChapterIdById(last, 1);
  if (mCurrentChapterId == 0) mCurrentChapterId = isHero_ ? kHeroChapters + 1 : 1;
}

void StoryLevelScreen2::ShowMap(int32 chapter) {
  auto clamped = [chapter](size_t size) {
    // Hero chapters share the maps of the normal ones: 3 and 103 both give index 2. Chapters
    // beyond the list get its last entry, so with 5 maps chapter 8 gives 4 instead of 7.
    return static_cast<size_t>(std::clamp<int32>(chapter % kHeroChapters - 1, 0, static_cast<int32>(size) - 1));
  };
  auto& materials = control->mapMaterials;
  // An empty list must not reach clamped: its upper bound would be -1, below the lower bound 0,
  // which std::clamp doesn't allow.
  if (control->mapRenderer && !materials.empty())
    control->mapRenderer->SetMaterial(materials[clamped(materials.size())]);
  auto& lines = control->goChapterLines;
  if (!lines.empty()) ShowOnly(lines, static_cast<int32>(clamped(lines.size())));
}

// The page waits for a map that unfolds. Without one there would be nothing to see meanwhile.
Routine StoryLevelScreen2::OpenMap() {
  SoundManager::PlayUISound(UISoundID::LevelMapOpen);
  if (control->anMap) {
    Show(control->goMainUI, false);
    control->anMap->Play("Open");
    AWAIT(Seconds(1));
  }
  Show(control->goMainUI, true);
  Refresh();
}

Routine StoryLevelScreen2::FlipMap() {
  Show(control->LevelInfo, false);  // of a level that is no longer there
  Show(control->activityInfo, false);
  SoundManager::PlayUISound(UISoundID::LevelMapFlip);
  if (control->anMap) {
    Show(control->goMainUI, false);
    control->anMap->Play("Back");
    AWAIT(Seconds(1));
  }
  // The map is exchanged one second into the animation, and the page returns a second later. The
  // chapter is read only now, so if the player has turned again meanwhile, the newest one is
  // shown.
  ShowMap(mCurrentChapterId);
  if (control->anMap) AWAIT(Seconds(1));
  Show(control->goMainUI, true);
  Refresh();
}

// ---- Chapters

// Only the first world has stars and chests.
static Rows<Data::Instance> LevelsOf(int32 chapter) {
  return DataManager::Instance()->GetInstanceChapterByChapterIdDiff(chapter, 1);
}

// Levels of other modes have a chapter number as well, but it has no name.
static bool IsChapter(int32 id) {
  return DataManager::Instance()->GetInstanceRewardByChapterId(id) && !LevelsOf(id).empty();
}

void StoryLevelScreen2::Turn(int32 by) {
  if (!IsChapter(mCurrentChapterId + by)) return;
  // Changes at once, before the map has flipped, so a quick second turn counts from the new
  // chapter.
  mCurrentChapterId += by;
  control->StartRoutine(FlipMap());
}

void StoryLevelScreen2::ShowKind(bool isHero) {
  // Keeps the place in the story: 3 becomes 103 and 103 becomes 3. Choosing the kind already shown
  // leaves the number alone but still flips the map.
  if (isHero_ != isHero) mCurrentChapterId += isHero ? kHeroChapters : -kHeroChapters;
  isHero_ = isHero;
  control->StartRoutine(FlipMap());
}

void StoryLevelScreen2::OnPressPanel(bool bPress) {
  if (!bPress) bHaveDrag = false;
}
void StoryLevelScreen2::OnDragPanel(Vector2) {
  const int32 side = PulledAside();
  // One drag turns one page at most. The flag stays set until OnPressPanel hears of the release.
  if (bHaveDrag || side == 0) return;
  bHaveDrag = true;
  // The page goes against the reported side: side 1 turns to the chapter before, -1 to the one
  // after.
  Turn(-side);
}

// A hero chapter itself is always available. The variant of chapter 3 needs chapter 3 passed and
// also 102, the hero chapter before its own. Chapter 1 has no such predecessor, so there it is
// enough that 101 has levels.
bool StoryLevelScreen2::IsJYInstAvailable(int32 chapterId) const {
  if (chapterId > kHeroChapters) return true;
  auto store = Store();
  if (!store->IsPassedChapter(chapterId)) return false;
  if (chapterId != 1) return store->IsPassedChapter(chapterId + kHeroChapters - 1);
  return !LevelsOf(kHeroChapters + 1).empty();
}

// The other look of an arrow says that there is nothing further.
void StoryLevelScreen2::UpdateArrowState() {
  auto show = [this](const std::vector<Handle<Sprite>>& arrow, int32 by) {
    // The same test as in Turn, so the first look appears just when a click would turn the page.
    ShowOnly(arrow, IsChapter(mCurrentChapterId + by) ? 0 : 1);
  };
  show(control->spLeftArrow, -1);
  show(control->spRightArrow, 1);
}

// ---- A chapter

void StoryLevelScreen2::Refresh() {
  // Also reached after the waits in OpenMap and FlipMap, when there may be no control. The wishes
  // are then left untouched.
  if (!control) return;
  ChooseChapter();
  if (auto row = DataManager::Instance()->GetInstanceRewardByChapterId(mCurrentChapterId)) {
    SetTxt(control->lbChapterTitle, mCurrentChapterId);
    const std::string name = GetUIText(row->name());  // after its number
    // "12 Harbour Gate" gives "Harbour Gate". Without a blank, find returns npos, npos + 1 wraps
    // to 0, and the whole name is kept.
    control->lbChapterName->SetText(name.substr(name.find(' ') + 1));
  }
  UpdateLevelMask(mCurrentChapterId);
  updateChapterActivity(mCurrentChapterId);
  chests_->UpdateInfo(mCurrentChapterId);
  UpdateArrowState();
  // Must follow UpdateLevelMask, whose marks clear their selection when they are filled.
  if (s_NeedOpenLevelInfoId != 0) OnClickMaskId(std::exchange(s_NeedOpenLevelInfoId, 0));
  Show(control->psNormalEffect, !isHero_);
  Show(control->psJYEffect, isHero_);
  // Comes last because it hides the level panel: if a level and an activity are both wanted, the
  // activity is what stays in view.
  if (needOpenActivityId != 0) onClickActivity(std::exchange(needOpenActivityId, 0));
}

void StoryLevelScreen2::UpdateLevelMask(int32 chapterId) {
  const auto levels = LevelsOf(chapterId);
  auto copyFrom = control->lvMarkTemplete->object;
  // Marks are kept and only their number is fitted: from 8 marks to 6 levels, two are destroyed.
  // Which ones go doesn't matter, as the loop below fills all that remain.
  while (mLstLvMark.size() < levels.size())
    mLstLvMark.push_back(AddChild(copyFrom->Parent(), copyFrom)->Get<StoryLevelLevelMarkPanel>());
  while (mLstLvMark.size() > levels.size()) {
    Destroy(mLstLvMark.front()->object);
    mLstLvMark.erase(mLstLvMark.begin());
  }
  for (size_t i = 0; i < levels.size(); i++) {
    mLstLvMark[i]->object->name = copyFrom->name + std::to_string(levels[i]->id());
    // Must be set before UpdateInfo, which makes the number on the mark from it.
    mLstLvMark[i]->Order = static_cast<int32>(i);
    mLstLvMark[i]->UpdateInfo(*levels[i]);
  }
}

void StoryLevelScreen2::updateChapterActivity(int32 chapterId) {
  // Unlike the marks, these are built anew each time. The objects are destroyed before the list is
  // cleared, as it holds the handles to them.
  for (auto& item : mActivityOpenItems) Destroy(item->object);
  mActivityOpenItems.clear();
  auto copyFrom = control->ActivityOpenItem;
  for (int32 id : Store()->GetOpenedChapterActivitysByChapterId(chapterId)) {
    auto item = AddChild(copyFrom->object->Parent(), copyFrom);
    item->object->name = copyFrom->object->name + std::to_string(id);
    item->UpdateInfo(id, On<&StoryLevelScreen2::onClickActivity>(this));
    mActivityOpenItems.push_back(item);
  }
  // While the guide is at its activity step, the first item is opened as if clicked. The test for
  // an empty list protects the access to index 0.
  if (!mActivityOpenItems.empty() && GuideMgr::Instance && GuideMgr::Instance->CheckIsActivityGuid())
    mActivityOpenItems[0]->OnClickEntity();
}

// A level's panel and that of an activity stand at the same place.
void StoryLevelScreen2::OnClickMaskId(int32 instId) {
  for (auto& mark : mLstLvMark) mark->OnSetSelectInstId(instId);
  Show(control->activityInfo, false);
  mLvInfo->UpdateInfoByLevelInfo(instId);
}
void StoryLevelScreen2::OnClickGuideId(int32 instId) {
  for (auto& mark : mLstLvMark) mark->OnSetGuildInstId(instId);
}
void StoryLevelScreen2::onClickActivity(int32 activityId) {
  // Nothing on the map may look chosen while the panel shows an activity.
  for (auto& mark : mLstLvMark) mark->OnSetSelectInstId(0);
  Show(control->LevelInfo, false);
  control->activityInfo->UpdateInfo(activityId);
}
void StoryLevelScreen2::OnClickRewardPreview(int32 chapterId) {
  Show(control->activityInfo, false);
  mLvInfo->UpdateInfoByChestPreview(chapterId);
}
void StoryLevelScreen2::OnClickChapterChestByType(int32 chapterId, int32 chapterType) {
  Show(control->activityInfo, false);
  mLvInfo->UpdateInfoByOpenChest(chapterId, chapterType);
}

// ---- Answers

void StoryLevelScreen2::HandlerSpaceInstanceEnterRes() {
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
}
void StoryLevelScreen2::HandlerSpaceInstanceSweepRes(Shared<Proto::CS::InstanceSweepRes> reply) {
  mLvInfo->UpdateInfoByInstanceSweepRes(reply);
}
void StoryLevelScreen2::HandlerSpaceInstanceOpenChestRes() { chests_->UpdateInfo(mCurrentChapterId); }

// ---- Away

// Moves the page away while the city plays how the hero goes into a level.
void StoryLevelScreen2::HideStoryLevel(bool bHide) {
  city_ = bHide;
  TittleBar::ShowTittle(!bHide);
  if (bHide) Show(GameUIRoots::Instance->spMask, false);
  // The page is moved away rather than switched off, and ComeBack tells by this height whether it
  // is away.
  control->object->localPosition = {0, bHide ? 3000.0f : 0.0f, 0};
}

void StoryLevelScreen2::ComeBack() {
  auto screen = GameUIRoots::Get<StoryLevelScreen2>();
  // Comparing with exactly 0 works because HideStoryLevel sets either 0 or 3000. With no screen,
  // or with the page in place, nothing happens.
  if (!screen || !screen->control || screen->control->object->localPosition.y == 0) return;
  screen->HideStoryLevel(false);
}

void StoryLevelScreen2::OnClose() {
  // Takes back the handler that OnLoadSuccess gave to the title bar, so it must name the same
  // method.
  TittleBar::PopCloseNoClick(On<&StoryLevelScreen2::OnClickClose>(this));
  ScreenBase::OnClose();
}

void StoryLevelScreen2::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (city && PlayerDistanceCheck::NeedShowChapter) city->ShowStoryLevelBtn(true, nullptr);
  // Only static calls and fields are used after this, so nothing below depends on the closed
  // screen's members.
  OnClose();
  if (GameUIRoots::Get<InstanceEntranceScreen>()) InstanceEntranceScreen::BackToBook();
  // A chapter or level that was wanted but not yet taken must not decide the next opening.
  s_NeedOpenLevelInfoId = s_NeedOpenChapter = 0;
  // In the city nothing more is needed, and the 3D map only gets its volume back. From other
  // states the player is brought to the city.
  switch (GameAppStateManager::GetCurrentWorldState()) {
    case GameAppState::MainCity: break;
    case GameAppState::Map3D: SoundManager::ResetSettingVolume(); break;
    default: GameAppStateManager::GoToCity();
  }
}

SCREEN(StoryLevelScreen2);
