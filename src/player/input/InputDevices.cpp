// What keyboard, mouse and gamepad do: they run the actions of the topmost layer, move the hero and turn his camera.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "content/ResourceManager.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Tween.h"
#include "engine/ui/controls/InputField.h"
#include "player/LedHero.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "story/CameraDragCtrl.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"

static constexpr float kStill = 0.001f;
static constexpr int32 kRightTrigger = 341;  // clicks where there is a pointer
static constexpr int32 kCross = 344;         // its first key, of six: it chooses there
static constexpr int32 kStart = 337;         // opens the menu

static bool IsInCity() {
  return AppGlobal::nLevelID == AppGlobal::GuildCampId || GameAppStateManager::IsIn(GameAppState::MainCity);
}

bool CustomInputManager::IsTyping() {
  auto selected = EventCamera::SelectedObject();
  return selected && selected->ActiveInHierarchy() && selected->Get<InputField>();
}

static bool IsForHero() {
  const auto input = CustomInputManager::Instance();
  return input->isHideMouse && (InputManager::JoyStickEnable || input->showMainCityRoulette || IsHeroLed());
}

// While the mouse can click, these keys are first of all for what lies on top.
static bool PressScreenKeys() {
  if (Input::cursorLocked) return false;
  for (int32 key : {Keys::Escape, Keys::Return, Keys::Space, Keys::Tab})
    if (Input::GetKeyDown(key) && !(key == Keys::Space && CustomInputManager::IsTyping()) && ScreenKeys::Press(key))
      return true;
  // Whoever claims by Enter goes on by it, too.
  return Input::GetKeyDown(Keys::Return) && !CustomInputManager::IsTyping() && ScreenKeys::Press(Keys::Space);
}

// Who taps through a talk doesn't answer what has just come up there. Nor does he begin what lies behind it or a few
// windows of the city, like that talk once more: it takes a moment without a press.
bool CustomInputManager::TapsOn() {
  const auto submit = GetCustomInputByEventId(InputEventId::Submit);
  const bool isPressed = WentDown(submit->CKey) || WentDown(submit->CKey2) || WentDown(submit->CKeyGamePad);
  if (!isPressed || IsTyping() || !GameUIRoots::Instance) return false;
  if (ScreenKeys::IsUnread()) return true;
  if (!IsInCity() || ScreenKeys::IsLed()) return false;
  const bool isOnPage = !GameUIRoots::JoystickIsEnable();
  if (!isOnPage && !IsSoonAfter(tapped_)) return false;
  tapped_ = Time::unscaledTime;
  return !isOnPage;
}

void CustomInputManager::Update() {
  FindDevice();
  GameTriggerState = isQTE ? TriggerState::InQTE : IsInCity() ? TriggerState::InCity : TriggerState::InBattle;
  RunReleases();
  // He strikes no more: the last blow keeps only his clicks from what has come up.
  if (Input::GetKeyDown(kStart)) lastBlow_ = -1;
  if (Input::GetKeyDown(Keys::Return) && !IsForHero()) lastBlow_ = -1, Input::cursorLocked = false;
  const bool isForScreens = TapsOn() || PressScreenKeys() || PressPadButtons();
  if (!IsTyping()) {
    Steer();  // first: who presses a way and a roll at once rolls there
    if (!isForScreens) RunActions(), MoveFocus();
  }
  PointByPad();
  TurnCamera();
  ShowCursor();
  ClickEff();
}

// ---- Keys

bool CustomInputManager::GetKey(int32 code) const { return Enabled() && Input::GetKey(code); }

AxisKeyState CustomInputManager::GetAxisKeyState(AxisKeyBtn& axis) const {
  if (axis.frame == Time::frameCount) return axis.state;
  axis.frame = Time::frameCount;
  const float value = Input::GetAxis(axis.key);
  const bool isHeld = (axis.isStick ? std::abs(value) : value) > kStill;
  const bool wasHeld = axis.state == AxisKeyState::KeyDown || axis.state == AxisKeyState::KeyIng;
  if (isHeld) return axis.state = wasHeld ? AxisKeyState::KeyIng : AxisKeyState::KeyDown;
  return axis.state = wasHeld ? AxisKeyState::KeyUp : AxisKeyState::None;
}

