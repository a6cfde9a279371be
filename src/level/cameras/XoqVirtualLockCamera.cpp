/*
 * Keeps hero and target in view together. Events choose which lock camera runs and how it comes
 * from the old view: by a timed blend, by going round the hero, or by its damping alone. Each
 * LateUpdate then finds the target, lets composer and transposer work out a pose from the virtual
 * camera's last one, lays the blend or the way round over it and writes it back to the virtual
 * camera. The real camera is served only while this one is allowed to drive it. Messages sent on
 * the way can stop the camera, so the running state is asked for again after them.
 */
#include "level/cameras/XoqVirtualLockCamera.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"

using namespace XoqGameComplexUtil;

namespace {

constexpr const char* kSoulCamera1 = "/data/xml/SceneDatas/cameraHunhe/SoulCamera1.xml";
constexpr const char* kSoulCamera2 = "/data/xml/SceneDatas/cameraHunhe/SoulCamera2.xml";

void TellNewTarget() { MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ChangeLockTarget, 0); }

}  // namespace

// ---- Its file

void XoqVirtualLockCamera::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "VirtualBossData");
  if (!root) return;
  SetIsStart(BoolIn(root, "IsStart"));
  enermyName = TextIn(root, "enermyName");
  OldCamera = root.Child("OldCamera") && Ex::ParseBool(TextIn(root, "OldCamera"));
  fieldOfView = root.Child("fieldOfView") ? FloatIn(root, "fieldOfView") : -1;

  auto place = root.Child("TransposerData");
  TransposerData = {VectorIn(place, "Offset") / CameraScaleOfRole(), FloatIn(place, "XDamping"),
                    FloatIn(place, "YDamping"), FloatIn(place, "ZDamping")};

  auto view = root.Child("composerData");
  auto& data = ComposerData;
  data.m_TrackedObjectOffset = VectorIn(view, "Offset");
  // Without OffsetMax the aim moves from Offset to the target itself as the hero gets farther
  // away.
  data.m_TrackedObjectMaxOffset = view.Child("OffsetMax") ? VectorIn(view, "OffsetMax") : Vector3::zero;
  data.m_TrackedMaxLength = view.Child("MaxLength") ? FloatIn(view, "MaxLength") : 20;
  for (auto [name, value] : std::initializer_list<std::pair<const char*, float*>>{
           {"Time", &data.m_LookaheadTime},
           {"Smoothing", &data.m_LookaheadSmoothing},
           {"HDamping", &data.m_HorizontalDamping},
           {"VDamping", &data.m_VerticalDamping},
           {"ScreenX", &data.m_ScreenX},
           {"ScreenY", &data.m_ScreenY},
           {"DeadZoneW", &data.m_DeadZoneWidth},
           {"DeadZoneH", &data.m_DeadZoneHeight},
           {"SoftZoneW", &data.m_SoftZoneWidth},
           {"SoftZoneH", &data.m_SoftZoneHeight},
           {"BiasX", &data.m_BiasX},
           {"BiasY", &data.m_BiasY},
       })
    *value = FloatIn(view, name);
  // Kept apart because SetDeadAreaSize overwrites the sizes in ComposerData and needs the file's
  // own to come back to. Must follow the loop above.
  deadZone_ = {m_DeadZoneWidth(), m_DeadZoneHeight()};
}

void XoqVirtualLockCamera::RestoreFile() {
  // The path is emptied before the file is loaded, so a second call, even one made during the
  // loading, does nothing.
  if (!oldXmlpath_.empty()) LoadXML(std::exchange(oldXmlpath_, ""));
}

void XoqVirtualLockCamera::SetDeadAreaSize(Vector3 lookAt) {
  if (!Hero()) return;
  const float share = std::min(Vector3::Distance(lookAt, Hero()->Position()) / 5, 1.0f);
  // Close by, the zone is larger, so small steps don't swing the view. With a soft zone 0.8 wide
  // and a file width of 0.02 it is 0.16 at distance 0, 0.09 at 2.5 and 0.02 from 5 on.
  ComposerData.m_DeadZoneWidth = Maths::Lerp(ComposerData.m_SoftZoneWidth * 0.2f, deadZone_.x, share);
  ComposerData.m_DeadZoneHeight = Maths::Lerp(ComposerData.m_SoftZoneHeight * 0.5f, deadZone_.y, share);
}

// ---- Begin and end

void XoqVirtualLockCamera::Awake() {
  LevelCamera::Awake();
  VirtualCamera = object->Find("virtualCamera");
  if (!VirtualCamera) VirtualCamera = SceneObject::Create("virtualCamera", object);
}

void XoqVirtualLockCamera::Start() { state_.Lens = LensSettings::FromCamera(Camera::Main()); }

