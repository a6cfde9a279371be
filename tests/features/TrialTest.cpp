/*
 * Plays runs of the trial against a local server, from the lobby through doors, bosses and the
 * store to the result, and also breaks them off and takes them up again. The helpers build on each
 * other: Begin() sets out and waits for three doors, and WinLayer() kills the bosses behind one
 * and waits until the doors are shown again. The run lives in objects shared by the whole game,
 * above all TTOBManager, the store and the main player. Tests read their results there and also
 * write to them to bring about rare moments.
 */
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_quest.pb.h"
#include "core/UIMsg.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "engine/physics/Collider.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/friends/FriendNetInfo.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "features/rooms/GameNetPortal.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveControl.h"
#include "features/trial/TheTrialOfBraveDoor.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "features/trial/TheTrialOfBraveTree.h"
#include "features/trial/WarriorTrialBuffVo.h"
#include "features/trial/fight/TTOBFightUIScreen.h"
#include "features/trial/fight/TTOBInstanceResultControl.h"
#include "features/trial/fight/TTOBInstanceResultScreen.h"
#include "features/trial/fight/TTOBTempBreakControl.h"
#include "features/trial/fight/TTOBTempBreakScreen.h"
#include "features/trial/store/TheTrialOfBraveStoreControl.h"
#include "features/trial/store/TheTrialOfBraveStoreScreen.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Trials.h"
#include "tests/features/Growth.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/widgets/MainButton.h"

namespace {

class Trial : public Growth {
 protected:
  static Ptr<TTOBManager> Manager() { return TTOBManager::Instance(); }

  // Waits for a screen and its control, then gives it another second to settle. It returns a
  // value, so it can't use ASSERT; if the screen doesn't come, the test is marked as failed and
  // the caller gets an empty handle.
  template <class T>
  static Handle<T> Opened() {
    EXPECT_TRUE(Play([] { return GameUIRoots::Get<T>() && GameUIRoots::Get<T>()->control; }, 30));
    World::AdvanceFor(1);
    return GameUIRoots::Get<T>();
  }

  // Goes through the lobby to the click that starts the run and returns at once. Callers wait for
  // the state they need, which lets a test step in before the doors are there.
  static void SetOut() {
    Manager()->TheTrialOfBraveEnter();
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<TheTrialOfBraveScreen>()); }, 30));
    World::AdvanceFor(1);
    Store()->TTOBDiff = 1;
    auto& lobby = *GameUIRoots::Get<TheTrialOfBraveScreen>()->control;
    lobby.friendCheck->SetActive(true);  // as in a room
    ASSERT_TRUE(Click(lobby.friendOKBtn));
  }
  // Friends, images and channels stand before him.
  Handle<TheTrialOfBraveControl> InOwnRoom() {
    // Must be set before the lobby opens, so that his room is made on the local relay.
    ProxyUser::Instance()->Relay.server = "127.0.0.1:" + std::to_string(server.GetPorts().relay);
    Manager()->TheTrialOfBraveEnter();
    auto lobby = Opened<TheTrialOfBraveScreen>()->control;
    EXPECT_TRUE(Play([] { return !Store()->invatesDic.Or(Proto::CS::IT_TTOBImage).empty(); }));
    // Sends the message of a room being entered directly, then waits until the portal has a user
    // for him.
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOB_RoomIn, 0, Args{std::string("Ring"), std::string(), 1, 1});
    EXPECT_TRUE(Play([] { return static_cast<bool>(GameNetPortal::Instance()->LocalUser()); }));
    lobby->friendCheck->SetActive(true);  // behind a walk through the scene
    return lobby;
  }
  // The hero stands before the doors of the first layer.
  static void Begin() {
    // A failed ASSERT leaves only the function it stands in. The wrapper passes that on, so nobody
    // waits for doors of a run that has not begun.
    ASSERT_NO_FATAL_FAILURE(SetOut());
    ASSERT_TRUE(Play([] { return Manager()->doors.size() == 3; }, 30));
  }

  // Gives the first boss among the hero's enemies, or null. Waits use it to see that a fight has
  // begun, and loops to see that it is over.
  static Handle<EntityMonsterNormal> Boss() {
    for (auto& entity : BattleLogicManager::Instance()->GetEnermy(AppGlobal::m_MainPlayer))
      if (auto monster = entity.As<EntityMonsterNormal>(); monster && monster->monsterInfo->IsBoss()) return monster;
    return nullptr;
  }
  static void KillBosses(Handle<TheTrialOfBraveDoor> door) {
    door->DoorEnter();
    ASSERT_TRUE(Play([] { return static_cast<bool>(Boss()); }, 30));
    World::AdvanceFor(0.5f);
    // A layer may have several bosses. Each round asks for one anew, and the loop ends because a
    // boss that has died is no longer found.
    while (auto boss = Boss()) {
      boss->monsterInfo->SetHp(0);
      boss->logicDie();
    }
  }
  // The door must belong to the present layer. Afterwards the doors lead to the next one and have
  // to be fetched from the manager again.
  static void WinLayer(Handle<TheTrialOfBraveDoor> door) {
    ASSERT_NO_FATAL_FAILURE(KillBosses(door));
    ASSERT_TRUE(Play([] { return Manager()->doors[0]->object->ActiveInHierarchy(); }, 30));  // they open again
  }
};

