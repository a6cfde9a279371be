#pragma once
#include "features/rooms/create/CreateRoomInfo.h"

// Ranked instances: a level that the role has passed, its difficulty, and a rank up to one above the highest passed.
class CreateRoomInfoInstanceRank final : public CreateRoomInfo {
 public:
  static inline int32 targetDifficult = 0, targetInstance = 0;  // to begin with; only for the next time

  void Refresh() override;
  void CloseBtn(Handle<SceneObject> obj) override;
  void OnClickCreateRoom(Handle<SceneObject> obj) override;
  void StartGame() override;
  void OndiffCenter(Handle<SceneObject> obj) override;    // a level
  void OnLayerCenter(Handle<SceneObject> obj) override;   // a difficulty
  void OnLayer2Center(Handle<SceneObject> obj) override;  // a rank

 private:
  void PlacePickers();
  void FillDifficulties();
  void FillInstances();
  void FillRanks();

  int32 level = 1, diff = 1, rank = 1;  // level: an instance; -1 while none is chosen
  std::vector<int32> levelIdList;
  Items instanceItems, diffItems, RankItems;
};
