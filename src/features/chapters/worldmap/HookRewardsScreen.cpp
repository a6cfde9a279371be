/*
 * Shows what the chapters yield over time, sorted by difficulty and chapter, and lets the player
 * collect it. InitData gathers the chapters, their locks and the starting choice, which the later
 * steps of OnLoadSuccess rely on. Choosing a difficulty rebuilds the chapter tabs below it, and
 * choosing a chapter fills its daily yields, lock and level count. A chaos level found by
 * FindChaos turns the collect button into a way to that level. A routine counts the time and
 * refreshes the collected rewards by the minute, and a new day runs Update.
 */
#include "features/chapters/worldmap/HookRewardsScreen.h"

#include "account/ProxyUser.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/TransformExtension.h"
#include "core/events/DayMsg.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_area_shade.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_item.pb.h"
#include "data/data_output_level.pb.h"
#include "data/rows/Icons.h"
#include "engine/render/ParticleSystem.h"
#include "features/chapters/worldmap/HookRewardsControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/items/ItemInfoControl.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/QuestTrackScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Chapters.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"
#include "ui/UiPanelClip.h"
#include "ui/widgets/MainButton.h"

static std::string NameOfWorld(int32 difficulty) { return GetUIText("LevelWorldPrefix" + std::to_string(difficulty)); }
static std::string NameOfChapter(int32 chapter) {
  return GetUIText(LevelSelectPanel::TitleName + std::to_string(chapter));
}
// Empty when the map isn't open or has no current chapter, so callers must check.
static Handle<WorldMapProperty> ShownChapter() {
  return LevelSelectPanel::wmc() ? LevelSelectPanel::wmc()->cur_chapter : nullptr;
}

// ---- Rows

void HookChapterTabButton::Fields(FieldList& f) {
  f("tabDiff", tabDiff)("lbDiff", lbDiff)("lbSelectDiff", lbSelectDiff)("goChaos", goChaos)("goLock", goLock);
}
void HookChapterTabButton::Init(int32 difficulty, bool isLock, bool isChaos, Handle<HookRewardsScreen> screen) {
  diff = difficulty;
  hookScreen = screen;
  // The tab has separate labels for its plain and its chosen look, and both need the text.
  for (auto& label : {lbDiff, lbSelectDiff}) label->SetText(NameOfWorld(difficulty));
  tabDiff->BindClick(On<&HookChapterTabButton::SelectChapterTab>(this));
  Show(goChaos, isChaos);
  Show(goLock, isLock);
}
void HookChapterTabButton::SelectChapterTab() {
  Click();
  hookScreen->SetMenuTabButton(this);
}
void HookChapterTabButton::SetSelectEffect(Handle<SceneObject> effect) {
  // One effect is handed from tab to tab; after the change of parent its pose is reset so that it
  // sits on the new tab.
  effect->SetParent(object, false);
  effect->ResetLocalPose();
}

void HookSubTabButton::Fields(FieldList& f) {
  f("tabChapter", tabChapter)("lbChapter", lbChapter)("lbSelectChapter", lbSelectChapter)("upMask", upMask);
  f("downMask", downMask)("goLock", goLock)("goChaos", goChaos);
}
// Runs again whenever a button is reused for another chapter, so all that depends on the chapter
// is set here.
void HookSubTabButton::Init(int32 chapterId, bool isLock, bool isChaos, Handle<HookRewardsScreen> screen) {
  chapter = chapterId;
  hookScreen = screen;
  for (auto& label : {lbChapter, lbSelectChapter}) label->SetText(NameOfChapter(chapter));
  tabChapter->BindClick(On<&HookSubTabButton::SelectChapterTab>(this));
  Show(goLock, isLock);
  Show(goChaos, isChaos);
}
void HookSubTabButton::SelectChapterTab() {
  Click();
  hookScreen->SetSubTabButton(this);
}

