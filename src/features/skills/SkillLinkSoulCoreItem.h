#pragma once
#include "lang/Lang.h"

// A socket for a soul core on the screen of skill links.
class SkillLinkSoulCoreItem : public Object {
 public:
  static inline Handle<SkillLinkSoulCoreItem> s_SelectBagItem;
};
