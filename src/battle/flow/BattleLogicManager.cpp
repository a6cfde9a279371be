/*
 * Keeps the rosters of the present fight and acts on whole groups of them. AddEntity files an
 * entity in the common list and in the list of its camp, and where it fits also among lock
 * targets, heroes and helpers; the questions and the mass orders below then walk those lists.
 * RemoveEntity first drops the entity from the open attacks and the lock, then lets Forget take it
 * off the lists, while Clear empties them between worlds. Pausing goes through static flags that
 * outlive a battle, so whoever sets them has to lift them again. Loaded templates and ghost
 * materials are kept by path for the next request.
 */
#include "battle/flow/BattleLogicManager.h"

#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/FightRules.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceTimer.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "cs/cs_login.pb.h"
#include "data/data_monster_property.pb.h"
#include "engine/physics/Physics.h"
#include "engine/render/Material.h"
#include "features/session/NetworkMonsterServer.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectPrefabCtrl.h"
#include "lang/Statics.h"
#include "player/ActorCtrl.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

using Entities = BattleLogicManager::Entities;

// Takes out the first match and keeps the order of the rest. An entity that isn't in the list is
// no error, so callers may try several lists in turn.
void Remove(Entities& list, Handle<EntityBase> entity) {
  if (auto found = std::find(list.begin(), list.end(), entity); found != list.end()) list.erase(found);
}

// The order matters: the flag is up before the event goes out, so whatever the state machine does
// in answer already finds the monster dead. logicDie comes last.
void Die(EntityMonsterNormal& monster) {
  monster.monsterInfo->IsDie = true;  // a blow that still reaches it kills nobody
  monster.SendEvent(StateEventType::FSM_EVENT_DIE);
  monster.logicDie();
}

// Reached through Global rather than held by the manager, so materials are looked up by path
// without regard to the battle that loaded them.
struct GhostMaterials {
  Map<std::string, Handle<Material>> byPath;
};

// The three flags are static and stop effects and timers for everybody, not for one battle.
// Setting them therefore also registers their release with AtReset, or a pause that nobody ends
// would carry over.
void SetFightPause(bool isPause) {
  if (isPause) AtReset([] { SetFightPause(false); });
  EnduranceTimer::isPause = isPause;
  TimerBehaviour::isPause = isPause;
  EffectPrefabCtrl::isPause = isPause;
}

}  // namespace

bool IsFightingMonster(Handle<EntityBase> entity) {
  auto monster = entity.As<EntityMonsterNormal>();
  return monster && monster->IsFight();
}

// ---- Who is there

Entities& BattleLogicManager::ListOf(Data::Camp camp) {
  // Whatever is neither friendly nor enemy lands in the neutral list, so an entity without a camp
  // is still filed somewhere.
  if (camp == Data::Camp::CampFRIENDLY) return friendlyEntities;
  return camp == Data::Camp::CampENERMY ? enimyEntities : netualEntities;
}

const Entities* BattleLogicManager::ListOf(int32 camp) const {
  // The order of this array gives the camp numbers their meaning: 0 everybody, 1 friendly, 2
  // enemies, 3 neutral. Camp 4 or -1 gives null, which callers have to test.
  const Entities* lists[] = {&battleEntities, &friendlyEntities, &enimyEntities, &netualEntities};
  return camp >= 0 && camp < 4 ? lists[camp] : nullptr;
}

void BattleLogicManager::AddEntity(Handle<EntityBase> entity) {
  GetNowInstEntity(entity);
  battleEntities.push_back(entity);
  if (auto hero = entity.As<EntityPlayerMain>()) heroes.push_back(hero);
  // Lock targets are judged from the main player's camp, the lists below by the entity's own. If
  // the player is on the enemy side, a friendly monster goes into friendlyEntities and can still
  // be locked. Without a main player the friendly side counts as ours.
  const auto ours = AppGlobal::m_MainPlayer ? CampOf(*AppGlobal::m_MainPlayer) : Data::Camp::CampFRIENDLY;
  if (CampOf(*entity) != ours && IsLockable(entity)) lockTargetList_.push_back(entity);
  ListOf(CampOf(*entity)).push_back(entity);
  if (auto helper = entity.As<EnitiyMonsterBase>(); helper && CampOf(*entity) == Data::Camp::CampFRIENDLY)
    helpers.push_back(helper);
  if (auto monster = entity.As<EntityMonsterNormal>()) StopMonsterAI(monster);
}

