/*
 * Plays an effect on a fighter, in PVP battles only. It is attached to the bone "Bip001 Spine" or,
 * where that is not found, to the fighter's transform.
 */
#include "battle/DuelMarks.h"

#include "app/GameAppStateManager.h"
#include "battle/entity/EntityBase.h"
#include "core/common/SceneSearch.h"
#include "fx/EffectManager.h"

void DuelMarks::Show(const EntityBase& fighter, const char* effect) {
  if (!GameAppStateManager::IsIn(GameAppState::BattlePVP)) return;
  auto bone = CommonUtil::FindTransform(fighter.m_EntityGo, "Bip001 Spine", true);
  EffectManager::Instance()->PlayEffectTransform(bone ? bone : fighter.GetTransform(), effect, Vector3::zero, 4, true);
}