// Who hears of it may send the player back to the free camera at once.
void XoqVirtualLockCamera::OnStarted() {
  isFirstFrame_ = true;
  lookAt_ = nullptr;
  if (isHunHe_ || object->name.find("yongzhe") != std::string::npos) return;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_CameraChangeLock, 0, std::pair(object->name, LookAt()));
  // Asked again because a listener may have stopped the camera just now; the player mustn't be
  // given one that no longer runs.
  if (IsStart() && AppGlobal::m_MainPlayer) AppGlobal::m_MainPlayer->SetLockCameraName(this, true);
}

void XoqVirtualLockCamera::OnStopped() {
  RestoreFile();
  if (AppGlobal::m_MainPlayer) AppGlobal::m_MainPlayer->SetLockCameraName(this, false);
}

// ---- Whom it shows

Handle<SceneObject> XoqVirtualLockCamera::Hero() {
  return AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->m_EntityGo : nullptr;
}

Handle<SceneObject> XoqVirtualLockCamera::Follow() {
  if (!follow_) follow_ = XoqComplexLevelConfig::Instance()->hero();
  return follow_;
}

// Searches by name only while nothing is held, and then also makes the find the battle's lock
// target. enermyName may be a path: of "boss/head" the whole finds the point to look at, and
// "boss" finds the fighter. If the search fails the others are told, again at each call until
// something is found.
Handle<SceneObject> XoqVirtualLockCamera::LookAt() {
  if (lookAt_) return lookAt_;
  lookAt_ = CommonUtil::Find(enermyName);
  if (!lookAt_) {
    TellNewTarget();
    return nullptr;
  }
  auto battle = BattleLogicManager::Instance();
  if (auto target = battle->FindTargetByname(enermyName.substr(0, enermyName.find('/')))) {
    battle->lockPoint = target;
    target->lockTransform = lookAt_;
    AppGlobal::m_MainPlayer->SetLockTarget(target);
  }
  return lookAt_;
}

void XoqVirtualLockCamera::GetBattleLock() {
  auto battle = BattleLogicManager::Instance();
  Handle<SceneObject> point;
  if (auto target = battle->NowLockTarget()) {
    // Looks for the part after the slash. Without a slash find gives npos, and npos + 1 wraps to
    // 0, so the whole name is used.
    if (!enermyName.empty()) point = target->m_EntityGo->Find(enermyName.substr(enermyName.find('/') + 1));
    if (!point) point = target->EmissionLockTransform();
    if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) point = target->m_EntityGo;
    // An unchanged point sends no message. With no target in the battle the point stays empty,
    // which clears lookAt_ below.
    if (point == lookAt_) return;
    if (battle->lockPoint) battle->lockPoint->lockTransform = point;
  }
  lookAt_ = point;
  TellNewTarget();
}

// ---- Each frame

Vector3 XoqVirtualLockCamera::Damping() const {
  // GoRound needs the final place as its goal, not one that lags behind the hero.
  if (isInFtoLTranslate()) return Vector3::zero;
  return Vector3(TransposerData.m_XDamping, TransposerData.m_YDamping, TransposerData.m_ZDamping) * dampingShare_;
}

// On the way to a soul core it changes its place.
void XoqVirtualLockCamera::Update() {
  if (!approach_) return;
  if (!IsStart() || !LookAt() || !Hero()) return approach_.reset();
  const float distance = (LookAt()->Position() - Hero()->Position()).SqrLength();
  // Both distances are squares, so most of the change comes early: from 10 away, at 5 the share is
  // 1 - 25/100 = 0.75. Farther off than at the start it stays 0, which also covers a start
  // distance of 0.
  const float share = distance < approach_->distance ? 1 - distance / approach_->distance : 0;
  TransposerData.m_FollowOffset = Vector3::Lerp(approach_->from, approach_->to, share);
}

void XoqVirtualLockCamera::LateUpdate() {
  if (!IsStart() || !realCamera()) return;
  target_ = LookAt();
  // LookAt may have sent a message whose listener stopped this camera.
  if (!IsStart()) return;
  const float share = Blend();
  dampingShare_ = std::min(1.0f, dampingShare_ + Time::deltaTime);
  UpdateCameraState(Time::deltaTime, share);
  // The pose is worked out even while another has the real camera, so the virtual one keeps up and
  // can take over from where it should be.
  if (!IsRealCameraActive) return;
  Show();
  if (fieldOfView != -1) realCamera()->Get<Camera>()->fieldOfView = fieldOfView * AppGlobal::fovScale;
}

// Neither rocks nor foes hide the hero.
void XoqVirtualLockCamera::Show() {
  hero = Hero();
  if (hero) DetectFloor(TagManager::CameraDecLayerMask);
  LevelCamera::Show();
}

