#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

// Where the model of a role on the login screen goes, and how it stands there.
struct CreatPlayerExtraData {
  Handle<SceneObject> _parent;
  std::string normalAnimName;
  int32 jobID = 0;
  std::string rolename;
  int32 rolelevel = 0;
  int32 roleTopLevel = 0;
};
