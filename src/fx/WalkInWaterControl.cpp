/*
 * Slows a figure as it wades, sinks it and puts rings on the water. Each frame Update reads the
 * depth from a mask picture and tells the fight panel when the main player enters or leaves the
 * water; LateUpdate then hands the figure's place to the wall in use. The speed changes when
 * SpeedScale is called, which goes through SetSpeedScale to the body, the rings and the ripple.
 * The flag onBattle picks the calm or the fight wall, and while it is set nobody is slowed. Until
 * the mask that Init asks for has loaded, all ground counts as dry.
 */
#include "fx/WalkInWaterControl.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "content/ResourceManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "fx/scene/WaterWall.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using Messages = MessageDispatcher<MsgConst>;
static constexpr int32 kDry = 1000;

void WalkInWaterControl::Init(Handle<EntityBase> entity) {
  entity_ = entity;
  auto loaded = [this](Shared<ResLoadParams>, Handle<Object> texture) { mask_ = texture.As<Texture2D>(); };
  ResourceManager::Instance()->LoadResourceFromPreload("arts/Prefab_Preload/$ScreenEffect/walkmask.psd",
                                                       ResLoadDelegate(this, loaded), nullptr, AssetKind::Texture);
  body_ = Get<CharacterController>();
  // The controller's own centre is kept because SetSpeedScale adds each new offset to it; adding
  // to the current one would pile them up.
  if (body_) bodyCenter_ = body_->center;
}

void WalkInWaterControl::Start() {
  Messages::AddListener(MsgConst::Msg_StartBattle, On<&WalkInWaterControl::OnStartBattle>(this));
  Messages::AddListener(MsgConst::Msg_FinishBattle, On<&WalkInWaterControl::OnFinishBattle>(this));
}

// --- where the water is ---

float WalkInWaterControl::Rate() const {
  // A wall with a scale of 16.6 gives 2: twice the ground for Depth and twice the pattern for
  // SetWallValues.
  constexpr float kUsualScale = 8.3f;
  auto& wall = CurrentWall();
  return wall.empty() || !wall[0] ? 1 : wall[0]->object->Scale().x / kUsualScale;
}

// A picture over the arena's ground says it: the redder, the shallower.
int32 WalkInWaterControl::Depth(Vector3 place) const {
  if (!mask_) return kDry;
  constexpr float kHalfSide = 100;
  const float half = kHalfSide * Rate();
  Vector3 corner{-100, 0, -80};
  if (auto& wall = CurrentWall(); !calmWall_.empty() && !wall.empty() && wall[0])
    corner = wall[0]->object->Position() - Vector3{half, 0, half};
  // Turns a distance from the corner into a pixel. At rate 1 the picture spans 200, so 50 from the
  // corner is a quarter of it: pixel 128 of 512. Distances beyond the ends count as the ends.
  auto pixel = [&](float at, int32 size) { return ToInt(Maths::Clamp01(at / (half * 2)) * static_cast<float>(size)); };
  const Color color =
      mask_->GetPixel(pixel(place.x - corner.x, mask_->width), pixel(place.z - corner.z, mask_->height));
  // Red 0.4 gives 400, and full red gives 1000, which is dry.
  return ToInt(color.r * static_cast<float>(kDry));
}

void WalkInWaterControl::Update() { SetInWaterArea(!onBattle && Depth(object->Position()) < kDry); }

void WalkInWaterControl::SetInWaterArea(bool is) {
  // The flag is exchanged first, so the panel hears of a change once and not in each frame.
  if (std::exchange(isInWaterArea_, is) == is || entity_ != AppGlobal::m_MainPlayer) return;
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->WalkInWater(is);
}

// --- wading ---

bool WalkInWaterControl::IsCalmWallShown() const {
  // No wall at all counts as shown, so it doesn't stop the wading. Otherwise the parent decides,
  // which is the object that ShowWalls switches.
  if (calmWall_.empty() || !calmWall_[0]) return true;
  auto parent = calmWall_[0]->object->Parent();
  return !parent || parent->ActiveInHierarchy();
}

float WalkInWaterControl::SpeedScale(Vector3 direction) {
  constexpr float kGain = 0.005f;
  float scale = 1;
  if (!onBattle && mask_ && slowsDown_ && IsCalmWallShown()) {
    const int32 here = Depth(object->Position());
    const int32 ahead = Depth(object->Position() + direction.Normalized());
    if (here < kDry) scale = speedScale_ + kGain * Time::deltaTime * static_cast<float>(ahead - here);
  }
  SetSpeedScale(scale);
  return speedScale_;
}

void WalkInWaterControl::SetSpeedScale(float scale) {
  constexpr float kDeepest = 1.2f;
  speedScale_ = Maths::Clamp(scale, 0.1f, 1);
  if (!entity_) return;
  entity_->CheckFloor = true;
  if (!water_) return;
  IsInWater = speedScale_ < 1;
  // A wading body is let off the floor check, since Sink puts it below the floor.
  entity_->CheckFloor = !IsInWater;
  // At half speed, (1 - 0.25) * 1.2 sinks it by 0.9; at full speed by nothing.
  const float sunk = IsCalmWallShown() ? (1 - speedScale_ * speedScale_) * kDeepest : 0;
  // The controller's shape goes up by as much as the body goes down, so it stays level with the
  // floor.
  if (body_) body_->center = bodyCenter_ + Vector3{0, sunk, 0};
  if (IsInWater) {
    Sink(sunk);
    MoveRings(sunk);
    SetRipple(Maths::Lerp(1, 0.3f, speedScale_ * speedScale_));
  } else if (!ringsRest_) {
    // Done once on leaving the water: MoveRings sets ringsRest_, which closes this branch.
    MoveRings(-1);
    SetRipple(0.3f);
  }
}

