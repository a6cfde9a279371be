#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Singletons.h"
#include "core/containers/StackQ.h"
#include "engine/scene/Maths.h"

class ScrollView;
struct ControlButtonItem;

// What keys and gamepads can ask for; numbers as they are stored.
enum class InputEventId : int32 {
  None = 1000,
  Up,
  Down,
  Left,
  Right,
  NormalAttack,
  HeavyAttack,
  Dodge,
  Skill1,
  Skill2,
  ChangeLockState,
  HammerSkill,
  SkillBS,
  SkillBS2,
  SkillGS,
  SkillXP,
  BattleMenu,
  ChooseUp,
  ChooseDown,
  ChooseLeft,
  ChooseRight,
  Submit,
  Menu,
  Cancle,
  Help,
  ChooseLeftQ,
  ChooseRightE,
  ChooseLeftZ,
  ChooseRightC,
  UiKeyV,
  UiKeyG,
  GamePadR,
  SwitchMan,
  SwitchFemale,
  ItemPick,
  UISkip,
  UIShop,
  UIExchangeShop,
  UITask,
  UIRoleInfo,
  UISkill,
  UIEquip,
  UIBag,
  UICommunicate,
  UIFashion,
  UISetting,
  UIMultiplay,
  UIAdventureBook,
  UISoulcore,
  UIHandbook,
  UIMail,
  UIRank,
  UIGuild,
  UIPassport,
  UIActivity,
  UIDrawCard,
  UICamp,
  UIStory,
  UICalendar,
  UIRightMenu,
  UIWorldTree,
  ShowMouse,
  IntoWorldTree,
  ShowRoulette,
  UISacr,
  UISavi,
  ChangeHpBar,
  Parry,
  ChangeStyle
};

enum class TriggerState : int32 { InBattle = 1, InCity, InQTE, InGuide };
enum class TriggerType : int32 { Battle = 1, Menu };

// The keys of one event. Keys are numbered as the engine does it; 0: none.
struct CustomInputItem {
  int32 Id = 0;     // an InputEventId
  std::string Key;  // of its name in the language table
  std::string ChineseName;
  int32 CKey = 0, CKey2 = 0, CKeyGamePad = 0;
  bool Modifiable = false;             // by the player
  std::vector<TriggerState> TrStatee;  // in which it counts
  TriggerType TrType = TriggerType::Battle;

  std::string Name() const;
  bool IsFor(TriggerState state) const;
};
using CustomInputList = std::vector<Shared<CustomInputItem>>;

enum class AxisKeyState : int32 { None, KeyDown, KeyIng, KeyUp };

// A gamepad's axis, read like a key. Within one frame it says the same to everybody.
struct AxisKeyBtn {
  int32 code;  // two axes of a stick share one
  const char* key;
  bool isStick = false;  // moves to both sides
  AxisKeyState state = AxisKeyState::None;
  int64 frame = -1;  // of that state
};

enum class DirectionId : int32 { None = -1, Up = 1, Down, Left, Right };

// The player's bindings of keys and gamepad. Screens put layers of actions on top of each other, by a name: the topmost
// alone answers. This also steers the hero, his camera and the cursor for those who play without touching the screen.
class CustomInputManager final : public BehaviorSingleton<CustomInputManager> {
 public:
  // ---- Bindings
  CustomInputList CustomInputs;  // those that count now
  void InitSelf();               // as they are stored
  void InitInputs();             // the defaults, which are stored
  static CustomInputList GetInputsDefault();
  void SaveCustomInputs(const CustomInputList& list);
  static CustomInputList GetCustomInputList();            // a copy, to be changed and saved
  void SaveCustomInputList(const CustomInputList& list);  // and from now on these keys count
  void RestoreSettingsInputs();
  Shared<CustomInputItem> GetCustomInputByEventId(InputEventId id) const;
  std::string KeyCap(InputEventId id) const;           // picture of its key on the device in use; empty: it has none
  std::string KeyFor(const std::string& label) const;  // the same as a text, by what the settings call the event

