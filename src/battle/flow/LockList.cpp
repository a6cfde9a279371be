// The enemies that the player can lock on to, one after the other.
#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/data_monster_property.pb.h"
#include "engine/render/Camera.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// What comes first in the list of targets, field by field. Idle monsters stand in front and are passed over.
struct Rank {
  // The order of these values and of the fields below is the order of the sort, as the defaulted
  // comparison goes through them from top to bottom and false comes before true. A fighting
  // monster at a squared distance of 600 that is out of sight thus precedes a visible one at 700,
  // since isFar is compared before isUnseen.
  enum Kind { IdleMonster, FightingMonster, Other } kind = Other;
  bool isFar = false, isUnseen = false;
  float distance = 0;  // squared
  auto operator<=>(const Rank&) const = default;
};

// That is 25 units, squared like Rank::distance, to which it is compared.
constexpr float kNear = 625;  // squared

// Idle monsters all get the same rank, without a distance. If there is no main player, everything
// counts as near; without a camera, everything counts as seen.
Rank RankOf(const EntityBase& entity, Handle<EntityMonsterNormal> monster) {
  if (monster && !monster->IsFight()) return {Rank::IdleMonster};
  Rank rank{monster ? Rank::FightingMonster : Rank::Other};
  if (AppGlobal::m_MainPlayer) rank.distance = SqrDistance(*AppGlobal::m_MainPlayer, entity);
  rank.isFar = rank.distance > kNear;
  const auto camera = AppGlobal::MCamera();
  rank.isUnseen = camera && !camera->Sees(entity.GetPos());
  return rank;
}

bool CanBeNext(Handle<EntityBase> entity) {
  if (!entity->canBeLock) return false;
  auto monster = entity.As<EntityMonsterNormal>();
  return monster ? monster->IsFight() : static_cast<bool>(entity.As<EntityPlayerMain>());
}

Ptr<FightUICommonPanel> FightPanel() { return GameUIRoots::Get<FightUICommonPanel>().Get(); }

}  // namespace

bool BattleLogicManager::IsLockable(Handle<EntityBase> entity) {
  auto monster = entity.As<EntityMonsterNormal>();
  return !monster || monster->monsterInfo->monsterProperty->area_monster() != 1;
}

// An entry that is empty or has lost its model is dropped first, which clears index_ and so leads
// to a new search. That search may find nobody and clear haveTarget_, hence the second check
// before the list is read.
Handle<EntityBase> BattleLogicManager::NowLockTarget() {
  if (!haveTarget_) return nullptr;
  if (index_ < lockTargetList_.size() && !(lockTargetList_[index_] && lockTargetList_[index_]->m_EntityGo))
    CheckLockTarget(lockTargetList_[index_]);
  if (index_ >= lockTargetList_.size()) GetLockTargetIndex();
  if (!haveTarget_) return nullptr;
  oldLockEntity = nullptr;
  return lockTargetList_[index_];
}

Handle<EntityBase> BattleLogicManager::GetLockTarget() {
  haveTarget_ = true;
  GetLockTargetIndex();
  return NowLockTarget();
}

// Moves on to the next target. Entries up to the current one keep their places, and only those
// behind it are ranked anew: with five entries and index_ 1, entries 0 and 1 stay and 2 to 4 are
// sorted. From the last entry it starts again at 0 and sorts them all.
void BattleLogicManager::GetLockTargetIndex() {
  const size_t next = index_ == kNoTarget || index_ + 1 >= lockTargetList_.size() ? 0 : index_ + 1;
  std::vector<std::pair<Rank, Handle<EntityBase>>> rest;
  for (size_t i = next; i < lockTargetList_.size(); i++)
    if (auto entity = lockTargetList_[i]) rest.emplace_back(RankOf(*entity, entity.As<EntityMonsterNormal>()), entity);
  Sort(rest, [](auto& a, auto& b) { return a.first < b.first; });

  lockTargetList_.resize(next);
  index_ = kNoTarget;
  for (auto& [rank, entity] : rest) {
    if (index_ == kNoTarget && CanBeNext(entity)) index_ = lockTargetList_.size();
    lockTargetList_.push_back(entity);
  }
  // index_ is kNoTarget by now, so the repeated call starts at 0 and can't repeat itself once
  // more.
  if (index_ != kNoTarget) return;
  if (next > 0) return GetLockTargetIndex();  // who has come last may not fight yet: from the front again
  haveTarget_ = false;
}

// The handle is taken by value, because NowLockTarget passes an element of the very list that is
// changed here.
void BattleLogicManager::CheckLockTarget(Handle<EntityBase> entity) {
  std::erase(lockTargetList_, entity);
  index_ = kNoTarget;
}

void BattleLogicManager::SetLockIndex() {
  auto found = std::find(lockTargetList_.begin(), lockTargetList_.end(), oldLockEntity);
  if (oldLockEntity && found != lockTargetList_.end()) index_ = static_cast<size_t>(found - lockTargetList_.begin());
}

// If no index is set, haveTarget_ stays as it is, so a search that is still due can go on.
void BattleLogicManager::ResetLockIndex() {
  lockPoint = nullptr;
  if (index_ == kNoTarget) return;
  index_ = kNoTarget;
  haveTarget_ = false;
}

// The target is fetched before the erasure shifts the places. If entry 1 leaves while 3 is the
// target, index_ becomes 2. Only when the target itself leaves is another one chosen and
// announced.
void BattleLogicManager::CheckLock(Handle<EntityBase> leaving) {
  const auto target = NowLockTarget();
  std::erase(lockTargetList_, leaving);
  if (target && target != leaving) {
    auto found = std::find(lockTargetList_.begin(), lockTargetList_.end(), target);
    index_ = static_cast<size_t>(found - lockTargetList_.begin());
  } else if (target) {
    ResetLockIndex();
    GetLockTarget();
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ChangeLockTarget, 0);
  }
}

// Needs a main player. A neutral one may lock on to everybody but himself. index_ isn't adjusted
// here; SetLockIndex can put it back on oldLockEntity.
void BattleLogicManager::ResetLockList() {
  const Handle<EntityBase> player = AppGlobal::m_MainPlayer;
  const auto ours = CampOf(*player);
  lockTargetList_.clear();
  for (auto& entity : battleEntities)
    if (entity != player && (ours == Data::Camp::CampNEUTRAL || CampOf(*entity) != ours) && IsLockable(entity))
      lockTargetList_.push_back(entity);
}

Handle<EntityBase> BattleLogicManager::FindTargetByname(const std::string& name) const {
  for (auto& entity : lockTargetList_)
    if (entity && entity->m_EntityGo && entity->m_EntityGo->name == name) return entity;
  return nullptr;
}

// canLockEnemy is cleared only when the button has really been disabled, so ResetLockEnemy undoes
// nothing that wasn't done.
void BattleLogicManager::PauseLockEnemy(Handle<EntityBase> entity) {
  const bool isFriend = entity.As<EntityMonsterNormal>() && CampOf(*entity) == Data::Camp::CampFRIENDLY;
  if (!canLockEnemy || isFriend || AppGlobal::isInPvp) return;
  auto panel = FightPanel();
  if (!panel || panel->cameraSetTodo() == FightUICommonPanel::CameraSetTodo::FreeToLock) return;
  panel->EnableCameraButton(false);
  canLockEnemy = false;
  panel->ReturnToFree();
}

void BattleLogicManager::ResetLockEnemy() {
  if (canLockEnemy) return;
  canLockEnemy = true;
  auto panel = FightPanel();
  if (!panel) return;
  panel->EnableCameraButton(true);
  panel->OnClickCameraSet();
}
