/*
 * Shows a strip of banner pictures that the server lists. Init hooks up the widgets and asks for
 * the list; the reply starts the loaders, CheckPicLoadSuccess waits for their textures, and
 * InitPicList fills the slots and starts the turning. A slot's object name holds its place in the
 * strip: OnInitializeItem writes it, and centring and turning read it back, so nothing else may
 * rename the slots. Both routines run on TimerBehaviour and not on this object, which is why they
 * test a handle after each wait.
 */
#include "features/city/MainCityScroll.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/LoadImageController.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_activity.pb.h"
#include "engine/render/Texture.h"
#include "engine/scene/RoutineRun.h"
#include "engine/ui/Widgets.h"
#include "features/quests/QuestTrackScreen.h"
#include "net/send/Activities.h"
#include "ui/SmallWords.h"

using UIBus = MessageDispatcher<UIMsg>;

void MainCityScroll::Init() {
  InitEventListener();
  // Listens before the request goes out, so the reply finds its listener. The object stays hidden
  // until a list with banners comes.
  UIBus::AddListener(UIMsg::Activity_ScrollList, On<&MainCityScroll::OnMsgActivityScrollList>(this));
  object->SetActive(false);
  CClientSendMessage::SendActivityScrollListReq();
}

void MainCityScroll::InitEventListener() {
  wrapContent->onInitializeItem.Add(On<&MainCityScroll::OnInitializeItem>(this));
  uICenterOnChild->onCenter.Add(On<&MainCityScroll::OnCenterCallback>(this));
  BindClick(dragScroll, On<&MainCityScroll::OnClickBtnPic>(this));
  BindPress(dragScroll, On<&MainCityScroll::OnPressBtnPic>(this));
  if (auto view = dragScroll->GetView())
    view->onDragFinished.Add([] { SoundManager::PlayUISound(UISoundID::MainCityScrollMove); });
}

void MainCityScroll::OnMsgActivityScrollList(const Message<UIMsg>& message) {
  constexpr int32 kMost = 10;  // each is a picture in memory
  info = message.data.Or(info);
  // An empty list changes nothing on screen: a hidden strip stays hidden, and one already shown
  // keeps its pictures.
  if (!info || !info->scroll_list_size()) return;
  object->SetActive(true);
  // Loader i belongs to banner i of info, and CheckPicLoadSuccess relies on that. The list is
  // therefore cut before loaders are made; 12 banners become the first 10 in the order sent.
  loaders_.clear();
  while (info->scroll_list_size() > kMost) info->mutable_scroll_list()->RemoveLast();
  for (auto& banner : info->scroll_list()) {
    loaders_.push_back(std::make_shared<LoadImageController>());
    loaders_.back()->LoadImage(banner.pic_path(), "", banner.pic_path(), nullptr);
  }
  auto timers = TimerBehaviour::Instance();
  // A second list during loading would otherwise leave two routines waiting on the same loaders.
  timers->StopRoutine(checkLoad);
  checkLoad = timers->StartRoutine(CheckPicLoadSuccess());
}

// They show together. A city that goes before it was seen, behind the map, isn't told by OnDestroy.
Routine MainCityScroll::CheckPicLoadSuccess() {
  const Handle<MainCityScroll> self = this;
  while (!std::all_of(loaders_.begin(), loaders_.end(), [](auto& loader) { return loader->Texture; })) {
    AWAIT(Seconds(1));
    if (!self) co_return;
  }
  // Keyed by banner id, because InitPicList sorts its banners and positions no longer match the
  // loaders afterwards.
  Map<int32, Handle<Texture>> pictures;
  for (int32 i = 0; i < info->scroll_list_size(); i++)
    pictures[info->scroll_list(i).id()] = loaders_[static_cast<size_t>(i)]->Texture;
  InitPicList(pictures, *info);
}

void MainCityScroll::InitPicList(const Map<int32, Handle<Texture>>& pictures,
                                 const Proto::CS::ResActivityScrollList& list) {
  if (picList.empty() || !list.scroll_list_size()) return;
  picTXDic = pictures;
  picInfoList.clear();
  // Sorts copies, so info keeps the order that the loaders follow. Equal weights stay as sent: 5,
  // 9, 5 becomes 9, first 5, second 5.
  for (auto& banner : list.scroll_list()) picInfoList.push_back(std::make_shared<Proto::CS::ScrollItemInfo>(banner));
  std::stable_sort(picInfoList.begin(), picInfoList.end(), [](auto& a, auto& b) { return a->weight() > b->weight(); });
  // Must be read before the points are cleared. On a refill the slots keep the places in their
  // names; only the first fill uses 0, 1 and -1.
  const bool hasTurned = !pointItemList.empty();  // then each slot has a place of its own by now
  for (auto& point : pointItemList) DestroyNow(point);
  pointItemList.clear();
  for (size_t i = 0; i < picInfoList.size(); i++) pointItemList.push_back(AddChild(gridIndex->object, pointTemplate));
  gridIndex->Reposition();
  const int32 places[] = {0, 1, -1};
  for (size_t i = 0; i < picList.size() && i < std::size(places); i++)
    OnInitializeItem(picList[i]->object, 0, hasTurned ? Ex::ParseInt(picList[i]->object->name) : places[i]);
  UpdateCurrentPoint(0);
  uICenterOnChild->CenterOn(picList[0]->object);
  Turn(true);
}

