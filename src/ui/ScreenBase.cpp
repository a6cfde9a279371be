#include "ui/ScreenBase.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "data/DataManager.h"
#include "engine/ui/Widgets.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/ScreenAnimationConfig.h"
#include "ui/UIControlBase.h"
#include "ui/UINetWaitting.h"

float ScreenAnimationConfig::Play() const {
  auto tweens = target->GetAll<Tween>();
  float longest = 0;
  for (auto& part : Split(tweensValue, ',')) {
    auto place = ParseNumber<uint32>(part);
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
      if (config->triggerType == kind) longest = std::max(longest, config->Play());
  if (longest <= 0) return then();
  root->Get<UIControlBase>()->Invoke(then, longest);
}

static std::string WaitTag(const std::string& screen) { return "ScreenBaseLoadPanel" + screen; }

void ScreenBase::StartLoad(const std::string& UIName, ScreenActions actions) {
  mStrUIName = UIName;
  actions_.push_back(std::move(actions));
  UpdateLayoutLevelFromData();
  static constexpr std::string_view silent[] = {"$Login/LoginScreen.prefab", "$PopDialogScreen/PopDialogScreen.prefab",
                                                "$InstanceResultScreen/InstanceResultScreen.prefab"};
  if (std::find(std::begin(silent), std::end(silent), UIName) == std::end(silent))
    UINetWaitting::WaitForSeconds(WaitTag(UIName), 15, nullptr, true);
  // A known template is answered inside the call; the screen comes with the next frame all the same.
  auto loaded = [this](Shared<ResLoadParams>, Handle<Object> panel) {
    RunOnMain([self = Handle<ScreenBase>(this), panel] {
      if (self) self->PanelLoadComplete(panel);
    });
  };
  ResourceManager::Instance()->LoadResource("Prefab/UI/" + DataManager::Instance()->GetScreenPath(UIName),
                                            ResLoadDelegate(this, loaded));
}

void ScreenBase::UpdateLayoutLevelFromData() {
  int32 depth = DataManager::Instance()->GetScreenDepth(mStrUIName);
  if ((depth >= 1 && depth <= 6) || depth == 10)
    screenDepth = static_cast<UIScreenDepth>(depth);
  else
    Logger::Error(LoggerChannel::UI_CHANNEL, "A screen has a bad depth:", depth);
}

void ScreenBase::PanelLoadComplete(Handle<Object> loaded) {
  UINetWaitting::RemoveByTag(WaitTag(mStrUIName));
  auto panel = loaded.As<SceneObject>();
  if (!panel) panel = GameUIRoots::DefaultPanel(mStrUIName);
  if (!panel || isClosed_) return GameUIRoots::Forget(*this);
  mPanelRoot = panel->Copy();
  TakeControl();
  GameUIRoots::AddUI(*this);

  // Any step may close it; one that fails doesn't keep the others from those who wait for them.
  auto step = [this](auto run) {
    if (!isClosed_) Guard("load of a screen", run);
  };
  auto actions = actions_;
  for (auto& wanted : actions) step([&] { wanted.pre(); });
  step([&] { OnLoadSuccess(); });
  step([&] { OnPostLoadSuccess(); });
  for (auto& wanted : actions) step([&] { wanted.post(), wanted.loaded(this); });
  step([&] { PlayAll(mPanelRoot, AnimTriggerEvent::Intro, On<&ScreenBase::OnScreenIntro>(this)); });
  step([&] { AppGlobal::NetData()->TriggerGuideEvent(GuideStartType{34}, mStrUIName); });
}

void ScreenBase::OnLoadSuccess() {
  EnableJoystick(false);
  InitLanguage();
  if (!useMCamera) GameUIRoots::SetScreenUseMCamera(false);
}

void ScreenBase::OnPostLoadSuccess() { GameUIRoots::OnScreenLoadSuccess(mStrUIName); }

void ScreenBase::EnableJoystick(bool enable) {
  GameUIRoots::EnableJoystick(enable);
  if (auto hero = AppGlobal::m_MainPlayer; !enable && hero && !hero->roleInfo->IsDie)
    hero->ForceChangeMotionState(MotionState::IDLE, {});
}

void ScreenBase::OnClose() {
  if (std::exchange(isClosed_, true)) return;
  if (!mPanelRoot) return;  // it loads; nothing has been counted yet
  for (auto& stop : std::exchange(listening_, {})) stop();
  EnableJoystick(true);
  if (!useMCamera) GameUIRoots::SetScreenUseMCamera(true);
  for (auto& wanted : actions_) wanted.close();
  PlayAll(mPanelRoot, AnimTriggerEvent::Outro, Action<>(this, [this] {
            OnScreenOutro();
            GameUIRoots::RemoveUI(*this);
          }));
}

Handle<RoutineRun> ScreenBase::StartRoutine(Routine routine) {
  return mPanelRoot->Get<UIControlBase>()->StartRoutine(std::move(routine));
}
