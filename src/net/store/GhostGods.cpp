/*
 * Holds the role's ghost gods, their chips and the buff level, and answers questions about them.
 * Server messages replace or change the lists, and Order then sorts the gods and recomputes the
 * power sums, so the buff level has to be set before it runs. The god open on the screen is held
 * there by a separate pointer, which the handlers keep in step with the list. Skill use is a list
 * of its own, addressed by position.
 */
#include <algorithm>

#include "com/com_ghost_god.pb.h"
#include "cs/cs_ghost_god.pb.h"
#include "data/DataManager.h"
#include "data/data_ghost_buff.pb.h"
#include "data/data_ghost_god_base.pb.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/skills/ghostgods/GhostGodScreen.h"
#include "net/NetDataMgr.h"
#include "net/store/Parts.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::Com;
using Ghost = Shared<GhoestGodBaseInfo>;

namespace {

// The strongest first; then what they add up to, with and without what the buff counts for.
void Order(NetDataMgr& store) {
  // Sorts the whole list, while the sums count just the gods of the role's own job, as
  // GhostGodList picks them.
  std::ranges::stable_sort(store.ALLGhostGodList, std::greater(), &GhoestGodBaseInfo::fight_force);
  store.GhostSumFightingForce = 0;
  for (auto& ghost : store.GhostGodList()) store.GhostSumFightingForce += ghost->fight_force();
  auto buff = DataManager::Instance()->GetGhostBuff(store.GhostBuffLevel);
  // With a sum of 1000 and a buff worth 120, 880 is left; without a buff row both numbers are
  // equal.
  store.GhostLeftFightingForce = store.GhostSumFightingForce - (buff ? buff->fight() : 0);
}

void TellScreen() {
  if (auto screen = GameUIRoots::Get<GhostGodScreen>()) screen->UpdateCurOptRes();
}

}  // namespace

std::vector<Ghost> NetDataMgr::GhostGodList() {
  std::vector<Ghost> gods;
  // A god without a table row is left out, as is one of another job. The order of the full list is
  // kept.
  for (auto& god : ALLGhostGodList)
    if (auto row = DataManager::Instance()->GetGhostGodInfo(god->id()); row && row->job_id() == RoleJobId())
      gods.push_back(god);
  return gods;
}

// ---- What the server tells

void NetDataMgr::HandleGhostGodAllTrap(Shared<Proto::CS::GhostGodAllTrap> trap) {
  ALLGhostGodList = PartsOf(trap, trap->mutable_infos());
  GhostChipList = PartsOf(trap, trap->mutable_chip_infos());
  GhostBuffLevel = trap->fight_buff_level();
  Order(*this);
}

void NetDataMgr::HandleGhostGodChangedTrap(Shared<Proto::CS::GhostGodChangeTrap> trap) {
  for (auto& info : *trap->mutable_infos()) {
    // Shares ownership with the trap, so the message lives as long as one of its gods is in use.
    const Ghost changed(trap, &info);
    auto known = std::ranges::find(ALLGhostGodList, info.id(), &GhoestGodBaseInfo::id);
    if (known == ALLGhostGodList.end()) {
      ALLGhostGodList.push_back(changed);
      continue;
    }
    // The list gets a new object below, and without this the screen would go on showing the old
    // one.
    if (auto& open = GhostGodScreen::sCurOptGhost; open && open->id() == info.id()) open = changed;
    *known = changed;
  }
  // Set before Order, which subtracts this level's buff. Attributes, screen, red points and
  // achievements follow once the list is complete.
  GhostBuffLevel = trap->fight_buff_level();
  Order(*this);
  UpdateRoleAttrs();
  TellScreen();
  RedPointManager::Instance()->CheckGhostRedPoints();
  AchievementMangaer::CheckCommonAchievement(ACHIEVEMENTKEY::AllGhost);
  AchievementMangaer::CheckCommonAchievement(ACHIEVEMENTKEY::AllGhost5Level);
}

