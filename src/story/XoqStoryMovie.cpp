/*
 * Plays movies made of timed frames of events, read from XML into child objects. Messages of the
 * level arrive in ProcessEvent, which starts, ends, skips or pauses; while a movie runs, Update
 * moves the clock and runs each frame once its time has come. Events can steer the movie in turn
 * through ExcuteEvent, so a call to them may end it or move its clock. Actors and items live in
 * one table shared by all movies, and loads that finish late are checked against it.
 */
#include "story/XoqStoryMovie.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "core/TransformExtension.h"
#include "core/ex/Parse.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lang/Statics.h"
#include "lang/Text.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "story/StoryItem.h"
#include "story/movie/MFE_Base.h"

using namespace XoqGameComplexUtil;

XoqStoryMovie::Cast& XoqStoryMovie::All() { return Global<Cast>(); }

// ---- Its file

void XoqStoryMovie::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "StoryMovie");
  if (!root) return;
  preloadActors_ = Split(root.Attribute("preloadActors", ""), ',');
  // Reached only once the file has opened, so a failed load keeps the old frames.
  TransformExtension::DestroyImmediateAllChild(object);
  points_.clear();
  for (auto& node : root.Children()) LoadFrame(node);
}

void XoqStoryMovie::LoadFrame(const XmlNode& node) {
  auto frame = SceneObject::Create(node.Attribute("name", ""), object);
  Frame& point = points_.emplace_back(Ex::ParseFloat(node.Attribute("frameTime", "")));
  for (auto& element : node.Children())
    Guard("event of a story movie", [&] {
      const std::string classType = element.Attribute("classType");
      const auto* type = FindFrameEvent(classType);
      if (!type) Give("no event of movies: " + classType);
      auto event = SceneObject::Create(element.Attribute("name", ""), frame)->Add(*type).As<MFE_Base>();
      event->LoadFrameEvent(element);
      // Comes last, so that an event which fails to load is never called. Each element has its own
      // Guard, so the rest of the frame still loads.
      point.events.push_back(event);
    });
}

void XoqStoryMovie::Start() {
  AddTriggerReciever(object, ConstComplexEvent::LevelEvents);
  for (auto& name : preloadActors_) AddActor(name, nullptr);
}

// ---- Its course

void XoqStoryMovie::Tell(Frame& frame, void (MFE_Base::*call)()) {
  for (auto& event : frame.events)
    if (event) Guard("event of a story movie", [&] { ((*event).*call)(); });
}

void XoqStoryMovie::Reset(Frame& frame) {
  frame.isExcuted = false;
  Tell(frame, &MFE_Base::TSReset);
}

void XoqStoryMovie::Skip(Frame& frame) {
  frame.isExcuted = true;
  Tell(frame, &MFE_Base::Jump);
}

void XoqStoryMovie::Update() {
  if (isStart_ && BattleSceneManager::Instance()->IsOver()) return EndStoryMovie();  // his result shows
  if (!isStart_ || isPause_) return;
  currentPastTime_ += Time::deltaTime;
  const float now = currentPastTime_;
  // Frames that are due together run in the order of the file, not of their times.
  for (auto& frame : points_) {
    if (frame.isExcuted || now < frame.time) continue;
    // Marked before the call: when an event at 4 s sets the time to 1, SetTime resets this very
    // frame, and a mark made afterwards would keep it from playing again.
    frame.isExcuted = true;
    Tell(frame, &MFE_Base::ExcuteEvent);
    // After an event has moved the clock from 2.1 to 5, SetTime has already marked every frame;
    // the next Update goes on from there.
    if (!isStart_ || currentPastTime_ != now) return;  // it has ended, or gone somewhere else
  }
}

