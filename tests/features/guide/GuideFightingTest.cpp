// Lessons over the combat panel, and what they do to the time of the fight.
#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_fight_guide.pb.h"
#include "engine/scene/Time.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Widgets.h"
#include "features/guide/GoDialogHintPublic.h"
#include "features/guide/GuideFightingControl.h"
#include "features/guide/GuideFightingManager.h"
#include "features/guide/GuideFightingPanel.h"
#include "features/guide/Lesson.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "story/PlotManager.h"
#include "tests/data/Tables.h"
#include "tests/tools/Sandbox.h"

using enum GuideFightEnum;
using enum MsgConst;
using Bus = MessageDispatcher<MsgConst>;

namespace {

// Opens the lesson panel in a running battle whose monsters stand still, so that changes in the
// speed of time come from the lessons alone.
class GuideFighting : public Sandbox {
 protected:
  void SetUp() override {
    Sandbox::SetUp();
    BattleLogicManager::Instance()->StopMonsterAI(true);  // hits slow the time, too
    Store()->SetInstEnterId(0);                           // which has no lessons of its own
    World::AdvanceFor(3);                                 // the battle has begun
    GameUIRoots::Open<GuideFightingPanel>();
    World::AdvanceFor(0.2f);
    panel = GameUIRoots::Get<GuideFightingPanel>();
    ASSERT_TRUE(panel);
  }
  // Makes a row of the table from text. The pointer stays good for the whole test, because rows is
  // a deque, which doesn't move its elements when it grows at the end; a vector would.
  Ptr<Data::FightGuide> Row(const char* text) {
    auto& row = rows.emplace_back();
    EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &row)) << text;
    return &row;
  }
  Handle<GuideFightingPanel> panel;
  std::deque<Data::FightGuide> rows;
};

TEST_F(GuideFighting, ALessonHoldsTheFightUntilItsButtonIsPressed) {
  // The time is slowed for 1.5 s and then stopped. After 1 s it is still at 0.1, after 2 s at 0.
  // The duration isn't measured in slowed time, of which only about 0.2 s would have passed.
  auto attack = Row("id: 1 guide_msg: 'Msg_Attack' is_pause: 1 slow_duration: 1.5 desc: 'a|b|c'");
  Bus::SendMessage(Msg_GuideEvent, 0, attack);
  EXPECT_FLOAT_EQ(Time::timeScale, 0.1f);
  ASSERT_TRUE(panel->Taught());
  World::AdvanceFor(1);
  EXPECT_FLOAT_EQ(Time::timeScale, 0.1f);
  World::AdvanceFor(1);
  EXPECT_EQ(Time::timeScale, 0);
  Hands::Click(panel->Taught());
  EXPECT_EQ(Time::timeScale, 1);
  World::AdvanceFor(0.1f);
  EXPECT_EQ(AppGlobal::m_MainPlayer->CurrentMotionState, "LATTACK");
  EXPECT_FALSE(panel->control->GuideMask->ActiveSelf());
  Bus::SendMessage(Msg_GuideEvent, 0, attack);  // each kind is taught once
  EXPECT_FALSE(panel->Taught());

  // The button is pressed long before the slow second is over. Waiting 1.5 s goes past the moment
  // at which the fight would have been stopped.
  Bus::SendMessage(Msg_GuideEvent, 0, Row("id: 2 guide_msg: 'Msg_Dodge' is_pause: 1 slow_duration: 1"));
  World::Advance(0.02f);
  Hands::Click(panel->Taught());
  World::AdvanceFor(1.5f);
  EXPECT_EQ(Time::timeScale, 1);  // what ended early doesn't freeze it later

  // Without a slow duration the fight stops at once. Closing the panel has to set the time going
  // again, or the fight would stand still for good.
  Bus::SendMessage(Msg_GuideEvent, 0, Row("id: 3 guide_msg: 'Msg_Break' is_pause: 1"));
  EXPECT_EQ(Time::timeScale, 0);
  GameUIRoots::Close<GuideFightingPanel>();
  EXPECT_EQ(Time::timeScale, 1);
}

TEST_F(GuideFighting, WhatALessonAsksForEndsItToo) {
  // This lesson doesn't pause, so the hero can act. An attack leaves it standing; only the dodge
  // it asks for ends it.
  Bus::SendMessage(Msg_GuideEvent, 0, Row("id: 1 guide_msg: 'Msg_Dodge'"));
  World::AdvanceFor(0.1f);
  auto& skills = *AppGlobal::m_MainPlayer->m_ActorCtrl->skillUseCtrl;
  skills.PlayLightAttack();
  World::AdvanceFor(1);
  EXPECT_TRUE(panel->Taught());
  skills.PlayDodge();  // with its key
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(panel->Taught());
}

