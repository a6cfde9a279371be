#pragma once
#include "lang/Lang.h"

// The screen on which skills are put into links.
class SkillLinkScreen : public Object {
 public:
  static constexpr const char* kPath = "$SkillLinkScreen/SkillLinkScreen.prefab";

  void OnClickCloseSkillDetail() { NOT_SHOWN; }
  void UpdateSkillLinkPanel() { NOT_SHOWN; }
  void UpdateSkillLinkRole() { NOT_SHOWN; }
  void RefreshSkillTree() { NOT_SHOWN; }
  void ShowCharacterButton(bool show) { NOT_SHOWN; }
};
