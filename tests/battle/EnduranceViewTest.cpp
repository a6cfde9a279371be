/*
 * Checks the endurance bars of an ordinary monster and of a boss against the values behind them. A
 * shared fixture builds the monster, its health bar and the view under test, and sends hits
 * through the monster's normal BeHitted. The first view deals with the cost of actions and with
 * the part that can be won back; the boss view adds a falling maximum, status changes and
 * recovery.
 */
#include "battle/skill/EnduranceView.h"

#include "battle/entries/EntryControl.h"
#include "battle/skill/EnduranceSystem4Boss.h"
#include "battle/skill/EnduranceView4Boss.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/controls/Slider.h"
#include "tests/battle/Battle.h"
#include "ui/bars/MonsterHpBarUI.h"

namespace {

// A monster with its bar, of which each part is 200 wide, hit by a hero.
template <class View>
class BarTest : public BattleTest {
 protected:
  explicit BarTest(int32 id) : hero(MakeHero()), monster(MakeMonster(id)) {
    auto bar = SceneObject::Create("bar")->Add<MonsterHpBarUI>();
    bar->IsBoss = monster->monsterInfo->IsBoss();
    monster->m_ActorCtrl->HPBar = bar;
    view = bar->Add<View>();
  }
  // Positions expected in the tests follow from this width: a full 100 of endurance spans 200.
  Handle<Sprite> MakeSprite() {
    auto sprite = SceneObject::Create("sprite", view->object)->template Add<Sprite>();
    sprite->SetWidth(200);
    return sprite;
  }
  Handle<Slider> MakeSlider() {
    auto slider = SceneObject::Create("slider", view->object)->template Add<Slider>();
    slider->foreground = MakeSprite();
    return slider;
  }
  // Costs the given endurance; costLimit is what the hit takes off the maximum, which the boss
  // test uses.
  void Hit(int32 cost, int32 costLimit = 0) {
    Data::SkillHurt row;
    row.set_hitsp_atstamina(cost);
    row.set_hitsp_maxreduce(costLimit);
    monster->BeHitted(hero.get(), &row, Vector3::zero, false, 0, false);
  }
  std::unique_ptr<EntityPlayerMain> hero;
  std::unique_ptr<EntityMonsterNormal> monster;
  Handle<View> view;
};

class EnduranceViewTest : public BarTest<EnduranceView> {
 protected:
  EnduranceViewTest() : BarTest(kRat) {
    view->OuterBg = MakeSprite();
    view->full = {MakeSlider(), MakeSprite(), MakeSprite(), MakeSlider(), MakeSprite()};
    monster->m_ActorCtrl->HPBar->CurEnduranceView = view;
    view->Init(monster->monsterInfo.get(), true, monster->m_EntityGo, nullptr);
  }
};

TEST_F(EnduranceViewTest, ActionsAndHitsCostEndurance) {
  const struct {
    EntryAdd more;
    // The rate is applied before the fixed amount: 50 * 0.8 + 5 = 45 leaves 55. In the last row 50
    // * 0 - 5 would be negative; the cost stops at 0, so an action never gives endurance back.
    float left;
  } cases[] = {{{0, 0}, 50}, {{5, -0.2f}, 55}, {{-5, -1}, 100}};
  for (auto& [more, left] : cases) {
    monster->monsterInfo->EntryControl()->UseSpAdd = more;
    view->EnduranceLogic->SetCurEndurance(100);
    EXPECT_TRUE(view->TriggerUseEnduranceProactive(50));
    EXPECT_EQ(view->EnduranceLogic->CurEndurance(), 100);  // not yet
    // The announced cost is charged by the first call only; the second must change nothing.
    for (int32 once = 0; once < 2; once++) view->UseEnduranceProactive(PREVIEW_BREAK::RED, false);
    EXPECT_FLOAT_EQ(view->EnduranceLogic->CurEndurance(), left);
    EXPECT_FLOAT_EQ(view->LastCostEndurance(), 100 - left);
  }
  // The last row's reduction to nothing is still set, but it applies to the monster's own actions:
  // a hit of 30 costs the full 30. The next one takes 80 from 70 and stops at 0.
  Hit(30);
  EXPECT_EQ(view->EnduranceLogic->CurEndurance(), 70);
  Hit(80);
  EXPECT_EQ(view->EnduranceLogic->CurEndurance(), 0);
  EXPECT_FALSE(view->TriggerUseEnduranceProactive(1));
}

TEST_F(EnduranceViewTest, ShowsWhatCanBeWonBackBehindTheEndurance) {
  const struct {
    float endurance, fill, place;
    // With 40 to win back, the strip begins at the endurance and ends at 100 at the latest. At 80
    // only 0.2 fits, placed at 0.8 * 200 = 160. Below zero the missing part is cut off: -10 leaves
    // 0.3 from 0, and -40 leaves nothing to show.
    bool isShown;
  } cases[] = {{80, 0.2f, 160, true}, {30, 0.4f, 60, true}, {-10, 0.3f, 0, true}, {-40, 0, 0, false}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.endurance);
    view->EnduranceLogic->SetCurEndurance(c.endurance);
    view->EnduranceLogic->MaxPreview = 40;
    view->TriggerHit();
    EXPECT_EQ(view->full.InnerBg->object->ActiveSelf(), c.isShown);
    if (!c.isShown) continue;
    EXPECT_FLOAT_EQ(view->full.InnerBg->fillAmount, c.fill);
    EXPECT_FLOAT_EQ(view->full.InnerBg->object->localPosition.x, c.place);
  }