TEST_F(Trial, LayersBringCoinsForTheStoreAndARunOutlivesTheConnection) {
  const int64 gold = Count(1001);
  Begin();
  EXPECT_EQ(Count(1001), gold - 500);  // the ticket
  WinLayer(Manager()->doors[0]);
  const int32 coins = Store()->TTOBStoreCoin(), score = Manager()->SurplusTime;
  EXPECT_GT(coins, 0);
  EXPECT_GT(score, 0);

  auto hero = AppGlobal::m_MainPlayer;
  // The store is moved right in front of the hero instead of having him walk there; the short step
  // after it lets the game notice that he is near.
  Manager()->store->object->SetPosition(hero->GetPos() + hero->GetForward());
  World::Advance(0.02f);

  // What the boss has dropped is listed when the player breaks off. The store behind that page stays shut.
  EXPECT_TRUE(GameUI::Show<TTOBTempBreakScreen>()->control->dropObj->ActiveInHierarchy());
  // The same key at the same place opens the store a moment later, so the page above is the only
  // reason why nothing may happen here.
  Hands::Press('f');
  World::AdvanceFor(0.5f);
  EXPECT_FALSE(GameUIRoots::Get<TheTrialOfBraveStoreScreen>());
  GameUIRoots::Close<TTOBTempBreakScreen>();
  World::Advance(0.02f);

  Hands::Press('f');
  Handle<TheTrialOfBraveStoreScreen> shop;
  ASSERT_TRUE(Play([&] { return static_cast<bool>(shop = GameUIRoots::Get<TheTrialOfBraveStoreScreen>()); }));
  auto refresh = shop->control->refreshBuyItem;
  // Kept as a number, because the purchase raises the price on the button.
  const int32 price = refresh->price;
  EXPECT_GT(price, 0);
  ASSERT_TRUE(Click(refresh->btnBuySell));
  ASSERT_TRUE(Play([&] { return Store()->TTOBStoreCoin() == coins - price; }));
  EXPECT_GT(refresh->price, price);  // the next one costs more

  // The line breaks with the answer: he has paid, and is healed.
  auto& role = *hero->roleInfo;
  // A quarter of his health leaves room for the healing to be seen.
  role.SetHp(role.HpMax() / 4);
  // The answer to the purchase is dropped, though the server has carried it out. The request for
  // information after the click has to bring both the coins left and the health.
  server.Disturb(Proto::CS::CT_WarriorTrail, Proto::CS::CC_StoreHpEnergyAddRes, {.copies = 0});
  auto healing = shop->control->hpBuyItem;
  // With 50 coins and a price of 20 it is 30. It is worked out before the click, as the price may
  // change with the purchase.
  const int32 left = Store()->TTOBStoreCoin() - healing->price;
  ASSERT_TRUE(Click(healing->btnBuySell));
  CClientSendMessage::SendTheTrialOfBraveInfoReq();
  ASSERT_TRUE(Play([&] { return Store()->TTOBStoreCoin() == left; })) << left;
  EXPECT_GT(role.Hp(), role.HpMax() / 4);
  EXPECT_EQ(shop->control->lbGold->Text(), std::to_string(left));

  // The coins are spoilt in the store only. Being told anew must restore them from the server
  // without moving the run to another layer.
  Store()->SetTTOBStoreCoin(0);
  const int32 layer = Store()->TheTrialOfBraveOrderID();
  CClientSendMessage::SendTheTrialOfBraveInfoReq();
  ASSERT_TRUE(Play([&] { return Store()->TTOBStoreCoin() == left; }));
  EXPECT_EQ(Store()->TheTrialOfBraveOrderID(), layer);
}

