/*
 * Launches the emissions of one attack by a timetable. Create puts the group on a scene object of
 * its own and registers it with XoqEmissionManager, whose Update calls Tick. Each Tick advances
 * the group's clock, lets Due pick at most one item, deletes that item from the group's data and
 * has Launch create the emission. When neither items nor listed emissions remain, the group
 * destroys its own object.
 */
#include "battle/action/emissions/XoqEmissionGroup.h"

#include "battle/action/emissions/EmissionManager.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/action/emissions/XoqEmissionManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/UnitBaseInfo.h"
#include "engine/scene/Random.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleServer.h"
#include "xml_data/data_XoqEmissionData.pb.h"
#include "xml_data/data_XoqEmissionGroupData.pb.h"

static std::vector<Handle<EntityBase>> EnemiesOf(Handle<EntityBase> launcher) {
  return BattleLogicManager::Instance()->GetEnemy(launcher, 100);
}

// The copy of another player's hero still turns to where he has aimed.
static Vector3 HeadingOf(Handle<EntityBase> launcher) {
  auto hero = launcher.As<EntityPlayerMain>();
  auto room = hero ? hero->m_NetworkRoleServer : nullptr;
  if (!room || room->IsOwner()) return launcher->GetForward();
  // Only a turn about the vertical axis is applied, so this heading is level.
  return Quaternion::Euler(0, room->Get<NetworkRoleClient>()->NetworkRotVariable, 0) * Vector3::forward;
}

Handle<XoqEmissionGroup> XoqEmissionGroup::Create(Handle<EntityBase> launcher, Handle<EntityBase> enemy,
                                                  Shared<Data::XoqEmissionGroupData> data, std::string param) {
  const Pose place = {launcher->GetPos(), HeadingOf(launcher)};
  auto group = SceneObject::Create(data->name())->Add<XoqEmissionGroup>();
  group->data_ = data;
  group->param_ = std::move(param);
  group->launcher_ = launcher;
  group->enemy_ = enemy;
  if (data->attackdifenemy()) group->nearEnemies_ = EnemiesOf(launcher);
  group->from_ = group->launch_ = place;
  XoqEmissionManager::Instance()->Regist(group);
  return group;
}

// Affects only what is launched afterwards, so it has to be called before the first Tick that
// launches.
void XoqEmissionGroup::StartFromEmission(Pose emission, Pose launch) {
  from_ = emission;
  launch_ = launch;
}

void XoqEmissionGroup::Tick(float deltaTime, float) {
  // The clock stands still during a pause, so nothing falls due meanwhile.
  if (AreMonstersPaused()) return;
  pastTime_ += deltaTime;
  auto& items = *data_->mutable_datalist();
  // Dropping the items stops further launches, but the group stays while emissionList still holds
  // live emissions.
  if (entryItem && !entryItem->IsEnable) items.Clear();
  const int32 due = Due();
  if (due >= 0) {
    // A copy, because deleting the item destroys the string that it holds.
    const std::string name = items[due].emissionname();
    items.DeleteSubrange(due, 1);
    if (!name.empty()) Launch(name);
  }
  // With five items and a random count of 2, two are launched and the other three are dropped
  // here.
  if (data_->randomcreat() && data_->randomcount() <= 0) items.Clear();
  std::erase_if(emissionList, [](auto& emission) { return !emission; });
  if (items.empty() && emissionList.empty()) Destroy(object);
}

// The latest that is due, or any of them.
int32 XoqEmissionGroup::Due() {
  // Of equal start times the later in the list wins. At 1 s, starts of 0.2, 0.5 and 0.5 give index
  // 2, then 1 and 0 on the following ticks.
  const auto& items = data_->datalist();
  std::vector<int32> due;
  int32 latest = -1;
  float best = 0;
  for (int32 i = 0; i < items.size(); i++) {
    const float start = items[i].starttime();
    if (start > pastTime_) continue;
    due.push_back(i);
    if (start >= best) {
      best = start;
      latest = i;
    }
  }
  if (!data_->randomcreat() || data_->randomcount() <= 0) return latest;
  if (due.empty()) return -1;
  // The count is spent only when something is due, so waiting costs nothing.
  data_->set_randomcount(data_->randomcount() - 1);
  return due[static_cast<size_t>(Random::Range(0, static_cast<int32>(due.size())))];
}

void XoqEmissionGroup::Launch(const std::string& name) {
  const auto emissionData = EmissionManager::Instance()->GetEmissionData(name);
  // A failed lookup shows as a row with an empty name. Its item is already deleted, so it isn't
  // tried again.
  if (emissionData->name().empty()) {
    Console::Error("An emission's flight can't be found");
    return;
  }
  if (data_->attackdifenemy()) ChooseEnemy();
  auto emission = XoqEmission::Create(launcher_, enemy_, emissionData, param_, from_.position, from_.forward,
                                      launch_.position, launch_.forward, {});
  if (creatByBuff) emissionList.push_back(emission);
  if (entryItem) launcher_->GetUnitInfo()->EntryControl()->emissions[entryItem].push_back(emission);
}

// The present target first, if it is near; then two for each of the others.
void XoqEmissionGroup::ChooseEnemy() {
  // With A as target and A, B and C near, the launches go to A, B, B, C, C: one call aims at an
  // enemy, the next strikes him off the list. The call that finds the list empty only refills it,
  // so that launch goes to C once more.
  if (std::erase(nearEnemies_, enemy_) > 0) return;
  if (nearEnemies_.empty())
    nearEnemies_ = EnemiesOf(launcher_);
  else
    enemy_ = nearEnemies_.front();
}
