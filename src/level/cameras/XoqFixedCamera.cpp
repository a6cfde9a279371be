/*
 * Holds the virtual camera at an offset from the hero or from its own object, and moves the real
 * camera itself for talks and flights. Move does the holding. ProcessEvent sends a talk to
 * NPCDialogueCamera, which picks a view with ViewOfTalk and tweens the real camera there. A flight
 * is a chain of callbacks, InvadesCamera, FlyBack and EndFlight, and the pause and the frozen hero
 * camera last until its end. hero is whoever is followed, so in a talk it is the other person,
 * while the player comes from AppGlobal.
 */
#include "level/cameras/XoqFixedCamera.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entity/player/EntityPlayerNPC.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitNpcInfo.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Painter.h"
#include "engine/ui/Tweening.h"
#include "features/city/NpcCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"
#include "level/cameras/XoqFixedFollowCamera.h"
#include "level/cameras/XoqVirtualLockCamera.h"

using namespace XoqGameComplexUtil;

static constexpr Vector3 kHead{0, 1.4f, 0};  // above somebody's feet

void XoqFixedCamera::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "FixedCamera");
  if (!root) return;
  MakeVirtualCamera(VectorIn(root, "virtualCameraPos"));
  SetIsStart(BoolIn(root, "IsStart"));
  IsLockHero = BoolIn(root, "IsLockHero");
  heroName = TextIn(root, "heroName");
  IsRealCameraActive = BoolIn(root, "IsRealCameraActive");
  rate = FloatIn(root, "rate");
  exchangeDistance = FloatIn(root, "exchangeDistance");
  LookDeltaPos = VectorIn(root, "LookDeltaPos");
  deltaAngle = VectorIn(root, "deltaAngle");
  // These elements may be absent; the field then keeps the value it had.
  if (root.Child("npcCanRoTate")) npcCanRoTate = BoolIn(root, "npcCanRoTate");
  if (root.Child("_Height")) _height = FloatIn(root, "_Height");
  if (root.Child("_LenghtY")) _LenghtY = FloatIn(root, "_LenghtY");
  if (root.Child("_euler")) _euler = FloatIn(root, "_euler");
  if (root.Child("_cameCentreDiff")) _cameCentreDiff = VectorIn(root, "_cameCentreDiff");
}

void XoqFixedCamera::FindParams() {
  if (!hero) hero = CommonUtil::Find(heroName);
}
// Without IsLockHero nobody has to be found, as Move then works from the camera's own object.
bool XoqFixedCamera::HasTargets() { return (hero || !IsLockHero) && realCamera(); }

void XoqFixedCamera::Move(float speed) {
  const float share = ShareOf(speed);
  const Vector3 angles = deltaAngle + (IsLockHero ? hero->EulerAngles() : deltaAngleTemp_);
  // The rotation comes before the place, since a locked camera's offset is turned by it. The
  // camera so swings round the hero as it turns instead of sliding straight across.
  VirtualCamera->SetRotation(Quaternion::Lerp(VirtualCamera->Rotation(), Quaternion::Euler(angles), share));
  // With LookDeltaPos (0, 2, -5) and exchangeDistance 1 the offset is (0, 2, -6).
  const Vector3 aside = LookDeltaPos + Vector3::back * exchangeDistance;
  const Vector3 place = IsLockHero ? hero->Position() + VirtualCamera->Rotation() * aside : object->Position() + aside;
  VirtualCamera->SetPosition(Vector3::Lerp(VirtualCamera->Position(), place, share));
}

void XoqFixedCamera::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  switch (action) {
    case XoqTriggerActionType::FixedCameraRotate:
      // Carries no camera name, so whichever fixed camera receives it takes the angles. They count
      // only while nobody is followed.
      if (args.size() >= 3)
        deltaAngleTemp_ = {Ex::ParseFloat(args[0]), Ex::ParseFloat(args[1]), Ex::ParseFloat(args[2])};
      return;
    case XoqTriggerActionType::NPCDialogueCamera: return NPCDialogueCamera(args);
    case XoqTriggerActionType::InvadesCamera: return InvadesCamera(args);
    case XoqTriggerActionType::StopRealCamera:
    case XoqTriggerActionType::ResumeRealCamera:
    case XoqTriggerActionType::StopStart:
    case XoqTriggerActionType::ResumeStart: return LevelCamera::ProcessEvent(action, args);
    default: return;
  }
}

