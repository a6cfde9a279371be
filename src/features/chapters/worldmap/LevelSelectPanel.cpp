/*
 * Runs the panel laid over the world map, from its opening through the choice of a level to the
 * return to the city. Opening binds the buttons and then picks a landing place: the next level,
 * the plain map, or the level held in the shared store. OpenLevel shows one level; it keeps the
 * row in select_level, writes id and difficulty into the store, where the code for floors reads
 * them back, and asks the server for floor data when the row is a new one. inLevel decides whether
 * going back leaves the level or the whole panel.
 */
#include "features/chapters/worldmap/LevelSelectPanel.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/QevPlayerPrefs.h"
#include "core/TransformExtension.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "engine/render/Camera.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/WorldMapAudioManager.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldWheel.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/guide/GuideMgr.h"
#include "features/guide/GuideTypes.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Guild.h"
#include "net/send/InstanceRank.h"
#include "player/MotionState.h"
#include "ui/ComeBack.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/widgets/MainButton.h"

static constexpr int32 kFirstChapter = 101;

Handle<WorldmapControl> LevelSelectPanel::wmc() { return WorldmapControl::Instance; }

// Probes ranks 1, 2, 3 and so on until a row is missing, so the ranks must have no gaps: rows for
// 1, 2 and 4 count as 2. Without a row for rank 1 the result is 0.
static int32 CountFloors(const Data::Instance& level) {
  int32 floors = 0;
  while (DataManager::Instance()->GetInstRankByIdByDiffByRank(level.id(), level.diffcult(), floors + 1)) floors++;
  return floors;
}

static void TellGuild(GuildGameState state) { CClientSendMessage::SendMemberCurrentStateReq(state, "", ""); }

// ---- Opening

void LevelSelectPanel::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindButtons();
  wmc()->setWorldMapState(true);
  // BackMainScene takes its title from cur_chapter, so one left from an earlier visit could name
  // the wrong chapter.
  wmc()->cur_chapter = nullptr;
  Listen(MsgConst::Msg_ServerRoleInfoChange, On<&LevelSelectPanel::OnPowerChange>(this));
  Listen(UIMsg::InstanceRankLevelInfo, On<&LevelSelectPanel::OnCenterRankChange>(this));
  QevCollectClient::SceneDuration(SceneDurationQevType::WorldTree);
  CheckWorldChange();
  Show(control->LevelUI, false);

  auto store = Store();
  auto tables = DataManager::Instance();
  store->CheckNextInst(nullptr);
  InitWorldChange();
  store->TriggerGuideEvent(GuideStartType::GuideStartType_Open_TrePanel, "Select_Level");
  InitChapterTab();
  SetTxt(control->rankLevel, rankLevel);
  TellGuild(GuildGameState::WorldMap);

  // A reference: both places below that set it to 0 clear the manager's own value, so one request
  // is served once.
  int32& backToWorld = GameAppStateManager::Instance()->backToWorld;
  const bool hasWorld = ExFunctionOpen::CheckFunctionOpen(FunctionType::WorldTree, "", false);
  ShowTitle("");
  if (!hasWorld) {  // there is no world to see yet
    // Without a next level, the first level of the current world stands in, together with chapter
    // 101. If that row is missing too, nothing is opened.
    auto next = store->GetNextInst();
    const int32 chapter = next ? next->chapter_id() : kFirstChapter;
    if (!next) next = tables->GetInstByIdByDiff(kFirstLevel, store->MapWorld());
    if (next) gotoNowChapter(chapter, next);
    // Uses up the request, so the branch that restores a level isn't taken on top of this one.
    backToWorld = 0;
  }
  // Reads and clears in one step. 0 leads to the map, if there is a world; 1 or more leads to the
  // level in ShowCurInstance, and if that has no row the map stays as it is.
  if (std::exchange(backToWorld, 0) < 1) {
    if (hasWorld) CheckMap();
  } else if (auto level = tables->GetInstByIdByDiff(store->ShowCurInstance, store->MapWorld())) {
    auto next = store->GetNextInst();
    const bool isOpen = store->IsChapterUnlock(store->MapWorld(), level->chapter_id());
    if (next && !isOpen) level = next;  // a friend had taken him further than he has come
    // A chapter with map data opens on its map, and the level itself follows only if NpcOpenLevel
    // is set. A chapter without one gets the plain list of its levels.
    if (tables->GetChapterMapDataById(level->chapter_id())) {
      wmc()->ClickToChapterMap(level->chapter_id(), true);
      if (store->NpcOpenLevel) EnterLevel(level);
    } else {
      OpenLevelWithChapter(level->chapter_id());
    }
  }
  // Comes after the landing place is chosen, since it may move the map itself when no chapter map
  // is up.
  CheckNewChapter();
  FitPictures();
}

