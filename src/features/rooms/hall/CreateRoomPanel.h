#pragma once
#include "features/rooms/hall/BaseRoomPanel.h"

class Grid;
class InputField;
class Toggle;

// The settings of a new room in the game hall.
class CreateRoomPanel final : public BaseRoomPanel {
 public:
  bool isShowTittleBar() const override { return true; }
  std::string TittleContext() const override;
  void Show() override;
  void BindUIListener() override;
  void SetRoomName(const std::string& name);
  void OnClickCreateRoom(Handle<SceneObject> go);

  Handle<InputField> iptRoomName;
  Handle<Label> lbBattleMode;
  Handle<Grid> btnGrid, iptGrid;
  Handle<Toggle> btnSetPassword, btnSetLevel, btnSetPower, btnSetHonorFight;
  Handle<InputField> iptPassword, iptLevel, iptPower, iptHonorFight;  // each seen while its toggle is on
  Handle<SceneObject> btnCreateRoom;
  void Fields(FieldList& f) override;

 private:
  bool IsInputContextEmpty(Handle<InputField> input) const;  // a hidden one never is
  bool IsInputContextLegal(Handle<InputField> input, int32 target) const;
};