float XoqVirtualLockCamera::Blend() {
  if (!IsInTranslate) return 1;
  currentTranslateTime += Time::deltaTime;
  // The root makes it quick at first: after a quarter of the time the share is already 0.5. A
  // duration of 0 never gets to the division.
  if (currentTranslateTime < translateDuration) return std::sqrt(currentTranslateTime / translateDuration);
  StopBlend();
  return 1;
}

void XoqVirtualLockCamera::UpdateCameraState(float deltaTime, float percent) {
  // A new target or hero makes the past worthless: below 0, composer and transposer drop their
  // memory and go straight to the goal. A blend or GoRound then softens the leap.
  if (isFirstFrame_ || target_ != previousTarget_ || Follow() != previousFollow_) deltaTime = -1;
  isFirstFrame_ = false;
  previousTarget_ = target_;
  previousFollow_ = Follow();

  Compose(deltaTime, IsInTranslate && !isInFtoLTranslate() ? percent : -1);
  if (isInFtoLTranslate()) {
    GoRound();
  } else if (IsInTranslate) {
    CameraState before;
    before.Lens = state_.Lens;
    before.RawPosition = VirtualCamera->Position();
    before.RawOrientation = VirtualCamera->Rotation();
    // The blend starts from last frame's pose, not from where it began, so it closes in faster
    // than percent says: shares of 0.5 and then 0.7 leave only 0.15 of a turn to a resting goal.
    state_ = CameraState::Lerp(before, state_, percent);
  }
  if (Follow()) VirtualCamera->SetPosition(state_.RawPosition);
  if (target_) VirtualCamera->SetRotation(state_.RawOrientation);
}

void XoqVirtualLockCamera::Compose(float deltaTime, float percent) {
  state_.RawPosition = VirtualCamera->Position();
  state_.RawOrientation = VirtualCamera->Rotation();
  state_.ReferenceLookAt =
      target_ ? target_->Position() + Vector3::up * (GameAppStateManager::IsIn(GameAppState::BattlePVP) ? 0.6f : 0)
              : CameraState::kNoPoint;
  // Keeps the aim at least 0.5 above the hero's own height, however low the target is.
  if (target_ && Hero())  // who has dived is awaited above the ground
    state_.ReferenceLookAt.y = std::max(state_.ReferenceLookAt.y, Hero()->Position().y + 0.5f);
  // The order matters: the aim point is settled first, then the place, and only then can the turn
  // from one to the other be found.
  composer_.PrePipelineMutateCameraState(state_, target_);
  transposer_.MutateCameraState(state_, deltaTime, percent, target_);
  composer_.MutateCameraState(state_, deltaTime);
}

// Around the hero at a steady pace, until it stands where it should. He needn't be in the middle of the picture: it
// leaps aside neither at first nor at last.
void XoqVirtualLockCamera::GoRound() {
  const float step = 240 * Time::unscaledDeltaTime;  // degrees; in slow motion he runs on, too
  const Vector3 hero = Hero()->Position(), from = VirtualCamera->Position(), angles = VirtualCamera->EulerAngles();
  const Vector3 goal = state_.RawOrientation.EulerAngles();
  const auto aside = [hero](Vector3 place, float heading) {  // from the middle to him
    const Vector3 way = hero - place;
    return Maths::DeltaAngle(heading, std::atan2(way.x, way.z) * Maths::kDegrees);
  };
  const float asideNow = aside(from, angles.y), asideThen = aside(state_.RawPosition, goal.y);
  const float turn = Maths::DeltaAngle(angles.y, goal.y);
  // The larger of two angles, the camera's own turn and its way round the hero, so that neither is
  // faster than step. For a turn of 90 with the hero going from 0 to 30 degrees aside it is 120; a
  // step of 4 then turns the view by 3 and goes round by 4.
  const float left = std::max(std::abs(turn), std::abs(turn + asideThen - asideNow));
  const bool isLast = left <= step + 0.1f;
  const float share = isLast ? 1 : step / left, heading = angles.y + turn * share;
  // Arrives exactly at the goal. Damping starts again from 0 and grows over a second in
  // LateUpdate, so the camera doesn't suddenly fall behind.
  if (isLast) {
    isInFtoLTranslate_ = false;
    dampingShare_ = 0;
  }
  state_.RawOrientation = Quaternion::Euler(Maths::LerpAngle(angles.x, goal.x, share), heading, 0);
  const float radius = Maths::Lerp((from - hero).Flat().Length(), (state_.RawPosition - hero).Flat().Length(), share);
  const float height = Maths::Lerp(from.y, state_.RawPosition.y, share);
  const Quaternion way = Quaternion::Euler(0, heading + Maths::Lerp(asideNow, asideThen, share), 0);
  // Radius and height are blended apart from the angle, which keeps the way a curve round him and
  // not a straight line past him.
  state_.RawPosition = hero.Flat() - way * Vector3::forward * radius;
  state_.RawPosition.y = height;
}

