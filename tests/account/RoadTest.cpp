// The whole way from the first scene into the city, as a player goes it: with clicks and typed text only.
#include "account/ProxyUser.h"
#include "app/loading/LoadingPanel.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/ChestInfo.h"
#include "battle/flow/Pauses.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/Drop.h"
#include "battle/scene/SacrificeSaviorScreen.h"
#include "battle/scene/SceneEventTrigger.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_drop_item.pb.h"
#include "com/com_item.pb.h"
#include "com/com_quest.pb.h"
#include "com/com_social.pb.h"
#include "core/MsgConst.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_operation_activity.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "cs/cs_skill.pb.h"
#include "data/KnownIds.h"
#include "data/data_equip.pb.h"
#include "engine/audio/AudioEvents.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/draws/DrawCardPanel.h"
#include "features/guide/GuideMgr.h"
#include "features/guild/GuildData.h"
#include "features/guild/LabourUnionManager.h"
#include "features/guild/LabourUnionMember.h"
#include "features/guild/LabourUnionScreen.h"
#include "features/guild/LabourUnionScreenControl.h"
#include "features/items/GetItemScreen.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestInfoItem.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/QuestPanels.h"
#include "features/quests/QuestScreen.h"
#include "features/quests/QuestScreenControl.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/quests/sevendays/SevenDayPartyScreen.h"
#include "features/settings/AccountPages.h"
#include "features/skills/SkillLinkScreen.h"
#include "localserver/rules/Days.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/records/Skills.h"
#include "net/send/Activities.h"
#include "net/send/Common.h"
#include "net/send/Draws.h"
#include "net/send/Equips.h"
#include "net/send/Guild.h"
#include "net/send/HeadIcons.h"
#include "net/send/Items.h"
#include "net/send/Mail.h"
#include "net/send/Quests.h"
#include "net/send/Roles.h"
#include "player/moves/MoveControl.h"
#include "tests/account/Road.h"
#include "tests/localserver/Client.h"
#include "tests/net/LoggedIn.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

using namespace Proto::CS;

// One round through the main ways of the game: login, city, a level that is paused, begun anew and
// won, and the city again.
TEST_F(Road, LeadsIntoTheCityThroughALevelAndBack) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  EXPECT_EQ(Store()->RoleBaseInfo->name(), "Edda");
  Play([] { return false; }, 4);  // the links live on
  EXPECT_TRUE(CClientSendMessage::GameLogicProcessLayer()->IsConnected());
  EXPECT_TRUE(CClientSendMessage::GatewayProcessLayer()->IsConnected());

  // His portrait may come when the city stands already.
  auto portrait = GameUIRoots::Get<MainCityScreen>()->control->spHeadIcon;
  // Emptied first, so that a name found later can only come from the answer to this request.
  portrait->spriteName.clear();
  CClientSendMessage::SendGetEquipHeadIconReq();
  EXPECT_TRUE(Play([&] { return !portrait->spriteName.empty(); }));

  const int32 gold = Store()->RoleBaseInfo->gold();
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  constexpr int32 kFirstLogin = 6110;
  // The claim is sent as the fight begins, so its reward arrives while the level loads or runs.
  CClientSendMessage::SendSevenDayRewardGetReq(kFirstLogin);
  // Focus is lost while the level may still be loading, so the pause must also catch a fight that
  // begins later.
  World::SendFocus(false);  // the fight waits for who looks elsewhere, also from its beginning on
  EXPECT_TRUE(Play(&IsBattlePaused, 60));
  EXPECT_FALSE(GameUIRoots::Get<GetItemScreen>());  // what was claimed before doesn't lie over it
  World::SendFocus(true);
  EXPECT_TRUE(ClickOnceShown(Named("btnToPause")));
  EXPECT_FALSE(IsBattlePaused());

  Hands::Press(Keys::Escape);
  EXPECT_TRUE(ClickOnceShown(Named("btnAgain")));
  ASSERT_TRUE(Click([] { return GameUIRoots::Get<PopDialogScreen>()->control->btnYes; }));
  ASSERT_TRUE(Play([] { return LoadingPanel::IsLoading; }));
  // Presses Escape on every check while the level loads, and reports when loading is over. The
  // press comes before the check, so the last one may land after the end of loading.
  auto loads = [] { return Hands::Press(Keys::Escape), !LoadingPanel::IsLoading; };  // no menu stops that
  ASSERT_TRUE(Play(loads, 60));
  // That last Escape may have paused the new fight. Then it is resumed; otherwise nothing needs to
  // be done.
  EXPECT_TRUE(Play([] { return !IsBattlePaused() || ClickOnceShown(Named("btnToPause"), 1); }));
  ASSERT_NO_FATAL_FAILURE(WinAndReturn());
  EXPECT_GT(Store()->RoleBaseInfo->gold(), gold);
  EXPECT_TRUE(Store()->IsInstancePass(1011, 1));
  // The victory opens something new in the city, and its button has to show the red point.
  EXPECT_TRUE(Play([] { return Named("btnDrawCardRight")()->Find("redPoint")->ActiveSelf(); }, 2)) << "open and new";
  ASSERT_NO_FATAL_FAILURE(FindLevelOpen("Level1012"));
}

