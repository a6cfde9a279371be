/*
 * Lets figures stroll through the city along places taken from the scene. Awake draws a name and
 * gathers the places into points_, Start picks the first place and shifts the points along x, and
 * Update then alternates between standing at points_[currentIdx_] and walking to
 * points_[nextIdx_]. On arrival Reach chooses what follows. The base class does the moving, while
 * its two subclasses supply the animation, the size of the shift and the flag that lets the name
 * appear.
 */
#include "features/city/OtherPlayerAI.h"

#include <set>
#include <utility>

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/common/Renderers.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/scene/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "fx/EffectManager.h"
#include "ui/Holds.h"

// ---- The way

static void Collect(const SceneObject& place, std::vector<Vector3>& places) {
  // Depth first, a parent before its own children: A with a child A1, then B, gives A, A1, B. The
  // stair ranges are indexes into this order, so moving objects in the scene's tree changes which
  // places count as stairs.
  for (auto* child : place.Children()) {
    places.push_back(child->Position());
    Collect(*child, places);
  }
}

void CityWalker::Awake() {
  std::set<std::string> taken = {""};
  for (auto& walker : Scenes::FindComponents<CityWalker>()) taken.insert(walker->name_);
  // After 20 draws the last name stays even if somebody else has it, so the loop ends however few
  // names there are.
  for (int32 draws = 0; draws < 20 && taken.contains(name_); draws++) name_ = DataManager::Instance()->GetRndName();
  std::vector<Vector3> places;
  if (auto way = CommonUtil::Find("npcsAndPlayers/pos1")) Collect(*way, places);
  points_.clear();
  for (auto& place : places) points_.push_back({place});
}

void CityWalker::Start() {
  constexpr int32 kFirstPlaces = 24;
  animator = Get<Animator>();
  // The length of the way isn't looked at here; Update stands still for as long as either index
  // lies outside points_.
  currentIdx_ = Random::Range(0, kFirstPlaces);
  nextIdx_ = currentIdx_ + 1;
  int32 number = 0;
  for (auto& point : points_) point.currentPosition.x += JitterOf(++number);  // everybody has a way of his own
  Stand();
  StartRoutine(CreateNpcName());
}

// Side gives direction and rough size, the draw stretches it: side -2 with a draw of 130 gives
// -2.6 units. Side 0 leaves the place where it is.
static float Jitter(int32 side, int32 most) {
  return static_cast<float>(side) * static_cast<float>(Random::Range(100, most)) / 100;
}
static int32 Side() { return Random::Range(-2, 2); }

float OtherPlayerAI::JitterOf(int32 number) const { return Jitter(Side(), IsStair(number) ? 150 : 200); }
float OtherNPCPlayerAI::JitterOf(int32 number) const {
  // One side serves both draws, so on the way down they add up instead of cancelling out: side -1
  // with 180 and 120 gives -1.8 - 1.2 = -3.
  const int32 side = Side();
  if (IsIn(number, upidx_start, upidx_end)) return Jitter(side, 150);
  const float jitter = Jitter(side, 200);
  return IsIn(number, downidx_start, downidx_end) ? jitter + Jitter(side, 150) : jitter;
}

Routine CityWalker::CreateNpcName() {
  AWAIT(Until([this] { return IsNameShown(); }));
  EffectManager::Instance()->CreateNameEff(object, name_, Color(233 / 255.0f, 206 / 255.0f, 167 / 255.0f), {0, 2, 0},
                                           NameEffType::NameType_Npc);
}

// ---- Walking

// How fast he steps aside: he passes whoever comes too near on the right, the hero, too.
Vector3 CityWalker::Aside(Vector3 way) const {
  // Each neighbour closer than 0.9 adds a push away from it and to the right. At a distance of
  // 0.5, 0.4 is missing, which makes 2.4 units a second in either direction.
  constexpr float kApart = 0.9f, kHaste = 6;  // units; units a second, for each that is missing
  const Vector3 right = Vector3::Cross(Vector3::up, way);
  Vector3 aside;
  auto avoid = [&](const SceneObject& other) {
    const Vector3 between = (object->Position() - other.Position()).Flat();
    if (const float missing = kApart - between.Length(); missing > 0)
      aside += (between.Normalized() + right) * (missing * kHaste);
  };
  for (auto* walker : All())
    if (walker != this) avoid(*walker->object);
  if (auto hero = AppGlobal::m_MainPlayer; hero && hero->m_EntityGo) avoid(*hero->m_EntityGo);
  return aside;
}

// Between the eye and the hero, who talks or plays his part there. Flights over the city see everybody.
bool CityWalker::StandsBeforePlay() const {
  constexpr float kClose = 8;  // units
  const auto eye = AppGlobal::MCamera();
  const auto hero = AppGlobal::m_MainPlayer;
  if (!eye || !hero || !hero->m_EntityGo || !IsCityHidden()) return false;
  // The z of a screen point is its depth before the camera. With the hero at 5, a figure at 3 is
  // hidden; with the hero at 10 nobody is.
  const float depth = eye->WorldToScreenPoint(hero->m_EntityGo->Position()).z;
  return depth < kClose && eye->WorldToScreenPoint(object->Position()).z < depth;
}

