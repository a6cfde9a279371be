/*
 * Finds an object's listener, or adds one at the first request.
 */
#include "engine/ui/EventListener.h"

Handle<EventListener> EventListener::Of(Handle<SceneObject> object) { return object->GetOrAdd<EventListener>(); }
