// Whatever begins in a fight, and whatever meets it there: the fight goes on, or shows something that can be pressed.
#include <random>

#include "app/loading/LoadingPanel.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "battle/skill/ElementResist.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_drop_item.pb.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "data/data_fight_guide.pb.h"
#include "engine/scene/Device.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/guide/GuideFightingPanel.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "net/send/Levels.h"
#include "player/MotionState.h"
#include "player/input/InputManager.h"
#include "story/MoviePlayScreen.h"
#include "story/PlotManager.h"
#include "tests/account/Road.h"
#include "ui/BlankWhitePanel.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/QuitAppDialog.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

// Sets off random events in the middle of a fight and checks that the player is not left stuck.
// Each day reseeds the random numbers, enters a level if he is in the city, lets the fight run for
// a while, then begins up to four events with short or no pauses between them. GoesOn() then waits
// for a running fight, a waiting soul or the city, pressing whatever can be pressed on the way. If
// he is still in battle after that, Obeys() checks that he walks and strikes. Everything done is
// gathered in did_, which Told() puts into the failure message.
class FightGoesOn : public Road {
 protected:
  void SetUp() override {
    Road::SetUp();
    ASSERT_NO_FATAL_FAILURE(BeginUntaught());
  }

  static Handle<FightUICommonPanel> Panel() { return GameUIRoots::Get<FightUICommonPanel>(); }
  static Handle<EntityPlayerMain> Hero() { return AppGlobal::m_MainPlayer; }
  // The first in the list, or null when the list is empty. It is looked up at each call, so an
  // event meets whoever stands first at that moment.
  static Handle<EntityBase> Foe() {
    auto& foes = BattleLogicManager::Instance()->enimyEntities;
    return foes.empty() ? nullptr : Handle<EntityBase>(foes.front());
  }
  static void Tell(XoqTriggerActionType action, const std::vector<std::string>& words = {}) {
    XoqEventManager::SendToLevel("LevelEvents", action, words);
  }
  // A heavy blow stops everything for an instant.
  static void Strike(Handle<EntityBase> whom, Handle<EntityBase> by) {
    whom->BeHitted(by, DataManager::Instance()->GetSkillHurt(5011, 1), whom->GetPos(), true, 0, false);
  }

  // All of this must hold at once. The panel is tested first because the next term reads through
  // it, and a time scale of exactly 1 means that slow motion doesn't count as fighting yet.
  static bool IsFighting() {
    return Panel() && Panel()->control->tAllStateRoot[0]->ActiveInHierarchy() && Time::timeScale == 1 &&
           !AreMonstersPaused() && !TimerBehaviour::isPause && InputManager::JoyStickEnable;
  }
  // There are no buttons until he has gone there.
  static bool SoulWaits() {
    // IsFighting() asks for the buttons and so can't hold here. Being free to walk to the glowing
    // soul counts as going on instead.
    auto soul = SceneDropingManager::Instance()->DOAEffCtrl;
    return soul && soul->LoopEffect->ActiveInHierarchy() && InputManager::JoyStickEnable;
  }
  // A frame passes after each change, so the game sees the pointer arrive, press, move and release
  // one after the other. Without them, press and release would fall together and nothing would be
  // dragged.
  static void SwipeRight() {
    const Vector2 from{Display::width / 2.0f, Display::height / 2.0f};
    Input::SetMousePosition(from), World::Advance(Hands::frame);
    Input::SetKey(Keys::MouseLeft, true), World::Advance(Hands::frame);
    Input::SetMousePosition(from + Vector2{300, 0}), World::Advance(Hands::frame);
    Input::SetKey(Keys::MouseLeft, false), World::Advance(Hands::frame);
  }
  // What a player presses who wants to go on.
  bool Press() {
    // The button that a lesson points at comes first, but only if nothing covers it. Otherwise the
    // names below are tried.
    auto guide = GameUIRoots::Get<GuideFightingPanel>();
    auto button = guide && Hands::Obstacle(guide->Taught()).empty() ? guide->Taught() : Handle<SceneObject>();
    // The order is the preference: the first name found wins, and the rest are skipped once there
    // is a button.
    for (const char* way : {"btnLeftNo", "btnMiddleYes", "btnSignleYes", "btnYes", "btnToPause", "BtnReward", "SkipBtn",
                            "BtnSkip", "btnMainCity", "goMask", "Hit", "sSlider"})
      if (!button) button = WayHome::Find(*GameUIRoots::Instance->object, way);
    if (!button) return false;
    did_ += ", " + button->name;
    // The slider has to be dragged, while the others take a click.
    button->name == "sSlider" ? SwipeRight() : Hands::Click(button);
    return true;
  }

