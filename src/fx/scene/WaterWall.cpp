/*
 * Collects the renderers and circles of two walls, then waits for the hero and hands the walls
 * over. Until the hero is found, and again after OnDisable, the calls that open circles or switch
 * renderers do nothing. While enabled, it also lets the hero's layer pass through both wall
 * layers.
 */
#include "fx/scene/WaterWall.h"

#include "core/TagManager.h"
#include "core/common/SceneSearch.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scenes.h"
#include "fx/scene/ShrinkCircle.h"

void WaterWall::Fields(FieldList& f) {
  f("saturation", saturation, Optional)("saturation_back", saturation_back, Optional);
  f("OpenLightWall", OpenLightWall, Optional);
}

static void SetPassable(bool isPassable) {
  // This holds for whole layers, not just for the walls of this object.
  Physics::IgnoreLayerCollision(TagManager::NetHeroLayer, TagManager::WallLayer, isPassable);
  Physics::IgnoreLayerCollision(TagManager::NetHeroLayer, TagManager::AirWallLayer, isPassable);
}

void WaterWall::OnEnable() {
  auto calm = TakeWall("waterWall", calmCircle_);
  auto fight = TakeWall("waterWall_fight", fightCircle_);
  StartRoutine(AwaitHero(std::move(calm), std::move(fight)));
  SetPassable(true);
}
void WaterWall::OnDisable() {
  if (hero_) hero_->ClearWaterWall();
  hero_ = nullptr;
  SetPassable(false);
}

// A name that isn't found gives an empty wall and leaves the circle as it was. GetOrAdd keeps
// enabling again from adding a second circle.
WalkInWaterControl::Wall WaterWall::TakeWall(const char* name, Handle<ShrinkCircle>& circle) {
  auto wall = CommonUtil::FindTransform(object, name, true);
  if (!wall) return {};
  circle = wall->GetOrAdd<ShrinkCircle>();
  circle->waterWall = this;
  return wall->GetAllBelow<Renderer>();
}

// The walls come by value because the routine outlives OnEnable's local variables while it waits.
Routine WaterWall::AwaitHero(WalkInWaterControl::Wall calm, WalkInWaterControl::Wall fight) {
  while (!Scenes::Find("hero")) AWAIT(NextFrame());
  hero_ = Scenes::Find("hero")->Get<WalkInWaterControl>();
  if (hero_) hero_->AssignWaterWall(calm, fight, this, saturation, saturation_back);
}

void WaterWall::OpenWorldCircle() {
  if (!hero_) return;
  auto circle = hero_->onBattle ? fightCircle_ : calmCircle_;
  if (!circle) return;
  // Remembered because onBattle may change before closing: the circle that was opened must be the
  // one that closes. The exchange in CloseWorldCircle makes a second close do nothing.
  open_ = circle;
  circle->CircleOn();
}
void WaterWall::CloseWorldCircle() {
  if (hero_ && open_) std::exchange(open_, nullptr)->CircleOff();
}

void WaterWall::HideWaterWall() {
  if (!hero_) return;
  // Only the first four entries are hidden: of six, two stay as they are. RenderControl switches
  // them all.
  constexpr size_t kPieces = 4;
  auto& wall = hero_->CurrentWall();
  for (size_t i = 0; i < std::min(wall.size(), kPieces); i++)
    if (wall[i]) wall[i]->SetEnabled(false);
}
void WaterWall::RenderControl(bool show) {
  if (!hero_) return;
  for (auto& piece : hero_->CurrentWall())
    if (piece) piece->SetEnabled(show);
}
