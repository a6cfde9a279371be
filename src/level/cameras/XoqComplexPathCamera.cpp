/*
 * Places the virtual camera by where the hero is along a chain of points, each with a distance, an
 * offset and angles. LoadXML builds the points and the follow area as objects below the camera's
 * own; Start gathers and numbers them, so points_ is empty until then. Move takes one of three
 * ways: it holds to one point, blends the two ends of the hero's segment, or slides along that
 * segment. All three read currentIdx_, which the points' triggers change through TriggerPoint and
 * CheckDisTY changes from the hero's progress.
 */
#include "level/cameras/XoqComplexPathCamera.h"

#include "battle/flow/BattleLogicManager.h"
#include "core/TagManager.h"
#include "core/ex/Parse.h"
#include "engine/physics/Collider.h"
#include "level/XoqGameComplexUtil.h"
#include "level/cameras/XoqComplexFollowArea.h"

using namespace XoqGameComplexUtil;

// The point finds its camera through its parent, so it must stay directly below the camera's
// object, where AddPoint puts it.
void XoqComplexPathPoint::OnTriggerEnter(Handle<Collider> other) {
  if (other->object->tag == TagManager::hero) object->Parent()->Get<XoqComplexPathCamera>()->TriggerPoint(*this);
}

// ---- Its file

void XoqComplexPathCamera::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "pathCamera");
  if (!root) return;
  auto textOr = [&](const char* child) { return root.Child(child) ? TextIn(root, child) : std::string(); };
  IsLineCamera =
      Ex::ParseBool(root.Child("IsLineCamera") ? TextIn(root, "IsLineCamera") : root.Attribute("IsLineCamera", ""));
  object->SetPosition(VectorIn(root, "position"));
  MakeVirtualCamera(VectorIn(root, "virtualCameraPos"));
  // Needs IsLineCamera from above: a camera on the line isn't dragged, whatever the file says.
  EnableDrag = root.Child("drag") && BoolIn(root, "drag") && !IsLineCamera;
  SetIsStart(BoolIn(root, "IsStart"));
  IsRealCameraActive = BoolIn(root, "IsRealCameraActive");
  rate = FloatIn(root, "rate");
  exchangeDistance = FloatIn(root, "exchangeDistance");
  IsLookAtHero = Ex::ParseBool(textOr("IsLookAtHero"));
  LookDeltaPos = Vector3FromString(textOr("LookDeltaPos"));
  TYLength = Ex::ParseFloat(textOr("TYLength"));
  isCameraLocked = Ex::ParseBool(textOr("isCameraLocked"));
  for (auto& point : root.Child("points").Children()) AddPoint(point);
  AddFollowArea(root.Child("followArea"));
}

void XoqComplexPathCamera::AddPoint(const XmlNode& node) {
  auto place = SceneObject::Create(TextIn(node, "name"), object);
  place->SetPosition(VectorIn(node, "position"));
  auto point = place->Add<XoqComplexPathPoint>();
  point->distance = FloatIn(node, "distance");
  point->deltapos = VectorIn(node, "deltapos");
  point->angle = VectorIn(node, "angle");
  // A point without triggers still shapes the path; it just has no volume to enter.
  if (!node.Child("triggers")) return;
  for (auto& trigger : node.Child("triggers").Children()) {
    const std::string type = trigger.Attribute("type", "");
    Handle<Collider> volume;
    // No type counts as a sphere. Only the end of the name is compared, so it may have a prefix.
    // Any other type adds no volume.
    if (type.empty() || type.ends_with("SphereCollider")) {
      auto sphere = place->Add<SphereCollider>();
      sphere->radius = Ex::ParseFloat(trigger.Attribute("radius", ""));
      volume = sphere;
    } else if (type.ends_with("BoxCollider")) {
      auto box = place->Add<BoxCollider>();
      box->size = Vector3FromString(trigger.Attribute("size", ""));
      volume = box;
    } else {
      continue;
    }
    volume->center = Vector3FromString(trigger.Attribute("center", ""));
    volume->isTrigger = true;
  }
}