AxisKeyState CustomInputManager::getJoyButtonState(int32 code) const {
  for (auto& axis : axes_)
    if (axis.code == code && !axis.isStick) return axis.state;
  return AxisKeyState::None;
}

bool CustomInputManager::GetKeyDown(int32 code) {
  bool isAxis = false;
  for (auto& axis : axes_) {
    if (axis.code != code) continue;
    isAxis = true;
    if (GetAxisKeyState(axis) == AxisKeyState::KeyDown) return true;
  }
  return !isAxis && Enabled() && Input::GetKeyDown(code);
}

bool CustomInputManager::GetKeyUp(int32 code) {
  for (auto& axis : axes_)
    if (axis.code == code && !axis.isStick) return GetAxisKeyState(axis) == AxisKeyState::KeyUp;
  return Enabled() && Input::GetKeyUp(code);
}

bool CustomInputManager::GetKeyBindState(const CustomInputItem& item) const {
  return GetKey(item.CKey) && item.IsFor(GameTriggerState);
}
bool CustomInputManager::GetKeyDownBindState(const CustomInputItem& item) const {
  return Enabled() && Input::GetKeyDown(item.CKey) && item.IsFor(GameTriggerState);
}

// A click may come from a gamepad, too, and leaves it in the player's hands.
void CustomInputManager::FindDevice() {
  Device now = device_;
  const bool isPadsClick = pad_.clicks && Input::GetMouseButtonDown(0);
  if (Input::AnyKeyDown() && !isPadsClick) now = Device::Keyboard;
  for (int32 button = 0; button < 20 && now == Device::Keyboard; button++)
    if (Input::GetKeyDown(Keys::Gamepad + button)) now = Device::GamePad;
  for (auto& axis : axes_)
    if (GetAxisKeyState(axis) == AxisKeyState::KeyDown) now = Device::GamePad;
  if (Input::TouchCount() > 0) now = Device::Touch;
  if (now == std::exchange(device_, now)) return;
  OnChange();
  if (now == Device::GamePad && !Input::cursorLocked && GameUIRoots::Instance && !std::exchange(pad_.isTold, true))
    Tip("uiPadPointer");
}

// A visible cursor clicks on widgets; hidden, the mouse's buttons are keys like others.
static bool IsForWidgets(int32 key) {
  return key >= Keys::MouseLeft && key <= Keys::MouseLeft + 2 && !Input::cursorLocked;
}
bool CustomInputManager::WentDown(int32 key) {
  const bool chooses = GameTriggerState == TriggerState::InBattle && key >= kCross && key < kCross + 6;
  const bool isForPointer = !Input::cursorLocked && (key == kRightTrigger || chooses);
  return key && !IsForWidgets(key) && !isForPointer && GetKeyDown(key);
}
bool CustomInputManager::WentUp(int32 key) { return key && GetKeyUp(key); }

// All are found before the first runs: it may change the layers, and one key can stand for several events.
void CustomInputManager::RunActions() {
  std::vector<Action<>> due;
  for (auto& item : CustomInputs) {
    if (!item->IsFor(GameTriggerState)) continue;
    if (!WentDown(item->CKey) && !WentDown(item->CKey2) && !WentDown(item->CKeyGamePad)) continue;
    const auto id = static_cast<InputEventId>(item->Id);
    if (auto action = presses_.Peek().Or(id)) due.push_back(std::move(action));
    if (auto release = releases_.Peek().Or(id)) held_[id] = std::move(release);
  }
  for (auto& action : due) Guard("an action of a key", [&] { action(); });
}

// Who has heard of the press hears of the release, whatever lies above him by then.
void CustomInputManager::RunReleases() {
  for (auto& [id, release] : Map(held_)) {
    auto item = GetCustomInputByEventId(id);
    if (!WentUp(item->CKey) && !WentUp(item->CKey2) && !WentUp(item->CKeyGamePad)) continue;
    held_.erase(id);
    Guard("a key's release", [&] { release(); });
  }
}

