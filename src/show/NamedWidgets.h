#pragma once
#include <string>

#include "lang/Handle.h"

class SceneObject;

// What a road means by its words, which are English in the Chinese game, too.
bool IsTextSeen(const std::string& words);
// Of that name, or with that text on it or beside it: the one that can be clicked, or else any.
Handle<SceneObject> FindWidget(const std::string& words);
