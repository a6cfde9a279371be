/*
 * Drives the level's cameras through the same events that a level script sends, and checks where
 * the real camera ends up. The fixture writes the settings of a follow camera and a path camera,
 * loads them as a level and lets the first settle. Tests then send actions, move the hero and
 * advance the world's time, since the cameras move only as frames pass. Many of them also bound
 * the way covered in one frame, so that a leap is found even if the end position is right.
 */
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/TagManager.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/controls/Joystick.h"
#include "level/XoqComplexShake.h"
#include "level/XoqTriggerActionType.h"
#include "level/cameras/XoqAutoCamera.h"
#include "level/cameras/XoqComplexBossCamera.h"
#include "level/cameras/XoqComplexHeroAnimCamera.h"
#include "level/cameras/XoqComplexPathCamera.h"
#include "level/cameras/XoqFixedCamera.h"
#include "level/cameras/XoqFixedFollowCamera.h"
#include "level/cameras/XoqStoryCamera.h"
#include "level/cameras/XoqVirtualLockCamera.h"
#include "story/CameraDragCtrl.h"
#include "tests/level/LevelFiles.h"
#include "ui/GameUIRoots.h"
#include "xml_data/data_XoqComplexHeroAnimCamera.pb.h"

namespace {

using A = XoqTriggerActionType;

// The hero stands at the origin and looks along z. The follow camera is started and the path
// camera waits. Both files have to be written before Load, which reads them.
class Cameras : public LevelFiles {
 protected:
  void SetUp() override {
    const std::string common = "<IsRealCameraActive>true</IsRealCameraActive><rate>5</rate>";
    Write("follow.xml", "<freeCamera><IsStart>true</IsStart>" + common + R"xml(
      <drag>true</drag><resetYawAngle>10</resetYawAngle><LookYOffset>1</LookYOffset><distance>4</distance>
      <startYawAngle>10</startYawAngle><nearestDistance>1</nearestDistance>
      <virtualCameraPos>(0,3,-4)</virtualCameraPos></freeCamera>)xml");
    Write("path.xml", "<pathCamera><IsStart>false</IsStart>" + common + R"xml(
      <position/><exchangeDistance>0</exchangeDistance><virtualCameraPos>(0,3,-4)</virtualCameraPos>
      <points>
        <p><name>a</name><position>(0,0,0)</position><distance>5</distance><deltapos/><angle>(0,0,0)</angle></p>
        <p><name>b</name><position>(0,0,10)</position><distance>7</distance><deltapos/><angle>(0,90,0)</angle></p>
        <p><name>c</name><position>(10,0,20)</position><distance>9</distance><deltapos/><angle>(0,90,0)</angle></p>
      </points>
      <followArea><position/></followArea></pathCamera>)xml");
    level = Load(Part("XoqEventManager", "New XoqEventManager") + Part("XoqFixedFollowCamera", "follow") +
                 Part("XoqComplexPathCamera", "path"));
    follow = level->Find("follow")->Get<XoqFixedFollowCamera>();
    path = level->Find("path")->Get<XoqComplexPathCamera>();
    // Gives the follow camera time to reach its place, so that tests begin from rest.
    World::AdvanceFor(3);
  }
  void Say(A action, const std::vector<std::string>& args = {}) { Tell("AllCameraStartEvents", action, args); }
  // Measured from one above the hero, as LookYOffset says, so a camera at rest gives its distance
  // of 4.
  float Away() const { return Vector3::Distance(eye->Position(), hero->Position() + Vector3::up); }