// The heroes stand behind the login from the start, whatever account is used, and the login must
// not take them away even for a moment.
TEST_F(Road, BeginsBeforeTheHeroesWhoeverLogsIn) {
  auto stand = [] {
    // Each hero has a place named by its id. A place without children is still empty, because its
    // figure hasn't loaded.
    return std::ranges::all_of(std::array{kMaren, kGorran, kSable}, [](int32 hero) {
      auto place = Scenes::Find(std::to_string(hero));
      return place && place->ChildCount() > 0;
    });
  };
  ASSERT_TRUE(Play(stand, 30));
  ASSERT_TRUE(Click([] { return Login()->btnStart; }));
  ASSERT_TRUE(ClickOnceShown(Named("btnTourist")));
  // Watches for two seconds that no hero disappears, which one look at the end would miss.
  EXPECT_FALSE(Play([&] { return !stand(); }, 2));
  EXPECT_FALSE(GameUIRoots::Get<AccountLogin>());
}

TEST_F(Road, LeadsThroughTheDoorOfTheGuildsHall) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  GuildSimpleInfo lanterns;
  lanterns.guildId = 1;
  // Joins the guild by a direct request; this test is about the hall, not the pages for joining.
  CClientSendMessage::SendGuildApplyReq({lanterns}, 1);
  ASSERT_TRUE(Play([] { return Store()->GuildNetInfo()->BeInGuild(); }));
  // Two other players, who talk to the server without a game of their own.
  Client falk(server.GetPorts().logic), ivo(server.GetPorts().logic);
  // The first Enter logs in without a role, so that one can be made; the second comes back with
  // it. The outer MakeRole is named with its colons because the one of Road would hide it here.
  auto join = [&](Client& client, const std::string& name) {
    Enter(server, client, name);
    Enter(server, client, name, ::MakeRole(client, name));
    client.Send(CT_Guild, CC_GuildApplyReq, ToJson(ReqGuildApply{1, 1, {{lanterns.guildId, 1, 0}}}));
    // Waits until this one is a member before the next begins.
    client.Wait(CT_Guild, CC_GuildApplySuccessTrap);
  };
  join(falk, "Falk");
  join(ivo, "Ivo");
  // Puts the hero at a place directly, since the way there is not what is tested.
  auto goTo = [](Handle<SceneObject> place, Vector3 off) {
    AppGlobal::m_MainPlayer->m_EntityGo->SetPosition(place->Position() + off);
  };
  ASSERT_TRUE(Play([] { return static_cast<bool>(CommonUtil::Find("EventTriggerGuildCamp")); }));
  goTo(CommonUtil::Find("EventTriggerGuildCamp"), {0, -1, 0});
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::GuildCamp) && LabourUnionManager::Find(); }, 60));

  // All of them come, robots and players, and one after the other stops to talk.
  auto hall = LabourUnionManager::Find();
  // Three are players, the hero among them or not, and the rest of the eight robots; the later
  // searches need the list to be complete.
  ASSERT_TRUE(Play([&] { return hall->members.size() == 8; }, 20));
  auto nameOf = [](auto& member) { return member->guildMemeberInfoAndFashion->RoleBaseInfo.UserName; };
  auto friendHere = std::ranges::find(hall->members, "Falk", nameOf);
  ASSERT_NE(friendHere, hall->members.end());
  auto other = std::ranges::find(hall->members, "Ivo", nameOf);
  ASSERT_NE(other, hall->members.end());
  // Falk changes to another job, and his figure in the hall has to follow.
  falk.Send(CT_SkillSystem, Proto::CS::ReqChangeJobSign, ToJson(::ReqChangeJobSign{1003, 1}));
  falk.Send(CT_Guild, CC_GuildMemberCurrentStateReq,
            ToJson(ReqSendCurrentState{1, "3,0,2", LabourUnionMember::Here(Vector3::right)}));
  // The figure is captured by itself, so the check doesn't depend on the iterator while the game
  // runs on.
  EXPECT_TRUE(Play([figure = (*friendHere)->object] {
    return Vector3::Distance(figure->Position(), {3, 0, 2}) < 0.5f &&
           Vector3::Angle(figure->Forward(), Vector3::right) < 5;
  })) << "he isn't seen where he stands, or looks another way";
  // Ivo names exactly Falk's place. He is expected one unit beside it, at 4 instead of 3.
  ivo.Send(CT_Guild, CC_GuildMemberCurrentStateReq,
           ToJson(ReqSendCurrentState{1, "3,0,2", LabourUnionMember::Here(Vector3::right)}));
  EXPECT_TRUE(Play([figure = (*other)->object] {
    return Vector3::Distance(figure->Position(), {4, 0, 2}) < 0.5f;
  })) << "two who go to one place stand in each other";
  EXPECT_TRUE(Play([figure = (*friendHere)->object] { return figure->FindBelow("Second1003(Clone)"); }))
      << "nor as he is";
  auto screen = [] { return GameUIRoots::Get<LabourUnionScreen>()->control; };
  auto member = hall->members[0];
  // The hero is moved on every check, because the member may walk away before the button shows.
  ASSERT_TRUE(Play([&] { return goTo(member->object, {0, 0, 1}), CanClick(screen()->InterchangeBtn); }, 20));
  Hands::Press('f');
  EXPECT_EQ(screen()->memberName->Text(), nameOf(member));
  // The talk hides the city's controls, and the goodbye has to bring them back.
  EXPECT_FALSE(GameUIRoots::Get<MainCityScreen>()->control->object->ActiveSelf());
  ASSERT_TRUE(Click([&] { return screen()->goodbyeBtn; }));
  EXPECT_TRUE(GameUIRoots::Get<MainCityScreen>()->control->object->ActiveSelf());

  // Three units before the soul core, near enough for its button.
  goTo(hall->labourUnionSoulcore->object, {0, 0, -3});
  ASSERT_TRUE(Play([&] { return CanClick(screen()->ShowSoulcoreTriggerBtn); }));
  EXPECT_TRUE(GameUIRoots::Get<MainCityScreen>()->control->object->ActiveSelf());
  Wait(1);  // between two keys of the city
  Hands::Press('f');
  // Which of the two shows depends on the hour at which the test runs; the loop below sets the
  // hour itself.
  EXPECT_TRUE(Play([&] { return CanClick(screen()->ResonateBtn) || CanClick(screen()->SummonBtn); }));
  Hands::Press(Keys::Escape);
  EXPECT_TRUE(Play([&] { return CanClick(screen()->ShowSoulcoreTriggerBtn); }));
  // Half past 23 offers the summoning, half past 8 the resonance. Going there and back covers both
  // the beginning and the end of the hours.
  for (int32 hour : {23, 8, 23}) {  // the hours of its gift begin and end while he stands there
    // Only the game's clock is set, not the server's. For 8 it is 8 * 3600 + 1800 = 30600 seconds
    // after midnight.
    ProxyUser::Instance()->GetServerTime(local::BeginOfDay(local::Today()) + hour * 3600 + 1800);
    Wait(1);
    Hands::Press('f');
    EXPECT_TRUE(Play([&] { return CanClick(hour == 8 ? screen()->ResonateBtn : screen()->SummonBtn); }, 5)) << hour;
    Hands::Press(Keys::Escape);
    EXPECT_TRUE(Play([&] { return CanClick(screen()->ShowSoulcoreTriggerBtn); }));
  }

  // Without copies the notice of Ivo's leaving doesn't arrive, so the game can learn of it only in
  // another way.
  server.Disturb(CT_Guild, CC_GuildMemberExitTrap, {.copies = 0}, 9);
  ivo.Send(CT_Guild, CC_GuildExitReq, "");
  ivo.Wait(CT_Guild, CC_GuildExitRes);
  const auto stands = [&] { return std::ranges::find(hall->members, "Ivo", nameOf) != hall->members.end(); };
  // Makes sure that the notice was really lost, or the next check would prove nothing.
  ASSERT_TRUE(stands());
  // The new link must make the game ask for the members again, which corrects its list.
  server.Cut();
  EXPECT_TRUE(Play([&] { return !stands(); }, 20)) << "he has left the guild while the line was broken";

  // Leaving the guild ends the stay in the hall, so the game goes back to the city by itself.
  CClientSendMessage::SendGuildExitReq(Store()->roleId, lanterns.guildId);
  ASSERT_TRUE(Play([] { return CommonUtil::Find("EventTriggerGuildCamp") && !LoadingPanel::IsLoading; }, 60));
  goTo(CommonUtil::Find("EventTriggerGuildCamp"), {0, -1, 0});
  ASSERT_TRUE(Play([] { return LabourUnionManager::Find() && !LoadingPanel::IsLoading; }, 60));
  // Stays two seconds as somebody without a guild; the hall must not send him out again.
  EXPECT_FALSE(Play([] { return !IsIn(GameAppState::GuildCamp); }, 2)) << "visitors are sent away";
}

