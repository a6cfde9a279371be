/*
 * Takes the real camera away from the level's own camera for a short shot around a hero, then
 * gives it back. A shot is either a loaded clip, whose animated child is copied each frame, or a
 * list of points that the camera travels through. state_ goes from Idle to Playing, through
 * Loading for a clip, and returns to Idle in Leave. Events start and stop it, and cameras of this
 * kind hand over among themselves through messages, so that the last one knows which level camera
 * to return to.
 */
#include "level/cameras/XoqComplexHeroAnimCamera.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/TagManager.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "level/cameras/LevelCamera.h"
#include "level/cameras/SceneCfgManger.h"
#include "player/input/InputManager.h"
#include "ui/GameUIRoots.h"
#include "xml_data/data_XoqComplexHeroAnimCamera.pb.h"

using namespace XoqGameComplexUtil;

static void ShowScreens(bool show) {
  if (auto roots = GameUIRoots::Instance; roots && roots->uiCamera) roots->uiCamera->object->SetActive(show);
}

// These two stay for good. The messages about handing over are received only between TakeOver and
// Leave.
void XoqComplexHeroAnimCamera::Awake() {
  AddTriggerReciever(object, ConstComplexEvent::AllCameraStartEvents);
  AddTriggerReciever(object, ConstComplexEvent::AllRealCameraEvents);
}

void XoqComplexHeroAnimCamera::LoadXML(const std::string& path) {
  xmlPath = path;
  // The name is the file's, without folder and ending: "a/b/Jump.xml" gives "Jump". Without a
  // slash, npos + 1 wraps to 0 and the name begins at the start.
  const size_t begin = path.rfind('/') + 1;
  object->name = path.substr(begin, path.rfind('.') - begin);
  const auto data = SceneCfgManger::Instance()->LoadHeroAnimData(path);
  heroName = data->heroname();
  backTime = data->backtime();
  IsHeroForward = data->isheroforward();
  Ignore = data->ignore();
  showUI = data->showui();
  // A second load replaces the points instead of adding to them.
  points_.clear();
  for (auto& point : data->points())
    points_.push_back(
        {{{point.posx(), point.posy(), point.posz()}, Quaternion::Euler(point.rotx(), point.roty(), point.rotz())},
         point.duration(),
         point.waittime()});
}

void XoqComplexHeroAnimCamera::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  switch (action) {
    case XoqTriggerActionType::HeroAnim_Start:
      // The start event goes to all cameras of this kind, so each one checks for its own name. A
      // second word is the path of a clip.
      if (state_ != State::Idle || args.empty() || args[0] != object->name) return;
      return args.size() > 1 && !args[1].empty() ? ExcuteFBXCamera(args[1]) : excuteAnim();
    case XoqTriggerActionType::ResumeStart:  // another view is wanted
    case XoqTriggerActionType::HeroAnimEnd: return stopAnim();
    case XoqTriggerActionType::SendCurExcuteCamera:
      // Remembers the level camera to which the shot returns at the end.
      if (!args.empty()) nextVirtualCameraName_ = args[0];
      return;
    case XoqTriggerActionType::BeginExcuteHeroAnim: return GiveWay();
    default: return;
  }
}

// ---- From camera to camera

bool XoqComplexHeroAnimCamera::FindHero() {
  auto config = XoqComplexLevelConfig::Instance();
  // Asks the level's logic first and then looks below the level's hero. A hero once found is kept
  // until his handle is empty.
  if (!hero_ && config->levelLogicInterface) hero_ = config->levelLogicInterface->GetMainPlayerVP(heroName);
  if (!hero_ && config->hero()) hero_ = config->hero()->FindBelow(heroName);
  if (!hero_) Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "The camera can't find its hero " + heroName);
  return static_cast<bool>(hero_);
}

void XoqComplexHeroAnimCamera::TakeOver() {
  if (!showUI) ShowScreens(false);
  AddTriggerReciever(object, ConstComplexEvent::SendCurExcuteCamera);
  // Sent before this camera listens for the same message, so it doesn't answer its own call. It
  // already listens for SendCurExcuteCamera, because the camera that gives way will send the name
  // there.
  XoqEventManager::SendToLevel(ConstComplexEvent::BeginExcuteHeroAnim, XoqTriggerActionType::BeginExcuteHeroAnim);
  AddTriggerReciever(object, ConstComplexEvent::BeginExcuteHeroAnim);
}

