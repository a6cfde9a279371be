#pragma once
#include <string>
#include <vector>

#include "core/Xml.h"
#include "engine/scene/Maths.h"
#include "lang/Map.h"
#include "lang/NamedEnum.h"
#include "level/XoqComplexBase.h"

class MFE_Base;
class StoryItem;
enum class StoryItemSetType : int32;

// What is asked of a movie from within: by its own events and by buttons that it shows.
NAMED_ENUM(XoqMovieEventType, Null, StartMovieCurEnd, StartMovieCurJump, PauseMovie, ResumeMovie, FinshMovie,
           SetMovieTime, SendMassage);
struct EventPair {
  XoqMovieEventType EventType = XoqMovieEventType::Null;
  std::string AssistStr;
};

// A scene that a level plays: events at their times, on a clock of its own.
class XoqStoryMovie final : public XoqComplexBase {
 public:
  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void ExcuteEvent(XoqMovieEventType storyEvent, const std::string& eventAssistStr);

  void StartStoryMovie(bool changeIdle);  // the hero stops what he does
  void EndStoryMovie();
  void Jump();  // over everything; it ends if one of its events ends it
  bool IsStart() const { return isStart_; }
  float CurrentPastTime() const { return currentPastTime_; }

  // Those who act in the movies, all movies together.
  struct Pose {
    Vector3 position, angles;
    std::string action;
  };
  static void AddActor(const std::string& name, const Pose* pose);  // without one it is only made ready
  static Handle<SceneObject> GetActor(const std::string& name);
  static void RemoveActor(const std::string& name);

  // Pictures, lines and buttons in front of the scene. They stay for later movies.
  static void AddStoryItem(const std::string& name, Handle<SceneObject> item);
  static Handle<SceneObject> GetStoryItem(const std::string& name);
  static void SetStoryItemVisible(const std::string& name, bool visible);
  static void SetItem(const std::string& name, StoryItemSetType setType, const std::vector<std::string>& words);

  void Start() override;
  void Update() override;

 private:
  struct Frame {
    float time;
    std::vector<Handle<MFE_Base>> events;
    bool isExcuted = false;
  };
  void LoadFrame(const XmlNode& node);
  void Tell(Frame& frame, void (MFE_Base::*call)());
  void Reset(Frame& frame);
  void Skip(Frame& frame);
  void SetPause(bool isPause);
  void SetTime(float time);

  struct Cast {  // of all movies
    Map<std::string, Handle<SceneObject>> actors, items;
  };
  static Cast& All();

  std::vector<Frame> points_;
  std::vector<std::string> preloadActors_;
  float currentPastTime_ = 0;
  bool isStart_ = false, isPause_ = false;
};
