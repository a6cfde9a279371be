/*
 * Opens, files and closes screens by name, and carries the object they hang on. OpenUI makes a
 * screen, puts it in made and starts its load; AddUI hangs the finished panel on its layer, fits
 * it to the display and files it in open; RemoveUI takes it out, brings back the page it had
 * replaced and destroys it. A screen in made without mPanelRoot is still loading. These lists are
 * global, not part of the component, which passes resizes and news of the connection on to the
 * open screens.
 */
#include "ui/GameUIRoots.h"

#include "app/GameAppStateManager.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/TransformExtension.h"
#include "data/DataManager.h"
#include "engine/audio/AudioEvents.h"
#include "engine/files/Preferences.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/template/Templates.h"
#include "engine/ui/AfterClick.h"
#include "engine/ui/Widgets.h"
#include "features/draws/ExchangeDrawTicket.h"
#include "features/guide/GuideMgr.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/CommonBuyItem.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "player/input/ESCBtn.h"
#include "ui/AllScreens.h"
#include "ui/BlankWhitePanel.h"
#include "ui/ComeBack.h"
#include "ui/LooseWindows.h"
#include "ui/PageTurn.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/CommonDialog.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/FitScreen.h"

class InstanceEntranceScreen;
class LabourUnionScreen;
class MainCityScreen;
class MonsterHpBarScreen;
class NoticeMessageScreen;
class PopDialogScreen;
class UI_SuspendTip;

namespace {

struct Screens {
  std::vector<Handle<ScreenBase>> made;  // all that are alive, those that load too
  Map<std::string, Handle<ScreenBase>> open;
  std::vector<Handle<ScreenBase>> back;  // those that have replaced each other, the present one last
  std::deque<Action<>> afterLoading;
  std::unordered_map<std::string_view, Handle<SceneObject>> defaultPanels;
  double turned = -1;  // when one was last asked for, came or went, s of real time
  // made owns the screens: what is still alive is deleted here. Handles of destroyed ones turn
  // empty and are swept out by the next OpenUI.
  ~Screens() {
    for (auto& screen : made) delete screen.Get();
  }
};
Screens& All() { return Global<Screens>(); }

std::string PathOf(const std::string& name) { return "Prefab/UI/" + DataManager::Instance()->GetScreenPath(name); }

// "$MailScreen/MailScreen.prefab" is MailScreen.
std::string ShortName(std::string_view name) {
  // Without a slash rfind gives npos, and npos + 1 is 0, so nothing is cut off.
  name.remove_prefix(name.rfind('/') + 1);
  return std::string(name.substr(0, name.find('.')));
}

Handle<Panel> PanelOf(const ScreenBase& screen) {
  return screen.mPanelRoot ? screen.mPanelRoot->Get<Panel>() : nullptr;
}

template <class T>  // declared is enough
Handle<ScreenBase> Opened() {
  return GameUIRoots::GetUI(ScreenRow::Of<T>().name);
}

// A screen that has been opened, but isn't shown yet.
Handle<ScreenBase> Loading(std::string_view name) {
  // Finds open screens as well, so callers ask GetUI first.
  for (auto& screen : All().made)
    if (screen && screen->mStrUIName == name && !screen->IsClosed()) return screen;
  return nullptr;
}

// A display fitted by its height shows screens as large as its width allows, and never higher than itself.
float ScaleOf(const ScreenBase& screen) {
  auto* row = ScreenRow::Find(screen.mStrUIName);
  if (row && row->flags & ScreenRow::NoScale) return 1;
  auto top = screen.mPanelRoot->Root()->Get<UIRoot>();
  if (!top || !top->fitHeight) return 1;
  constexpr float kDesignWidth = 2400;
  if (row && row->flags & ScreenRow::SafeAreaScale)
    return std::min(Display::SafeArea().width * 1080 / static_cast<float>(Display::height) / kDesignWidth, 1.0f);
  // 1920 x 1080 gives 1920 / 2400 = 0.8; 3200 x 1440 counts as 2400 wide and gives 1. Wider
  // displays stay at 1.
  return std::min(static_cast<float>(Display::width * 1080 / std::max(Display::height, 1)) / kDesignWidth, 1.0f);
}

void Fit(const ScreenBase& screen) {
  const float scale = ScaleOf(screen);
  screen.mPanelRoot->localScale = Vector3::one * scale;
  StretchGrounds(*screen.mPanelRoot, scale);
}

// Those that are open follow the display.
void FitOpenScreens() {
  for (auto& screen : OpenScreens()) {
    if (!screen->mPanelRoot) continue;
    Fit(*screen);
    Guard("size of a screen", [&] { screen->FitScreen(); });
    // Widgets anchored just once, when enabled, wouldn't notice the new size by themselves.
    for (auto& widget : screen->mPanelRoot->GetAllBelow<Widget>(true))
      if (widget->anchorUpdate == AnchorUpdate::OnEnable) widget->UpdateAnchors();
  }
}

// The player is back in the city: its guide may go on.
void TellReturn(const std::string& closed) {
  size_t others = 0;  // beside the city and its dialogs
  switch (GameAppStateManager::GetCurrentWorldState()) {
    // The city and its dialogs are taken off. With fewer than two open the unsigned difference
    // wraps to a huge number, and the test below turns it away.
    case GameAppState::MainCity: others = All().open.size() - 2; break;
    case GameAppState::GuildCamp: others = All().open.size() - 3; break;
    default: return;
  }
  if (others > 1 || !Opened<MainCityScreen>() || !Opened<PopDialogScreen>()) return;
  if (others == 1) {  // a hidden handbook doesn't count
    auto entrance = Opened<InstanceEntranceScreen>();
    if (!entrance || !entrance->mPanelRoot || entrance->mPanelRoot->ActiveSelf()) return;
  }
  constexpr GuideStartType kReturnMainScreen{29};
  Store()->TriggerGuideEvent(kReturnMainScreen, ShortName(closed));
}

}  // namespace

