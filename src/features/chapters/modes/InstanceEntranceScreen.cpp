/*
 * Runs the book of play modes: lists them, keeps one chosen and opens it. BuildList turns table
 * rows into items, and clicks, drags and the wheel lead to SelectInstance, which sets select_item
 * and nowInstance together and starts the turn of the pages and, if needed, a scroll. The start
 * button hands nowInstance to Start, which goes by the id and then by the type of the row.
 * ScreenShow hides the book behind a mode's screen; on return it lays the pages and starts the
 * wheel routine again.
 */
#include "features/chapters/modes/InstanceEntranceScreen.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/TransformExtension.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/data_system_guide.pb.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "features/chapters/DailyLevelScreen.h"
#include "features/chapters/modes/InstanceEntranceScreenControl.h"
#include "features/quests/QuestTrackScreen.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/redpoints/RedPointManager.h"

// Modes by their ids in the table. Others tell by themselves what they do.
enum Mode { kBossRush = 3, kLust, kTreasure, kSouls = 9, kNest };
// The type of a row, which counts only when Start has no case for its id.
enum Way { kClose = 1, kToTree, kOpenScreen };

// A list of up to this many rows isn't dragged at all.
static constexpr int32 kRowsInView = 3;

// ---- Opening

void InstanceEntranceScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  control->instaceDrag->DragPanel = On<&InstanceEntranceScreen::OnDragInstacePanel>(this);
  control->instaceDrag->PressPanel = On<&InstanceEntranceScreen::OnPressInstacePanel>(this);
  BindClick(control->btnStart, On<&InstanceEntranceScreen::OnClickBtnStart>(this));
  ShowTitle();
  // False means that the screen has already closed itself, so nothing more may be started on it.
  if (!BuildList()) return;
  control->StartRoutine(FollowWheel());
  RedPointManager::Instance()->SetDailyRefreshRedPoint(FunctionType::WanFa);
  FitBackground();
}

void InstanceEntranceScreen::ShowTitle() {
  TittleBar::ShowTittle(true, On<&InstanceEntranceScreen::OnClickBtnClose>(this), GetUIText("NPCFunc903"), false, 1000,
                        10, false);
}

void InstanceEntranceScreen::TittleCloseShow() {
  if (TittleBar::CanPopClose())
    TittleBar::ShowTittle(GetUIText("NPCFunc903"), false);
  else
    ShowTitle();
}

// Returns false only for an empty table. If every row is filtered out it still returns true, with
// an empty list and nothing chosen.
bool InstanceEntranceScreen::BuildList() {
  auto tables = DataManager::Instance();
  const auto& rows = tables->GetSystemGuideList();
  if (rows.empty()) {
    Tip("PushTipConfigurationError");
    OnClose();
    return false;
  }
  TransformExtension::DestroyAllChild(control->gridInstance->object);
  int32 chosen = 0;
  for (auto row : rows) {
    if (AppGlobal::LockFun && (row->system_id() == kNest || row->system_id() == kBossRush)) continue;
    if (!tables->IsFunctionShow(static_cast<FunctionType>(row->function_id()))) continue;
    auto item = AddChild(control->gridInstance->object, control->templateInstance);
    // Count() is the coming place of this item, because it is pushed only afterwards. Skipped rows
    // leave no gaps, so index fits instanceList.
    item->Init(this, Count(), row);
    item->object->name = control->templateInstance->object->name + std::to_string(row->system_id());
    // The buttons of a row pass drags and presses on to the list, so that it can also be dragged
    // by its rows.
    for (auto& drag : {item->btnInstance, item->btnLock}) {
      drag->DragPanel = On<&InstanceEntranceScreen::OnDragInstacePanel>(this);
      drag->PressPanel = On<&InstanceEntranceScreen::OnPressInstacePanel>(this);
    }
    // cur_page holds an id, not a place. If its row was skipped, chosen stays 0.
    if (row->system_id() == cur_page) chosen = Count();
    instanceList.push_back(item);
  }
  control->gridInstance->Reposition();
  // Jumps to the chosen row before it is selected. SelectInstance then finds it in view and needs
  // no slow scroll.
  ResetDragArea(chosen);
  if (!instanceList.empty()) SelectInstance(instanceList[static_cast<size_t>(chosen)]);
  return true;
}

