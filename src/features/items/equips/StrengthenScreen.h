/*
 * Declares the screen that strengthens one piece and the selection of a body place that goes with
 * it. The selected position is static, so GetWearPos answers without an instance, while the place
 * that belongs to it is looked up in the layout.
 */
#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class EquipWearPosInfo;
class RenderTexture;
class StrengthenScreenControl;

// Strengthens a piece of equipment: AppGlobal::roleBagItemVo.
class StrengthenScreen final : public Screen<StrengthenScreenControl> {
 public:
  void OnStResult(Shared<Proto::CS::StrengEquipRes> reply);  // none: no answer came
  void OnRefineResult(bool) {}                               // nothing shows it
  void UpdateCurrentPanelInfo();

  static Proto::Com::EquipWearPos GetWearPos() { return S_CurrentWearPos; }
  Handle<EquipWearPosInfo> GetWearPosInfo(Proto::Com::EquipWearPos wearPos) const;
  // Null when the layout has no place for the selected position.
  Handle<EquipWearPosInfo> GetChosenWearPosInfo() const { return GetWearPosInfo(S_CurrentWearPos); }
  void SelectWearPos(Proto::Com::EquipWearPos wearPos);

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;

 private:
  void UpdateBag();
  void UpdateWearPosInfo();
  void ChooseWorn(Proto::Com::EquipWearPos wearPos);
  void ChangeBagItem(size_t filter);
  void PlayEffect(Handle<SceneObject> copyFrom, float seconds);
  void OnClickBack();
  static Proto::Com::EquipWearPos S_CurrentWearPos;  // the weapon's, until another is selected
  // Set once the camera's texture has arrived, null again after OnClose.
  Handle<RenderTexture> render;
  // Compared with the current choice to decide whether effect_ may go on playing.
  Shared<RoleBagItemVo> tried_;  // last
  Handle<SceneObject> effect_;   // around it
};
