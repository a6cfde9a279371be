#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/Handle.h"
#include "lang/Map.h"
#include "lang/Statics.h"

// One playing of an event. Absent when the event is unknown, and once it is released.
class AudioEvent final : public Object {
 public:
  const std::string path;
  const int32 length;  // ms
  const bool loop;
  float volume = 1;
  float pitch = 1;  // kept, but without effect on its time
  Vector3 position;
  bool isPlaced = false;  // heard from there; otherwise from everywhere
  Vector2 reach{5, 50};   // m: from where it gets quieter, and from where nothing is heard

  void Start();  // from the beginning, or from where it was set before its first start
  void Stop();
  void Release();                             // stops it, and every handle reads as absent
  void ReleaseAtEnd() { endsAlone_ = true; }  // lets it play out first
  bool IsPlaying() const;  // until its length has run out in real time; a paused one counts as playing
  bool IsPaused() const { return isPaused_; }
  void SetPaused(bool paused);
  int32 Position() const;  // ms
  void SetPosition(int32 milliseconds);
  int32 Beginning() const { return beginning_; }  // another number whenever any event starts or is set to a place
  int32 BeganAt() const { return beganAt_; }      // ms
  void SetParameter(const std::string& name, float value) { parameters_[name] = value; }
  float Parameter(const std::string& name) const { return parameters_.Or(name); }  // 0 when never set

 private:
  friend class AudioEvents;
  AudioEvent(std::string path, int32 length, bool loop) : path(std::move(path)), length(length), loop(loop) {}
  bool IsRunning() const { return isStarted_ && !isPaused_; }
  double Clock() const;  // ms played so far, rounds included
  void Begin();

  Map<std::string, float> parameters_;
  int32 beginning_ = 0, beganAt_ = 0;
  double position_ = 0;   // ms, when the clock was last set
  double startedAt_ = 0;  // s
  bool isStarted_ = false, isPaused_ = false, endsAlone_ = false;
};

// What comes out of the speakers.
struct AudioOutput {
  static AudioOutput& Get() { return Global<AudioOutput>(); }

  bool isValid = true;   // there are speakers; without them no event can be made
  bool isMuted = false;  // only voices are heard
  float volume = 1;      // of what the engine itself plays: films and voices
  Vector3 listenerPosition;
  Quaternion listenerRotation;
};

// The sounds that can be played, by banks. What plays is kept, and can be asked for; a Mixer lets it be heard.
class AudioEvents {
 public:
  struct Description {
    std::string path;  // "event:/UI/Click"
    std::string id{};  // in braces; may be empty
    int32 length = 0;  // ms
    bool loop = false;
    // Music that changes: from a value of its parameter "Level" on it sounds like another event, or like nothing.
    // So does a blow, by the "body_type" of whom it hits.
    std::vector<std::pair<float, std::string>> levels{};
    const std::string& SoundAt(float level) const;  // the event that it sounds like
  };

  // Banks are text files below "/AudioBank/" of the shipped content, one event a line: path, length in ms, then "loop",
  // an id in braces and levels ("3.5=event:/music/fight", "11=") where they apply. They stay loaded. False when there
  // is no such file.
  static bool LoadBank(const std::string& name);
  static std::vector<Description> ReadBank(const std::string& text);
  static void Add(Description event);
  static const Description* Find(const std::string& pathOrId);  // null when no bank has it
  static const std::vector<Description>& All();
  static Handle<AudioEvent> Create(const std::string& pathOrId);

  static const std::vector<AudioEvent*>& Instances();  // not released yet, oldest first
  static std::vector<Handle<AudioEvent>> Playing(const std::string& path);
  static int32 Starts(const std::string& path);  // how often it was started so far
};