void InstanceEntranceScreen::FitBackground() {
  constexpr float kAspect = 1.33333f;
  auto background = control->bgTexture;
  Show(control->BG, true);
  auto full = control->fitFullScreenWidget;
  if (!full) return;
  background->SetAnchor(full->object);
  background->aspectRatio = kAspect;
  background->object->GetOrAdd<BoxCollider>()->size = {static_cast<float>(full->Width()),
                                                       static_cast<float>(full->Height()), 0};
}

// ---- The list scrolls and keeps the chosen mode in view

float InstanceEntranceScreen::RowHeight() const { return control->gridInstance->cellHeight; }
// The last row ends where the panel does: a part of one above tells that the list goes on there.
float InstanceEntranceScreen::LastScroll() const {
  // Ten rows of 100 in a panel 350 high can scroll by 650; three rows would give -50, which
  // becomes 0.
  return std::max(RowHeight() * static_cast<float>(Count()) - control->instacePanel->clipRegion.w, 0.0f);
}
float InstanceEntranceScreen::ScrollY() const { return control->instacePanel->object->localPosition.y; }
void InstanceEntranceScreen::SetScrollY(float y) {
  // The offset and the position change by opposite amounts, so the window stays still while the
  // rows move. A larger y shows later rows. Setting only one of them would shift the window
  // itself.
  control->instacePanel->clipOffset = {0, -y};
  control->instacePanel->object->localPosition = {0, y, 0};
}

void InstanceEntranceScreen::ResetDragArea(int32 index) {
  const bool isInList = index >= 0 && index < Count();
  // With rows of 100 and a last scroll of 650, place 3 scrolls to 300, but place 8 stops at 650.
  SetScrollY(isInList ? std::min(RowHeight() * static_cast<float>(index), LastScroll()) : 0);
}

bool InstanceEntranceScreen::IsAbove(float y) const {
  constexpr float kMargin = 12;
  const int32 chosen = select_item->index;
  // With rows of 100, place 3 counts as gone above once y passes 312. The last two rows never do,
  // so a next row exists whenever this is true.
  return chosen < Count() - 2 && y > RowHeight() * static_cast<float>(chosen) + kMargin;
}
bool InstanceEntranceScreen::IsBelow(float y) const {
  constexpr float kMargin = 24;
  const int32 chosen = select_item->index;
  // With rows of 100, place 5 counts as gone below once y is under 276, as the third row in view
  // would need 300. The first two rows never do. The cap at LastScroll matters at the end of the
  // list: with a last scroll of 650, place 9 would otherwise need 700 and seem out of view for
  // good.
  return chosen > 1 && y < std::min(RowHeight() * static_cast<float>(chosen - 2), LastScroll()) - kMargin;
}

void InstanceEntranceScreen::SelectInstance(Handle<InstanceEntranceItem> item) {
  if (!item || !item->data || (nowInstance && item->data->system_id() == nowInstance->system_id())) return;
  // Taken before select_item changes. Going from place 4 to 2 gives previous 4 and direction -1,
  // which the page turn needs for the page underneath.
  const int32 previous = select_item ? select_item->index : 0, direction = item->index < previous ? -1 : 1;
  if (select_item) select_item->SelectInstanceMove(false);
  // The handle is emptied as well as stopped, because OnDragInstacePanel ignores drags as long as
  // it is set.
  control->StopRoutine(std::exchange(moveInstacePanel, nullptr));
  // A locked mode ends here: select_item, nowInstance and the pages stay as they were.
  if (item->isLocked) return;
  select_item = item;
  nowInstance = item->data;
  for (auto& one : instanceList) Show(one->spSelect, one == item);
  BringIntoView();
  // A turn still running is stopped first; otherwise its closing LayPages would cut the new turn
  // short.
  control->StopRoutine(std::exchange(instanceDetailCoro, nullptr));
  instanceDetailCoro = control->StartRoutine(UpdateInstanceDetailCoro(direction, previous));
}

