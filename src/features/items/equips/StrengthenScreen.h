#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class RenderTexture;
class StrengthenScreenControl;

// Strengthens a piece of equipment: AppGlobal::roleBagItemVo.
class StrengthenScreen final : public Screen<StrengthenScreenControl> {
 public:
  void OnStResult(Shared<Proto::CS::StrengEquipRes> reply);  // none: no answer came
  void OnRefineResult(bool) {}                               // nothing shows it
  void UpdateCurrentPanelInfo();
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;

 private:
  void UpdateBag();
  void UpdateWearPosInfo();
  void ChangeBagItem(size_t filter);
  void PlayEffect(Handle<SceneObject> copyFrom, float seconds);
  void OnClickBack();
  Handle<RenderTexture> render;
};
