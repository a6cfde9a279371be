/*
 * Shows a comrade's name, level, health and time until revival during the fight. BindRoleItem ties
 * the item to a player, and from then on health follows the player's own change events. Revival
 * follows the numbers handed in from outside, with Update moving the dial in between.
 */
#include "features/challenges/gods/ChallengeGodPlayerControl.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/common/Typed.h"
#include "cs/cs_cog.pb.h"
#include "engine/scene/Time.h"
#include "player/ActorCtrl.h"
#include "player/ActorPropChangedCtrl.h"
#include "ui/SmallWords.h"
#include "ui/bars/MainPlayerVisualEffect.h"
#include "ui/bars/PlayerProfile.h"

void ChallengeGodPlayerControl::BindRoleItem(Handle<EntityPlayerMain> player, const Proto::CS::COGRoomMember& member) {
  constexpr int32 kMage = 1002;
  // Set before the listener is added, because ShowHealth reads the player through it.
  player_ = player;
  player->m_ActorCtrl->propChangedCtrl->AddHpChangedListener(On<&ChallengeGodPlayerControl::ShowHealth>(this));
  player->m_MainPlayerVisualEffect->SetProfileStyle(PlayerProfileStyleType::FriendPlayerInFighting);
  AppGlobal::m_MainPlayer->m_MainPlayerVisualEffect->SetProfileStyle(PlayerProfileStyleType::MainPlayerInFighting);
  Show(GoPlayerLeft, true);
  Show(MageHeaderLeft, member.job_id() == kMage);
  Show(HeaderLeft, member.job_id() != kMage);
  Name->SetText(CommonUtil::Typed(member.role_name()));
  Level->SetText("Lv" + std::to_string(member.level()));
}

void ChallengeGodPlayerControl::ShowHealth() {
  auto& role = *player_->roleInfo;
  // A maximum of 0 counts as 1, which avoids a division by zero. With 300 of 1200 both bars stand
  // at 0.25.
  HPFg->fillAmount = HPBg->fillAmount = static_cast<float>(role.Hp()) / static_cast<float>(std::max(role.HpMax(), 1));
}

void ChallengeGodPlayerControl::NotifyRoomUpdate() { Show(GoPlayerLeft, false); }

void ChallengeGodPlayerControl::UpdateRoleReviveInfo(int32 seconds) {
  reviveTimeLeft = static_cast<float>(seconds);
  // The share of the longest wait: 10 s left of a maximum of 20 would fill half the dial. At 0 the
  // dial is empty and the label hidden.
  ReviveCD->fillAmount = reviveTimeLeft / AppGlobal::MaxReviveSec;
  Show(ReviveTime, seconds > 0);
  ReviveTime->SetText(std::to_string(seconds) + "s");
}

void ChallengeGodPlayerControl::Update() {
  // Lowers the dial smoothly between two reports and stops at 0. The label and reviveTimeLeft stay
  // as reported, so the next report corrects any drift.
  if (reviveTimeLeft > 0)
    ReviveCD->fillAmount = std::max(ReviveCD->fillAmount - Time::deltaTime / AppGlobal::MaxReviveSec, 0.0f);
}

void ChallengeGodPlayerControl::Fields(FieldList& f) {
  f("GoPlayerLeft", GoPlayerLeft)("HPFg", HPFg)("HPBg", HPBg)("HeaderLeft", HeaderLeft);
  f("MageHeaderLeft", MageHeaderLeft)("ReviveCD", ReviveCD)("ReviveTime", ReviveTime)("Name", Name)("Level", Level);
}
