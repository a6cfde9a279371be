/*
 * Frames the hero and an enemy by blending a near and a far setting according to how far apart
 * they are. BossFraming makes the blend, LookAngles turns it into a direction, and Move eases the
 * virtual camera to both angle and place before Show puts it on screen. The enemy is found by name
 * and looked up again whenever targets are missing. Dragging replaces the heading only; pitch and
 * offset still come from the framing.
 */
#include "level/cameras/XoqComplexBossCamera.h"

#include "core/TagManager.h"
#include "core/common/SceneSearch.h"
#include "level/XoqGameComplexUtil.h"

using namespace XoqGameComplexUtil;

void XoqComplexBossCamera::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "BossData");
  if (!root) return;
  MakeVirtualCamera(object->Position());
  // A file without this node leaves EnableDrag as it was.
  if (root.Child("drag")) EnableDrag = BoolIn(root, "drag");
  SetIsStart(BoolIn(root, "IsStart"));
  IsRealCameraActive = BoolIn(root, "IsRealCameraActive");
  enermyName = TextIn(root, "enermyName");
  rate = FloatIn(root, "rate");
  exchangeDistance = FloatIn(root, "exchangeDistance");
  minCameraYPos = FloatIn(root, "minCameraYPos");
  isSelectedNear = BoolIn(root, "isSelectedNear");
  isTest = BoolIn(root, "isTest");
  auto framing = [&](const char* name) {
    auto node = root.Child(name);
    return XoqComplexBossCamData{VectorIn(node, "lookDeltaPos"), VectorIn(node, "deltaCamPos"),
                                 FloatIn(node, "distance")};
  };
  near_ = framing("nearTBCData");
  far_ = framing("farTBCData");
}

void XoqComplexBossCamera::FindParams() {
  ReturningCamera::FindParams();
  // An enemy that is still there is kept; the name is searched only once the handle is empty.
  if (!enermy) enermy = CommonUtil::Find(enermyName);
}
bool XoqComplexBossCamera::HasTargets() { return enermy && ReturningCamera::HasTargets(); }
void XoqComplexBossCamera::MissTargets() {
  FindParams();
  LogWarning("realCamera is NULL or hero is NULL or enermy is NULL");
}

void XoqComplexBossCamera::ChangeTarget(const Words& args) {
  ReturningCamera::ChangeTarget(args);
  if (args.size() < 2 || args[1].empty()) return;
  enermyName = args[1];
  // If the new name isn't found, the old enemy stays in view. The new name is kept, and FindParams
  // uses it when that enemy is gone.
  if (auto found = CommonUtil::Find(enermyName)) enermy = found;
}

// Between the two, by the distance of the hero to the enemy.
XoqComplexBossCamera::XoqComplexBossCamData XoqComplexBossCamera::BossFraming() const {
  const float apart = Vector3::Distance(hero->Position(), enermy->Position());
  // The 1 avoids a division by zero or a reversed blend when the far distance isn't greater than
  // the near one. With 3 and 11, an enemy 5 away gives a share of 0.25.
  const float span = far_.distance > near_.distance ? far_.distance - near_.distance : 1;
  const float share = Maths::Clamp01((apart - near_.distance) / span);
  // The third value is the real distance, not a blended one; Move needs it to see whether they are
  // too close.
  return {Vector3::Lerp(near_.lookDeltaPos, far_.lookDeltaPos, share),
          Vector3::Lerp(near_.deltaCamPos, far_.deltaCamPos, share), apart};
}

Vector3 XoqComplexBossCamera::LookAngles(const XoqComplexBossCamData& framing) const {
  return Quaternion::LookRotation(enermy->Position() - hero->Position()).EulerAngles() + framing.lookDeltaPos;
}
float XoqComplexBossCamera::OwnHeading() { return LookAngles(BossFraming()).y; }

void XoqComplexBossCamera::Move(float speed) {
  const bool isDragged = IsDragged();
  XoqComplexBossCamData framing = BossFraming();
  if (isTest && !isDragged) {
    // The fixed framing brings its own configured distance, so the real one is put back for the
    // tooClose sum below.
    const float apart = framing.distance;
    framing = isSelectedNear ? near_ : far_;
    framing.distance = apart;
  }
  const float tooClose = std::max(0.0f, near_.distance - framing.distance);  // by so much
  if (isDragged) DragRound(speed);
  const float share = ShareOf(speed);
  Vector3 angles = LookAngles(framing);
  // Taking the camera's own heading keeps the rotation below from pulling a dragged view back to
  // the enemy.
  if (isDragged) angles.y = VirtualCamera->EulerAngles().y;
  if (tooClose > 0) angles.x = VirtualCamera->EulerAngles().x;  // it would tip over
  VirtualCamera->SetRotation(Quaternion::Lerp(VirtualCamera->Rotation(), Quaternion::Euler(angles), share));

  const Vector3 toEnermy = (enermy->Position() - hero->Position()).Normalized();
  // Steps back from the enemy as if the hero stood at the near distance. With near 3 and the two 1
  // apart, tooClose is 2 and the base lies 3 from the enemy.
  const Vector3 base = hero->Position() - toEnermy * tooClose;
  // Uses the rotation set just above, so the offset fits this frame's view.
  const Vector3 aside = VirtualCamera->Rotation() * (framing.deltaCamPos + Vector3::back * exchangeDistance);
  Vector3 place = Vector3::Lerp(VirtualCamera->Position(), base + aside, share);
  // Applied after the easing, so the lowest height holds in every frame and not just at the goal.
  place.y = std::max(place.y, hero->Position().y + minCameraYPos);
  VirtualCamera->SetPosition(place);
}

void XoqComplexBossCamera::Show() {
  DetectFloor(TagManager::CameraDecLayerMask);
  ReturningCamera::Show();
}