// Scrolls just far enough and leaves the slide to the end of the scroll, or slides the row out at
// once if it is in view. A row gone above becomes the first in view, one gone below the third:
// with rows of 100, place 5 scrolls up to 300.
void InstanceEntranceScreen::BringIntoView() {
  const float y = ScrollY();
  const int32 chosen = select_item->index;
  if (IsAbove(y))
    moveInstacePanel = control->StartRoutine(MoveInstacePanel(RowHeight() * static_cast<float>(chosen)));
  else if (IsBelow(y))
    moveInstacePanel = control->StartRoutine(MoveInstacePanel(RowHeight() * static_cast<float>(chosen - 2)));
  else
    select_item->SelectInstanceMove(true);
}

// Moves two rows a second, so three rows take 1.5 s. MoveTowards ends exactly on the target, which
// lets the loop compare floats with !=.
Routine InstanceEntranceScreen::MoveInstacePanel(float target) {
  const float rowsASecond = 2 * RowHeight();
  target = std::min(target, LastScroll());
  while (ScrollY() != target) {
    SetScrollY(Maths::MoveTowards(ScrollY(), target, rowsASecond * Time::deltaTime));
    AWAIT(NextFrame());
  }
  // From here on the list can be dragged again.
  moveInstacePanel = nullptr;
  select_item->SelectInstanceMove(true);
}

void InstanceEntranceScreen::SlideOut() {
  if (select_item->object->localPosition.x > InstanceEntranceItem::kOut) select_item->SelectInstanceMove(true);
}

// Scrolls by 0.8 of the drag, 40 for 50, and not while the list moves by itself. When the chosen
// row leaves the view, the choice passes to its neighbour, so dragging through the list turns the
// pages too. IsAbove and IsBelow guarantee that this neighbour exists.
void InstanceEntranceScreen::OnDragInstacePanel(Vector2 delta) {
  if (Count() <= kRowsInView || delta.y == 0 || moveInstacePanel) return;
  constexpr float kShare = 0.8f;
  const float y = Maths::Clamp(ScrollY() + kShare * delta.y, 0, LastScroll());
  SetScrollY(y);
  if (!select_item) return;
  const auto chosen = static_cast<size_t>(select_item->index);
  if (IsAbove(y))
    SelectInstance(instanceList[chosen + 1]);
  else if (IsBelow(y))
    SelectInstance(instanceList[chosen - 1]);
  else
    SlideOut();
}

// Runs once a frame until its routine is stopped. A notch of 0.1 becomes a drag of 100 and so a
// scroll of 80; a positive value moves towards the top. The stick is held rather than notched, so
// it is multiplied by the frame time to keep its speed the same at any frame rate.
Routine InstanceEntranceScreen::FollowWheel() {
  constexpr float kPixels = 1000;  // for a unit of the wheel: a notch is a tenth
  constexpr float kStick = 0.6f;   // such units a second
  for (;;) {
    const float notches =
        Input::GetAxis("Mouse ScrollWheel") + Input::GetAxis("GamePad_Axis_Y") * kStick * Time::unscaledDeltaTime;
    const auto below = notches != 0 ? EventCamera::Pick(Input::MousePosition()) : nullptr;
    if (!below || below->IsChildOf(mPanelRoot)) OnDragInstacePanel({0, -kPixels * notches});  // not on a window above
    AWAIT(NextFrame());
  }
}

void InstanceEntranceScreen::OnPressInstacePanel(bool pressed) {
  if (!pressed && select_item && !IsAbove(ScrollY()) && !IsBelow(ScrollY())) SlideOut();
}

// ---- Into a mode

