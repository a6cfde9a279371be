/*
 * Checks how a camera turns points into pixels and back, which camera counts as the main one, and
 * in what order filters are called. The projection tests share one turned camera with round
 * numbers; the filter test writes the calls of a frame into one string and compares that.
 */
#include "engine/render/Camera.h"

#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

namespace {

void ExpectNear(Vector3 expected, Vector3 actual, float tolerance = 0.01f) {
  EXPECT_LT(Vector3::Distance(expected, actual), tolerance)
      << actual.x << ", " << actual.y << ", " << actual.z << " instead of " << expected.x << ", " << expected.y << ", "
      << expected.z;
}

// With a field of view of 90 degrees the picture is as far to its upper edge as it is deep: 5 m
// ahead it reaches 5 up and, twice as wide as high, 10 to the side. Looking along x, right is
// towards -z.
struct Turned : testing::Test {
  Handle<Camera> camera = SceneObject::Create("camera")->Add<Camera>();
  Turned() {
    camera->object->localPosition = {10, 2, 0};
    camera->object->SetLocalEulerAngles({0, 90, 0});  // looks along x
    camera->object->localScale = {0.1f, 0.1f, 0.1f};  // no matter
    camera->fieldOfView = 90;
    Display::SetResolution(2000, 1000, true);
  }
  // The resolution outlives the test, so it is set back for those that follow.
  ~Turned() override { Display::SetResolution(2400, 1080, true); }
};

TEST_F(Turned, ProjectsBothWays) {
  // Depth is the third number. Behind the camera it is negative and the picture is mirrored: 1 up
  // at 5 behind gives 500 - 100 = 400.
  struct {
    const char* what;
    Vector3 world, screen;
  } cases[] = {
      {"straight ahead", {15, 2, 0}, {1000, 500, 5}},
      {"upper edge", {15, 7, 0}, {1000, 1000, 5}},
      {"right edge", {15, 2, -10}, {2000, 500, 5}},
      {"behind", {5, 3, 0}, {1000, 400, -5}},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    ExpectNear(c.screen, camera->WorldToScreenPoint(c.world), 0.1f);
    ExpectNear(c.world, camera->ScreenToWorldPoint(c.screen));
  }
  Ray ray = camera->ScreenPointToRay({2000, 1000, 0});
  // The ray begins on the near plane, 0.3 ahead, at the corner: 0.3 up and 0.6 to the right.
  ExpectNear({10.3f, 2.3f, -0.6f}, ray.origin);
  ExpectNear(Vector3{1, 1, -2}.Normalized(), ray.direction);

  // 4 up at a depth of 5 is inside, 6 up is not. The last point is straight ahead, but too far.
  EXPECT_TRUE(camera->Sees({15, 6, 0}));
  EXPECT_FALSE(camera->Sees({15, 8, 0}));
  EXPECT_FALSE(camera->Sees({5, 2, 0}));
  EXPECT_FALSE(camera->Sees({2000, 2, 0}));
}

TEST_F(Turned, PixelsAreThoseOfTheTarget) {
  camera->targetTexture = new RenderTexture(1000, 500);
  ExpectNear({500, 250, 5}, camera->WorldToScreenPoint({15, 2, 0}), 0.1f);
  camera->orthographic = true;
  // Half the height of the picture, so the point 10 above the camera is on the upper edge.
  camera->orthographicSize = 10;
  ExpectNear({500, 500, 5}, camera->WorldToScreenPoint({15, 12, 0}), 0.1f);
  ExpectNear({10, 12, 0}, camera->ScreenToWorldPoint({500, 500, 0}));
  // Without perspective even a corner's ray runs straight ahead.
  ExpectNear({1, 0, 0}, camera->ScreenPointToRay({0, 0, 0}).direction);
}

TEST_F(Turned, LooksFromBesideItselfWhereverItGoes) {
  Vector3 ahead{15, 2, 0};
  // In camera space the view goes along -z, so 5 ahead is -5. The object's scale has no part in
  // it.
  ExpectNear({0, 0, -5}, camera->WorldToCamera().MultiplyPoint(ahead));
  // Moves what is seen 5 down. At a depth of 5 that is 500 pixels, from the middle to the lower
  // edge.
  camera->Shift({0, -5, 0}, Quaternion::identity);
  ExpectNear({1000, 0, 5}, camera->WorldToScreenPoint(ahead), 0.1f);
  ExpectNear(ahead, camera->ScreenToWorldPoint({1000, 0, 5}));
  // The shift goes along with the camera: a point that moves by the same 3 keeps its pixel.
  camera->object->Translate({0, 0, 3});
  ExpectNear({1000, 0, 5}, camera->WorldToScreenPoint(ahead + Vector3{0, 0, 3}), 0.1f);
  camera->ResetShift();
  ExpectNear({1000, 500, 5}, camera->WorldToScreenPoint(ahead + Vector3{0, 0, 3}), 0.1f);
}

TEST(Camera, MainIsTheFirstThatIsOn) {
  auto first = SceneObject::Create("first")->Add<Camera>(), second = SceneObject::Create("second")->Add<Camera>();
  EXPECT_FALSE(Camera::Main());
  first->object->tag = second->object->tag = "MainCamera";
  EXPECT_EQ(first, Camera::Main());
  first->object->SetActive(false);
  EXPECT_EQ(second, Camera::Main());
  second->SetEnabled(false);
  EXPECT_FALSE(Camera::Main());
}

// Shared by the filters of both cameras, so that their order shows.
std::string calls;

struct Filter final : CameraFilter {
  int32 left = 2;
  void OnPreRender() override { calls += "pre " + object->name + " "; }
  void OnRenderImage(Handle<RenderTexture> source, Handle<RenderTexture> destination) override {
    EXPECT_TRUE(source != destination && source->width == Display::width);
    calls += "filter ";
    // Takes effect after the frame: OnPostRender of the same turn is still called.
    if (--left == 0) Destroy(this);
  }
  void OnPostRender() override { calls += "post "; }
};

TEST(Camera, GivesFiltersTheirTurn) {
  auto late = SceneObject::Create("late")->Add<Camera>(), early = SceneObject::Create("early")->Add<Camera>();
  // The lower depth goes first, although this camera was made second.
  early->depth = -1;
  late->Add<Filter>();
  early->Add<Filter>();
  auto frame = [] {
    World::Advance(0.02f);
    return std::exchange(calls, "");
  };
  EXPECT_EQ("pre early filter post pre late filter post ", frame());
  early->SetEnabled(false);
  EXPECT_EQ("pre late filter post ", frame()) << "filters of a camera that is off stand still";
  // The late filter has used up its two turns. The early one has one left, but its camera is off.
  EXPECT_EQ("", frame());
  // The textures passed to the filters have been given back.
  EXPECT_EQ(0, RenderTexture::InUse());
}

}  // namespace
