#pragma once
#include "ui/ScreenBase.h"
#include "lang/Lang.h"

// The screen on which skills are put into links.
class SkillLinkScreen : public ScreenBase {
 public:

  void OnClickCloseSkillDetail() { NOT_SHOWN; }
  void UpdateSkillLinkPanel() { NOT_SHOWN; }
  void UpdateSkillLinkRole() { NOT_SHOWN; }
  void RefreshSkillTree() { NOT_SHOWN; }
  void ShowCharacterButton(bool show) { NOT_SHOWN; }
};
