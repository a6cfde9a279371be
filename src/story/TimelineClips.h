#pragma once
#include <string>

#include "core/MsgConst.h"
#include "engine/timeline/TimelineClip.h"
#include "lang/NamedEnum.h"
#include "level/XoqComplexShake.h"

// What the game's timelines can do besides what every timeline can.

class SpeedClip final : public TimelineClip {
 public:
  float timeScale = 1;
  void OnClipFrame(float time) override;
  void OnClipEnd() override;
  void Fields(FieldList& f) override;
};

class CameraShakeClip final : public TimelineClip {
 public:
  XoqComplexShakeData shake;
  void OnClipStart() override;
  void OnClipEnd() override;
  void Fields(FieldList& f) override;
};

// An object of the scene, by name.
class NameActivationClip final : public TimelineClip {
 public:
  std::string root, path;  // below it
  bool isActive = true;    // during the clip
  bool isBackAfter = false;
  void OnClipStart() override;
  void OnClipEnd() override;
  void Fields(FieldList& f) override;

 private:
  void Show(bool active) const;
};

class SoundClip final : public TimelineClip {
 public:
  int32 sound = 0;  // a row of the sound table
  void OnClipStart() override;
  void Fields(FieldList& f) override;
};

class MessageClip final : public TimelineClip {
 public:
  MsgConst message{};
  void OnClipStart() override;
  void Fields(FieldList& f) override;
};

class LabelTextClip final : public TimelineClip {  // on the label of its track
 public:
  std::string text;  // a key of the language table
  void OnClipStart() override;
  void Fields(FieldList& f) override;
};

// A film on the whole screen. It goes after its time, however long the clip is.
class MovieClip final : public TimelineClip {
 public:
  std::string movie;
  float seconds = 0;
  void OnClipStart() override;
  void OnClipEnd() override;
  void Fields(FieldList& f) override;

 private:
  void Play(Handle<SceneObject> root) const;
};