// In C++ the remainder keeps the sign of realIndex, so count is added: with 3 banners, -1 gives (3
// - 1) % 3 = 2, and 4 gives (3 + 1) % 3 = 1. count must not be 0; callers check for an empty list
// first.
int32 MainCityScroll::GetIndex(int32 realIndex, int32 count) { return (count + realIndex % count) % count; }

void MainCityScroll::OnInitializeItem(Handle<SceneObject> slot, int32, int32 realIndex) {
  // The wrap list may ask before banners have come; there is nothing to show then.
  if (picInfoList.empty()) return;
  slot->name = std::to_string(realIndex);
  auto& banner = *picInfoList[static_cast<size_t>(GetIndex(realIndex, static_cast<int32>(picInfoList.size())))];
  auto* picture = picTXDic.Find(banner.id());
  if (auto widget = slot->Get<TextureWidget>(); widget && picture) widget->mainTexture = *picture;
}

void MainCityScroll::OnCenterCallback(Handle<SceneObject> slot) {
  if (slot && !picInfoList.empty())
    UpdateCurrentPoint(GetIndex(Ex::ParseInt(slot->name), static_cast<int32>(picInfoList.size())));
}

// selectIndex must lie within pointItemList, which has one point for each entry of picInfoList.
// The old mark goes first, if its point still exists.
void MainCityScroll::UpdateCurrentPoint(int32 selectIndex) {
  auto mark = [this](bool on) {
    if (currentPoint) Show(currentPoint->Find("GoSelect"), on);
  };
  mark(false);
  currentIndex = selectIndex;
  currentPoint = pointItemList[static_cast<size_t>(selectIndex)];
  mark(true);
}

Routine MainCityScroll::ScrollPicList() {
  const Handle<MainCityScroll> self = this;
  while (true) {
    AWAIT(Seconds(scrollInterval));
    if (!self) co_return;
    auto shown = uICenterOnChild->CenteredObject();
    // Places count on without wrapping, so after "2" comes "3" even with three banners. If no slot
    // bears that name, this turn is skipped and tried again after the next interval.
    const int32 next = shown ? Ex::ParseInt(shown->name) + 1 : 0;
    if (auto slot = gridPicList->object->Find(std::to_string(next))) uICenterOnChild->CenterOn(slot);
  }
}

// Stopping first keeps a single turning routine and makes the interval start anew, so a released
// picture stays for the full time.
void MainCityScroll::Turn(bool on) {
  auto timers = TimerBehaviour::Instance();
  timers->StopRoutine(scrollCoroutine);
  scrollCoroutine = on ? timers->StartRoutine(ScrollPicList()) : nullptr;
}
void MainCityScroll::OnPressBtnPic(Handle<SceneObject>, bool isPress) { Turn(!isPress && !picInfoList.empty()); }

void MainCityScroll::OnClickBtnPic() {
  SoundManager::PlayUISound(UISoundID::MainCityScrollClick);
  if (picInfoList.empty()) return;
  const int32 guide = Ex::ParseInt(picInfoList[static_cast<size_t>(currentIndex)]->guide_param());
  if (QuestTrackScreen::CheckFunctionOpen(guide)) QuestTrackScreen::NewQuestGuide(guide);
}

void MainCityScroll::OnDestroy() {
  // At shutdown the timers may be gone before this object.
  if (!TimerBehaviour::Exists()) return;
  Turn(false);
  TimerBehaviour::Instance()->StopRoutine(checkLoad);
}

void MainCityScroll::Fields(FieldList& f) {
  f("gridPicList", gridPicList)("gridIndex", gridIndex)("pointTemplate", pointTemplate)("picList", picList);
  f("uICenterOnChild", uICenterOnChild)("wrapContent", wrapContent)("dragScroll", dragScroll);
  f("scrollInterval", scrollInterval, Optional);
}