// As a guest whose line has stood still hears it.
TEST_F(Trial, ADoorChosenBeforeItsDisplayIsThereLeadsOn) {
  ASSERT_NO_FATAL_FAILURE(SetOut());
  ASSERT_TRUE(Play([] { return Manager()->bRuning; }, 30));
  ASSERT_FALSE(GameUIRoots::Get<TTOBFightUIScreen>());
  auto store = Store();
  // Door and number of bosses come from the same index of two lists that belong together.
  store->NextLevelConfID = store->TheTrialOfBraveNextOrderDoors.at(0);
  store->NextLevelBossCount = store->TheTrialOfBraveNextOrderBossCounts.at(0);
  // Called as if the answer had just come. The next layer is taken from the two fields set above,
  // so no message is needed.
  store->HandleTheTrialOfBraveNextLevelRes(nullptr);
  EXPECT_TRUE(Play([] { return static_cast<bool>(Boss()); }, 30));
  EXPECT_FALSE(Manager()->areDoorsOpen);
}

TEST_F(Trial, WhoseLineBreaksAsADoorTurnsWhiteIsInTheCity) {
  Begin();
  Manager()->doors[0]->DoorEnter();
  // Long enough for the change of layers to begin, but not to finish, so leaving falls in the
  // middle of it.
  World::AdvanceFor(0.2f);
  Manager()->TTOBQuit();
  GameAppStateManager::GoToCity();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<MainCityScreen>()); }, 30));
  // The next layer would turn up late, when the city is already shown, so the check waits a little
  // longer.
  World::AdvanceFor(2);
  EXPECT_FALSE(Manager()->scene) << "its next layer has come there";
}

TEST_F(Trial, WhatHelpsOnceAFightDoesSoInEachLayer) {
  Begin();
  auto& role = *AppGlobal::m_MainPlayer->roleInfo;
  constexpr int32 kSecondLife = 81002;
  role.EntryControl()->AddEntry(kSecondLife, false);
  // Lets the hero die as far as his entries are concerned and tells whether one of them has given
  // him health again.
  auto getsUp = [&] {
    role.SetHp(0);
    role.EntryControl()->OnEnityDie();
    return role.Hp() > 0;
  };
  EXPECT_TRUE(getsUp());
  constexpr int32 kSecondDawn = 13;
  // A second source of the same help, added after the first is spent: it must work once in its own
  // right.
  Store()->TTOBBuffInfos[kSecondDawn] =
      MakeShared<WarriorTrialBuffVo>(DataManager::Instance()->GetTTOBBuffInfo(kSecondDawn), 1);
  Store()->UpdateRoleAttrs();
  EXPECT_TRUE(getsUp());
  // Working out the attributes again must not refill what has been used in this layer.
  Store()->UpdateRoleAttrs();  // as after a break of the line
  EXPECT_FALSE(getsUp());
  // The last attempt has left him without health, and he has to play on to the next layer, where
  // the help is due again.
  role.HPMax();
  WinLayer(Manager()->doors[0]);
  EXPECT_TRUE(getsUp());
}

TEST_F(Trial, BossesBehindTheDoorOfTheSpringLeaveHealth) {
  Begin();
  auto trial = Manager();
  auto figure = AppGlobal::m_MainPlayer->m_EntityGo;
  // Puts the store within reach just as he goes through the door, so that the key meets both at
  // once.
  trial->store->object->SetPosition(figure->Position() + figure->Forward());
  trial->doors[0]->DoorEnter();
  World::Advance(0.02f);
  Hands::Press('f');  // twice: the store beside him is still seen
  ASSERT_TRUE(Play([] { return static_cast<bool>(Boss()); }, 30));
  EXPECT_FALSE(GameUIRoots::Get<TheTrialOfBraveStoreScreen>());
  constexpr int32 kSpring = 5;
  // Makes this the layer of the spring while the fight is on, so the healing doesn't depend on
  // which doors were drawn.
  trial->random = DataManager::Instance()->GetTTOBLevelConf(kSpring);
  trial->hp_perc = 100;
  trial->hp_recover = 0.3f;
  auto& hero = *AppGlobal::m_MainPlayer->roleInfo;
  // From half his health, more than three quarters can be reached only if the spring heals him.
  hero.SetHp(hero.HpMax() / 2);
  while (auto boss = Boss()) {
    boss->monsterInfo->SetHp(0);
    boss->logicDie();
  }
  // Harm that comes after the last boss has fallen must not turn the won layer into a defeat.
  AppGlobal::m_MainPlayer->HurtPercent(1);  // he is still poisoned
  EXPECT_FALSE(hero.IsDie) << "the layer is won";
  EXPECT_TRUE(Play([&] { return hero.Hp() > hero.HpMax() * 3 / 4; }, 10));
  EXPECT_TRUE(Play([] { return SceneDropingManager::Instance()->drop3D.empty(); }, 10));
}

