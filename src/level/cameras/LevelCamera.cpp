/*
 * Runs a level's camera: messages start, stop and redirect it, and Drive moves its view once a
 * frame. Drive asks Speed for the pace, lets Move shift the virtual camera, and has Show copy that
 * to the real camera if this camera holds it. Running and holding the real camera are separate
 * switches, so a camera can keep its view up to date while another one shows the picture. A change
 * of view either blends in from the real camera's pose or jumps, and Speed carries out both.
 */
#include "level/cameras/LevelCamera.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "core/TransformExtension.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/KnownIds.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"
#include "level/cameras/XoqComplexBossCamera.h"
#include "level/cameras/XoqComplexHeroAnimCamera.h"
#include "level/cameras/XoqStoryCamera.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"

// The message that ends the hero's moves isn't among these channels; BeginHandOver adds it only
// while it is needed.
void LevelCamera::Awake() {
  for (auto* channel : {ConstComplexEvent::AllCameraStartEvents, ConstComplexEvent::AllRealCameraEvents,
                        ConstComplexEvent::BeginExcuteHeroAnim})
    XoqGameComplexUtil::AddTriggerReciever(object, channel);
}

void LevelCamera::Start() {
  if (!VirtualCamera) VirtualCamera = object->Find("virtualCamera");
  FindParams();
}

void LevelCamera::SetIsStart(bool isStart) {
  // The hooks run only on a real change, so a repeated start doesn't sign up the same handlers
  // twice. They already see the new state.
  if (isStart == isStart_) return;
  isStart_ = isStart;
  isStart ? OnStarted() : OnStopped();
}

Handle<SceneObject> LevelCamera::realCamera() {
  // A camera that has gone or been switched off is looked up again. The result may still be empty,
  // which HasTargets checks.
  if (!realCamera_ || !realCamera_->ActiveSelf()) realCamera_ = XoqComplexLevelConfig::Instance()->MainCamera();
  return realCamera_;
}

void LevelCamera::FindParams() {
  if (!hero) hero = XoqComplexLevelConfig::Instance()->hero();
}
bool LevelCamera::HasTargets() { return hero && realCamera(); }
void LevelCamera::MissTargets() {
  FindParams();
  XoqGameComplexUtil::LogWarning("realCamera is NULL or hero is NULL");
}

void LevelCamera::Drive() {
  if (!isStart_) return;
  if (!HasTargets()) return MissTargets();
  // Speed also advances the blend, so each call of Drive counts as a frame of it. The view moves
  // even when the real camera is somebody else's.
  Move(Speed());
  if (IsRealCameraActive) Show();
}

void LevelCamera::Show() {
  realCamera()->SetRotation(VirtualCamera->Rotation());
  realCamera()->SetPosition(VirtualCamera->Position());
  // Neither foes nor trees hide the hero.
  if (GameAppStateManager::IsIn(GameAppState::BattlePVE) || BattleLogicManager::Instance()->EnimyExist()) KeepInSight();
}

void LevelCamera::KeepInSight() {
  const auto player = AppGlobal::m_MainPlayer;
  const bool isRiding = player && player->CurrentMotionState == MotionState::RIDING;
  // Nobody is shown through obstacles while he rides, since his mount would count as one.
  Painter::subject = isRiding ? nullptr : hero;
}

// ---- What it is told

// The level or the hero's own moves are shown.
static bool IsShotOn() {
  return std::ranges::any_of(Scenes::FindComponents<XoqStoryCamera>(), [](auto& shot) { return shot->IsStart; }) ||
         std::ranges::any_of(Scenes::FindComponents<XoqComplexHeroAnimCamera>(),
                             [](auto& shot) { return shot->IsStart(); });
}
// The words are taken by value because the routine outlives the message that brought them.
static Routine ResumeAfterShot(Handle<LevelCamera> camera, std::vector<std::string> args) {
  AWAIT(Until([] { return !IsShotOn(); }));
  camera->ProcessEvent(XoqTriggerActionType::ResumeRealCamera, args);
}

// Who has locked on a boss has him in view; the level's camera for both is for the others.
static bool IsForOthers(const std::string& next) {
  const auto player = AppGlobal::m_MainPlayer;
  return player && player->UseLockCamera &&
         std::ranges::any_of(Scenes::FindComponents<XoqComplexBossCamera>(),
                             [&](auto& camera) { return camera->object->name == next; });
}