  // The assertions stream this only when they fail, so it describes the game at the moment of
  // failure.
  std::string Told() const {  // what has been done, and what stands now
    std::string text = did_ + "\ntime " + std::to_string(Time::timeScale);
    auto add = [&](bool is, const char* what) { text += is ? std::string(", ") + what : ""; };
    add(TimerBehaviour::isPause, "timers stand"), add(AreMonstersPaused(), "foes stand");
    add(!InputManager::JoyStickEnable, "no joystick");
    if (Hero()) text += ", he is in " + Hero()->CurrentMotionState;
    // Both arguments are worked out before add() is called, so the second needs its own test for
    // the panel.
    add(!Panel(), "no panel"), add(Panel() && !Panel()->control->tAllStateRoot[0]->ActiveInHierarchy(), "no buttons");
    for (auto& row : ScreenRow::All())
      if (GameUIRoots::GetUI(row.name)) text += ", " + std::string(row.name);
    return text;
  }

  // Whenever it doesn't, there is something to press within 15 seconds: films show something for ten.
  bool GoesOn() {
    constexpr double kPatience = 15;  // s
    // Unscaled time keeps running when the game's time scale is 0. With scaled time, a frozen game
    // would never use up its patience.
    double last = Time::unscaledTime, next = 0;
    bool isDecided = false;
    auto isOver = [] { return IsFighting() || SoulWaits() || WayHome::IsInCity(); };
    return Play(
               [&] {
                 const double now = Time::unscaledTime;
                 // Looks only twice a second, which leaves a pressed button time to act before the
                 // next press.
                 if (now < next) return false;
                 next = now + 0.5;
                 // The result screen coming or going counts as progress once. While it merely
                 // stands there, the patience runs on.
                 const bool wasDecided =
                     std::exchange(isDecided, static_cast<bool>(GameUIRoots::Get<InstanceResultScreen>()));
                 const bool isWaiting =
                     GameUIRoots::Instance->netWaitting->goBoxCollider->ActiveInHierarchy();  // for a lost link
                 const bool isPicking =
                     isDecided && InputManager::JoyStickEnable && Time::timeScale > 0;  // walks to the loot
                 // The order matters: Press() is reached only if nothing before it holds, so
                 // nothing is pressed during loading, a film or a wait for the link. Any of these
                 // starts the patience anew. If the last sign came at 40 s, the look at 55 s still
                 // passes, as 15 is not more than 15, and the one at 55.5 s gives up.
                 if (isWaiting || isPicking || LoadingPanel::IsLoading || MoviePlayScreen::isPlayMovie ||
                     isDecided != wasDecided || Press())
                   last = now;
                 // Ends on success and on lost patience alike, which is why isOver() is asked once
                 // more after Play().
                 return isOver() || now - last > kPatience;
               },
               120) &&
           isOver();
  }

  static void KillFoes() {
    auto logic = BattleLogicManager::Instance();
    // Goes through a copy, since killing may change the list itself. Foes without an object in the
    // scene are passed over.
    for (auto& foe : std::vector(logic->enimyEntities))
      if (foe->m_EntityGo) logic->KillMonster(foe->GetUnitInfo()->property_id);
  }
  // A hero who is strong enough: whoever comes falls, and he goes on to the next.
  static void Conquer() {
    auto logic = BattleLogicManager::Instance();
    // The button is a switch, so it is pressed only while the stage is 0. A second press would
    // turn the automatic fight off again and leave him standing.
    if (Panel() && !logic->EnimyExist() && AppGlobal::iAutoFightStage == 0) Panel()->ClickAutoFightButton();
    KillFoes();
  }

  static void ConquerFor(double seconds) {
    // The comma runs Conquer at each look and then gives the result screen as the answer, so this
    // ends early once the fight is decided.
    PlayAlone([] { return Guard("a fight", Conquer), GameUIRoots::Get<InstanceResultScreen>(); }, seconds);
  }
  static void Invade() {  // another player's likeness
    Tell(XoqTriggerActionType::Level_GetBossInvadesInfo, {"3", "1"});
    Wait(0.5);
    Tell(XoqTriggerActionType::Level_ShowBOSSInvades, {"302", "1", "100"});
  }

