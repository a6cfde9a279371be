/*
 * Repairs the tutorial and city-area record of a role that has logged in, then sends the role to
 * the city or into its first level. Start() launches a routine that waits for the list of passed
 * levels, and LoadMainScene() then makes the repairs and the decision. CheckGuide() has to come
 * before CheckArea(), because the second reads the completed rings that the first has put in
 * order. Both change the data in the shared store directly.
 */
#include "app/CGPlay.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "cs/cs_area.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_area_unlock.pb.h"
#include "data/data_guide.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/GMCommands.h"
#include "net/send/GhostGods.h"
#include "net/send/Levels.h"
#include "net/send/Roles.h"

namespace {

constexpr int32 kLastRing = 19999999;  // those above repair themselves
constexpr int32 kAfterLevel = 24;      // start type: a level has been won

// The ring that has to be completed before an area is activated.
const Map<int32, int32> kAreaGuideMap = {{7, 10001101}, {2, 10211102}, {5, 10613102}, {6, 10815102}, {4, 11121102},
                                         {9, 11323102}, {3, 11424102}, {8, 11525103}, {10, 13655102}};

// "1011,1": a level and its difficulty. No answer for a text that isn't one: the role must get into the game anyway.
std::optional<bool> IsPassed(const std::string& level) {
  // "1011,1" asks for level 1011 at difficulty 1; "1011" alone gives a single part and so no
  // answer.
  const auto parts = Split(level, ',');
  if (parts.size() < 2) return std::nullopt;
  auto id = ParseNumber<int32>(parts[0]), difficulty = ParseNumber<int32>(parts[1]);
  if (!id || !difficulty) return std::nullopt;
  return Store()->IsInstancePass(*id, *difficulty);
}

// A text without an answer is not equal to false, so its ring doesn't count as waiting and the
// search goes on. If no ring waits, kLastRing is returned as the barrier.
int32 FirstOpenRing() {
  for (auto& [ring, rows] : DataManager::Instance()->GetGuideInfoDictionary())
    for (auto& row : rows)
      if (row->guide_start_type() == kAfterLevel && IsPassed(row->guide_start_type_param()) == false) return ring;
  return kLastRing;
}

void Command(const std::string& text) { CClientSendMessage::SendGMCommandReq(text); }

}  // namespace

void CGPlay::Start() {
  Instance = this;
  StartRoutine(StartMainCoroutine());
}

// Waits for the list of levels that the role has passed, but no more than 4 s.
Routine CGPlay::StartMainCoroutine() {
  // 80 polls of 0.05 s make the 4 s. The loop also ends when the list never comes, and the
  // decision is then made with what the store holds.
  for (int32 polls = 0; polls < 80; polls++) {
    AWAIT(Seconds(0.05f));
    if (Store()->isGetInstanceInfo) break;
  }
  LoadMainScene();
}

void CGPlay::LoadMainScene() {
  // The flag is read and set in one step, so a second call returns before a repair or a request is
  // repeated.
  if (std::exchange(flag_, true)) return;
  CheckGuide();
  CheckArea();
  if (isLevelUnusual()) {
    GameAppStateManager::GoToCity();
    return;
  }
  // The request takes no level as an argument, so the choice has to be in the store before it is
  // sent.
  Store()->SetInstEnterId(kPrologue);
  CClientSendMessage::SendInstanceEnter();
}

// One sign is enough: a level 1 role that has passed the prologue at difficulty 1 goes to the city
// too.
bool CGPlay::isLevelUnusual() const {
  auto store = Store();
  return store->RoleBaseInfo->level() > 1 || store->IsInstancePass(kPrologue, 1);
}

void CGPlay::OnMsg_InstanceEnterRes() {
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
}

