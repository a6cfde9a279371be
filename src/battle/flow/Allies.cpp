// Monsters and companions on the player's side.
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "com/com_role.pb.h"
#include "core/TagManager.h"
#include "cs/cs_login.pb.h"
#include "engine/physics/Physics.h"
#include "player/ServerPoint.h"

// Moves, hides and removes the player's allies and calls them back once the fighting stops.
// Without a fight left, CheckFriendState hands over to FinishBattle, where the AI-driven allies
// get their own leader to walk after. The list friendlyEntities is shared by all methods here and
// mixes kinds, so most passes cast first and skip whoever doesn't match.
void BattleLogicManager::CheckFriendState(Handle<EntityPlayerMain> _player) {
  if (!CheckFightEntiy()) FinishBattle(_player);
}

void BattleLogicManager::FinishBattle(Handle<EntityPlayerMain>) {
  for (auto& entity : friendlyEntities)
    if (auto ally = entity.As<EntityAIBase>()) FollowLeader(*ally);
}

void FollowLeader(EntityAIBase& ally) {
  ally.SetCurrentAttractionPlayer(Heroes::LeaderOf(ally));
  ally.SendEvent(StateEventType::FSM_EVENT_FLOOW);
}

// An ally is left alone only if it is within the leash and no wall cuts the straight line to its
// leader. Squares are compared: an offset of (3, 0, 4) gives 25, which still passes.
void BattleLogicManager::PosFriendEntry(Handle<EntityPlayerMain>) {
  constexpr float kLeash = 5;
  for (auto& entity : friendlyEntities) {
    auto ally = entity.As<EntityAIBase>();
    if (!ally) continue;  // other players' heroes walk by themselves
    const auto leader = Heroes::LeaderOf(*ally);
    const Vector3 way = ally->GetPos() - leader->GetPos();
    if (way.SqrLength() <= kLeash * kLeash &&
        !Physics::Linecast(leader->GetPos(), ally->GetPos(), TagManager::WallsMask))
      continue;
    const Vector3 place = leader->GetEmptyPosition(1);
    if (place != Vector3::zero) ally->SetPosition(ServerPoint(place));  // zero: there is no room
  }
}

void BattleLogicManager::TransferHero(Handle<SceneObject> postrf) {
  EachBackwards<EntityMonsterNormal>(friendlyEntities, [&](auto ally) {
    ally->m_EntityGo->SetPosition(postrf->Position());
    ally->m_EntityGo->SetForward(postrf->Forward());
  });
}

void BattleLogicManager::PlayTimeline(Handle<SceneObject> _filt) {
  for (auto& ally : friendlyEntities)
    if (ally->m_EntityGo && ally->m_EntityGo != _filt) ally->m_EntityGo->SetActive(false);
}

// Init comes after the model is active again, and for monsters only; other allies merely become
// visible.
void BattleLogicManager::EndTimeline() {
  for (auto& ally : friendlyEntities) {
    if (ally->m_EntityGo) ally->m_EntityGo->SetActive(true);
    if (auto monster = ally.As<EntityMonsterNormal>()) monster->Init();
  }
}

void BattleLogicManager::WaitInFight(Handle<EntityPlayerMain> _filt) {
  for (auto& ally : friendlyEntities)
    if (ally && ally != _filt && ally->m_EntityGo) ally->m_EntityGo->layer = TagManager::NetHeroLayer;
}

void BattleLogicManager::ShowDeadOrAlive() {
  // logicDie goes first, while the model still exists.
  EachBackwards<EntityMonsterNormal>(friendlyEntities, [](auto ally) {
    ally->logicDie();
    Destroy(ally->m_EntityGo);
  });
}

// Null if nobody matches; allies without otherRoleInfoRes are passed over.
Handle<EntityMonsterNormal> BattleLogicManager::GetTTOBImageEntity(uint64 _roleInfoId) const {
  for (auto& entity : friendlyEntities)
    if (auto ally = entity.As<EntityMonsterNormal>();
        ally && ally->otherRoleInfoRes && ally->otherRoleInfoRes->roleinfo().id() == _roleInfoId)
      return ally;
  return nullptr;
}
