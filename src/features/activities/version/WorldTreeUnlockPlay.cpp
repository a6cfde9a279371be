// The door in the city opens for a new step of the world tree.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/timeline/VirtualCamera.h"
#include "features/activities/version/WorldTreeRewardControl.h"
#include "features/activities/version/WorldTreeRewardScreen.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityTimeGemCtrl.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/guide/GuideTypes.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"

namespace {

constexpr int32 kFirstStep = 101, kDoorSound = 40079;

// Null while there is no main player. It is looked up anew at each call, so nobody holds on to a
// hero who went away during a wait.
Handle<SceneObject> Hero() { return AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->m_EntityGoTemp : nullptr; }
void Animate(const char* name) {
  auto animator = Hero() ? Hero()->GetBelow<Animator>(true) : nullptr;
  if (animator) animator->Play(name);
}

// Nothing but the city is seen, and the hero stands.
class CityAlone {
 public:
  // The two holds are members and so are taken before this body hides the screen. At the end the
  // order is reversed: the destructor's body shows the screen first, then the city and the
  // joystick are given back.
  explicit CityAlone(Handle<WorldTreeRewardControl> screen) : screen_(screen) { Show(screen_, false); }
  ~CityAlone() {
    Guard("the end of the door's play", [this] { Show(screen_, true); });
  }

 private:
  const Held<HoldJoystick> joystick_{true};
  const Held<HideCity> city_{true};
  Handle<WorldTreeRewardControl> screen_;
};

// The first step may have a scene of its own, without the hero.
class FirstPlay {
 public:
  // The camera brain is switched on only for the length of the play; the destructor switches it
  // off again whatever its state was before.
  explicit FirstPlay(Handle<SceneObject> play) : play_(play), hero_(Hero()) {
    auto camera = Camera::Main();
    brain_ = camera ? camera->Get<VirtualCameraBrain>() : nullptr;
    Show(play_, true);
    Show(hero_, false);
    if (brain_) brain_->SetEnabled(true);
  }
  // Without a director the length is 0, so the caller doesn't wait for a scene that can't run.
  float Length() const {
    auto director = play_ ? play_->Get<TimelineDirector>() : nullptr;
    return director ? director->Duration() : 0;
  }
  // The undoing is in a destructor so that it also happens when the routine is destroyed in the
  // middle of its wait.
  ~FirstPlay() {
    Guard("the end of the first step's play", [this] {
      Show(hero_, true);
      if (brain_) brain_->SetEnabled(false);
      Show(play_, false);
    });
  }

 private:
  Handle<SceneObject> play_, hero_;
  Handle<VirtualCameraBrain> brain_;
};

void LightGems(Handle<SceneObject> door) {
  if (door) door->GetOrAdd<MainCityTimeGemCtrl>()->CheckNewState(true);
}

}  // namespace

// Static, with the control as a parameter, so that the routine's own frame holds all it needs and
// no screen object has to outlive the waits.
Routine WorldTreeRewardScreen::PlayUnlock(int32 step, Handle<WorldTreeRewardControl> control) {
  constexpr size_t kArea = 5;
  auto props = MainCityTimeLineCtrl::Instance;
  if (!control || !props || !GameUIRoots::Get<MainCityScreen>() || GameAppStateManager::IsIn(GameAppState::GuildCamp)) {
    SoundManager::PlaySound(kDoorSound);
    co_return;
  }
  auto area = props->FragmentTimelines[kArea];
  auto door = area ? area->Find("S_City01_Grey_Library_6/S_City01_Grey_Library_Stage_06/S_Prop_SeerDoor") : nullptr;
  // Declared outside the branches so that the city stays alone until the routine's end, while
  // FirstPlay ends with its own block and brings the hero back earlier.
  std::optional<CityAlone> alone;
  const bool isFirst = step == kFirstStep;
  // Sent before any wait, so the mark is made even if the play is cut short.
  if (isFirst) CClientSendMessage::SaveRoleSignStrValue("maincityPlayDramaTimeLine", "1");
  if (auto scene = isFirst && area ? area->Find("S_City01_Grey_Library_Stage_FragmentTimeline011") : nullptr) {
    alone.emplace(control);
    FirstPlay play(scene);
    AWAIT(Seconds(play.Length()));
    LightGems(door);
  } else if (!door || !door->ActiveInHierarchy()) {  // its part of the city isn't open yet: there is nothing to see
    SoundManager::PlaySound(kDoorSound);
  } else {
    alone.emplace(control);
    Animate("standby_guildopen_01");
    AWAIT(Seconds(2.5f));
    // The door is tested again because it may have gone during the wait. Off and on again makes an
    // effect that was left active start anew.
    if (auto effect = door ? door->Find("door_eff") : nullptr) {
      effect->SetActive(false);
      effect->SetActive(true);
    }
    SoundManager::PlaySound(kDoorSound);
    AWAIT(Seconds(1));
    LightGems(door);
    if (AppGlobal::m_MainPlayer) AppGlobal::m_MainPlayer->ChangeMotionState(MotionState::IDLE);
    Animate("standby");
    // With this the door's play takes 2.5 + 1 + 1 = 4.5 seconds.
    AWAIT(Seconds(1));
  }
  // All three branches come here, and the screen is still hidden at this point if a play was
  // shown.
  if (isFirst) Store()->TriggerGuideEnd(GuideEndType::GuideEndType_ReturnMessageFromSence, 0);
}
