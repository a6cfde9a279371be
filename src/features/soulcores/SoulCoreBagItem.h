#pragma once
#include <string>

#include "engine/scene/Component.h"

class TextureWidget;

// A soul core in the bag.
class SoulCoreBagItem : public Component {
 public:
  static void SetSoulCoreIcon(Handle<TextureWidget> icon, const std::string& iconRes) { NOT_SHOWN; }
};