void NetDataMgr::HandleGhostGodDelTrap(Shared<Proto::CS::GhostGodDelTrap> trap) {
  for (int32 id : trap->ghosts()) {
    auto& current = GhostGodScreen::sCurOptGhost;
    // The selection would otherwise keep the deleted god alive and on show.
    if (current && current->id() == id) current = nullptr;
    std::erase_if(ALLGhostGodList, [id](auto& ghost) { return ghost->id() == id; });
  }
}

void NetDataMgr::HandleGhostChipRes(Shared<Proto::CS::GhostGodChipTrap> trap) {
  // The count is the new total, not an addition. The lookup creates a missing chip, so there is an
  // entry to write to.
  GetGhostChipInfo(trap->id())->set_count(trap->count());
  TellScreen();
}

// ---- Looking one up

Ghost NetDataMgr::GetWearGhostGodByPos(int32 wearPos) {
  auto found = std::ranges::find(ALLGhostGodList, wearPos, [](auto& ghost) -> int32 { return ghost->pos(); });
  // Null when nobody is worn at that position.
  return found == ALLGhostGodList.end() ? nullptr : *found;
}
bool NetDataMgr::IsPlayerHasGhostGod(int32 ghostId) {
  return std::ranges::find(ALLGhostGodList, ghostId, &GhoestGodBaseInfo::id) != ALLGhostGodList.end();
}
std::vector<Ghost> NetDataMgr::GetPosGhosts() {
  std::vector<Ghost> worn;
  // A position above 0 means worn.
  std::ranges::copy_if(ALLGhostGodList, std::back_inserter(worn), [](auto& ghost) { return ghost->pos() > 0; });
  return worn;
}

// One that the role lacks has a count of 0 from here on.
Shared<GhostGodChip> NetDataMgr::GetGhostChipInfo(int32 id) {
  auto found = std::ranges::find(GhostChipList, id, &GhostGodChip::id);
  if (found != GhostChipList.end()) return *found;
  // Asking for an unknown chip therefore lengthens the list; a later call for the same id finds
  // this entry.
  GhostChipList.push_back(MakeShared<GhostGodChip>());
  GhostChipList.back()->set_id(id);
  return GhostChipList.back();
}

// 1 is the next one, -1 the one before; the list has no end.
Ghost NetDataMgr::GetNeighbourGhost(int32 direction, Ghost ghost) {
  auto found = std::ranges::find(ALLGhostGodList, ghost->id(), &GhoestGodBaseInfo::id);
  // A step other than 1 or -1, or a god that isn't in the list, gives the same god back.
  if (std::abs(direction) != 1 || found == ALLGhostGodList.end()) return ghost;
  const auto count = static_cast<int32>(ALLGhostGodList.size());
  const auto place = static_cast<int32>(found - ALLGhostGodList.begin());
  // Adding count keeps the sum from going below zero. With 4 gods, going back from place 0 gives 3
  // % 4 = 3, and going on from place 3 gives 8 % 4 = 0.
  return ALLGhostGodList[static_cast<size_t>((place + direction + count) % count)];
}

// ---- Skills of ghost gods, by position from 1

const std::vector<bool>& NetDataMgr::GetGhostSkillUseList() { return ghostSkillUseList = std::vector(5, true); }
void NetDataMgr::UpdateGhostSkillUseList(int32 position, bool isUsed) {
  // Filled on first use. GetGhostSkillUseList sets all five places to true again on each call, so
  // it is called here just for an empty list.
  if (ghostSkillUseList.empty()) GetGhostSkillUseList();
  // Positions 1 to 5 map to places 0 to 4; others, such as 0 or 6, are ignored.
  if (position > 0 && static_cast<size_t>(position) <= ghostSkillUseList.size())
    ghostSkillUseList[static_cast<size_t>(position - 1)] = isUsed;
}
bool NetDataMgr::HasUnusedGhostSkill() { return Has(ghostSkillUseList, true); }
