/*
 * Keeps the one shared set of render settings, restored to defaults at reset.
 */
#include "engine/render/RenderSettings.h"

#include "engine/render/Texture.h"
#include "lang/Statics.h"

RenderSettings& RenderSettings::Current() {
  static RenderSettings current;
  AtReset([] { current = {}; });
  return current;
}
