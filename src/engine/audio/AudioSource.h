#pragma once
#include "engine/scene/Component.h"

class AudioClip final : public Object {
 public:
  std::string name;
  float length = 0;  // s
  void Fields(FieldList& f) { f("name", name)("length", length); }
};

// Plays plain clips, beside the banks of AudioEvents.
class AudioSource final : public Component {
 public:
  Handle<AudioClip> clip;
  bool playOnAwake = true;

  void Play();
  void Stop() { endsAt_ = 0; }
  bool IsPlaying() const;

  void OnEnable() override {
    if (playOnAwake && clip) Play();
  }
  void OnDisable() override { Stop(); }
  void Fields(FieldList& f) override { f("clip", clip, Optional)("playOnAwake", playOnAwake, Optional); }

 private:
  double endsAt_ = 0;  // s of real time
};
