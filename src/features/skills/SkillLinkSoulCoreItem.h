#pragma once
#include "lang/Lang.h"

struct SoulCoreLinkInfo;

// A socket for a soul core on the screen of skill links.
class SkillLinkSoulCoreItem : public Object {
 public:
  static inline Handle<SkillLinkSoulCoreItem> s_SelectBagItem;
  // Pictures of a socket and of the line to it, by the quality of its core; 0: it is empty.
  static const char* FrameOf(int32 quality);
  static const char* LineOf(int32 quality);
  int32 skillLinkID = 0, skillPosID = 0, num = 0;  // num: slot at the place, 0 the main one
  Shared<SoulCoreLinkInfo> soulcoreInfo;           // the core it shows
  void UpdateSoulCoreItem() { NOT_SHOWN; }
  void ShowChangeEffect(bool show) { NOT_SHOWN; }
};