TEST_F(GuideFighting, ALessonEndsWithItsFight) {
  // The lesson is still waiting out its delay of 1 s when the panel closes. Two seconds later it
  // must not turn up in the new panel.
  Bus::SendMessage(Msg_GuideEvent, 0, Row("id: 1 guide_msg: 'Msg_Attack' guide_delay: 1"));
  GameUIRoots::Close<GuideFightingPanel>();
  GameUIRoots::Open<GuideFightingPanel>();
  World::AdvanceFor(2);
  EXPECT_FALSE(GameUIRoots::Get<GuideFightingPanel>()->Taught());
}

TEST_F(GuideFighting, AdviceThatTheStoryCutsShortComesAgain) {
  GameUIRoots::Close<GuideFightingPanel>();
  // Waits, gives the advice and looks half a second later whether the hint is on the screen. The
  // box may exist but be hidden, so finding it isn't enough.
  auto isSeen = [](float after) {
    World::AdvanceFor(after);
    Teach(Lesson::Breath);
    World::AdvanceFor(0.5f);
    auto box = Scenes::FindComponent<GoDialogHintPublic>();
    return box && box->object->ActiveInHierarchy();
  };
  EXPECT_TRUE(isSeen(0));
  // The story starts when the hint has been up for only half a second, so it doesn't count as
  // read. During the story it stays away, after it the advice is given once more, and then no
  // more.
  PlotManager::TriggerPlot(301204, nullptr, nullptr);  // 10 s
  EXPECT_FALSE(isSeen(1));
  EXPECT_TRUE(isSeen(25));
  EXPECT_FALSE(isSeen(25));  // he has read it
}

TEST_F(GuideFighting, IceIsExplainedOnFoesWhoStandAnotherBlow) {
  GameUIRoots::Close<GuideFightingPanel>();
  const auto foes = BattleLogicManager::Instance()->enimyEntities;
  ASSERT_GT(foes.size(), 1u);
  // Sets a foe to a share of its full life and strikes it once. With 0.6 the blow explains
  // nothing, and with 0.3 the foe falls.
  auto isSeen = [&](size_t i, float life) {
    UnitMonsterInfo& foe = *foes[i].As<EnitiyMonsterBase>()->monsterInfo;
    foe.SetHp(ToInt(life * static_cast<float>(foe.HpMax())));
    foe.handleBeHurt(AppGlobal::m_MainPlayer, DataManager::Instance()->GetSkillHurt(5030, 1), 0);
    World::AdvanceFor(0.5f);
    auto box = Scenes::FindComponent<GoDialogHintPublic>();
    return box && box->object->ActiveInHierarchy();
  };
  EXPECT_FALSE(isSeen(0, 0.6f));
  EXPECT_FALSE(isSeen(0, 0.3f));  // frozen, but it falls
  // Takes another foe, with full life, since the first one has fallen.
  EXPECT_TRUE(isSeen(1, 1));
}

TEST_F(GuideFighting, StagesFollowWhatTheHeroDoes) {
  auto manager = GuideFightingManager::Instance();
  auto now = [&] { return NameOf(manager->NowStage); };
  // With no lesson running, what the hero does must not start one.
  manager->CheckGuideFightingStage(Stage_Heavy);
  EXPECT_EQ(now(), "Stage_End");
  panel->ChangeGuideStage(Stage_Combo1Step1);
  EXPECT_EQ(Time::timeScale, 0);
  panel->OnPuGongPress(nullptr);
  // Each pair is what the hero does and the stage afterwards. A heavy blow is wrong in the first
  // step and a light one in the second, so both leave the stage where it is; the right one moves
  // it on.
  for (auto [done, next] : {std::pair(Stage_Heavy, "Stage_Combo1Step1"),
                            {Stage_Combo1Step1, "Stage_Combo1Step2"},
                            {Stage_Combo1Step1, "Stage_Combo1Step2"},
                            {Stage_Heavy, "Stage_Fighting"}}) {
    manager->CheckGuideFightingStage(done);
    World::AdvanceFor(0.6f);
    panel->OnPuGongPress(nullptr);
    EXPECT_EQ(now(), next);
  }
  panel->ChangeGuideStage(Stage_Combo2Step1_1002);  // with a button to press
  auto& control = *panel->control;
  EXPECT_EQ(control.GuideInfoLb->Text(), GetUIText("Stage_Combo2Step2_1002_Desc"));
  ASSERT_EQ(control.GuideObject->ChildCount(), 1u);
  auto copy = control.GuideObject->Child(0);
  // The light grows with the button and the hand shrinks by as much: a button 144 wide gives 2 for
  // the light and 0.5 for the hand.
  const float size = static_cast<float>(copy->Get<Sprite>()->Width()) / 72;
  EXPECT_FLOAT_EQ(control.GuideLight->localScale.x, size);
  EXPECT_FLOAT_EQ(control.GuideHand->localScale.x, 1 / size);
  EXPECT_TRUE(EventCamera::Click(copy));  // with a finger
  EXPECT_EQ(Time::timeScale, 1);
  // The count stops at its goal, so a second dodge still reads 1/1.
  for (const char* text : {"Dodge 0/1", "Dodge 1/1", "Dodge 1/1"}) {
    panel->OnMsg_DodgeAdd();
    EXPECT_EQ(control.GuideInfoLb->Text(), text);
  }
}