void BattleLogicManager::RemoveEntity(Handle<EntityBase> entity) {
  // It may take part in open attacks in two roles: as attacker it owns an entry, as a possible
  // victim it stands in the entries of others. Both have to go, or an attack could still reach it.
  for (Candidates* lists : {&currentHurtList_, &currentSphereHurtList_, &currentLineHurtList_}) {
    lists->erase(entity);
    for (auto& candidates : *lists) Remove(candidates.value, entity);
  }
  // Has to come before Forget, which takes the entity off lockTargetList_ and would make this test
  // fail.
  if (Has(lockTargetList_, entity)) CheckLock(entity);
  Forget(entity);
}

void BattleLogicManager::Forget(Handle<EntityBase> entity) {
  // Its camp may be another than when it came.
  for (Entities* list : {&friendlyEntities, &enimyEntities, &netualEntities, &battleEntities, &lockTargetList_})
    Remove(*list, entity);
  // Helpers are left out on purpose of this cleaning; they stay until Clear.
  std::erase(heroes, entity);
}

void BattleLogicManager::Clear() {
  for (Candidates* lists : {&currentLineHurtList_, &currentSphereHurtList_, &currentHurtList_}) lists->clear();
  for (Entities* list : {&battleEntities, &lockTargetList_, &friendlyEntities, &enimyEntities, &netualEntities})
    list->clear();
  heroes.clear();
  helpers.clear();
  SetFightPause(false);  // a result has stopped it: effects and timers go on in the next world
  // A move that goes through bodies may have been left in the middle.
  for (int32 layer : {TagManager::MonsterLayer, TagManager::NetHeroLayer})
    Physics::IgnoreLayerCollision(TagManager::heroLayer, layer, false);
}

Handle<EntityBase> BattleLogicManager::GetEntityByUID(uint64 uid) const {
  for (auto& entity : battleEntities)
    if (entity->GetUnitInfo()->FightObjId == uid) return entity;
  return nullptr;
}

bool BattleLogicManager::CheckEntityByID(int32 entityID) const {
  return std::any_of(battleEntities.begin(), battleEntities.end(),
                     [&](auto& entity) { return entity->GetUnitInfo()->property_id == entityID; });
}

int32 BattleLogicManager::GetBattleEntity(int32 property_id) const {
  int32 count = 0;
  // The comparison adds 1 or 0, so the result is the number of matches. Preloaded monsters count
  // too, unlike in KillMonster.
  EachBackwards<EntityMonsterNormal>(battleEntities,
                                     [&](auto monster) { count += monster->monsterInfo->property_id == property_id; });
  return count;
}

bool BattleLogicManager::HaveMonsterInFight() const {
  for (auto* list : {&netualEntities, &enimyEntities})
    for (auto& entity : *list)
      if (auto monster = entity.As<EntityMonsterNormal>()) return monster->IsFight();
  return false;
}

bool BattleLogicManager::CheckFightEntiy() const {
  return std::any_of(battleEntities.begin(), battleEntities.end(), [](auto& entity) {
    // Another side's hero counts by being there, whereas a monster has to be fighting.
    return CampOf(*entity) != Data::Camp::CampFRIENDLY &&
           (IsFightingMonster(entity) || entity.template As<EntityPlayerMain>());
  });
}

bool BattleLogicManager::EnimyRoleMonsterExist() const {
  return std::any_of(enimyEntities.begin(), enimyEntities.end(), [](auto& entity) {
    auto monster = entity.template As<EntityMonsterNormal>();
    return monster && monster->isRoleMonster;
  });
}

