#pragma once
#include <vector>

#include "ui/Screen.h"

class ComposeEquipInfo;
class ComposeScreenControl;
struct RoleBagItemVo;

// Makes a piece of equipment out of materials.
class ComposeScreen final : public Screen<ComposeScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;

  void OnClickDetail(Handle<ComposeEquipInfo> entry);
  void OnClickCompose(Shared<RoleBagItemVo> made);  // a new piece has come into the bag
  void OnCloseComposeTip();
  void PlayNpcStrengAction();  // the smith forges
  void PlayStrengthSuccessEffect();

 private:
  enum class COMPOSE_TYPE { NONE, EQUIP, CLOTH = 4 };  // as pieces have it
  void showComposeLst(COMPOSE_TYPE type);
  void OnClickEquip();
  void OnClickCloth();
  void ShowTabs(COMPOSE_TYPE type);
  void OnClickMake();
  Routine PlayNpcAction();
  Routine PlayStrengthSuccessNPCEffect();
  Routine ShowSuccess();

  COMPOSE_TYPE curComposeType = COMPOSE_TYPE::NONE;
  std::vector<Handle<ComposeEquipInfo>> equipInfoLst;
  Handle<SceneObject> placeholder_;  // at its end
};
