/*
 * Plays stand-alone film files and timelines and checks what happens around them: subtitles, the
 * pause of the game, the callbacks at the end and the binding of tracks to scene objects. Films
 * are small text files written by the tests, whose length decides when the film is over. Time
 * scale is shared by all of it, so a film or clip that changes it must give it back.
 */
#include <filesystem>
#include <fstream>

#include "app/AppGlobal.h"
#include "core/MsgConst.h"
#include "data/data_movie_subtitle.pb.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "story/MoviePlayScreen.h"
#include "story/MoviePlayerCtrl.h"
#include "story/TimeLineBinder.h"
#include "story/TimelineClips.h"
#include "tests/data/Tables.h"
#include "tests/ui/GameUI.h"

namespace {

// The file holds the length in milliseconds and the picture size. The folder made here is "Movie",
// so names have to begin with it. The stream is a temporary and is closed by the end of the
// statement, before anyone loads the film.
void WriteFilm(const std::string& name, int32 milliseconds) {
  std::filesystem::create_directories(Device::streamingPath + "/Movie");
  std::ofstream(Device::streamingPath + "/" + name) << milliseconds << " 1280 720\n";
}

using SubtitlesTest = TablesTest;

TEST_F(SubtitlesTest, LinesComeAndGoWithTheFilm) {
  WriteFilm("Movie/a.mp4", 9000);
  Put<Data::MovieSubtitle>("movie_subtitle", {
                                                 "id: 'Movie/a.mp4' subtitle_type: 1 start_time: 1000 end_time: 3000 "
                                                 "subtitle_text: 'one' size: 30 pos_y: -200",
                                                 "id: 'Movie/a.mp4' subtitle_type: 1 start_time: 2000 end_time: 4000 "
                                                 "subtitle_text: 'two'",
                                                 "id: 'Movie/b.mp4' subtitle_type: 1 start_time: 0 end_time: 9000 "
                                                 "subtitle_text: 'other'",
                                             });
  auto plane = SceneObject::Create("plane");
  auto film = plane->Add<MoviePlayerCtrl>();
  film->playerCtrl = plane->Add<VideoPlayer>();
  // The pattern for the lines lies outside the plane, so neither the search for labels nor the
  // count of children includes it.
  film->GoSubtitleItem = SceneObject::Create("line")->Add<Label>();
  film->Load("Movie/a.mp4");
  film->Play();
  World::Advance(0.01f);
  // Jumps to a position and steps a tiny frame, so that the lines are brought up to date while the
  // film hardly moves on.
  auto shown = [&](int32 position) {
    film->playerCtrl->SetPosition(position);
    World::Advance(0.001f);
    std::string lines;
    for (auto& line : plane->GetAllBelow<Label>()) lines += line->Text() + " ";
    return lines;
  };
  EXPECT_EQ(shown(500), "");
  EXPECT_EQ(shown(1500), "one ");
  EXPECT_EQ(plane->GetBelow<Label>()->object->localPosition.y, -200);
  // Between 2000 and 3000 both lines are due. Two is also the most that are ever shown together,
  // which is why two children are enough in the end.
  EXPECT_EQ(shown(2500), "one two ");
  EXPECT_EQ(shown(3500), "two ");
  EXPECT_EQ(shown(2500), "one two ") << "back again";
  EXPECT_EQ(shown(8000), "");
  EXPECT_EQ(plane->ChildCount(), 2u) << "lines are used again";
}

using FilmTest = GameUI;

TEST_F(FilmTest, TheGameStandsUntilTheFilmIsOver) {
  WriteFilm("Movie/c.mp4", 9000);
  int32 ended = 0, told = 0;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_PlayMovieFinish, [&](const Message<MsgConst>&) { told++; });
  // Without a film there is nothing to wait for, and the callback runs within the call.
  MoviePlayScreen::PlayMoive("", 0, [&] { ended++; });
  EXPECT_EQ(ended, 1);
  MoviePlayScreen::PlayMoive("Movie/c.mp4", 1, [&] { ended++; });
  World::AdvanceFor(3);
  ASSERT_TRUE(MoviePlayScreen::isPlayMovie);
  // While the film runs, a change of the game's speed must not reach the clock, or the film would
  // slow down with it.
  AppGlobal::SetTimerScale(0.2f);
  EXPECT_EQ(Time::timeScale, 1);
  auto skip = GameUIRoots::Get<MoviePlayScreen>()->mPanelRoot->FindBelow("SkipBtn");
  EXPECT_TRUE(skip->ActiveSelf());
  // Two ways to skip, used in the same moment, must count as one: the message goes out once. The
  // callback follows later, after more than half a second.
  Hands::Press(Keys::Escape);
  EventListener::Of(skip)->onClick(skip);  // once more
  World::AdvanceFor(0.5f);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(ended, 1) << "a second is left";
  World::AdvanceFor(1);
  EXPECT_EQ(ended, 2);
  EXPECT_FALSE(GameUIRoots::Get<MoviePlayScreen>());