// The hero can be left to himself in the first lands, whatever waits there.
TEST_F(Road, AHeroWhoFightsByHimselfWinsTheFirstLands) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  // The tutorial would cover the buttons and lead him elsewhere.
  GuideMgr::Instance->object->SetActive(false);
  ASSERT_TRUE(Play([] { return CanClick(Named("btnInteract")()); }));
  ASSERT_TRUE(Click(Named("btnQuestGo")));  // he stands where his task leads
  ASSERT_TRUE(Play([] { return CanClick(Named("Level1011")()); }));
  for (const char* level : {"Level1011", "Level1012", "Level1013"}) {
    Play([] { return false; }, 2);
    OpenMap();
    ASSERT_TRUE(Click(Named(level)));
    Play([] { return false; }, 1);
    ASSERT_TRUE(Click(Named("startBtn")));
    // HasEntered also answers the question whether he is strong enough, so it has to be asked
    // again and again.
    ASSERT_TRUE(Play([] { return HasEntered() && GameUIRoots::Get<FightUICommonPanel>(); }, 40));
    // Checked as the fight runs: it turns fighting by himself on whenever it is off, and reports
    // when the result shows.
    auto isWon = [level] {
      auto panel = GameUIRoots::Get<FightUICommonPanel>();
      if (panel && AppGlobal::iAutoFightStage == 0) panel->ClickAutoFightButton();
      // Compared as a string, since two char pointers would be compared by address.
      if (level != std::string("Level1013"))  // as hard as for a player
        FightUICommonPanel::EnableHPLock = UnitMonsterInfo::Hurt9999 = false;
      return static_cast<bool>(GameUIRoots::Get<InstanceResultScreen>());
    };
    // Nobody else takes part, so the clock may run as fast as the machine allows, up to 600
    // seconds of the game.
    ASSERT_TRUE(PlayAlone(isWon, 600)) << level;
    const float minutes = GameUIRoots::Instance->playtime / 60;
    // Bounds on both sides: under half a minute the fight would be no fight, and eight minutes or
    // more too long. 90 seconds count as 1.5.
    EXPECT_TRUE(minutes > 0.5f && minutes < 8) << level << ": " << minutes;
    ASSERT_NO_FATAL_FAILURE(LeaveTheResult());
    // Works on a copy, because putting a piece on may change the bag during the loop.
    for (auto& [id, piece] : Map(Store()->RoleBagEquips))  // he wears his better sword
      if (piece->eData->id() == 10301001) Store()->PutOnEquip(id);
    EquipBagScreen::SendWearEquip();
  }
  auto& role = *Store()->RoleBaseInfo;
  // Exactly one of the two counts has gone up by one, as the choice about the soul is made once.
  EXPECT_EQ(role.scrifice_times() + role.savior_times(), 1) << "he has left the Briar King's soul alone";
}

