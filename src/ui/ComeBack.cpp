#include "ui/ComeBack.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/guide/GuideMgr.h"
#include "features/shop/ExchangeShopScreen.h"
#include "features/shop/ExchangeShopScreenControl.h"
#include "features/shop/pay/PayShopScreen.h"
#include "features/skills/SkillLinkScreen.h"
#include "lang/Statics.h"
#include "player/input/ESCBtn.h"
#include "ui/AllScreens.h"
#include "ui/GameUIRoots.h"
#include "ui/ScreenKeys.h"
#include "ui/UINetWaitting.h"

class LabourUnionScreen;
class MainCityScreen;
class NoticeMessageScreen;
class PopDialogScreen;
class TheTrialOfBraveScreen;

namespace {

// A page that has led on.
struct PageLeft {
  std::string name;
  Action<> prepare;
  std::vector<Handle<ScreenBase>> below;  // may still be open when he comes back
  std::string first;                      // of those below, to which the city has led
  Action<> prepareFirst;
};

struct WayBack {
  std::vector<PageLeft> pages;  // one after the other
  std::string by;               // the last, as long as it may still be there
  double since = 0;
  Handle<SceneObject> clicked;  // last, by then
  GameAppState world{};
};
WayBack& Way() { return Global<WayBack>(); }

constexpr double kPatience = 3;  // s, until the page that he is led to opens

// The city's own screens, and those of its hall and its trial.
bool IsOfCity(const ScreenBase& screen) {
  return IsOneOf<MainCityScreen, LabourUnionScreen, TheTrialOfBraveScreen, PopDialogScreen, NoticeMessageScreen>(
      screen);
}
std::vector<Handle<ScreenBase>> PagesAboveCity() {
  auto pages = OpenScreens();
  std::erase_if(pages, [](auto& page) { return IsOfCity(*page); });
  return pages;
}

// Nothing is open but the city and what lay below the page that has led on last. On the way home it isn't there yet.
bool HasOnlyOldPages() {
  auto isCity = [](auto& screen) { return IsOneOf<MainCityScreen, TheTrialOfBraveScreen>(*screen); };
  const auto& way = Way().pages;
  auto isOld = [&](auto& screen) { return !way.empty() && std::ranges::count(way.back().below, screen) > 0; };
  auto hasGone = [&](auto& screen) { return screen->IsClosed() || IsOfCity(*screen) || isOld(screen); };
  return GameAppStateManager::IsIn(Way().world) && std::ranges::any_of(OpenScreens(), isCity) &&
         std::ranges::all_of(ScreensMade(), hasGone);
}

// The last click has closed a page by its way back.
bool IsOnWayBack() {
  auto clicked = EventCamera::SelectedObject();
  return clicked && (clicked->Get<LeadsBack>() || clicked->Get<ESCBtn>());
}

// In the city itself, since a page has led on: he doesn't wait for what that opens.
bool HasClickedInCity() {
  auto clicked = EventCamera::SelectedObject();
  return clicked && clicked != Way().clicked && std::ranges::any_of(OpenScreens(), [&](auto& screen) {
           return IsOfCity(*screen) && clicked->IsChildOf(screen->mPanelRoot);
         });
}

// Opens a page again where it stands now, though another one above it leads on.
Action<> TabOf(const ScreenBase& page) {
  if (IsOneOf<PayShopScreen>(page)) return [tab = PayShopScreen::defaultIndex] { PayShopScreen::defaultIndex = tab; };
  if (IsOneOf<ExchangeShopScreen>(page))
    return [tab = GameUIRoots::Get<ExchangeShopScreen>()->ShownTab()] {
      ExchangeShopScreenControl::firstOpenTabKeyWord = tab;
    };
  if (IsOneOf<SkillLinkScreen>(page) && SkillLinkScreen::sPanelType == SkillLinkScreenPanelType::TopTree)
    return [] {
      GameUIRoots::Open<SkillLinkScreen>({.post = [] { GameUIRoots::Get<SkillLinkScreen>()->BtnTopTreeClick(); }});
    };
  return {};
}

void Run(Routine routine) {
  if (GameUIRoots::Instance) GameUIRoots::Instance->StartRoutine(std::move(routine));
}

// It may ask the server first: until the answer is there nobody can go elsewhere.
Routine WaitForPage() {
  while (Time::unscaledTime < Way().since + kPatience) {
    if (HasOnlyOldPages() && UINetWaitting::KeepsInputAway()) Way().since = Time::unscaledTime;
    AWAIT(NextFrame());
  }
  if (HasOnlyOldPages() && !IsOnWayBack()) ForgetWayBack();  // nothing has led on
}
void ExpectPage() {
  Way().since = Time::unscaledTime;
  Way().clicked = EventCamera::SelectedObject();
  Run(WaitForPage());
}

Routine ComeBack() {
  auto& way = Way();
  AWAIT(NextFrame());  // until then the page may have opened another
  const double end = Time::unscaledTime + kPatience;
  auto stillLeaves = [&] { return HasWayBack() && GameUIRoots::GetUI(way.pages.back().name); };
  while (stillLeaves() && Time::unscaledTime < end) AWAIT(NextFrame());  // who is quick is back before it has gone
  if (!HasWayBack() || !HasOnlyOldPages()) co_return;
  if (!GuideMgr::BNotInGuide()) {
    ForgetWayBack();
    co_return;
  }
  const auto [page, prepare, below, first, prepareFirst] = std::move(way.pages.back());
  way.pages.pop_back();
  const bool hasFirst =
      first.empty() || below.empty() || below.front() || std::ranges::count(way.pages, first, &PageLeft::name);
  if (!hasFirst)  // it lay below those that it has led to
    way.pages.insert(std::ranges::find(way.pages, first, &PageLeft::first), {first, prepareFirst, {}, {}, {}});
  way.by.clear();
  way.since = Time::unscaledTime;
  Guard("tab of a page", prepare);
  GameUIRoots::OpenUI(page);
}

}  // namespace

