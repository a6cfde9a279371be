#pragma once
#include "features/rooms/create/CreateRoomInfo.h"

// The trial: its difficulty, and what that gives. A run that has begun goes on as it is. The trial's own screen makes
// the room.
class CreateRoomInfoBossRush final : public CreateRoomInfo {
 public:
  void Refresh() override;
  void OnClickCreateRoom(Handle<SceneObject> obj) override;
  bool CheckCreateLegitimacy() override;
  void StartGame() override;
  void OndiffCenter(Handle<SceneObject> obj) override;

 private:
  void FillDifficulties();
  void FillLayers();
  void EnterBossRush();

  Items diffItems, layerItems;
};