// Nothing else lowers a body that isn't kept on the floor.
void WalkInWaterControl::Sink(float depth) {
  Vector3 place = object->Position();
  // Looks from 2 above the body's place to 2 below it. The new height is counted from the floor
  // that is hit, not from the present place, so repeated calls don't sink the body further.
  const auto floor = Physics::Raycast({place + Vector3::up * 2, Vector3::down}, 4, TagManager::FloorLayerMask);
  if (!floor) return;
  place.y = floor->point.y - depth;
  object->SetPosition(place);
}

// Moves the rings to the surface above the sunken feet, or back to the toes.
void WalkInWaterControl::MoveRings(float height) {
  // A negative height is the sign for going back to the toes; in the position it becomes 0.
  ringsRest_ = height < 0;
  auto move = [&](Handle<SceneObject> ring, Handle<SceneObject> toe) {
    if (!ring || (ringsRest_ && !toe)) return;
    ring->SetParent(ringsRest_ ? toe : object);
    ring->localPosition = {0, std::max(height, 0.0f), 0};
  };
  move(ripperL_role, LFoot);
  move(ripperR_role, RFoot);
}

void WalkInWaterControl::SetRipple(float strength) {
  if (water_) water_->PropertyBlock().SetFloat("_RippleStrength", strength);
}

// --- the arena's walls ---

void WalkInWaterControl::AssignWaterWall(const Wall& calm, const Wall& fight, Handle<WaterWall> owner, float density,
                                         float backDensity) {
  calmWall_ = calm;
  fightWall_ = fight;
  waterWall_ = owner;
  density_ = density;
  backDensity_ = backDensity;
  auto surface = Scenes::Find("WaterSurface");
  water_ = surface ? surface->Get<Renderer>() : nullptr;
  slowsDown_ = true;
  // Has to follow the search for the surface, as SetRipple does nothing without water_.
  SetRipple(0.3f);
  StartRoutine(AwaitFight());
}
void WalkInWaterControl::ClearWaterWall() {
  slowsDown_ = false;
  calmWall_.clear();
  fightWall_.clear();
  // water_ is still held here, so this also returns the rings to the toes and the controller's
  // centre to its old place.
  SetSpeedScale(1);
}

// Monsters may still be on their way.
Routine WalkInWaterControl::AwaitFight() {
  auto battle = BattleLogicManager::Instance();
  // Waits 0.85 s at most, in unscaled time, so that slowed game time doesn't stretch it.
  for (float left = 0.85f; left > 0 && !battle->HaveMonsterAlive(); left -= Time::unscaledDeltaTime) AWAIT(NextFrame());
  onBattle = battle->HaveMonsterAlive();
  ShowWalls();
  battle->WaitInFight(AppGlobal::m_MainPlayer);
}

void WalkInWaterControl::OnStartBattle() {
  onBattle = true;
  ShowWalls();
}
void WalkInWaterControl::OnFinishBattle() {
  onBattle = false;
  ShowWalls();
}

// Switches the parents of the walls, so whatever else hangs below them goes along. A wall without
// a parent stays as it is.
void WalkInWaterControl::ShowWalls() {
  auto show = [](const Wall& wall, bool on) {
    if (!wall.empty() && wall[0] && wall[0]->object->Parent()) wall[0]->object->Parent()->SetActive(on);
  };
  if (waterWall_ && !onBattle) waterWall_->CloseWorldCircle();  // its ring sinks; with the wall it would be gone at once
  show(calmWall_, !onBattle);
  show(fightWall_, onBattle);
  if (waterWall_ && onBattle) waterWall_->OpenWorldCircle();
}

void WalkInWaterControl::LateUpdate() {
  for (auto& ring : {ripperL_role, ripperR_role})
    if (ring) ring->SetRotation(Quaternion::identity);  // it lies flat, however the foot stands
  SetWallValues(CurrentWall());
}

// Their pattern keeps its size, and they know where the hero is.
void WalkInWaterControl::SetWallValues(const Wall& wall) {
  constexpr float kTilings[4][6] = {
      {30, 30, 30, 30, 20, 20}, {15, 15, 30, 30, 20, 20}, {10, 6.3f, 20, 20, 20, 20}, {10, 6.3f, 20, 20, 20, 20}};
  const Vector3 place = object->Position();
  for (size_t i = 0; i < wall.size(); i++) {
    if (!wall[i] || !wall[i]->object->ActiveInHierarchy()) continue;
    auto& values = wall[i]->PropertyBlock();
    values.SetFloat("_x", place.x);
    values.SetFloat("_y", place.y);
    values.SetFloat("_z", place.z);
    // Renderers past the fourth are told the place but have no tiling in the table.
    if (i >= std::size(kTilings)) continue;
    // The first and third use one density, the second and fourth the other. At rate 2 a density of
    // 0.5 leaves a tiling of 30 as it is, and a density of 1 makes it 60.
    const float rate = Rate() * (i == 0 || i == 2 ? density_ : backDensity_);
    auto& tiling = kTilings[i];
    values.SetVector("_mainTex_ST", {tiling[0] * rate, tiling[1] * rate, 0, 0});
    values.SetVector("_UNoiseTex_ST", {tiling[2] * rate, tiling[3] * rate, 0, 0});
    values.SetVector("_VNoiseTex_ST", {tiling[4] * rate, tiling[5] * rate, 0, 0});
  }
}
