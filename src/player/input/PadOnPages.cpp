// A gamepad where the mouse would have a pointer. Its buttons belong to what lies on top: A presses what the player has
// chosen there, or else the golden button, B leads back. The cross and the right stick choose, the left one moves
// lists and sliders.
#include "app/AppGlobal.h"
#include "battle/flow/Pauses.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/platform/WindowWishes.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Hands.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"

namespace {

constexpr int32 kA = Keys::Gamepad, kB = kA + 1, kBack = kA + 6, kStart = kA + 7;

Vector2 Stick(const char* x, const char* y) { return {Input::GetAxis(x), Input::GetAxis(y)}; }
Vector2 LeftStick() { return Stick("GamePad_Axis_X", "GamePad_Axis_Y"); }
Vector2 RightStick() { return Stick("GamePad_Right_Axis_X", "GamePad_Right_Axis_Y"); }

// One row of it stays in the middle.
bool IsPicker(const ScrollView& list) {
  const auto middle = list.object->GetBelow<CenterOnChild>();
  return middle && middle->Enabled();
}

void Move(ScrollView& list, Vector3 way) {
  list.MoveRelative(way);
  list.GetPanel()->onClipMove(list.GetPanel());  // a WrapList brings its rows
  list.RestrictWithinBounds();
  list.UpdateScrollBars();
  list.onMomentumMove();
}

// The cross leaves a list only at its end, and as it was if nothing but empty cells lay there.
std::optional<Vector2> NextPlace(Handle<SceneObject> from, Vector2 way, bool begins) {
  constexpr float kNotches = 0.2f;  // of a mouse's wheel: no more than a row
  constexpr int32 kMost = 5;        // for the tallest rows
  auto next = ScreenKeys::Next(from, way, begins);
  auto list = from ? from->GetAbove<ScrollView>() : nullptr;
  const bool scrolls = list && !IsPicker(*list);  // pages turn by their arrows
  const float along = !scrolls ? 0 : list->CanMoveVertically() ? way.y : -way.x;
  auto leaves = [&] {
    auto widget = next ? ScreenKeys::PressableAt(*next) : nullptr;
    return !widget || !widget->IsChildOf(list->object);
  };
  std::vector<Vector3> moves;
  while (std::ssize(moves) < kMost && along != 0 && leaves()) {
    const Vector3 before = list->object->localPosition;
    list->Scroll(along * kNotches);
    if (list->object->localPosition == before) break;
    moves.push_back(list->object->localPosition - before);
    next = ScreenKeys::Next(from, way);
  }
  if (!moves.empty() && next && leaves()) {
    for (; !moves.empty(); moves.pop_back()) Move(*list, moves.back() * -1);
    next = ScreenKeys::Next(from, way);
  }
  if (next || !scrolls) return next;
  // Who goes on beside it means what lies behind all its rows. At its end he stays, though it has moved.
  if (along == 0) return ScreenKeys::Beyond(*list);
  return Hands::Obstacle(from).empty() ? std::optional(Hands::AreaOf(*from->Get<Collider>()).Center()) : std::nullopt;
}

bool IsHeroSteered() { return InputManager::JoyStickEnable && AppGlobal::m_MainPlayer; }

Vector2 MiddleOf(const SceneObject& widget) { return Hands::AreaOf(*widget.Get<Collider>()).Center(); }
bool IsReachable(Handle<SceneObject> widget) { return Hands::Obstacle(widget).empty(); }

// What is chosen at the edge of a list comes in as a whole.
std::optional<Vector2> BringIn(std::optional<Vector2> place) {
  const auto widget = place ? ScreenKeys::PressableAt(*place) : nullptr;
  const auto list = widget ? widget->GetAbove<ScrollView>() : nullptr;
  if (!list || IsPicker(*list)) return place;
  const Rect view = list->GetPanel()->View();
  const Bounds body = widget->Get<Collider>()->WorldBounds();
  const Vector3 low = list->object->InverseTransformPoint(body.Min()),
                high = list->object->InverseTransformPoint(body.Max());
  // The start of one that is larger than the list
  Vector3 way;
  if (list->CanMoveVertically())
    way.y = high.y > view.y + view.height ? view.y + view.height - high.y : std::max(view.y - low.y, 0.0f);
  else
    way.x = low.x < view.x ? view.x - low.x : std::min(view.x + view.width - high.x, 0.0f);
  if (way == Vector3::zero) return place;
  Move(*list, way);
  return IsReachable(widget) ? MiddleOf(*widget) : place;
}

// The screen of a widget, by its path.
std::string_view PageOf(std::string_view path) {
  size_t end = 0;
  for (int32 i = 0; i < 3 && end != path.npos; i++) end = path.find('/', end + 1);
  return path.substr(0, end);
}

// Each is another, though it is asked in the same window.
bool IsOfQuestion(const SceneObject& widget) {
  auto questions = GameUIRoots::Get<PopDialogScreen>();
  return questions && widget.IsChildOf(questions->control->object);
}

}  // namespace