std::vector<Handle<ScreenBase>> ScreensMade() {
  auto screens = All().made;
  std::erase_if(screens, [](auto& screen) { return !screen; });
  return screens;
}
// A copy, so that a caller may close screens while he walks through it. A handle in it can turn
// empty on the way, hence the checks in the loops that close or tell.
std::vector<Handle<ScreenBase>> OpenScreens() {
  std::vector<Handle<ScreenBase>> screens;
  for (auto& [name, screen] : All().open)
    if (screen) screens.push_back(screen);
  return screens;
}
bool IsPageLoading() {
  return UINetWaitting::KeepsInputAway() || std::ranges::any_of(ScreensMade(), [](auto& screen) {
           return !screen->mPanelRoot && !screen->IsClosed() && !IsOneOf<MainCityScreen>(*screen);
         });
}

// --- opening ---

Handle<ScreenBase> GameUIRoots::OpenUI(std::string_view name, ScreenActions actions) {
  // An open screen comes back as it is, and the given actions are dropped. One that is still
  // loading takes them in addition to its own.
  if (auto open = GetUI(name)) return open;
  auto* row = ScreenRow::Find(name);
  if (!row) {
    Console::Error("There is no screen " + std::string(name));
    return nullptr;
  }
  if (!row->type.make) return nullptr;
  // An action stays only where the screen's row has the flag for it.
  if (!(row->flags & ScreenRow::Post)) actions.post = nullptr;
  if (!(row->flags & ScreenRow::Close)) actions.close = nullptr;
  if (!(row->flags & ScreenRow::Pre)) actions.pre = nullptr;
  if (!(row->flags & ScreenRow::Loaded)) actions.loaded = nullptr;
  if (auto screen = Loading(name)) {
    screen->actions_.push_back(std::move(actions));
    return screen;
  }
  OnPageOpens();
  KeepPicture();  // whoever opens it may have hidden his own page
  ScreenBase* screen = row->type.make();
  screen->useMCamera = !(row->flags & ScreenRow::NoMCamera);
  std::erase_if(All().made, [](auto& old) { return !old; });
  // Before StartLoad, so that a second request during the load finds this screen instead of making
  // another.
  All().made.push_back(screen);
  screen->StartLoad(std::string(name), std::move(actions));
  return screen;
}