void HookReward::Init(int32 item, int32 number) {
  itemId = item;
  auto row = DataManager::Instance()->GetItemInfo(item);
  if (!row) return;
  ItemShowCompent::SetItemIcon(hookRewardIcon, IconRes(*row));
  BindClick(hookRewardIcon, On<&HookReward::OnClickIcon>(this));
  // The number is the yield for a whole day, worked out by ShowChapterHockRewards; despite its
  // name the label shows no time.
  lbHookTime->SetText(GetUIText("onhook_hookProductivityProDay", {std::to_string(number)}));
}
void HookReward::OnClickIcon() {
  auto opened = [this](Handle<ItemInfoControl> panel) {
    itemInfo = panel;
    panel->close = On<&HookReward::OnCloseInfo>(this);
    int32 i = 0;
    // Panels get rising values in the order found, which keeps them stacked among themselves: the
    // first has depth 1000 and order 70, the second 1001 and 71.
    for (auto& part : panel->object->GetAllBelow<Panel>(true)) {  // over the screen
      part->depth = 1000 + i;
      part->sortingOrder = 70 + i++;
    }
  };
  ItemShowDetails::LoadItemInfo(nullptr, {this, opened}, itemId, true);
}
void HookReward::OnCloseInfo() {
  // The handle is emptied before the panel is destroyed, so closing again does nothing.
  if (itemInfo) Destroy(std::exchange(itemInfo, nullptr)->object);
}

// ---- Opening

void HookRewardsScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(DayMsg::NewDay, On<&HookRewardsScreen::Update>(this));
  // Must come before the reward and tab steps, which read the chaos level, the locks and the
  // chosen difficulty.
  InitData();
  BindClick(control->btnClose, On<&HookRewardsScreen::GoBack>(this));
  BindClick(control->btnMaskClose, On<&HookRewardsScreen::GoBack>(this));
  BindClick(control->btnGetHookReward, On<&HookRewardsScreen::OnClickGetHookReward>(this));
  BindClick(control->btnQuestGo, On<&HookRewardsScreen::OnClickQuestGo>(this));
  InitAllHockReward();
  InitTabButton();
  SetChapterHookRewardsTime();
  auto chapter = ShownChapter();
  // The title bar names the chapter shown on the map; without one it is left alone.
  if (!chapter) return;
  TittleBar::ShowTittle(true, On<&HookRewardsScreen::GoBack>(this), NameOfChapter(chapter->chapterID), false, 1000, 10,
                        true);
}

void HookRewardsScreen::InitData() {
  auto store = Store();
  passInstanceDic = store->GetAllHookChapter();
  for (auto& [difficulty, chapters] : passInstanceDic)
    for (int32 chapter : chapters) {
      int32 quest = -1;
      if (!store->QuestInfo()->TryGetHookUnlockQuestByChapterId(difficulty, chapter, quest))
        lockQuestDic[difficulty].Add(chapter, quest);
    }
  FindChaos();
  lsp = GameUIRoots::Get<LevelSelectPanel>();

  diff = store->MapWorld();
  // Falls back by one difficulty, but not below 1: world 3 without chapters gives 2, and world 1
  // stays 1.
  if (!passInstanceDic.contains(diff)) diff = std::max(diff - 1, 1);
  auto* chapters = passInstanceDic.Find(diff);
  if (auto shown = ShownChapter())
    chatpter = shown->chapterID;
  else if (chapters)
    chatpter = chapters->at(0);
  else
    Console::Error("No chapter gathers rewards yet");

  int32 order = 0;
  // Remembers the place of each chapter in the map table, by which SortSubTabs orders the tabs.
  for (auto row : DataManager::Instance()->GetChapterMapDataList()) chapterOrderDic[row->chapter_id()] = order++;
}

void HookRewardsScreen::FindChaos() {
  // Cleared first, so that an event that has ended is forgotten; after that the first level found
  // is kept.
  chaosInstance = nullptr;
  for (auto& [difficulty, chapters] : passInstanceDic)
    for (int32 chapter : chapters)
      if (!chaosInstance) chaosInstance = Store()->GetLevelInEvent(Proto::CS::RET_HighLevelChaos, chapter, difficulty);
}

void HookRewardsScreen::Update() {
  FindChaos();
  for (auto& tab : control->tabGrid->object->GetAllBelow<HookChapterTabButton>())
    Show(tab->goChaos, chaosInstance && chaosInstance->diffcult() == tab->Diff());
  InitAllHockReward();
  // SetChapterHookRewardsTime only ever raises the time, so the old count must be dropped before
  // it reads the new one.
  hookTime = 0;
  SetChapterHookRewardsTime();
  isInit = false;  // the chosen chapter stays
  ShowHookSubTabButtonList();
}