  view->EnduranceLogic->SetCurEndurance(50);  // it comes back meanwhile
  // No time passes, but the frame still moves the strip to the new endurance.
  World::Advance(0);
  EXPECT_FLOAT_EQ(view->full.InnerBg->object->localPosition.x, 100);
  EXPECT_TRUE(view->TriggerVariant());  // the head start: less than a share of the whole
  EXPECT_FLOAT_EQ(view->EnduranceLogic->CurEndurance(), 54);
  // It can't be claimed twice in a row.
  EXPECT_FALSE(view->TriggerVariant());
}

class EnduranceView4BossTest : public BarTest<EnduranceView4Boss> {
 protected:
  EnduranceView4BossTest() : BarTest(kBoss) {
    view->CurSprite = MakeSlider();
    view->MaxSprite = MakeSprite();
    view->CostSprite = MakeSprite();
    view->CurSpriteLight = SceneObject::Create("light");
    view->CurSpriteLimit = SceneObject::Create("light");
    monster->m_ActorCtrl->HPBar->CurEnduranceView4Boss = view;
    // Status changes and animation names go into one string, so their order is checked along with
    // their content.
    view->Init(monster->monsterInfo.get(), Action<int32, int32>([this](int32 from, int32 to) {
                 log += std::to_string(from) + ">" + std::to_string(to) + " ";
               }),
               Action<std::string>([this](std::string anim) { log += anim; }));
  }
  std::string log;
};

TEST_F(EnduranceView4BossTest, HitsWearTheBossOut) {
  // Wearing out a system of its own must not reach this view's callbacks.
  EnduranceSystem4Boss other;
  other.Init(100);
  other.DeductEndurance(100, 0);
  EXPECT_EQ(log, "");

  World::Advance(0);
  Hit(40, 25);
  EXPECT_FLOAT_EQ(view->CurSprite->Value(), 0.6f);
  EXPECT_FLOAT_EQ(view->MaxSprite->fillAmount, 0.75f);
  // The markers are measured from the middle of the bar: 0.6 * 200 - 100 = 20, and 0.75 * 200 -
  // 100 = 50 for the lowered maximum.
  EXPECT_FLOAT_EQ(view->CurSpriteLight->localPosition.x, 20);
  EXPECT_FLOAT_EQ(view->CurSpriteLimit->localPosition.x, 50);
  // Uses up the remaining 60, which changes the status from 0 to 1.
  Hit(60);
  EXPECT_EQ(log, "0>1 ");
  view->EnterStaggerStatus(0.5f, 1, "up");
  World::AdvanceFor(1, 0.1f);
  // The status returns to 0 before the animation is asked for, and the bar is full again.
  EXPECT_EQ(log, "0>1 1>0 up");
  EXPECT_EQ(view->CurSprite->Value(), 1);
}

}  // namespace
