#pragma once
#include "engine/scene/SceneObject.h"

// Gives the widgets that were made for a control's fields places, sizes and looks by what their names say, so that every
// screen can be used before anybody has drawn it. Once a text holds any object of it, only those controls in it are filled
// that have a size of their own; everything else stays where the text has put it.
//
// A screen is a window if it is small, otherwise the whole display: tabs on the left, then the list, details beside it
// and actions at the lower right, of which one is golden.
class DefaultLayout {
 public:
  static void Arrange(SceneObject& top);  // the control on it and those below
};
