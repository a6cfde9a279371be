#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "ui/ScreenBase.h"
#include "ui/ScreenRows.h"

class EventCamera;
class Sprite;
class UINetWaitting;

enum class PopDlgStyle : int32 { PS_YES, PS_YESNO, PS_YESFORCED };  // the last one stays open

// The screen manager, and the top of all widgets. Screens are called by their classes:
//
//   GameUIRoots::Open<MailScreen>();                              // declared is enough
//   if (auto mails = GameUIRoots::Get<MailScreen>()) mails->Update();
//   GameUIRoots::Close<MailScreen>();
//
// or by name, where data has it. Opening ends in a later frame; until then there is nothing to get.
class GameUIRoots final : public Component {
 public:
  template <class T>
  static Handle<ScreenBase> Open(ScreenActions actions = {}) {
    return OpenUI(ScreenRow::Of<T>().name, std::move(actions));
  }
  template <class T>
  static Handle<T> Get() {
    return GetUI(ScreenRow::Of<T>().name).template As<T>();
  }
  template <class T>
  static bool Close() {
    return CloseUI(ScreenRow::Of<T>().name);
  }
  static Handle<ScreenBase> OpenUI(std::string_view name, ScreenActions actions = {});
  static Handle<ScreenBase> GetUI(std::string_view name);
  static bool CloseUI(std::string_view name);
  // Once the loading screen is gone.
  static void CloseUIPostAction(Action<> hdlr) { NOT_BUILT; }

  static inline Handle<GameUIRoots> Instance;
  Handle<SceneObject> fixedLayout0, fixedLayout1, fixedLayout2, fixedLayout3, fixedLayout4, fixedLayout5;
  Handle<SceneObject> fixedLayoutPopDialog, fixedLayoutNpcTalk;
  Handle<Sprite> spMask;
  Handle<UINetWaitting> netWaitting;
  Handle<EventCamera> uiCamera;
  float playtime = 0;  // of the present fight, s
  void Awake() override;
  void Fields(FieldList& f) override;

  static int32 GetJoystickControlCount();
  static void EnableJoystick(bool enable);  // whoever disables it enables it again
  static void SetScreenUseMCamera(bool use) { NOT_SHOWN; }
  static void ShowDefDialog(const std::string& text, Action<> onYes) { NOT_SHOWN; }
  // Title and text are keys of the language table; without captions the buttons have their usual ones.
  static void ShowDialogExWithLanguage(const std::string& title, const std::string& text, PopDlgStyle style,
                                       Action<> onYes, Action<> onNo, const std::vector<std::string>& captions = {}) {
    NOT_SHOWN;
  }
  static void SetPopDiaglogDepth(int32 depth, int32 sortingOrder) { NOT_SHOWN; }
  static void RetrunDiaglogDepth() { NOT_SHOWN; }

  // For the screens themselves.
  static void AddUI(ScreenBase& screen);  // it has loaded
  template <class T>
  static void Put(T& screen) {  // for tests: one without a panel, which stays the caller's
    screen.mStrUIName = ScreenRow::Of<T>().name;
    AddUI(screen);
  }
  static void OnScreenLoadSuccess(const std::string& name);
  static void RemoveUI(ScreenBase& screen);
  static void Forget(ScreenBase& screen);                            // one that never got a panel
  static Handle<SceneObject> DefaultPanel(std::string_view name);  // made from the fields of its control

 private:
  static void ShowScreenMask(bool show);
  Handle<SceneObject> LayerRoot(UIScreenDepth depth) const;
};
