#include "features/challenges/gods/ChallengeGodSurplus.h"

#include "core/common/Typed.h"
#include "cs/cs_cog.pb.h"
#include "features/challenges/gods/ChallengeGodResult4Role.h"
#include "features/challenges/gods/ChallengeGodScreenControl.h"
#include "features/challenges/gods/GodRules.h"
#include "ui/SmallWords.h"

void ChallengeGodSurplus::UpdateItemInfo() {
  int32 left = 0, total = 0;
  if (GodRules::CountEntries(left, total))
    Get<ChallengeGodScreenControl>()->lbSurplusTime->SetText(std::to_string(left) + "/" + std::to_string(total));
}

void ChallengeGodResult4Role::Init(const Proto::CS::COGResult& result, bool isMvp, bool isSelf) {
  PlayerName->SetText(CommonUtil::Typed(result.role_name()));
  HitDamage->SetText(std::to_string(result.attack_damage()));
  Show(MVP, isMvp);
  Show(SelfBg, isSelf);
  Show(CommonBg, !isSelf);
}
