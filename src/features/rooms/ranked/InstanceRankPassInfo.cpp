/*
 * Shows one floor of a ranked instance: its name, advised power and lock, and beside them the
 * rewards, the player's own time or the fastest player. InitRankId picks the floor and ShowState
 * the panel. Records may be absent at first; ShowFastest then requests them, and OnRecords draws
 * the current state again when they come. Level and difficulty are read from the store at each
 * use, so only the floor and its record are kept here.
 */
#include "features/rooms/ranked/InstanceRankPassInfo.h"

#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/AdvisedPower.h"
#include "features/chapters/UsualDrops.h"
#include "features/rooms/FloorRecords.h"
#include "features/rooms/ranked/InstanceRankItem.h"
#include "net/NetDataMgr.h"
#include "net/TextKey.h"
#include "net/send/InstanceRank.h"
#include "ui/SmallWords.h"

using enum rankShowState;

void InstanceRankPassInfo::Fields(FieldList& f) {
  f("tempItem", tempItem)("rankLabel", rankLabel)("BattleLevelInfo", BattleLevelInfo)("selfUseTime", selfUseTime);
  f("sp", sp)("strength", strength, Optional)("statePos", statePos, 4)("rewardInfo", rewardInfo)("fastInfo", fastInfo);
  f("SelfInfo", SelfInfo)("userIcon", userIcon)("userFrame", userFrame)("userLvFrame", userLvFrame);
  f("userCamp", userCamp)("userLevel", userLevel)("userName", userName)("fastUseTime", fastUseTime);
  f("playTween", playTween, Optional)("rewardGrid", rewardGrid)("rewardGrid2", rewardGrid2)("lockSpr", lockSpr);
}

void InstanceRankPassInfo::Awake() {
  MessageDispatcher<UIMsg>::AddListener(UIMsg::InstanceRankGetInfo, On<&InstanceRankPassInfo::OnRecords>(this));
}

// The answer follows the store's level and difficulty as well as rank, so it can change between
// calls. It may be null, which the callers check.
Ptr<Data::InstanceRank> InstanceRankPassInfo::Floor() const {
  auto store = Store();
  return DataManager::Instance()->GetInstRankByIdByDiffByRank(store->InstEnterId(), store->LevelDif(), rank);
}

// ---- What it always shows

void InstanceRankPassInfo::InitRankId(int32 rankId) {
  auto store = Store();
  rank = rankId;
  // rank is already the new one here, so ShowState draws, and where needed requests, the records
  // of the new floor. A record kept from the old floor would show a wrong time.
  if (passInfo && passInfo->rankID != rank) {
    passInfo.reset();
    ShowState(nowState);  // the other floor's time stood there
  }
  showBattleLv();
  // The floor after the last one passed is open: with 4 passed, 4 + 1 < 5 is false for floor 5 and
  // true for floor 6, which gets the lock.
  Show(lockSpr, store->GetInstanceRankPassProcess(store->InstEnterId(), store->LevelDif()) + 1 < rank);
  ShowName();
  // Hidden grids can wait, as ShowState fills them when it brings them up.
  for (auto& grid : {rewardGrid, rewardGrid2})
    if (grid->object->ActiveInHierarchy()) ShowDropItem(grid);  // those of another floor, or level, lay there
}

void InstanceRankPassInfo::ShowName() {
  // Floor 0 is the level itself and has a name of its own, without number or mode.
  if (rank == 0) return rankLabel->SetText(GetUIText("UILevelTower_LbBaseLevel"));
  std::string name = GetUIText("UILevelTower_LbFloor", {std::to_string(rank)});
  auto floor = Store()->RoleBaseInfo->top_level() ? Floor() : nullptr;
  if (floor) {
    const auto mode = static_cast<Proto::Com::RoleDifficultyMode>(floor->hardmod_id());
    name = GetUIText(TextKey(mode)) + " · " + name;
  }
  rankLabel->SetText(name);
}

void InstanceRankPassInfo::showBattleLv() {
  auto store = Store();
  // For floor 0 the power comes from the store by the player's job, for the others from the table
  // by level, difficulty and floor.
  const int32 level =
      rank == 0 ? store->GetInstBattleLevel(store->RoleJobId())
                : DataManager::Instance()->GetInstBattleLevelByIdByDiff(store->InstEnterId(), store->LevelDif(), rank);
  ShowAdvisedPower(BattleLevelInfo, GetUIText("UILevelTower_LbPower"), level);
}

