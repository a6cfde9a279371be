#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

// What a member of the team has done in the battle.
class ChallengeGodResult4Role final : public Component {
 public:
  Handle<Label> PlayerName, HitDamage;
  Handle<Sprite> MVP, SelfBg, CommonBg;
  void Init(const Proto::CS::COGResult& result, bool isMvp, bool isSelf);
  void Fields(FieldList& f) override {
    f("PlayerName", PlayerName)("HitDamage", HitDamage)("MVP", MVP)("SelfBg", SelfBg)("CommonBg", CommonBg);
  }
};