void ComeBackTo(std::string_view screen, Action<> prepare) {
  auto& way = Way();
  const auto world = GameAppStateManager::GetCurrentWorldState();
  if (way.world != world) ForgetWayBack();  // a page that has led into the trial's lobby doesn't lie behind that of now
  const auto own = std::ranges::find(way.pages, screen, &PageLeft::name);
  if (own == way.pages.end()) {
    const auto pages = PagesAboveCity();
    const auto page = std::ranges::find(pages, screen, [](auto& open) { return open->mStrUIName; });
    if (page == pages.end()) return;
    // Some lead on by themselves as soon as they are there. Others ask first.
    auto isClicked = [clicked = EventCamera::SelectedObject()](auto& above) {
      return clicked && clicked->IsChildOf(above->mPanelRoot);
    };
    auto isAnswered = [&](auto& made) { return IsOneOf<PopDialogScreen>(*made) && isClicked(made); };
    const bool hasClicked = std::any_of(page, pages.end(), isClicked) || std::ranges::any_of(ScreensMade(), isAnswered);
    // Nobody is back in a room that he has left.
    const std::string first = AppGlobal::isInPvp ? "" : pages.front()->mStrUIName;
    if (hasClicked || (way.pages.empty() && page == pages.begin()))
      way.pages.push_back(
          {std::string(screen), std::move(prepare), {pages.begin(), page}, first, TabOf(*pages.front())});
  } else {  // he has gone in a circle
    way.pages.erase(own + 1, way.pages.end());
    if (prepare) own->prepare = std::move(prepare);
  }
  way.by = screen;
  way.world = world;
  ExpectPage();
}

bool HasWayBack() { return !Way().pages.empty(); }
void ForgetWayBack() { Way() = {}; }

void OnPageOpens() {
  const bool isAnotherWay = HasClickedInCity() || (Time::unscaledTime > Way().since + kPatience && !IsOnWayBack());
  if (HasOnlyOldPages() && isAnotherWay) ForgetWayBack();
}
// Who doesn't leave it may be led on by it, too.
void OnPageCloses(std::string_view screen) {
  if (HasWayBack() && screen != Way().by) IsOnWayBack() ? Run(ComeBack()) : ExpectPage();
}