void CityWalker::Update() {
  const bool isSeen = AppGlobal::ActiveGameWrold->IsShowPlayerBody && !StandsBeforePlay();
  // The renderers are touched only when the answer changes, and before the return below, so a
  // figure whose AI is off is hidden as well.
  if (isSeen != std::exchange(isSeen_, isSeen)) CommonUtil::ShowMeshRender(object, isSeen);
  const auto count = static_cast<int32>(points_.size());
  if (!isEnabledAI || !IsIn(currentIdx_, 0, count - 1) || !IsIn(nextIdx_, 0, count - 1)) return;
  if (!isWalking_) {
    Stand();
    currentPeriod_ += Time::deltaTime;
    if (currentPeriod_ <= points_[static_cast<size_t>(currentIdx_)].stayTime) return;
    currentPeriod_ = 0;
    isWalking_ = true;
    return;
  }
  constexpr float kNear = 1, kTurnSpeed = 400, kAside = 45;  // units; degrees a second; degrees
  Walk();
  const Vector3 target = points_[static_cast<size_t>(nextIdx_)].currentPosition;
  const Vector3 way = (target - object->Position()).Normalized();
  const Quaternion ahead = Quaternion::LookRotation(way);
  object->SetRotation(Quaternion::RotateTowards(object->Rotation(), ahead, kTurnSpeed * Time::deltaTime));
  // He turns on the spot until he faces the target within 45 degrees. A full about-turn takes 135
  // degrees at 400 a second, about a third of a second, before the first step.
  if (Quaternion::Angle(object->Rotation(), ahead) < kAside)
    object->Translate((way * speed + Aside(way)) * Time::deltaTime);
  if (Vector3::Distance(object->Position(), target) < kNear) Reach();
}

void CityWalker::Reach() {
  constexpr float kLongestStay = 4;
  const auto count = static_cast<int32>(points_.size());
  currentIdx_ = nextIdx_;
  // On the ground the next place is random, but whatever lies beyond the foot of the stairs is cut
  // to upidx_start: from 5, a draw of 31 becomes 23. From there on he takes the places in order,
  // until the end of the way sends him back to the ground.
  if (currentIdx_ < upidx_start) {
    do nextIdx_ = Random::Range(0, count - 1);
    while (nextIdx_ == currentIdx_ && count > 2);
    nextIdx_ = std::min(nextIdx_, upidx_start);
    // Drawn for the place ahead; it is read once that has become the current one.
    points_[static_cast<size_t>(nextIdx_)].stayTime = Random::Range(0.0f, kLongestStay);
  } else {
    nextIdx_ = currentIdx_ + 1;
  }
  if (nextIdx_ > count - 1) nextIdx_ = Random::Range(0, std::max(1, upidx_start - 1));
  // With a stair ahead he doesn't pause: on reaching 23 the next is 24, so the stay drawn for 23
  // is skipped.
  isWalking_ = IsStair(nextIdx_) || points_[static_cast<size_t>(currentIdx_)].stayTime == 0;
}

void CityWalker::Fields(FieldList& f) {
  f("isEnabledAI", isEnabledAI, Optional)("speed", speed, Optional)("upidx_start", upidx_start, Optional);
  f("upidx_end", upidx_end, Optional)("downidx_start", downidx_start, Optional)("downidx_end", downidx_end, Optional);
}

// ---- Looks

void OtherPlayerAI::Stand() {
  if (animator) animator->SetBool("run", false);
}
void OtherPlayerAI::Walk() {
  if (animator) animator->SetBool("run", true);
}

void OtherNPCPlayerAI::Start() {
  constexpr int32 kWithWings = 21;  // of 100
  if (wingGO && Random::Range(0, 100) < kWithWings)
    if (auto back = CommonUtil::FindTransform(object, "slot_back", false)) {
      auto wings = wingGO->Copy(back);
      wings->SetLocalEulerAngles({-90, 90, 0});
      wings->SetActive(true);
      animatorWing_ = wings->Get<Animator>();
      isWing_ = true;
    }
  // Comes last because it calls Stand, which also sets the wings' animator to its idle state.
  CityWalker::Start();
}
void OtherNPCPlayerAI::Stand() {
  if (animator) animator->Play("standby");
  if (animatorWing_) animatorWing_->Play("action01");
}
void OtherNPCPlayerAI::Walk() {
  if (animator) animator->Play(isWing_ ? "fly" : "walk");
  if (animatorWing_) animatorWing_->Play("action02");
}
void OtherNPCPlayerAI::Fields(FieldList& f) {
  CityWalker::Fields(f);
  f("wingGO", wingGO, Optional);
}
