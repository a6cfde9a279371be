/*
 * Plays short movies written as XML and checks when their frame events act and what remains
 * afterwards. The fixture loads a movie into a level beside an event bus, and messages on
 * "LevelEvents" start, pause, resume, skip and end it. What the movie asks of the level lands as
 * text in a LevelLog; hero, actors, camera and story items are looked at directly. The last test
 * needs no movie and runs a single frame event by hand.
 */
#include "story/XoqStoryMovie.h"

#include <gtest/gtest.h>

#include "app/AppGlobal.h"
#include "engine/scene/Time.h"
#include "level/XoqComplexRefresh.h"
#include "level/XoqTriggerActionType.h"
#include "player/LedHero.h"
#include "player/QTEScreenPanel.h"
#include "story/StoryItem.h"
#include "story/movie/MFE_Base.h"
#include "tests/level/LevelFiles.h"
#include "tests/level/LevelLog.h"
#include "tests/ui/GameUI.h"

namespace {

using enum XoqTriggerActionType;

class StoryMovie : public LevelFiles {
 protected:
  // From here on the level's calls, such as StartMovie or PlaySound, go into the log. It is
  // declared last in the class but is made before this body runs.
  StoryMovie() { XoqComplexLevelConfig::Instance()->levelLogicInterface = log; }

  // Writes the frames into opening.xml, loads a level of bus and movie and lets two short steps
  // pass before the start message goes out. With starts = false the movie stays loaded but idle,
  // so that a test can arrange things first and call Start() itself.
  Handle<XoqStoryMovie> Play(const std::string& frames, bool starts = true) {
    Write("opening.xml", "<StoryMovie>" + frames + "</StoryMovie>");
    auto level = Load(Part("XoqEventManager", "bus") + Part("XoqStoryMovie", "opening"));
    World::Advance(0.01f);
    World::Advance(0.01f);
    if (starts) Start();
    return level->Find("opening")->Get<XoqStoryMovie>();
  }
  void Start() { Tell("LevelEvents", Level_Start_StoryMovie, {"opening"}); }
  static std::string Frame(const std::string& time, const std::string& events) {
    return "<frame name=\"f\" frameTime=\"" + time + "\">" + events + "</frame>";
  }
  // The attributes are pasted in as they are and need their own quotes. An event with child
  // elements can't be made this way and has to be written out.
  static std::string Event(const std::string& kind, const std::string& attributes) {
    return "<event classType=\"XoqGame.complex.MFE_" + kind + "\" name=\"e\" frameEvent=\"NONE\" " + attributes + "/>";
  }
  static std::string Note(const std::string& sound) { return Event("PlaySound", "soundName=\"" + sound + "\""); }
  // Empties the log while reading it, so that every check sees just what came since the last one.
  std::string Heard() { return std::exchange(log->said, ""); }

