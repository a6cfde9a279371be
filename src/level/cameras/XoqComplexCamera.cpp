/*
 * Drives a camera whose distance, angles and offset come from curves evaluated at the hero's
 * position. LoadXML builds the curves and the follow area as child objects, Start gathers them
 * into lists, and Move sums each list to get the goal it eases towards. The follow area can stop
 * the movement, except while the player drags. Loading therefore has to come before Start, or the
 * lists stay empty.
 */
#include "level/cameras/XoqComplexCamera.h"

#include "core/TagManager.h"
#include "data/DataFiles.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "level/cameras/XoqComplexFollowArea.h"
#include "xml_data/data_XoqComplexCameraData.pb.h"

namespace {

// These overloads let AddCurves read the points of all kinds of curve with the same code.
float ValueOf(const Data::DistancePoint& point) { return point.distance(); }
float ValueOf(const Data::EluPoint& point) { return point.value(); }
Vector3 ValueOf(const Data::DeltaPoint& point) { return {point.deltaposx(), point.deltaposy(), point.deltaposz()}; }

// All curves of a kind stand on one object.
template <class Curve, class Nodes>
void AddCurves(Handle<SceneObject> camera, const char* name, const Nodes& nodes) {
  // The object is made even when there are no nodes; it then carries no curve and that kind adds
  // nothing.
  auto place = SceneObject::Create(name, camera);
  place->SetPosition(Vector3::zero);
  for (auto& node : nodes) {
    auto& data = node.nodedata();
    place->SetPosition({data.posx(), data.posy(), data.posz()});
    auto curve = place->template Add<Curve>();
    curve->StartPoint = {data.startpointx(), data.startpointy(), data.startpointz()};
    curve->EndPoint = {data.endpointx(), data.endpointy(), data.endpointz()};
    for (auto& point : node.points()) curve->points.push_back({point.percent(), ValueOf(point)});
  }
}

template <class Curve>
auto Sum(const std::vector<Handle<Curve>>& curves, Vector3 place) {
  // The type follows the curve's points, a number or a vector. Without curves the sum stays zero:
  // no distance, no turn, no offset.
  decltype(Curve::Point::value) sum{};
  for (auto& curve : curves) sum += curve->GetCurrentValue(place);
  return sum;
}

}  // namespace

void XoqComplexCamera::LoadXML(const std::string& path) {
  xmlPath = path;
  const auto data = CommonUtil::LoadBin<Data::ComplexCameraData>(path);
  object->SetPosition({data->posx(), data->posy(), data->posz()});
  MakeVirtualCamera(Vector3::zero);
  EnableDrag = data->enabledrag();
  SetIsStart(data->isstart());
  IsRealCameraActive = data->isrealcameraactive();
  rate = data->rate();
  exchangeDistance = data->exchangedistance();
  followAreaName = data->followareaname();
  isAreaFollow = data->isareafollow();
  fieldOfView = data->fieldofview();

  AddCurves<XoqComplexDistance>(object, "distance", data->distances());
  AddCurves<XoqComplexLookDelta>(object, "deltapos", data->deltaposes());
  AddCurves<XoqComplexEluX>(object, "eluX", data->eluxs());
  AddCurves<XoqComplexEluY>(object, "eluY", data->eluys());
  AddCurves<XoqComplexEluZ>(object, "eluZ", data->eluzs());
  auto place = SceneObject::Create("followArea", object);
  place->SetPosition({data->areaposx(), data->areaposy(), data->areaposz()});
  // The area collects its colliders in its own Start, so all volumes have to be added before that.
  auto area = place->Add<XoqComplexFollowArea>();
  for (auto& sphere : data->spherecolliders())
    area->AddSphere(sphere.name(), sphere.sactive(), {sphere.posx(), sphere.posy(), sphere.posz()}, sphere.radius());
  for (auto& box : data->boxcolliders())
    area->AddBox(box.name(), box.sactive(), {box.posx(), box.posy(), box.posz()},
                 {box.scalex(), box.scaley(), box.scalez()}, {box.forwardx(), box.forwardy(), box.forwardz()});
}

void XoqComplexCamera::Start() {
  ReturningCamera::Start();
  // Gathered once, so curves added later have no effect.
  deltaPoints_ = object->GetAllBelow<XoqComplexLookDelta>();
  distances_ = object->GetAllBelow<XoqComplexDistance>();
  eluXs_ = object->GetAllBelow<XoqComplexEluX>();
  eluYs_ = object->GetAllBelow<XoqComplexEluY>();
  eluZs_ = object->GetAllBelow<XoqComplexEluZ>();
  followArea_ = object->GetBelow<XoqComplexFollowArea>();
}

float XoqComplexCamera::OwnHeading() { return Sum(eluYs_, hero->Position()); }

void XoqComplexCamera::Move(float speed) {
  const Vector3 place = hero->Position();
  const bool isDragged = IsDragged();
  // Where the area forbids following, the virtual camera stays exactly where it is, without easing
  // out. A drag goes on regardless, so the player can still turn the view there.
  if (!isDragged && followArea_ && !followArea_->IsInFollowArea(place, followAreaName, isAreaFollow)) return;
  if (isDragged) DragRound(speed);
  // The part of the way covered in this frame: a speed of 5 at 0.02 seconds gives 0.1.
  const float share = Time::deltaTime * speed;
  // Read after DragRound. While dragging, the curves of eluY are left out, or they would turn the
  // view back.
  const float heading = isDragged ? VirtualCamera->EulerAngles().y : OwnHeading();
  const auto goal = Quaternion::Euler(Sum(eluXs_, place), heading, Sum(eluZs_, place));
  VirtualCamera->SetRotation(Quaternion::Lerp(VirtualCamera->Rotation(), goal, share));
  // The rotation was eased just above, so the camera backs away along its present view and not
  // along the goal's. Curves that add up to 4 and an exchangeDistance of 1 put it 5 behind the
  // hero, before the offset of the deltapos curves.
  const Vector3 behind = VirtualCamera->Forward() * (Sum(distances_, place) + exchangeDistance);
  VirtualCamera->SetPosition(
      Vector3::Lerp(VirtualCamera->Position(), place - behind + Sum(deltaPoints_, place), share));
}

void XoqComplexCamera::Show() {
  DetectFloor(TagManager::CameraDecLayerMask);
  LevelCamera::Show();
  // Set on the real camera at every Show, so a value put there by other code doesn't last while
  // this one is shown.
  if (fieldOfView > 0) realCamera()->Get<Camera>()->fieldOfView = fieldOfView;
}