  // ---- Layers. What a layer doesn't name does nothing, whatever lies below.
  using Actions = Map<InputEventId, Action<>>;
  void PushAction(const std::string& pushKey, Actions actions);    // when a key goes down
  void PushActionUp(const std::string& pushKey, Actions actions);  // when it goes up
  void PopActionStack();
  void PopActionStack(const std::string& pushKey);
  void PopActionUpStack() { releases_.Pop(); }
  void PopActionUpStack(const std::string& pushKey) { releases_.Pop(pushKey); }
  void ClearActionStack() { presses_.Clear(); }
  void ClearActionUpStack() { releases_.Clear(); }
  std::string GetTopPushKey() const { return presses_.PeekPushKey(); }
  std::string GetPushKeyOnActionUp() const { return releases_.PeekPushKey(); }
  bool Hears(InputEventId id) const { return static_cast<bool>(presses_.Peek().Or(id)); }  // now
  bool CheckTopStackExist(const std::string& pushKey) const { return GetTopPushKey() == pushKey; }
  void CheckItemStackPush(const std::string& pushKey, Action<> push) const;  // unless that layer is the topmost
  void CheckItemStackPop(const std::string& pushKey);                        // only if it is

  // ---- The widget in focus, one a layer (FocusButtons.cpp)
  void PushCBtn(const std::string& pushKey, Shared<ControlButtonItem> item = nullptr);  // without one: none is
  Shared<ControlButtonItem> PopCBtnStack();
  Shared<ControlButtonItem> PopCBtnStack(const std::string& pushKey);
  Shared<ControlButtonItem> PeekCBtnStack() const { return focus_.Peek(); }
  void ClearCBtnStack() { focus_.Clear(); }
  Shared<ControlButtonItem> GetHeadBtn(const std::string& pushKey) const;
  void ChooseCBtn(DirectionId direction);
  void ChangeChooseCBtn(Shared<ControlButtonItem> item, bool isSelected);  // selected: and it says so
  void ClickSelectCBtn();
  void SubmitCBtn();
  using Buttons = std::vector<Shared<ControlButtonItem>>;
  void ChangeHeadBtn(const Buttons& list, int32 keyId);
  void ChangeHeadBtn(const std::vector<Buttons>& rows, int32 keyId);
  // These link widgets to their neighbours and give the first one.
  static Shared<ControlButtonItem> initControlBtnListVertical(const Buttons& list);
  static Shared<ControlButtonItem> initControlBtnListHorizontal(const Buttons& list);
  static Buttons initControlBtnListInverted(Buttons list);
  static Shared<ControlButtonItem> InterrelatedRectangleData(const std::vector<Buttons>& rows);
  static Shared<ControlButtonItem> InterrelatedDoubleLinkedList(const std::vector<Buttons>& rows);
  void MoveScrollByGamePad(Handle<ScrollView> scrollView, bool isY);  // with the right stick, until it is hidden
  static void UpdateScrollViewPos(Handle<SceneObject> subItem, Handle<ScrollView> scrollView, float moveDistance,
                                  float initialScrollViewY);  // until the entry is seen
  static void MoveScrollView(Handle<ScrollView> scrollView, float distance);

  // Short forms
  void PopAction(const std::string& pushKey) { PopActionStack(pushKey); }
  void PopActionUp(const std::string& pushKey) { PopActionUpStack(pushKey); }
  void PopCBtn(const std::string& pushKey) { PopCBtnStack(pushKey); }
  void HiddenInputTipBar() {}

  // ---- Devices (InputDevices.cpp)
  Event<> OnChange;  // the player has taken up another device, or moved a key
  TriggerState GameTriggerState = TriggerState::InBattle;
  bool IsGamePadInput() const { return device_ == Device::GamePad; }
  bool IsTouchInput() const { return device_ == Device::Touch; }
  static bool IsTyping();  // letters go into a field
  bool GetKey(int32 code) const;
  bool GetKeyDown(int32 code);  // of sticks and triggers, too
  bool GetKeyUp(int32 code);
  AxisKeyState GetAxisKeyState(AxisKeyBtn& axis) const;
  AxisKeyState getJoyButtonState(int32 code) const;  // as it was read last; of triggers and the cross
  bool GetKeyBindState(const CustomInputItem& item) const;
  bool GetKeyDownBindState(const CustomInputItem& item) const;