// Rings count as completed up to the latest one before the first that still waits for a level; those from there on do
// not. Only the client's own list changes.
void CGPlay::CheckGuide() {
  // With open = 300, completed {100, 400} and doing {50, 200}: 400 goes and reference becomes 100;
  // 200 stays and raises it to 200; 50 goes. Then the table's rings below 200 are added as
  // completed, while 200 itself stays in progress.
  auto& guide = Store()->CurrentGuide;
  const int32 open = FirstOpenRing();
  int32 reference = 0;
  std::erase_if(guide.completeRings, [&](int32 ring) {
    if (ring > kLastRing) return false;
    if (ring >= open) return true;
    reference = std::max(reference, ring);
    return false;
  });
  // Backwards, so that erasing an entry doesn't shift those still to be visited. The order also
  // matters for the result, as each ring that is kept raises the bar for the next.
  for (size_t i = guide.doingRings.size(); i-- > 0;) {
    const int32 ring = guide.doingRings[i];
    if (ring > kLastRing) continue;
    if (ring >= reference && ring < open)
      reference = ring;
    else
      guide.doingRings.erase(guide.doingRings.begin() + static_cast<std::ptrdiff_t>(i));
  }
  // Without a ring to measure by, nothing can be filled in.
  if (reference < 1) return;
  for (auto& [ring, rows] : DataManager::Instance()->GetGuideInfoDictionary())
    if (ring < reference && !Has(guide.completeRings, ring)) guide.completeRings.push_back(ring);
}

void CGPlay::CheckArea() {
  auto info = Store()->AreaInfo();
  if (!info) return Console::Error("The role has no record of its city areas");
  auto isOpen = [](int32 area) {
    auto row = DataManager::Instance()->GetAreaUnlockByid(area);
    // A missing row or an unreadable level text leaves the area closed.
    return row && IsPassed(row->open_level()) == true;
  };
  auto& inactive = *info->mutable_areaunactive_infos();
  for (int32 i = inactive.size(); i-- > 0;) {
    const int32 area = inactive[i];
    if (!isOpen(area)) continue;
    CClientSendMessage::SendAreaChangeReq(Proto::CS::C_AreaUnlockReq, area);
    inactive.erase(inactive.begin() + i);
  }
  auto& completed = Store()->CurrentGuide.completeRings;
  auto& unlocked = *info->mutable_areaunlock_infos();
  for (int32 i = unlocked.size(); i-- > 0;) {
    const int32 area = unlocked[i];
    auto* ring = kAreaGuideMap.Find(area);
    // An area without an entry in kAreaGuideMap is never activated here; the others need both the
    // passed level and the completed ring.
    if (!ring || !isOpen(area) || !Has(completed, *ring)) continue;
    CClientSendMessage::SendAreaChangeReq(Proto::CS::C_AreaActiveReq, area);
    info->add_areaactive_infos(area);
    unlocked.erase(unlocked.begin() + i);
  }
}

// ---- For developers

void CGPlay::debugGetItem(int32 id, int32 count) { Command("2 " + std::to_string(id) + " " + std::to_string(count)); }
// The item is asked for first, so that the request for its place follows the grant.
void CGPlay::autoAddGhost(int32 _id, int32 _pos) {
  debugGetItem(_id, 1);
  CClientSendMessage::SendGhostGodChangePosReq(_id, _pos);
}
void CGPlay::openAllStoyLevel() { Command("4 all"); }
void CGPlay::debugMode() {
  auto store = Store();
  // Only for a fresh role, at level 1 and without fashions; otherwise a repeated call would hand
  // out everything again.
  if (store->RoleBaseInfo->level() != 1 || !store->RoleBagFashions.empty()) return;
  for (int32 id = 200001; id <= 200015; id++) debugGetItem(id, 1);
  for (int32 id : {5111, 5112, 5121, 5122, 5131, 5132}) debugGetItem(id, 1);
  // Places count from 1: 4002 gets place 1 and 4010 place 5.
  int32 place = 0;
  for (int32 id : {4002, 4005, 4007, 4008, 4010}) autoAddGhost(id, ++place);
}
