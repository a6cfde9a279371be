// Precompiled for the game's sources and the tests: what most of them include, and what is large. A change to one of these
// rebuilds everything that is built upon them.
#pragma once

#include "com/com_role.pb.h"

#include "Forward.h"
#include "app/AppGlobal.h"
#include "data/DataManager.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Widgets.h"
#include "net/NetDataMgr.h"
