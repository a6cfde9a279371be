/*
 * Checks presses of the three rage skills and passes them on as state events. Start fills the
 * timers from the tables, and Update runs them down while the hero's animation isn't paused. A
 * press doesn't start a cool-down: StartSkill does so, once the skill's state is the current one.
 */
#include "player/BSSkillUseCtrl.h"

#include "battle/StateEventType.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitBaseInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "data/DataManager.h"
#include "data/data_job_change.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/scene/Time.h"
#include "features/session/NetPlayerManager.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/states/RageStates.h"
#include "ui/bars/HudTextManager.h"

using enum StateEventType;

Handle<EntityPlayerMain> BSSkillUseCtrl::Player() const { return _entity.As<EntityPlayerMain>(); }

void BSSkillUseCtrl::Start() {
  constexpr int32 kRageSkill = 6;  // skill_type
  auto data = DataManager::Instance();
  // The skills belong to the job that the hero changes into, not to his own.
  const int32 job =
      data->GetJobChangeByIDJOB(Player()->roleInfo->property_id, Player()->roleInfo->JobSign)->other_job_id();
  for (int32 i = 0; i < 3; i++) {
    auto row = data->GetSkillUpgradeBySkillIndex(job, kRageSkill, i + 1);
    // A slot without a row keeps the timer's defaults.
    if (!row) continue;
    auto& skill = skills_[static_cast<size_t>(i)];
    // The table has milliseconds: 8000 becomes 8 s.
    skill.full = static_cast<float>(row->cd()) / 1000;
    skill.mp = static_cast<float>(row->mp_use());
  }
}

void BSSkillUseCtrl::Update() {
  auto hero = Player();
  if (!hero || hero->m_ActorCtrl->m_AnimCtrl->IsPause()) return;
  for (auto& skill : skills_) skill.Run(Time::deltaTime);
}

int32 BSSkillUseCtrl::Playing() const {
  if (Player()->CurrentMotionState != MotionState::BS_SKILL) return -1;
  // The cast is by reference, so a state of another type under this name would throw.
  auto state = Player()->fsmMotion->GetState(MotionState::BS_SKILL);
  return static_cast<int32>(dynamic_cast<PlayerStateBSSkill&>(*state).SkillState());
}

bool BSSkillUseCtrl::CanPay(size_t skill) const {
  return skills_[skill].mp <= static_cast<float>(Player()->GetUnitInfo()->mp);
}

// Checks the cool-down, then whether the skill is already playing, then the cost. Only the middle
// case is silent, and only a lack of mp is shown to the player. Nothing is deducted here.
void BSSkillUseCtrl::PlaySkill(int32 skill) {
  const auto index = static_cast<size_t>(skill);
  constexpr auto kChannel = LoggerChannel::FIGHTING_CHANNEL;
  if (!skills_[index].IsReady()) return Logger::Warn(kChannel, "PlayBSSkill:SKILL0", skill + 1, " in CD");
  if (Playing() == skill) return;
  if (!CanPay(index)) {
    Logger::Warn(kChannel, "mp is not enough");
    return HudTextManager::Instance()->AddHud(_entity->m_EntityGo, "MP is not enough");
  }
  if (NetPlayerManager::IsSync) BattleLogicManager::Instance()->PlayerLockTarget(_entity, 0);
  // The slot is added to the first event's number, so the three slot events must follow one
  // another: skill 2 sends the first plus 2.
  _entity->SendEvent(
      static_cast<StateEventType>(static_cast<int32>(STATE_EVENT_NORMAL_BS_SKILL_SLOT1_BUTTON_PRESS) + skill));
}

void BSSkillUseCtrl::PlayLightAttack() {
  if (NetPlayerManager::IsSync) BattleLogicManager::Instance()->PlayerLockTarget(_entity, 0);
  _entity->SendEvent(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
}

// Does nothing outside the rage skill state, where Playing gives -1.
void BSSkillUseCtrl::StartSkill() {
  if (const int32 skill = Playing(); skill >= 0) skills_[static_cast<size_t>(skill)].Begin();
}
