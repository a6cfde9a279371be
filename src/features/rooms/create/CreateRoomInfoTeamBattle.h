#pragma once
#include "features/rooms/create/CreateRoomInfo.h"

// Team battles: the difficulty of the chosen nest, and how strong a member has to be.
class CreateRoomInfoTeamBattle final : public CreateRoomInfo {
 public:
  bool isModify = false;  // the player's own room is changed

  void Refresh() override;
  void CloseBtn(Handle<SceneObject> obj) override;
  void StartBtnClick(Handle<SceneObject> obj) override;
  void OnClickCreateRoom(Handle<SceneObject> obj) override;
  void StartGame() override;
  void OndiffCenter(Handle<SceneObject> obj) override;

 private:
  void FillDifficulties();
  void FillInstances();
  void ChangeRoomSetting();
  void LoadSetting();

  Items diffItems, instanceItems;
  Handle<CreateRoomRuleItem> fightLimitItem;
};
