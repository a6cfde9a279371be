#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "ui/ScreenBase.h"
#include "ui/ScreenRows.h"

class Atlas;
class BlankWhitePanel;
class Camera;
class CommonBuyItem;
class CommonDialog;
class EventCamera;
class ExchangeDrawTicket;
class ItemShowCompent;
class RenderTexture;
class Sprite;
class SpriteAnimation;
class TextureWidget;
class UINetWaitting;
struct RoleBagItemVo;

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
  // In place of another screen, which comes back when this one closes.
  template <class T>
  static Handle<ScreenBase> OpenInsteadOf(Handle<ScreenBase> screen, Action<> post = nullptr) {
    return OpenUIAndHideNowUi(ScreenRow::Of<T>().name, screen, std::move(post));
  }
  static Handle<ScreenBase> OpenUI(std::string_view name, ScreenActions actions = {});
  static Handle<ScreenBase> GetUI(std::string_view name);
  static bool CloseUI(std::string_view name);
  static Handle<ScreenBase> OpenUIAndHideNowUi(std::string_view name, Handle<ScreenBase> screen, Action<> post);
  static void PreLoadUI(std::string_view name);

  static Handle<ScreenBase> CheckIfTopmostScreen();  // dialogs and notices don't count
  static void ClearAllScreenOtherMainCityScreen();
  static void ClearAllScreenExceptLabourUnionScreen();  // nor the city's
  static void RemoveUIs();                              // all; the dialogs come back
  // Once the loading screen is gone.
  static void CloseUIPostAction(Action<> hdlr);
  static void ExecCloseUIActions();

  // --- Dialogs: one at a time, the others wait. Without captions the buttons have their usual ones.
  static void ShowDialogEx(const std::string& strTitle, const std::string& strInfo, PopDlgStyle createStyle,
                           Action<> callBackYes, Action<> callBackNo = nullptr,
                           const std::vector<std::string>& captions = {});
  // Title and text are keys of the language table.
  static void ShowDialogExWithLanguage(const std::string& strTitle, const std::string& strInfo, PopDlgStyle createStyle,
                                       Action<> callBackYes, Action<> callBackNo = nullptr,
                                       const std::vector<std::string>& captions = {});
  // At once, in place of the one that is there.
  static void ShowDialogExImpl(const std::string& strTitle, const std::string& strInfo, PopDlgStyle createStyle,
                               Action<> callBackYes, Action<> callBackNo = nullptr,
                               const std::vector<std::string>& captions = {});
  static void ShowDefDialog(const std::string& strInfo, Action<> callBackYes = nullptr);  // one button
  static void ShowDefDialogNoMask(const std::string& strInfo, PopDlgStyle createStyle);
  static void CloseCurrentDialog();  // as its "no" would
  static void ResetPopDiaglog();
  static void SetPopDiaglogDepth(int32 dep, int32 so);  // 3600 and 50 cover everything
  static void RetrunDiaglogDepth();
  static int32 GetPopDiagQueueCount();
  static void ClearQueuePopDiag();  // the one on the screen stays

  // --- Short messages. The usual one is UISuspendTextMgr::PushCommonTipText.
  static void ShowTipEx(const std::string& strPopTip);  // in the middle
  static void ShowTip(const std::string& tipInfo, Handle<SceneObject> tf, bool toLeft);
  static void ShowFlowText(const std::string& content, float duration);  // runs through a strip
  static void ShowFuncUnlockPopTip(Ptr<Data::FunctionOpen> data, Action<> closeCallback);
  static void ShowResponsePopupTips(const std::string& msg, Action<const Args&> acceptCallback,
                                    Action<const Args&> refuseCallback, Action<const Args&> timeoutCallback,
                                    float stayTime, const Args& data);  // an invitation
  static void ShowResponsePopupTips();                                  // the next one, if any waits

  // --- Help and tool tips
  static void ShowHelperDialog(const std::string& text, Action<> callBack = nullptr, Action<> loadSuccess = nullptr);
  static void AddPage(const std::string& text, const std::string& picName);
  static void ShowCurHardMode();
  static void ShowItemTips(int32 itemId, Handle<SceneObject> trans);
  static void ShowItemTips(Handle<Atlas> atlas, const std::string& spName, int32 dataId, Handle<SceneObject> trans,
                           bool showOutput, Action<> enterLevelCallback);
  static void ShowEquipTips(Handle<Atlas> atlas, const std::string& spName, int32 dataId, Handle<SceneObject> trans,
                            Shared<RoleBagItemVo> equipVo);
  static void CloseItemTips();

  // --- Where a missing currency comes from
  static void OpenChangeCurrency(int32 id, Handle<SceneObject> backScreen);  // which is hidden meanwhile
  static void OpenExchangeHunShi(int32 id, int32 needNum, Action<> callBackYes);
  static void AddShopHideObj(const std::vector<Handle<SceneObject>>& objects);  // instead of those before
  static void AddShopHideObj(Handle<SceneObject> object);

  // --- Layers and the display
  static void ShowUILayout(bool show) { ShowUILayout(0, 3, show); }
  static void ShowUILayout(int32 from, int32 until, bool show);
  static int32 GetFixedLayoutDepth(UIScreenDepth layout);
  static void AddPanelsDepth(Handle<SceneObject> Panel, int32 addDepth);
  static void SetItemQuality(Handle<SpriteAnimation> spriteAnim, int32 quality, bool _active);
  static void SetItemQuality(Handle<SpriteAnimation> target, Handle<SpriteAnimation> source, bool _active);
  static void UsePostProcessingBloom(bool use);
  static void SetSceneRenderTexture(Handle<RenderTexture> rt);
  static void RemoveSceneRenderTexture();
  static void ClearNpcTalkCameraMsg();
  static void DoSetScreenSize();

  // --- Whoever disables the joystick or the camera of the scene enables it again.
  static void EnableJoystick(bool enable);
  static bool JoystickIsEnable() { return GetJoystickControlCount() >= 0; }
  static int32 GetJoystickControlCount();
  static void SetScreenUseMCamera(bool use);
  static void SetPlotDialogUseMCamera(bool use);

  static inline Handle<GameUIRoots> Instance;
  static inline bool CanEscape = true;  // no cutscene plays
  Handle<SceneObject> fixedLayout0, fixedLayout1, fixedLayout2, fixedLayout3, fixedLayout4, fixedLayout5;
  Handle<SceneObject> fixedLayoutPopDialog, fixedLayoutNpcTalk;
  Handle<EventCamera> mainCamera, uiCamera;
  Handle<SceneObject> SuspendTipsRoot, itemTipsRoot;
  Handle<Sprite> spMask, UIMaskTopNew, UIMaskBottomNew, UIBlackSprite;
  Handle<ItemShowCompent> itemShow;  // to copy from, like the next three
  Handle<SceneObject> broadcaseInfo, playerProfileInfo, npcHeadInfo;
  Handle<UINetWaitting> netWaitting;
  Handle<BlankWhitePanel> blackWhitePanel;
  Handle<::CommonBuyItem> CommonBuyItem;  // the purchase dialog
  Handle<::CommonDialog> CommonDialog;    // of the story
  Handle<ExchangeDrawTicket> exchangeDrawTicket;
  std::vector<Handle<SpriteAnimation>> spriteAnims;  // frames of items, by quality
  Handle<TextureWidget> sceneTexture;
  Handle<Camera> sceneCamera;
  float playtime = 0;               // of the present fight, s
  int32 screenUseMCameraCount = 0;  // below 0: a screen wants the camera of the scene off
  bool plotDialogUseMCamera = true;
  void Awake() override;
  void Start() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

  // For the screens themselves.
  static void AddUI(ScreenBase& screen);  // it has loaded
  template <class T>
  static void Put(T& screen) {  // for tests: one without a panel, which stays the caller's
    screen.mStrUIName = ScreenRow::Of<T>().name;
    AddUI(screen);
  }
  static void OnScreenLoadSuccess(const std::string& name);
  static void RemoveUI(ScreenBase& screen);
  static void Forget(ScreenBase& screen);                          // one that never got a panel
  static Handle<SceneObject> DefaultPanel(std::string_view name);  // made from the fields of its control

 private:
  static void ShowScreenMask(bool show);
  static Handle<SceneObject> LayerRoot(UIScreenDepth depth);
  void ApplyMainCamera() const;
  void ScreenSizeChanged();
  void FitSceneTexture() const;
  void OnTryRelogin();
  void OnReloginOK();
  void InitLanguage();
};
