/*
 * Hands hand-made events straight to ActionEventHandler and checks what they change on the hero,
 * on monsters and in the scene. An event acts on the entity it points to, and a matching end or
 * reset call takes the change back. Several tests change the lock target or the event between the
 * two calls, because the handler has to undo what it did and not what the new state suggests. The
 * effects that need time run in World::Advance, and a few tests drive QTEManager, AdditiveMove and
 * FlyingHurtCtrl directly.
 */
#include "battle/action/ActionEventHandler.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/AttackEventData.h"
#include "battle/action/NormalEventData.h"
#include "battle/action/PlayEventData.h"
#include "battle/flow/BattleLogicManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "player/QTEManager.h"
#include "player/moves/FlyingHurtCtrl.h"
#include "tests/battle/Battle.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

using Name = EventNameType;

// Gives each test a new handler, hero and rat. Tests that need them known to BattleLogicManager,
// or the hero as main player, arrange that themselves.
class ActionHandlerTest : public BattleTest {
 protected:
  const Handle<ActionEventHandler> handler = SceneObject::Create("handler")->Add<ActionEventHandler>();
  std::unique_ptr<EntityPlayerMain> hero = MakeHero();
  std::unique_ptr<EntityMonsterNormal> rat = MakeMonster();
};

// Reads each state back as a number after playing and after resetting. Not everything is undone:
// the HP limit stays at 50 and the global string stays set. For "door,7" the key is "door" and the
// value "7", so the size read is 1.
TEST_F(ActionHandlerTest, SingleEventsActAndAreUndone) {
  const struct {
    Name name;
    const char* param;
    float (*read)(EntityBase& entity);
    float played, reset;
  } cases[] = {
      {Name::INVINCIBLE_OPEN, "", [](EntityBase& e) -> float { return e.GetUnitInfo()->IsInvincible; }, 1, 0},
      {Name::ENABLE_IN_AIR, "", [](EntityBase& e) -> float { return e.GetUnitInfo()->IsInAir; }, 1, 0},
      {Name::DISABLE_CHECK_FLOOR, "", [](EntityBase& e) -> float { return e.CheckFloor; }, 0, 1},
      {Name::ROTATE_SPEED, "90", [](EntityBase& e) { return e.GetUnitInfo()->RotateSpeed; }, 90, 0},
      {Name::LocKEntityHP, "50", [](EntityBase& e) -> float { return e.GetUnitInfo()->LimiteHp; }, 50, 50},
      {Name::ENTER_BLOCK_STATUS, "1,guard", [](EntityBase& e) -> float { return e.GetUnitInfo()->IsBlocking; }, 1, 0},
      {Name::Grab_Enemy, "", [](EntityBase& e) -> float { return e.startGrab; }, 1, 0},
      {Name::SET_GLOBAL_STRING, "door,7",
       [](EntityBase& e) { return static_cast<float>(e.mGlobalStrValue["door"].size()); }, 1, 1},
  };
  for (auto& [name, param, read, played, reset] : cases) {
    SCOPED_TRACE(NameOf(name));
    ActionNormalOneEventData event;
    event.eventName = name;
    event.param = param;
    // The event has no entity yet; the handler must ignore it and not reach through the empty
    // handle.
    handler->PlayNormalOneEvent(event);  // nobody's
    event.entity = rat.get();
    handler->PlayNormalOneEvent(event);
    EXPECT_EQ(read(*rat), played);
    handler->ResetNormalOneEvent(event);
    EXPECT_EQ(read(*rat), reset);
  }
}

