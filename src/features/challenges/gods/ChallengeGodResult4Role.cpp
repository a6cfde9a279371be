/*
 * Fills one team member's row with name and damage, and shows exactly one of two backgrounds,
 * depending on isSelf.
 */
#include "features/challenges/gods/ChallengeGodResult4Role.h"

#include "core/common/Typed.h"
#include "cs/cs_cog.pb.h"
#include "ui/SmallWords.h"

void ChallengeGodResult4Role::Init(const Proto::CS::COGResult& result, bool isMvp, bool isSelf) {
  PlayerName->SetText(CommonUtil::Typed(result.role_name()));
  HitDamage->SetText(std::to_string(result.attack_damage()));
  Show(MVP, isMvp);
  Show(SelfBg, isSelf);
  Show(CommonBg, !isSelf);
}