// ---- What it is told. It never jumps: its damping takes care of that.

void XoqVirtualLockCamera::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  switch (action) {
    case XoqTriggerActionType::ChangeTarget:
    case XoqTriggerActionType::LockHunHe:
      if (args.empty()) return LogWarning("ChangeTarget parms must not less 1");
      // The action ChangeTarget leads to ChangeLockTarget, not to the method ChangeTarget. Both
      // handlers read args[0], hence the check above.
      return action == XoqTriggerActionType::LockHunHe ? LockHunHe(args) : ChangeLockTarget(args);
    case XoqTriggerActionType::ChangeCameraChangeTime: return ChangeCameraChangeTime(args);
    default: return LevelCamera::ProcessEvent(action, args);
  }
}

void XoqVirtualLockCamera::BeginView(const Words& args) {
  TakeRealPose();
  if (args.size() > 1) translateDuration = Seconds(args[1]);
  // The third word is only a switch: above 0 it chooses the way round, whose pace is fixed in
  // GoRound, and it rules out the timed blend.
  isInFtoLTranslate_ = args.size() > 2 && Seconds(args[2]) > 0;
  IsInTranslate = translateDuration > 0 && !isInFtoLTranslate_;
  currentTranslateTime = 0;
}

void XoqVirtualLockCamera::ResumeRealCamera(const Words& args) {
  if (!args.empty() && IsStart()) {
    translateDuration = 0;
    BeginView({args[0], args.size() > 1 ? args[1] : "0"});
  }
  IsRealCameraActive = true;
}

void XoqVirtualLockCamera::ResumeStart(const Words& args) {
  const bool isMe = args[0] == object->name;
  if (IsStart() && isMe) return;
  SetIsStart(false);
  if (!isMe) return;
  // BeginView keeps the old duration when args has none, so it is cleared first; otherwise an
  // earlier blend time would come back.
  translateDuration = 0;
  BeginView(args);
  SetIsStart(true);
  if (args.size() > 3 && Ex::ParseInt(args[3]) == 1)
    GetBattleLock();
  else if (!lookAt_)
    BattleLogicManager::Instance()->ResetLockIndex();
}

// Unlike ResumeStart it also acts on a camera that runs already, which then begins a new view and
// takes the battle's present target.
void XoqVirtualLockCamera::ChangeLockTarget(const Words& args) {
  if (args[0] != object->name) return SetIsStart(false);
  BeginView(args);
  SetIsStart(true);
  GetBattleLock();
}

void XoqVirtualLockCamera::EndExcuteHeroAnim(const Words& args) {
  EndHandOver();
  // Here the seconds come first, but BeginView expects them after a name, so the name is put
  // before them. Without args the last duration holds.
  BeginView(args.empty() ? args : Words{object->name, args[0]});
}

void XoqVirtualLockCamera::ChangeTarget(const Words& args) {
  const std::string look = args.size() > 1 ? args[1] : "";
  if (!args[0].empty()) {
    enermyName = look;
    if (auto found = CommonUtil::Find(args[0]))
      follow_ = found;
    else
      LogError("AllCamera_ChangeTarget Can't find the target " + args[0]);
  }
  // A name that isn't found leaves the old target. When args[0] is empty only this changes;
  // follow_ and enermyName stay.
  if (auto found = CommonUtil::Find(look)) lookAt_ = found;
}

void XoqVirtualLockCamera::LockHunHe(const Words& args) {
  if (args[0] != object->name) return;
  isHunHe_ = true;
  if (args.size() == 3) return LoadXML(kSoulCamera2);
  // Only the first call keeps the path. Later ones would store a soul camera's file, and
  // RestoreFile couldn't return to the usual one.
  if (oldXmlpath_.empty()) oldXmlpath_ = xmlPath;
  LoadXML(kSoulCamera1);
  auto core = LookAt(), hero = Hero();
  XmlDocument document;
  auto next = OpenFile(document, kSoulCamera2, "VirtualBossData");
  if (!core || !hero || !next) return;
  // Needs the first file's offset, so it comes after LoadXML. The distance is squared to match the
  // comparison in Update.
  approach_ = {TransposerData.m_FollowOffset, VectorIn(next.Child("TransposerData"), "Offset"),
               (core->Position() - hero->Position()).SqrLength()};
}

// Changes the running blend without setting its clock back, so the share moves at once: 1 s into 4
// s it is 0.5, and after halving to 2 s it is 0.71. Words that are no whole number change nothing.
void XoqVirtualLockCamera::ChangeCameraChangeTime(const Words& args) {
  if (!IsStart() || translateDuration == 0) return;
  if (args.empty())
    translateDuration /= 2;
  else if (auto seconds = ParseNumber<int32>(args[0]))
    translateDuration = static_cast<float>(*seconds);
}
