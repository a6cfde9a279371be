#pragma once
#include "Forward.h"
#include "lang/Action.h"
#include "lang/Pointers.h"

class SceneObject;
struct LoadFashionInfo;

// A figure that only stands there holds what a hero of its job and style holds in a state. Each piece is told of.
void HoldWeapons(Handle<SceneObject> figure, int32 job, int32 style, int32 state, Shared<LoadFashionInfo> fashion,
                 Action<Handle<SceneObject>> held = nullptr);

// Tells once they are loaded: HoldWeapons puts them into his hands at once then.
void FetchWeapons(int32 job, int32 style, int32 state, Shared<LoadFashionInfo> fashion, Action<> there);