TEST_F(Trial, WhoGoesOnLaterFindsHisRunAgain) {
  Begin();
  auto image = Store()->invatesDic.Find(Proto::CS::IT_TTOBImage)->front();
  TTOBManager::CreatImage(image, 0, 1);
  // The image is made in the game and reported to the server as well, so that it belongs to the
  // run that is taken up later.
  CClientSendMessage::SendTTOBUploadImageInfoReq(*image, 0);
  // Not WinLayer(): he leaves before the doors open again, and the layer must count as won even
  // so.
  ASSERT_NO_FATAL_FAILURE(KillBosses(Manager()->doors[0]));
  ASSERT_TRUE(Play([] { return static_cast<bool>(Manager()->ms->rests); }, 30));
  auto& menu = *GameUIRoots::Get<FightUICommonPanel>()->control;
  ASSERT_TRUE(Click(menu.btnExit));
  ASSERT_TRUE(Click(menu.btnBackWorld));
  auto farewell = Opened<TTOBTempBreakScreen>();
  const int32 layer = Store()->TheTrialOfBraveOrderID(), coins = Store()->TTOBStoreCoin();
  EXPECT_EQ(layer, 2) << "he was too quick for what he has won";
  const int64 gold = Count(1001);
  ASSERT_TRUE(Click(farewell->control->backCityBtn));
  Opened<MainCityScreen>();

  Manager()->TheTrialOfBraveEnter();
  auto lobby = Opened<TheTrialOfBraveScreen>();
  // Spoils the difficulty on purpose. Leaving the room must bring back that of his own run, which
  // is 1.
  Store()->TTOBDiff = 3;  // of a friend into whose room he looks
  lobby->OutRoom();
  lobby->RemoveRoomer();  // whoever was there leaves a moment later
  EXPECT_FALSE(lobby->control->invitationPlayerList->object->ActiveSelf());
  ASSERT_TRUE(Play([] { return Store()->TTOBDiff == 1; }));
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOB_RoomIn, 0, Args{std::string(), std::string(), 1, 2});
  World::AdvanceFor(2);
  ASSERT_TRUE(Click(lobby->control->friendOKBtn));
  // Three handles may still be there from before, but empty. Asking for the first one as well
  // makes sure that the doors are really there.
  ASSERT_TRUE(Play([] { return Manager()->doors.size() == 3 && Manager()->doors[0]; }, 30));  // new ones
  EXPECT_EQ(Store()->TheTrialOfBraveOrderID(), layer);
  EXPECT_EQ(Store()->TTOBStoreCoin(), coins);
  // The run is continued, so no second ticket may be paid.
  EXPECT_EQ(Count(1001), gold);
  WinLayer(Manager()->doors[0]);
  EXPECT_EQ(Store()->TheTrialOfBraveOrderID(), layer + 1);
}

TEST_F(Trial, WhoHasBegunAloneGoesOnAlone) {
  ProxyUser::Instance()->Relay.server = "127.0.0.1:" + std::to_string(server.GetPorts().relay);
  Begin();
  ASSERT_TRUE(Click(GameUI::Show<TTOBTempBreakScreen>()->control->backCityBtn));
  Opened<MainCityScreen>();
  Manager()->TheTrialOfBraveEnter();
  auto lobby = Opened<TheTrialOfBraveScreen>();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOB_RoomIn, 0, Args{std::string(), std::string(), 1, 1});
  // Waits until the room stands with him as its host. The run begun alone must be offered there
  // just the same.
  ASSERT_TRUE(Play([] { return AppGlobal::isInPvp && AppGlobal::isServer(); }));
  World::AdvanceFor(2);
  EXPECT_TRUE(IsMain(*lobby->control->friendOKBtn->object));
  ASSERT_TRUE(Click(lobby->control->friendOKBtn));
  EXPECT_TRUE(Play([] { return Manager()->doors.size() == 3 && Manager()->doors[0]; }, 30));
}

