#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class ChallengeGodAdControl final : public UIControlBase {
 public:
  std::vector<Handle<SceneObject>> rootAd;  // a picture for each of the first three levels
  std::vector<Handle<Button>> btnChallengeAd, btnCloseAd;
  std::vector<Handle<Label>> lbBtnFight;
  Handle<Button> btnClose;
  void Fields(FieldList& f) override;
};

// Presents a level of the god challenge and leads straight into it.
class ChallengeGodOfflineAdScreen final : public Screen<ChallengeGodAdControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void GuideTrigger(const std::string& level) override;
  void ShowAdWithInstId(int32 instance);
  void ShowAdWithIndex(int32 index);

 private:
  void openCOGScreen();
  std::vector<int32> levels_;
  int32 curInstId = 0;
};