  MoviePlayScreen::PlayMoive("Movie/c.mp4", 1, nullptr);
  World::AdvanceFor(1);
  // Closing the screen directly, here with no callback given, must release the clock too, so the
  // 0.2 takes effect this time.
  GameUIRoots::Close<MoviePlayScreen>();
  AppGlobal::SetTimerScale(0.2f);
  EXPECT_EQ(Time::timeScale, 0.2f) << "closed in the middle";
  AppGlobal::SetTimerScale(1);
  MoviePlayScreen::PlayMoive("Movie/c.mp4", 1, [&] { ended++; });
  World::AdvanceFor(1);
  // Whoever waits for the end is told even if the screen is swept away, and without a further
  // frame.
  GameUIRoots::ClearAllScreenOtherMainCityScreen();  // a friend takes him along
  EXPECT_EQ(ended, 3);

  WriteFilm("Movie/d.mp4", 1000);
  // The callback starts the next film while the first is still being finished. Clearing up after
  // the first must not take the second with it.
  MoviePlayScreen::PlayMoive("Movie/d.mp4", 0, [&] { MoviePlayScreen::PlayMoive("Movie/d.mp4", 0, [&] { ended++; }); });
  World::AdvanceFor(5);
  EXPECT_EQ(ended, 4) << "one after another";
}

TEST(TimelineBinding, FindsCameraAndScene) {
  auto eye = SceneObject::Create("eye"), hall = SceneObject::Create("hall"), door = SceneObject::Create("door", hall);
  eye->Add<Camera>();
  AppGlobal::SetMainCamera(eye);
  // Switched off beforehand, the door has to be found although it is inactive, and the clip has
  // something to switch on.
  door->SetActive(false);
  auto timeline = SceneObject::Create("timeline");
  // Kept inactive until all fields are filled in, so that nothing starts or binds with half of its
  // data.
  timeline->SetActive(false);
  auto director = timeline->Add<TimelineDirector>();
  director->tracks = {{"camera", {}}, {"gate", {}}, {"nobody", {}}};
  auto opens = timeline->Add<NameActivationClip>();
  opens->root = "hall";
  opens->path = "door";
  opens->isBackAfter = true;
  opens->start = 0.5f;
  auto slow = timeline->Add<SpeedClip>();
  slow->start = 0.5f;
  slow->timeScale = 0.5f;
  auto binder = timeline->Add<TimeLineBinder>();
  binder->bindMainCameraTracks = {"camera"};
  // The path comes before the # and the root after it. No object is called "ghost", which leaves
  // that track unbound and must not keep the others from being bound.
  binder->bindInfo = {{"gate", "door#hall"}, {"nobody", "ghost"}};
  timeline->SetActive(true);
  // Both clips start at 0.5, so at 0.7 they are running.
  World::AdvanceFor(0.7f);
  EXPECT_EQ(director->Find("camera")->binding, eye);
  EXPECT_EQ(director->Find("gate")->binding, door);
  EXPECT_FALSE(director->Find("nobody")->binding);
  EXPECT_TRUE(door->ActiveSelf());
  EXPECT_EQ(Time::timeScale, 0.5f);
  // By now both clips are over. The door goes back to inactive because of isBackAfter, and the
  // time scale returns to 1.
  World::AdvanceFor(3);
  EXPECT_FALSE(door->ActiveSelf());
  EXPECT_EQ(Time::timeScale, 1);
}

}  // namespace