// The zone lasts 0.5 s, reaches 2 around its place and throws over a distance of 3 in 0.1 s. The
// rat stands at z = 1 and looks along +z, so it ends near 1 - 3 = -2, well below the -1 that is
// checked.
TEST_F(ActionHandlerTest, ThrowsBackWhoeverComesNear) {
  BattleLogicManager::Instance()->AddEntity(rat.get());
  rat->m_EntityGo->tag = "Monster";
  rat->m_EntityGo->SetPosition({0, 0, 1});
  rat->m_EntityGo->Add<CharacterController>();
  rat->m_ActorCtrl->additiveMove = rat->m_EntityGo->Add<AdditiveMove>();
  rat->m_ActorCtrl->additiveMove->SetEntity(rat.get());
  rat->CheckFloor = false;
  auto zone = MakeShared<ReleEntityData>();
  zone->ransformName = "hero";
  zone->camp = Data::CampENERMY;
  zone->duration = 0.5f;
  zone->releDis = 3;
  zone->releTime = 0.1f;
  zone->releArea = 2;
  ActionNormalOneEventData event;
  event.eventName = Name::RelelEntity;
  event.releEntityData = zone;
  event.entity = hero.get();
  handler->PlayNormalOneEvent(event);
  // At 0.4 s the throw is over but the zone, lasting 0.5 s, is still there; 0.3 s more takes it
  // past its end, and its object "Repel" must be gone.
  World::AdvanceFor(0.4f);
  EXPECT_LT(rat->GetPos().z, -1);  // away from where it looks
  EXPECT_TRUE(Scenes::Find("Repel"));
  World::AdvanceFor(0.3f);
  EXPECT_FALSE(Scenes::Find("Repel"));
}

// One event object serves two monsters in turn, and its entity is changed while the first lock
// still runs. When the second is over, each lock has to be released on the monster it was set on,
// not on whoever the event points to by then.
TEST_F(ActionHandlerTest, EachMonsterForgetsItsOwnForcedTarget) {
  auto other = MakeMonster(), victim = MakeMonster(kBoss);
  auto battle = BattleLogicManager::Instance();
  // Each gets its own FightObjId and all share one camp, so that the victim is found as a member
  // of the monster's own camp.
  for (uint64 id = 1; auto* entity : {rat.get(), other.get(), victim.get()}) {
    entity->monsterInfo->FightObjId = id++;
    entity->monsterInfo->Kyv2NewCamp = Data::CampENERMY;
    battle->AddEntity(entity);
  }
  ActionNormalOneEventData event;
  event.eventName = Name::ForceLockEntity;
  event.param = std::to_string(kBoss);
  event.anotherParam = "0;1;1";  // of its own camp, for a second
  for (auto* monster : {rat.get(), other.get()}) {
    event.entity = monster;
    handler->PlayNormalOneEvent(event);
    EXPECT_TRUE(monster->forceLockEntity);
  }
  // Goes past the one second that the lock lasts, with 0.2 s to spare.
  World::AdvanceFor(1.2f);
  EXPECT_FALSE(rat->forceLockEntity);
  EXPECT_FALSE(other->forceLockEntity);
}

TEST_F(ActionHandlerTest, AWeakMonsterFreesNobodyButItself) {
  auto far = MakeMonster(kBoss), near = MakeMonster(kBoss);
  // Puts the near monster into the QTE state first. Moving the far one on to its next stage must
  // leave this alone, although both are of the same kind.
  QTEManager::Instance()->CheckQTEArea(near.get(), Vector3::zero, 4, 0);
  ActionNormalOneEventData event;
  event.eventName = Name::NEXT_HP_STAGE;
  event.param = "1";
  event.entity = far.get();
  handler->PlayNormalOneEvent(event);
  EXPECT_EQ(far->monsterInfo->CurHpStage, 2);
  EXPECT_EQ(near->monsterInfo->CurHpStage, 1);  // the hero may still finish or mount it
}

