#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

class EntityPlayerMain;

// A comrade at the edge of the god challenge: health, and when he gets up again.
class ChallengeGodPlayerControl final : public Component {
 public:
  Handle<SceneObject> GoPlayerLeft;
  Handle<Sprite> HPFg;
  Handle<Sprite> HPBg;
  Handle<SceneObject> HeaderLeft, MageHeaderLeft;  // by job
  Handle<Sprite> ReviveCD;
  Handle<Label> ReviveTime, Name, Level;

  void BindRoleItem(Handle<EntityPlayerMain> player, const Proto::CS::COGRoomMember& member);
  void NotifyRoomUpdate();                   // he has left
  void UpdateRoleReviveInfo(int32 seconds);  // until he gets up
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void ShowHealth();
  Handle<EntityPlayerMain> player_;
  float reviveTimeLeft = 0;  // s
};