void HookRewardsScreen::InitAllHockReward() {
  std::vector<ItemShowVo> items;
  for (auto& reward : Store()->GetAllHookRewards()) items.push_back({reward->item_id(), reward->item_num()});
  if (items.empty())
    TransformExtension::DestroyAllChild(control->hookRewardGrid->object);
  else
    ItemShowCompent::ShowItemsGain(control->hookRewardGrid, items, 0.68f);
  // A chaos level makes the button stand out even with nothing to collect, since it then leads to
  // the level. OnClickGetHookReward makes the same distinction.
  MarkMain(control->btnGetHookReward, chaosInstance || !items.empty());
  Show(control->goChaosLock, static_cast<bool>(chaosInstance));
  control->lbGetHookReward->SetText(GetUIText(chaosInstance ? "onhook_goRewards" : "onhook_getRewards"));
  if (!chaosInstance) return;
  const int32 id = chaosInstance->id();
  control->lbChasoLockTips->SetText(GetUIText(
      "onhook_chaosLevelTips",
      {NameOfWorld(chaosInstance->diffcult()) + " " + std::to_string(id % 100 / 10) + "-" + std::to_string(id % 10)}));
}

// ---- Difficulties and their chapters

int32 HookRewardsScreen::LockQuest(int32 difficulty, int32 chapterId) const {
  auto* quests = lockQuestDic.Find(difficulty);
  return quests ? quests->Or(chapterId) : 0;
}

void HookRewardsScreen::InitTabButton() {
  for (auto& [difficulty, chapters] : passInstanceDic) {
    auto tab = AddChild(control->tabGrid->object, control->tabButtonTemplate);
    tab->Init(difficulty, lockQuestDic.contains(difficulty), chaosInstance && chaosInstance->diffcult() == difficulty,
              this);
    if (difficulty == diff) selectTabButton = tab;
  }
  // Turning the tab on leads to SetMenuTabButton and so to the chapter list; no other step of the
  // opening builds it.
  if (selectTabButton) selectTabButton->tabDiff->SetValue(true);
  if (lsp) Show(control->btnQuestGo, false);
}

void HookRewardsScreen::SetMenuTabButton(Handle<HookChapterTabButton> tab) {
  // Set before the list is built, because SortSubTabs places the chapters by the position of this
  // tab.
  selectTabButton = tab;
  diff = tab->Diff();
  ShowHookSubTabButtonList();
  ShowSelectEffect();
}

void HookRewardsScreen::ShowHookSubTabButtonList() {
  auto* chapters = passInstanceDic.Find(diff);
  if (!chapters) return;
  for (size_t i = 0; i < chapters->size(); i++) {
    const int32 chapter = (*chapters)[i];
    // Buttons are reused between difficulties: new ones are made only when the list is too short,
    // and the surplus is hidden below.
    if (i == subTabButtonList.size())
      subTabButtonList.push_back(AddChild(control->tabGrid->object, control->tabSubButtonTemplate));
    auto tab = subTabButtonList[i];
    tab->Init(chapter, LockQuest(diff, chapter) != 0,
              chaosInstance && chaosInstance->diffcult() == diff && chaosInstance->chapter_id() == chapter, this);
    Show(tab, true);
    if (!isInit && chapter == chatpter) selectSubTabButton = tab;
  }
  for (size_t i = chapters->size(); i < subTabButtonList.size(); i++) Show(subTabButtonList[i], false);
  SortSubTabs(chapters->size());
  // Only after sorting is the first button the first chapter of the map. On opening and after a
  // new day isInit is false, and the chapter chosen before is kept instead.
  if (isInit && !chapters->empty()) {
    selectSubTabButton = subTabButtonList[0];
    chatpter = selectSubTabButton->Chapter();
  }
  isInit = true;
  // Empty when the wanted chapter isn't among those listed; then no chapter is chosen.
  if (!selectSubTabButton) return;
  // A tab that is already on wouldn't change by being turned on again, so its rewards are shown
  // directly.
  if (selectSubTabButton->tabChapter->Value())
    ShowChapterHockRewards();
  else
    selectSubTabButton->tabChapter->SetValue(true);
}