  Handle<SceneObject> level;
  Handle<XoqFixedFollowCamera> follow;
  Handle<XoqComplexPathCamera> path;
};

TEST_F(Cameras, OneAfterTheOtherHasTheRealCamera) {
  EXPECT_NEAR(Away(), 4, 0.05f);
  // Starting one camera stops the other that had the eye.
  Say(A::ResumeStart, {"path"});
  EXPECT_FALSE(follow->IsStart());
  World::AdvanceFor(0.1f);  // it jumps
  // The hero is at point a, with distance 5 and angle 0, which puts the eye five behind him.
  EXPECT_NEAR(Vector3::Distance(eye->Position(), {0, 0, -5}), 0, 1e-3f);

  const Vector3 before = eye->Position();
  Say(A::ResumeStart, {"follow", "2"});  // it comes slowly
  World::Advance(0.02f);
  EXPECT_LT(Vector3::Distance(eye->Position(), before), 0.1f);
  World::AdvanceFor(3);
  EXPECT_NEAR(Away(), 4, 0.05f);

  // With a name, the action concerns that camera alone and the follow camera goes on. Without one,
  // it reaches the follow camera too.
  Say(A::StopRealCamera, {"path"});
  EXPECT_TRUE(follow->IsRealCameraActive);
  Say(A::StopRealCamera);
  // A camera that still held the eye would pull it back within the frame.
  eye->SetPosition({50, 0, 0});
  World::Advance(0.02f);
  EXPECT_EQ(eye->Position(), Vector3(50, 0, 0));
  Say(A::ResumeRealCamera);
  World::Advance(0.02f);
  EXPECT_NEAR(Away(), 4, 0.05f);

  // A finger that is lifted meanwhile doesn't hold it for ever.
  path->EnableDrag = true;
  // The drag begins while the path camera runs and ends after the follow camera took over. The
  // path camera has to hear the end all the same.
  Say(A::ResumeStart, {"path"});
  CameraDragCtrl::Instance()->OnPanelDragStart();
  Say(A::ResumeStart, {"follow"});
  CameraDragCtrl::Instance()->OnPanelDragEnd();
  EXPECT_TRUE(path->dragState() == DragCameraState::DragEnd);
}

TEST_F(Cameras, ThePathsNextPointIsOneThatTheHeroStillHasBeforeHim) {
  auto next = [&](int32 further) {
    auto point = path->GetCurPointTransform(further);
    return point ? point->name : "";
  };
  hero->SetPosition({0, 5, 8});
  // Five lookups give four letters, so one of them finds no point. The hero is at z 8, and b at z
  // 10 is passed over in favour of c.
  EXPECT_EQ(next(-1) + next(0) + next(1) + next(2) + next(7), "accc");
}

TEST_F(Cameras, TheFollowCameraIsTurnedAndComesBack) {
  // Brought to the range around 0, so that 359 degrees reads as -1 and can be compared with 0.
  auto heading = [&] { return Maths::DeltaAngle(0, eye->EulerAngles().y); };
  auto drags = CameraDragCtrl::Instance();
  drags->OnPanelDragStart();
  // Ten frames add up to (300, 180). The first turns the heading to 80, the second takes yawAngle,
  // which is the tilt here, from 10 down to -8.
  for (int i = 0; i < 10; i++) {
    drags->OnPanelDrag({30, 18});
    World::Advance(0.02f);
  }
  drags->OnPanelDragEnd();
  World::AdvanceFor(0.1f);
  EXPECT_NEAR(heading(), 80, 1);
  EXPECT_NEAR(follow->yawAngle(), -8, 0.5f);
  EXPECT_LT(Away(), 3);  // nearer, as it looks up
  // Back behind the hero, with the tilt that resetYawAngle gives.
  drags->OnClickReset();
  World::AdvanceFor(1.5f);
  EXPECT_NEAR(heading(), 0, 1);
  EXPECT_NEAR(follow->yawAngle(), 10, 0.1f);
  // Just short of a half turn, where the sign of the heading could come out either way.
  hero->SetEulerAngles({0, 179, 0});
  Say(A::AllCamera_FixCameraPos, {});
  World::Advance(0.02f);
  EXPECT_LT(heading(), 8);  // it goes there, and doesn't leap
  World::AdvanceFor(1.5f);
  EXPECT_NEAR(heading(), 179, 1);

  // A hero who runs aside draws it behind him, one who runs towards it doesn't.
  struct {
    float way;
    bool isFollowed;
  } cases[] = {{60, true}, {135, false}, {180, false}};
  for (auto& row : cases) {
    // Taken anew for each row, as the camera may have turned in the one before. The hero's way is
    // relative to it: 0 would be straight away from it.
    const float before = heading();
    hero->SetEulerAngles({0, before + row.way, 0});
    Joystick::OnMove()({});
    World::AdvanceFor(1);
    Joystick::OnMoveEnd()({});
    World::AdvanceFor(0.1f);
    EXPECT_EQ(std::abs(Maths::DeltaAngle(before, heading())) > 10, row.isFollowed) << row.way;
  }

  // The rows left hero and camera turned, so it gets time to settle behind him before single
  // frames are measured.
  follow->ResetCamera();
  World::AdvanceFor(1.5f);
  for (int step = 0; step < 60; step++) {  // he runs, the mouse moves now and then, and the next pack comes
    if (step == 45) Say(A::AllCamera_FixCameraPos);
    if (step % 20 == 10) drags->OnPanelDragStart();
    if (step % 20 == 19) drags->OnPanelDragEnd();
    // That is 5 a second. A camera that merely keeps up moves 0.1 in a frame, which leaves 0.05
    // for its own corrections.
    hero->SetPosition(hero->Position() + Vector3(0, 0, 0.1f));
    const Vector3 before = eye->Position();
    World::Advance(0.02f);
    EXPECT_LT(Vector3::Distance(before, eye->Position()), 0.15f) << step;
  }
}

TEST_F(Cameras, TheFollowCameraStaysAboveTheGround) {
  auto floor = SceneObject::Create("floor");
  floor->layer = TagManager::FloorLayer;
  // The box is 1 high, so its upper side is at 0, right under the hero's feet.
  floor->SetPosition({0, -0.5f, 0});
  floor->Add<BoxCollider>()->size = {200, 1, 200};
  // He is put elsewhere at once and doesn't walk. The camera has to find its full distance again
  // and not be held back by the floor.
  for (float place : {20, 0, 40}) {  // as after a victory
    hero->SetPosition({0, 0, place});
    World::AdvanceFor(3);
    EXPECT_NEAR(Away(), 4, 0.05f) << place;
  }
}

TEST_F(Cameras, TheFollowCameraKeepsOutOfAHouse) {
  auto house = SceneObject::Create("house");
  house->layer = TagManager::CameraDecLayer;
  // The near side is at z -2.5, in front of the place near -3.9 where the camera rests. It has to
  // come forward to -2.2, without a leap.
  house->SetPosition({0, 0, -4.5f});
  house->Add<BoxCollider>()->size = {4, 9, 4};
  for (int step = 0; step < 60; step++) {
    const Vector3 before = eye->Position();
    World::Advance(0.02f);
    EXPECT_LT(Vector3::Distance(before, eye->Position()), 0.5f) << step;
  }
  EXPECT_NEAR(eye->Position().z, -2.2f, 0.05f);
  follow->distance = 8;  // it strives back to that in each frame
  World::AdvanceFor(1);
  EXPECT_NEAR(eye->Position().z, -2.2f, 0.05f);
  // Half a unit is left between him and the wall. The camera must not end up right at his head.
  hero->SetPosition({0, 0, -2});  // his back to it
  World::AdvanceFor(1);
  EXPECT_GT(Away(), 1.5f);
}

TEST_F(Cameras, ThePathCameraStandsAsTheSegmentSays) {
  Say(A::ResumeStart, {"path"});
  struct {
    Vector3 hero;
    float heading, away;
  } cases[] = {
      {{0, 0, -3}, 0, 5}, {{0, 0, 5}, 45, 6}, {{5, 0, 15}, 90, 8}, {{20, 0, 30}, 90, 9}, {{0, 0, 2}, 18, 5.4f}};
  for (auto& row : cases) {
    hero->SetPosition(row.hero);
    World::AdvanceFor(3);
    EXPECT_NEAR(eye->EulerAngles().y, row.heading, 0.5f);
    EXPECT_NEAR(Vector3::Distance(eye->Position(), row.hero), row.away, 0.1f);
  }
}

TEST_F(Cameras, TheAutoCameraKeepsToItsAngles) {
  auto camera = SceneObject::Create("auto")->Add<XoqAutoCamera>();
  Write("auto.xml", R"xml(<autoCamera IsStart="true" rate="50" height="5" radius="4" range="(60,120)"/>)xml");
  camera->LoadXML("/data/xml/Test/auto.xml");
  // Otherwise the follow camera would move the eye as well.
  follow->SetIsStart(false);
  struct {
    bool isInside;
    float angle, expected;
  } cases[] = {{true, 30, 60},  {true, 200, 120},  {true, 90, 90},  {false, 80, 60},
               {false, 90, 60}, {false, 100, 120}, {false, 370, 0}, {false, -10, 360}};
  for (auto& row : cases) {
    camera->isLimitInRange = row.isInside;
    camera->curAngle = row.angle;
    World::Advance(0.02f);
    EXPECT_EQ(camera->curAngle, row.expected) << row.angle;
    const float angle = row.expected * Maths::kRadians;
    // A circle of radius 4 around the hero at height 5, where angle 0 lies behind him.
    EXPECT_LT(Vector3::Distance(eye->Position(), {4 * std::sin(angle), 5, -4 * std::cos(angle)}), 1e-3f) << row.angle;
  }
}

TEST_F(Cameras, TheLockCameraKeepsTheTargetInView) {
  EntityPlayerMain player;
  player.m_EntityGo = hero;
  // The player lives on this test's stack, so the global pointer is cleared before the test ends.
  AppGlobal::m_MainPlayer = &player;
  auto monster = SceneObject::Create("monster"), head = SceneObject::Create("head", monster);
  monster->SetPosition({0, 0, 10});
  auto lock = SceneObject::Create("lock", level)->Add<XoqVirtualLockCamera>();
  lock->enermyName = "monster/head";
  lock->fieldOfView = -1;

  struct {
    const char* way;  // how it comes: 1 goes round the hero
    float seconds;
  } cases[] = {{"-1", 0.3f}, {"1", 1.5f}};
  for (auto& row : cases) {
    // Each row begins with the follow camera, so that the lock camera has a way to come from.
    Say(A::ResumeStart, {"follow"});
    hero->SetPosition({0, 0, 0});
    World::AdvanceFor(1);
    Say(A::ResumeStart, {"lock", "0.3", row.way, "0"});
    EXPECT_FALSE(follow->IsStart());
    World::AdvanceFor(row.seconds);
    // Two degrees a step make 400 in all, more than a full round at distance 8.
    for (int step = 0; step < 200; step++) {  // he circles his foe
      hero->SetPosition(monster->Position() +
                        Quaternion::Euler(0, static_cast<float>(step) * 2, 0) * Vector3(0, 0, -8));
      World::Advance(0.02f);
      const Vector3 target = eye->Get<Camera>()->WorldToViewportPoint(head->Position());
      const Vector3 self = eye->Get<Camera>()->WorldToViewportPoint(hero->Position());
      // z is the depth, so the foe has to be seen beyond the hero. Both bounds below keep it
      // between 0.09 and 0.91 of the picture.
      ASSERT_GT(target.z, self.z) << row.way << " " << step;
      ASSERT_NEAR(target.x, 0.5f, 0.41f) << row.way << " " << step;
      ASSERT_NEAR(target.y, 0.5f, 0.41f) << row.way << " " << step;
    }
  }

  // He gives way towards it, in long frames: it makes room, and doesn't look down on both.
  lock->TransposerData = {{0, 3, -5}, 0.5f, 0.5f, 0.5f};
  // One unit from the foe. Eight steps of 0.7 take him to z 3.4, towards the camera, and the
  // distance is measured flat, since height alone would hide that it hangs above him.
  hero->SetPosition({0, 0, 9});
  World::AdvanceFor(2);
  for (int step = 0; step < 8; step++) {
    hero->SetPosition(hero->Position() - Vector3(0, 0, 0.7f));
    World::Advance(0.12f);
    EXPECT_GT((eye->Position() - hero->Position()).Flat().Length(), 4) << step;
  }

  // The foe darts past him: it goes round, and doesn't leap.
  World::AdvanceFor(2);
  // The foe is now on the camera's side of the hero, so the eye has to get to the far side, at
  // least 3 beyond him.
  monster->SetPosition(hero->Position() - Vector3(0, 0, 1));
  for (int step = 0; step < 60; step++) {
    const Vector3 before = eye->Position();
    World::Advance(0.02f);
    EXPECT_LT(Vector3::Distance(before, eye->Position()), 0.8f) << step;
  }
  EXPECT_GT(eye->Position().z, hero->Position().z + 3);

  SceneObject::Create("both of them", level)->Add<XoqComplexBossCamera>();  // the level's, for who hasn't locked
  Say(A::ResumeStart, {"both of them"});
  // Starting the boss camera must not take the picture from a lock that is on.
  EXPECT_TRUE(lock->IsStart());
  AppGlobal::m_MainPlayer = nullptr;
}

TEST_F(Cameras, ATalkIsSeenPastWhatStandsCloseToTheCamera) {
  EntityPlayerMain player;
  player.m_EntityGo = hero;
  AppGlobal::m_MainPlayer = &player;
  SceneObject::Create("friend")->SetPosition({0, 0, 2});
  auto talk = SceneObject::Create("talk", level)->Add<XoqFixedCamera>();
  talk->_LenghtY = 2.2f, talk->_euler = 50, talk->_height = 1.8f;
  World::Advance(0.02f);
  // Asks for the talk again each time, as the side is chosen when the shot begins.
  auto place = [&] {
    Say(A::NPCDialogueCamera, {"talk", "0", "friend"});
    World::AdvanceFor(0.1f);
    return eye->Position();
  };
  const Vector3 usual = place();
  auto post = SceneObject::Create("post");  // beside the two, and large in the picture
  // One unit from the camera, 30 degrees off the line to the middle of the two, who stand at z 0
  // and 2.
  post->SetPosition(usual + Quaternion::Euler(0, 30, 0) * (Vector3(0, usual.y, 1) - usual).Normalized());
  post->Add<BoxCollider>()->size = {0.3f, 4, 0.3f};
  World::AdvanceFor(0.1f);
  // Hero and friend are both at x 0, so a change of sign means that the camera crossed the line
  // between them.
  EXPECT_LT(place().x * usual.x, 0) << "from the other side";
  AppGlobal::m_MainPlayer = nullptr;
}

TEST_F(Cameras, AShotOfTheHeroGivesCameraAndScreensBack) {
  auto place = SceneObject::Create();
  place->SetActive(false);
  auto roots = place->Add<GameUIRoots>();
  roots->uiCamera = SceneObject::Create("screens")->Add<EventCamera>();
  GameUIRoots::Instance = roots;
  auto areScreensShown = [&] { return roots->uiCamera->object->ActiveSelf(); };
  SceneObject::Create("hand", hero);

  Data::HeroAnimData data;
  data.set_heroname("hand");
  data.set_backtime(0.5f);
  auto point = data.add_points();
  point->set_posz(2);
  point->set_duration(1);
  point->set_waittime(1);
  // The settings are stored as bytes, though the camera is told to load a path that ends in xml.
  // The object has no name of its own and is reached as shot once loaded.
  Write("shot.bytes", data.SerializeAsString());
  auto shot = SceneObject::Create("", level)->Add<XoqComplexHeroAnimCamera>();
  shot->LoadXML("/data/xml/Test/shot.xml");
  World::Advance(0.02f);

  Say(A::HeroAnim_Start, {"shot"});
  // The move takes 1 second and the wait another, so the eye stands still at this moment, 2 in
  // front of the hand.
  World::AdvanceFor(1.5f);
  EXPECT_NEAR(Vector3::Distance(eye->Position(), {0, 0, 2}), 0, 0.01f);
  EXPECT_FALSE(areScreensShown());
  // Well past the wait and the 0.5 seconds of the way back.
  World::AdvanceFor(5);
  EXPECT_TRUE(areScreensShown());
  EXPECT_NEAR(Away(), 4, 0.05f);

  Say(A::HeroAnim_Start, {"shot"});
  EXPECT_FALSE(areScreensShown());
  // The shot can't reach its end any more, so the screens have to come back as it is destroyed.
  DestroyNow(level);  // left in the middle of it
  EXPECT_TRUE(areScreensShown());
  GameUIRoots::Instance = nullptr;
}

TEST_F(Cameras, AShotKeepsThePictureUntilItsEnd) {
  auto shot = SceneObject::Create("shot", level)->Add<XoqStoryCamera>();
  Say(A::StopRealCamera);  // the hero rides
  shot->StartStory();
  // Sent while the shot runs, this has to wait: the follow camera stays off until the story is
  // finished, and then gets the eye without another message.
  Say(A::ResumeRealCamera);
  EXPECT_FALSE(follow->IsRealCameraActive);
  shot->FinishStory(0);
  World::Advance(0.02f);
  EXPECT_TRUE(follow->IsRealCameraActive);
}

TEST_F(Cameras, ShakesAddUpAndEnd) {
  auto shake = SceneObject::Create()->Add<XoqComplexShake>();
  auto camera = eye->Get<Camera>();
  // With no camera moving the eye, a change in the view matrix comes from the shake.
  follow->SetIsStart(false);
  const auto still = camera->WorldToCamera().m[0][3];
  // Each call lets a frame pass, so it adds 0.02 seconds to the times below.
  auto isShaken = [&] {
    World::Advance(0.02f);
    return std::abs(camera->WorldToCamera().m[0][3] - still) > 1e-4f;
  };
  XoqComplexShakeData data;
  shake->StartShake(data);
  data.numberOfShakes = 4;
  // The second shake runs longer and overlaps the first. It has to go on alone when that one ends.
  shake->StartShake(data);
  EXPECT_TRUE(isShaken());
  World::AdvanceFor(0.35f);  // the first is over
  EXPECT_TRUE(isShaken());
  World::AdvanceFor(0.4f);
  EXPECT_FALSE(shake->IsShaking());
  // The view must be back exactly where it was, without a rest left by either shake.
  EXPECT_FALSE(isShaken());

  // Without decay and with this many shakes it would outlast the test, so what ends it is the fade
  // of 0.5 seconds.
  data.numberOfShakes = 100;
  data.decay = 0;
  shake->StartShake(data);
  EXPECT_TRUE(isShaken());
  shake->StopShake(0.5f);
  shake->StopShake();  // leaves it to fade out
  EXPECT_TRUE(isShaken());
  EXPECT_TRUE(shake->IsCancelling());
  World::AdvanceFor(0.6f);
  EXPECT_FALSE(shake->IsShaking());
  EXPECT_FALSE(isShaken());
}

}  // namespace
