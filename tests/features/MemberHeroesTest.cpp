/*
 * Runs two members of one room in a single process, joined through a local relay server, and
 * checks what each sees of the one hero that the guest plays and the host has a copy of. SetUp
 * opens the room, spawns the shared object for the guest and ties each side's hero to it; a test
 * then acts on one side and polls the other with Play. Clock, app state and main player are static
 * and so common to both sides, and tests set them directly. Hurts that must wait for a distant
 * player are tested by pushing the clock on by the measured round trip. The derived fixture adds a
 * combo of two blows and compares the animations that both sides show.
 */
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/action/AttackEventData.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/action/emissions/XoqEmissionGroup.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "battle/skill/EnduranceSystem.h"
#include "content/ResourceManager.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "data/data_battle_rating.pb.h"
#include "data/data_effectCfg.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_skill_combo.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "data/data_yoke.pb.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "features/quests/QuestNetInfo.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/Pursuit.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectPrefabCtrl.h"
#include "localserver/LocalServer.h"
#include "net/relay/RelayManager.h"
#include "player/BSController.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "tests/battle/Battle.h"
#include "tests/net/Play.h"
#include "xml_data/data_XoqEmissionData.pb.h"
#include "xml_data/data_XoqEmissionGroupData.pb.h"

namespace {

// Two members of a room, each with a copy of the guest's hero.
class MemberHeroesTest : public BattleTest {
 protected:
  // One member's view of the same hero. The side owns its hero, while role and state are handles
  // to two components of the shared object as it exists in that side's own room.
  struct Side {
    Handle<RelayManager> room;
    std::unique_ptr<EntityPlayerMain> hero;
    Handle<NetworkRoleServer> role;
    Handle<NetworkRoleClient> state;
  };
  // Declared before the sides, so it is built before them and destroyed after them.
  LocalServer server;
  Side host, guest;

