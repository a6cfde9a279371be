#include "battle/flow/BattleLogicManager.h"

#include "battle/entity/EntityBase.h"
#include "battle/skill/ElementResist.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/common/SceneSearch.h"

namespace {

void Remove(std::vector<Handle<EntityBase>>& list, Handle<EntityBase> entity) {
  if (auto found = std::find(list.begin(), list.end(), entity); found != list.end()) list.erase(found);
}

}  // namespace

void BattleLogicManager::RemoveEntity(Handle<EntityBase> entity) {
  for (Candidates* lists : {&currentHurtList_, &currentSphereHurtList_, &currentLineHurtList_}) {
    lists->erase(entity);
    for (auto& candidates : *lists) Remove(candidates.value, entity);
  }
  CheckLock(entity);
  for (auto* list : {&friendlyEntities, &enimyEntities, &netualEntities, &battleEntities}) Remove(*list, entity);
}

void BattleLogicManager::CheckLock(Handle<EntityBase> leaving) {
  if (haveTarget_) NOT_BUILT;
  Remove(lockTargetList_, leaving);
}

std::vector<Handle<EntityBase>> BattleLogicManager::GetEnermy(Handle<EntityBase> attacker) const {
  std::vector<Handle<EntityBase>> others;
  for (auto& entity : battleEntities)
    if (entity && entity != attacker && !entity->GetUnitInfo()->IsDie) others.push_back(entity);
  return others;
}

void BattleLogicManager::Clear() {
  for (Candidates* lists : {&currentHurtList_, &currentSphereHurtList_, &currentLineHurtList_}) lists->clear();
  for (auto* entities : {&battleEntities, &lockTargetList_, &friendlyEntities, &enimyEntities, &netualEntities})
    entities->clear();
}

const std::vector<Handle<EntityBase>>& BattleLogicManager::OfCamp(int32 camp) const {
  static const std::vector<Handle<EntityBase>> none;
  const std::vector<Handle<EntityBase>>* camps[] = {&battleEntities, &friendlyEntities, &enimyEntities,
                                                    &netualEntities};
  return camp >= 0 && camp < static_cast<int32>(std::size(camps)) ? *camps[camp] : none;
}

int32 BattleLogicManager::GetNumber_EntityByCamp(Data::Camp camp, bool includePlayer) const {
  if (camp == Data::Camp{}) return 0;
  return static_cast<int32>(OfCamp(camp).size()) + (includePlayer && &OfCamp(camp) == &friendlyEntities);
}

void BattleLogicManager::CleanEPR(int32 camp, int32 type) {
  for (auto& entity : OfCamp(camp)) {
    auto unit = entity->GetUnitInfo();
    if (camp == 0 || unit->unitType == UnitType::Monster) unit->erEntity()->CleanEPR(type);
  }
}

void BattleLogicManager::ClearHurtList(Handle<EntityBase> attacker) {
  for (Candidates* lists : {&currentHurtList_, &currentSphereHurtList_, &currentLineHurtList_})
    if (auto* candidates = lists->Find(attacker)) candidates->clear();
}

Handle<SceneObject> BattleLogicManager::GetTarget(Handle<SceneObject> root, const std::string& path) {
  const size_t slash = path.find('/');
  if (slash == std::string::npos) return root;
  std::string_view below = std::string_view(path).substr(slash + 1);
  const std::string self = root->name + "/";  // a path may begin with the root itself
  if (below.starts_with(self)) below.remove_prefix(self.size());
  if (auto node = root->Find(below)) return node;
  auto node = CommonUtil::FindTransform(root, below, false);
  return node ? node : root;
}
