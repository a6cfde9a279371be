#pragma once
#include "features/rooms/hall/BaseRoomInfoPanel.h"

class InputField;

// The room of a duel, or of a ranked instance, in the game hall: the player and whom he has met.
class PVPRoomPanel final : public BaseRoomInfoPanel {
 public:
  bool isShowTittleBar() const override { return true; }
  std::string TittleContext() const override;
  void Show() override;
  void BindUIListener() override;

  Handle<SceneObject> player1, player2, btnStartBattle, vs;  // seats
  Handle<RoomerInfo> player1Info, player2Info;
  Handle<InputField> levelLabel, diffLabel, rankLabel;  // of a ranked instance
  void Fields(FieldList& f) override;

 protected:
  void InitRoom() override;
  void AddRoomer(const Message<UIMsg>& message) override;
  void RemoveRoomer(const Message<UIMsg>& message) override;

 private:
  bool IsRanked() const;
  void OnClickStart();
};
