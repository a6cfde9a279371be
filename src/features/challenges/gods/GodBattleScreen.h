#pragma once
#include <google/protobuf/repeated_ptr_field.h>

#include "Forward.h"
#include "core/MsgConst.h"
#include "engine/scene/Routine.h"
#include "lang/Map.h"
#include "ui/Screen.h"

class ChallengeGodFightingScreenControl;
class ChallengeGodPlayerControl;

// What lies over the fight controls in both battles against gods: the comrades.
class GodBattleScreen : public Screen<ChallengeGodFightingScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;

 protected:
  using Members = google::protobuf::RepeatedPtrField<Proto::CS::COGRoomMember>;
  void BeginFight(const Members& members);
  void EndFight();  // everybody stands still, and all of it closes
  // The hero shows his joy first.
  static void CelebrateThen(Action<> then);
  static Routine LeadFor(float seconds);  // the player has to wait

  Map<uint64, Handle<ChallengeGodPlayerControl>> roleCtrlMap;

 private:
  virtual float JoystickDelay() const = 0;  // s, once the hero has got up again
  Routine BindPlayerItem(Proto::CS::COGRoomMember member);
  void OnMsgReborn(const Message<MsgConst>& message);
};