// The gamepad's cross goes from widget to widget.
void CustomInputManager::MoveFocus() {
  if (!focus_.Peek()) return;
  static constexpr std::pair<int32, DirectionId> kWays[] = {
      {346, DirectionId::Up}, {347, DirectionId::Down}, {348, DirectionId::Left}, {349, DirectionId::Right}};
  for (auto [key, direction] : kWays)
    if (GetKeyDown(key)) ChooseCBtn(direction);
  auto submit = GetCustomInputByEventId(InputEventId::Submit);
  if (submit && (WentDown(submit->CKey2) || WentDown(submit->CKeyGamePad))) SubmitCBtn();
}

// ---- The hero and his camera

void CustomInputManager::Steer() {
  auto input = InputManager::Instance();
  if (!InputManager::JoyStickEnable || InputManager::InputType == eInputType::Keyboard) {
    isMoving_ = false;
    return;
  }
  auto way = [this](InputEventId less, InputEventId more) {
    auto isHeld = [this](InputEventId id) {
      auto item = GetCustomInputByEventId(id);
      return item && GetKeyBindState(*item);
    };
    return static_cast<float>(isHeld(more)) - static_cast<float>(isHeld(less));
  };
  JoystickMove move{{way(InputEventId::Left, InputEventId::Right), way(InputEventId::Down, InputEventId::Up)}};
  if (move.joystickAxis == Vector2())
    move.joystickAxis = {Input::GetAxis("GamePad_Axis_X"), Input::GetAxis("GamePad_Axis_Y")};
  const bool isMoving = move.joystickAxis.Length() > kStill;
  if (isMoving)
    input->HandleOn_JoystickMove(move);
  else if (isMoving_)
    input->HandleOn_JoystickMoveEnd(move);
  isMoving_ = isMoving;
}

void CustomInputManager::TurnCamera() {
  constexpr float kStick = 36;  // of the mouse's units a second, in slow motion, too
  const Vector2 mouse{Input::GetAxis("Mouse X"), Input::GetAxis("Mouse Y")};
  const Vector2 stick{Input::GetAxis("GamePad_Right_Axis_X"), Input::GetAxis("GamePad_Right_Axis_Y")};
  const Vector2 way = (Input::cursorLocked ? mouse : Vector2()) +
                      (IsPadPointing() ? Vector2() : stick * kStick * Time::unscaledDeltaTime);
  const bool isTurning = InputManager::JoyStickEnable && !showMainCityRoulette && way.Length() > kStill;
  auto camera = CameraDragCtrl::Instance();
  if (isTurning != isTurning_) isTurning ? camera->OnPanelDragStart() : camera->OnPanelDragEnd();
  if (isTurning && camera->CanDrag()) camera->OnPanelDrag(way * currentMouseSpeed);
  isTurning_ = isTurning;
}

// ---- The cursor

void CustomInputManager::CheckMouse() {
  static constexpr std::string_view kWithout[] = {"hidePanel_MainCityScreen", "firstPanel_FightUICommonPanel",
                                                  "Movie_RootPanel", "Timeline_RootPanel", "uiroot_startMoviePlane"};
  if (isQTE) return;
  const bool canHide = !IsInCity() || forceShowMainCityMouseList.empty() || showMainCityRoulette;
  const bool isBare = presses_.Count() == 1 && IsHeroLed();  // its pages have closed, and he shows his joy
  const bool wantsNone = showMainCityRoulette || Has(kWithout, GetTopPushKey()) ||
                         (isBare && BattleSceneManager::Instance()->Stage() == LevelStage::Decided);
  isHideMouse = canHide && wantsNone;
}

// In a fight the mouse is the hero's, until the player holds this key.
bool CustomInputManager::WantsToClick() const {
  auto item = GetCustomInputByEventId(InputEventId::ShowMouse);
  return item && !IsInCity() && (GetKey(item->CKey) || GetKey(PadButtonOf(*item)));
}