void XoqStoryMovie::StartStoryMovie(bool changeIdle) {
  if (auto game = Game()) game->StartMovie(changeIdle);
  currentPastTime_ = 0;
  isStart_ = true;
  XoqEventManager::SendToLevel(ConstComplexEvent::AllRealCameraEvents, XoqTriggerActionType::StopRealCamera);
  if (auto hero = AppGlobal::m_MainPlayer) hero->SetModelScaleOne();
}

void XoqStoryMovie::EndStoryMovie() {
  if (auto game = Game()) game->FinishMovie();
  currentPastTime_ = 0;
  isStart_ = isPause_ = false;
  for (auto& frame : points_) {
    frame.isExcuted = false;
    Tell(frame, &MFE_Base::Finish);
  }
  All().actors.clear();  // they stay where they are
  XoqEventManager::SendToLevel(ConstComplexEvent::AllRealCameraEvents, XoqTriggerActionType::ResumeRealCamera);
  if (auto hero = AppGlobal::m_MainPlayer) hero->ResetModelScale();
  Heroes::StepAside();
  // Sent last, when clock, marks and actors are cleared, so that a movie started in answer doesn't
  // have its state wiped by this one.
  XoqEventManager::SendToLevel(ConstComplexEvent::LevelEvents, XoqTriggerActionType::Level_Recieve_StoryMovieEnd);
}

// Frames that have already run are told as well, so an event's Jump must bear coming after its
// ExcuteEvent. isStart_ stays set: skipping alone doesn't end the movie.
void XoqStoryMovie::Jump() {
  for (auto& frame : points_) Skip(frame);
}

void XoqStoryMovie::SetPause(bool isPause) {
  for (auto& frame : points_)
    if (frame.time <= currentPastTime_) Tell(frame, isPause ? &MFE_Base::Pause : &MFE_Base::Resume);
  isPause_ = isPause;
}

// A frame at exactly this time is skipped, not played: with frames at 1, 3 and 5, SetTime(3) jumps
// the first two and resets the last.
void XoqStoryMovie::SetTime(float time) {
  for (auto& frame : points_) time < frame.time ? Reset(frame) : Skip(frame);
  currentPastTime_ = time;
}

void XoqStoryMovie::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  switch (action) {
    case XoqTriggerActionType::Level_Start_StoryMovie:
    case XoqTriggerActionType::Level_ReStart_StoryMovie:
      if (BattleSceneManager::Instance()->Stage() > LevelStage::Running) return;  // the hero goes home, or has fallen
      // Done before the name is compared, so a start meant for another movie stops this one too.
      isStart_ = false;                                                           // one at a time
      if (args.empty() || args[0] != object->name) return;
      if (action == XoqTriggerActionType::Level_ReStart_StoryMovie)
        for (auto& frame : points_) Reset(frame);
      return StartStoryMovie(args.size() < 2 || Ex::ParseBool(args[1]));
    case XoqTriggerActionType::Level_End_StoryMovie:
      if (isStart_) EndStoryMovie();
      return;
    case XoqTriggerActionType::Level_Jump_StoryMovie:
      if (isStart_) Jump();
      return;
    case XoqTriggerActionType::Level_Pause_StoryMovie:
    case XoqTriggerActionType::Level_Resume_StoryMovie:
      if (isStart_) SetPause(action == XoqTriggerActionType::Level_Pause_StoryMovie);
      return;
    default: return;
  }
}

