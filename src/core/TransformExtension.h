#pragma once
#include <string_view>

#include "engine/scene/SceneObject.h"

// Chores on the children and the place of a scene object.
namespace TransformExtension {

void DestroyAllChild(Handle<SceneObject> t);           // at the end of the frame
void DestroyImmediateAllChild(Handle<SceneObject> t);  // at once

// One child on, the others off. They give the active one, if any.
Handle<SceneObject> SetChildActive(Handle<SceneObject> t, int32 index);
Handle<SceneObject> SetChildActive(Handle<SceneObject> t, std::string_view childName);
Handle<SceneObject> RandomOneChildActive(Handle<SceneObject> t);
void SetAllChildActive(Handle<SceneObject> t, bool show);
// Children named by a number: on from the start index up to the index. Other names are left alone.
void SetChildActiveForStar(Handle<SceneObject> t, int32 index, int32 startIndex);

void SetX(Handle<SceneObject> t, float x);  // in the world
void SetY(Handle<SceneObject> t, float y);
void SetLocalX(Handle<SceneObject> t, float x);
void SetLocalY(Handle<SceneObject> t, float y);

void AttachChild(Handle<SceneObject> t, Handle<SceneObject> child, bool changeLayer);  // local pose is kept
void ChangeLayer(Handle<SceneObject> t, int32 layer, bool all);                        // all: with everything below

}  // namespace TransformExtension
