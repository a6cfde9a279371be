/*
 * Carries a screen from the request for its template to its removal. StartLoad asks for the panel;
 * PanelLoadComplete later copies it, takes its control and runs the openers' callbacks around the
 * screen's own load steps. OnClose stops the listeners, runs the close callbacks and plays the
 * outro tweens, after which Finish takes the screen out of GameUIRoots. Both paths share
 * isClosed_, because a screen can be closed while it still loads or by one of its own load steps.
 */
#include "ui/ScreenBase.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/Heroes.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/scene/Device.h"
#include "engine/ui/Widgets.h"
#include "features/guide/GuideTypes.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/ScreenAnimationConfig.h"
#include "ui/SmallWords.h"
#include "ui/UIControlBase.h"
#include "ui/UINetWaitting.h"

float ScreenAnimationConfig::Play() const {
  auto tweens = target->GetAll<Tween>();
  float longest = 0;
  for (auto& part : Split(tweensValue, ',')) {
    auto place = ParseNumber<uint32>(part);
    // A part that is no number, or a place past the last tween, is skipped: "0,2" on an object
    // with two tweens plays the first alone and gives its duration.
    if (!place || *place >= tweens.size()) continue;
    tweens[*place]->ResetToBeginning();
    tweens[*place]->PlayForward();
    longest = std::max(longest, tweens[*place]->duration);
  }
  return longest;
}

// When the tweens of this kind are over, or at once.
static void PlayAll(Handle<SceneObject> root, AnimTriggerEvent kind, Action<> then) {
  float longest = 0;
  if (root)
    for (auto& config : root->GetAll<ScreenAnimationConfig>())
      if (config->triggerType == kind)
        Guard("tweens of a screen", [&] { longest = std::max(longest, config->Play()); });
  // Without a panel or a matching tween it goes on inside this call, so a screen without an outro
  // is finished before OnClose returns.
  if (longest <= 0) return then();
  root->Get<UIControlBase>()->Invoke(then, longest);
}

static std::string WaitTag(const std::string& screen) { return "ScreenBaseLoadPanel" + screen; }

void ScreenBase::StartLoad(const std::string& UIName, ScreenActions actions) {
  mStrUIName = UIName;
  actions_.push_back(std::move(actions));
  // Looks the depth up by mStrUIName, so the name has to be set before.
  UpdateLayoutLevelFromData();
  static constexpr std::string_view silent[] = {"$Login/LoginScreen.prefab", "$PopDialogScreen/PopDialogScreen.prefab",
                                                "$InstanceResultScreen/InstanceResultScreen.prefab"};
  if (!Has(silent, UIName)) UINetWaitting::WaitForSeconds(WaitTag(UIName), 15, nullptr, true);
  // A known template is answered inside the call; the screen comes with the next frame all the same.
  auto loaded = [this](Shared<ResLoadParams>, Handle<Object> panel) {
    // The screen may be gone by the time this runs, so it is held by a handle and tested first.
    RunOnMain([self = Handle<ScreenBase>(this), panel] {
      if (self) self->PanelLoadComplete(panel);
    });
  };
  ResourceManager::Instance()->LoadResource("Prefab/UI/" + DataManager::Instance()->GetScreenPath(UIName),
                                            ResLoadDelegate(this, loaded));
}

void ScreenBase::UpdateLayoutLevelFromData() {
  int32 depth = DataManager::Instance()->GetScreenDepth(mStrUIName);
  // Any other depth is logged and leaves screenDepth as it was, LAYOUT_1 unless something has set
  // it.
  if ((depth >= 1 && depth <= 6) || depth == 10)
    screenDepth = static_cast<UIScreenDepth>(depth);
  else
    Logger::Error(LoggerChannel::UI_CHANNEL, "A screen has a bad depth:", depth);
}

void ScreenBase::PanelLoadComplete(Handle<Object> loaded) {
  // Comes before the early return, so the wait also ends when the load has failed or the screen
  // was closed meanwhile.
  UINetWaitting::RemoveByTag(WaitTag(mStrUIName));
  auto panel = loaded.As<SceneObject>();
  if (!panel) panel = GameUIRoots::DefaultPanel(mStrUIName);
  // OnClose does nothing more than set the flag while there is no panel; the screen is let go here
  // instead.
  if (!panel || isClosed_) return GameUIRoots::Forget(*this);
  mPanelRoot = panel->Copy();
  TakeControl();
  GameUIRoots::AddUI(*this);
  InitSystemHelper();

  // Any step may close it; one that fails doesn't keep the others from those who wait for them.
  auto step = [this](auto run) {
    if (!isClosed_) Guard("load of a screen", run);
  };
  // The loop runs over a copy, so it would stay valid even if a callback changed actions_.
  auto actions = actions_;
  for (auto& wanted : actions) step([&] { wanted.pre(); });
  step([&] { OnLoadSuccess(); });
  step([&] { OnPostLoadSuccess(); });
  // Read only after both load steps, so either of them can still set postActionsWait.
  if (!postActionsWait) RunPostActions();
  step([&] { PlayAll(mPanelRoot, AnimTriggerEvent::Intro, On<&ScreenBase::OnScreenIntro>(this)); });
  step([&] { Store()->TriggerGuideEvent(GuideStartType::GuideStartType_OnOpenUI, mStrUIName); });
}

namespace {

// The sense is turned round here: hiding the scene means that the screen doesn't use its camera.
void HideScene(bool hide) { GameUIRoots::SetScreenUseMCamera(!hide); }

struct PanelHolds final : Component {
  Held<HoldJoystick> joystick;
  Held<HideScene> scene;
};

}  // namespace