void XoqComplexHeroAnimCamera::Leave() {
  state_ = State::Idle;
  // Update chooses between clip and points by clip_, so it has to be gone before a shot of points
  // can begin.
  Destroy(clip_);
  RemoveTriggerReciever(object, ConstComplexEvent::SendCurExcuteCamera);
  RemoveTriggerReciever(object, ConstComplexEvent::BeginExcuteHeroAnim);
}

void XoqComplexHeroAnimCamera::stopAnim() {
  if (state_ == State::Idle) return;
  // Goes to Idle before the message is sent, so a stop that comes back as an answer finds nothing
  // to do.
  Leave();
  ShowScreens(true);
  XoqEventManager::SendToLevel(ConstComplexEvent::EndExcuteHeroAnim, XoqTriggerActionType::EndExcuteHeroAnim, {"3"});
  // Cleared last, or the next shot could return to a camera of this one.
  nextVirtualCameraName_.clear();
}

// Shows the screens again, which outlive the level.
void XoqComplexHeroAnimCamera::OnDestroy() {
  if (state_ != State::Idle) ShowScreens(true);
}

// Another one of its kind begins. That one gives the real camera back in the end, and must know to whom.
void XoqComplexHeroAnimCamera::GiveWay() {
  if (state_ == State::Idle) return;
  // Unlike stopAnim, it neither shows the screens nor reports an end: the new shot may have just
  // hidden them, and it reports its own end.
  Leave();
  if (!nextVirtualCameraName_.empty()) StartRoutine(PassOn(std::exchange(nextVirtualCameraName_, "")));
}

Routine XoqComplexHeroAnimCamera::PassOn(std::string camera) {
  // By the end of the frame the new camera has finished TakeOver. The name comes by value, since
  // the member was emptied when the routine began.
  AWAIT(EndOfFrame());
  XoqEventManager::SendToLevel(ConstComplexEvent::SendCurExcuteCamera, XoqTriggerActionType::SendCurExcuteCamera,
                               {camera});
}

Handle<SceneObject> XoqComplexHeroAnimCamera::CameraBefore() const {
  auto level = XoqComplexLevelConfig::Instance()->levelManager;
  // Null when the name is empty or nothing of that name is a camera; PlayPoints then ends without
  // travelling back.
  auto place = level && !nextVirtualCameraName_.empty() ? level->object->FindBelow(nextVirtualCameraName_) : nullptr;
  auto camera = place ? place->Get<LevelCamera>() : nullptr;
  return camera ? camera->VirtualCamera : nullptr;
}

void XoqComplexHeroAnimCamera::FaceHero() {
  object->SetPosition(hero_->Position());
  // Flattened, so that the points stay upright even if the view is tilted.
  object->SetForward((IsHeroForward ? hero_ : XoqComplexLevelConfig::Instance()->MainCamera())->Forward().Flat());
}

// ---- Playing

void XoqComplexHeroAnimCamera::excuteAnim() {
  auto camera = XoqComplexLevelConfig::Instance()->MainCamera();
  // All checks come before TakeOver, which hides the screens and tells other cameras to give way;
  // a failure after it would need stopAnim.
  if (Ignore || state_ != State::Idle || points_.empty() || !camera || !FindHero()) return;
  TakeOver();
  FaceHero();
  // The first stage leaves from here, so the shot begins without a jump.
  start_ = {camera->Position(), camera->Rotation()};
  curStage_ = 0;
  currentTime_ = 0;
  state_ = State::Playing;
}

void XoqComplexHeroAnimCamera::ExcuteFBXCamera(const std::string& path) {
  if (Ignore || state_ != State::Idle || !FindHero()) return;
  TakeOver();
  // Set before the request, because OnClip drops an answer that arrives in any other state.
  state_ = State::Loading;
  ResourceManager::Instance()->LoadResource(
      path, ResLoadDelegate(this, [this](Shared<ResLoadParams>, Handle<Object> loaded) { OnClip(loaded); }));
}

