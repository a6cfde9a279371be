// The strip of chapters beside the map, what happens in them, and the rewards that they gather by themselves.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/TimerBehaviour.h"
#include "core/TransformExtension.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_output_level.pb.h"
#include "features/chapters/worldmap/ChapterLevelMap.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Chapters.h"
#include "ui/Refuse.h"
#include "ui/ScreenKeys.h"
#include "ui/TittleBar.h"

using namespace Proto::CS;

static constexpr float kHeight = -27;  // of the strip

// The place on the strip that lies so far from the left edge of the display.
static Vector3 FromLeft(const LevelSelectControl& control, int32 by) {
  // In local units, with the origin in the middle: the display's width is divided by the panel's
  // scale. At width 1280 and scale 1 the left edge is -640, so kIn gives -729 and kOut -479.
  const float width = UIRoot::DisplaySize().x / control.object->localScale.x;
  return {static_cast<float>(by) - width / 2, kHeight, 0};
}
static constexpr int32 kIn = -89, kOut = 161;

// ---- The strip

void LevelSelectPanel::InitChapterTab() {
  // The tween is switched off so that FitScreen may place the strip. Everything is set to folded
  // before UpdateChapterTab, which may open the strip at once through ShowChapterTab.
  control->ChapterTab->SetEnabled(false);
  control->ChapterTab->object->localPosition = FromLeft(*control, kIn);
  Show(control->chapterGrid, false);
  chapterTabShow = false;
  control->btnChapterTabShowIcon->flip = Flip::Horizontal;
  control->btnChapterTabShowIcon->object->localPosition = {-4.5f, 1.5f, 0};
  UpdateChapterTab();
}

void LevelSelectPanel::FitScreen() {
  ScreenBase::FitScreen();
  auto& slide = *control->ChapterTab;
  // While the strip slides, the tween owns the position. With the tween off it is placed by its
  // state, as the left edge moves with the display.
  if (!slide.Enabled()) slide.object->localPosition = FromLeft(*control, chapterTabShow ? kOut : kIn);
}

std::vector<Handle<ChapterTabItem>> LevelSelectPanel::ShownTabs() const {
  std::vector<Handle<ChapterTabItem>> shown;
  for (auto& tab : control->ChapterTabList)
    if (tab->object->ActiveSelf()) shown.push_back(tab);
  return shown;
}

Handle<ChapterTabItem> LevelSelectPanel::GetChapterTabById(int32 chapter) {
  for (auto& tab : ShownTabs())
    if (tab->ChapterId == chapter) return tab;
  return nullptr;
}

void LevelSelectPanel::UpdateChapterTab() {
  auto store = Store();
  for (auto& tab : control->ChapterTabList) {
    const bool isOpen = store->IsChapterUnlock(store->MapWorld(), tab->ChapterId);
    Show(tab, isOpen);
    if (isOpen) tab->UpdateChapterItem();
  }
  control->chapterGrid->Reposition();
  if (auto view = control->chapterGrid->object->GetAbove<ScrollView>()) view->ResetPosition();
  // Events may open the strip; chapterTabShow is then already true, and the next line doesn't
  // start a second slide.
  if (store->IsWorldInEvent(store->MapWorld())) ToShowWorldRandomEvent();
  if (store->CurrentGuide.CurrentRing == kRingOfChaos && !chapterTabShow) ShowChapterTab(true, nullptr);
}