// Gives null until the city and its controls exist, which CanClick and Click take as not shown
// yet.
static Handle<Button> OfferOfEquipment() {
  auto city = GameUIRoots::Get<MainCityScreen>();
  return city && city->control ? city->control->recommendPanel->btnYes : nullptr;
}

// A player who only does what the tutorial shows gets into the first level, puts a soul core on a skill, and wears
// what he has won.
TEST_F(Road, ObedienceLeadsIntoALevelAndToABetterCoat) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  ASSERT_TRUE(Play([] { return !GuideMgr::BNotInGuide(); }));

  double next = 0;
  // One act of an obedient player, at most every half second. The order decides: a mask over
  // everything is clicked first, then comes the walk to the tree, then the button that is pointed
  // at, and last the closing of the skill page.
  auto obey = [&next] {
    if (Time::unscaledTime < next) return;
    next = Time::unscaledTime + 0.5;
    auto guide = GuideMgr::Instance;
    auto road = IsIn(GameAppState::MainCity) ? CommonUtil::Find("EventTrigger") : nullptr;
    if (guide->spMask->object->ActiveInHierarchy()) {
      Hands::Click(guide->spMask->object);
    } else if (road && !SceneEventTrigger::enterTreeArea) {  // as he was told
      AppGlobal::m_MainPlayer->m_EntityGo->Get<MoveControl>()->GoToNavTarget(road->Position());
    } else if (guide->Target()) {
      Hands::Click(guide->mBtnCloneParent->object);
    } else if (GameUIRoots::Get<SkillLinkScreen>()) {
      Hands::Click(TittleBar::instance->btnClose);
    }
  };
  // The comma lets each check act first and then look whether the goal is reached.
  ASSERT_TRUE(Play([&] { return obey(), CanClick(Named("startBtn")()); }, 40));
  // One Escape may close only a page above the map, so up to five are tried, each with a second to
  // take effect.
  for (int32 i = 0; i < 5 && GameUIRoots::Get<LevelSelectPanel>(); i++) Hands::Press(Keys::Escape), Wait(1);
  ASSERT_FALSE(GameUIRoots::Get<LevelSelectPanel>());  // he has closed the map, and is led there again
  ASSERT_TRUE(Play([&] { return obey(), IsIn(GameAppState::BattlePVE); }, 40));
  EXPECT_EQ(Store()->InstEnterId(), 1011);
  ASSERT_NO_FATAL_FAILURE(WinAndReturn());

  // Waits for the moment when the tutorial speaks but the offer can't be clicked yet, so that obey
  // has to get past it.
  ASSERT_TRUE(Play([] { return !GuideMgr::BNotInGuide() && !CanClick(OfferOfEquipment()); }, 30));  // a word about it
  ASSERT_TRUE(Play([&] { return obey(), CanClick(OfferOfEquipment()); }, 30));
  EXPECT_EQ(Store()->SoulCoresOnSkills().size(), 1u);
  constexpr int32 kCoat = 10304001;  // what the first victory gives
  // Not worn before the offer is accepted, so that the check after the click shows the effect of
  // the click.
  EXPECT_FALSE(Store()->IsEquipOnBodyByDataid(kCoat));
  ASSERT_TRUE(Click(OfferOfEquipment));
  EXPECT_TRUE(Play([] { return Store()->IsEquipOnBodyByDataid(kCoat); }));
}

