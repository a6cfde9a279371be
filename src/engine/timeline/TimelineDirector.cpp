/*
 * Moves a time along the clips of the object and tells them what it has reached. Play collects the
 * clips and opens the graph, Evaluate moves time_ and lets Turn send start, frame and end, and
 * EndGraph tells of the stop and forgets the clips. Clips in clips_ therefore belong to a graph
 * that plays or pauses. Play and SetTime start no clip themselves; the next Evaluate does.
 */
#include "engine/timeline/TimelineDirector.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

// Each on its own; they may stop the director meanwhile.
template <class Call>
void TimelineDirector::EachClip(Call call) {
  // By index, with the size asked anew: a call that stops the director empties clips_, which would
  // leave an iterator dangling.
  for (size_t i = 0; i < clips_.size(); i++)
    if (TimelineClip* clip = clips_[i].Get()) Guard("timeline clip", [&] { call(*clip); });
}

float TimelineDirector::Duration() const {
  if (length > 0) return length;
  float end = 0;
  auto stretch = [&](const std::vector<Handle<TimelineClip>>& clips) {
    for (auto& clip : clips)
      if (clip) end = std::max(end, clip->start + clip->duration);
  };
  clips_.empty() ? stretch(object->GetAll<TimelineClip>()) : stretch(clips_);
  return end;
}

Ptr<TimelineDirector::Track> TimelineDirector::Find(std::string_view track) {
  auto found = std::find_if(tracks.begin(), tracks.end(), [&](const Track& one) { return one.name == track; });
  return found == tracks.end() ? nullptr : Ptr(&*found);
}

void TimelineDirector::Bind(std::string_view track, Handle<Object> target) {
  if (auto found = Find(track)) found->binding = target;
}

void TimelineDirector::SetTime(float seconds) {
  time_ = std::max(seconds, 0.0f);
  // Makes the next Evaluate show exactly this time instead of adding its seconds to it.
  isNew_ = true;
}

void TimelineDirector::Play() {
  isWaiting_ = false;
  if (isPlaying_) return;
  if (time_ >= Duration()) time_ = 0;
  isPlaying_ = isNew_ = true;
  // Clips that are still there mean a pause: the graph goes on without another OnGraphStart.
  if (!clips_.empty()) return;
  clips_ = object->GetAll<TimelineClip>();
  EachClip([](TimelineClip& clip) { clip.OnGraphStart(); });
}

void TimelineDirector::Pause() {
  isWaiting_ = isPlaying_ = false;
  EachClip([this](TimelineClip& clip) { Leave(clip); });
}

void TimelineDirector::Stop() {
  EndGraph();
  time_ = 0;
}

void TimelineDirector::EndGraph() {
  Pause();
  EachClip([](TimelineClip& clip) { clip.OnGraphStop(); });
  clips_.clear();
}

void TimelineDirector::Leave(TimelineClip& clip) {
  // The flag falls before the call, so a clip that stops the director from its OnClipEnd isn't
  // told twice.
  if (std::exchange(clip.isInside_, false)) clip.OnClipEnd();
}

void TimelineDirector::EvaluateAll() {
  all_.Run("timeline", [](TimelineDirector& director) { director.Evaluate(Time::deltaTime); });
}

void TimelineDirector::Evaluate(float seconds) {
  if (std::exchange(isWaiting_, false) && playOnAwake) Play();
  if (!isPlaying_) return;
  float from = time_, end = Duration();
  if (!std::exchange(isNew_, false))
    time_ = std::min(time_ + seconds, end);
  else if (time_ == 0)
    from = -1;  // what begins at 0 is still to come
  EachClip([&](TimelineClip& clip) { Turn(clip, from); });
  if (isPlaying_ && time_ >= end) EndGraph();
}

void TimelineDirector::Turn(TimelineClip& clip, float from) {
  if (!isPlaying_ || !clip.IsActiveAndEnabled()) return;
  float end = clip.start + clip.duration;
  bool isInside = clip.start <= time_ && time_ < end;
  // With from 0.9 and time_ 1.1, a clip from 1.0 to 1.05 gets its start and its end in one call,
  // but no frame.
  bool isPassed = from < clip.start && end <= time_;  // within one frame
  if ((isInside || isPassed) && !std::exchange(clip.isInside_, true)) clip.OnClipStart();
  // OnClipStart may have stopped the director, and Leave has then cleared isInside_: no frame
  // follows.
  if (!isInside)
    Leave(clip);
  else if (clip.isInside_)
    clip.OnClipFrame(time_ - clip.start);
}

void TimelineDirector::OnEnable() {
  all_.Add(this);
  time_ = 0;
  isWaiting_ = true;  // a component beside it may still switch playOnAwake off
}

void TimelineDirector::OnDisable() {
  all_.Remove(this);
  EndGraph();
}

void TimelineDirector::Fields(FieldList& f) {
  f("tracks", tracks, Optional)("length", length, Optional)("playOnAwake", playOnAwake, Optional);
}