// The near monster makes an offer and the far one, at a distance of 9 against the 4 that is
// passed, makes none. Checked in turn for three frames, the far one must not withdraw the near
// one's offer, or the hero would get an offer and an exit in every frame.
TEST_F(ActionHandlerTest, WhoReelsFarAwayTakesNoOfferFromTheHero) {
  AppGlobal::m_MainPlayer = hero.get();
  auto near = MakeMonster(kBoss), far = MakeMonster(kBoss);
  far->m_EntityGo->SetPosition({9, 0, 0});
  int offers = 0, ends = 0;
  using Bus = MessageDispatcher<MsgConst>;
  // Named variables, since the same objects are needed again to remove the listeners. They refer
  // to local counters and so must be removed before the test returns; the checks above that are
  // EXPECTs, which do not leave early.
  const Action<const Message<MsgConst>&> offered = [&](auto&) { offers++; }, ended = [&](auto&) { ends++; };
  Bus::AddListener(MsgConst::Msg_EnterInteracArea, offered);
  Bus::AddListener(MsgConst::Msg_ExitInteracArea, ended);
  for (int frame = 0; frame < 3; frame++)
    for (auto* monster : {near.get(), far.get()}) QTEManager::Instance()->CheckQTEArea(monster, Vector3::zero, 4, 0);
  EXPECT_EQ(offers, 1);
  EXPECT_EQ(ends, 0);
  Bus::RemoveListener(MsgConst::Msg_EnterInteracArea, offered);
  Bus::RemoveListener(MsgConst::Msg_ExitInteracArea, ended);
}

TEST_F(ActionHandlerTest, SwitchesThingsOffAndOnAgain) {
  auto gate = SceneObject::Create("gate");
  ActionNormalOneEventData event;
  event.eventName = Name::SET_SCEENACTION;
  event.entity = rat.get();
  event.param = "gate";
  // Off comes first on purpose: the second round has to find "gate" by its name while it is
  // switched off.
  for (bool isOn : {false, true}) {
    event.anotherParam = isOn ? "1" : "0";
    handler->PlayNormalOneEvent(event);
    EXPECT_EQ(gate->ActiveSelf(), isOn);
  }
}

// While it is held, the rat's floor check is off. Nobody calls EndGrab when the holder is
// destroyed, so the held one has to notice that by itself in its next step, or it would hang in
// the air for good.
TEST_F(ActionHandlerTest, WhoIsHeldComesFreeWhenItsHolderHasGone) {
  auto move = rat->m_ActorCtrl->additiveMove = rat->m_EntityGo->Add<AdditiveMove>();
  move->SetEntity(rat.get());
  move->HandleGrab(hero.get());
  World::Advance(0.02f);
  EXPECT_FALSE(rat->CheckFloor);
  hero.reset();
  World::Advance(0.02f);
  EXPECT_TRUE(rat->CheckFloor);
}

// No hurt data is put in place, so the landing finds none to apply. It must still clear
// GrabEntity.
TEST_F(ActionHandlerTest, WhoIsThrownLandsThoughNoTableSaysHowItHurts) {
  auto flight = rat->m_EntityGo->Add<FlyingHurtCtrl>();
  flight->SetEntity(rat.get());
  rat->GrabEntity = hero.get();
  flight->StartFlying(0);
  World::AdvanceFor(1.4f);
  EXPECT_FALSE(rat->GrabEntity);
}

// Starting the attack opens the current lock target to a hit in return. The target is cleared
// before the end, so the end has to remember whom it opened; asking for the lock target again
// would leave the hero open.
TEST_F(ActionHandlerTest, NobodyStaysOpenToHitsWhenTheAttackerTurnsToAnother) {
  ActionAttackAreaEventData attack;
  attack.entity = rat.get();
  attack.isHitReturn = true;
  rat->SetLockTarget(hero.get());
  handler->StartPlayAttackAreaEvent(attack);
  EXPECT_TRUE(hero->roleInfo->CanHitReturn);
  rat->SetLockTarget(nullptr);
  handler->EndPlayAttackAreaEvent(attack);
  EXPECT_FALSE(hero->roleInfo->CanHitReturn);
}

TEST_F(ActionHandlerTest, AnInterruptedAttackNoLongerMayBeBrokenOff) {
  ActionNormalAreaEventData event;
  event.eventName = AreaEventNameType::PURSUE_ATTACK_HEAVY_START;
  event.entity = hero.get();
  handler->StartNormalAreaEvent(event);
  EXPECT_TRUE(hero->AllowBreak);
  // An interrupted action gets a reset and no end, so the reset alone has to take AllowBreak back.
  handler->ResetNormalAreaEvent(event);
  EXPECT_FALSE(hero->AllowBreak);
}

