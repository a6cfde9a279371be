#pragma once
#include <string>

#include "engine/scene/Component.h"

class TextureWidget;

// A soul core in the bag.
class SoulCoreBagItem : public Component {
 public:
  static inline int32 selectedId = 0;  // the core that is selected in a list; 0: none
  static void SetSoulCoreIcon(Handle<TextureWidget> icon, const std::string& iconRes) { NOT_SHOWN; }
};
