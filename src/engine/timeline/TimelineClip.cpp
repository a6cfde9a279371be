/*
 * Clips find their target by track name through the director beside them at each call, so a new
 * binding counts at once; with no SceneObject bound, ActivationClip does nothing.
 */
#include "engine/timeline/TimelineClip.h"

#include "engine/scene/SceneObject.h"
#include "engine/timeline/TimelineDirector.h"

Handle<Object> TimelineClip::Binding() const {
  auto director = Get<TimelineDirector>();
  auto found = director ? director->Find(track) : nullptr;
  return found ? found->binding : nullptr;
}

void ActivationClip::Show(bool active) {
  if (auto target = Binding().As<SceneObject>()) target->SetActive(active);
}
