#pragma once
#include "lang/Lang.h"

// The screen on which skills are put into links.
class SkillLinkScreen : public Object {
 public:
  static constexpr const char* kPath = "$SkillLinkScreen/SkillLinkScreen.prefab";

  void OnClickCloseSkillDetail() { NOT_SHOWN; }
  void UpdateSkillLinkPanel() { NOT_SHOWN; }
};