// Asked all the time: without a copy of the name.
Handle<ScreenBase> GameUIRoots::GetUI(std::string_view name) {
  for (auto& [open, screen] : All().open)
    if (open == name) return screen;
  return nullptr;
}

bool GameUIRoots::CloseUI(std::string_view name) {
  if (auto screen = GetUI(name)) {
    screen->OnClose();
    return true;
  }
  // Through the base, because the screen's own OnClose may touch widgets that haven't come yet.
  // The answer is false all the same: nothing was open.
  if (auto screen = Loading(name)) screen->ScreenBase::OnClose();  // it doesn't come any more
  return false;
}

Handle<ScreenBase> GameUIRoots::OpenUIAndHideNowUi(std::string_view name, Handle<ScreenBase> screen, Action<> post) {
  auto opened = OpenUI(name, {.post = std::move(post)});
  if (!opened) return nullptr;
  auto& back = All().back;
  // A opens B and B opens C: back is A, B, C, as B is already last and isn't added twice. Closing
  // C then shows B. The hidden screen must have its panel already.
  if (back.empty() || !(back.back() == screen)) back.push_back(screen);
  screen->mPanelRoot->SetActive(false);
  back.push_back(opened);
  return opened;
}

void GameUIRoots::PreLoadUI(std::string_view name) {
  ResourceManager::Instance()->PreLoadResource(PathOf(std::string(name)));
}

Handle<SceneObject> GameUIRoots::DefaultPanel(std::string_view name) {
  auto* row = ScreenRow::Find(name);
  if (!row || !row->type.control) return nullptr;
  // The map keeps just a view of its key, so the key is the row's own name and not the caller's
  // text. A panel that was destroyed leaves an empty handle and is made anew.
  auto& panel = All().defaultPanels[row->name];
  if (panel) return panel;
  panel = Templates::MakeWidgets(ShortName(name), row->type.control());
  // Nobody has drawn it, so that only their names say which buttons lead back.
  for (const char* back : {"btnClose", "btnBack", "btn_Close", "closeBtn", "goBack"})
    if (auto button = panel->FindBelow(back)) button->GetOrAdd<ESCBtn>();
  return panel;
}

void GameUIRoots::AddUI(ScreenBase& screen) {
  KeepPicture();
  if (auto root = screen.mPanelRoot) {
    if (Instance) {
      auto layer = LayerRoot(screen.GetScreenDepth());
      AddPanelsDepth(root, layer->Get<Panel>()->depth);  // before: a page keeps its own order, whatever its layer's is
      // Before Fit, which looks for the UIRoot above the panel and leaves the scale at 1 without
      // one.
      root->SetParent(layer, false);
    }
    root->ResetLocalPose();
    root->name = Replace(root->name, "(Clone)", "");
    Fit(screen);
  }
  if (IsOneOf<UI_SuspendTip>(screen)) return;  // there are two, and nobody is on them
  // The first screen of a name keeps the place, unless its handle has turned empty.
  if (auto& place = All().open[screen.mStrUIName]; !place) place = &screen;
}

void GameUIRoots::OnScreenLoadSuccess(const std::string& name) {
  auto* row = ScreenRow::Find(name);
  // A screen without a row gets the mask too.
  ShowScreenMask(!row || !(row->flags & ScreenRow::NoMask));
}

void GameUIRoots::ShowScreenMask(bool show) {
  if (!Instance) return;
  Instance->spMask->object->SetActive(show);
  Instance->uiCamera->allowMultiTouch = !show;
  if (show) Instance->ScreenSizeChanged();
}

// --- closing ---