  Vector2 padFlick;  // how one of a gamepad's sticks has been pushed in this frame, as a finger would swipe

  // ---- The cursor
  void CheckMouse();  // is it needed with the topmost layer?
  void DisplayCursor() { isHideMouse = false; }
  void HideCursor() { isHideMouse = true; }
  bool isHideMouse = false;
  bool isQTE = false;                 // a quick-time event decides
  bool showMainCityRoulette = false;  // by gamepad: the cursor stays hidden
  bool isInEscLock = false;           // the key for "back" does nothing
  // It shows in the city as long as anything wants it.
  static void AddIntoForceShowMainCityMouseList(const std::string& reason);
  static void RemoveForceShowMainCityMouseList(const std::string& reason);
  void PointAtOnce() { lastBlow_ = -1; }                            // who has asked for a page himself strikes no more
  void PointTo(Handle<SceneObject> widget) { pointsTo_ = widget; }  // once the mouse can click it
  float MouseSpeed() const { return currentMouseSpeed; }            // how fast it turns the camera

  void Awake() override;
  void Update() override;

 private:
  // Where a gamepad would have a pointer (PadOnPages.cpp)
  int32 PadButtonOf(const CustomInputItem& item) const;
  bool IsPadPointing() const;  // with the right stick
  bool IsButtonTaken(int32 button) const;
  bool PressPadButtons();
  Handle<SceneObject> Aim() const;
  bool IsPointerSeen() const;
  void MovePointer(std::optional<Vector2> to);
  void Choose(Handle<SceneObject> widget);
  bool FollowMouse();
  void GoOnBehind();
  void PointByPad();

  void FindDevice();
  void RunActions();
  void RunReleases();
  void MoveFocus();
  void Steer();
  void TurnCamera();
  bool WantsToClick() const;
  bool StrikesOn(bool isForHero);
  void ShowCursor();
  void ClickEff();
  Routine TakeBack(Handle<SceneObject> ring);
  bool WentDown(int32 key);
  bool TapsOn();
  bool WentUp(int32 key);
  Routine ScrollByStick(Handle<ScrollView> scrollView, bool isY);

  StackQ<Actions> presses_, releases_;
  Actions held_;  // what follows when the keys for them go up
  StackQ<Shared<ControlButtonItem>> focus_;
  std::vector<AxisKeyBtn> axes_;
  std::vector<std::string> forceShowMainCityMouseList;
  enum class Device { Keyboard, GamePad, Touch } device_ = Device::Keyboard;  // used last
  struct Chosen {
    Handle<SceneObject> widget;
    std::string path;  // where a list has been filled anew, its like lies in its place
    Vector2 place;
  };
  struct {
    Handle<SceneObject> aim;     // what the player has chosen with it
    std::string path;            // of that, also once it is gone
    Handle<SceneObject> inCity;  // the same there: behind a page he goes on from it
    std::vector<Chosen> behind;  // the same on pages and windows that others lie above
    bool presses = false, pulls = false, clicks = false, isFar = false, isTold = false;
    bool roams = false;  // the pointer has been led by a stick
    // Where the pointer was put last, and in which frame: it gets there in a later one. If it then lies elsewhere, the
    // mouse has moved it.
    Vector2 ledTo;
    int32 ledIn = 0;
    bool stillTurns = false;  // the right stick, held since it has turned the camera or the ring of pages
    Vector2 cross;
    double nextStep = 0;  // while it is held
    double nextRow = 0;   // the same with a stick, where one row stays in the middle
    double pressed = -1;  // when A has clicked what is chosen
  } pad_;
  bool isMoving_ = false, isTurning_ = false;
  float currentMouseSpeed = 10;
  double lastBlow_ = -1;   // by mouse
  double lastFight_ = -1;  // when he still fought, or waited for its result
  double tapped_ = -1;     // on a page, or since
  double lastPress_ = -1;
  Handle<SceneObject> pointsTo_;
  Handle<RoutineRun> scrolling_;
  Handle<SceneObject> effectGo;  // runs from where the player clicks
  std::vector<Handle<SceneObject>> effectGoPool;
};