  void SetUp() override {
    for (Side* side : {&host, &guest}) {
      side->room = SceneObject::Create("Relay")->Add<RelayManager>();
      side->room->address = "127.0.0.1:" + std::to_string(server.GetPorts().relay);
      side->room->memberTemplate = "Member";
      // Both rooms get the same templates, because the object that the host makes by name has to
      // be built in the guest's room too. Members themselves need no components here, hence the
      // empty one.
      side->room->AddTemplate("Member", [](Handle<SceneObject>) {});
      side->room->AddTemplate("NetworkHero", [](Handle<SceneObject> object) {
        object->Add<NetworkRoleData>();
        object->Add<NetworkRoleServer>();
        object->Add<NetworkRoleClient>();
      });
      side->hero = MakeHero();
    }
    host.room->StartHost("Arena", 2, {});
    ASSERT_TRUE(Play([&] { return host.room->IsHost(); }));
    guest.room->StartClient("Arena");
    // The host counts itself among the connected clients, so two means that the guest is in. The
    // guest joins only after the host's room is open.
    ASSERT_TRUE(Play([&] { return host.room->ConnectedClients().size() == 2 && guest.room->IsClient(); }));
    auto object = host.room->Make("NetworkHero")->Get<RelayObject>();
    // The host makes the object but spawns it for the guest's client id, which makes the guest its
    // player. The tests about whose word counts depend on this.
    object->Spawn(guest.room->LocalClientId());
    ASSERT_TRUE(Play([&] { return static_cast<bool>(guest.room->Find(object->id)); }));
    // Both sides look up the same id, each in its own room. The tie goes both ways: the role needs
    // the hero to apply what it hears, and the hero needs the role to tell the room what he does.
    for (Side* side : {&host, &guest}) {
      side->role = side->room->Find(object->id)->Get<NetworkRoleServer>();
      side->state = side->role->Get<NetworkRoleClient>();
      side->role->SetEntityPlayer(side->hero.get());
      side->hero->m_NetworkRoleServer = side->role;
    }
    // A static flag, so TearDown has to clear it or it would carry over into later tests.
    AppGlobal::isInPvp = true;
  }
  void TearDown() override { AppGlobal::isInPvp = false; }
};

TEST_F(MemberHeroesTest, CopiesDoWhatThePlayersHeroDoes) {
  guest.hero->m_EntityGo->SetPosition({3, 0, 1});
  // A yaw of 90 degrees turns forward from z to x, so the copy has turned when its forward x is
  // close to 1.
  guest.hero->m_EntityGo->SetLocalEulerAngles({0, 90, 0});
  guest.hero->SendEvent(StateEventType::FSM_EVENT_JOYSTICKMOVE);
  EXPECT_EQ(guest.hero->CurrentMotionState, MotionState::WALKING);  // at once
  EXPECT_TRUE(Play([&] {
    return host.hero->CurrentMotionState == MotionState::WALKING &&
           Vector3::Distance(host.hero->GetPos(), {3, 0, 1}) < 0.01f && host.hero->GetForward().x > 0.99f;
  }));

  host.hero->m_EntityGo->SetPosition({4, 0, 1});  // drifts, and comes back
  EXPECT_TRUE(Play([&] { return Vector3::Distance(host.hero->GetPos(), {3, 0, 1}) < 0.01f; }));
  // Shows that the copy went back to its player, and not the player to the drifted copy.
  EXPECT_EQ(guest.hero->GetPos(), Vector3(3, 0, 1));

  host.hero->ForceChangeMotionState(MotionState::STAGGER);  // not his hero: nobody hears of it
  host.role->JXSendRespawnPvpServerRpc(1);
  // Sent after the host's two attempts. If the host's STAGGER were passed on, it could arrive
  // while Play waits, and the last check would not find SUCCESS on the guest.
  guest.hero->ForceChangeMotionState(MotionState::SUCCESS, {true});
  EXPECT_TRUE(Play([&] { return host.hero->CurrentMotionState == MotionState::SUCCESS; }));
  EXPECT_EQ(guest.hero->CurrentMotionState, MotionState::SUCCESS);
}

// A foe strikes in every game, and each has the foe and the hero a little elsewhere.
TEST_F(MemberHeroesTest, EverybodySeesBlowsLandAsHisOwnGameDoes) {
  const auto hit = [](const Side& side) { side.hero->SendEvent(StateEventType::FSM_EVENT_HIT, {6}); };
  // The same event is sent on both sides in turn. On the copy it changes nothing; from the guest
  // it changes the copy as well, through the room.
  hit(host);
  EXPECT_EQ(host.hero->CurrentMotionState, MotionState::IDLE);
  hit(guest);
  EXPECT_TRUE(Play([&] { return host.hero->CurrentMotionState == MotionState::HIT; }));
}

TEST_F(MemberHeroesTest, WhoseBlowIsParriedIsThrownBack) {
  // The second parameter names the animation. It has to travel with the event, as the host checks
  // the name and not just the state.
  guest.hero->SendEvent(StateEventType::FSM_EVENT_BEBLOCK_ATTACK, {"BEBLOCK", "recoil"});
  ASSERT_TRUE(Play([&] { return host.hero->CurrentMotionState == MotionState::HIT; }));
  EXPECT_EQ(host.hero->m_ActorCtrl->m_AnimCtrl->NowAnimName(), "recoil");
}

// The first one leads to either kind. The press for the second is known to his own game only.
TEST_F(MemberHeroesTest, EverybodySeesTheSecondOfTwoHeavyBlows) {
  auto isStriking = [this] { return host.hero->CurrentMotionState == MotionState::HATTACK; };
  guest.hero->ForceChangeMotionState(MotionState::HATTACK);
  ASSERT_TRUE(Play(isStriking));
  // Ends the first blow in the host's game alone, so that a later HATTACK there can only be the
  // second one.
  host.hero->SendEventLocal(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);
  ASSERT_FALSE(isStriking());
  // The press is noted in the guest's game only. Of the two follow-ups offered below, light and
  // then heavy, it fits the heavy one, and the host has to learn of that choice instead of making
  // its own.
  guest.hero->fsmMotion->presses.AddPreList(PreInPutKey::PreKeyState::HAtk);
  for (auto* next : {"LAttack,1", "HAttack,1"})
    guest.hero->SendEvent(StateEventType::STATE_PURSUE_ATTACK_ACTION_START, {next});
  EXPECT_TRUE(Play(isStriking));
}

// Whatever a movement accepts, it accepts for as long as it lasts there: the host would answer too late.
TEST_F(MemberHeroesTest, InADuelTheNextBlowDoesntWaitForTheHost) {
  using enum StateEventType;
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVP;
  guest.hero->SendEvent(STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS);
  ASSERT_TRUE(Play([this] { return guest.hero->CurrentMotionState == MotionState::HATTACK; }));
  guest.hero->SendEvent(STATE_PURSUE_ATTACK_AREA_START);
  guest.hero->SendEvent(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  // With a condition that never holds, Play is merely a wait of fixed length.
  Play([] { return false; }, 0.3f);  // until it has come back
  guest.hero->SendEvent(STATE_PURSUE_ATTACK_ACTION_START, {"LAttack,1"});
  // Checked with no Play in between: the state must have changed within the call itself, without a
  // round trip to the host.
  EXPECT_EQ(guest.hero->CurrentMotionState, MotionState::LATTACK);
}

TEST_F(MemberHeroesTest, CopiesGoEvenlyThoughNewsComesInJerks) {
  constexpr float kStep = 0.12f;  // of who runs, at 60 frames a second
  Pursuit pursuit;
  Vector3 copy, heard;
  for (int frame = 0; frame < 100; frame++) {
    World::Advance(1 / 60.0f);
    // News comes with each fourth frame, so the heard place leaps by 4 × 0.12 = 0.48 at a time and
    // stands still in between. The copy has to turn that into even steps.
    if (frame % 4 == 0) heard.x = static_cast<float>(frame) * kStep;
    const float before = copy.x;
    pursuit.StepTo(copy, heard);
    EXPECT_LE(copy.x, heard.x) << "he ran past himself";
    // After the first frames, in which the copy gets going, a step may lie between 0.06 and 0.18.
    // Merely following the news would give 0, 0, 0, 0.48.
    if (frame > 20) EXPECT_NEAR(copy.x - before, kStep, kStep / 2) << frame;
  }
  heard.x = copy.x + 8;  // the line has hung
  const float before = copy.x;
  World::Advance(1 / 60.0f);
  pursuit.StepTo(copy, heard);
  // Of the 8 that are missing, one frame may make up less than 1, so the copy catches up over
  // several frames.
  EXPECT_LT(copy.x - before, 1) << "he jumps";
}

TEST_F(MemberHeroesTest, ABlowReachesAFoeWhereItsPlayerSeesHim) {
  auto foe = MakeMonster();
  foe->GetHitAreaDatas.push_back({foe.get(), foe->m_EntityGo, Vector3::zero, 0.5f, "body"});
  foe->m_NetworkMonsterServer = SceneObject::Create("shared")->Add<NetworkMonsterServer>();
  BattleLogicManager::Instance()->AddEntity(foe.get());
  // Until a round trip has been measured the delay is 0, and there would be no difference between
  // where the foe is and where the guest sees him.
  ASSERT_TRUE(Play([&] { return host.state->SecondsThereAndBack() > 0; }));
  // The trail remembers the foe at z = 1, while the foe himself is moved on to z = 4 a moment
  // later. The blow reaches 1 and his body 0.5, together 1.5: enough for the remembered place, too
  // little for the present one.
  foe->m_NetworkMonsterServer->trail.Note({0, 0, 1});
  World::Advance(0.04f);
  foe->m_EntityGo->SetPosition({0, 0, 4});  // of which his guest hasn't heard

  // Strikes once around the origin and returns how many the blow has hit. The hero passed as a
  // temporary below lives until the whole check is done, so his handle holds during the call.
  auto hits = [](Handle<EntityPlayerMain> hero) {
    ActionAttackAreaEventData blow;
    blow.entity = hero;
    blow.points = {{{}, {}, AreaType::Sphere, {1, 0, 0}, 1}};
    BattleLogicManager::Instance()->StartAttack(hero, blow);
    BattleLogicManager::Instance()->UpdateAttack(blow);
    return hero->CurHitNum;
  };
  EXPECT_EQ(hits(host.hero.get()), 1);
  // This hero is tied to no shared object, so his blow is measured against the foe's present
  // place.
  EXPECT_EQ(hits(MakeHero().get()), 0) << "who plays here sees where he is";
}

// His copy here is still turning.
TEST_F(MemberHeroesTest, AShotFliesWhereItsPlayerHasAimed) {
  Data::XoqEmissionData shot;
  shot.set_name("shot");
  shot.set_existtime(1);
  // The emission is found by name: the list in info.xml and the group both say "shot", and the
  // data lies under that name in the same folder, with the path in lower case.
  const std::string folder = Lower("assets/data/xml/emissions/emission/");
  files[folder + "shot.bytes"] = shot.SerializeAsString();
  files[folder + "info.xml"] = "<info><e>shot</e></info>";
  auto group = MakeShared<Data::XoqEmissionGroupData>();
  group->add_datalist()->set_emissionname("shot");
  guest.hero->m_EntityGo->SetLocalEulerAngles({0, 90, 0});
  ASSERT_TRUE(Play([&] { return host.state->NetworkRotVariable.Value() > 89; }));
  // The aim of 90 degrees has already arrived; turning the copy back to z makes body and aim
  // disagree. A shot along x therefore shows that the aim was used.
  host.hero->m_EntityGo->SetForward(Vector3::forward);
  XoqEmissionGroup::Create(host.hero.get(), nullptr, group, "")->Tick(0.01f, 0.01f);
  EXPECT_GT(Scenes::Find("shot")->Forward().x, 0.99f);
}

TEST_F(MemberHeroesTest, AFoesBlowMissesWhoHasWalkedOutOfItAsHeSeesIt) {
  // Counts blows that landed. The hook is called on the one who strikes, not on the one who is
  // struck.
  struct Striker : EntityMonsterNormal {
    int32 hits = 0;
    void Hitted(Handle<EntityBase>, Ptr<Data::SkillHurt>) override { hits++; }
  };
  Put<Data::SkillHurt>("skill_hurt", {"id: 5 skill_level: 1 hitpower: -1"});
  data->loadSkillHurtData();
  auto foe = MakeMonster<Striker>();
  host.hero->GetHitAreaDatas = {{host.hero.get(), host.hero->m_EntityGo, Vector3::zero, 0.1f, "body"}};
  auto battle = BattleLogicManager::Instance();
  battle->AddEntity(host.hero.get());
  ASSERT_TRUE(Play([&] { return host.state->SecondsThereAndBack() > 0; }));
  const struct {
    float way;  // m
    // The blow reaches 0.1 and the body 0.1, together 0.2. Standing still he is hit, 0.3 away he
    // has escaped, and 3 is too far for the time that has passed, so it isn't accepted as an
    // escape and the hit counts.
    int32 hits;
  } cases[] = {{0, 1}, {0.3f, 0}, {3, 1}};  // nobody walks so far
  for (auto& each : cases) {
    host.hero->m_EntityGo->SetPosition({});
    ActionAttackAreaEventData blow;
    blow.entity = foe.get();
    blow.hurtID = 5;
    blow.points = {{{}, {}, AreaType::Sphere, {0.1f, 0, 0}, 0.1f}};
    battle->StartAttack(foe.get(), blow);
    battle->UpdateAttack(blow);
    // Comes too early to decide anything: the round trip hasn't passed yet, so the blow is kept.
    battle->UpdateHurts();
    host.hero->m_EntityGo->SetPosition({each.way, 0, 0});
    // Moves the clock without running a frame, so nothing from the room can move the hero in the
    // meantime.
    Time::time += static_cast<double>(host.state->SecondsThereAndBack());
    // Set to zero just before the deciding update. A blow that had landed at once instead of
    // waiting would leave 0 here and fail the first case.
    foe->hits = 0;
    battle->UpdateHurts();
    EXPECT_EQ(foe->hits, each.hits) << each.way;
  }
}

// He sees it fly later than the host, and what he does about it comes later still.
TEST_F(MemberHeroesTest, AMissileWaitsForWhoMayEscapeIt) {
  Put<Data::BattleRating>("battle_rating", {"rating_max: 100 damage_ratio: 100 injured_ratio: 100"});
  Put<Data::SkillHurt>("skill_hurt", {"id: 5 skill_level: 1 hitpower: -1 skill_ratio: 100 skill_ratio_type: 1"});
  data->loadSkillHurtData();
  auto dart = MakeShared<Data::XoqEmissionData>();
  dart->set_name("dart");
  dart->set_hurtid(5);
  dart->set_startspeed(9);
  dart->add_attackarea()->set_radius(0.1f);
  auto foe = MakeMonster();
  foe->monsterInfo->Kyv2NewCamp = Data::CampENERMY;
  foe->monsterInfo->SetLevel(10);
  foe->monsterInfo->RoleNetInfo().mutable_base_layer()->set_attack(400);
  AppGlobal::isInPvp = false;  // life is taken here
  BattleSceneManager::Instance()->GoTo(LevelStage::Running);
  EntityPlayerMain& hero = *host.hero;
  hero.GetHitAreaDatas = {{&hero, hero.m_EntityGo, Vector3::zero, 0.1f, "body"}};
  ASSERT_TRUE(Play([&] { return host.state->SecondsThereAndBack() > 0; }));
  const struct {
    Vector3 way;
    bool parries, hurts;
  } cases[] = {{{}, false, true}, {{0.3f, 0, 0}, false, false}, {{0, 0, 0.3f}, false, true}, {{}, true, false}};
  for (auto& each : cases) {
    SCOPED_TRACE(testing::Message() << each.way.x << " " << each.way.z << " " << each.parries);
    hero.m_EntityGo->SetPosition({});
    auto missile = XoqEmission::Create(foe.get(), nullptr, dart, "", {}, Vector3::forward, {}, Vector3::forward, {});
    missile->Start();
    // Filled up again for each case, so that a loss of life can only come from the missile of that
    // case.
    hero.roleInfo->SetHp(1000);
    hero.BeHittedByEmission(foe.get(), missile);
    EXPECT_EQ(hero.roleInfo->Hp(), 1000) << "before he has seen it";
    // Place and parry are set after the hit was reported but before its time is up. What counts is
    // how he stands when the hurt is decided.
    hero.m_EntityGo->SetPosition(each.way);
    hero.roleInfo->IsInBackEmission = each.parries;
    Time::time += static_cast<double>(host.state->SecondsThereAndBack());
    BattleLogicManager::Instance()->UpdateHurts();
    EXPECT_EQ(hero.roleInfo->Hp() < 1000, each.hurts);
  }
}

TEST_F(MemberHeroesTest, AMissileFliesToWhereItsHeroSeesItCome) {
  auto dart = MakeShared<Data::XoqEmissionData>();
  dart->set_name("dart");
  dart->set_appeartype(Data::LAUNCHER);
  dart->set_isautoforwardtoenermy(true);
  dart->set_startspeed(9);
  dart->set_existtime(2);
  auto foe = MakeMonster();
  const auto place = host.hero->m_EntityGo;
  place->SetPosition({0, 0, 9});
  ASSERT_TRUE(Play([&] { return host.state->SecondsThereAndBack() > 0; }));
  // Aimed while the hero stands at z = 9, which is the direction that the missile must not keep.
  auto missile = XoqEmission::Create(foe.get(), host.hero.get(), dart, "", {}, Vector3::forward, {}, {}, {});
  missile->Start();
  place->SetPosition({9, 0, 0});                                  // he ran on until he saw it
  const float seen = host.state->SecondsThereAndBack() + 0.001f;  // steps add up to a little less
  // This one step covers the whole round trip, and the missile must still be where it started when
  // it ends.
  missile->Tick(seen, seen);
  EXPECT_EQ(missile->object->Position(), Vector3::zero);
  place->SetPosition({0, 0, 9});
  // By now its course is fixed on x, where he stood when the wait ended, so his return to z = 9
  // doesn't turn it. At speed 9 half a second makes 4.5, a little more than the 4 asked for.
  missile->Tick(0.5f, 0.5f);
  EXPECT_GT(missile->object->Position().x, 4) << "he steps out of its way";
}

TEST_F(MemberHeroesTest, AMarkLiesWhereItsHeroSeesIt) {
  auto mark = MakeShared<Data::XoqEmissionData>();
  mark->set_name("mark");
  mark->set_appeartype(Data::ENERMY);
  mark->set_existtime(2);
  auto foe = MakeMonster();
  const auto place = host.hero->m_EntityGo;
  ASSERT_TRUE(Play([&] { return host.state->SecondsThereAndBack() > 0; }));
  auto emission = XoqEmission::Create(foe.get(), host.hero.get(), mark, "", {}, Vector3::forward, {}, {}, {});
  emission->Start();
  place->SetPosition({1, 0, 0});  // he ran on until he heard of it
  // The round trip isn't over, so the mark still goes with its hero, from 0 to 1.
  emission->Tick(0.01f, 0.01f);
  EXPECT_EQ(emission->object->Position().x, 1);
  const float seen = host.state->SecondsThereAndBack();
  // Uses up the rest of the round trip while he is still at 1. From here on the mark stays, and
  // his move to 3 leaves it behind.
  emission->Tick(seen, seen);
  place->SetPosition({3, 0, 0});
  emission->Tick(0.01f, 0.01f);
  EXPECT_EQ(emission->object->Position().x, 1) << "he steps out of it";
}

TEST_F(MemberHeroesTest, NobodyIsEverywhereAtOnce) {
  auto floor = SceneObject::Create("floor");
  floor->layer = TagManager::FloorLayer;
  // The floor is 20 wide around x = 50 and so spans 40 to 60: there is ground under 50 but none
  // under 9999.
  floor->SetPosition({50, -1, 0});
  floor->Add<BoxCollider>()->size = {20, 1, 20};
  auto says = [this](float x) {
    guest.hero->m_EntityGo->SetPosition({x, 0, 0});
    World::AdvanceFor(0.1f);
    // Waits until the claimed place has arrived at the host, so that a copy standing elsewhere has
    // refused it and not merely missed it. The numbers used are whole and small enough for a float
    // to hold exactly, which allows ==.
    EXPECT_TRUE(Play([&] { return host.state->NetworkPosVariable.Value().x == x; }));
    World::AdvanceFor(0.5f);
    return host.hero->GetPos().x;
  };
  EXPECT_EQ(says(50), 50);  // where his player begins
  EXPECT_EQ(says(9999), 50) << "there is nothing to stand on";
  DestroyNow(floor);
  // With the floor gone the claim still isn't taken over as it is. The bound leaves open where
  // exactly the copy ends up.
  EXPECT_LT(says(8888), 200);
}

TEST_F(MemberHeroesTest, TheHostDecidesOverLifeAndDeath) {
  guest.hero->roleInfo->SetHp(1);
  host.hero->roleInfo->SetHp(300);
  // Both sides were given different values, 1 and 300, and the host's is the one that stays.
  EXPECT_TRUE(Play([&] { return guest.hero->roleInfo->Hp() == 300; }));
  guest.role->UpdateHpServerRpc(0.5f);
  // Half of a full life of 1000 is added to the 300 that the host holds: 300 + 500 = 800.
  EXPECT_TRUE(Play([&] { return guest.hero->roleInfo->Hp() == 800; }));
  guest.hero->roleInfo->StartBS();  // the host hears of it later
  World::AdvanceFor(0.1f);
  // Multiplied crosswise to compare shares without dividing. His share must remain 800 of 1000,
  // whatever the rage does to the full amount.
  EXPECT_EQ(guest.hero->roleInfo->Hp() * 1000, guest.hero->roleInfo->HpMax() * 800) << "his bar jumps";

  host.hero->roleInfo->SetHp(0);
  EXPECT_TRUE(Play([&] { return guest.hero->CurrentMotionState == MotionState::DEAD; }));
  EXPECT_EQ(host.hero->CurrentMotionState, MotionState::DEAD);
  guest.role->JXSendEventparams(StateEventType::FSM_EVENT_REBORN, {});  // the dead say nothing
  World::AdvanceFor(0.2f);
  EXPECT_EQ(host.hero->CurrentMotionState, MotionState::DEAD);
}

// Whether a blow has broken another is decided where the other is.
TEST_F(MemberHeroesTest, WhoBreaksABlowGainsByItInHisOwnGame) {
  // The counter is static and may have been raised by earlier tests, so only the difference is
  // checked.
  const int32 breaks = QuestNetInfo::breakUse;
  auto endurance = guest.hero->roleInfo->ThisEnduranceSys();
  endurance->Init(0, false, 100, 0, -1);
  endurance->SetCurEndurance(0);
  for (Side* side : {&guest, &host}) {  // both see it
    side->hero->roleInfo->SetExtraReward(10, 5, 0);
    side->hero->TakeBreakReward();
  }
  // Both games claim the reward, and as the counter is common to both sides, counting it twice
  // would give 2. The endurance of 5 is the second value given to SetExtraReward, received once,
  // starting from 0.
  EXPECT_TRUE(Play([&] { return QuestNetInfo::breakUse == breaks + 1; }));
  EXPECT_EQ(endurance->CurEndurance(), 5);
}

TEST_F(MemberHeroesTest, InDuelsPlayersWaitForTheHostsOrder) {
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVP;
  guest.hero->SendEvent(StateEventType::FSM_EVENT_JOYSTICKMOVE);
  EXPECT_EQ(guest.hero->CurrentMotionState, MotionState::WALKING);  // where he goes is his own affair
  EXPECT_TRUE(Play([&] { return host.hero->CurrentMotionState == MotionState::WALKING; }));
  guest.hero->SendEvent(StateEventType::FSM_EVENT_SLEEP);
  // Still walking right after the call: in a duel the event goes to the host first, and only the
  // answer puts him to sleep.
  EXPECT_EQ(guest.hero->CurrentMotionState, MotionState::WALKING);
  EXPECT_TRUE(Play([&] { return guest.hero->CurrentMotionState == MotionState::SLEEP; }));
  EXPECT_EQ(host.hero->CurrentMotionState, MotionState::SLEEP);

  // Endurance goes the same way as life, from the host's copy to the guest's hero.
  host.hero->roleInfo->EnduranceLogic()->SetCurEndurance(7);
  EXPECT_TRUE(Play([&] { return guest.hero->roleInfo->EnduranceLogic()->CurEndurance() == 7; }));
  EXPECT_TRUE(Play([&] { return GameNetPortal::Instance()->PingText == "0 ms " && guest.state->LastRTT > 0; }));
}

// He has pressed in time, and rolls once the host has answered. Until then he doesn't see himself hit.
TEST_F(MemberHeroesTest, InDuelsABlowWaitsForWhoMayEscapeIt) {
  struct Foe : EntityMonsterNormal {
    int32 hits = 0;
    void Hitted(Handle<EntityBase>, Ptr<Data::SkillHurt>) override { hits++; }
  };
  Put<Data::SkillHurt>("skill_hurt", {"id: 5 skill_level: 1 hitpower: -1"});
  data->loadSkillHurtData();
  AppGlobal::m_MainPlayer = guest.hero.get();
  guest.hero->GetHitAreaDatas.push_back({guest.hero.get(), guest.hero->m_EntityGo, Vector3::zero, 1, "body"});
  auto battle = BattleLogicManager::Instance();
  battle->AddEntity(guest.hero.get());
  auto foe = MakeMonster<Foe>();
  ActionAttackAreaEventData blow;
  blow.entity = foe.get();
  blow.hurtID = 5;
  blow.points = {{{}, {}, AreaType::Sphere, {1, 0, 0}, 1}};
  // Returns all hits so far, not those of this strike alone: 1, then still 1 while the second is
  // held back, then 2.
  auto strike = [&] {
    battle->StartAttack(foe.get(), blow);
    battle->UpdateAttack(blow);
    battle->UpdateHurts();
    return foe->hits;
  };
  EXPECT_EQ(strike(), 1);
  // From here a blow against him is held for a while instead of landing in the same pass, as the
  // first one did.
  guest.state->AwaitEscape();
  EXPECT_EQ(strike(), 1);
  // Moves only the clock, far enough for the wait to be over. The next UpdateHurts then lands the
  // kept blow with no new strike.
  Time::time += 1;
  battle->UpdateHurts();
  EXPECT_EQ(foe->hits, 2);
}

// Nobody hurts him until it has begun: life is taken where the host sees him.
TEST_F(MemberHeroesTest, RageBeginsInDuelsToo) {
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVP;
  for (EntityPlayerMain* hero : {guest.hero.get(), host.hero.get()}) {
    hero->m_BSGO = SceneObject::Create("rage", hero->m_EntityGo);
    hero->BSController = hero->m_EntityGo->Add<BSController>();
    hero->BSController->player = hero;
  }
  host.hero->bIsNetPlayer = true;
  World::Advance(0.01f);
  // The message names the guest's hero alone. The host's copy has to get into BS through the room,
  // and neither may be hurt from then on.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartBS, 0, Handle<EntityPlayerMain>(guest.hero.get()));
  for (EntityPlayerMain* hero : {guest.hero.get(), host.hero.get()})
    EXPECT_TRUE(Play([&] { return hero->CurrentMotionState == MotionState::BS && !hero->IsCanbeHurt(); }));
}

// However often his game says that he uses it.
TEST_F(MemberHeroesTest, ABondHealsAsOftenAsItsRestAllows) {
  Put<Data::Yoke>("yoke", {"id: 1 cd: 30000"});
  Put<Data::Entry>("entry", {"id: 10 trigger_event: 23 entry_type: 3 entry_pram: 10"});
  Put<Data::FunctionEntry>("function_entry", {"id: 10 function_type: 34 variable_pram: 100 variable_type: 2"});
  auto item = MakeShared<EntryItem>(data->GetEntryById(10), 100);
  EntryControl::SoulcoreEntries affixes;
  // Stored under YokePos and 1, the same pair that the call in the loop names.
  affixes[EntryControl::YokePos][1].push_back(item);
  host.hero->roleInfo->EntryControl()->InitEntryControl({}, affixes, {});
  int32 heals = 0;
  // Runs by game time and not by passes. A pass takes a little over 0.9 seconds, so he claims the
  // bond about a hundred times, and only 4 of these may heal.
  for (const double end = Time::unscaledTime + 100; Time::unscaledTime < end;) {
    // Back to 1 in each pass, so that a heal shows as more than 1 and is counted in its own pass
    // only.
    host.hero->roleInfo->SetHp(1);
    guest.role->JXSendOnUseSoulcoreInlaySkillServerRpc(EntryControl::YokePos, 1);
    Play([] { return false; }, 0.02);
    World::AdvanceFor(0.9f);
    heals += host.hero->roleInfo->Hp() > 1;
  }
  EXPECT_EQ(heals, 4);  // one of them half a rest too early, as over a slow line
}

TEST_F(MemberHeroesTest, EverybodySeesWhomAnAffixGetsUpAgain) {
  Put<Data::EffectCfg>("effectCfg", {"id: 1 name: 'heal' path: 'heal.prefab'"});
  Put<Data::Entry>("entry",
                   {"id: 10 trigger_event: 8 condition1: 27 condition1_pram: '1' entry_type: 3 entry_pram: 10"});
  Put<Data::FunctionEntry>("function_entry", {"id: 10 function_type: 18 variable_pram: 100"});
  // Makes up a template for a path that has no asset, so the effect can appear without its prefab.
  // The hook is static and is taken out again at the end of the test.
  ResourceManager::makeMissing = [](const std::string& path) { return SceneObject::CreateTemplate(path); };
  ResourceManager::Instance()->Init();
  World::AdvanceFor(5);
  // Only the host's copy gets the affix, so whatever the guest's side shows of it has come through
  // the room.
  host.hero->roleInfo->EntryControl()->AddEntryTTOB(MakeShared<EntryItem>(data->GetEntryById(10), 100), false);
  host.hero->roleInfo->SetHp(0);
  host.hero->roleInfo->EntryControl()->OnEnityDie();
  Play([] { return false; }, 0.3f);
  EXPECT_EQ(host.hero->roleInfo->Hp(), 100);
  // Both sides live in the same scene, so two effects mean one for each game.
  EXPECT_EQ(Scenes::FindComponents<EffectPrefabCtrl>().size(), 2u);
  ResourceManager::makeMissing = nullptr;
}

// The page that tells of the lost room asks him to stand still.
TEST_F(MemberHeroesTest, WhoHasGoneWithHisRoomStandsStill) {
  AppGlobal::m_MainPlayer = guest.hero.get();
  guest.hero->CurrentMotionState = MotionState::LATTACK;
  // He is in the middle of a blow and his controller is gone already; standing still has to work
  // without it.
  guest.hero->m_ActorCtrl = nullptr;
  EXPECT_NO_THROW(Heroes::StandStill());
  // The hero belongs to the fixture and is destroyed with it, so the static main player mustn't go
  // on pointing to him.
  AppGlobal::m_MainPlayer = nullptr;
}

// Adds a combo to the two members: the first light press plays "slash", the second "cut". The data
// is put in place in the constructor, which runs before SetUp, so it is there when the heroes are
// made.
class MemberBlows : public MemberHeroesTest {
 protected:
  MemberBlows() {
    Put<Data::SkillCombo>("skill_combo", {"id: 1001 job: 1003 combo_value: '1' trigger_type: 1 skill_id: 11",
                                          "id: 1002 job: 1003 combo_value: '2' trigger_type: 1 skill_id: 12"});
    Put<Data::SkillUpgrade>("skill_upgrade", {"id: 11 level: 1 actions: 'slash'", "id: 12 level: 1 actions: 'cut'"});
    data->loadSkillUpgradeData();
  }
  // What both see a moment later, or once a busy machine has told them.
  std::string SeenFor(const std::string& expected) {
    std::string seen;
    // Runs at least 40 frames even if the expected names show at once, so a wrong blow that begins
    // a little later is still noticed. If they don't show, it goes on for up to 1000 frames and
    // then returns what it saw last.
    for (int32 frames = 0; frames < 40 || (frames < 1000 && seen != expected); frames++) {
      // The relay works in real time, so the loop has to let real time pass as well and not just
      // move the game's clock.
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      World::Advance(0.005f);
      seen.clear();
      // The guest comes first: "slash cut " would mean that the host's copy is already one blow
      // ahead.
      for (auto* side : {&guest, &host}) {
        side->hero->Update();
        seen += side->hero->m_ActorCtrl->m_AnimCtrl->NowAnimName() + " ";
      }
    }
    return seen;
  }
};

TEST_F(MemberBlows, OnePressIsOneBlowForEverybody) {
  for (auto* side : {&guest, &host}) side->hero->roleInfo->InitRole3ComboSkill(0);
  for (auto state : {GameAppState::BattlePVE, GameAppState::BattlePVP}) {  // a team, a duel
    GameAppStateManager::mCurrentGameAppState = state;
    guest.hero->SendEvent(StateEventType::STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
    EXPECT_EQ(SeenFor("slash slash "), "slash slash ");
    // Opens the way to the second blow in both games, as the next press continues the combo only
    // after this.
    for (auto* side : {&host, &guest})  // each from the blow that it shows
      side->hero->SendEvent(StateEventType::STATE_ACTION_EVENT_WAITINPUT_FINISH);
    guest.hero->SendEvent(StateEventType::STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
    EXPECT_EQ(SeenFor("cut cut "), "cut cut ");
    // Ends the blow on each side by itself, so that the duel starts from the first blow again.
    for (auto* side : {&guest, &host}) side->hero->SendEventLocal(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);
  }
}

// His press may come to the others before their copy of his blow accepts one, or after it.
TEST_F(MemberBlows, OthersShowTheBlowThatHisGameBegins) {
  using enum StateEventType;
  for (auto* side : {&guest, &host}) side->hero->roleInfo->InitRole3ComboSkill(0);
  guest.hero->SendEvent(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  EXPECT_EQ(SeenFor("slash slash "), "slash slash ");
  // He presses while input is being collected, and the next event turns the kept press into "cut".
  // The host's copy has had neither of these events from its own animation, yet must show the
  // same.
  guest.hero->SendEvent(STATE_ACTION_EVENT_WAITINPUT_START);
  guest.hero->SendEvent(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  guest.hero->SendEvent(STATE_ACTION_EVENT_WAITINPUT_IMME);
  EXPECT_EQ(SeenFor("cut cut "), "cut cut ");
  // The copy now reaches that point by itself, late. It must neither begin "cut" again nor go on
  // to another blow.
  host.hero->SendEvent(STATE_ACTION_EVENT_WAITINPUT_IMME);  // it has begun already
  EXPECT_EQ(SeenFor("cut cut "), "cut cut ");
}

// Copies may be ahead: they would stand for a moment before the next blow.
TEST_F(MemberBlows, HisOwnGameSaysWhenABlowIsOver) {
  constexpr auto kOver = StateEventType::STATE_EVENT_ANIMATION_PLAY_END;
  for (auto* side : {&guest, &host}) side->hero->roleInfo->InitRole3ComboSkill(0);
  guest.hero->SendEvent(StateEventType::STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  EXPECT_EQ(SeenFor("slash slash "), "slash slash ");
  host.hero->SendEvent(kOver);
  // The copy's own end of the animation is ignored: it keeps the blow until the guest's game has
  // ended it.
  EXPECT_EQ(host.hero->CurrentMotionState, MotionState::LATTACK);
  guest.hero->SendEvent(kOver);
  EXPECT_TRUE(Play([this] { return host.hero->CurrentMotionState == MotionState::IDLE; }));
}

// Over an uneven line what his game tells may come long after the press.
TEST_F(MemberBlows, ABlowThatIsToldLateDoesNotBeginAnew) {
  using enum StateEventType;
  for (auto* side : {&guest, &host}) side->hero->roleInfo->InitRole3ComboSkill(0);
  host.hero->SendEventLocal(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  // The copy began on its own and is half a second into its blow when the guest's game begins the
  // same one below. It must be taken as that blow and not as a further one.
  World::AdvanceFor(0.5f);
  host.hero->SendEventLocal(STATE_ACTION_EVENT_WAITINPUT_FINISH);  // a blow that begins anew accepts none yet
  guest.hero->SendEventLocal(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  EXPECT_EQ(SeenFor("slash slash "), "slash slash ");
  // Stays within the host's game, so whether "cut" follows depends only on how far the copy had
  // kept its blow.
  host.hero->SendEventLocal(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  host.hero->Update();
  EXPECT_EQ(host.hero->m_ActorCtrl->m_AnimCtrl->NowAnimName(), "cut");
}

// Over an uneven line a copy may accept a press that came too early for his own game.
TEST_F(MemberBlows, APressThatHisGameRefusedAddsNoBlow) {
  using enum StateEventType;
  for (auto* side : {&guest, &host}) side->hero->roleInfo->InitRole3ComboSkill(0);
  host.hero->SendEventLocal(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  host.hero->SendEventLocal(STATE_ACTION_EVENT_WAITINPUT_START);
  // For the guest this is the first press and begins "slash". The copy is already in that blow and
  // collecting input, so it could take the same press for the second one.
  guest.hero->SendEvent(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  EXPECT_EQ(SeenFor("slash slash "), "slash slash ");
  // Would turn a kept press into "cut" at once, so both still showing "slash" proves that neither
  // game has kept one.
  for (auto* side : {&guest, &host}) side->hero->SendEventLocal(STATE_ACTION_EVENT_WAITINPUT_IMME);
  EXPECT_EQ(SeenFor("slash slash "), "slash slash ");
}

// The host says who is held, and who rides. Until his own game has heard of it, it tells of blows.
TEST_F(MemberBlows, WhoIsCarriedStaysThereWhateverHisPlayerPresses) {
  for (auto* side : {&guest, &host}) side->hero->roleInfo->InitRole3ComboSkill(0);
  auto giant = MakeHero();
  ASSERT_TRUE(Hold(giant.get(), *host.hero));
  for (const char* state : {MotionState::GRAB, MotionState::RIDING}) {
    // Set directly on the host's copy, as the host is the one who decides on it. The guest's hero
    // isn't told and goes on striking.
    host.hero->CurrentMotionState = state;
    for (auto press : {StateEventType::STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS,
                       StateEventType::STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS}) {
      guest.hero->SendEvent(press);
      // Used only to let the press arrive, and the result is dropped: what counts is the state of
      // the copy afterwards.
      SeenFor("slash TestGrab ");
      EXPECT_EQ(host.hero->CurrentMotionState, state);
    }
    // The giant must still have hold of him too; a blow that got through could free him even if
    // his state looked right.
    EXPECT_TRUE(giant->GrabEntity);
    // Ends the guest's blow, so that the presses of the next round begin one anew.
    guest.hero->SendEventLocal(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);
  }
}

}  // namespace