  void Enter(int32 level) {
    auto hasEntered = [] { return IsIn(GameAppState::BattlePVE); };
    // Up to three tries of 20 s each. The level is set and the request sent anew every time,
    // because a cut link may have swallowed the last one.
    for (int32 tries = 3; tries > 0 && !hasEntered(); tries--) {  // the link may just have been cut
      Store()->SetInstEnterId(level);
      CClientSendMessage::SendInstanceEnter();
      Play(hasEntered, 20);
    }
    ASSERT_TRUE(hasEntered()) << level;
    did_ += " in " + std::to_string(level);
  }

  // Turns into the wolf, or draws a pistol.
  static void Use(int32 outfit, int32 style) {
    // Null when he has no outfit or nothing under key 1. The model is exchanged only if the wanted
    // row isn't the one he carries.
    auto* carried = Hero()->fashionInfo ? Hero()->fashionInfo->weaponFashionDic.Find(1) : nullptr;
    auto row = DataManager::Instance()->GetFashionDataById(outfit);
    if (!carried || *carried != row) {
      Hero()->fashionInfo = MakeShared<LoadFashionInfo>(row);
      Hero()->SwitchActualModelByTest(Hero()->roleInfo->property_id, style);
    }
    // Filled at each call, even if the outfit stays, so that the key pressed next finds it full.
    Hero()->roleInfo->SetAnger(200);
    Hands::Press('1');
  }

  // Whatever lies below his fingers, and it meets whatever he has just begun.
  void PressKeys() {
    // '1' stands here twice and so comes up in 2 of 12 draws.
    constexpr int32 kKeys[] = {
        '1', '1', 'q', 'x', 'f', '2', '3', '4', Keys::Tab, Keys::Space, Keys::MouseLeft, Keys::MouseLeft + 1};
    for (int32 left = 8; left > 0; left--) {
      Hands::Press(kKeys[chance_() % std::size(kKeys)]);
      // Between 0 and 0.9 s in steps of a tenth: a draw of 37 gives 0.7 s. At 0 the next key
      // follows at once.
      Wait(static_cast<double>(chance_() % 10) / 10);
    }
  }