// Time for treasure, or for the soul of the beaten, is a gift: whoever leaves then, or wants to fight again, has won.
TEST_F(Road, LeadsHomeAsAWinnerFromTheLastFightOn) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  ASSERT_NO_FATAL_FAILURE(WinAndReturn());
  auto store = Store();
  int32 level = 0;
  // The way out differs: level 1012 is left for the city, the others by fighting again. It reads
  // level when called, so level has to be set before each use.
  auto leave = [&] {
    auto panel = GameUIRoots::Get<FightUICommonPanel>();
    if (!panel || !panel->control) return Handle<SceneObject>();
    return level == 1012 ? panel->control->BackMainCity : panel->control->btnAgain;
  };
  auto openMenu = [&, next = 0.0f]() mutable {
    if (auto word = Named("BtnNext")(); CanClick(word)) EventCamera::Click(word);  // somebody talks
    // Escape both opens and closes the menu, so it is pressed at most once a second, or it would
    // undo itself.
    if (Time::time > next) Hands::Press(Keys::Escape), next = Time::time + 1;
    // Done when nothing lies over the button that leaves.
    return Hands::Obstacle(leave()).empty();
  };
  for (int32 next : {1012, 1013, 1021, 1022, 1023}) {
    level = next;
    SCOPED_TRACE(level);
    // Levels whose number ends in 3, here 1013 and 1023, leave a soul behind.
    const bool leavesSoul = level % 10 == 3;
    ASSERT_NO_FATAL_FAILURE(EnterLevel(("Level" + std::to_string(level)).c_str()));
    // Leaving before the last fight is won is no victory. The level is then entered again for the
    // real run.
    if (level == 1012) {  // too early
      ASSERT_TRUE(Play(openMenu));
      Hands::Click(leave());
      ASSERT_TRUE(Click([] { return GameUIRoots::Get<PopDialogScreen>()->control->btnYes; }));
      ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
      EXPECT_FALSE(store->IsInstancePass(level, 1));
      ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1012"));
    }
    // Clears away talk and enemies on every check until the last fight is over. For a level with a
    // soul, the soul must also be visible, since only then can he go to it.
    auto isFought = [&] {
      if (auto word = Named("BtnNext")(); CanClick(word)) EventCamera::Click(word);
      auto logic = BattleLogicManager::Instance();
      // A copy again, as each kill may shorten the list.
      for (auto& enemy : std::vector(logic->enimyEntities))
        if (enemy->m_EntityGo) logic->KillMonster(enemy->GetUnitInfo()->property_id);
      auto battle = BattleSceneManager::Instance();
      auto soul = SceneDropingManager::Instance()->DOAEffCtrl;
      // The last fight has index 3 where a soul is left, and index 4 elsewhere.
      return battle->IsBattleFinish && battle->CurBattleIndex == (leavesSoul ? 3 : 4) &&
             (!leavesSoul || (soul && soul->LoopEffect->ActiveInHierarchy()));
    };
    ASSERT_TRUE(Play(isFought, 90));
    auto choice = [] { return static_cast<bool>(GameUIRoots::Get<SacrificeSaviorScreen>()); };
    // Places him the given distance behind the soul, with his face to it.
    auto stand = [](float away) {
      const Vector3 soul = SceneDropingManager::Instance()->DOAEffCtrl->object->Position();
      AppGlobal::m_MainPlayer->SetPosition(soul + Vector3::back * away, Vector3::forward);
    };
    if (leavesSoul) {  // he only looks at it, and opens the menu beside it or before it
      stand(1);
      ASSERT_TRUE(Play(choice, 5));
      // In 1013 he steps back until the choice closes, so the menu opens without it. In 1023 the
      // choice stays open and the menu has to come beside it.
      if (level == 1013) {
        stand(7);
        ASSERT_TRUE(Play([=] { return !choice(); }, 5));
      }
    }
    // Taken after the fights, so the gain checked below comes from leaving as a winner.
    const int32 gold = store->RoleBaseInfo->gold();
    if (level == 1022) {  // something that guards the treasure beats him
      // Sets the treasure chest by hand, so that his death falls into the time for treasure.
      ChestInfo::golden = Scenes::FindComponent<ChestInfo>();
      ASSERT_TRUE(ChestInfo::golden);
      AppGlobal::m_MainPlayer->DirectDie();
    } else {
      ASSERT_TRUE(Play(openMenu)) << Hands::Obstacle(leave());
      Hands::Click(leave());
    }
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<InstanceResultScreen>()); }, 5));
    // The soul must not offer its choice once the result is there.
    if (level == 1013) {  // he runs past it to his loot
      stand(1);
      EXPECT_FALSE(Play(choice, 1));
    }
    ASSERT_NO_FATAL_FAILURE(LeaveTheResult());
    EXPECT_TRUE(store->IsInstancePass(level, 1));
    EXPECT_GT(store->RoleBaseInfo->gold(), gold);
  }
  // Reaching this level shows that the victories along the way were really counted.
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1031"));  // in the land that the last victory opens
}

