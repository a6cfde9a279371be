// Whatever begins in a fight, and whatever meets it there: the fight goes on, or shows something that can be pressed.
#include <random>

#include "app/loading/LoadingPanel.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_drop_item.pb.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "data/data_fight_guide.pb.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/guide/GuideFightingPanel.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "player/input/InputManager.h"
#include "story/MoviePlayScreen.h"
#include "story/PlotManager.h"
#include "tests/account/Road.h"
#include "ui/BlankWhitePanel.h"
#include "ui/dialogs/QuitAppDialog.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

class FightGoesOn : public Road {
 protected:
  void SetUp() override {
    Road::SetUp();
    ASSERT_NO_FATAL_FAILURE(BeginUntaught());
  }

  static Handle<FightUICommonPanel> Panel() { return GameUIRoots::Get<FightUICommonPanel>(); }
  static Handle<EntityPlayerMain> Hero() { return AppGlobal::m_MainPlayer; }
  static Handle<EntityBase> Foe() {
    auto& foes = BattleLogicManager::Instance()->enimyEntities;
    return foes.empty() ? nullptr : Handle<EntityBase>(foes.front());
  }
  static void Tell(XoqTriggerActionType action) { XoqEventManager::SendToLevel("LevelEvents", action, {}); }
  // A heavy blow stops everything for an instant.
  static void Strike(Handle<EntityBase> whom, Handle<EntityBase> by) {
    whom->BeHitted(by, DataManager::Instance()->GetSkillHurt(5011, 1), whom->GetPos(), true, 0, false);
  }

  static bool IsFighting() {
    return Panel() && Panel()->control->tAllStateRoot[0]->ActiveInHierarchy() && Time::timeScale == 1 &&
           !AreMonstersPaused() && !TimerBehaviour::isPause && InputManager::JoyStickEnable;
  }
  // What a player presses who wants to go on.
  bool Press() {
    auto guide = GameUIRoots::Get<GuideFightingPanel>();
    auto button = guide && Hands::Obstacle(guide->Taught()).empty() ? guide->Taught() : Handle<SceneObject>();
    for (const char* way : {"btnLeftNo", "btnMiddleYes", "btnSignleYes", "btnNo", "btnToPause", "BtnReward", "SkipBtn",
                            "BtnSkip", "btnMainCity", "goMask"})
      if (!button) button = WayHome::Find(*GameUIRoots::Instance->object, way);
    if (!button) return false;
    did_ += ", " + button->name;
    Hands::Click(button);
    return true;
  }

  // Whenever it doesn't, there is something to press within ten seconds.
  bool GoesOn() {
    constexpr double kPatience = 10;  // s
    double last = Time::unscaledTime, next = 0;
    bool isDecided = false;
    auto isOver = [] { return IsFighting() || WayHome::IsInCity(); };
    return Play([&] {
      const double now = Time::unscaledTime;
      if (now < next) return false;
      next = now + 0.5;
      const bool wasDecided = std::exchange(isDecided, static_cast<bool>(GameUIRoots::Get<InstanceResultScreen>()));
      if (LoadingPanel::IsLoading || MoviePlayScreen::isPlayMovie || isDecided != wasDecided || Press()) last = now;
      return isOver() || now - last > kPatience;
    }, 120) && isOver();
  }

  static void Teach() {  // what he learns next stops the time until he has pressed it
    static Data::FightGuide lesson;
    lesson.set_is_pause(1);
    lesson.set_guide_msg("Msg_Attack");
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_GuideEvent, 0, Ptr<Data::FightGuide>(&lesson));
  }

  void LiveThrough(uint32 seed) {
    using Step = std::pair<const char*, std::function<void()>>;
    const Step steps[] = {
        {"a boss's warning", [] { Panel()->PlayWarning("briar_king", 121); }},
        {"a chest", [] { LuckyDrawControl::ShowUI({}, Hero()->GetPos() + Vector3::forward, 2, 0, nullptr); }},
        {"Esc", [] { Hands::Press(Keys::Escape); }},
        {"another window", [] { World::SendFocus(false), World::SendFocus(true); }},
        {"a talk", [] { PlotManager::TriggerPlot(101101); }},
        {"a lesson", Teach},
        {"a film", [] { MoviePlayScreen::PlayMoive("Movie/Tlimeline_World_concept.mp4", 0, nullptr); }},
        {"a cutscene", [] { XoqComplexLevelConfig::Instance()->levelLogicInterface->PlayTimeline("none", 3, -1); }},
        {"a white display", [] { BlankWhitePanel::FadeInThenFadeOut(); }},
        {"a question", [] { QuitAppDialog::Instance->showDialogWithTwoBtn("", nullptr, nullptr); }},
        {"a heavy blow", [] { Strike(Foe(), Hero()); }},
        {"a heavy blow of a foe", [] { Strike(Hero(), Foe()); }},
        {"slow motion", [] { BattleSceneManager::Instance()->WitchTime(Hero(), 0.2f, 2); }},
        {"victory", [] { Tell(XoqTriggerActionType::LevelFinish); }},
        {"defeat", [] { Tell(XoqTriggerActionType::LevelLost); }},
        {"death", [] { Hero()->DirectDie(); }},
    };
    chance_.seed(seed);
    did_.clear();
    if (WayHome::IsInCity()) ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
    ASSERT_TRUE(GoesOn()) << "before the day" << did_;
    for (int32 left = 4; left > 0; left--) {
      auto& [name, begin] = steps[chance_() % std::size(steps)];
      did_ += std::string(", ") + name;
      Guard(name, begin);
      constexpr double kPauses[] = {0, 0.05, 0.3, 1, 3};  // s
      Wait(kPauses[chance_() % std::size(kPauses)]);
    }
    ASSERT_TRUE(GoesOn()) << did_;
  }

 private:
  std::mt19937 chance_;
  std::string did_;
};

TEST_F(FightGoesOn, WhateverMeets) {
  PlayDays(6, [this](uint32 seed) { LiveThrough(seed); });
}

}  // namespace