void XoqFixedCamera::ResumeStart(const Words& args) {
  // A camera that already runs isn't started anew by its own name. args must hold that name here.
  if (IsStart() && args[0] == object->name) return;
  LevelCamera::ResumeStart(args);
  // The base class decides whom the words concern; only a camera that runs afterwards goes on to
  // the third word, the one to follow.
  if (!IsStart()) return;
  BattleLogicManager::Instance()->SetAttackLatelyEntity(true);
  if (args.size() > 2) Follow(args[2]);
}

void XoqFixedCamera::Follow(const std::string& name) {
  heroName = name;
  // If nobody is found, hero stays whoever it was and the failure is logged.
  if (auto found = CommonUtil::Find("/" + name))
    hero = found;
  else
    LogError("Can't find " + name);
}

// ---- Talks

void XoqFixedCamera::NPCDialogueCamera(const Words& args) {
  if (args.empty()) return;
  // A talk meant for another camera ends this one's, and the other person is turned back.
  isTalk_ = args[0] == object->name;
  if (!isTalk_) return TurnNpcBack();
  // Whom and how long must be set before ChangeCamer, which reads both.
  if (args.size() > 2) Follow(args[2]);
  if (args.size() > 1) translateDuration = Seconds(args[1]);
  ChangeCamer();
}

void XoqFixedCamera::Update() {
  Drive();
  if (isTalk_ && AppGlobal::m_MainPlayer)
    Painter::subject = AppGlobal::m_MainPlayer->m_EntityGo;  // passers-by don't hide him
}

// How many things and people stand between a camera there and somebody's head.
static int64 Obstacles(Vector3 place, Vector3 head) {
  constexpr float kWidth = 0.6f;
  const Vector3 way = place - head;
  // Counts an entry when its head is within kWidth of the line of sight. share is the nearest spot
  // on that line, kept between its ends: for way (0, 0, 4) and other (0.5, 0, 2) it is 8 / 16 =
  // 0.5, the gap is 0.5, and the entry counts. place and head must differ, or the division is by
  // 0.
  const auto people = std::ranges::count_if(NpcCtrl::npcidToGroupID, [&](auto& entry) {
    if (!entry.value) return false;  // of another scene
    const Vector3 other = entry.value->Position() + kHead - head;
    const float share = std::clamp(Vector3::Dot(other, way) / Vector3::Dot(way, way), 0.0f, 1.0f);
    return Vector3::Distance(way * share, other) < kWidth;
  });
  // Triggers are volumes without a body, so they don't count as hiding anybody.
  return people + std::ranges::count_if(Physics::RaycastAll({head, way}, way.Length()),
                                        [](auto& hit) { return !hit.collider->isTrigger; });
}

// Both in view: place and rotation of the camera beside them before which least stands.
std::pair<Vector3, Quaternion> XoqFixedCamera::ViewOfTalk() const {
  const Vector3 self = AppGlobal::m_MainPlayer->GetPos(), other = hero->Position();
  const Vector3 middle((self.x + other.x) / 2, self.y, (self.z + other.z) / 2);
  auto beside = [&](float angle) {
    const Vector3 way = Quaternion::Euler(0, angle, 0) * (self - middle).Normalized();
    // Dividing by the cosine keeps the part along the line of the two at _LenghtY. With 3 and 60
    // degrees the camera is 6 from the middle: 3 towards the hero and 5.2 aside. Angles must stay
    // short of 90 degrees. The height is then replaced by _height, as a coordinate of the world.
    Vector3 place = middle + way * (_LenghtY / std::cos(angle * Maths::kRadians));
    place.y = _height;
    return place;
  };
  auto hidden = [&](Vector3 place) {
    int64 sum = 0;
    // An obstacle before one of the two heads or the middle weighs 5, as much as five in the fan
    // below, which has 13 rays over six tenths of the way.
    for (const Vector3 seen : {self, other, middle}) sum += 5 * Obstacles(place, seen + kHead);
    for (float turn = -42; turn <= 42; turn += 7)  // what is close to it fills the picture wherever it stands
      sum += Obstacles(place, place + Quaternion::Euler(0, turn, 0) * (middle + kHead - place) * 0.6f);
    return sum;
  };
  Vector3 best = beside(_euler);
  int64 least = hidden(best);
  // For _euler 30 the angles tried are 30, -30, 18, -18, 42 and -42. Only a smaller sum replaces
  // the best, so on a tie the earlier one wins, and _euler itself comes first.
  for (const float angle : {-_euler, _euler - 12, 12 - _euler, _euler + 12, -_euler - 12})
    if (const int64 sum = hidden(beside(angle)); sum < least) best = beside(angle), least = sum;
  return {best, Quaternion::LookRotation(middle + _cameCentreDiff - best)};
}