void XoqComplexHeroAnimCamera::OnClip(Handle<Object> loaded) {
  // The shot was stopped while the clip was loading.
  if (state_ != State::Loading) return;
  auto clip = loaded.As<SceneObject>();
  if (clip) clip_ = clip->Copy(AppGlobal::m_MainPlayer->m_EntityGo);
  cameraFBX_anim_ = clip_ ? clip_->GetBelow<Animator>() : nullptr;
  // Covers both a failed load and a clip without an animator; Leave removes the copy, if there is
  // one.
  if (!cameraFBX_anim_) return stopAnim();
  clip_->ResetLocalPose();
  FaceHero();
  state_ = State::Playing;
}

void XoqComplexHeroAnimCamera::Update() {
  const bool hidesPage = !showUI && !InputManager::JoyStickEnable;  // like the menu
  // Also ends a clip that is still loading.
  if (state_ != State::Idle && hidesPage) return stopAnim();
  if (state_ != State::Playing) return;
  if (!hero_ || !XoqComplexLevelConfig::Instance()->MainCamera()) {
    // Tries again for the next frame; this one is skipped and the stage's time stands still.
    FindHero();
    return LogWarning("realCamera is NULL or hero is NULL");
  }
  clip_ ? PlayClip() : PlayPoints();
}

void XoqComplexHeroAnimCamera::PlayClip() {
  // The clip plays through once; a normalizedTime of 1 is its end.
  if (cameraFBX_anim_->Current().normalizedTime >= 1) return stopAnim();
  auto camera = XoqComplexLevelConfig::Instance()->MainCamera(), shown = cameraFBX_anim_->object->Child(0);
  camera->SetPosition(shown->Position());
  camera->SetRotation(shown->Rotation());
}

XoqComplexHeroAnimCamera::Pose XoqComplexHeroAnimCamera::PoseOf(size_t point) const {
  // The pose of the level camera is already in world space, while the points are relative to this
  // object.
  if (point == points_.size()) return end_;
  const auto& pose = points_[point].pose;
  return {object->TransformPoint(pose.position), object->Rotation() * pose.rotation};
}

void XoqComplexHeroAnimCamera::PlayPoints() {
  // The points move along with the hero, but keep the direction that FaceHero gave them at the
  // start.
  object->SetPosition(hero_->Position());
  // Stage n leads to point n. With 3 points, stages 0 to 2 visit them and stage 3 is the way back,
  // lasting backTime.
  const bool isLast = curStage_ == points_.size();
  const float duration = isLast ? backTime : points_[curStage_].duration;
  // A duration of 0 or less jumps straight to the goal and avoids the division.
  const float share = duration > 0 ? std::min(currentTime_ / duration, 1.0f) : 1;
  const Pose from = curStage_ == 0 ? start_ : PoseOf(curStage_ - 1), to = PoseOf(curStage_);
  auto camera = XoqComplexLevelConfig::Instance()->MainCamera();
  camera->SetRotation(Quaternion::Lerp(from.rotation, to.rotation, share));
  camera->SetPosition(Vector3::Lerp(from.position, to.position, share));
  const float away = Vector3::Distance(hero_->Position(), camera->Position());
  const Vector3 forward = camera->Forward();
  // Looks back from the hero's distance towards the camera, so the camera moves in front of the
  // first obstacle on that line.
  if (auto hit =
          Physics::Raycast({camera->Position() + forward * away, -forward}, away, TagManager::CameraDecLayerMask))
    camera->SetPosition(hit->point);

  // Unscaled, so slowed or stopped game time doesn't hold up the shot.
  currentTime_ += Time::unscaledDeltaTime;
  const float wait = isLast ? 0 : std::max(0.0f, points_[curStage_].waittime);
  // With a duration of 2 and a wait of 1, the camera arrives at 2 seconds and stays until 3.
  // Negative values count as 0.
  if (share < 1 || currentTime_ < std::max(0.0f, duration) + wait) return;
  currentTime_ = Time::unscaledDeltaTime;
  curStage_++;
  if (curStage_ < points_.size()) return;
  // Reached after the last point and again after the way back. The first time, end_ has to be
  // filled here, since PoseOf returns it in the next frame.
  auto before = CameraBefore();
  if (isLast || !before) return stopAnim();
  end_ = {before->Position(), before->Rotation()};
}