// In fights the button that shows the mouse in the city parries, and a smaller one is free.
int32 CustomInputManager::PadButtonOf(const CustomInputItem& item) const {
  const bool isMouse = item.Id == static_cast<int32>(InputEventId::ShowMouse);
  return isMouse && GameTriggerState != TriggerState::InCity ? kBack : item.CKeyGamePad;
}

// Who leads his hero turns the camera with the right stick, until he holds the button for the mouse.
bool CustomInputManager::IsPadPointing() const {
  auto item = GetCustomInputByEventId(InputEventId::ShowMouse);
  return !Input::cursorLocked && (!IsHeroSteered() || (item && GetKey(PadButtonOf(*item))));
}

// A panel may have its own meaning for a button, and shows it. What the hero does with it waits until he is steered.
bool CustomInputManager::IsButtonTaken(int32 button) const {
  static constexpr std::string_view kOfHero[] = {"btn_mainCity", "firstPanel_FightUICommonPanel"};
  if (isQTE && !IsBattlePaused()) return true;
  if (!IsHeroSteered() && Has(kOfHero, GetTopPushKey())) return false;
  return std::ranges::any_of(CustomInputs, [&](auto& item) {
    const auto id = static_cast<InputEventId>(item->Id);
    return id != InputEventId::Menu && item->CKeyGamePad == button && item->IsFor(GameTriggerState) && Hears(id);
  });
}

bool CustomInputManager::PressPadButtons() {
  if (Input::cursorLocked || !GameUIRoots::Instance) return false;
  if (Input::GetKeyDown(kA)) {
    constexpr double kUnseen = 0.25;  // s: a double press isn't meant for what the first one has opened
    pad_.roams = false;
    if (Aim()) {
      pad_.pressed = Time::unscaledTime;
      // A click in the middle of a slider would mean half.
      pad_.presses = !pad_.aim->Get<Slider>() && !ScreenKeys::TapsOn(pad_.aim);
      return true;
    }
    if (Time::unscaledTime < pad_.pressed + kUnseen) return true;
    if (!IsButtonTaken(kA) || ScreenKeys::IsLed()) {
      if (ScreenKeys::Press(Keys::Return) || ScreenKeys::Press(Keys::Space)) return true;
      if (!IsHeroSteered()) {
        if (ScreenKeys::PressOnly()) return true;
        // He begins to choose. Where there is nothing to choose, the page is only to be read, and closes.
        const auto first = ScreenKeys::First();
        first ? MovePointer(first) : static_cast<void>(ScreenKeys::Press(Keys::Escape));
        return true;
      }
    }
  }
  for (int32 button : {kB, kBack, kStart}) {
    if (!Input::GetKeyDown(button) || IsButtonTaken(button)) continue;
    if (ScreenKeys::Press(Keys::Escape)) return true;
    if (auto back = presses_.Peek().Or(InputEventId::Menu)) return Guard("a button that leads back", back), true;
    if (!IsHeroSteered() && (ScreenKeys::Press(Keys::Space) || ScreenKeys::GoHome())) return true;
  }
  return false;
}

