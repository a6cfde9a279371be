#pragma once
#include "ui/Screen.h"

class CampSelectScreenControl;

// A new role chooses its camp, in a level that tells of them.
class CampSelectScreen final : public Screen<CampSelectScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;

 private:
  void OnSelectOneCamp(int32 camp);
  void OnClickBack();
  void OnClickSelect();
  int32 curSelectedCamp = 0;
};