void XoqStoryMovie::ExcuteEvent(XoqMovieEventType storyEvent, const std::string& eventAssistStr) {
  switch (storyEvent) {
    case XoqMovieEventType::Null: return;
    case XoqMovieEventType::StartMovieCurEnd:
    case XoqMovieEventType::StartMovieCurJump:
      // Tested first, as otherwise this movie would end without the next one being started.
      if (!XoqEventManager::Instance()) return;
      // Ending also empties the table of actors; a jump by itself leaves them to the next movie.
      storyEvent == XoqMovieEventType::StartMovieCurEnd ? EndStoryMovie() : Jump();
      return XoqEventManager::SendToLevel(ConstComplexEvent::LevelEvents, XoqTriggerActionType::Level_Start_StoryMovie,
                                          {eventAssistStr});
    case XoqMovieEventType::PauseMovie:
    case XoqMovieEventType::ResumeMovie: return SetPause(storyEvent == XoqMovieEventType::PauseMovie);
    case XoqMovieEventType::FinshMovie: return EndStoryMovie();
    case XoqMovieEventType::SetMovieTime: return SetTime(Ex::ParseFloat(eventAssistStr));
    case XoqMovieEventType::SendMassage:
      if (auto game = Game()) game->SendMessageDispatcher({eventAssistStr});
      return;
  }
}

// ---- Actors

static void Show(Handle<SceneObject> actor, const std::string& name, const XoqStoryMovie::Pose& pose) {
  actor->SetActive(true);
  actor->SetPosition(pose.position);
  actor->SetEulerAngles(pose.angles);
  if (auto animator = actor->GetBelow<Animator>())
    animator->Play(pose.action, 0);
  else
    LogError("Error AddActor Animator is null " + name);
}

// Takes the actor from the table, else from the scene, else from a load. Without a pose it is only
// made ready: a known one stays as it is, a new one is hidden.
void XoqStoryMovie::AddActor(const std::string& name, const Pose* pose) {
  if (name.empty()) return;
  if (auto actor = GetActor(name)) {
    if (pose) Show(actor, name, *pose);
    return;
  }
  if (auto actor = Scenes::Find(name)) {
    All().actors[name] = actor;
    return pose ? Show(actor, name, *pose) : actor->SetActive(false);
  }
  auto game = Game();
  if (!game) return;
  constexpr int32 kActor = 2;
  // The empty entry says that the actor is wanted. RemoveActor or the end of a movie erases it,
  // and the callback then drops the model.
  All().actors[name] = nullptr;
  game->LoadResource(kActor, name, [name, pose = pose ? std::optional(*pose) : std::nullopt](Handle<Object> loaded) {
    auto model = loaded.As<SceneObject>();
    if (!model) return LogError("Error when AddActor " + name);
    if (!All().actors.contains(name)) return;  // not wanted any more
    auto& actor = All().actors[name];
    // GetActor gives null during a load, so a second AddActor may load again. Whichever finishes
    // first makes the copy, and the other finds it here and at most poses it.
    if (!actor) {
      actor = model->Copy();
      actor->SetActive(false);
    }
    if (pose) Show(actor, name, *pose);
  });
}

Handle<SceneObject> XoqStoryMovie::GetActor(const std::string& name) {
  const auto* actor = All().actors.Find(name);
  return actor ? *actor : nullptr;
}

// An actor that AddActor found in the scene is destroyed just like a copy.
void XoqStoryMovie::RemoveActor(const std::string& name) {
  if (auto actor = GetActor(name)) Destroy(actor);
  All().actors.erase(name);
}

// ---- Items

void XoqStoryMovie::AddStoryItem(const std::string& name, Handle<SceneObject> item) {
  item->name = name;
  // An older item of this name loses its place in the table but isn't destroyed.
  All().items[name] = item;
}

Handle<SceneObject> XoqStoryMovie::GetStoryItem(const std::string& name) {
  const auto* item = All().items.Find(name);
  return item ? *item : nullptr;
}

void XoqStoryMovie::SetStoryItemVisible(const std::string& name, bool visible) {
  if (auto item = GetStoryItem(name)) item->SetActive(visible);
}

// Without a StoryItem on it the item is just shown, and setType and words go unused.
void XoqStoryMovie::SetItem(const std::string& name, StoryItemSetType setType, const std::vector<std::string>& words) {
  auto item = GetStoryItem(name);
  if (!item) return;
  if (auto widget = item->Get<StoryItem>())
    widget->SetItem(setType, words);
  else
    item->SetActive(true);
}