void ScreenBase::OnLoadSuccess() {
  if (!useMCamera) mPanelRoot->GetOrAdd<PanelHolds>()->scene = true;
  EnableJoystick(false);
  FitScreen();
  InitLanguage();
  constexpr GuideEndType kUIOpen{11};
  Store()->TriggerGuideEnd(kUIOpen, 0);
}

void ScreenBase::RunPostActions() {
  // Each opener has a guard of its own: if post fails, its loaded is skipped, but the next opener
  // still gets its turn. Once one has closed the screen, those after it are left out.
  for (auto& wanted : std::vector(actions_))
    if (!isClosed_) Guard("what follows the load of a screen", [&] { wanted.post(), wanted.loaded(this); });
}
void ScreenBase::OnPostLoadSuccess() { GameUIRoots::OnScreenLoadSuccess(mStrUIName); }

void ScreenBase::EnableJoystick(bool enable) {
  mPanelRoot->GetOrAdd<PanelHolds>()->joystick = !enable;
  if (!enable) Heroes::StandForPage();
}

void ScreenBase::OnClose() {
  // The flag is set before anything else, so a callback that closes the screen again returns here
  // at once.
  if (std::exchange(isClosed_, true)) return;
  if (!mPanelRoot) return;  // it loads; nothing has been counted yet
  // Handlers added by Listen are removed before the outro, so they hear nothing while its tweens
  // play.
  for (auto& stop : std::exchange(listening_, {})) stop();
  Guard("joystick of a screen", [&] { EnableJoystick(true); });
  if (!useMCamera) mPanelRoot->GetOrAdd<PanelHolds>()->scene = false;
  for (auto& wanted : actions_) Guard("what follows the close of a screen", wanted.close);
  PlayAll(mPanelRoot, AnimTriggerEvent::Outro, On<&ScreenBase::Finish>(this));
}

void ScreenBase::GoBack() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  OnClose();
}

void ScreenBase::Finish() {
  Guard("end of a screen", [&] { OnScreenOutro(); });
  GameUIRoots::RemoveUI(*this);
}

void ScreenBase::Dispose() { Destroy(mPanelRoot); }

Handle<UIControlBase> ScreenBase::Control() const { return mPanelRoot ? mPanelRoot->Get<UIControlBase>() : nullptr; }

// Needs a loaded panel, as Control() gives null before that.
Handle<RoutineRun> ScreenBase::StartRoutine(Routine routine) { return Control()->StartRoutine(std::move(routine)); }

// --- help and size ---

void ScreenBase::InitSystemHelper() {
  if (auto control = Control(); control && control->btnSystemHelper)
    BindClick(control->btnSystemHelper, On<&ScreenBase::OnClickedSystemHelp>(this));
}

void ScreenBase::OnClickedSystemHelp() {
  Click();
  GameUIRoots::ShowHelperDialog(GetUIText(Control()->systemHelperStrId));
}

// One widget takes the area that the screen was drawn for, the other the whole display. Both come out in units of the
// screen itself, which GameUIRoots has scaled.
void ScreenBase::FitScreen() {
  auto control = Control();
  auto top = mPanelRoot ? mPanelRoot->Root()->Get<UIRoot>() : nullptr;
  if (!control || !control->fitScreenWidget || !top || (!top->fitWidth && !top->fitHeight)) return;
  auto& area = *control->fitScreenWidget;
  auto setFull = [&](float width, float height) {
    if (auto whole = control->fitFullScreenWidget) whole->SetSize(ToInt(std::ceil(width)), ToInt(std::ceil(height)));
  };
  constexpr float kWidth = 2400, kHeight = 1080;  // pixels of the design
  const float width = static_cast<float>(Display::width), height = static_cast<float>(Display::height);
  const Rect safe = Display::SafeArea();
  auto* row = ScreenRow::Find(mStrUIName);
  // With this flag the area keeps the full size of the design. Otherwise it shrinks with the safe
  // area: 2200 safe pixels of a display 2400 wide give an areaWidth of 2200.
  const bool isWhole = row && row->flags & ScreenRow::SafeAreaScale;
  if (top->fitHeight) {
    const float areaWidth = isWhole ? kWidth : safe.width / width * kWidth;
    area.SetHeight(640);
    area.SetWidth(ToInt(areaWidth / kHeight * static_cast<float>(area.Height())));
    // Below 1 when the area is too wide for the display; dividing by it enlarges the full size to
    // match. On 1920 x 1080, all of it safe and without the flag, areaWidth is 2400 and scale 0.8,
    // so the full size becomes 1422 x 800, which has the shape of the display.
    const float scale = std::min(safe.width * kHeight / height / areaWidth, 1.0f);
    if (isWhole)
      setFull(kWidth * 640 / kHeight, 640 / scale);
    else
      setFull(static_cast<float>(Display::width * 640 / Display::height) / scale, 640 / scale);
  } else {
    // Here the width is fixed and the height follows. On 2048 x 1536, all of it safe, the area is
    // about 1422 x 640 and the full size 1422 x 1066, or 1067 with the flag, as that way doesn't
    // divide in whole numbers.
    const float areaHeight = isWhole ? kHeight : safe.height / height * kHeight;
    area.SetWidth(1422);
    area.SetHeight(ToInt(areaHeight / kWidth * static_cast<float>(area.Width())));
    if (isWhole)
      setFull(static_cast<float>(area.Width()), height / width * static_cast<float>(area.Width()));
    else
      setFull(1422, static_cast<float>(Display::height * 1422 / Display::width));
  }
}
