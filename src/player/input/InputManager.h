#pragma once
#include <vector>

#include "core/Singletons.h"
#include "engine/input/Input.h"
#include "engine/ui/controls/Joystick.h"

class EntityPlayerMain;
struct ResLoadParams;

enum class eInputType : int32 { JoyStick, Keyboard };

// Touches, keys and the joystick.
class InputManager final : public BehaviorSingleton<InputManager> {
 public:
  // ---- The joystick
  static inline bool JoyStickEnable = true;  // nobody holds it: Held<HoldJoystick>, which alone switches it
  static inline bool IsSetMoveStop = true;   // the hero stops when it is hidden
  void LoadInputResource();
  void LoadInputResourceNew();  // that of the world boss
  static bool SetJoyStickEnable(bool enable);
  static void ResetJoyStickState();
  static void SetJoystickUIMode(bool on);  // a finger on a widget can take hold of it
  Handle<Joystick> joystick;

  // ---- Moves of the hero, by stick or keys; OnMove in every frame
  static inline Event<const JoystickMove&> OnMove, OnMoveEnd;
  void HandleOn_JoystickMove(const JoystickMove& move);
  void HandleOn_JoystickMoveEnd(const JoystickMove& move);
  void SetMainRole(Handle<EntityPlayerMain> player);  // who follows them
  void AddFightGuideMoveCheck();                      // tells the tutorial of each move of the stick
  void RemoveFightGuideMoveCheck();

  // ---- Keys and pointer: nothing while this is disabled
  static inline eInputType InputType = eInputType::JoyStick;  // Page Up changes it
  bool GetKey(int32 key) const { return Enabled() && Input::GetKey(key); }
  bool GetKeyDown(int32 key) const { return Enabled() && Input::GetKeyDown(key); }
  bool GetKeyUp(int32 key) const { return Enabled() && Input::GetKeyUp(key); }
  void SetEnable(bool enable) { SetEnabled(enable); }
  bool GetEnable() const { return Enabled(); }
  std::vector<Touch> touchs() const { return Enabled() ? Input::Touches() : std::vector<Touch>{}; }
  Vector2 mousePosition();
  float mouseScrollWheelAxis() const { return Enabled() ? Input::GetAxis("Mouse ScrollWheel") : 0; }

  // ---- Gestures
  static constexpr float DOUBLE_CLICK_GAP = 0.35f;  // s
  static constexpr int32 DOUBLE_CLICK_DISTANCE = 20;
  static constexpr float DRAG_DISTANCE = 50;
  Event<> doubleClick, mouseDown, mouseUp, mouseHover, mouseDragStart;
  Event<Vector2> mouseDrag, mouseSlide;  // by how much since the last frame; in which direction

  void Awake() override;
  void Update() override;
  void LateUpdate() override { mPreMousePosition = Input::MousePosition(); }
  void OnDestroy() override;

 private:
  void Load(const char* path);
  void OnJoystickLoaded(Shared<ResLoadParams> params, Handle<Object> loaded);
  void SetStickAlpha(float alpha);
  void OnGuideMove(const JoystickMove& move);
  void UpdateGestures();
  bool CountClick();  // true: the second of two quick ones
  bool IsDrag(Vector2& direction) const;
  // Keys in place of the stick and of the combat panel (KeyboardMode.cpp).
  void KeyBoardHandle();
  void UseKeys();
  bool RunFirst(const Map<int32, Action<>>& actions) const;
  void PressWidgets() const;

  Vector2 mClickPosition, mPreMousePosition;
  double mPreClickTime = 0;
  bool mIsDraging = false;
  JoystickMove move;
};