TEST_F(Trial, EndsOnceAndBeginsAnew) {
  Begin();
  // Wins the first two layers. The bosses of the third are killed without waiting for doors, as
  // none follow a run that is won.
  for (int32 layer = 1; layer <= 2; layer++) ASSERT_NO_FATAL_FAILURE(WinLayer(Manager()->doors[0]));
  ASSERT_NO_FATAL_FAILURE(KillBosses(Manager()->doors[0]));
  ASSERT_TRUE(Play([] { return Manager()->isWon(); }, 30));
  BattleSceneManager::Instance()->OnExitBattle();  // he can't wait: it is won all the same
  AppGlobal::m_MainPlayer->SendEvent(
      StateEventType::FSM_EVENT_DIE);  // of what the last boss has left behind, before he has picked it up
  auto result = Opened<TTOBInstanceResultScreen>();
  // Time for a second result to appear, had leaving or dying after the victory been counted as an
  // end of its own.
  World::AdvanceFor(3);
  EXPECT_TRUE(Store()->TTOBLeaveRes->is_success());
  EXPECT_FALSE(GameUIRoots::Get<InstanceResultScreen>());
  EXPECT_FALSE(result->control->lbNeed->Text().empty());  // a new run costs a ticket, won or lost
  constexpr int32 kCutDownFoes = 5003;
  // Three layers with at least one boss each make three foes or more.
  EXPECT_GE(Store()->QuestInfo()->GetQuestByIdAndType(kCutDownFoes, Proto::Com::QT_Daily)->CompleteCount(), 3);

  // The handle becomes empty when the old scene goes. Without it the wait could be met at once by
  // the doors of the finished run.
  auto old = Manager()->doors[0];
  ASSERT_TRUE(Click(result->control->btnTryAgain));
  ASSERT_TRUE(Play([&] { return !old && Manager()->doors.size() == 3 && Manager()->doors[0]; }, 30));
  EXPECT_EQ(Store()->TTOBStoreCoin(), 0);
  EXPECT_TRUE(Store()->TTOBBuffInfos.empty());
  ASSERT_NO_FATAL_FAILURE(WinLayer(Manager()->doors[0]));
  // Layers count from 1, so one victory in the new run leads to 2; anything higher would be left
  // over from the old one.
  EXPECT_EQ(Store()->TheTrialOfBraveOrderID(), 2);
}

TEST_F(Trial, AnImageStaysWithTheHeroAndFightsForHim) {
  Begin();
  auto* images = Store()->invatesDic.Find(Proto::CS::IT_TTOBImage);
  ASSERT_TRUE(images && !images->empty());
  TTOBManager::CreatImage(images->front(), 0, 1);
  CClientSendMessage::SendTheTrialOfBraveInfoReq();  // the line was lost for long, and with it who he is
  Settle();
  EXPECT_TRUE(Store()->curImageInfo);
  auto hero = AppGlobal::m_MainPlayer;
  // Looks up both positions at each call, so it follows the hero and the image as they move.
  auto distance = [&] { return Vector3::Distance(hero->GetPos(), Store()->GetTTOBImageEntity()->GetPos()); };
  World::AdvanceFor(6);
  EXPECT_LT(distance(), 5);
  // Seven ahead is more than the five allowed, so the image has to come after him to pass.
  hero->SetPosition(hero->GetPos() + hero->GetForward() * 7, hero->GetForward());
  World::AdvanceFor(6);
  EXPECT_LT(distance(), 5);

  Manager()->doors[0]->DoorEnter();
  ASSERT_TRUE(Play([] { return static_cast<bool>(Boss()); }, 30));
  auto boss = Boss();
  const int32 health = boss->monsterInfo->Hp();
  // The hero is given nothing to do, so the health the boss loses is the work of the image.
  World::AdvanceFor(15);
  EXPECT_LT(boss->monsterInfo->Hp(), health);
  server.Disturb(Proto::CS::CT_WarriorTrail, Proto::CS::CC_BOSSDropRes,
                 {.delay = 10});  // the battle goes on until then
  boss->monsterInfo->SetHp(0);
  boss->logicDie();
  // Eight seconds are fewer than the ten by which the answer is held back. The image must still
  // keep to the hero while nothing is left to fight.
  World::AdvanceFor(8);
  EXPECT_LT(distance(), 5);
}

