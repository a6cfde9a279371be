#pragma once
#include <string>

#include "engine/scene/Component.h"

class TimelineDirector;

// A stretch of a timeline in which something happens; it stands on the object of its director. Derived classes say
// what.
class TimelineClip : public Component {
 public:
  std::string track;  // of the director; what is bound to that track is what the clip works on
  float start = 0;    // s
  float duration = 1;

  virtual void OnGraphStart() {}           // the director begins to play
  virtual void OnClipStart() {}            // also when the time is set into it
  virtual void OnClipFrame(float time) {}  // each frame inside; seconds since its start
  virtual void OnClipEnd() {}              // also when the director pauses, stops or jumps out of it
  virtual void OnGraphStop() {}

  Handle<Object> Binding() const;  // absent: the track is bound to nothing
  void Fields(FieldList& f) override { f("track", track, Optional)("start", start)("duration", duration); }

 private:
  friend class TimelineDirector;
  bool isInside_ = false;
};

// The object bound to its track is active during the clip only.
class ActivationClip final : public TimelineClip {
 public:
  void OnGraphStart() override { Show(false); }
  void OnClipStart() override { Show(true); }
  void OnClipEnd() override { Show(false); }

 private:
  void Show(bool active);
};