std::vector<std::pair<int32, uint64>> BattleLogicManager::FetchInvateLst() const {
  std::vector<std::pair<int32, uint64>> images;
  for (auto& entity : enimyEntities)
    if (auto monster = entity.As<EntityMonsterNormal>(); monster && monster->isRoleMonster)
      images.emplace_back(HpPercent(*monster->monsterInfo), monster->otherRoleInfoRes->roleinfo().id());
  return images;
}

bool BattleLogicManager::AbyssGraveComplete() const {
  // Also true when there are no enemies left, or none were ever added.
  return std::none_of(enimyEntities.begin(), enimyEntities.end(), [](auto& entity) {
    auto monster = entity.template As<EntityMonsterNormal>();
    return monster && monster->monsterCreateType == MonsterCreateType::AbyssGrave;
  });
}

// ---- All at once

void BattleLogicManager::AllDie() {
  EachBackwards<EntityMonsterNormal>(battleEntities, [](auto monster) { Die(*monster); });
}

void BattleLogicManager::KillMonster(int32 monserid) {
  // New entities are appended, so the first match from the end is the latest one. With matches at
  // places 2 and 5, the one at 5 dies and the search ends.
  for (size_t i = battleEntities.size(); i-- > 0;)
    if (auto monster = battleEntities[i].As<EntityMonsterNormal>();
        monster && !monster->isPreload && monster->monsterInfo->property_id == monserid)
      return Die(*monster);  // who is still to come would stand there dead
}

void BattleLogicManager::MonsterClear() {
  EachBackwards<EntityMonsterNormal>(battleEntities, [](auto monster) {
    monster->monsterInfo->IsDie = true;
    monster->logicDie();
  });
}

void BattleLogicManager::PVPmonsterReset() {
  EachBackwards<EntityMonsterNormal>(battleEntities, [](auto monster) {
    // Where the monster has a network server, zero health is reported through it before the local
    // death.
    if (monster->m_NetworkMonsterServer) monster->m_NetworkMonsterServer->RoleHpValueChanged(0, 0);
    Die(*monster);
  });
}

void BattleLogicManager::MonsterHPMax() {
  EachBackwards<EntityMonsterNormal>(battleEntities,
                                     [](auto monster) { monster->monsterInfo->SetHp(monster->monsterInfo->HpMax()); });
}

void BattleLogicManager::StopMonsterAI(bool _stop) {
  EachBackwards<EntityMonsterNormal>(battleEntities, [&](auto monster) {
    // Waking does more than switch the AI on: the monster is also put into standby, so it starts
    // from a known state instead of the one it was stopped in.
    monster->m_ActorCtrl->SetAIEnable(!_stop);
    if (!_stop) monster->ChangeState("standby");
  });
}

void BattleLogicManager::StopMonsterAI(Handle<EntityMonsterNormal> _monster) {
  // AddEntity calls this for newcomers, so that monsters arriving while the AI is switched off
  // don't start acting. With the switch unset, nothing is changed.
  if (!FightUICommonPanel::EnableAIStop) return;
  _monster->m_ActorCtrl->SetAIEnable(false);
}

void BattleLogicManager::SetAllEnemyAnimScaleTime(float scaleTime) {
  for (auto& entity : enimyEntities)
    if (entity->m_EntityGo) entity->SetWitchTimeSpeed(scaleTime);  // the others' models still load
}

void BattleLogicManager::OnCampMonsterDie(Data::Camp camp) {
  // The size is read anew in each pass and entries are reached by index, since a range loop would
  // hold iterators that a change of the list makes invalid.
  for (size_t i = 0; i < battleEntities.size(); i++) {  // affixes may kill somebody else
    auto affixes = battleEntities[i]->GetUnitInfo()->EntryControl();
    if (CampOf(*battleEntities[i]) == camp)
      affixes->OnFriendDie();
    else
      affixes->OnUnFriendDie();
  }
}