// What the player has chosen, as long as the pointer lies on it and nothing above.
Handle<SceneObject> CustomInputManager::Aim() const {
  return pad_.aim && pad_.aim == EventCamera::HoveredObject() ? pad_.aim : nullptr;
}

// A pointer that nobody has led there would seem to be what A presses.
bool CustomInputManager::IsPointerSeen() const { return !IsGamePadInput() || pad_.roams || Aim(); }

// A window that has a pointer of its own takes it along.
void CustomInputManager::MovePointer(std::optional<Vector2> to) {
  if (!to) return;
  const auto width = static_cast<float>(Display::width), height = static_cast<float>(Display::height);
  to = {std::clamp(to->x, 0.0f, width - 1), std::clamp(to->y, 1.0f, height)};
  Input::SetMousePosition(*to);
  WindowWishes::Get().pointer = pad_.ledTo = *to;
  pad_.ledIn = Time::frameCount;
  Choose(ScreenKeys::PressableAt(*to));
  if (IsHeroSteered()) pad_.inCity = pad_.aim;
}

void CustomInputManager::Choose(Handle<SceneObject> widget) {
  pad_.aim = widget;
  pad_.path = widget ? widget->Path() : "";
}

// Who takes up the mouse sees its pointer, and A presses what that lies on.
bool CustomInputManager::FollowMouse() {
  constexpr float kRounded = 4;   // pixels, by the window
  constexpr int32 kUnderWay = 2;  // frames
  const Vector2 place = Input::MousePosition();
  if (Input::cursorLocked || !IsGamePadInput()) pad_.ledTo = place;
  if (Vector2::Distance(place, pad_.ledTo) <= kRounded) return false;
  if (Time::frameCount <= pad_.ledIn + kUnderWay) return true;
  pad_.roams = true;
  pad_.ledTo = place;
  Choose(ScreenKeys::PressableAt(place));
  if (IsHeroSteered()) pad_.inCity = pad_.aim;
  return true;
}

// Whoever closes a window stands where he was before it, and so does he whose list has been filled anew.
void CustomInputManager::GoOnBehind() {
  auto& behind = pad_.behind;
  if (IsHeroSteered()) {
    if (!pad_.aim) Choose(nullptr);  // that page is gone: one that opens later begins anew
    return behind.clear();
  }
  // Where a list turns to its next picture, he stands on that.
  if (const auto list = pad_.aim && !Aim() ? pad_.aim->GetAbove<ScrollView>() : nullptr; list && IsPicker(*list))
    if (const auto next = ScreenKeys::PressableAt(Input::MousePosition()); next && next->IsChildOf(list->object))
      Choose(next);
  if (!pad_.path.empty() && !Aim() && !IsReachable(pad_.aim)) {
    if (!pad_.aim || !IsOfQuestion(*pad_.aim)) behind.push_back({pad_.aim, pad_.path, pad_.ledTo});
    Choose(nullptr);
  }
  if (pad_.roams || Input::cursorLocked || !IsGamePadInput()) return;
  // What has moved with its page takes the pointer along.
  if (pad_.aim && !Aim() && !pad_.clicks && ScreenKeys::PressableAt(MiddleOf(*pad_.aim)) == pad_.aim)
    return MovePointer(MiddleOf(*pad_.aim));
  if (pad_.aim) return;
  for (size_t i = behind.size(); i-- > 0;) {
    const auto& last = behind[i];
    auto again = last.widget;
    if (!IsReachable(again)) {
      again = ScreenKeys::PressableAt(last.place);
      if (!again || again->Path() != last.path) continue;
    }
    behind.resize(i);
    return MovePointer(MiddleOf(*again));
  }
}