void GameUIRoots::RemoveUI(ScreenBase& screen) {
  auto& all = All();
  // A copy: the name is needed after the screen has been destroyed.
  const std::string name = screen.mStrUIName;
  KeepPicture();
  ShowScreenMask(false);
  // A later screen of the same name may hold the place by now; it stays.
  if (all.open.Or(name) == Handle<ScreenBase>(&screen)) all.open.erase(name);
  // Counts on the screen being closed already: the loop takes it off by IsClosed, and would
  // otherwise show it again. One that closes from the middle stays in the list until it comes to
  // the end.
  if (!all.back.empty() && all.back.back() == Handle<ScreenBase>(&screen)) {
    // Those below that have closed meanwhile can't come back.
    while (!all.back.empty() && (!all.back.back() || all.back.back()->IsClosed())) all.back.pop_back();
    if (!all.back.empty()) all.back.back()->mPanelRoot->SetActive(true);
  }
  Guard("return to the city", [&] { TellReturn(name); });
  OnPageCloses(name);
  screen.Dispose();  // the panel goes first: routines of the screen run on it
  Destroy(&screen);
  ResourceManager::Instance()->RemoveResourceBundle(ResourceManager::GetUIPrefabName(PathOf(name)));
  RunOnMain([] {
    Console::Info("Assets that nobody holds are released");
    ResourceManager::Instance()->Clear();
    RedPointManager::Instance()->Save(false);
    Preferences::Save();  // what was seen stays so, whatever ends the game
  });
}

// turned may lie ahead: a call at 10.0 with 0.3 makes it 10.3, and a shorter one doesn't bring it
// back.
void KeepPicture(float seconds) { All().turned = std::max(All().turned, Time::unscaledTime + seconds); }

bool IsTurningPage() {
  constexpr double kPatience = 0.1;  // s
  auto loads = [](auto& screen) { return screen && !screen->mPanelRoot && !screen->IsClosed(); };
  const double passed = Time::unscaledTime - All().turned;
  if (passed <= 0) return true;  // the next one may open a frame later, and lists take a frame to find their places
  // With turned at 10.3, 10.2 is turning anyway, 10.35 only while something loads, and 10.5 isn't,
  // however long the load takes.
  return passed < kPatience && (UINetWaitting::KeepsInputAway() || std::ranges::any_of(All().made, loads));
}

void GameUIRoots::Forget(ScreenBase& screen) {
  // A load that was closed meanwhile has no panel by right; only one still wanted is an error.
  if (!screen.IsClosed()) Console::Error("No panel for " + screen.mStrUIName);
  Destroy(&screen);
}

Handle<ScreenBase> GameUIRoots::CheckIfTopmostScreen() {
  Handle<ScreenBase> top;
  for (auto& screen : OpenScreens()) {  // those on their way out don't count, nor do bars over heads
    if (screen->IsClosed() || !PanelOf(*screen)) continue;
    if (IsOneOf<PopDialogScreen, NoticeMessageScreen, MonsterHpBarScreen>(*screen)) continue;
    // Of two with the same depth the first found stays.
    if (!top || PanelOf(*screen)->depth > PanelOf(*top)->depth) top = screen;
  }
  return top;
}

void GameUIRoots::ClearAllScreenOtherMainCityScreen() {
  HideLooseWindows();
  if (Instance && Instance->itemTipsRoot)  // the help of a page, too
    TransformExtension::DestroyAllChild(Instance->itemTipsRoot);
  if (GameAppStateManager::IsIn(GameAppState::GuildCamp)) {  // the hall's own screen stays
    ClearAllScreenExceptLabourUnionScreen();
    return TittleBar::ClearTittleBar();
  }
  // The count bounds the loop, should a screen stay open after CloseToCity. The top is looked up
  // anew each time, since a close may take others along; what lies below the city screen stays.
  for (size_t count = OpenScreens().size(); count > 0; count--) {
    auto top = CheckIfTopmostScreen();
    if (!top || IsOneOf<MainCityScreen>(*top)) break;
    Console::Info("Closed for the city: " + top->mStrUIName);
    top->CloseToCity();
  }
  TittleBar::ClearTittleBar();
}