void XoqComplexPathCamera::AddFollowArea(const XmlNode& node) {
  auto place = SceneObject::Create("followArea", object);
  place->SetPosition(VectorIn(node, "position"));
  auto area = place->Add<XoqComplexFollowArea>();
  for (auto& sphere : node.Children("SphereCollider"))
    area->AddSphere(TextIn(sphere, "name"), BoolIn(sphere, "sActive"), VectorIn(sphere, "position"),
                    FloatIn(sphere, "radius"));
  for (auto& box : node.Children("BoxCollider"))
    area->AddBox(TextIn(box, "name"), BoolIn(box, "sActive"), VectorIn(box, "position"), VectorIn(box, "localScale"),
                 VectorIn(box, "forward"));
}

void XoqComplexPathCamera::Start() {
  ReturningCamera::Start();
  points_ = object->GetAllBelow<XoqComplexPathPoint>();
  // TriggerPoint uses Idx as an index into points_, so the two must agree.
  for (size_t i = 0; i < points_.size(); i++) points_[i]->Idx = i;
  followArea_ = object->GetBelow<XoqComplexFollowArea>();
}

void XoqComplexPathCamera::OnStarted() {
  BattleLogicManager::Instance()->SetAttackLatelyEntity(true);
  ReturningCamera::OnStarted();
}

// ---- Its way

bool XoqComplexPathCamera::HasTargets() { return !points_.empty() && ReturningCamera::HasTargets(); }

// During a blend the point is only remembered; a locked camera takes it up in Move once the blend
// is over.
void XoqComplexPathCamera::TriggerPoint(const XoqComplexPathPoint& point) {
  triggerPointIdx_ = point.Idx;
  if (!IsInTranslate) ReTriggerPoint();
}

Handle<SceneObject> XoqComplexPathCamera::GetCurPointTransform(int32 addIdx) const {
  constexpr float kNear = 3;
  const auto last = static_cast<int64>(points_.size()) - 1;
  int64 index = static_cast<int64>(currentIdx_) + addIdx;
  if (index < 0 || last < 0) return nullptr;
  // Skips points less than kNear from the hero, measured level because place gets his height. With
  // four points, currentIdx_ 1 and addIdx 1 it begins at point 2; if he is 2 away from that, point
  // 3 is the answer. The last point is returned however near he is.
  for (; index < last; index++) {
    Vector3 place = points_[static_cast<size_t>(index)]->object->Position();
    place.y = hero->Position().y;
    if (Vector3::Distance(hero->Position(), place) >= kNear) break;
  }
  return points_[static_cast<size_t>(std::min(index, last))]->object;
}

void XoqComplexPathCamera::ReTriggerPoint() {
  if (triggerPointIdx_ == currentIdx_) return;
  lastIdx_ = currentIdx_;
  // Unless locked, the camera needs a point after the present one, so the last index is out of
  // bounds for it: of five points, trigger 4 gives 3. A locked camera, or a path of one point, may
  // stand at the last.
  currentIdx_ = std::min(triggerPointIdx_, points_.size() - (isCameraLocked || points_.size() < 2 ? 1 : 2));
  IsInTranslate = true;
  translateDuration = 1;
  currentTranslateTime = 0;
}

// Angles are mixed number by number, not by the shortest turn: halfway from 350 to 10 is 180.
// Neighbouring points need angles that lie close as numbers, such as 350 and 370.
XoqComplexPathCamera::Stand XoqComplexPathCamera::Mix(const Stand& from, const Stand& to, float share) {
  return {Maths::Lerp(from.distance, to.distance, share), Vector3::Lerp(from.deltapos, to.deltapos, share),
          Vector3::Lerp(from.angle, to.angle, share)};
}

// At a corner he may be beyond the ends of two segments at once. The way that he goes decides then.
std::pair<float, float> XoqComplexPathCamera::CheckDisTY() {
  while (true) {
    const Vector3 from = points_[currentIdx_]->object->Position();
    const Vector3 way = points_[currentIdx_ + 1]->object->Position() - from;
    const float length = way.Length();
    // The hero's place projected on the segment. TYLength is taken off first, so on the line the
    // change to the next segment also comes that much later.
    const float along = Vector3::Dot(hero->Position() - from, way.Normalized()) - (IsLineCamera ? TYLength : 0);
    // After a change of segment the old progress means nothing. The extreme value keeps the
    // direction: after a step forward -1000 makes the hero count as still advancing, so an along
    // of -1 is clamped to 0 instead of sending him back. Without it the loop could swing between
    // two segments for ever.
    if (lastIdx_ != currentIdx_) lastDisTY_ = lastIdx_ > currentIdx_ ? 1000 : -1000;
    lastIdx_ = currentIdx_;
    const float before = std::exchange(lastDisTY_, along);
    if (along < before && along < 0 && currentIdx_ > 0)
      currentIdx_--;
    else if (along > before && along > length && currentIdx_ + 2 < points_.size())
      currentIdx_++;
    else
      return {Maths::Clamp(along, 0, length), length};
  }
}