void LevelSelectPanel::ShowChapterTab(bool show, Action<> next) {
  auto& slide = *control->ChapterTab;
  // From where it stands now, so that turning round in mid-slide makes no jump.
  Vector3 start = slide.object->localPosition;
  start.y = kHeight;
  // Set at once, not at the end of the slide, because the timer below and FitScreen go by it.
  chapterTabShow = show;
  if (show)
    ::Show(control->chapterGrid, true);
  else
    Destroy(control->btnChapterTabShow->object->Get<LeadsBack>());
  control->btnChapterTabShowIcon->flip = show ? Flip::None : Flip::Horizontal;
  control->btnChapterTabShowIcon->object->localPosition = {show ? 1.5f : -4.5f, 1.5f, 0};
  // The grid is shown before the strip comes out and hidden after it has gone in. The state is
  // looked at again here: if the strip was folded and opened again during the slide, the earlier
  // timer must not hide the grid.
  TimerBehaviour::After(slide.duration, Action<>(this, [this, next] {
                          if (!chapterTabShow && control) ::Show(control->chapterGrid, false);
                          next();
                        }));
  slide.PlayFrom(start, FromLeft(*control, show ? kOut : kIn), slide.duration);
}

void LevelSelectPanel::OnClickChapterTabShow() {
  Click();
  ShowChapterTab(!chapterTabShow, nullptr);
  if (chapterTabShow) control->btnChapterTabShow->object->GetOrAdd<LeadsBack>();  // not where it came by itself
}

// ---- Events come up one by one

void LevelSelectPanel::ToShowWorldRandomEvent() {
  for (auto& tab : ShownTabs())
    for (SceneObject* icon : tab->eventGird->object->Children()) icon->SetActive(false);
  // On a folded strip the icons would come up unseen, so it slides out first and the routine
  // follows as its next step.
  if (chapterTabShow)
    toShowWorldRandomEvent();
  else
    ShowChapterTab(true, On<&LevelSelectPanel::toShowWorldRandomEvent>(this));
}

void LevelSelectPanel::toShowWorldRandomEvent() {
  if (!control) return;
  // A second call starts the waves over; two rounds at once would mix.
  control->StopRoutine(showWorldRandomEvent);
  showWorldRandomEvent = control->StartRoutine(ShowWorldRandomEvent());
}

Routine LevelSelectPanel::ShowWorldRandomEvent() {
  // One wave per icon position: with 3 icons in one chapter and 1 in another, the first wave shows
  // two icons, the others one each. Tabs and counts are read anew in each wave, since they may
  // change during the waits.
  size_t most = 0;
  for (auto& tab : ShownTabs()) most = std::max(most, tab->eventGird->object->ChildCount());
  for (size_t i = 0; i < most; i++) {
    SoundManager::PlayUISound(UISoundID::LevelEventShow);
    for (auto& tab : ShownTabs()) {
      if (i >= tab->eventGird->object->ChildCount()) continue;
      auto icon = tab->eventGird->object->Child(i);
      icon->SetActive(true);
      tab->eventGird->Reposition();
      ShowEventIconEff(icon);
    }
    AWAIT(Seconds(0.15f));
  }
}

void LevelSelectPanel::UpdateRandomEvent() {
  if (!control) return;
  for (auto& tab : ShownTabs()) tab->UpdateChapterItem();
  auto store = Store();
  if (auto map = wmc() ? wmc()->cur_map : nullptr) {
    // As in UpdateMap, the list of icons is emptied before the levels fill it, and isChaos is set
    // before UpdateMapHook reads it.
    map->ClearRandomEventPos();
    map->isChaos = store->IsChapterInEvent(RET_LevelChaos, map->chapterId, store->MapWorld());
    for (auto& level : map->ChapterInstItems) level->UpdateMapItem();
    map->ChapterInstHook->UpdateMapHook();
    if (wmc()->isChapterMap) map->ShowRandomEvent();
  }
  // It is open already, so this just fills it again, without a second title bar.
  if (control->goHookRewardsView->ActiveSelf()) ShowHookRewardsView(true);
}

// ---- Idle rewards

void LevelSelectPanel::UpdateHookRewards() {
  if (!control) return;
  for (auto& tab : ShownTabs()) tab->UpdateChapterRewards();
  if (auto map = wmc() ? wmc()->cur_map : nullptr) map->UpdateRewards();
}

