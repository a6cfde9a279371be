/*
 * Runs the timers, the endurance, break and energy gauges and two bars through simulated frames
 * and compares their state at chosen moments. Each test sets a gauge, opens a status on it and
 * then moves time with World::Advance or AdvanceFor, since the timed parts progress in frames. The
 * first tests use the shared EnduranceTimer directly, and recovery of an EnduranceSystem is shown
 * to be a timer there too. Many expectations allow for a first frame that starts a clock without
 * counting towards it.
 */
#include "app/AppGlobal.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceSystem4Boss.h"
#include "battle/skill/EnduranceTimer.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/EnergyView.h"
#include "data/data_role_BSstate.pb.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"
#include "net/StoreRecords.h"
#include "tests/battle/Battle.h"
#include "ui/bars/BreakAnimBarUI.h"

namespace {

constexpr int32 kForever = std::numeric_limits<int32>::max();

class TimersTest : public testing::Test {
 protected:
  // A tick appends the key to the log and the end appends a slash and the key, so one string shows
  // both what ran and in which order. The callback keeps the bare pointer, so a key has to outlive
  // its timer; the tests pass literals.
  void Start(const char* key, float delay, float rate, int32 count, bool ignoreTimeScale = false) {
    EnduranceTimer::Instance()->StartTimer(delay, rate, count, Action<float>([this, key](float) { log += key; }),
                                           Action<>([this, key] { log += std::string("/") + key; }), ignoreTimeScale,
                                           key);
  }
  std::string Play(int32 frames, float seconds = 0.25f) {
    // Cleared first, so the result holds just what happened in these frames.
    log.clear();
    while (frames-- > 0) World::Advance(seconds);
    return log;
  }
  std::string log;
};

TEST_F(TimersTest, TickAndFinish) {
  Start("a", 0, 0, 2);     // from the second frame on
  Start("b", 0, 0, 0);     // its end alone
  Start("c", 0, 0.5f, 2);  // when more than that has passed
  EXPECT_EQ(Play(1), "/b");
  // Timers run from the latest started to the earliest, hence c before a.
  EXPECT_EQ(Play(1), "ca");
  EXPECT_EQ(Play(1), "a/a");
  EXPECT_EQ(Play(1), "");
  // c ticked in the second frame. In the fourth exactly 0.5 s have passed since then, which is not
  // yet more than its rate, so the second tick comes in the fifth, at 0.75 s.
  EXPECT_EQ(Play(1), "c/c");
  EXPECT_EQ(Play(4), "");
}

TEST_F(TimersTest, StandStillWithTheGameOrWithTheFight) {
  Start("a1", 0, 0, kForever);
  Start("a2", 0, 0, kForever, true);
  Play(1);
  // With the time scale at zero, a1 stops and a2, which was started to ignore the scale, goes on.
  Time::timeScale = 0;
  EXPECT_EQ(Play(1), "a2");
  // No timer is called "a", yet a1 starts ticking again: the key is matched against a part of the
  // name.
  EnduranceTimer::Instance()->SetTimeDataIgnoreTimerScale("a", true);
  EXPECT_EQ(Play(1), "a2a1");
  // The pause holds timers whether or not they ignore the time scale.
  EnduranceTimer::isPause = true;
  EXPECT_EQ(Play(1), "");
  EnduranceTimer::isPause = false;
  EXPECT_EQ(Play(1), "a2a1");
}

TEST_F(TimersTest, CanBeStartedAndRemovedByOneAnother) {
  auto timers = EnduranceTimer::Instance();
  Start("x", 0, 0, kForever);
  Start("x", 0, 0, kForever);
  // This timer is started last and so runs first in the frame. It removes both timers named x
  // before they can log anything, then itself in the middle of its own callback, and adds another
  // while the timers are being gone through.
  timers->StartTimer(0, 0, kForever, Action<float>([this, timers](float) {
                       timers->RemoveTimer("x");
                       timers->RemoveTimer("self");
                       Start("new", 0, 0, 1);
                     }),
                     nullptr, false, "self");
  EXPECT_EQ(Play(2), "");
  // The new timer appears once, which shows that the one that starts it did not run a second time.
  EXPECT_EQ(Play(3), "new/new");
}

TEST_F(TimersTest, EndWithTheirGauge) {
  {
    // The inner scope destroys the gauge while its recovery is still running. The timer must be
    // gone after the next frame, or it would go on working on a dead gauge.
    EnduranceSystem gauge;
    gauge.Init(1, true, 100, 1, -1);
    gauge.SetCurEndurance(0);
    gauge.EnterNatureRecover(nullptr);
    Play(2);
    EXPECT_EQ(EnduranceTimer::Instance()->Count(), 1);
  }
  Play(1);
  EXPECT_EQ(EnduranceTimer::Instance()->Count(), 0);
}

class EnduranceTest : public BattleTest {
 protected:
  EnduranceTest() {
    // A gauge in stance 1 with a maximum of 200 that wins back 10 points a second.
    gauge.Init(1, true, 200, 10, -1);
    World::Advance(0);
  }
  void Pass(int32 frames, float seconds = 0.1f) {
    while (frames-- > 0) World::Advance(seconds);
  }
  EnduranceSystem gauge;
};

TEST_F(EnduranceTest, CostsAndGains) {
  gauge.SetCurEndurance(20);
  // A cost may exceed what is left: 30 is granted with 20 in the gauge, and the deduction below
  // then stops at zero.
  EXPECT_TRUE(gauge.UseEnduranceProactive(30, PREVIEW_BREAK::RED, true));
  EXPECT_FLOAT_EQ(gauge.MaxPreview, 24);
  gauge.DeductEndurance(30, false);
  EXPECT_EQ(gauge.CurEndurance(), 0);
  // With an empty gauge an action of one's own is refused, and so is a reaction that asks for a
  // preview. A reaction without one still passes, and the preview stays at 24 throughout.
  EXPECT_FALSE(gauge.UseEnduranceProactive(1, PREVIEW_BREAK::RED, true));
  EXPECT_FALSE(gauge.UseEnduranceReactive(1, PREVIEW_BREAK::WHITE, true));
  EXPECT_TRUE(gauge.UseEnduranceReactive(1, PREVIEW_BREAK::NONE, true));
  EXPECT_FLOAT_EQ(gauge.MaxPreview, 24);

  // Amounts below one are shares of the maximum, 0.5 * 200 = 100, while from one on they are
  // points, so 1 leads to 101. The result tells whether the gauge is now full: 101 + 150 is cut to
  // 200 and returns true.
  EXPECT_FALSE(gauge.RecoverEndurance(0.5f));  // a share
  EXPECT_EQ(gauge.CurEndurance(), 100);
  EXPECT_FALSE(gauge.RecoverEndurance(1));
  EXPECT_EQ(gauge.CurEndurance(), 101);
  EXPECT_TRUE(gauge.RecoverEndurance(150));
  EXPECT_EQ(gauge.CurEndurance(), 200);

  // With true the deduction may go below zero: 200 - 250 = -50. The lock then allows use even at
  // that value.
  gauge.DeductEndurance(250, true);
  EXPECT_EQ(gauge.CurEndurance(), -50);
  gauge.EnableEnduranceLock = true;
  EXPECT_TRUE(gauge.CanUseEndurance());
}

TEST_F(EnduranceTest, APartOfACostCanBeWonBack) {
  // The bonus starts when 95 of 100 are filled and brings 115. Below that the result is just what
  // has been filled, so 94 stays 94.
  const struct { float filled, won; } cases[] = {{94, 94}, {95, 115}, {100, 115}, {0, 0}};
  for (auto& [filled, won] : cases) {
    gauge.MaxPreview = 100;
    gauge.CurPreview = filled;
    EXPECT_FLOAT_EQ(gauge.TriggerVariant(), won) << filled;
  }

  int32 ticks = 0;
  // The lambda returns the length of the window in seconds: 1 normally, 0.9 after a hit that came
  // before it.
  auto open = [&] { return gauge.TriggerPreviewWhite(30, Action<float>([&](float) { ticks++; })); };
  gauge.MaxPreview = 100;
  EXPECT_FLOAT_EQ(open(), 1);
  gauge.TriggerHit();  // too late for a head start
  // Natural recovery can't begin while a preview is open.
  EXPECT_FALSE(gauge.EnterNatureRecover(nullptr));
  Pass(6);
  // Six frames bring five ticks, since the first starts the clock. Half of the second has then
  // passed, so half of the preview is filled.
  EXPECT_EQ(ticks, 5);
  EXPECT_NEAR(gauge.CurPreview, 50, 0.01f);
  // Breaking the window closes it but keeps MaxPreview, so the next one can be opened without
  // setting it again.
  EXPECT_TRUE(gauge.BreakPreview(PREVIEW_BREAK::WHITE));
  EXPECT_FALSE(gauge.BInPreviewStatus());
  EXPECT_EQ(gauge.MaxPreview, 100);

  // A hit before the opening gives a tenth as a head start: 10 of 100 are filled at once and the
  // window is 0.1 s shorter.
  gauge.TriggerHit();
  EXPECT_FLOAT_EQ(open(), 0.9f);
  EXPECT_FLOAT_EQ(gauge.CurPreview, 10);
  Pass(12);  // full for a moment
  EXPECT_EQ(gauge.CurPreview, 100);
  // Unlike a break, running out clears MaxPreview as well.
  Pass(4);
  EXPECT_FALSE(gauge.BInPreviewStatus());
  EXPECT_EQ(gauge.MaxPreview, 0);
}

TEST_F(EnduranceTest, RecoversByItselfWhateverTheFrameRate) {
  // Two seconds at 10 points a second must give 20 points, whether they are made of 4 long frames
  // or of 200 short ones.
  for (float frame : {0.5f, 0.01f}) {
    gauge.SetCurEndurance(100);
    EXPECT_TRUE(gauge.EnterNatureRecover(nullptr));
    // A tiny frame to start the clock, so that the full two seconds after it count.
    World::Advance(0.001f);
    // Rounded, because a plain cast would lose a frame if the quotient came out just below a whole
    // number.
    Pass(static_cast<int32>(std::lround(2 / frame)), frame);
    EXPECT_NEAR(gauge.CurEndurance(), 120, 0.01f) << frame;
  }
  // Ten seconds would bring 100 points to the 120, but recovery stops at the maximum and leaves
  // its status.
  Pass(20, 0.5f);
  EXPECT_EQ(gauge.CurEndurance(), 200);
  EXPECT_FALSE(gauge.BInNatureRecoverStatus);
}

TEST_F(EnduranceTest, ANewFightLeavesNothingOfTheLast) {
  gauge.SetCurEndurance(0);
  gauge.EnterNatureRecover(nullptr);
  Pass(3);
  // Init has to drop the recovery that is still running. If it lived on beside the new one, the
  // second measured below would bring 20 points instead of 10.
  gauge.Init(1, true, 200, 10, -1);
  gauge.SetCurEndurance(0);
  gauge.EnterNatureRecover(nullptr);
  Pass(1, 0.001f);
  Pass(10);
  EXPECT_NEAR(gauge.CurEndurance(), 10, 0.01f);
}

TEST_F(EnduranceTest, StaggersBelowZero) {
  std::string played;
  auto stagger = [&](float seconds, const char* anim) {
    gauge.SwitchStaggerStatus(seconds, anim, Action<std::string>([&](std::string name) { played += name; }));
  };
  gauge.SetCurEndurance(0);
  // An endurance of exactly zero is not enough to stagger; it has to be negative. The call with
  // "no" therefore has no effect.
  gauge.PreEnterStaggerStatus();
  EXPECT_FALSE(gauge.BInStagger());
  stagger(0.1f, "no");
  gauge.SetCurEndurance(-1);
  gauge.PreEnterStaggerStatus();
  EXPECT_TRUE(gauge.BInStagger());
  stagger(0.5f, "up");
  // A stagger that is under way can't be restarted or shortened: with 0.1 s it would be over
  // before the check after four frames.
  stagger(0.1f, "again");
  Pass(4);
  EXPECT_TRUE(gauge.BInStagger());
  Pass(3);
  EXPECT_FALSE(gauge.BInStagger());
  EXPECT_EQ(played, "up");
}

TEST_F(EnduranceTest, RemembersTheStanceToGoBackTo) {
  // The stance given to Init is the first one to go back to.
  EXPECT_EQ(gauge.EnduranceRecoverStatus(), 1);
  gauge.SetCurStatus(2);
  gauge.AutoSwitchStatus();
  EXPECT_EQ(gauge.EnduranceRecoverStatus(), 2);
  EXPECT_EQ(gauge.LastStatus, 2);
  // The stance for recovery has followed the change to 2, but the switch for an attack still names
  // 1.
  EXPECT_EQ(gauge.AtkSwitchStatus(), 1);
}

TEST(BossEnduranceTest, HitsTakeFromItsValueAndItsCeiling) {
  // The limit comes off the ceiling, together with whatever part of the hit the value can't take.
  // In the first case 50 against 30 leaves 20, so the ceiling falls by 20 + 10 to 70. Status 0
  // means that some value is left, 1 that it is used up, 2 that the ceiling is gone too. The value
  // is not cut to a lowered ceiling: in the third case 90 stays above 80.
  const struct {
    float cur, hit, limit;  // the ceiling is 100
    float maxAfter, curAfter;
    int32 status;
  } cases[] = {{30, 50, 10, 70, 0, 1}, {30, 5, 40, 60, 25, 0}, {100, 10, 20, 80, 90, 0}, {30, 200, 0, 0, 0, 2}};
  for (auto& c : cases) {
    EnduranceSystem4Boss gauge;
    gauge.Init(100);
    gauge.SetCurEndurance(c.cur);
    gauge.DeductEndurance(c.hit, c.limit);
    EXPECT_EQ(gauge.MaxEndurance(), c.maxAfter) << c.hit;
    EXPECT_EQ(gauge.CurEndurance(), c.curAfter) << c.hit;
    EXPECT_EQ(gauge.StatusId(), c.status) << c.hit;
  }
}

// Two bosses and a rat stagger at once; none ends the stagger or the rest of another.
TEST(BossEnduranceTest, RecoversByItselfAndRests) {
  EnduranceSystem4Boss boss, other;
  EnduranceSystem rat;
  std::string exits;
  auto exit = Action<std::string>([&](std::string name) { exits += name; });
  boss.Init(200);
  other.Init(200);
  rat.Init(1, true, 100, 1, -1);
  World::Advance(0);
  // The boss loses its value and its whole ceiling, status 2, while the other keeps a ceiling of
  // 150 and gets status 1.
  boss.DeductEndurance(500, 0);
  other.DeductEndurance(200, 50);
  rat.SetCurEndurance(-1);
  rat.PreEnterStaggerStatus();
  boss.EnterStaggerStatus(1, 0.5f, "a", exit);
  boss.EnterStaggerStatus(9, 0.5f, "no", exit);  // in the same status: goes on
  other.EnterStaggerStatus(2, 0.5f, "b", exit);
  rat.SwitchStaggerStatus(1.5f, "c", exit);

  World::AdvanceFor(1.3f, 0.1f);
  EXPECT_EQ(exits, "a");
  // The stagger ends with half of the first maximum, 0.5 * 200, given back to both ceiling and
  // value.
  EXPECT_EQ(boss.MaxEndurance(), 100);
  EXPECT_EQ(boss.CurEndurance(), 100);
  EXPECT_EQ(boss.StatusId(), 0);
  // A rest follows the stagger, during which hits take nothing.
  boss.DeductEndurance(10, 10);
  EXPECT_EQ(boss.CurEndurance(), 100);
  World::AdvanceFor(1.2f, 0.1f);
  EXPECT_EQ(exits, "acb");
  EXPECT_EQ(other.CurEndurance(), 150);  // its ceiling was higher than the share
  World::AdvanceFor(1, 0.1f);
  // The boss staggered for one second and the other for two, so by now the rest of the first is
  // over and that of the second is not.
  boss.DeductEndurance(10, 10);
  other.DeductEndurance(10, 10);
  EXPECT_EQ(boss.CurEndurance(), 90);
  EXPECT_EQ(other.CurEndurance(), 150);
}

TEST(BossEnduranceTest, WithoutItsCeilingItStaggersAnew) {
  EnduranceSystem4Boss boss;
  std::string exits;
  auto exit = Action<std::string>([&](std::string name) { exits += name; });
  boss.Init(100);
  World::Advance(0);
  // Leaves a value of 0 and a ceiling of 70, so the hit of 70 below removes exactly the rest of
  // it.
  boss.DeductEndurance(100, 30);
  boss.EnterStaggerStatus(1, 0.8f, "a", exit);
  World::AdvanceFor(0.6f, 0.1f);
  boss.DeductEndurance(70, 0);
  EXPECT_EQ(boss.StatusId(), 2);
  // The status has changed from 1 to 2, so this call starts a new stagger instead of being
  // ignored. The first would have ended after 0.8 s, but at 1.2 s nothing has been called, and "a"
  // never is.
  boss.EnterStaggerStatus(1, 0.8f, "b", exit);
  World::AdvanceFor(0.6f, 0.1f);
  EXPECT_EQ(exits, "");
  World::AdvanceFor(0.6f, 0.1f);
  EXPECT_EQ(exits, "b");
  // The share of 0.8 is taken of the first maximum of 100, not of the ceiling, which had fallen to
  // zero.
  EXPECT_EQ(boss.CurEndurance(), 80);
}

TEST(BreakTest, WindowsCloseByThemselvesOrWithTheBreak) {
  BreakSystem fighter, other;
  std::string log;
  auto note = [&](const char* text) { return Action<>([&log, text] { log += text; }); };
  World::Advance(0);
  fighter.EnterBreakStatus(0.5f, note("first"));
  other.EnterBreakStatus(2, nullptr);
  World::AdvanceFor(0.3f);
  // Opening the window again replaces the running one and its callback. It now closes at 0.3 + 0.5
  // = 0.8 s, so it is open at 0.7 s and shut at 0.9 s, and "first" is never logged.
  fighter.EnterBreakStatus(0.5f, note("second"));
  World::AdvanceFor(0.4f);
  EXPECT_TRUE(fighter.BInCanBreakStatus);
  World::AdvanceFor(0.2f);
  EXPECT_FALSE(fighter.BInCanBreakStatus);
  EXPECT_EQ(log, "second");
  EXPECT_TRUE(other.BInCanBreakStatus);

  // The switch hands over the animation's name at once, closes the window in which the fighter can
  // be broken and marks the animation as running.
  fighter.EnterBebrokenStatus(1, "fall");
  fighter.SwitchBebrokenStatus(Action<std::string>([&](std::string name) { log = name; }));
  EXPECT_EQ(log, "fall");
  EXPECT_FALSE(fighter.BInCanBeBrokenStatus);
  EXPECT_TRUE(fighter.BInBrokenAnimStatus);
  fighter.EnterBebrokenStatus(1, "fall");
  World::AdvanceFor(1.1f);
  EXPECT_FALSE(fighter.BInCanBeBrokenStatus);
  // The window closed about 0.1 s ago. An allowance of 0.3 s still covers that, an allowance of
  // zero doesn't.
  EXPECT_TRUE(fighter.CanBeBroken(0.3f));  // by who sees it later
  EXPECT_FALSE(fighter.CanBeBroken(0));
}

class BreakBarTest : public BattleTest {};

TEST_F(BreakBarTest, EndsWithTheHelplessness) {
  auto hero = MakeHero();
  AppGlobal::m_MainPlayer = hero.get();
  // Set by hand, since it is the bar that has to end this status, after three seconds, and then
  // destroy its own object. There is no target to follow here.
  hero->roleInfo->BreakLogic()->BInBrokenAnimStatus = true;
  auto bar = SceneObject::Create("bar");
  bar->Add<BreakAnimBarUI>()->SetFollowTarget(nullptr, false, hero.get());
  World::AdvanceFor(2.9f, 0.1f);
  EXPECT_TRUE(hero->roleInfo->BreakLogic()->BInBrokenAnimStatus);
  World::AdvanceFor(0.2f, 0.1f);
  EXPECT_FALSE(hero->roleInfo->BreakLogic()->BInBrokenAnimStatus);
  EXPECT_FALSE(bar);
}

class EnergyTest : public BattleTest {
 protected:
  EnergyTest() {
    // Half of the maximum, 500 of 1000, is enough to transform, which then uses 100 points a
    // second. A final skill costs 600 and cools down for 2000 ms. The ids 3 and 4 tell the tests
    // which of the two endings was reported.
    row.set_energy_condition(0.5f);
    row.set_energy_reduce(100);
    row.set_returnstatusid(3);
    row.set_finalstatusid(4);
    row.set_energy_cost(600);
    row.set_energy_cd(2000);
    gauge.onEnergyEnough2BSCallback = Action<>([this] { enough++; });
    gauge.onEnergyZeroCallback = Action<int32>([this](int32 status) { ended = status; });
    gauge.onEnergyZero4FinalCallback = Action<int32>([this](int32 status) { ended = status; });
    // Starts with 50 points plus a tenth of the maximum: 150.
    gauge.Init(1000, &row, {50, 0.1f});
  }
  // The order matters: gauge refers into hero, so hero has to be made first, and row, whose
  // address is given to Init, is destroyed after both.
  Data::RoleBSstate row;
  std::unique_ptr<EntityPlayerMain> hero = MakeHero();
  EnergySystem& gauge = *hero->roleInfo->EnergyLogic();
  int32 enough = 0, ended = 0;
};

TEST_F(EnergyTest, StaysWithinItsMaximum) {
  EXPECT_FLOAT_EQ(gauge.CurEnergy(), 150);
  const struct {
    float gain, energy;
    int32 calls;
  } cases[] = {{0.3f, 450, 0}, {1, 451, 0}, {-50, 401, 0}, {99, 500, 1}, {900, 1000, 2}, {-2000, 0, 2}};
  for (auto& [gain, energy, calls] : cases) {
    gauge.AddEnergy(gain);
    EXPECT_FLOAT_EQ(gauge.CurEnergy(), energy) << gain;
    EXPECT_EQ(enough, calls) << gain;
  }
  // With the energy set to 1 a cost of 500 is still accepted; once that is spent it no longer is.
  gauge.SetCurEnergy(1);
  EXPECT_TRUE(gauge.IsEnergyEnough(500));
  gauge.UseEnergy(500);
  EXPECT_FALSE(gauge.IsEnergyEnough(500));
}

TEST_F(EnergyTest, ATransformationLastsAsLongAsTheEnergy) {
  gauge.SetCurEnergy(200);
  gauge.TriggerStatus(false);
  EXPECT_EQ(gauge.curStatus(), EnergySystem::STATUS::DEFAULT);
  gauge.TriggerStatus(true);
  World::AdvanceFor(1.5f, 0.1f);
  // 1.4 s at 100 points a second take 140 of the 200.
  EXPECT_NEAR(gauge.CurEnergy(), 60, 1);  // the first frame doesn't count
  gauge.TriggerEnergyZeroCallback();      // too early
  EXPECT_EQ(gauge.curStatus(), EnergySystem::STATUS::BS);
  World::AdvanceFor(1, 0.1f);
  // The remaining 60 run out within this second. The gauge then leaves the transformation by
  // itself and reports the id to return to.
  EXPECT_EQ(gauge.curStatus(), EnergySystem::STATUS::NORMAL);
  EXPECT_EQ(ended, 3);
  gauge.TriggerStatus(true);  // with none
  World::AdvanceFor(1, 0.1f);
  EXPECT_EQ(gauge.curStatus(), EnergySystem::STATUS::NORMAL);
}

TEST_F(EnergyTest, ATransformationEndsWithAFinalSkillThatTakesAllEnergy) {
  // Hides the fixture's hero of the same name, while gauge still belongs to that one.
  auto hero = MakeHero();
  gauge.SetCurEnergy(700);
  gauge.TriggerStatus(true);
  gauge.TriggerFinalStatus(true);
  World::AdvanceFor(1, 0.1f);
  // The 600 of the skill and these 300 exceed the 700 there were, so nothing is left to stay
  // transformed on. The ending reported is therefore 3, not the 4 of a final skill alone.
  gauge.UseEnergy(300);  // somebody has struck him
  Guard("end", [&] { gauge.TriggerEnergyFinalEndCallback(hero.get()); });
  World::AdvanceFor(1, 0.1f);
  EXPECT_EQ(gauge.curStatus(), EnergySystem::STATUS::NORMAL);
  EXPECT_EQ(ended, 3);
}

TEST_F(EnergyTest, TheFinalSkillCostsTheSameAtAnyFrameRate) {
  auto hero = MakeHero();
  bool isOffered = false;
  // Set before the first change of energy, so the offer made by filling the gauge is seen.
  gauge.onEnergyChange4FinalCallback = [&](bool offered) { isOffered = offered; };
  for (float frame : {0.3f, 0.07f, 0.011f}) {
    gauge.SetCurEnergy(1000);
    ended = 0;
    EXPECT_TRUE(isOffered && gauge.AllowDoFinal());
    gauge.TriggerFinalStatus(true);
    gauge.TriggerEnergyFinalEndCallback(hero.get());  // not paid yet
    EXPECT_EQ(ended, 0);
    World::AdvanceFor(1.2f, frame);
    EXPECT_EQ(gauge.CurEnergy(), 400) << frame;  // to the point: twice half of a full one is enough twice
    gauge.SetCurEnergy(1000);
    EXPECT_FALSE(isOffered || gauge.AllowDoFinal());  // it cools down
    Guard("end", [&] { gauge.TriggerEnergyFinalEndCallback(hero.get()); });
    EXPECT_EQ(ended, 4);
    EXPECT_EQ(gauge.curStatus(), EnergySystem::STATUS::DEFAULT);
    World::AdvanceFor(1.5f, frame);
    // Nothing changes the energy in this stretch, so the offer must come back by itself when the
    // cooldown ends, 2 s after the start.
    EXPECT_TRUE(isOffered);
  }
}

TEST_F(EnergyTest, TheBarShowsHowMuchThereIs) {
  // Comes before the hero is made, so that the row is there when his gauge is set up.
  Put<Data::RoleBSstate>("role_bsstate", {"roleId: 1003 energy_condition: 0.5"});
  auto hero = MakeHero();
  hero->roleInfo->RoleNetInfo().mutable_base_layer()->set_energy(1000);
  auto widget = [](const char* name) { return SceneObject::Create(name)->Add<Sprite>(); };
  auto root = SceneObject::Create("bar");
  // Kept inactive until the sprites are assigned, so the view isn't switched on with empty
  // widgets.
  root->SetActive(false);
  auto bar = root->Add<EnergyView>();
  for (auto* sprite : {&bar->normal_barSprite, &bar->normal_animSprite, &bar->normal_foreLight, &bar->bs_barSprite,
                       &bar->bs_whiteSprite, &bar->bs_foreLight, &bar->smail_barSprite})
    *sprite = widget("sprite");
  bar->bs = SceneObject::Create("bs");
  bar->slider_effect = SceneObject::Create("effect");
  bar->tr_s = bar->slider_effect->Add<RotationTween>();
  root->SetActive(true);
  bar->Init(hero->roleInfo.get(), nullptr, nullptr, nullptr, nullptr);

  auto energy = hero->roleInfo->EnergyLogic();
  energy->SetCurEnergy(400);
  World::Advance(0.1f);
  EXPECT_FLOAT_EQ(bar->normal_barSprite->fillAmount, 0.4f);
  // The bar of the other shape shows the energy by its width: 400 of 1000 are 40.
  EXPECT_EQ(bar->bs_barSprite->Width(), 40);
  EXPECT_FALSE(bar->slider_effect->ActiveSelf());
  energy->SetCurEnergy(500);
  World::Advance(0.1f);
  // The effect appears at the condition of 0.5, that is 500 points.
  EXPECT_TRUE(bar->slider_effect->ActiveSelf());
  bar->SwitchFillAmount(true);
  energy->SetCurEnergy(800);  // won in the other shape
  World::AdvanceFor(2, 0.1f);
  // In this shape the visible length is width times fill, so the product is compared: 800 points
  // are 80, whichever of the two has changed.
  EXPECT_FLOAT_EQ(static_cast<float>(bar->bs_barSprite->Width()) * bar->bs_barSprite->fillAmount, 80);
  energy->SetCurEnergy(0);
  World::Advance(0.1f);
  EXPECT_FALSE(bar->bs_barSprite->object->ActiveSelf());
}

}  // namespace