void GameUIRoots::ClearAllScreenExceptLabourUnionScreen() {
  auto screens = OpenScreens();
  std::erase_if(screens, [](auto& screen) {
    return IsOneOf<PopDialogScreen, NoticeMessageScreen, MainCityScreen, LabourUnionScreen>(*screen) ||
           !PanelOf(*screen);
  });
  // From the top down. The screens without a panel are gone by now, so the depths can be read; a
  // close may end others, which the loop then skips.
  std::ranges::stable_sort(screens, [](auto& a, auto& b) { return PanelOf(*a)->depth > PanelOf(*b)->depth; });
  for (auto& screen : screens)
    if (screen) screen->OnClose();
}

void GameUIRoots::RemoveUIs() {
  ForgetWayBack();  // he goes to another world
  // Names are copied, because closing takes entries out of open.
  std::vector<std::string> names;
  for (auto& [name, screen] : All().open) names.push_back(name);
  for (auto& name : names)
    Guard("close of a screen", [&] {
      if (!CloseUI(name)) Logger::Warn(LoggerChannel::NET_CHANNEL, "There is no open screen", name);
    });
  All().open.clear();
  // A copy again, now of those that load: they aren't in open, so the loop above missed them.
  for (auto& screen : std::vector(All().made))
    if (screen && !screen->mPanelRoot && !screen->IsClosed())
      screen->ScreenBase::OnClose();  // it doesn't come any more
  if (GuideMgr::Instance) {
    GuideMgr::Instance->ClearGuide();
    Store()->CurrentGuide.CurrentRing = 0;
    Store()->CurrentGuide.currentStep = 1;
    GuideMgr::Instance->SetCurrentGuideData();
  }
  // The dialogs were closed with the rest. After the clear, since OpenUI would hand back an old
  // one that is still filed.
  Open<PopDialogScreen>();
}

void GameUIRoots::CloseUIPostAction(Action<> hdlr) {
  if (!hdlr) Logger::Log(LoggerChannel::UI_CHANNEL, "Nothing to close");
  All().afterLoading.push_back(std::move(hdlr));
}

void GameUIRoots::ExecCloseUIActions() {
  auto& waiting = All().afterLoading;
  while (!waiting.empty()) {
    auto next = std::move(waiting.front());
    // Taken out before it runs, so that it may add another, which runs in this same loop.
    waiting.pop_front();
    Guard("action after loading", next);
  }
}

// --- the component ---

// What begins in this moment, and neither goes on for ever nor comes from a place in the scene, is what the click has
// brought.
static void LetClickBeHeard() {
  auto isHeard = [](auto* sound) {
    return !sound->loop && !sound->isPlaced && sound->IsPlaying() && sound->Position() == 0;
  };
  // The plain click sounds only if the button has brought none of its own.
  if (std::ranges::none_of(AudioEvents::Instances(), isHeard)) Click();
}

void GameUIRoots::Awake() {
  // The old one goes at once, before anything is added below: its OnDestroy removes listeners that
  // aren't bound to an object, and later it would take away the new one's.
  if (auto old = std::exchange(Instance, this); old) DestroyNow(old->object);
  Scenes::KeepAcrossLoads(object);
  DoSetScreenSize();
  UIRoot::OnScreenResize().Add(On<&GameUIRoots::DoSetScreenSize>());
  UIRoot::OnScreenResize().Add(On<&GameUIRoots::ScreenSizeChanged>(this));
  UIRoot::OnScreenResize().Add(On<&FitOpenScreens>());
  AfterClick().Add(On<&LetClickBeHeard>());
  EventCamera::BeforePress().Add(On<&ScreenKeys::NoteWriter>());
  AfterClick().Add(On<&ScreenKeys::LetWriteOn>());
  StretchGrounds(*object, 1);
  auto camera = object->Find("Camera");
  if (auto events = camera ? camera->Get<EventCamera>() : nullptr)
    events->useMouse = events->useTouch = events->useKeyboard = events->useController = true;
}