// The chapters come in the order of the map, right below their difficulty.
void HookRewardsScreen::SortSubTabs(size_t count) {
  const auto end = subTabButtonList.begin() + static_cast<std::ptrdiff_t>(count);
  // Only the visible buttons are sorted. Chapters missing from the map table go last and keep
  // their order among themselves.
  std::stable_sort(subTabButtonList.begin(), end, [this](auto& a, auto& b) {
    constexpr int32 kLast = std::numeric_limits<int32>::max();
    return chapterOrderDic.Or(a->Chapter(), kLast) < chapterOrderDic.Or(b->Chapter(), kLast);
  });
  // Moves the chapters behind all the tabs first. One still standing above the chosen tab would
  // shift that tab when taken out, and the index below would be one too far.
  for (size_t i = 0; i < count; i++) subTabButtonList[i]->object->SetAsLastSibling();
  // Inserts from last to first, right after the tab: with tabs T1, T2 and chapters a, b under T1,
  // placing b and then a gives T1, a, b, T2.
  for (size_t i = count; i-- > 0;)
    subTabButtonList[i]->object->SetSiblingIndex(selectTabButton->object->SiblingIndex() + 1);
  for (size_t i = 0; i < count; i++) {
    // The first and last chapters carry the edges of the group; a single chapter carries both.
    Show(subTabButtonList[i]->upMask, i == 0);
    Show(subTabButtonList[i]->downMask, i + 1 == count);
  }
  control->tabGrid->Reposition();
}

void HookRewardsScreen::ShowSelectEffect() {
  // The effect is loaded once and then only moved.
  if (selectEffect) return selectTabButton->SetSelectEffect(selectEffect);
  AttachAsset("arts/effect/$2d_prefeb/$Commonprologue/label_checked_eff.prefab", selectTabButton->object,
              {this, [this](Handle<SceneObject> effect) {
                 // Another tab may be chosen while the asset loads, which asks for it twice; the
                 // later copy is thrown away. The one kept goes to the tab chosen by now, not to
                 // the one that asked.
                 if (selectEffect) return Destroy(effect);
                 selectEffect = effect;
                 for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true)) {
                   auto clip = renderer->object->GetOrAdd<UiPanelClip>();
                   // The clip has to know its panel before it starts, so that the particles are
                   // cut off at the edge of the scroll view.
                   clip->parentUIPanel = control->scrollViewPanel;
                   clip->OnStart();
                   renderer->sortingOrder = 7;
                 }
                 selectTabButton->SetSelectEffect(effect);
               }});
}

// ---- The chosen chapter

void HookRewardsScreen::SetSubTabButton(Handle<HookSubTabButton> tab) {
  selectSubTabButton = tab;
  chatpter = tab->Chapter();
  ShowChapterHockRewards();
}

void HookRewardsScreen::ShowChapterHockRewards() {
  constexpr int32 kDay = 24 * 60;  // minutes
  auto store = Store();
  Map<int32, int32> amounts;
  // Adds up the passed levels for each item. The number is the minutes for one piece: levels with
  // 30 and 60 give 1440 / 30 + 1440 / 60 = 48 + 24 = 72 a day. Each division drops its remainder
  // before the sum, and a number of zero or less counts as nothing instead of being divided by.
  for (auto row : DataManager::Instance()->GetHookOutputLevelDataByChapter(chatpter, diff))
    if (store->IsInstancePass(row->levelid(), row->difficulty()))
      amounts[row->out_put()] += row->number() > 0 ? kDay / row->number() : 0;
  size_t shown = 0;
  for (auto& [item, amount] : amounts) {
    // Rows are reused like the chapter tabs, and those left over are hidden.
    if (shown == hookRewards.size())
      hookRewards.push_back(AddChild(control->outputGrid->object, control->rewardItemTemplate));
    Show(hookRewards[shown], true);
    hookRewards[shown++]->Init(item, amount);
  }
  for (size_t i = shown; i < hookRewards.size(); i++) Show(hookRewards[i], false);
  control->outputGrid->Reposition();

  // Also leaves the quest in unlockQuestId, which OnClickQuestGo follows later.
  chapterLock = !store->QuestInfo()->TryGetHookUnlockQuestByChapterId(diff, chatpter, unlockQuestId);
  Show(control->goChapterLock, chapterLock);
  if (auto quest = chapterLock ? store->QuestInfo()->GetHookQuetData(unlockQuestId) : nullptr)
    control->lbChapterLockTips->SetText(quest->QuestDes() + "\n" + GetUIText("onhook_questTips"));
  SetChapterHookLevel();
}