TEST_F(Trial, AnImageDoesNotSendAFriendAway) {
  auto lobby = InOwnRoom();
  auto portal = GameNetPortal::Instance();
  ASSERT_TRUE(Click(lobby->invitationPlayerList->toggleLately));
  auto images = lobby->invitationPlayerList->friendGrid->object->GetAllBelow<TheTrialOfBraveFriendItem>();
  ASSERT_FALSE(images.empty());
  ASSERT_TRUE(Click(images[0]->btn));
  // Any user will do as the second player. He is entered after the question has been put and
  // before it is answered, so the answer must look at the room as it is now.
  portal->ConnectPlayerDic[7] = portal->LocalUser();  // he comes during the question
  ASSERT_TRUE(Click(GameUIRoots::Get<PopDialogScreen>()->control->btnYes));
  // Had the image replaced the friend, the room would have been given up and he would no longer be
  // its host.
  EXPECT_TRUE(portal->NetManager()->IsHost());
}

TEST_F(Trial, NewsOfAFriendLeaveTheOthersAsTheyWere) {
  auto lobby = InOwnRoom();
  // Fetched at each call, because news of friends may build the rows anew and older handles would
  // then be empty.
  auto rows = [&] { return lobby->invitationPlayerList->friendGrid->object->GetAllBelow<TheTrialOfBraveFriendItem>(); };
  // Puts a new object in the place of the friend's old one and announces the list, as news from
  // the server would.
  auto know = [](uint64 id, const char* name, bool isOnline) {
    auto& info = *(Store()->FriendInfo()->FriendDic[id] = MakeShared<FriendCacheInfo>());
    info.roleId = id, info.name = name, info.level = 60, info.isOnline = isOnline;
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::Friend_ListGet, 0);
  };
  // A friend who has been asked can't be asked again for the time being, which shows in the
  // switched-off collider of the button.
  auto canBeAsked = [&](size_t i) { return rows()[i]->btn->Get<Collider>()->Enabled(); };
  know(7, "Falk", true), know(8, "Gisa", true), know(9, "Hild", false);
  ASSERT_TRUE(Click(lobby->invitationPlayerList->toggleFriend));
  ASSERT_EQ(rows().size(), 3u);
  ASSERT_TRUE(Click(rows()[0]->btn) && Click(rows()[1]->btn) && Click(rows()[2]->btn));
  // Frees Falk alone. The news that follows redraws the list, and Gisa, who was asked as well,
  // must still be waiting.
  GameUIRoots::Get<TheTrialOfBraveScreen>()->LetAskAgain("Falk");
  know(7, "Falk", true);
  EXPECT_TRUE(canBeAsked(0));
  EXPECT_FALSE(canBeAsked(1));
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(
      GameUIRoots::Get<PopDialogScreen>()->control->btnYes->object->ActiveInHierarchy());  // about Hild's likeness
  // Hild was offline when clicked, so that click was not an invitation. Once she is online her
  // button has to work.
  know(9, "Hild", true);
  EXPECT_TRUE(canBeAsked(2));
}

TEST_F(Trial, AHeroThatPlaysByItselfBeatsTheBoss) {
  Begin();
  Manager()->doors[0]->DoorEnter();
  ASSERT_TRUE(Play([] { return static_cast<bool>(Boss()); }, 30));
  World::AdvanceFor(3);
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  panel->OnClickCameraSet();
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(AppGlobal::m_MainPlayer->UseLockCamera);  // each layer has that camera
  panel->OnClickFightAuto();
  // Goes on second by second and stops as soon as the boss is dead; after 170 seconds the check
  // below fails instead of the test running on without end.
  for (int32 second = 0; second < 170 && Boss(); second++) World::AdvanceFor(1);
  EXPECT_FALSE(Boss());
  AppGlobal::iAutoFightStage = 0;  // the next hero is led by hand
}

}  // namespace