void GameUIRoots::Start() {
  using Bus = MessageDispatcher<MsgConst>;
  Open<PopDialogScreen>();
  Bus::AddListener(MsgConst::Msg_KeepAlive_TryRelogin, On<&GameUIRoots::OnTryRelogin>(this));
  Bus::AddListener(MsgConst::Msg_KeepAlive_ReloginOK, On<&GameUIRoots::OnReloginOK>(this));
  // Once by hand, as the message comes just with a switch.
  InitLanguage();
  Bus::AddListener(MsgConst::Msg_LanguageWordsSwitch, On<&GameUIRoots::InitLanguage>(this));
}

// Ends the screens that lie below it.
void GameUIRoots::OnDestroy() {
  UIRoot::OnScreenResize().Remove(On<&GameUIRoots::DoSetScreenSize>());
  UIRoot::OnScreenResize().Remove(On<&GameUIRoots::ScreenSizeChanged>(this));
  UIRoot::OnScreenResize().Remove(On<&FitOpenScreens>());
  AfterClick().Remove(On<&LetClickBeHeard>());
  EventCamera::BeforePress().Remove(On<&ScreenKeys::NoteWriter>());
  AfterClick().Remove(On<&ScreenKeys::LetWriteOn>());
  for (auto& screen : OpenScreens()) {
    // Screens whose panels hang elsewhere live on and stay filed.
    if (!screen->mPanelRoot || !screen->mPanelRoot->IsChildOf(object)) continue;
    // By hand, as RemoveUI isn't run here; OpenScreens gave a copy, so the erase doesn't disturb
    // the loop.
    All().open.erase(screen->mStrUIName);
    Destroy(screen);
  }
}

void GameUIRoots::Fields(FieldList& f) {
  f("fixedLayout0", fixedLayout0)("fixedLayout1", fixedLayout1)("fixedLayout2", fixedLayout2);
  f("fixedLayout3", fixedLayout3)("fixedLayout4", fixedLayout4)("fixedLayout5", fixedLayout5);
  f("fixedLayoutPopDialog", fixedLayoutPopDialog)("fixedLayoutNpcTalk", fixedLayoutNpcTalk);
  f("mainCamera", mainCamera, Optional)("uiCamera", uiCamera)("spMask", spMask)("netWaitting", netWaitting);
  f("SuspendTipsRoot", SuspendTipsRoot, Optional)("itemTipsRoot", itemTipsRoot, Optional);
  f("UIMaskTopNew", UIMaskTopNew, Optional)("UIMaskBottomNew", UIMaskBottomNew, Optional);
  f("UIBlackSprite", UIBlackSprite, Optional)("itemShow", itemShow, Optional)("spriteAnims", spriteAnims, Optional);
  f("broadcaseInfo", broadcaseInfo, Optional)("playerProfileInfo", playerProfileInfo, Optional);
  f("npcHeadInfo", npcHeadInfo, Optional)("sceneTexture", sceneTexture, Optional);
  f("sceneCamera", sceneCamera, Optional)("blackWhitePanel", blackWhitePanel, Optional);
  f("CommonBuyItem", CommonBuyItem, Optional)("CommonDialog", CommonDialog, Optional);
  f("exchangeDrawTicket", exchangeDrawTicket, Optional);
}

void GameUIRoots::OnTryRelogin() {
  Console::Warning("The connection is lost: the open screens are told");
  for (auto& screen : OpenScreens())
    if (screen) Guard("lost connection", [&] { screen->OnConnectionStartRelogin(); });
}

void GameUIRoots::OnReloginOK() {
  Console::Info("The connection is back: the open screens are told");
  for (auto& screen : OpenScreens())
    if (screen) Guard("restored connection", [&] { screen->OnConnectionReloginOK(); });
}
