#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "lang/Action.h"

class AudioEvent;

enum class VideoState { NotReady, Ready, End, Playing, Paused, Stopped, Error };

// Plays a video file in real time. Nothing is decoded: a file is a line of text with its length in milliseconds, its
// width and its height, and sounds like the event that is called like it: "event:/film/intro" for "Movie/intro.mp4".
// Callbacks come from its frame step, never from inside a call.
class VideoPlayer final : public Component {
 public:
  std::string fileName;      // below the shipped content, or a whole path or address
  bool playOnEnable = true;  // when it has a file
  float volume = 1;
  float speed = 1;
  Handle<Object> targetTexture;

  Action<> onReady, onFirstFrame, onResize, onEnd;
  Action<std::string> onError;
  Action<int32, int32> onErrorCode;

  void Load(std::string file);  // ready or in error one frame later
  void Play();                  // as soon as it is ready; loads a file that was only named
  void Pause();
  void Stop();  // to the beginning; no end is reported
  void Unload();

  VideoState State() const { return state_; }
  bool IsPlaying() const { return state_ == VideoState::Playing; }
  int32 Position() const { return static_cast<int32>(position_); }  // ms
  void SetPosition(int32 milliseconds);
  float Fraction() const { return length_ > 0 ? static_cast<float>(position_) / static_cast<float>(length_) : 0; }
  void SetFraction(float share) { SetPosition(static_cast<int32>(share * static_cast<float>(length_))); }
  int32 Length() const { return length_; }  // ms; 0 while not ready
  int32 Width() const { return width_; }
  int32 Height() const { return height_; }

  void OnEnable() override;
  void OnDisable() override { Pause(); }
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void Open();
  void FollowWithSound();

  Handle<AudioEvent> sound_;
  std::string loaded_;  // the file that the state is about
  VideoState state_ = VideoState::NotReady;
  bool isLoading_ = false, wantsToPlay_ = false, isShown_ = false;
  double position_ = 0;
  int32 length_ = 0, width_ = 0, height_ = 0;
};
