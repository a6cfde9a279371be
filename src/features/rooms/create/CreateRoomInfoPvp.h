/*
 * Declares the duel's setup, where one flag decides whether the button makes a room or changes the
 * one that stands.
 */
#pragma once
#include "features/rooms/create/CreateRoomInfo.h"

enum class PvpAttrType : int32;
struct CustomRoomProperty;

// Duels: whose attributes count, and who may join.
class CreateRoomInfoPvp final : public CreateRoomInfo {
 public:
  void SetModify(bool isModified);  // the player's own room is changed

  void Refresh() override;
  void CloseBtn(Handle<SceneObject> obj) override;
  void OnClickCreateRoom(Handle<SceneObject> obj) override;
  bool CheckCreateLegitimacy() override;
  void StartGame() override;
  void OndiffCenter(Handle<SceneObject> obj) override;

 private:
  CustomRoomProperty Wanted() const;
  void ChangeRoomSetting();
  void LoadSetting();

  Items diffItems;
  Handle<CreateRoomRuleItem> lvLimitItem, fightLimitItem;
  // False while the centred mode is outside the enum; selectPvpMode then still holds the last
  // valid one.
  bool canEnterMode = true;
  PvpAttrType selectPvpMode{};
  bool isModify = false;
};
