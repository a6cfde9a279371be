#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"

class EnitiyMonsterBase;
class Label;
class SceneObject;
class Sprite;

// How much of a fight's damage one fighter has done.
class HurtDetailItem final : public Component {
 public:
  Handle<Sprite> icon, iSlider;
  Handle<Label> name_, level, hurtPre;
  Handle<SceneObject> hand;  // at the end of the filled bar
  Handle<SceneObject> requestFriendBtn;
  int32 roleID = 0;

  void Init(bool oneself, int32 HurtAll, Handle<EnitiyMonsterBase> monster);
  void Fields(FieldList& f) override;

 private:
  void ShowRole(const Proto::Com::RoleInfo& role);  // absent for monsters without one
};