// ---- One of four panels

void InstanceRankPassInfo::MoveTo(rankShowState state) {
  // Normal matches none of the three, so it hides them all. The state is also the index into
  // statePos, whose four places must therefore follow the order of the enum.
  const std::pair<Handle<SceneObject>, rankShowState> panels[] = {
      {fastInfo, FastPassInfo}, {rewardInfo, RewardShow}, {SelfInfo, SelfPassInfoShow}};
  for (auto& [panel, its] : panels) Show(panel, its == state);
  SpringMove::Begin(sp, statePos[static_cast<size_t>(state)]->localPosition, strength);
}

void InstanceRankPassInfo::ShowState(rankShowState state) {
  // Keeps the state that was asked for, not the panel that came of it. A request for the player's
  // own time falls back to the rewards while no time of at least 1 is known; when the records
  // arrive, the same state leads to the time.
  nowState = state;
  if (state == Normal) {
    MoveTo(Normal);
  } else if (state == FastPassInfo) {
    ShowFastest();
    MoveTo(FastPassInfo);
  } else if (passInfo && passInfo->selfTime >= 1) {
    MoveTo(SelfPassInfoShow);
    selfUseTime->SetText(PassTime("UILevelTower_LbMyPassTime", passInfo->selfTime));
  } else {
    MoveTo(RewardShow);
    ShowDropItem(rewardGrid);
  }
  for (auto& tween : playTween) tween->PlayForward();
}

void InstanceRankPassInfo::ShowFastest() {
  auto store = Store();
  // The fastest player is shown just to those who have passed the floor themselves. Everybody
  // else, and floor 0, gets the rewards in that place.
  const bool hasPassed = rank != 0 && passInfo && passInfo->fastInfo && passInfo->selfTime >= 1;
  if (rank != 0 && !passInfo) {
    // The answer isn't awaited: rewards fill the place until the listener set in Awake brings the
    // records.
    CClientSendMessage::SendGetInstanceRankBestInfoReq(store->InstEnterId(), store->LevelDif(), rank);
    selfUseTime->SetText(GetUIText("UILevelTower_LbNoHistory"));
  }
  Show(userName, hasPassed);
  Show(rewardGrid2, !hasPassed);
  if (hasPassed)
    FastestPlayer{userIcon, userFrame, userLvFrame, userCamp, userName, userLevel, fastUseTime}.Show(
        *passInfo->fastInfo);
  else
    ShowDropItem(rewardGrid2);
  showBattleLv();
}

void InstanceRankPassInfo::OnRecords() {
  auto* known = Store()->InstacneRankPassInfo.Find(rank);
  // With nothing known before or now, there is nothing to draw. Going on would let ShowFastest
  // send its request again at each such message.
  if (!known && !passInfo) return;
  // The same record again would only restart the tweens and refill the grids.
  if (known && passInfo && known->fastInfo == passInfo->fastInfo && known->selfTime == passInfo->selfTime) return;
  if (known)
    passInfo = *known;
  else
    passInfo.reset();
  ShowState(nowState);
}

// ---- What it gives

// What the level itself gives, as opposed to its floors.
static std::vector<FloorReward> RewardsOfLevel() {
  auto store = Store();
  std::vector<FloorReward> rewards;
  // Takes the first three usual drops at most; a level without a row gives an empty list.
  if (auto level = DataManager::Instance()->GetInstByIdByDiff(store->InstEnterId(), store->LevelDif()))
    for (auto& item : UsualDrops(*level))
      if (rewards.size() < 3) rewards.push_back({item});
  return rewards;
}

void InstanceRankPassInfo::ShowDropItem(Handle<Grid> grid) {
  constexpr float kScale = 0.86f;
  auto floor = Floor();
  // A floor without a row leaves the grid as it is. Floor 0 may lack one, as its rewards then come
  // from the level.
  if (!floor && rank != 0) return;
  Show(grid, true);
  ShowFloorRewards(grid, tempItem, floor ? RewardsOf(*floor) : RewardsOfLevel(), false, kScale);
}