void HookRewardsScreen::SetChapterHookLevel() {
  auto tables = DataManager::Instance();
  int32 count = 0;
  // Counts a level only if it has been passed and has a yield in the table, each adding one.
  for (auto level : tables->GetInstanceChapterByChapterIdDiff(chatpter, diff))
    count += Store()->IsInstancePass(level->id(), level->diffcult()) &&
             tables->GetHookOutputLevelData(level->id(), level->diffcult());
  control->lbHookTitle->SetText(GetUIText("onhook_level") + std::to_string(count) +
                                (chaosInstance ? GetUIText("UILevelTower_LbIsChaos") : ""));
}

// ---- The clock

void HookRewardsScreen::SetChapterHookRewardsTime() {
  auto store = Store();
  if (store->ChapterHookInfos.empty()) return control->lbHookTime->SetText(GetUIText("onhook_notRewards"));
  // The clock shows the longest time among all chapters, not that of the chosen one.
  for (auto& info : store->ChapterHookInfos)
    hookTime = std::max(hookTime, store->GetChapterHookTime(info->hook_time()));
  // An earlier routine must stop first, or two would raise the same hookTime and the clock would
  // run double.
  control->StopRoutine(hookTimeCountCoro);
  hookTimeCountCoro = control->StartRoutine(CountHookTime());
}

Routine HookRewardsScreen::CountHookTime() {
  constexpr int64 kDay = 86400, kMinute = 60;
  auto minute = [] { return ProxyUser::Instance()->ServerTime() / kMinute; };
  for (int64 counted = minute();; hookTime++) {
    const int64 now = minute();
    // True once the server's minute has changed since the last look. The first round normally
    // skips it, as the rewards have just been drawn.
    if (std::exchange(counted, now) != now) InitAllHockReward();  // levels yield by the minute
    char text[32];
    // For example, 3725 seconds read 01:02:05.
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", static_cast<int32>(hookTime / 3600),
                  static_cast<int32>(hookTime / 60 % 60), static_cast<int32>(hookTime % 60));
    control->lbHookTime->SetText(text);
    // Checked after drawing, so the clock stops with 24:00:00 on show; the refresh by the minute
    // ends with it.
    if (hookTime >= kDay) co_return;
    AWAIT(Seconds(1));
  }
}

// ---- Buttons

void HookRewardsScreen::OnClickGetHookReward() {
  if (!chaosInstance) {
    Click();
    return CClientSendMessage::SendChapterHookRewardsGetReq();
  }
  constexpr int32 kWayToChaos = 702;
  SoundManager::PlayUISound(UISoundID::NoClick);
  OnClose();
  // With the map panel there, it opens the level itself. Otherwise the world and chapter are
  // stored first, and then the quest guide is started.
  if (lsp) return lsp->OpenLevel(chaosInstance);
  Store()->SetMapWorld(chaosInstance->diffcult());  // the map may have shown another one last
  Store()->LastchapterId = chaosInstance->chapter_id();
  QuestTrackScreen::NewQuestGuide(kWayToChaos);
}

void HookRewardsScreen::OnClickQuestGo() {
  OnClose();
  // Follows the quest noted when the chapter was last shown; if no data is found for it, the
  // screen just closes.
  if (auto quest = Store()->QuestInfo()->GetHookQuetData(unlockQuestId))
    QuestTrackScreen::NewQuestGuide(quest->GuideId());
}

void HookRewardsScreen::OnClose() {
  // Takes back the same handler that OnLoadSuccess gave to the title bar.
  TittleBar::PopCloseNoClick(On<&HookRewardsScreen::GoBack>(this));
  ScreenBase::OnClose();
}

SCREEN(HookRewardsScreen);
