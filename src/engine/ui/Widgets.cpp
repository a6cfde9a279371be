/*
 * Compiles the type descriptions of the common widgets once, for all users of the header.
 */
#include "engine/ui/Widgets.h"

// Has to match COMPILED_ELSEWHERE in Widgets.h: what is promised there and not compiled here is
// missing when the program is linked.
#define COMPILED_HERE(Class)                                \
  template const ComponentType& ComponentType::Of<Class>(); \
  template const FieldType& TypeOf<Handle<Class>>();
COMMON_WIDGETS(COMPILED_HERE)
template const FieldType& TypeOf<Handle<SceneObject>>();
template const FieldType& TypeOf<std::vector<Handle<SceneObject>>>();