  static void Teach() {  // what he learns next stops the time until he has pressed it
    // Static because the message carries a pointer to it, which stays valid for whoever keeps it
    // after this returns.
    static Data::FightGuide lesson;
    lesson.set_is_pause(1);
    lesson.set_guide_msg("Msg_Attack");
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_GuideEvent, 0, Ptr<Data::FightGuide>(&lesson));
  }

  static void Load(Handle<EntityBase> whom, ELEMENT_RESIST_TYPE type) {
    whom->GetUnitInfo()->erEntity()->ERRecord(type, 100000);
  }
  // As long as the fight goes on, he walks wherever his player wants him to, and strikes.
  void Obeys() {
    // Pressed only while the automatic fight is on, since the button would otherwise start it. It
    // looks three times, 1.1 s apart, even if the first look finds it off.
    for (int32 tries = 0; tries < 3 && Panel(); tries++) {  // it may just begin anew
      if (AppGlobal::iAutoFightStage != 0) Panel()->ClickAutoFightButton();
      Wait(1.1);
    }
    // Asked again before each use of the hero, as he or the fight may be gone after any wait.
    auto stands = [] { return IsFighting() && Hero() && Hero()->m_EntityGo; };
    double far = 0;
    // Up to six rounds, because a single one may be spoiled by something that comes up meanwhile.
    // Once the level is left or decided, there is no walk left to judge.
    for (int32 round = 0; round < 6 && far < 0.5; round++) {
      Guard("a fight", KillFoes);
      Wait(2);
      if (!GoesOn() || !IsIn(GameAppState::BattlePVE) || GameUIRoots::Get<InstanceResultScreen>()) return;
      // Four directions, as a wall may block some of them. The longest way counts, and more than
      // 0.5 in one of them is enough.
      for (int32 key : {'w', 's', 'a', 'd'}) {
        if (!stands()) break;
        const Vector3 before = Hero()->GetPos();
        Input::SetKey(key, true), Wait(0.7), Input::SetKey(key, false), Wait(0.1);
        if (stands()) far = std::max<double>(far, Vector3::Distance(before, Hero()->GetPos()));
      }
    }
    // If the fight has just stopped, standing still proves nothing.
    if (!stands()) return;
    EXPECT_GT(far, 0.5) << "he doesn't walk" << Told();
    if (Hero()->CurrentMotionState == MotionState::RIDING) return;  // his mount strikes
    bool strikes = false;
    // Presses at 0, 4 and 8, so about every 0.2 s, but looks every 0.05 s, since the attack state
    // may be short.
    for (int32 i = 0; i < 12 && !strikes; i++) {
      if (i % 4 == 0) Hands::Press(Keys::MouseLeft);
      Wait(0.05);
      strikes = Hero() && Hero()->CurrentMotionState.find("ATTACK") != std::string::npos;
    }
    if (stands()) EXPECT_TRUE(strikes) << "he doesn't strike" << Told();
  }

  void LiveThrough(uint32 seed) {
    using Step = std::pair<const char*, std::function<void()>>;
    // The hero, the foe and the panel are looked up when a step runs, not when this table is
    // built.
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
        {"a cut link", [this] { server.Cut(); }},
        {"the fall of all foes", Conquer},
        {"the next fight", [] { ConquerFor(5); }},
        {"an invader", Invade},
        {"the grey wolf", [] { Use(5503, 0); }},
        {"a second weapon", [] { Use(5504, 1); }},
        {"quick fingers", [this] { PressKeys(); }},
        {"frost", [] { Load(Hero(), ELEMENT_RESIST_TYPE::ICE); }},
        {"fire", [] { Load(Hero(), ELEMENT_RESIST_TYPE::FIRE); }},
        {"a shock", [] { Load(Hero(), ELEMENT_RESIST_TYPE::ELECTRIC); }},
        {"frost for a foe", [] { Load(Foe(), ELEMENT_RESIST_TYPE::ICE); }},
        {"a hero by himself", [] { Panel()->ClickAutoFightButton(); }},
        {"the lock", [] { Hands::Press(Keys::MouseLeft + 2); }},
    };
    constexpr int32 kLevels[] = {1011, 1013, 1022, 1023, 1031, 1032, 1035, 1036};
    // Every draw of the day comes from this seed, those in PressKeys() too. An added or removed
    // draw shifts all that follow it.
    chance_.seed(seed);
    did_.clear();
    // A day that doesn't begin in the city goes on in the fight that the day before left behind.
    if (WayHome::IsInCity()) ASSERT_NO_FATAL_FAILURE(Enter(kLevels[chance_() % std::size(kLevels)]));
    constexpr double kBegun[] = {0, 0, 10, 30, 60};  // s; later there are gates, films and souls
    // 0 stands twice, so two days in five begin their events without this head start.
    ConquerFor(kBegun[chance_() % std::size(kBegun)]);
    // Checked before any event, so that trouble in the level itself isn't blamed on the events.
    ASSERT_TRUE(GoesOn()) << "before the day" << Told();
    // 0 and 1 leave him as he is, 2 makes him the wolf and 3 gives him pistols, so half of the
    // days keep his own shape.
    if (const uint32 shape = chance_() % 4; shape > 1 && IsIn(GameAppState::BattlePVE)) {
      did_ += shape == 2 ? ", as the wolf" : ", with pistols";
      Guard("another shape", [shape] { shape == 2 ? Use(5503, 0) : Use(5504, 1); });
    }
    // The same event may be drawn twice. Leaving the battle ends the loop early.
    for (int32 left = 4; left > 0 && IsIn(GameAppState::BattlePVE); left--) {
      auto& [name, begin] = steps[chance_() % std::size(steps)];
      // Noted before it begins, so that a step that fails is already in the message.
      did_ += std::string(", ") + name;
      Guard(name, begin);
      // The short pauses let the next event meet one that is still under way, and the long ones
      // let it settle first.
      constexpr double kPauses[] = {0, 0.05, 0.3, 1, 3};  // s
      Wait(kPauses[chance_() % std::size(kPauses)]);
    }
    ASSERT_TRUE(GoesOn()) << Told();
    if (IsIn(GameAppState::BattlePVE)) Obeys();
  }

 private:
  std::mt19937 chance_;
  // Cleared at the start of each day, then added to by Enter(), Press() and LiveThrough() in the
  // order in which things happen.
  std::string did_;
};

TEST_F(FightGoesOn, WhateverMeets) {
  PlayDays(6, [this](uint32 seed) { LiveThrough(seed); });
}

}  // namespace
