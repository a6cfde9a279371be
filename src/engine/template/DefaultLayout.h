#pragma once
#include "engine/scene/SceneObject.h"

// Gives the widgets that were made for a control's fields places, sizes and looks by what their names say, so that every
// screen can be used before anybody has drawn it. What a text has placed stays where it is.
//
// A screen is a window if it is small, otherwise the whole display: tabs on the left, then the list, details beside it
// and actions at the lower right, of which one is golden.
class DefaultLayout {
 public:
  static void Arrange(SceneObject& top);  // the control on it and those below
};
