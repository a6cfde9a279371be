#pragma once
#include "battle/flow/Pauses.h"
#include "ui/Screen.h"

class GuildHangUpScreenControl;
enum class UIMsg : int32;
struct ResGuildHURewardList;

// Whose altar it is.
enum class GuildHangUpType : int32 { Altar, Self, Enemy };

// What members earn while they are away: the own guild's is claimed, the enemies' is plundered. The fight stands still
// meanwhile.
class GuildHangUpScreen final : public Screen<GuildHangUpScreenControl> {
 public:
  static inline GuildHangUpType openType = GuildHangUpType::Altar;  // set before it opens

  void OnLoadSuccess() override;
  void OnClose() override;
  void Update() override;

 private:
  Held<PauseBattle> battle_{true};
  void HandleGuildHURewardListRes(const Message<UIMsg>& message);
  Routine CountTime(Shared<ResGuildHURewardList> reply, bool isOwn);
  Handle<RoutineRun> time_;
};