void LevelCamera::ProcessEvent(XoqTriggerActionType action, const Words& args) {
  switch (action) {
    case XoqTriggerActionType::StopRealCamera: return StopRealCamera(args);
    case XoqTriggerActionType::ResumeRealCamera:
      // Whoever gets off his mount meanwhile has his view back after it.
      if (isStart_ && IsShotOn()) return void(StartRoutine(ResumeAfterShot(this, args)));
      return ResumeRealCamera(args);
    case XoqTriggerActionType::StopStart:
      if (IsMe(args)) SetIsStart(false);
      return;
    case XoqTriggerActionType::ResumeStart:
      if (args.empty()) return XoqGameComplexUtil::LogWarning("ResumeStart parms must not less 1");
      // When the next camera is for the others, the message is dropped whole, so the camera that
      // runs now isn't stopped by it either.
      if (!IsForOthers(args[0])) ResumeStart(args);
      return;
    case XoqTriggerActionType::BeginExcuteHeroAnim:
      // Only the camera that holds the real one can hand it over.
      if (isStart_ && IsRealCameraActive) BeginExcuteHeroAnim();
      return;
    case XoqTriggerActionType::EndExcuteHeroAnim:
      // One that still holds the real camera has nothing to take back, and must not jump or blend.
      if (!IsRealCameraActive) EndExcuteHeroAnim(args);
      return;
    case XoqTriggerActionType::AllCamera_ChangeTarget:
      if (args.empty()) return XoqGameComplexUtil::LogError("AllCamera_ChangeTarget params must more then 1");
      return ChangeTarget(args);
    case XoqTriggerActionType::AllCamera_FixCameraPos: return FixCameraPos();
    default: return;
  }
}

bool LevelCamera::IsMe(const Words& names) const { return names.empty() || Has(names, object->name); }

float LevelCamera::Seconds(const std::string& text) {
  const auto seconds = ParseNumber<float>(text);
  if (!seconds) Give("no number of seconds: " + text);
  return *seconds;
}

void LevelCamera::StopRealCamera(const Words& args) {
  if (IsMe(args)) IsRealCameraActive = false;
}

void LevelCamera::ResumeRealCamera(const Words& args) {
  // The first word here is a time, not a name, so whoever gets the message takes the real camera.
  // Only a running camera blends.
  if (!args.empty() && isStart_) BlendIn(Seconds(args[0]));
  IsRealCameraActive = true;
}

void LevelCamera::ResumeStart(const Words& args) {
  // The same message starts one camera and stops the rest: after the words "cam2" and "1.5" the
  // object named cam2 starts with a blend of 1.5 s, and others end their run. The caller has
  // checked that there is a first word.
  const bool isMe = args[0] == object->name;
  // A second call for the running camera must not begin its blend anew.
  if (isStart_ && isMe) return;
  SetIsStart(isMe);
  if (isMe) Resume(args.size() > 1 ? Seconds(args[1]) : 0);
}

// A camera that shows the hero's moves takes the real camera over, and learns from whom.
void LevelCamera::BeginExcuteHeroAnim() { BeginHandOver(); }

void LevelCamera::BeginHandOver() {
  IsRealCameraActive = false;
  // The name goes out at the end of the frame, not while the message that began this is still
  // being handed round.
  StartRoutine(SendCurExcuteCamera());
  XoqGameComplexUtil::AddTriggerReciever(object, ConstComplexEvent::EndExcuteHeroAnim);
}

Routine LevelCamera::SendCurExcuteCamera() {
  AWAIT(EndOfFrame());
  XoqEventManager::SendToLevel(ConstComplexEvent::SendCurExcuteCamera, XoqTriggerActionType::SendCurExcuteCamera,
                               {object->name});
}

void LevelCamera::EndHandOver() {
  IsRealCameraActive = true;
  XoqGameComplexUtil::RemoveTriggerReciever(object, ConstComplexEvent::EndExcuteHeroAnim);
}

void LevelCamera::EndExcuteHeroAnim(const Words& args) {
  EndHandOver();
  // Without a time the view jumps back to its place.
  Resume(args.empty() ? 0 : Ex::ParseFloat(args[0]));
}

void LevelCamera::ChangeTarget(const Words& args) {
  if (args[0].empty()) return;
  // An unknown name leaves the old hero in place. FindParams doesn't undo a change, as it fills in
  // only a missing hero.
  if (auto target = CommonUtil::Find(args[0]))
    hero = target;
  else
    XoqGameComplexUtil::LogError("AllCamera_ChangeTarget Can't find the target " + args[0]);
}

