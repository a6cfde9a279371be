#pragma once
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class CreateRoomInfo;
class CreateRoomInfoControl;
enum class MultiplayerType : int32;

// Sets up a new room of the selected mode, or changes the one that the player hosts.
class CreateRoomInfoScreen final : public Screen<CreateRoomInfoControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;

  void SetSetting(bool isSetting);  // the room is changed, not made; right after opening, too

  Handle<CreateRoomInfo> createRoomInfo;  // what the mode has of its own
  static inline MultiplayerType mode{};   // shown last

 private:
  void Show();
  void ShowDifficultyMode();
  bool isSetting_ = false;
  std::optional<CoverTitle> title_;
};