TEST_F(Road, TapsByGamepadLeadOnFromAVictory) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  ASSERT_NO_FATAL_FAILURE(Win());
  // Up to 20 taps, 0.6 seconds apart, give the pages of the result 12 seconds to pass. The loop
  // ends as soon as the result is gone.
  for (int32 tap = 0; tap < 20 && GameUIRoots::Get<InstanceResultScreen>(); tap++) {
    Hands::Press(Keys::Gamepad);
    Play([] { return false; }, 0.6f);
  }
  EXPECT_FALSE(GameUIRoots::Get<InstanceResultScreen>());
}

// The result that comes while the hero still picks doesn't take the rest away.
TEST_F(Road, LootIsPickedToTheLastPiece) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  ASSERT_NO_FATAL_FAILURE(Win());
  // Twelve handles to one and the same item, so the two settings on the first apply to all of
  // them.
  SceneDropingManager::Items items(12, MakeShared<SceneDropingManager::Item>());
  items[0]->set_data_id(2001);
  items[0]->set_item_count(1);
  // Throws the twelve pieces out around the hero and gives them 1.3 seconds to fall.
  auto burst = [&] {
    SceneDropingManager::Instance()->DropBoom(items, AppGlobal::m_MainPlayer->GetPos());
    World::AdvanceFor(1.3f);
  };
  burst();
  // A copy, because the manager's own list shrinks as pieces are picked.
  const auto drops = SceneDropingManager::Instance()->drop3D;
  EXPECT_GE(drops.size(), items.size());
  const int32 heard = AudioEvents::Starts("event:/fight/roll");  // while one flies
  auto panel = GameUIRoots::Get<PickDropItemPanel>();
  panel->PickAllItem();
  World::AdvanceFor(2, 0.03f);  // frames that a banner's slide isn't a multiple of
  // Collects the height of every banner. Equal heights fall together in the set, so a smaller size
  // than the number of drops means that two overlap.
  std::set<float> rows;
  auto banners = panel->control->pickItemGrid;
  for (size_t i = 0; i < banners->ChildCount(); i++) rows.insert(banners->Child(i)->localPosition.y);
  EXPECT_EQ(rows.size(), drops.size());  // none lies on another
  EXPECT_TRUE(Play(
      [&] { return std::ranges::none_of(drops, [](auto& drop) { return drop && drop->object->ActiveInHierarchy(); }); },
      10));
  // Every piece makes its sound once, counted from before the picking.
  EXPECT_EQ(AudioEvents::Starts("event:/fight/roll") - heard, static_cast<int32>(drops.size()));

  // The second lot is left lying, and has to go by itself when its time is over.
  burst();
  ASSERT_TRUE(Play([] { return SceneDropingManager::Instance()->drop3D.empty(); }, 20));  // the time is over
  // The third lot still lies there when he leaves, and mustn't keep him from getting home.
  burst();
  LeaveTheResult();
}

// Whoever quits, wherever that is, finds what he had.
TEST_F(Road, GoesOnAfterEveryStart) {
  // Starts the game anew while the server runs on, so whatever is there afterwards comes from the
  // server or from the device.
  auto startAgain = [this] {
    StartGame();
    ASSERT_NO_FATAL_FAILURE(GoToSlots());
    Hands::Press(Keys::Return);  // with the hero whom he has played
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
    EXPECT_EQ(Store()->RoleBaseInfo->name(), "Edda");
  };
  ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
  // Stops between login and role, the earliest point at which there is something to remember.
  StartGame();
  ASSERT_NO_FATAL_FAILURE(GoToSlots());  // as the same guest
  ASSERT_NO_FATAL_FAILURE(MakeRole("Edda"));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity) && !GuideMgr::BNotInGuide(); }, 60));

  ASSERT_NO_FATAL_FAILURE(startAgain());
  EXPECT_TRUE(Play([] { return !GuideMgr::BNotInGuide(); }, 20));  // he is welcomed once more
  OpenMap();
  ASSERT_NO_FATAL_FAILURE(startAgain());
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  ASSERT_NO_FATAL_FAILURE(startAgain());
  // A level broken off in the middle counts as not passed.
  EXPECT_FALSE(Store()->IsInstancePass(1011, 1));

  constexpr int32 kCoat = 10304001;
  const size_t before = Store()->GetItemVoByDataId(kCoat).size();
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  // Measured inside a level, like its counterpart further down, so that the two values can be
  // compared.
  const int32 attack = Store()->RoleAttrInfo().attack();
  ASSERT_NO_FATAL_FAILURE(Win());
  // The server must have counted the victory before the game ends, or the start would test
  // something else.
  ASSERT_TRUE(Play([] { return Store()->IsInstancePass(1011, 1); }));
  ASSERT_NO_FATAL_FAILURE(startAgain());  // without having seen his reward
  EXPECT_TRUE(Store()->IsInstancePass(1011, 1));
  // The coat is in the bag exactly once more, neither lost nor given twice.
  ASSERT_EQ(Store()->GetItemVoByDataId(kCoat).size(), before + 1);

  // Otherwise the tutorial would stand between him and the offer.
  Untaught();
  ASSERT_TRUE(Click(OfferOfEquipment));
  ASSERT_TRUE(Play([] { return Store()->IsEquipOnBodyByDataid(kCoat); }));
  Settle();  // the server has heard of it
  ASSERT_NO_FATAL_FAILURE(startAgain());
  EXPECT_TRUE(Store()->IsEquipOnBodyByDataid(kCoat));
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1012"));
  EXPECT_GT(Store()->RoleAttrInfo().attack(), attack);
  // Waits for enemies, so that he quits in the middle of a fight and not while it loads.
  ASSERT_TRUE(Play([] { return BattleLogicManager::Instance()->EnimyExist(); }, 30));
  ASSERT_NO_FATAL_FAILURE(startAgain());
  ASSERT_NO_FATAL_FAILURE(FindLevelOpen("Level1012"));
}