bool BattleLogicManager::CleanEPR(int32 camp, int32 type) {
  auto* list = ListOf(camp);
  if (!list) return false;
  // Heroes are included for camp 0 alone: camp 1 cleans friendly monsters and leaves the heroes in
  // the same list as they are.
  for (auto& entity : *list)
    if (entity.As<EntityMonsterNormal>() || (camp == 0 && entity.As<EntityPlayerMain>()))
      entity->GetUnitInfo()->erEntity()->CleanEPR(type);
  // Tells that the camp number was valid, not that anything was cleaned; an empty camp gives true
  // as well.
  return true;
}

void BattleLogicManager::AbnormalStateExTime(const EntryAdd& time, int32 camp) {
  if (auto* list = ListOf(camp))
    EachBackwards<EntityMonsterNormal>(*list,
                                       [&](auto monster) { monster->monsterInfo->erEntity()->AddDampingTime(time); });
}

// ---- Pause

void BattleLogicManager::PauseFighting() {
  SetFightPause(true);
  SetAnimationPause(true, true);
}

void BattleLogicManager::PauseMonster() {
  // Timers and effects stop for heroes too; what goes on is their animation.
  SetFightPause(true);
  SetAnimationPause(true, false);
}

void BattleLogicManager::ResumeFighting() {
  SetFightPause(false);
  SetAnimationPause(false, true);
}

// With heroesToo false, heroes fall through to the last branch and keep whatever pause state they
// had. The name serves the error text alone.
void BattleLogicManager::SetAnimationPause(bool isPause, bool heroesToo) {
  for (size_t i = battleEntities.size(); i-- > 0;) {
    Handle<AnimCtrl> animation;
    const char* name;
    if (auto monster = battleEntities[i].As<EntityMonsterNormal>()) {
      name = "emn";
      if (monster->m_ActorCtrl) animation = monster->m_ActorCtrl->m_AnimCtrl;
    } else if (auto hero = battleEntities[i].As<EntityPlayerMain>(); hero && heroesToo) {
      name = "epm";
      if (hero->m_ActorCtrl) animation = hero->m_ActorCtrl->m_AnimCtrl;
    } else {
      continue;
    }
    // Missing animations are passed over in silence when pausing, as a model may not be there yet,
    // but reported when resuming.
    if (animation)
      animation->SetIsPause(isPause);
    else if (!isPause)
      Console::Error(std::string("The pause can't end for ") + name + ": it has no animations");
  }
}

// ---- Templates

void BattleLogicManager::LoadResourceFromBattlePreload(const std::string& path, Action<Handle<SceneObject>> loaded) {
  // A kept template calls back before this method returns, a new one when its load ends, so
  // callers can't rely on either order. An empty handle doesn't count as kept and is requested
  // again.
  if (auto kept = preLoadObj_.Or(path)) return loaded(kept);
  ResourceManager::Instance()->LoadResourceFromPreload(
      path, [this, path, loaded](Shared<ResLoadParams>, Handle<Object> asset) {
        preLoadObj_[path] = asset.As<SceneObject>();
        loaded(preLoadObj_[path]);
      });
}

void BattleLogicManager::LoadGhostMaterial(const std::string& wanted, Action<> ready) {
  const std::string path = wanted.empty() ? "arts/character/$shadow/Materials/GhostMesh.mat" : wanted;
  auto use = [this, path, ready](Handle<Material> material) {
    // After a failed load GhostMaterial keeps its former value, nothing is stored under the path,
    // and ready isn't called.
    if (!material) return;
    GhostMaterial = Global<GhostMaterials>().byPath[path] = material;
    ready();
  };
  if (auto kept = Global<GhostMaterials>().byPath.Or(path)) return use(kept);
  ResourceManager::Instance()->LoadResource(
      path, [use](Shared<ResLoadParams>, Handle<Object> asset) { use(asset.As<Material>()); }, nullptr,
      AssetKind::Material);
}
