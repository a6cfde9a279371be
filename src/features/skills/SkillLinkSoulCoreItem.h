#pragma once
#include "lang/Lang.h"

struct SoulCoreLinkInfo;

// A socket for a soul core on the screen of skill links.
class SkillLinkSoulCoreItem : public Object {
 public:
  static inline Handle<SkillLinkSoulCoreItem> s_SelectBagItem;
  int32 skillLinkID = 0, skillPosID = 0, num = 0;  // num: slot at the place, 0 the main one
  Shared<SoulCoreLinkInfo> soulcoreInfo;           // the core it shows
  void UpdateSoulCoreItem() { NOT_SHOWN; }
  void ShowChangeEffect(bool show) { NOT_SHOWN; }
};