void LevelCamera::FixCameraPos() {
  if (!isStart_ || IsJumping()) return;
  Jump(0.5f);
  // Moves the view at once instead of waiting for the next frame.
  Drive();
}

// ---- From view to view

void LevelCamera::TakeRealPose() {
  VirtualCamera->SetRotation(realCamera()->Rotation());
  VirtualCamera->SetPosition(realCamera()->Position());
}

void LevelCamera::BlendIn(float seconds) {
  currentTranslateTime = 0;
  IsInTranslate = true;
  // A jump still under way would give full speed and swallow the blend.
  jumpEnd_ = -1;
  TakeRealPose();
  translateDuration = seconds;
}

void LevelCamera::StopBlend() {
  IsInTranslate = false;
  translateDuration = currentTranslateTime = 0;
}

void LevelCamera::Resume(float seconds) {
  if (seconds > 0) return BlendIn(seconds);
  // A blend that is still running ends in the next Speed, as any time reaches a duration of 0.
  translateDuration = 0;
  Jump(0.5f);
}

void LevelCamera::Jump(float seconds) { jumpEnd_ = Time::time + static_cast<double>(seconds); }
bool LevelCamera::IsJumping() const { return Time::time <= jumpEnd_; }

// The speed grows evenly over the blend: with a rate of 5 and a duration of 2 s it is 1.25 after
// 0.5 s. A duration of 0 ends the blend before the division.
float LevelCamera::Speed() {
  translateShare = 0;
  if (!IsInTranslate) return FullSpeed();
  currentTranslateTime += Time::deltaTime;
  if (currentTranslateTime >= translateDuration) {
    StopBlend();
    return FullSpeed();
  }
  translateShare = currentTranslateTime / translateDuration;
  return translateShare * FullSpeed();
}

// A rate of 5 goes a tenth of the way in 1/60 s. The 1e6 of a jump is cut to 1, which is the whole
// way.
float LevelCamera::ShareOf(float speed) { return InThisFrame(0.02f * speed); }

// In real time: in slow motion the hero mustn't run past it.
float LevelCamera::InThisFrame(float share) {
  // What is left shrinks by the same factor in the same time at any frame rate: a share of 0.1
  // gives 1 - 0.9 * 0.9 = 0.19 in a frame of 1/30 s, as two frames of 1/60 s do.
  return 1 - std::pow(1 - Maths::Clamp(share, 0, 1), 60 * Time::unscaledDeltaTime);
}

// Towards his shoulders, so that he keeps his place in the picture.
void LevelCamera::DetectFloor(int32 layers) {
  constexpr float kRoom = 0.3f, kNearest = 2;  // m: what is nearer is cut open
  const Vector3 shoulders = hero->Position() + Vector3::up * 1.3f, way = VirtualCamera->Position() - shoulders;
  const float distance = way.Length();
  // It looks a little beyond the view, so that a wall just behind the camera also moves it.
  auto hit = Physics::Raycast({shoulders, way}, distance + kRoom, layers);
  if (!hit) return;
  // From 5 m away, a hit at 3 m gives 2.7 and one at 1 m gives 2. A view that is already nearer
  // than 2 m stays where it is.
  float away = std::max(hit->distance - kRoom, std::min(kNearest, distance));
  // The corner of a house draws it nearer without a leap. It is never under the ground.
  constexpr float kSpeed = 20;  // m a second
  // Capped at the wanted distance, so that the limit below can't push the view farther out.
  const float last = std::min(distance, Vector3::Distance(shoulders, realCamera()->Position()));
  // Surfaces steeper than 60 degrees count as walls and draw the view in by at most 20 m a second:
  // from 5 m, to no less than 4.67 in 1/60 s. Flatter ones act at once, and so does a jump.
  if (hit->normal.y < 0.5f && !IsJumping()) away = std::max(away, last - kSpeed * Time::unscaledDeltaTime);
  VirtualCamera->SetPosition(shoulders + way * (away / distance));
}

void LevelCamera::MakeVirtualCamera(Vector3 position) {
  // This removes a former virtual camera too, so VirtualCamera must be set anew. The new one is
  // only given a position; its rotation is left to the caller.
  TransformExtension::DestroyImmediateAllChild(object);
  VirtualCamera = SceneObject::Create("virtualCamera", object);
  VirtualCamera->SetPosition(position);
}

// As a divisor, 1.14 turns a distance of 5 into about 4.39.
float CameraScaleOfRole() {
  switch (Store()->RoleJobId()) {
    case kMaren: return 1.14f;
    case kSable: return 1.1f;
    default: return 1;
  }
}