static void Fill(Handle<Grid> grid, const std::vector<Shared<Proto::Com::PaybackItemInfo>>& rewards) {
  std::vector<ItemShowVo> items;
  for (auto& reward : rewards) items.push_back({reward->item_id(), reward->item_num()});
  // With no rewards the grid must end up without children: OnClickHookRewardsViewSure counts them
  // to see whether there is anything to fetch.
  if (items.empty())
    TransformExtension::DestroyAllChild(grid->object);
  else
    ItemShowCompent::ShowItemsGain(grid, items, 0.7f);
}

void LevelSelectPanel::ShowHookRewardsView(bool show) {
  if (!show) return Show(control->goHookRewardsView, false);
  const int32 chapter = wmc()->cur_chapter->chapterID;
  // One title per opening, as OnClickHookRewardsViewClose takes one off again.
  if (!control->goHookRewardsView->ActiveSelf()) {
    auto back = [this](Handle<SceneObject>) {
      SoundManager::PlayUISound(UISoundID::BtnBack);
      ShowHookRewardsView(false);
    };
    TittleBar::ShowTittle(true, TittleBar::Callback(this, back), GetUIText(TitleName + std::to_string(chapter)), false,
                          1000, 10, true);
    Show(control->goHookRewardsView, true);
  }
  ShowHookOutput(chapter);
  auto store = Store();
  Fill(control->curHookRewardsGrid, store->GetChapterHookRewards(chapter, store->MapWorld()));
  Fill(control->totalHookRewardsGrid, store->GetAllHookRewards());
}

// What the chapter brings in an hour.
void LevelSelectPanel::ShowHookOutput(int32 chapter) {
  auto tables = DataManager::Instance();
  auto store = Store();
  Map<int32, float> amounts;
  int32 levelCount = 0;
  for (auto level : tables->GetInstanceChapterByChapterId(chapter)) {
    auto output = tables->GetHookOutputLevelData(level->id(), level->diffcult());
    // A level counts when it is won and has an output row, even if the number in that row is 0;
    // such a row adds no amount, as it would divide by zero.
    if (!output || !store->IsInstancePass(level->id(), level->diffcult())) continue;
    levelCount++;
    // The number is the minutes for one piece: 20 gives 3 an hour, and another level with 40 adds
    // 1.5, together 4.5.
    if (output->number() > 0) amounts[output->out_put()] += 60 / static_cast<float>(output->number());
  }
  TransformExtension::DestroyAllChild(control->hookRewardsOutputGrid->object);
  for (auto& [item, amount] : amounts) {
    auto icon = AddChild(control->hookRewardsOutputGrid->object, control->hookRewardsOutputItem);
    ItemShowCompent::UpdateItemIcon(item, icon->spIcon, icon->spQuality);
    // Above 1 it is rounded to whole numbers, otherwise to tenths: 4.5 shows as 5, 0.25 as 0.3,
    // and 0.96 as 1, because its tenths come out as 0.
    const float shown = amount > 1 ? std::round(amount) : std::round(amount * 10) / 10;
    std::string text = std::to_string(static_cast<int32>(shown));
    if (const int32 tenths = ToInt(std::round(shown * 10)) % 10; tenths > 0) text += "." + std::to_string(tenths);
    icon->lbItemNum->SetText(GetUIText("UIStoryLevel_LbHookProductivity", {text}));
    icon->SetIconScale(1);
  }
  Show(control->hookRewardsOutputItem, false);
  control->hookRewardsOutputGrid->Reposition();

  auto map = wmc()->cur_map;
  const bool isInChaos = map && map->isChaos;
  const std::string title = GetUIText("onhook_level") + std::to_string(levelCount);
  Show(control->lbHookRewardsTitle, !isInChaos);
  Show(control->lbHookRewardsTitleChaos, isInChaos);
  control->lbHookRewardsTitle->SetText(title);
  control->lbHookRewardsTitleChaos->SetText(title + GetUIText("UILevelTower_LbIsChaos"));
}

