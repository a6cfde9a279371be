/*
 * Brings the game back to the city and tells whether anything differs from the moment the WayHome
 * object was built. The constructor keeps a snapshot of global state as named strings, so it has
 * to run while the city is in the state wanted back. IsThere is polled: at most once per half
 * second it lets Step press one button or Escape, then compares a new snapshot with the kept one.
 * PlayDays stands apart and runs a test body once per seed.
 */
#include "tests/account/WayHome.h"

#include <gtest/gtest.h>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/loading/LoadingPanel.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/Pauses.h"
#include "core/TimerBehaviour.h"
#include "engine/audio/AudioEvents.h"
#include "engine/render/Camera.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "engine/ui/Hands.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/friends/NoticeMessageScreen.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "story/MoviePlayScreen.h"
#include "story/PlotManager.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/UINetWaitting.h"
#include "ui/fight/FightUICommonControl.h"

WayHome::WayHome() : home_(Look()) {}

bool WayHome::IsInCity() {
  return GameAppStateManager::IsIn(GameAppState::MainCity) && AppGlobal::m_MainPlayer &&
         GameUIRoots::Get<MainCityScreen>() && !LoadingPanel::IsLoading;
}

bool WayHome::IsThere() {
  // Unscaled time keeps the steps coming while timeScale is 0, as it may be behind a paused
  // dialog. The gap gives the game time to react to one press before the next.
  if (Time::unscaledTime >= next_) {
    next_ = Time::unscaledTime + 0.5;
    Step();
  }
  return IsInCity() && Change().empty();
}

// All that somebody could have left behind.
WayHome::Notes WayHome::Look() {
  Notes notes;
  auto note = [&](const char* what, auto value) { notes[what] = std::to_string(value); };
  // Two values share one number: 2 controls with the joystick enabled give 21, with it disabled
  // 20.
  note("joystick", GameUIRoots::GetJoystickControlCount() * 10 + InputManager::JoyStickEnable);
  note("speed of time", Time::timeScale);
  note("pause", TimerBehaviour::isPause || AreMonstersPaused() || IsBattlePaused());
  // The path and the volume are both noted, so the same track at another volume counts as a
  // change.
  for (auto& music : SoundManager::Instance()->m_BGMInstance)
    if (music && music->IsPlaying() && !music->IsPaused())
      notes["music"] += music->path + " at " + std::to_string(music->volume) + " ";
  note("scene", AppGlobal::nLevelID);
  auto camera = AppGlobal::MCamera();
  // Without a camera this and the angle are both 0 instead of a crash.
  note("camera", camera && camera->Enabled());
  note("angle of the camera", camera ? camera->fieldOfView : 0);
  note("screens that cover the scene", -GameUIRoots::Instance->screenUseMCameraCount);
  note("display", GameUIRoots::Instance->mainCamera->object->ActiveInHierarchy());
  auto city = GameUIRoots::Get<MainCityScreen>();
  note("buttons", city && city->control && city->control->object->ActiveInHierarchy());
  note("waiting sign", GameUIRoots::Instance->netWaitting->goBoxCollider->ActiveInHierarchy());
  note("white display", GameUIRoots::Instance->blackWhitePanel->goSprites->ActiveSelf());
  note("dialogs", GameUIRoots::GetPopDiagQueueCount());
  note("story", PlotManager::IsPlotting || PlayerAIeditor::isInMovieStory || MoviePlayScreen::isPlayMovie);
  note("menu", GameUIRoots::CanEscape && FightUICommonControl::EnableUI);
  note("room", AppGlobal::isInPvp || AppGlobal::connectNetSuccess || AppGlobal::isPVPMatching);
  note("captured mouse", Input::cursorLocked);
  notes["keys"] = CustomInputManager::Instance()->GetTopPushKey();
  auto hero = AppGlobal::m_MainPlayer;
  // A hero who fell asleep meanwhile is noted as idle, so waiting long enough for that is no
  // change.
  const bool rests = hero && hero->CurrentMotionState == MotionState::SLEEP;  // at the tree
  notes["hero"] = !hero ? "" : rests ? MotionState::IDLE : hero->CurrentMotionState;
  for (auto& row : ScreenRow::All())  // that of invitations stays
    if (GameUIRoots::GetUI(row.name) && row.name != ScreenRow::Of<NoticeMessageScreen>().name)
      notes["screens"] += std::string(row.name) + " ";
  return notes;
}

std::string WayHome::Change() const {
  std::string text;
  // A name absent from the new snapshot reads as an empty string here, so music that has stopped
  // is still reported.
  Notes now = Look();
  for (auto& [what, before] : home_)
    if (now[what] != before) text += what + ": " + before + " is now " + now[what] + "\n";
  return text;
}

void WayHome::Say(const std::string& step) {
  // Pressing the same thing several times in a row is written once: three times Esc leaves a
  // single " Esc".
  if (!steps.ends_with(step)) steps += " " + step;
}

// The first that is called so and can be clicked.
Handle<SceneObject> WayHome::Find(const SceneObject& root, std::string_view name) {
  // Depth first, in the order of the children. The root itself is not tested, and null means that
  // nothing fits.
  for (auto* child : root.Children()) {
    // An inactive object hides everything below it, so its whole branch is skipped.
    if (!child->ActiveSelf()) continue;
    // A child with the right name but something in its way is not returned, yet the search goes on
    // below it.
    if (child->name == name && Hands::Obstacle(child).empty()) return child;
    if (auto below = Find(*child, name)) return below;
  }
  return nullptr;
}

void WayHome::Step() {
  // The order is a priority over the whole UI: btnYes anywhere is pressed before a btnClose that
  // comes earlier in the tree. One press ends the step, because the click may change which buttons
  // exist.
  for (const char* way : {"btnSignleYes", "btnYes", "btnNo", "btnMainCity", "btnBackMainCity", "btnBackToCity",
                          "BackMainCity", "btnReBornQuit", "btnGiveUp", "BtnSkip", "SkipBtn", "btnSkip",
                          "btnInteraction", "btnTalkNext", "btnSure", "btnReturn", "btnRefuse", "btnClose", "BtnClose"})
    if (auto button = Find(*GameUIRoots::Instance->object, way)) {
      Say(way);
      return Hands::Click(button);
    }
  // Escape is held back once home is reached; the buttons above are tried even then.
  if (IsInCity() && Change().empty()) return;
  Say("Esc");
  Hands::Press(Keys::Escape);
}

static uint32 Setting(const char* name, uint32 usual) {
  const char* text = std::getenv(name);
  // Text without a leading number becomes 0, so such a value for GREYHALL_DAYS plays no day.
  return text ? static_cast<uint32>(std::atoi(text)) : usual;
}

void PlayDays(uint32 usual, const std::function<void(uint32 seed)>& day) {
  const uint32 first = Setting("GREYHALL_SEED", 1);
  // The end is exclusive: seed 7 with 3 days plays 7, 8 and 9.
  const uint32 end = first + Setting("GREYHALL_DAYS", usual);
  for (uint32 seed = first; seed < end && !testing::Test::HasFailure(); seed++) {
    SCOPED_TRACE("this day: GREYHALL_SEED=" + std::to_string(seed));
    // Seeding before each day makes it independent of the days before, so that it can be replayed
    // alone.
    Random::Seed(seed);
    day(seed);
  }
}
