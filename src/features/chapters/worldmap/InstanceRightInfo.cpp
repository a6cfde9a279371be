/*
 * Fills the panel for one floor of a level with its title, drops, entry price and best times. Init
 * paints everything but the price, which Start paints and a currency message repaints. Records are
 * looked up by floor in the store; when a floor has none there, a request goes out and ShowRecords
 * runs from its callback. rank_ holds the floor asked for last and ties the two halves of that
 * request together.
 */
#include "features/chapters/worldmap/InstanceRightInfo.h"

#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "features/chapters/worldmap/LevelTitle.h"
#include "features/rooms/FloorRecords.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/InstanceRank.h"
#include "ui/SmallWords.h"

void InstanceRightInfo::Fields(FieldList& f) {
  f("levelName", levelName)("lbLevel", lbLevel)("lbChapter", lbChapter)("rankLabel", rankLabel)("difSpr", difSpr);
  f("levelNameTable", levelNameTable)("fastUseTime", fastUseTime)("selfUseTime", selfUseTime)("NoTime", NoTime);
  f("userName", userName)("userLevel", userLevel)("userIcon", userIcon)("userFrame", userFrame);
  f("userLvFrame", userLvFrame)("userCamp", userCamp)("rewardGrid", rewardGrid)("tempItem", tempItem, Optional);
  f("btnStart", btnStart)("btnCreaterRoom", btnCreaterRoom)("costLab1", costLab1)("costSpr1", costSpr1);
  f("costLab2", costLab2)("costSpr2", costSpr2);
}

void InstanceRightInfo::Start() {
  RefreshCostItem();
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&InstanceRightInfo::RefreshCostItem>(this));
}

void InstanceRightInfo::Init(int32 levelId, int32 difficulty, int32 rank) {
  difSpr->spriteName = DataManager::Instance()->GetWorldDiifIcon(difficulty);
  if (auto row = DataManager::Instance()->GetInstByIdByDiff(levelId, difficulty))
    LevelTitle{levelName, lbChapter, lbLevel, levelNameTable}.Show(*row);
  // Written before ShowPassInfo, because ShowRecords may write the same label again from the
  // fastest record.
  rankLabel->SetText(GetUIText("UILevelTower_LbFloor", {std::to_string(rank)}));
  ShowDropItem(levelId, difficulty, rank);
  ShowPassInfo(rank);
}

// ---- Rewards

void InstanceRightInfo::ShowDropItem(int32 levelId, int32 difficulty, int32 rank) {
  auto floor = DataManager::Instance()->GetInstRankByIdByDiffByRank(levelId, difficulty, rank);
  // A floor without a table row leaves the reward grid as it was.
  if (!floor) return;
  ShowFloorRewards(rewardGrid, tempItem, RewardsOf(*floor), true, 0.65f);
}

// ---- The ticket

void InstanceRightInfo::RefreshCostItem() {
  // When no price result comes back, the previous answer is kept.
  haveEnoughItem = ShowFloorPrice({costSpr1, costSpr2}, {costLab1, costLab2}).value_or(haveEnoughItem);
}

// ---- Who has been there

void InstanceRightInfo::ShowPassInfo(int32 rank) {
  // Must be set before the lookup, since ShowRecords reads rank_ and takes no argument.
  rank_ = rank;
  auto store = Store();
  if (store->InstacneRankPassInfo.Find(rank)) return ShowRecords();
  // Blank the old floor's times and player, or they would stand under the new floor until the
  // answer comes.
  for (auto& label : {fastUseTime, selfUseTime, NoTime}) label->SetText("");
  ShowFastest(false);
  auto known = [this, rank] {
    // If floor 3 is asked for and then floor 5, the callback for 3 finds rank_ at 5 and paints
    // nothing.
    if (rank == rank_) ShowRecords();
  };
  // Level and difficulty come from the store and not from Init's arguments, so the store has to
  // point at the same level by now.
  CClientSendMessage::SendGetInstanceRankBestInfoReq(store->InstEnterId(), store->LevelDif(), rank, {this, known});
}

void InstanceRightInfo::ShowFastest(bool on) {
  for (auto& sprite : {userIcon, userFrame, userLvFrame, userCamp}) Show(sprite, on);
  for (auto& label : {userName, userLevel}) Show(label, on);
}

void InstanceRightInfo::ShowRecords() {
  auto* pass = Store()->InstacneRankPassInfo.Find(rank_);
  // Reached only from the callback, after ShowPassInfo has already hidden the fastest player's
  // widgets.
  if (!pass) {
    for (auto& label : {fastUseTime, selfUseTime}) label->SetText(GetUIText("UILevelTower_LbNoHistory"));
    return NoTime->SetText(GetUIText("UILevelTower_NoRecord"));
  }
  // A time below 1 counts as no pass of one's own.
  selfUseTime->SetText(pass->selfTime < 1 ? GetUIText("UILevelTower_LbNoHistory")
                                          : PassTime("UILevelTower_LbMyPassTime", pass->selfTime));
  Show(object, static_cast<bool>(pass->fastInfo));
  NoTime->SetText(pass->fastInfo ? "" : GetUIText("UILevelTower_NoRecord"));
  if (!pass->fastInfo) return;
  auto& best = *pass->fastInfo;
  rankLabel->SetText(GetUIText("UILevelTower_LbFloor", {std::to_string(best.rankid())}));
  ShowFastest(true);
  FastestPlayer{userIcon, userFrame, userLvFrame, userCamp, userName, userLevel, fastUseTime}.Show(best);
}