void InstanceEntranceScreen::OnClickBtnStart() {
  Click();
  if (!nowInstance) return;
  // Static, so the next book opens on this mode; OnClickBtnClose sets it back to 1.
  cur_page = nowInstance->system_id();
  Start(*nowInstance);
}

// Picks the first level of the type before it opens the screen. False means that there are no
// levels and nothing was opened.
bool InstanceEntranceScreen::OpenDailyLevels(int32 type) {
  const auto levels = DataManager::Instance()->GetDailyInstancesByType(type);
  if (levels.empty()) return false;
  Store()->ShowCurInstance = levels[0]->id();
  GameUIRoots::Open<DailyLevelScreen>();
  return true;
}

// Known ids come first, and the type of the row decides for the rest. isOpen turns false only when
// a mode has no levels, and only then is the player refused.
void InstanceEntranceScreen::Start(const Data::SystemGuide& row) {
  bool isOpen = true;
  switch (row.system_id()) {
    case kBossRush: return TTOBManager::Instance()->TheTrialOfBraveEnter();
    case kLust: isOpen = OpenDailyLevels(Proto::CS::IT_LandOfLust); break;
    case kTreasure: isOpen = OpenDailyLevels(Proto::CS::IT_TreasureOfSecrtArea); break;
    case kSouls: isOpen = OpenDailyLevels(Proto::CS::IT_SoulOfSecrtArea); break;
    case kNest: {
      const auto levels = DataManager::Instance()->GetInstancesByType(Proto::CS::IT_MultiplayerNest);
      isOpen = !levels.empty();
      if (!isOpen) break;
      Store()->ShowCurInstance = levels[0]->id();
      GameUIRoots::OpenUI("$MultiplayerNest/MultiplayerNestScreen.prefab");
      break;
    }
    default:
      if (row.type() == kOpenScreen) {
        GameUIRoots::OpenUI(row.target());
      } else if (row.type() == kClose || row.type() == kToTree) {
        ComeBackTo<InstanceEntranceScreen>();
        if (row.type() == kToTree) QuestTrackScreen::GoToLevels();
        OnClose();
        TittleBar::ClearTittleBar();
      }
  }
  if (isOpen) return;
  Refuse("UIBookScreen_NotOpen");
}

// ---- Hidden while a mode's own screen is open. Joystick and scene camera are held back exactly while it is seen.

void InstanceEntranceScreen::ScreenShow(bool show) {
  // A call that changes nothing stops here, which keeps the switches of joystick and camera in
  // pairs.
  if (!control || control->object->ActiveSelf() == show) return;
  EnableJoystick(!show);
  GameUIRoots::SetScreenUseMCamera(!show);
  if (!show) TittleBar::ShowTittle(false);
  control->object->SetActive(show);
  if (!show) return;
  LayPages();  // hiding has ended their turn, and what follows
  BringIntoView();
  control->StartRoutine(FollowWheel());
}

// Shows the hidden book again if there is one. Without one it opens a new book, unless there is
// another way back, in which case it does nothing.
void InstanceEntranceScreen::BackToBook() {
  if (auto book = GameUIRoots::Get<InstanceEntranceScreen>()) {
    book->TittleCloseShow();
    book->ScreenShow(true);
  } else if (!HasWayBack()) {
    GameUIRoots::Open<InstanceEntranceScreen>();
  }
}

void InstanceEntranceScreen::OnClickBtnClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  cur_page = 1;
  OnClose();
}

void InstanceEntranceScreen::OnClose() {
  if (IsClosed()) return;
  // ScreenShow(false) has already given the camera back, so it is taken again first to keep the
  // pairs even.
  if (control && !control->object->ActiveSelf()) GameUIRoots::SetScreenUseMCamera(false);  // the base gives it back
  ScreenBase::OnClose();
  if (!control) return;
  TittleBar::ShowTittle(false);
  control->StopAllRoutines();
}

SCREEN(InstanceEntranceScreen);
