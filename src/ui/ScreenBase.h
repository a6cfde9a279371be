#pragma once
#include "core/MessageDispatcher.h"
#include "engine/scene/Routine.h"

class SceneObject;
class ScreenBase;
class UIControlBase;
struct ComponentType;

enum class UIScreenDepth : int32 {
  LAYOUT_1 = 1,
  LAYOUT_2,
  LAYOUT_3,
  LAYOUT_4,
  LAYOUT_5,
  LAYOUT_NPCTALK,
  LAYOUT_10 = 10
};

// What the one who opens a screen wants to do with it. A screen that is open already runs none of them.
struct ScreenActions {
  Action<> post{};  // it has loaded
  Action<> close{};
  Action<> pre{};  // before its own steps
  Action<Handle<ScreenBase>> loaded{};
};

// A screen: one panel out of a template, and what happens on it. GameUIRoots makes, shows and frees it.
class ScreenBase : public Object {
 public:
  std::string mStrUIName;
  Handle<SceneObject> mPanelRoot;  // absent until the template has loaded
  UIScreenDepth screenDepth = UIScreenDepth::LAYOUT_1;
  bool useMCamera = true;  // the camera of the scene may stay on

  virtual void StartLoad(const std::string& UIName, ScreenActions actions);
  virtual void InitSystemHelper();
  virtual void OnClickedSystemHelp();
  virtual void OnLoadSuccess();  // first call the base's
  virtual void OnPostLoadSuccess();
  virtual void EnableJoystick(bool enable);  // off while it is open, unless it says otherwise
  virtual void FitScreen();
  virtual void InitLanguage() {}
  virtual void OnScreenIntro() {}
  virtual void OnScreenOutro() {}
  virtual void Update() {}  // shows what the store says now; nobody calls it by itself
  virtual void OnClose();   // closes it; a second call does nothing
  void GoBack();            // the player does, by a button: it is heard
  virtual void Dispose();
  virtual void OnConnectionStartRelogin() {}
  virtual void OnConnectionReloginOK() {}
  virtual void GuideTrigger(const std::string& _param) {}
  virtual void CloseToCity() { OnClose(); }  // with all others

  UIScreenDepth GetScreenDepth() const { return screenDepth; }
  bool IsClosed() const { return isClosed_; }

 protected:
  // Until it closes.
  template <class T>
  void Listen(T event, std::type_identity_t<Action<const Message<T>&>> handler) {
    MessageDispatcher<T>::AddListener(event, handler);
    listening_.push_back([event, handler] { MessageDispatcher<T>::RemoveListener(event, handler); });
  }
  Handle<RoutineRun> StartRoutine(Routine routine);  // ends with its panel

  // For a screen whose openers are to go on later than its load: it sets this while it loads, and runs them itself.
  bool postActionsWait = false;
  void RunPostActions();

 private:
  friend class GameUIRoots;
  virtual void TakeControl() {}
  void PanelLoadComplete(Handle<Object> loaded);
  void UpdateLayoutLevelFromData();
  void Finish();
  Handle<UIControlBase> Control() const;

  std::vector<ScreenActions> actions_;
  std::vector<std::function<void()>> listening_;
  bool isClosed_ = false;
};
