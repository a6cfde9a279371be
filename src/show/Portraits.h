#pragma once
#include <string>

#include "show/Gl.h"

class ScenePainter;

// Small pictures of figures and things, for sprites that have no pixels of their own. "streaming/Portraits.txt" says
// what is seen on which. Each is drawn once, and again for the page that shows it large, from a template, which never
// enters the scene.
struct Portraits {
  static GLuint Of(const std::string& sprite, float high = 0);  // so many pixels; 0: there is none, or not yet
  static bool Has(const std::string& sprite);                   // also one that is still to be drawn
  static bool IsWide(const std::string& sprite);                // it fills its plate
  static void DrawWaiting(ScenePainter& painter);               // one in a frame, and more if they are quickly drawn
};
