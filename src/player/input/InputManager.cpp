/*
 * Turns the stick, the keyboard and the left mouse button into events for the rest of the game.
 * The stick is loaded on request and kept in AppGlobal, one at a time. Its moves, and those
 * KeyBoardHandle makes from keys, pass through the same two handlers to OnMove and OnMoveEnd,
 * which SetMainRole ties to the hero's MoveControl. Update raises the pointer's gestures, measured
 * from the last press or, during a drag, from the place LateUpdate stored.
 */
#include "player/input/InputManager.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "content/ResourceManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/scene/Time.h"
#include "player/ActorCtrl.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/input/CustomInputManager.h"
#include "player/moves/MoveControl.h"

void InputManager::Awake() {
  AwakeDontDestroyOnLoad();
  Input::cursorLocked = false;
}

void InputManager::OnDestroy() {
  Joystick::OnMove().Remove(On<&InputManager::HandleOn_JoystickMove>(this));
  Joystick::OnMoveEnd().Remove(On<&InputManager::HandleOn_JoystickMoveEnd>(this));
}

// ---- The joystick

void InputManager::LoadInputResource() { Load("arts/Prefab_Preload/$joystickTouch/joystickTouch.prefab"); }
void InputManager::LoadInputResourceNew() { Load("arts/Prefab_Preload/$joystickTouch/joystickTouchNew.prefab"); }

void InputManager::Load(const char* path) {
  if (!AppGlobal::m_CurJoystickCtrl)
    ResourceManager::Instance()->LoadResourceFromPreload(path, On<&InputManager::OnJoystickLoaded>(this));
}

void InputManager::OnJoystickLoaded(Shared<ResLoadParams>, Handle<Object> loaded) {
  auto prefab = loaded.As<SceneObject>();
  // Load tests for a stick only when it asks, so two requests may be under way; the later arrival
  // is dropped.
  if (!prefab || AppGlobal::m_CurJoystickCtrl) return;
  AppGlobal::m_CurJoystickCtrl = prefab->Copy();
  joystick = AppGlobal::m_CurJoystickCtrl->GetBelow<Joystick>(true);
  OnDestroy();  // one relay, however many sticks there have been
  Joystick::OnMove().Add(On<&InputManager::HandleOn_JoystickMove>(this));
  Joystick::OnMoveEnd().Add(On<&InputManager::HandleOn_JoystickMoveEnd>(this));
  InputType = eInputType::JoyStick;
  // SetJoyStickEnable may have been called before there was a stick; its wish was kept and takes
  // effect now.
  AppGlobal::m_CurJoystickCtrl->SetActive(JoyStickEnable);
}

// False means refused during a story, or no stick yet; in the second case the wish is stored all
// the same.
bool InputManager::SetJoyStickEnable(bool enable) {
  if (enable && PlayerAIeditor::isInMovieStory) return false;
  JoyStickEnable = enable;
  if (!AppGlobal::m_CurJoystickCtrl) return false;
  AppGlobal::m_CurJoystickCtrl->SetActive(enable);
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero) return true;
  if (hero->playerAI) hero->playerAI->IsJoystickEnable = enable;
  if (enable) return true;
  if (IsSetMoveStop && hero->m_ActorCtrl && hero->m_ActorCtrl->_moveCtrl) hero->m_ActorCtrl->_moveCtrl->SetMoveStop();
  ResetJoyStickState();
  return true;
}

void InputManager::ResetJoyStickState() {
  if (auto stick = Instance()->joystick) stick->Reset();
}
void InputManager::SetJoystickUIMode(bool on) {
  if (auto stick = Instance()->joystick) stick->isUIMode = on;
}

void InputManager::HandleOn_JoystickMove(const JoystickMove& move) {
  if (OnMove.IsEmpty()) return;
  SetStickAlpha(1);
  OnMove(move);
}
void InputManager::HandleOn_JoystickMoveEnd(const JoystickMove& move) {
  if (OnMoveEnd.IsEmpty()) return;
  SetStickAlpha(0.3f);
  OnMoveEnd(move);
}
void InputManager::SetStickAlpha(float alpha) {
  if (joystick) joystick->areaColor.a = joystick->touchColor.a = alpha;
}

// Clear drops every listener, not just the old hero's. The new player must already have his
// m_ActorCtrl and _moveCtrl.
void InputManager::SetMainRole(Handle<EntityPlayerMain> player) {
  if (AppGlobal::m_MainPlayer) {
    OnMove.Clear();
    OnMoveEnd.Clear();
  }
  AppGlobal::m_MainPlayer = player;
  auto mover = player->m_ActorCtrl->_moveCtrl;
  OnMove.Add(On<&MoveControl::HandleOn_JoystickMove>(mover.Get()));
  OnMoveEnd.Add(On<&MoveControl::HandleOn_JoystickMoveEnd>(mover.Get()));
}

// Hangs on the stick's own event, so moves made by keys, which enter at HandleOn_JoystickMove,
// don't count.
void InputManager::AddFightGuideMoveCheck() { Joystick::OnMove().Add(On<&InputManager::OnGuideMove>(this)); }
void InputManager::RemoveFightGuideMoveCheck() { Joystick::OnMove().Remove(On<&InputManager::OnGuideMove>(this)); }
void InputManager::OnGuideMove(const JoystickMove&) {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_FightGuideMoved, 0);
}

// ---- The pointer

Vector2 InputManager::mousePosition() {
  if (Enabled()) return Input::MousePosition();
  // Also moves the origin of clicks and drags to (0, 0).
  return mClickPosition = {};
}

void InputManager::Update() {
  UpdateGestures();
  if (GetKeyDown(Keys::PageUp))
    InputType = InputType == eInputType::Keyboard ? eInputType::JoyStick : eInputType::Keyboard;
  if (InputType == eInputType::Keyboard && JoyStickEnable && !CustomInputManager::IsTyping()) KeyBoardHandle();
}

void InputManager::UpdateGestures() {
  Vector2 direction;
  // A press sets the place and time that IsDrag measures from, so it is handled before holding and
  // release.
  if (Input::GetMouseButtonDown(0)) {
    mIsDraging = false;
    (CountClick() ? doubleClick : mouseDown)();
  }
  if (Input::GetMouseButton(0)) {
    if (mIsDraging)
      mouseDrag(Input::MousePosition() - mPreMousePosition);
    else if (IsDrag(direction))
      mIsDraging = true, mouseDragStart();
    mouseHover();
  }
  if (Input::GetMouseButtonUp(0)) {
    mIsDraging = false;
    // A slide has to end within 0.35 s of the press; a drag let go later ends with mouseUp.
    if (IsDrag(direction))
      mouseSlide(direction);
    else
      mouseUp();
  }
}

bool InputManager::CountClick() {
  const double now = Time::RealtimeSinceStartup();
  const Vector2 place = Input::MousePosition();
  const bool isDouble =
      now - mPreClickTime < DOUBLE_CLICK_GAP && Vector2::Distance(place, mClickPosition) < DOUBLE_CLICK_DISTANCE;
  // The 0 keeps a third press from counting again: at 10.0, 10.2 and 10.3 s on one spot, only the
  // second is double. It also makes IsDrag fail, so that press neither drags nor slides.
  mPreClickTime = isDouble ? 0 : now;
  mClickPosition = place;
  return isDouble;
}

bool InputManager::IsDrag(Vector2& direction) const {
  const Vector2 way = Input::MousePosition() - mClickPosition;
  direction = way.Normalized();
  return way.Length() > DRAG_DISTANCE && Time::RealtimeSinceStartup() - mPreClickTime < DOUBLE_CLICK_GAP;
}