void LevelSelectPanel::OnClickHookRewardsViewSure() {
  auto map = wmc()->cur_map;
  const bool isEmpty = control->totalHookRewardsGrid->object->ChildCount() == 0;
  // An empty grid is named first, even in chaos.
  if (isEmpty || (map && map->isChaos)) return Refuse(isEmpty ? "onhook_tips1" : "onhook_tips2");
  Click();
  CClientSendMessage::SendChapterHookRewardsGetReq();
}

void LevelSelectPanel::OnClickHookRewardsViewClose(Handle<SceneObject> clicked) {
  if (clicked) SoundManager::PlayUISound(UISoundID::BtnBack);
  TittleBar::PopCloseNoClick();
  ShowHookRewardsView(false);
}

// ---- Effects that the chapter's map and the strip ask for

static constexpr const char* kIconEffect = "arts/effect/$2d_prefeb/$Common/chapterlist_icon_eff.prefab";
static constexpr const char* kFullEffect = "arts/effect/$2d_prefeb/$Common/onhook_max_eff.prefab";
static constexpr const char* kFingerEffect = "arts/effect/$2d_prefeb/$Common/$guide/UI_Finger_01_ToHook_eff.prefab";

// Puts an asset below its parent; it is loaded at its first use.
void LevelSelectPanel::Place(Handle<SceneObject>& asset, const char* path, Handle<SceneObject> parent, Placed placed) {
  // The asset is kept hidden as a pattern that the placing methods copy; once it is there, later
  // calls place at once. It is captured by reference below, so it has to outlast the loading:
  // callers pass members of the panel.
  if (asset) return (this->*placed)(parent);
  AttachAsset(path, mPanelRoot, {this, [this, &asset, parent, placed](Handle<SceneObject> loaded) {
                                   loaded->SetActive(false);
                                   // Two calls may both have started to load: the later arrival
                                   // drops its own and uses the first. The parent may have gone
                                   // meanwhile, so it is tested before placing.
                                   if (asset)
                                     Destroy(loaded);
                                   else
                                     asset = loaded;
                                   if (parent) (this->*placed)(parent);
                                 }});
}

void LevelSelectPanel::ShowEventIconEff(Handle<SceneObject> parent) {
  // Without NpcOpenLevel nothing is loaded; a copy still appears if the pattern is there already.
  if (Store()->NpcOpenLevel)
    Place(eventIconEff, kIconEffect, parent, &LevelSelectPanel::showEventIconEff);
  else
    showEventIconEff(parent);
}
void LevelSelectPanel::showEventIconEff(Handle<SceneObject> parent) {
  if (eventIconEff) Destroy(AddChild(parent, eventIconEff), 1);
}

void LevelSelectPanel::ShowHookRewardsEff(Handle<SceneObject> parent) {
  Place(hookRewardsEff, kFullEffect, parent, &LevelSelectPanel::showHookRewardsEff);
}
void LevelSelectPanel::showHookRewardsEff(Handle<SceneObject> parent) {
  // The map is looked up after the load, as another may be current by then. It gets the handle so
  // that its own ShowHookRewardsEff can destroy the effect and doesn't ask for a second one.
  if (auto map = wmc()->cur_map) map->hookRewardsEff = AddChild(parent, hookRewardsEff);
}

void LevelSelectPanel::ShowHookRewardsGuideEff(Handle<SceneObject> parent) {
  if (wmc()->cur_map) Place(hookRewardsGuideEff, kFingerEffect, parent, &LevelSelectPanel::showHookRewardsGuideEff);
}
void LevelSelectPanel::showHookRewardsGuideEff(Handle<SceneObject> parent) {
  auto map = wmc()->cur_map;
  // Tested again, since the map that was there at the request may be gone after the load.
  if (!map) return;
  auto finger = AddChild(parent, hookRewardsGuideEff);
  if (auto player = finger->Get<TweenPlayer>()) {
    player->resetOnPlay = true;
    player->Play();
  }
  map->hookRewardsGuideEff = finger;
  // The finger goes by itself after the delay; a tap on the rewards or the opening of a level
  // takes it away sooner, through the map's handle.
  Destroy(finger, 5);
}