void XoqFixedCamera::ChangeCamer() {
  auto player = AppGlobal::m_MainPlayer;
  player->SetLookAt(hero->Position());
  // The target gets the other's own height, so he turns without tilting.
  if (npcCanRoTate) hero->LookAt({player->GetPos().x, hero->Position().y, player->GetPos().z});
  const auto [place, view] = ViewOfTalk();
  // Tweens still running would pull the camera elsewhere against the new ones.
  Tweening::StopAll();
  Tweening::Move(realCamera(), place, translateDuration);
  Tweening::RotateLocal(realCamera(), view.EulerAngles(), translateDuration);
}

void XoqFixedCamera::SetCamerEditor() {
  const auto [place, view] = ViewOfTalk();
  realCamera()->SetPosition(place);
  realCamera()->SetRotation(view);
}

void XoqFixedCamera::TurnNpcBack() const {
  auto npc = npcCanRoTate && hero ? hero->Get<NpcCtrl>() : nullptr;
  if (!npc || !npc->entity) return;
  // The entry in npcidToGroupID still has the rotation from before the talk; without one he stays
  // as he is.
  if (auto place = NpcCtrl::npcidToGroupID.Or(npc->entity->NpcInfo->property_id)) hero->SetRotation(place->Rotation());
}

// ---- Flights to where foes break in

void XoqFixedCamera::FreezeHeroCamera(bool isFrozen) {
  auto player = AppGlobal::m_MainPlayer;
  // LockCamera goes first; FollowCamera is touched only when there is none.
  if (player->LockCamera)
    player->LockCamera->SetEnabled(!isFrozen);
  else if (player->FollowCamera)
    player->FollowCamera->SetEnabled(!isFrozen);
}

// The words are the camera's name, seconds, a group's number, the place to look at and the place
// to fly to.
void XoqFixedCamera::InvadesCamera(const Words& args) {
  if (args.size() < 5) return LogWarning("InvadesCamera parms must not less 5");
  if (args[0] != object->name) return;
  translateDuration = Seconds(args[1]);
  const auto points = XoqComplexLevelConfig::Instance()->GetGroupPosByID(Ex::ParseInt(args[2]));
  if (points.empty()) return;  // nobody would end the pause
  // Both places are in the axes of the group's first point. If that is turned 90 degrees about the
  // vertical, (0, 2, 5) lies (5, 2, 0) from it.
  auto from = [point = points[0]](Vector3 aside) { return point->Position() + point->Rotation() * aside; };
  const Vector3 lookAt = from(Ex::ParseVector3(args[3])), goal = from(Ex::ParseVector3(args[4]));

  TakeRealPose();  // to come back to
  FreezeHeroCamera(true);
  flight_ = true;
  auto camera = realCamera();
  // The view is aimed again at each step, because the direction to lookAt changes as the camera
  // moves.
  Tweening::Move(camera, goal, translateDuration)
      ->OnStep([camera, lookAt] { camera->LookAt(lookAt); })
      ->OnComplete(On<&XoqFixedCamera::FlyBack>(this));
}

void XoqFixedCamera::FlyBack() {
  Invoke(Action<>(this,
                  [this] {
                    Tweening::Move(realCamera(), VirtualCamera->Position(), translateDuration);
                    // Both tweens last equally long, so the end of one is enough to call
                    // EndFlight.
                    Tweening::RotateLocal(realCamera(), VirtualCamera->EulerAngles(), translateDuration)
                        ->OnComplete(On<&XoqFixedCamera::EndFlight>(this));
                  }),
         1);
}

void XoqFixedCamera::EndFlight() {
  FreezeHeroCamera(false);
  flight_ = false;
}