Vector3 XoqComplexPathCamera::FollowedPlace() const {
  Handle<SceneObject> volume;
  const Vector3 place = hero->Position();
  // IsInFollowArea fills volume, so volume can be tested only after the call. Within the area, or
  // without one, the hero's own place is used.
  if (!followArea_ || followArea_->IsInFollowArea(place, followAreaName, true, &volume) || !volume) return place;
  return followArea_->followPos(place, volume);
}

void XoqComplexPathCamera::Turn(Vector3 angle, float share) {
  VirtualCamera->SetRotation(Quaternion::Lerp(VirtualCamera->Rotation(), Quaternion::Euler(angle), share));
}

// The distance goes along the view, but deltapos along the world's axes. With distance 8,
// exchangeDistance 2, a view along z and deltapos (0, 3, 0), the camera stands at (0, 3, -10) from
// the target.
Vector3 XoqComplexPathCamera::Behind(Vector3 target, Vector3 forward, const Stand& stand) const {
  return target - forward * (stand.distance + exchangeDistance) + stand.deltapos;
}

void XoqComplexPathCamera::Move(float speed) {
  const Vector3 target = FollowedPlace();
  if (isCameraLocked || points_.size() == 1) {
    const float share = ShareOf(isCameraLocked ? FullSpeed() : speed);
    const Stand stand =
        isCameraLocked && IsInTranslate ? Mix(At(lastIdx_), At(currentIdx_), translateShare) : At(currentIdx_);
    // Uses the view from before this frame's Turn, unlike the path below, which turns first.
    const Vector3 goal = Behind(target, VirtualCamera->Forward(), stand);
    Turn(stand.angle, share);
    VirtualCamera->SetPosition(Vector3::Lerp(VirtualCamera->Position(), goal, share));
    if (isCameraLocked && !IsInTranslate) ReTriggerPoint();
    return;
  }

  const auto [along, length] = CheckDisTY();
  // Two points in one place give a length of 0; the first one's stand is used then, without a
  // division.
  const Stand stand = Mix(At(currentIdx_), At(currentIdx_ + 1), length > 0 ? along / length : 0);
  if (IsLineCamera) return MoveOnLine(along, stand.angle, ShareOf(speed));
  const bool isDragged = IsDragged();
  const float share = isDragged ? Drag(speed) : ShareOf(speed);
  Turn(stand.angle + Vector3::up * (isDragged ? dragEluY() : 0), share);
  const Vector3 goal = Behind(target, VirtualCamera->Forward(), stand);
  // A dragged camera goes to its goal at once, since easing would make it trail behind the finger.
  VirtualCamera->SetPosition(isDragged ? goal : Vector3::Lerp(VirtualCamera->Position(), goal, share));
}

void XoqComplexPathCamera::MoveOnLine(float along, Vector3 angle, float share) {
  const Vector3 from = points_[currentIdx_]->object->Position();
  const Vector3 way = points_[currentIdx_ + 1]->object->Position() - from;
  // The place isn't eased: the camera is exactly on the segment, and share only smooths the turn.
  VirtualCamera->SetPosition(from + way.Normalized() * along);
  if (!IsLookAtHero) return Turn(angle, share);
  // Must come after SetPosition, because LookDeltaPos is turned into the direction from the
  // camera's new place to the hero.
  const Vector3 toHero = hero->Position() - VirtualCamera->Position();
  VirtualCamera->LookAt(hero->Position() + Quaternion::LookRotation(toHero) * LookDeltaPos);
}

void XoqComplexPathCamera::Show() {
  DetectFloor(TagManager::CameraDecLayerMask);
  ReturningCamera::Show();
}