void CustomInputManager::PointByPad() {
  // A second: heights of the display, turns of a mouse's wheel, lengths of a slider
  constexpr float kSpeed = 0.9f, kNotches = 1.5f, kSlide = 0.5f;
  constexpr double kHeld = 0.4, kBetweenSteps = 1 / 6.0;  // s
  const float seconds = std::min(Time::unscaledDeltaTime, 0.1f);
  const bool canPoint = !Input::cursorLocked && GameUIRoots::Instance;
  const Vector2 cross{Input::GetAxis("AxisDirectionRight") - Input::GetAxis("AxisDirectionLeft"),
                      Input::GetAxis("AxisDirectionUp") - Input::GetAxis("AxisDirectionDown")};
  const bool isNewWay = cross != std::exchange(pad_.cross, cross);
  const bool steps = cross != Vector2() && (isNewWay || Time::unscaledTime >= pad_.nextStep);
  if (steps) pad_.nextStep = Time::unscaledTime + (isNewWay ? kHeld : kBetweenSteps);
  const bool canLead = IsPadPointing();
  pad_.stillTurns = RightStick() != Vector2() && (pad_.stillTurns || !canLead);
  const Vector2 place = Input::MousePosition(), way = canLead && !pad_.stillTurns ? RightStick() : Vector2();
  const bool roamed = pad_.roams;
  if (canPoint && (steps || way != Vector2())) pad_.roams = !steps;
  if (!FollowMouse()) GoOnBehind();
  if (canPoint && steps) {  // what has been chosen may have moved since, with its list
    const auto last = pad_.aim || !IsHeroSteered() ? pad_.aim : pad_.inCity;
    const auto there = EventCamera::HoveredObject();
    const bool isHere = there && !pad_.behind.empty() && PageOf(there->Path()) == PageOf(pad_.behind.back().path);
    const bool begins = !roamed && !isHere && !IsHeroSteered();
    MovePointer(BringIn(NextPlace(Hands::Obstacle(last).empty() ? last : nullptr, cross.Normalized(), begins)));
  } else if (canPoint && way != Vector2()) {
    MovePointer(place + way * kSpeed * static_cast<float>(Display::height) * seconds);
  }

  // Who walks on has chosen nothing, and what comes back later is another question.
  const Vector2 left = LeftStick();
  if (left != Vector2() && IsHeroSteered()) Choose(pad_.inCity = nullptr);
  if (pad_.aim && !pad_.aim->ActiveInHierarchy()) Choose(nullptr);
  const bool movesPage = canPoint && left != Vector2() && !IsHeroSteered();
  if (auto slider = movesPage && pad_.aim ? pad_.aim->Get<Slider>() : nullptr) {
    slider->SetValue(slider->Value() + left.x * kSlide * seconds);
  } else if (auto list = movesPage ? ScreenKeys::ListFor(place) : nullptr) {
    const float along = list->CanMoveVertically() ? left.y : -left.x;
    if (!IsPicker(*list)) {
      list->Scroll(along * kNotches * seconds);
    } else if (Time::unscaledTime >= pad_.nextRow) {
      list->Scroll(std::copysign(0.1f, along));
      pad_.nextRow = Time::unscaledTime + kBetweenSteps;
    }
    if (pad_.aim) Choose(ScreenKeys::PressableAt(place));
  }

  // The right trigger clicks wherever the pointer is seen. A blow that goes on clicks nothing.
  const bool pulls = Input::GetAxis("TriggerRight") > 0.5f, isNew = !std::exchange(pad_.pulls, pulls);
  pad_.presses = pad_.presses && Input::GetKey(kA);
  const bool clicks = canPoint && (pad_.presses || (pulls && ((isNew && IsPointerSeen()) || pad_.clicks)));
  if (clicks != std::exchange(pad_.clicks, clicks)) Input::SetMouseButton(0, clicks);

  constexpr float kFar = 0.7f;
  const Vector2 far = left.Length() > kFar ? left : RightStick().Length() > kFar ? RightStick() : Vector2();
  const bool wasFar = std::exchange(pad_.isFar, far != Vector2());
  padFlick = wasFar ? Vector2() : far;
}