void LevelSelectPanel::BindButtons() {
  using Panel = LevelSelectPanel;
  BindClick(control->startBtn, On<&Panel::GoToLevel>(this));
  BindClick(control->WorldMap, On<&Panel::SeeAllWorldMap>(this));
  BindClick(control->submitChapter, On<&Panel::sumbitSelectedChapter>(this));
  BindClick(control->btnGo, On<&Panel::GoTONowChapter>(this));
  MarkMain(control->btnGo, static_cast<bool>(Store()->GetNextInst()));
  BindClick(control->btnChapterTabShow, On<&Panel::OnClickChapterTabShow>(this));
  BindClick(control->btnHookRewardsSure, On<&Panel::OnClickHookRewardsViewSure>(this));
  BindClick(control->btnHookRewardsClose, On<&Panel::OnClickHookRewardsViewClose>(this));
  BindClick(control->btnHookRewardsCloseMask, On<&Panel::OnClickHookRewardsViewClose>(this));
  BindClick(control->btnRankList, On<&Panel::ShowRankPanel>(this));
  BindClick(control->btnSelect, On<&Panel::ShowSelectPanel>(this));
  BindClick(control->btnChoseRank, On<&Panel::ChoseRankLevel>(this));
  BindClick(control->InstanceRankRightInfo->btnCreaterRoom, On<&Panel::CreaterRoom>(this));
  BindClick(control->InstanceRankRightInfo->btnStart, On<&Panel::GoToInstanceRankLevel>(this));
  BindClick(control->btnTips, On<&Panel::ShowTips>(this));
  // A wheel already on the object is used again, so a second one is never added beside it.
  wheel_ = control->object->GetOrAdd<WorldWheel>();
  wheel_->Begin(control->btnWorldChanges, control->worldBtnsRotation, control->btnWorldChangeDrag,
                Action<int32>(this, [this](int32 world) { toWorldChange(world, nullptr); }));
  // Each handler keeps its own copy of the handle, so a click reports the world it was bound to.
  for (auto& world : control->btnWorldChanges) BindClick(world, {this, [this, world] { OnClickWorldChange(world); }});
}

// The chapter is appended to the text key: "101" looks up WoldRegionName101. BackMainScene is
// handed over as the way back at the same time.
void LevelSelectPanel::ShowTitle(const std::string& chapter) {
  TittleBar::ShowTittle(true, On<&LevelSelectPanel::BackMainScene>(this), GetUIText(TitleName + chapter), false, 1000,
                        10, true);
}

void LevelSelectPanel::CheckMap() { wmc()->ClickMap(Store()->LastchapterId, true, false); }

// Large pictures fill displays of any shape.
void LevelSelectPanel::FitPictures() {
  // Multiplies the scale that is there, so it must run once for a loaded control: a second call
  // would stretch the pictures to 2.25 times their height.
  for (auto& picture : {control->leftBg, control->leftBg1}) picture->object->localScale.y *= 1.5f;
  control->levelPic->SetAnchor(control->levelPic->object->Parent(), -198, -2, 157, 2);
}

// Chapters that the last victory has opened: "difficulty,chapter;" each.
void LevelSelectPanel::CheckNewChapter() {
  // Both keys end in the role's id, so roles on one device don't take each other's news.
  auto kept = QevPlayerPrefs::Instance();
  const std::string role = std::to_string(Store()->RoleBaseInfo->id());
  if (!kept->GetBool("ShowNewChapter" + role, false)) return;
  // Cleared before the list is read: the news is told once, even if nothing in the list turns out
  // to be worth telling.
  kept->SetBool("ShowNewChapter" + role, false);
  std::string notice;
  int32 first = 0;
  // "2,103;104;" gives chapter 103 at difficulty 2, then chapter 104 at difficulty 1, which is
  // assumed where there is no comma. The last semicolon may leave an empty entry, which is
  // skipped.
  for (auto& entry : Split(kept->GetString("ShowNewChapterId" + role, ""), ';')) {
    if (entry.empty()) continue;
    const auto parts = Split(entry, ',');
    const int32 difficulty = parts.size() > 1 ? Ex::ParseInt(parts[0]) : 1;
    const int32 chapter = Ex::ParseInt(parts[parts.size() > 1 ? 1 : 0]);
    if (difficulty == 2 && chapter == kFirstChapter) continue;  // the second world opens with a scene of its own
    // An empty notice marks the first chapter that is really announced, so a skipped entry never
    // becomes the one the map moves to.
    if (notice.empty())
      first = chapter;
    else
      notice += "; ";
    notice += GetUIText("{0}·{1}", {GetUIText("LevelWorldPrefix" + std::to_string(difficulty)),
                                    GetUIText(TitleName + std::to_string(chapter))});
  }
  if (notice.empty()) return;
  Tip("UIStoryLevel_AreaOpened", {notice});
  if (!wmc()->isChapterMap) wmc()->ClickMap(first, false, false);  // the levels of another would stay before it
}