  const Handle<LevelLog> log = SceneObject::Create("game")->Add<LevelLog>();
};

TEST_F(StoryMovie, FramesRunOnceInTheirOrder) {
  // The frame at 0.5 stands before the one at 0. A single step of 0.6 s makes both due, and they
  // are heard as b, a: the order in the file decides, not the time.
  auto movie = Play(Frame("0.5", Note("b")) + Frame("0", Note("a")) + Frame("2", Event("FinishMovie", "")) +
                    Frame("9", Note("never")));
  EXPECT_EQ(Heard(), "StartMovie(1)");
  World::Advance(0.6f);
  EXPECT_EQ(Heard(), "PlaySound(b)PlaySound(a)");
  World::Advance(0.2f);
  EXPECT_EQ(Heard(), "");
  Tell("LevelEvents", Level_Pause_StoryMovie);
  World::AdvanceFor(5);
  // 0.6 + 0.2 s have passed; the five seconds of the pause don't count.
  EXPECT_NEAR(movie->CurrentPastTime(), 0.8f, 1e-4);
  Tell("LevelEvents", Level_Resume_StoryMovie);
  // 0.8 + 1.5 = 2.3 s pass the frame at 2, which ends the movie long before the one at 9.
  World::AdvanceFor(1.5f);
  EXPECT_EQ(Heard(), "FinishMovie()");
  EXPECT_FALSE(movie->IsStart());
  Start();  // everything again
  World::Advance(0.6f);
  EXPECT_EQ(Heard(), "StartMovie(1)PlaySound(b)PlaySound(a)");
  // Skipping ends the movie at once, and the sound of the frame at 9 isn't made up for.
  Tell("LevelEvents", Level_Jump_StoryMovie);
  EXPECT_EQ(Heard(), "FinishMovie()");
}

TEST_F(StoryMovie, MovesLastAsLongAsTheySay) {
  auto guard = SceneObject::Create("guard");
  guard->SetPosition({0, 1, 0});
  const std::string actor = "actorName=\"guard\" ";
  Play(Frame("0", Event("AddActor", actor + "defaultPos=\"(0, 1, 0)\" defaultEluAngle=\"(0, 90, 0)\"") +
                      Event("SetActorPos", actor + "pos=\"(0, 5, 8)\" duration=\"2\"") +
                      Event("SetHeroPos", "pos=\"(4, 2, 0)\" duration=\"2\"") +
                      Event("SetCameraForward", "eluAngle=\"(0, 40, 0)\" duration=\"2\"") +
                      Event("SetCameraFov", "cameraFov=\"20\" isReset=\"true\"")));
  // A step of no length lets the frame at 0 act first, so the second that follows belongs to the
  // moves alone.
  World::Advance(0);
  World::AdvanceFor(1);
  // Half of the two seconds is over, so the moves are about halfway: z at 4 of 8, the hero's
  // height at 1 of 2, the camera at 20 of 40 degrees. The guard began with a turn of 90 degrees
  // and now faces the way it walks.
  EXPECT_NEAR(guard->Position().z, 4, 0.3);
  EXPECT_FLOAT_EQ(guard->Position().y, 1) << "it stays on its ground";
  EXPECT_NEAR(guard->Forward().z, 1, 1e-3) << "and looks ahead";
  EXPECT_NEAR(hero->Position().y, 1, 0.1);
  EXPECT_NEAR(eye->EulerAngles().y, 20, 2);
  EXPECT_EQ(eye->Get<Camera>()->fieldOfView, 20);
  World::AdvanceFor(1.2f);
  EXPECT_EQ(hero->Position(), (Vector3{4, 2, 0}));
  EXPECT_NEAR(eye->EulerAngles().y, 40, 1e-2);
  Tell("LevelEvents", Level_Jump_StoryMovie);
  // Walking kept the guard at height 1, whereas the jump puts it at the written 5.
  EXPECT_EQ(guard->Position(), (Vector3{0, 5, 8})) << "skipping sets the end as it is written";
  // Ending, unlike skipping, gives the camera its field of view back and forgets the actors.
  Tell("LevelEvents", Level_End_StoryMovie);
  EXPECT_EQ(eye->Get<Camera>()->fieldOfView, 60);
  EXPECT_FALSE(XoqStoryMovie::GetActor("guard"));
}

TEST_F(StoryMovie, LetsGoOfTheHeroWhenItEnds) {
  // The move would take two seconds, but the movie ends after one. The hero stops near x = 2, half
  // the way, and the exact comparison below shows that nothing moves him any more.
  Play(Frame("0", Event("SetHeroPos", "pos=\"(4, 0, 0)\" duration=\"2\"")) + Frame("1", Event("FinishMovie", "")));
  World::AdvanceFor(1.1f);
  const float where = hero->Position().x;
  EXPECT_NEAR(where, 2, 0.3);
  World::AdvanceFor(1);
  EXPECT_EQ(hero->Position().x, where);
}

TEST_F(StoryMovie, FriendsArriveSideBySide) {
  Write("points.xml", R"xml(<complexRefresh><group name="heroes" groupID="1">
    <refreshPoint>(0, 0, 0)</refreshPoint><refreshPoint>(2, 0, 0)</refreshPoint></group></complexRefresh>)xml");
  SceneObject::Create("points")->Add<XoqComplexRefresh>()->LoadXML("/data/xml/Test/points.xml");
  // Loaded without starting, because both the pvp flag and the hero's place must be set before the
  // movie begins.
  Play(Frame("0", Event("SetHeroPos", "pos=\"(0, 0, 3)\" duration=\"1\"")), false);
  AppGlobal::isInPvp = true;
  hero->SetPosition({2, 0, 0});
  Start();
  World::AdvanceFor(1.2f);
  // The hero stands on the second refresh point, 2 beside the first, and keeps that distance: the
  // written (0, 0, 3) becomes (2, 0, 3). Skipping must neither lose the 2 nor add it again.
  EXPECT_EQ(hero->Position(), (Vector3{2, 0, 3}));
  Tell("LevelEvents", Level_Jump_StoryMovie);
  EXPECT_EQ(hero->Position(), (Vector3{2, 0, 3}));
  // The flag is global and would otherwise reach the tests that follow.
  AppGlobal::isInPvp = false;
}

TEST_F(StoryMovie, LinesAreTypedAndButtonsSteer) {
  auto make = [](const char* name) {
    auto root = SceneObject::Create(name);
    // The name given here is what dialogName and buttonName in the XML refer to.
    XoqStoryMovie::AddStoryItem(name, root);
    return root;
  };
  auto line = make("line")->Add<StoryDialogItem>();
  line->itemGo = SceneObject::Create("text", line->object);
  line->lbText = line->itemGo->Add<Label>();
  auto button = make("skip")->Add<StoryButtonItem>();
  button->itemGo = SceneObject::Create("button", button->object);
  button->btnButton = button->itemGo->Add<Button>();
  const std::string params =
      "<storyParams><param EventType=\"SetMovieTime\" AssistStr=\"30\"/><param "
      "EventType=\"PauseMovie\"/></storyParams>";
  auto movie = Play(Frame("0",
                          "<e classType=\"XoqGame.complex.MFE_SetDialogText\" dialogName=\"line\" "
                          "sisType=\"DIALOG_COLOR\"><storyParams><param>255</param><param>0</param>"
                          "<param>51</param></storyParams></e>"
                          "<e classType=\"XoqGame.complex.MFE_SetButton\" buttonName=\"skip\">" +
                              params + "</e>") +
                    Frame("20", Note("late")));
  World::Advance(0.1f);
  // Colour parts are written from 0 to 255, so 51 becomes 51 / 255 = 0.2; alpha isn't given and is
  // 1.
  EXPECT_EQ(line->lbText->color, (Color{1, 0, 0.2f, 1}));
  EXPECT_TRUE(button->itemGo->ActiveSelf());
  // One click carries out both params: the time is set to 30, and the pause keeps it there during
  // the next second. The frame at 20 is leapt over, and the button hides itself.
  EventListener::Of(button->btnButton->object)->onClick(button->btnButton->object);
  EXPECT_FALSE(button->itemGo->ActiveSelf());
  World::Advance(1);
  EXPECT_EQ(movie->CurrentPastTime(), 30);
  EXPECT_EQ(log->said.find("late"), std::string::npos) << "what is skipped is not heard";

  line->SetItem(StoryItemSetType::DIALOG_SHAKE, {"2", "3", "5"});
  line->lbText->SetText("words");
  World::AdvanceFor(1.1f);
  // The text may be on either side at this moment, so just the distance counts.
  EXPECT_EQ(std::abs(line->lbText->object->localPosition.x), 3);
  line->SetItem(StoryItemSetType::DIALOG_TEXT, {""});
  EXPECT_FALSE(line->itemGo->ActiveSelf());
}

TEST_F(StoryMovie, TakesItsLinesAlongWhenTheLevelIsLeft) {
  auto line = SceneObject::Create("line");
  XoqStoryMovie::AddStoryItem("line", line);
  auto movie = Play(Frame("0", Event("DisplayDialog", "dialogName=\"line\" IsDisplay=\"true\"")));
  World::Advance(0.1f);
  EXPECT_TRUE(line->ActiveSelf());
  // Nobody ends the movie here; destroying its object alone has to hide the line that it showed.
  Destroy(movie->object);
  World::Advance(0.1f);
  EXPECT_FALSE(line->ActiveSelf());
}

using QuickStory = GameUI;

TEST_F(QuickStory, ASkippedMovieTakesItsTestAlong) {
  auto mark = Show<QTEScreenPanel>()->mPanelRoot->FindBelow("sSlider");
  // The event is made from its class name, as it would stand in a movie's XML.
  auto event =
      SceneObject::Create("test")->Add(*FindFrameEvent("XoqGame.complex.MFE_AddStoryQTE_Slider")).As<MFE_Base>();
  const Held<LeadHero> film(true);
  event->ExcuteEvent();
  EXPECT_EQ(Time::timeScale, 0);
  EXPECT_TRUE(mark->ActiveSelf());
  EXPECT_FALSE(IsHeroLed()) << "the mouse swipes";
  // Jump has to undo what the event did: let time run, hide the mark and give the lead back. The
  // film is still held at this point, and so the hero counts as led again.
  event->Jump();
  EXPECT_TRUE(IsHeroLed());
  EXPECT_EQ(Time::timeScale, 1);
  EXPECT_FALSE(mark->ActiveSelf());
}

}  // namespace
