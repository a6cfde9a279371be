#pragma once
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

// What the places of skill links and their sockets have in common when they are pulled from one to another.
namespace SkillDrag {

bool AreNear(const SceneObject& a, const SceneObject& b);  // one lies on the other
bool HasBegun(Vector2 pressedAt);                          // the pointer has gone far enough, from where it was pressed
void FollowPointer(SceneObject& object);
void MoveBelow(SceneObject& object, Handle<SceneObject> parent);  // to be drawn there

// For a second, at its own place below the object. The screen has a kind for places and one for sockets.
enum Kind : size_t { Place, Socket };
Handle<SceneObject> ShowReplaced(Handle<SceneObject> object, Kind kind);

}  // namespace SkillDrag
