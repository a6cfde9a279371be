#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/ActiveList.h"
#include "engine/timeline/TimelineClip.h"

// Plays the timeline clips of its object on game time.
class TimelineDirector final : public Component {
 public:
  struct Track {
    std::string name;
    Handle<Object> binding;
    void Fields(FieldList& f) { f("name", name)("binding", binding, Optional); }
  };

  std::vector<Track> tracks;
  float length = 0;         // s; 0: up to the end of the last clip
  bool playOnAwake = true;  // whenever the object becomes active

  void Play();  // from where it stands; after its end from the beginning
  void Pause();
  void Stop();  // back to the beginning
  bool IsPlaying() const { return isPlaying_; }
  float Duration() const;
  float Time() const { return time_; }
  void SetTime(float seconds);  // what lies between is left out

  Ptr<Track> Find(std::string_view track);                   // the first of that name; null when there is none
  void Bind(std::string_view track, Handle<Object> object);  // absent: the track has no effect

  static void EvaluateAll();
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void Evaluate(float seconds);
  void Turn(TimelineClip& clip, float from);
  void Leave(TimelineClip& clip);
  void EndGraph();
  template <class Call>
  void EachClip(Call call);

  std::vector<Handle<TimelineClip>> clips_;  // while it plays or pauses
  bool isPlaying_ = false;
  bool isWaiting_ = false;  // to play by itself
  bool isNew_ = false;      // the time was set, not reached
  float time_ = 0;
  static inline ActiveList<TimelineDirector> all_;
};
