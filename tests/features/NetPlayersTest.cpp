/*
 * Checks how the server's messages about hits, properties and motion reach the fighters. The
 * fixture gives a hero and a monster their fight ids, lists them in the active world and turns
 * IsSync on. Hit and Change then build a message and hand it straight to NetPlayerManager, with no
 * network between.
 */
#include "app/GameWorld.h"
#include "cs/cs_pvp.pb.h"
#include "features/session/NetPlayerManager.h"
#include "player/MotionState.h"
#include "tests/battle/Battle.h"

using namespace Proto::CS;

namespace {

// A hero and a monster that the game server keeps in step.
class NetPlayersTest : public BattleTest {
 protected:
  static constexpr uint64 kHero = 5, kMonster = 6;
  std::unique_ptr<EntityPlayerMain> hero = MakeHero();
  std::unique_ptr<EntityMonsterNormal> rat = MakeMonster();

  void SetUp() override {
    hero->bIsNetPlayer = true;
    hero->roleInfo->FightObjId = kHero;
    rat->monsterInfo->FightObjId = kMonster;
    AppGlobal::ActiveGameWrold->m_EntityList = {hero.get(), rat.get()};
    NetPlayerManager::IsSync = true;
  }
  // The flag is static and would otherwise stay on for later tests.
  void TearDown() override { NetPlayerManager::IsSync = false; }

  static void Hit(uint64 target, int32 change, int32 left, bool isDead) {
    auto event = MakeShared<HitEvent>();
    auto& hit = *event->add_hittargets();
    hit.set_target(target);
    hit.set_hpchange(change);
    hit.set_curhp(left);
    hit.set_maxhp(700);
    hit.set_isdead(isDead);
    NetPlayerManager::S2CPlayerHit(event);
  }
  // Points come in hundredths: x 250 and height 100 put the hero at 2.5 and 1.
  static void Change(uint64 who, int32 state, const std::vector<int32>& params, int32 height = 0) {
    auto change = MakeShared<StateRly>();
    change->set_role_id(who);
    change->set_state_id(state);
    change->mutable_target_point()->set_x(250);
    change->mutable_target_point()->set_y(height);
    for (int32 param : params) change->add_exc_param(param);
    NetPlayerManager::S2CPlayerState(change);
  }
};

TEST_F(NetPlayersTest, TheServerDecidesOverHealth) {
  Hit(kHero, 300, 400, false);
  EXPECT_EQ(hero->roleInfo->Hp(), 400);
  EXPECT_EQ(hero->roleInfo->RoleNetInfo().base_layer().hp(), 700);
  // With a change of 0 even the word that it is dead must not kill.
  Hit(kMonster, 0, 0, true);  // no hit at all
  EXPECT_FALSE(rat->monsterInfo->IsDie);
  Hit(kMonster, 50, 0, true);
  EXPECT_TRUE(rat->monsterInfo->IsDie);
  Hit(99, 50, 0, true);  // isn't here

  NetPlayerManager::IsSync = false;
  // Without IsSync a hit is ignored, so health stays at 400.
  Hit(kHero, 300, 100, false);
  EXPECT_EQ(hero->roleInfo->Hp(), 400);
  auto change = MakeShared<PropertyChangeRly>();  // these always count
  change->set_role_id(kHero);
  change->set_curhp(250);
  change->set_curmp(30);
  NetPlayerManager::S2CPropertyChange(change);
  EXPECT_EQ(hero->roleInfo->Hp(), 250);
  EXPECT_EQ(hero->roleInfo->mp, 30);
}

TEST_F(NetPlayersTest, OthersDoWhatTheServerSays) {
  constexpr int32 kWalking = 2, kSuccess = 13;
  Change(kHero, kWalking, {}, 100);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::WALKING);
  EXPECT_EQ(hero->GetPos(), Vector3(2.5f, 1, 0));
  hero->bIsNetPlayer = false;  // the player's own
  // For the player's own hero the message is ignored, so he keeps walking.
  Change(kHero, kSuccess, {}, 900);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::WALKING);
}

}  // namespace
