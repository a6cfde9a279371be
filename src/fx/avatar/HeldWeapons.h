#pragma once
#include "Forward.h"
#include "lang/Action.h"
#include "lang/Pointers.h"

class SceneObject;
struct LoadFashionInfo;

// A figure that only stands there holds what a hero of its job and style holds in a state. Each piece is told of.
void HoldWeapons(Handle<SceneObject> figure, int32 job, int32 style, int32 state, Shared<LoadFashionInfo> fashion,
                 Action<Handle<SceneObject>> held = nullptr);

// Until those are loaded: a figure that is made then has them in its hands from the first frame on.
void FetchWeapons(int32 job, int32 style, int32 state, Shared<LoadFashionInfo> fashion, Action<> there);
