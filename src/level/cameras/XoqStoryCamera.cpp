/*
 * Flies the real camera along Bezier curves through the points that LoadXML has read. Events
 * start, resume or end the flight. Update stays at a point for its stayTime, then moves on to the
 * next, and Begin clears both clocks there. The last point has no way on: when its stay is over,
 * FinishStory turns the hero, tells the other cameras to take over and leaves the flight ready to
 * start again from point 0.
 */
#include "level/cameras/XoqStoryCamera.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/ex/Parse.h"
#include "engine/scene/Maths.h"
#include "engine/scene/Time.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "level/cameras/XoqFixedFollowCamera.h"
#include "player/MotionState.h"

using namespace XoqGameComplexUtil;

void XoqStoryCamera::Awake() {
  AddTriggerReciever(object, ConstComplexEvent::AllCameraStartEvents);
  AddTriggerReciever(object, ConstComplexEvent::AllRealCameraEvents);
}

void XoqStoryCamera::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "StoryAnimData");
  if (!root) return;
  // Set in the file, it makes Update fly without StartStory, so without its events and from the
  // first point as written.
  IsStart = Ex::ParseBool(root.Attribute("IsStart", ""));
  points_.clear();
  for (auto& node : root.Child("points").Children()) {
    auto vector = [&](const char* name) { return Vector3FromString(node.Attribute(name, "")); };
    auto number = [&](const char* name) { return Ex::ParseFloat(node.Attribute(name, "")); };
    points_.push_back({vector("position"), vector("eluAngle"), vector("startBezier"), vector("endBezier"),
                       number("stayTime"), Ex::ParseBool(node.Attribute("isPause", "")), number("duration"),
                       number("addRate")});
  }
}

void XoqStoryCamera::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  switch (action) {
    case XoqTriggerActionType::StoryCameraStart:
      if (IsStart || BattleSceneManager::Instance()->IsOver()) return;  // it stays with a fallen hero
      if (Has(args, object->name)) StartStory();
      return;
    case XoqTriggerActionType::StoryCameraEnd:
      if (IsStart) FinishStory(args.empty() ? 1 : Ex::ParseFloat(args[0]));
      return;
    case XoqTriggerActionType::StoryCamera_ResumePause: return ResumePause();
    default: return;
  }
}

void XoqStoryCamera::Begin(size_t point) {
  currentIdx_ = point;
  currentPastTime_ = addPastTime_ = 0;
  isPause_ = false;
}

// The running camera lets go of the real one, and gets it back at the end.
void XoqStoryCamera::StartStory() {
  auto config = XoqComplexLevelConfig::Instance();
  if (config->levelLogicInterface) config->levelLogicInterface->StartStory();
  Begin(0);
  IsStart = true;
  XoqEventManager::SendToLevel(ConstComplexEvent::AllCameraStartEvents, XoqTriggerActionType::HeroAnimEnd);
  XoqEventManager::SendToLevel(ConstComplexEvent::BeginExcuteHeroAnim, XoqTriggerActionType::BeginExcuteHeroAnim);
  auto camera = config->MainCamera();
  if (points_.empty() || !camera) return;
  // The first way begins where the camera is now, in place of what the file says for this point;
  // otherwise the view would leap at the start.
  points_[0].position = camera->Position();
  points_[0].eluAngle = camera->EulerAngles();
}

// Once the way on has been shown the hero looks there, wherever the last foe has left him looking.
static void TurnHero(float heading) {
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero || !hero->m_EntityGo || BattleLogicManager::Instance()->EnimyExist()) return;
  if (hero->CurrentMotionState != MotionState::IDLE) return;
  hero->m_EntityGo->SetEulerAngles({0, heading, 0});
  if (hero->FollowCamera) hero->FollowCamera->initVirtualCamera();
}

void XoqStoryCamera::FinishStory(float duration) {
  IsStart = false;
  Begin(0);
  // Comes before the event, so that the usual camera is already behind the turned hero when it is
  // told to take over.
  if (!points_.empty()) TurnHero(points_.back().eluAngle.y);
  XoqEventManager::SendToLevel(ConstComplexEvent::EndExcuteHeroAnim, XoqTriggerActionType::EndExcuteHeroAnim,
                               {ToText(duration)});
  if (auto logic = XoqComplexLevelConfig::Instance()->levelLogicInterface) logic->FinishStory(duration);
}

void XoqStoryCamera::ResumePause() {
  if (points_.empty()) return;
  isPause_ = false;
  // The clock has run on during the pause. Set back to the end of the stay, it lets the way begin
  // at its start and not somewhere along it.
  currentPastTime_ = points_[currentIdx_].stayTime;
}

void XoqStoryCamera::Update() {
  if (!IsStart || points_.size() < 2) return;
  const auto& from = points_[currentIdx_];
  const bool isLast = currentIdx_ + 1 == points_.size();
  currentPastTime_ += Time::deltaTime;
  if (currentPastTime_ < from.stayTime || (!isLast && currentPastTime_ == from.stayTime)) {
    // Picked up only while the stay runs; from then on it holds the camera here, even past
    // stayTime, until ResumePause clears it.
    isPause_ = from.isPause;
    return;
  }
  if (isPause_) return;
  if (isLast) return FinishStory(from.duration);

  // The extra time itself grows from frame to frame. With addRate 1, no stay, a duration of 2 and
  // frames of 0.25 s the clock reads 0.5, 1.25 and 2.25, so the way takes 3 frames instead of 8.
  addPastTime_ += Time::deltaTime * from.addRate;
  currentPastTime_ += addPastTime_;
  const auto& to = points_[currentIdx_ + 1];
  // A duration of 0 leads to the next point at once, without a division by 0. std::min returns
  // exactly 1 at the end, which the comparison below relies on.
  const float share = from.duration > 0 ? std::min(1.0f, (currentPastTime_ - from.stayTime) / from.duration) : 1;
  auto camera = XoqComplexLevelConfig::Instance()->MainCamera();
  camera->SetPosition(BezierPoint(from.position, from.startBezier, to.endBezier, to.position, share));
  auto turned = [&](float Vector3::*axis) { return Maths::LerpAngle(from.eluAngle.*axis, to.eluAngle.*axis, share); };
  camera->SetEulerAngles({turned(&Vector3::x), turned(&Vector3::y), turned(&Vector3::z)});  // the horizon stays level
  if (share == 1) Begin(currentIdx_ + 1);
}