TEST_F(GuideFighting, ATextIsntHiddenWithTheOneBefore) {
  auto plate = panel->control->GuideInfoLb->object->Parent();
  panel->ChangeGuideStage(Stage_Normal);
  World::AdvanceFor(0.5f);
  // The first text would be hidden within a second of its start. The second replaces it after 0.5
  // s and is looked at 1.5 s after the first began, when that older time has run out.
  panel->ChangeGuideStage(Stage_Ride);
  World::AdvanceFor(1);
  EXPECT_TRUE(plate->ActiveSelf());
  panel->ChangeGuideStage(Stage_Normal);
  World::AdvanceFor(1);
  EXPECT_FALSE(plate->ActiveSelf());
}

// The box is put together by hand, with just the parts that the hint uses, and Show has to switch
// it on.
TEST_F(GuideFighting, HintsHavePagesAndCloseByThemselves) {
  auto hint = SceneObject::Create("hint", GameUIRoots::Instance->fixedLayout2);
  hint->SetActive(false);
  auto box = hint->Add<GoDialogHintPublic>();
  auto child = [&](const char* name) { return SceneObject::Create(name, hint); };
  box->icon = child("icon")->Add<Sprite>();
  box->selectKuang = child("frame")->Add<Sprite>();
  box->lbName = child("name")->Add<Label>();
  box->lbDesc = child("text")->Add<Label>();
  box->nextBtn = child("next");
  int32 ended = 0;
  // Three pages, 2 s to live, and an object to point at that doesn't exist, for which the frame
  // has to stay hidden.
  auto row = Row("desc: 'a|b|c' close_timer: 2 window_offset: '10,20' select_object: 'GameUIRoot/nobody'");
  for (int32 again = 0; again < 2; again++) {
    box->Show(
        row, [&] { ended++; }, nullptr);
    EXPECT_EQ(hint->localPosition, Vector3(10, 20, 0));
    EXPECT_FALSE(box->selectKuang->object->ActiveSelf());
    // The button for more is there on pages a and b and gone on c. One click too many stays on c,
    // and the second Show starts at a again.
    for (bool isMore : {true, true, false, false}) {
      EXPECT_EQ(box->nextBtn->ActiveSelf(), isMore);
      box->ClickNextBtn(nullptr);
    }
    // The second Show comes 1 s after the first, so it ends at 3 s. The hint is still there at 2
    // and 2.5 s, when the first one's time is over, and gone at 3.5.
    World::AdvanceFor(1);
  }
  EXPECT_TRUE(hint->ActiveSelf());
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(hint->ActiveSelf());  // the first one's time doesn't end the second
  World::AdvanceFor(1);
  EXPECT_FALSE(hint->ActiveSelf());
  // The hint has already closed by itself, so closing it again must not call the end a second
  // time. Being shown twice gives one end, too.
  box->Close();
  EXPECT_EQ(ended, 1);

  box->Show(Row("desc: 'guide_fight_attack' close_timer: 2"), nullptr, nullptr);
  const std::string withMouse = box->lbDesc->Text();
  // The hint stays open while the device changes, so its text has to be written anew without
  // another Show.
  Hands::Press(Keys::Gamepad);
  EXPECT_NE(box->lbDesc->Text(), withMouse);  // it names the keys of what he has in hand
}

}  // namespace