// The names are a list with commas. The tail hangs below "body", yet "rat/tail" finds it, so the
// steps between may be left out. There are no wings, and a part that is not found must not keep
// the others from being hidden.
TEST_F(ActionHandlerTest, ShowsAndHidesParts) {
  auto root = rat->m_EntityGo;
  auto tail = SceneObject::Create("tail", SceneObject::Create("body", root));
  ActionNormalAreaEventData event;
  event.eventName = AreaEventNameType::HIDE_ENTITY_OBJ;
  event.entity = rat.get();
  event.anotherParam = "-1";
  event.param = "rat/tail,rat/wings";
  handler->StartNormalAreaEvent(event);
  EXPECT_FALSE(tail->ActiveSelf());
  EXPECT_TRUE(root->ActiveSelf());
  handler->EndNormalAreaEvent(event);
  EXPECT_TRUE(tail->ActiveSelf());
  // With "role" the whole figure disappears but the root stays active, since the entity's own
  // components sit on it. The tail is therefore checked through its parents and not by its own
  // switch.
  event.param = "role";
  handler->StartNormalAreaEvent(event);
  EXPECT_FALSE(tail->ActiveInHierarchy());
  EXPECT_TRUE(root->ActiveSelf());
}

// An entity in a skill preview ignores events that change the fight, such as invincibility, but
// takes those that shape its movement, such as the motion scale.
TEST_F(ActionHandlerTest, PreviewsTakeNoPartInTheFight) {
  ActionNormalOneEventData event;
  event.eventName = Name::INVINCIBLE_OPEN;
  event.entity = hero.get();
  hero->isSkillPerformance = true;
  handler->PlayNormalOneEvent(event);
  EXPECT_FALSE(hero->roleInfo->IsInvincible);

  ActionSetMotionScaleEventData scale;  // but they look as they should
  scale.entity = hero.get();
  scale.scale = 3;
  handler->SetMotionScale(scale);
  EXPECT_EQ(hero->m_ActorCtrl->mRootMotionCtrl->motionScale, 3);
  handler->ResetMotionScale(scale);
  EXPECT_EQ(hero->m_ActorCtrl->mRootMotionCtrl->motionScale, 1);
}

TEST_F(ActionHandlerTest, WhoWalksThroughATargetMeetsItAgain) {
  AppGlobal::m_MainPlayer = hero.get();
  auto other = MakeMonster();
  for (auto& body : {hero->m_EntityGo, rat->m_EntityGo, other->m_EntityGo}) body->Add<CharacterController>();
  // Puts both in their places and walks the hero 50 steps of 0.1 along z. Unhindered he gets to 5;
  // if the rat at 3 stops him, he stays below 3.
  auto isBlocked = [&] {
    hero->m_EntityGo->SetPosition({0, 0, 0});
    rat->m_EntityGo->SetPosition({0, 0, 3});
    World::Advance(0.02f);
    for (int32 steps = 0; steps < 50; steps++) hero->m_EntityGo->Get<CharacterController>()->Move({0, 0, 0.1f});
    return hero->GetPos().z < 3;
  };
  // Far off to the side, so that only the rat can be in the way.
  other->m_EntityGo->SetPosition({40, 0, 0});
  EXPECT_TRUE(isBlocked());
  ActionNormalAreaEventData event;
  event.eventName = AreaEventNameType::IGNORE_COLLIDE;
  event.entity = hero.get();
  hero->SetLockTarget(rat.get());
  handler->StartNormalAreaEvent(event);
  EXPECT_FALSE(isBlocked());
  // The end must restore the collision with the rat, for which it was switched off. Going by the
  // lock target of this moment, it would restore it for the wrong one, and the hero could walk
  // through the rat from then on.
  hero->SetLockTarget(other.get());  // he aims at somebody else meanwhile
  handler->EndNormalAreaEvent(event);
  EXPECT_TRUE(isBlocked());
}

}  // namespace