TEST_F(Road, GoesOnWhenLinksBreak) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  // The deeds below are recorded while the line is down. They have to be kept and reach the server
  // later.
  server.Cut();
  QuestNetInfo::dodgeCount = 1;
  QuestNetInfo::SendDeeds();  // the game doesn't know of it yet
  DailyTaskManager::Instance()->Record(DailyTaskType::COMBO, 15, true);
  ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
  // The cut is repeated on every check, so the whole fight is played without a lasting link.
  ASSERT_NO_FATAL_FAILURE(Win([this] { server.Cut(); }));
  ASSERT_NO_FATAL_FAILURE(LeaveTheResult());
  EXPECT_TRUE(Store()->IsInstancePass(1011, 1));
  // Both quests count what was done, including the dodge reported just after the cut.
  for (int32 quest : {1002, 1003})
    EXPECT_GT(Store()->QuestInfo()->GetQuestByIdAndType(quest, Proto::Com::QT_Chapter)->CompleteCount(), 0);
  EXPECT_GE(DailyTaskManager::Instance()->taskData->counts.Or(static_cast<int32>(DailyTaskType::COMBO)), 15);
}

// What he has paid for is done and paid once, whatever else he wanted to know is asked again, and he reads no word of
// it.
TEST_F(Road, AnAnswerLostWithItsLinkKeepsNobodyWaiting) {
  constexpr int32 kPlenty = 50;
  ASSERT_NO_FATAL_FAILURE(BeginUntaught());
  auto store = Store();
  CClientSendMessage::SendItemGetItem(kGold, 10000);
  CClientSendMessage::SendItemGetItem(kSpiritIron, kPlenty);
  // The iron must be there before the strengthening is asked for, or that would be refused for
  // want of it.
  ASSERT_TRUE(Play([&] { return store->GetRoleBagItemNumByDataId(kSpiritIron) >= kPlenty; }));
  auto piece = store->EquipsOnBody().begin()->value;
  // Read anew at each call, as the answer changes the piece's data.
  auto level = [&] { return piece->eInfo->equip_grow_info().streng_level(); };
  const int32 before = level();
  bool isKnown = false;
  const double asked = Time::unscaledTime;
  // The link breaks on the answer, not on the request: the server has done the work, but the game
  // doesn't know.
  server.Disturb(CT_Equip, CC_EquipStrengRes, {.cut = 0});
  CClientSendMessage::SendEquipStReq(Proto::Com::EquipWearPos(piece->eData->wear_pos()),
                                     piece->eInfo->item_info().id());
  // A second question right behind the first, whose answer is lost with the same link and which
  // has to be asked again.
  CClientSendMessage::SendGetOtherRoleInfoReq(store->roleId, false, [&](auto&) { isKnown = true; });
  ASSERT_TRUE(UINetWaitting::KeepsInputAway());
  ASSERT_TRUE(Play([] { return !UINetWaitting::KeepsInputAway(); }));
  // Input is free again within five seconds, so he doesn't sit through a long silence.
  EXPECT_LT(Time::unscaledTime - asked, 5);
  EXPECT_EQ(GameUIRoots::GetPopDiagQueueCount(), 0);
  // Exactly one level more, though the game had no answer: a request carried out twice would give
  // two.
  EXPECT_EQ(level(), before + 1);
  EXPECT_TRUE(Play([&] { return isKnown; }));

  server.Disturb(CT_PassportActivity, CC_PassportInfoGetRes, {.cut = 0});  // the game asks for the same by itself then
  GameUIRoots::Get<MainCityScreen>()->OnClickPassport();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<PassportScreen>()); }));
  GameUIRoots::Close<PassportScreen>();

  GameUIRoots::Get<MainCityScreen>()->OnClick7Day();  // a page that stands open shows what has come
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<SevenDayPartyScreen>()); }));
  // The page is open when the answer is lost, so the reward has to be marked as received on data
  // that comes later.
  server.Disturb(CT_OperationActivity, CC_OperationActivitySevenDayReceiveRewardRes, {.cut = 0});
  CClientSendMessage::SendGetSevenDayReceiveRewardReq(1);
  EXPECT_TRUE(Play([&] { return store->GetSevenDayInfo(1)->is_received(); }));

  QuestScreen::OpenQuestScreenByQuestType(Proto::Com::QT_Chapter);
  // Counts the rows that offer a reward. It gives -1 until the page exists, so that waiting for 0
  // can't succeed too early.
  auto claims = [] {
    auto screen = GameUIRoots::Get<QuestScreen>();
    if (!screen || !screen->control) return std::ptrdiff_t(-1);
    return std::ranges::count_if(screen->control->chapterQuestPanel->object->GetAllBelow<QuestInfoItem>(),
                                 [](auto& row) { return row->btnClaim->ActiveSelf(); });
  };
  ASSERT_TRUE(Play([&] { return claims() == 0; }));
  // One dodge completes a quest, which makes one claim for the next step.
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::DodgeUse, 1, 0, 0);
  ASSERT_TRUE(Play([&] { return claims() == 1; }));
  server.Disturb(CT_QuestSystem, CC_QuestChapterRewardGetRes, {.cut = 0});
  CClientSendMessage::SendQuestChapterRewardGetReq(1003);
  EXPECT_TRUE(Play([&] { return claims() == 0; }));

  // Emptied first, so that the piece received next is the one at index 0.
  store->ClearNewEquipList();
  CClientSendMessage::SendItemGetItem(10301001, 1);
  ASSERT_TRUE(Play([&] { return !store->GetNewEquipList.empty(); }));
  const uint64 spare = store->GetNewEquipList[0]->item_info().id();
  // Here the notice of removal is lost, and the bag has to drop the broken piece all the same.
  server.Disturb(CT_Item, CC_ItemDelTrap, {.cut = 0});
  CClientSendMessage::SendEquipBrokeReq({spare});
  EXPECT_TRUE(Play([&] { return !store->RoleBagEquips.contains(spare); }));

  const uint64 letter = store->GetMailInfoByMailType(Proto::Com::MT_Reward).at(0)->id();
  server.Disturb(CT_Mail, CC_MailGetAttachmentRes, {.cut = 0});
  CClientSendMessage::SendGetMailRewardsReq({letter});
  // The letter must show its content as taken, or he could ask for it once more.
  EXPECT_TRUE(Play([&] { return store->GetMailInfoByMailId(letter)->is_picked(); }));
}