// Whether the player still fights. He may go on until the result shows, be it after a short rest, and then until he
// pauses: who rolls or runs between his blows doesn't. What is held for long, like a worn stick, is no fight, and who
// taps on for long means what he sees.
bool CustomInputManager::StrikesOn(bool isForHero) {
  constexpr double kPause = 0.6, kHeld = 3, kMost = 8;  // s; the last one spans a victory's banner
  const double now = Time::unscaledTime;
  const bool clicks = Input::GetMouseButtonDown(0) || Input::GetMouseButtonDown(1) || GetKeyDown(Keys::Gamepad) ||
                      GetKeyDown(kRightTrigger);
  if (clicks || Input::AnyKeyDown()) lastPress_ = now;
  const bool isResultDue =
      isHideMouse && BattleSceneManager::Exists() && BattleSceneManager::Instance()->WaitsForResult();
  if (isForHero || isResultDue) lastFight_ = now;
  if (!isForHero) {
    if (!Input::cursorLocked) return false;
    const bool isJustOver =
        BattleSceneManager::Instance()->IsOver() && now < std::min(lastBlow_ + kPause, lastFight_ + kMost);
    if (!isResultDue && !isJustOver) return false;
  }
  if (clicks) return true;
  if (now > lastPress_ + kHeld) return false;
  if (isForHero || isResultDue) return isResultDue;
  const Vector2 stick{Input::GetAxis("GamePad_Axis_X"), Input::GetAxis("GamePad_Axis_Y")};
  return stick.Length() > kStill || std::ranges::any_of(CustomInputs, [&](auto& item) {
           return item->TrType == TriggerType::Battle && (GetKey(item->CKey) || GetKey(item->CKeyGamePad));
         });
}

// Whatever takes the hero out of the player's hands wants to be clicked, but not by the blows that he still strikes.
void CustomInputManager::ShowCursor() {
  constexpr double kLastBlow = 1;  // s
  const bool isForHero = IsForHero(), wantsToClick = WantsToClick();
  if (StrikesOn(isForHero) && !wantsToClick && !IsInCity()) lastBlow_ = Time::unscaledTime;
  Input::cursorLocked = !isQTE && !wantsToClick && (isForHero || Time::unscaledTime < lastBlow_ + kLastBlow);
  Input::cursorVisible = !Input::cursorLocked && IsPointerSeen();
  if (pointsTo_ && Hands::Obstacle(pointsTo_).empty())
    MovePointer(Hands::AreaOf(*std::exchange(pointsTo_, nullptr)->Get<Collider>()).Center());
}

void CustomInputManager::AddIntoForceShowMainCityMouseList(const std::string& reason) {
  auto& reasons = Instance()->forceShowMainCityMouseList;
  if (!Has(reasons, reason)) reasons.push_back(reason);
  Instance()->CheckMouse();
}
void CustomInputManager::RemoveForceShowMainCityMouseList(const std::string& reason) {
  if (!Instance()) return;
  std::erase(Instance()->forceShowMainCityMouseList, reason);
  Instance()->CheckMouse();
}

// ---- A ring where the player clicks

void CustomInputManager::ClickEff() {
  auto screens = GameUIRoots::Instance;
  if (!Input::GetMouseButtonDown(0) || Input::cursorLocked || !screens) return;
  if (!effectGo)
    return ResourceManager::Instance()->LoadResource(
        "arts/effect/$2d_prefeb/$Common/UI_Select_wave_eff_2.prefab",
        ResLoadDelegate(this,
                        [this](Shared<ResLoadParams>, Handle<Object> loaded) { effectGo = loaded.As<SceneObject>(); }));
  std::erase(effectGoPool, Handle<SceneObject>());  // gone with the screens before
  auto ring = effectGoPool.empty() ? effectGo->Copy(screens->object) : effectGoPool.front();
  if (!effectGoPool.empty()) effectGoPool.erase(effectGoPool.begin());
  const Vector2 mouse = Input::MousePosition();
  ring->SetPosition(screens->uiCamera->Get<Camera>()->ScreenToWorldPoint({mouse.x, mouse.y, 0}));
  ring->SetActive(true);
  for (auto& tween : ring->GetAllBelow<Tween>()) {
    tween->ResetToBeginning();
    tween->PlayForward();
  }
  StartRoutine(TakeBack(ring));
}

Routine CustomInputManager::TakeBack(Handle<SceneObject> ring) {
  AWAIT(RealSeconds(0.5f));
  if (!ring) co_return;
  ring->SetActive(false);
  effectGoPool.push_back(ring);
}
