/*
 * Checks which of the player's data survives when the store is dropped and when it is only
 * cleared. Store() hands out the same store until AppGlobal::CleanData drops it, while CacheClear
 * empties parts of it in place. Some values outside the store are reset along the way, so the
 * tests set them first.
 */
#include "net/NetDataMgr.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "com/com_role.pb.h"

namespace {

TEST(NetDataMgr, ADroppedStoreIsMadeAnew) {
  auto old = Store();
  EXPECT_EQ(Store(), old);
  old->RoleBaseInfo->set_level(30);
  old->tempLevel = 5;
  GameAppStateManager::Instance()->backToWorld = 1;  // he was on his way back to the map
  AppGlobal::CleanData();
  EXPECT_EQ(old->RoleBaseInfo->level(), 30);  // whoever dropped it may still be inside

  auto fresh = Store();
  EXPECT_EQ(fresh->RoleBaseInfo->level(), 0);
  EXPECT_EQ(fresh->tempLevel, 0);
  EXPECT_EQ(GameAppStateManager::Instance()->backToWorld, -1);
  EXPECT_EQ(fresh->lstBagEquipOrderAssistByType.size(), 8u);
  EXPECT_EQ(fresh->lstSoulCoreBagOrderAssistByType.size(), 12u);
}

TEST(NetDataMgr, RelogKeepsTheRoleRecordOnly) {
  auto store = Store();
  store->RoleBaseInfo->set_level(30);
  // Indexing is enough to put an empty entry under the key, so that there is something to clear.
  store->RoleBagitems[1];
  store->RoleBagEquips[2];
  store->EquipsOnBody()[2];
  store->SoulCoreBagitems()[3];
  store->lstSoulCoreBagOrderAssistByType[5].resize(1);
  store->lstSoulCoreBagOrderAssistByType[7].resize(1);  // belongs to an open panel
  store->CurrentGuide.doingRings = {4};
  store->SetMapWorld(2);
  AppGlobal::lastSaviorRate = 0.5f;
  store->CacheClear();

  EXPECT_EQ(store->RoleBaseInfo->level(), 30);
  EXPECT_EQ(store->RoleBagitems.size(), 1u);  // replaced whole by the next list
  EXPECT_TRUE(store->RoleBagEquips.empty());
  EXPECT_TRUE(store->EquipsOnBody().empty());
  EXPECT_TRUE(store->SoulCoreBagitems().empty());
  EXPECT_TRUE(store->lstSoulCoreBagOrderAssistByType[5].empty());
  EXPECT_EQ(store->lstSoulCoreBagOrderAssistByType[7].size(), 1u);
  EXPECT_TRUE(store->CurrentGuide.doingRings.empty());
  EXPECT_EQ(AppGlobal::lastSaviorRate, 0);
}

TEST(NetDataMgr, TheTutorialRingNeverGoesBackAmongSeveral) {
  GuideInfoVo guide;
  guide.CurrentRing = 5;
  guide.doingRings = {3, 4};
  // With several rings in progress, 3 and 4 don't pull the current 5 back. A single one is taken
  // even when it is lower.
  guide.UpdateCurRing();
  EXPECT_EQ(guide.CurrentRing, 5);
  guide.doingRings = {3};
  guide.UpdateCurRing();
  EXPECT_EQ(guide.CurrentRing, 3);
}

}  // namespace