// What was on its way doesn't come any more: neither the level's fight, nor its loading screen, nor its scene, nor a
// page whose answer is late, nor a notice, whose OK would lead elsewhere.
TEST_F(Road, WhoLogsOutAsALevelBeginsGetsToHisSlot) {
  ASSERT_NO_FATAL_FAILURE(BeginUntaught());
  // Logs out 1, 3 and 8 frames after the request, which is 33, 100 and 267 milliseconds, so that
  // different stages of the entry are hit.
  for (int32 frames : {1, 3, 8}) {
    SCOPED_TRACE(frames);
    Store()->SetInstEnterId(kFirstLevel);
    CClientSendMessage::SendInstanceEnter();
    for (int32 i = 0; i < frames; i++) World::Advance(1 / 30.0f);
    // Asked for just before leaving, so its answer can only come when he is already out.
    CClientSendMessage::SendDrawCardInfoReq();
    GameUIRoots::ShowDefDialog("The host has gone home.");
    LogOutOfGame();
    // The notice must go with the logout; otherwise it would lie over the login.
    EXPECT_EQ(GameUIRoots::GetPopDiagQueueCount(), 0);
    ASSERT_NO_FATAL_FAILURE(GoToSlots());
    // Checked after the way to the slots, which has left the late answer enough time to do harm.
    EXPECT_FALSE(GameUIRoots::Get<DrawCardPanel>());
    ASSERT_NO_FATAL_FAILURE(EnterWithRole());
    // Back in the city, so that the next round starts from the same place.
    ASSERT_TRUE(Play([] { return WayHome::IsInCity(); }, 60));
  }
}

// Whatever happens to a reply, a player who goes on clicking gets to the slots.
TEST_F(Road, GoesOnAfterALostReply) {
  // The reply to the choice of a server doesn't arrive at all, while the link stays up.
  server.Disturb(CT_Account, CC_SelectServerRes, {.copies = 0});
  LogInAsGuest();
  // An ASSERT inside LogInAsGuest ends only that function, so the failure has to be looked for
  // here.
  if (HasFatalFailure()) return;
  // With 20 seconds between clicks and 30 in all, the start button is clicked twice at most: the
  // second click has to be enough.
  constexpr float kPatience = 20;  // s
  float next = 0;
  auto isThere = [&] {
    // A dialog that asks something is answered with Return, as it would cover the button.
    if (auto dialog = GameUIRoots::Get<PopDialogScreen>(); dialog && dialog->IsAsking()) Hands::Press(Keys::Return);
    // Clicks only when nothing lies over the button; otherwise it tries again at the next check
    // without using up its patience.
    if (Time::unscaledTime >= next && Hands::Obstacle(Login()->btnStart).empty()) {
      next = static_cast<float>(Time::unscaledTime) + kPatience;
      Hands::Click(Login()->btnStart->object);
    }
    return CanClick(Login()->RoleItem.at(0)->btnLogin);
  };
  EXPECT_TRUE(Play(isThere, 30));
}