void LevelSelectPanel::ShowGuideMask(bool show) { Show(control->goGuideMask, show); }
void LevelSelectPanel::SeeAllWorldMap() { wmc()->ShowInfo(false, false); }

void LevelSelectPanel::sumbitSelectedChapter() {
  // The test is whether a number was parsed, not its value: a typed 0 still goes to
  // OpenChapterScreen.
  if (auto chapter = ParseNumber<int32>(Trim(control->selectChapterInput->Value())))
    wmc()->OpenChapterScreen(*chapter);
  else
    Tip("PushTipInputNumber");
}

// ---- The levels of a chapter that has no map

void LevelSelectPanel::OpenLevelWithChapter(int32 chapterId) {
  // The handles go before their objects are destroyed, so the list never refers to rows that are
  // gone.
  levels.clear();
  TransformExtension::DestroyAllChild(control->levelGrid->object);
  const auto rows = DataManager::Instance()->GetInstanceChapterByChapterId(chapterId);
  Show(control->levelItem, false);
  // levels[0] below needs at least one row. An empty chapter leaves an empty grid and the former
  // selection.
  if (rows.empty()) return;
  for (auto row : rows) {
    auto level = AddChild(control->levelGrid->object, control->levelItem);
    level->InitExtraLevel(row);
    BindClick(level->intoBtn, {this, [this, level] { OnClickChapterLevel(level); }});
    levels.push_back(level);
  }
  control->levelGrid->Reposition();
  if (auto view = control->levelGrid->object->GetAbove<ScrollView>()) view->ResetPosition();
  // Must come before the calls below: it hides levelListInfo and may show levelBossInfo, which
  // they reverse, and it sets the selection that the rows are then refreshed for.
  OpenLevel(levels[0]->InstData);
  RefleshLevelListState();
  Show(control->levelBossInfo, false);
  Show(control->levelListInfo, true);
}

void LevelSelectPanel::OnClickChapterLevel(Handle<LevelProperty> level) {
  Click();
  if (!level->InstData) return;
  // Changes the selection and its texts alone. Unlike OpenLevel, this asks the server for no
  // floors and leaves the visible parts of the panel as they are.
  Choose(level->InstData);
  SetLevelDesc();
  RefleshLevelListState();
}

void LevelSelectPanel::RefleshLevelListState() {
  for (auto& level : levels) level->RefreshSelect();
}

// ---- A level

void LevelSelectPanel::Choose(Ptr<Data::Instance> row) {
  // The row is dereferenced at once, so it must not be null. Both lock states are kept from this
  // moment, and GoToInstanceRankLevel relies on them later without asking the store again.
  auto store = Store();
  select_level = row;
  store->SetInstEnterId(row->id(), row->diffcult());
  levelUnlock = store->IsInstanceUnlock(*row);
  levelLvLimit = store->IsInstanceLevelLimitUnlock(row);
  // Otherwise the picture of the former level would stay until another replaced it.
  control->levelPic->sprite = nullptr;
}

bool LevelSelectPanel::IsGuidedToChaos(const Data::Instance& row) {
  // The value reads "id,difficulty": "1015,2" matches level 1015 at difficulty 2 and at no other.
  // With fewer than two parts nothing matches.
  const auto guided = Split(DataManager::Instance()->GetGlobalValue(GlobalType::HeigChaosLevel, ""), ',');
  return guided.size() > 1 && Ex::ParseInt(guided[0]) == row.id() && Ex::ParseInt(guided[1]) == row.diffcult();
}

bool LevelSelectPanel::IsChaosLevel(const Data::Instance& row) const {
  auto store = Store();
  // The tutorial's level counts only while IsHeiChaosGuide is set; an event must match both id and
  // difficulty.
  return (store->IsHeiChaosGuide && IsGuidedToChaos(row)) ||
         store->IsInstanceInEvent(Proto::CS::RET_HighLevelChaos, row.id(), row.diffcult());
}

void LevelSelectPanel::OpenLevel(Ptr<Data::Instance> row) {
  if (!row) return;
  auto store = Store();
  store->SetInstEnterId(row->id(), row->diffcult());  // "Stars and chests" may have asked for another since
  const bool hasFloors = OffersFloors(*row);
  Show(control->btnRankList, hasFloors);
  Show(control->btnSelect, hasFloors);
  inLevel = true;
  isChaos = IsChaosLevel(*row);
  Show(control->LevelUI, true);
  const bool hasBoss = static_cast<bool>(DataManager::Instance()->GetChapterIntroducById(row->id(), row->diffcult()));
  Show(control->levelBossInfo, hasBoss);
  Show(control->levelPic, hasBoss || isChaos);
  Show(control->levelListInfo, false);
  Show(control->rightInfo, true);
  Show(control->InstanceRankRightInfo, false);
  // Opening the same row again keeps the floor data already received and sends no new requests.
  if (row != select_level) {
    Choose(row);
    const int32 floor = store->GetInstanceRankPassProcess(row->id(), row->diffcult());
    const int32 floors = CountFloors(*row);
    // Index 0 is the level itself, so an index equals its floor number. With 100 floors and 7
    // passed there are 101 cards and card 8, the first unpassed, is centred; with all 100 passed
    // it stays at 100, and with no floors at 0.
    for (auto& card : control->selectPanel->CardsCScrollView->scrollViewItems)
      card->TotalDataCount = floors + 1;  // the level itself comes before them
    control->selectPanel->SetScrollViewCenterData(std::min(floor + 1, floors));
    // The former level's answers are dropped before new ones are requested, so they can't pass for
    // this level's. ShowRankPanel takes a null list to mean that nothing has arrived yet.
    store->InstacneRankPassInfo.clear();
    store->instanceRankList = nullptr;
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::InstanceRankGetInfo, 0);
    CClientSendMessage::SendGetInstanceRankBestInfoReq(row->id(), row->diffcult(), floor);
    CClientSendMessage::SendGetInstanceRankInfoReq(row->id(), row->diffcult());
  }
  SetLevelDesc();
  SetChaosPanel(isChaos);
  // BackMainScene shows this button and the chapter tab again when the level is left.
  Show(control->btnGo, false);
  Show(control->ChapterTab, false);  // it would look out beside the boss
  Show(control->worldChangeBtnPanel, false);
  wmc()->audioManager->AudioWorldToArea(row->chapter_id());
  // A passed level goes straight to the choice of floors, which brings its own title; the others
  // get the title of their chapter.
  if (!isChaos && hasFloors && store->IsInstancePass(row->id(), row->diffcult()))
    BeginFloors();
  else
    ShowTitle(std::to_string(row->chapter_id()));
}

// ---- Back

void LevelSelectPanel::BackMainScene(Handle<SceneObject>) {
  // While the worlds are changing, going back leaves nothing: it only puts the title and its way
  // back up again.
  if (isChange) return ShowTitle("");
  SoundManager::PlayUISound(UISoundID::BtnBack);
  if (inLevel) {
    // Both are needed: cur_chapter is dereferenced for the title, and outside a chapter map the
    // title is that of the world.
    const bool isInChapter = wmc()->isChapterMap && wmc()->cur_chapter;
    TittleBar::ShowTittle(GetUIText(TitleName + (isInChapter ? std::to_string(wmc()->cur_chapter->chapterID) : "")),
                          false);
    wmc()->animaCam->SetEnabled(true);
    Show(control->LevelUI, false);
    // The next call takes the other branch and closes the panel. CreaterRoom counts on this when
    // it calls twice in a row.
    inLevel = false;
    Show(control->btnGo, true);
    Show(control->ChapterTab, true);
    rankLevel = 0;
    CheckWorldChange();
    wmc()->audioManager->AudioStart();
    CheckNewChapter();
    // The delayed start of the floors may still be waiting and would open them over the map.
    StopFloors();
    TellGuild(GuildGameState::CampStroll);
  } else {
    CloseToCity();
  }
}

// Under the tree where the levels are chosen, if that part of the city is awake.
void LevelSelectPanel::Sleep() {
  constexpr int32 kTree = 7;
  auto hero = AppGlobal::m_MainPlayer;
  // A hero who already sleeps is left alone, so the motion isn't forced a second time.
  if (hero && hero->CurrentMotionState != MotionState::SLEEP && Store()->AreaIsActive(kTree))
    hero->ForceChangeMotionState(MotionState::SLEEP, {});
}

void LevelSelectPanel::CloseToCity() {
  TittleBar::ShowTittle(false);
  // The map may be gone before the panel, so the handle is tested first.
  if (wmc()) {
    wmc()->setWorldMapState(false);
    wmc()->BackToMainCity();
  }
  TittleBar::PopCloseNoClick(On<&LevelSelectPanel::BackMainScene>(this));
  OnClose();
  QevCollectClient::SceneDuration(SceneDurationQevType::Camp);
  Sleep();
  // Gives up the hold on HideCity that city_ has had since the panel was made.
  city_ = false;
  // The way back to the map; but who is led to another page from here would hear it there.
  if (auto guide = GuideMgr::Instance; guide && !HasWayBack()) guide->CheckSpecialGuide();
  TellGuild(GuildGameState::CampStroll);
}

void LevelSelectPanel::OnClose() {
  ScreenBase::OnClose();
  // The routines run on control, so without it there is nothing to stop; StopFloors makes the same
  // test.
  if (control) control->StopRoutine(showWorldRandomEvent);
  StopFloors();
}

SCREEN(LevelSelectPanel);
