// Two games, each in a process of its own: a member of a room can't be had cheaper.
#include <unistd.h>

#include "app/GameWorld.h"
#include "app/loading/LoadingPanel.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/Pauses.h"
#include "battle/flow/WaysOn.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_drop_item.pb.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_item.pb.h"
#include "core/UIMsg.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/Language.h"
#include "data/data_fashion_info.pb.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scenes.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/guild/GuildData.h"
#include "features/guild/LabourUnionManager.h"
#include "features/guild/LabourUnionMember.h"
#include "features/guild/chat/BroadcastControl.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserClient.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "features/session/modes/NetworkInstanceRankServer.h"
#include "features/session/modes/NetworkSoloMgrClient.h"
#include "features/session/modes/NetworkSoloMgrServer.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "features/settings/GameSettingPage.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveControl.h"
#include "features/trial/TheTrialOfBraveDoor.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "features/trial/fight/TTOBDoorBtnControl.h"
#include "features/trial/fight/TTOBFightUIControl.h"
#include "features/trial/fight/TTOBFightUIScreen.h"
#include "features/trial/fight/TTOBInstanceResultControl.h"
#include "features/trial/fight/TTOBInstanceResultScreen.h"
#include "features/trial/store/TheTrialOfBraveStoreControl.h"
#include "features/trial/store/TheTrialOfBraveStoreScreen.h"
#include "features/versus/PvpMainScreen.h"
#include "features/versus/PvpResultScreen.h"
#include "features/versus/PvpResultScreenControl.h"
#include "features/versus/PvpRoomScreen.h"
#include "features/versus/team/TeamBattleInstanceResultControl.h"
#include "features/versus/team/TeamBattleInstanceResultScreen.h"
#include "features/versus/team/TeamBattleRoomScreen.h"
#include "fx/AnimCtrl.h"
#include "level/XoqComplexRefresh.h"
#include "level/traps/SceneTrapCtrl.h"
#include "net/Frame.h"
#include "net/NetDataMgr.h"
#include "net/records/Fashions.h"
#include "net/records/Guild.h"
#include "net/relay/RelayManager.h"
#include "net/send/Fashions.h"
#include "net/send/Guild.h"
#include "net/send/Levels.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "tests/account/GuestGame.h"
#include "tests/account/Road.h"
#include "tests/net/LoggedIn.h"
#include "ui/bars/MemberInfoItem.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/widgets/LanguageSwitches.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using namespace Proto::CS;

namespace {

// Lets this game take its frames together with the others of its room.
class Step final : public Component {
 public:
  // The object has to outlive scene changes: a room lasts from the city into the fight and back,
  // and the games must stay in step throughout.
  static void Keep() {
    auto step = SceneObject::Create("Step")->Add<Step>();
    Scenes::KeepAcrossLoads(step->object);
  }
  void Update() override {
    auto room = GameNetPortal::Instance()->NetManager();
    // Outside a room, or once the link is down, the frame goes on unhindered; there would be
    // nobody to wait for.
    if (!room || !room->IsClient()) return;
    room->SendPace();
    // The frame is held until the pace count changes. Update is called inside the loop because
    // nothing else reads the network while this frame stands still, so the count could never move
    // without it. Room and link are tested at each turn, which lets the wait end when the room
    // stops.
    for (const int32 paces = room->Paces(); room && room->IsClient() && room->Paces() == paces; room->Update())
      std::this_thread::sleep_for(std::chrono::microseconds(100));
  }
};

// Helpers for both sides of a shared fight. A test of TwoGames plays the host in most cases and
// starts a GuestGame by name; the guest is the OtherGame test of that name with DISABLED_ before
// it, in another process. They meet through the room's name and then keep time by what the room
// carries: the guest's IsReady flag says "seen", and chat lines carry what he sees. Whoever
// changes one side must keep the order of steps on the other.
class TwoGames : public Road {
 protected:
  static constexpr int32 kHammer = 200042, kSickle = 200046;

  static Ptr<MultiplayManager> Rooms() { return MultiplayManager::Instance(); }
  static Handle<GameNetPortal> Portal() { return GameNetPortal::Instance(); }

  static void GoToCity(const std::string& name) {
    ASSERT_NO_FATAL_FAILURE(BeginAs(name));
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 90));
    Settle();  // some of what makes him strong comes behind him
  }
  // The count includes the host himself: 2 stands for him and one guest. Both halves are needed,
  // since a guest is listed before he has declared himself ready.
  static bool GuestIsReady(size_t members = 2) {
    return Play([=] { return Portal()->ConnectPlayerDic.size() == members && Rooms()->IsAllPlayerReadly(); },
                GuestGame::kPatience);
  }
  static void OpenDuels() {
    Untaught();
    GameUIRoots::Open<PvpMainScreen>();
    ASSERT_TRUE(Play([] { return static_cast<bool>(Store()->PvpSeasonInfoRes); }));
  }
  static void Host(const char* ring) {
    Rooms()->PvpStartHostConnect({.RoomName = ring, .MaxRoomNum = 2});
    ASSERT_TRUE(GuestIsReady());
    // This must stand between the guest's arrival and the start: the room's properties don't exist
    // before hosting, and the fight is to begin with this value.
    Rooms()->RoomProperty->RandomTime = 1000;  // s; no boss comes between them
    ASSERT_TRUE(Rooms()->StartPvpGame(0));
  }
  static void Join(const char* ring) {
    Portal()->StartLobbyRelayTransport("", [ring](const Map<std::string, RelayRoom>& rooms) {
      // A list without the wanted ring is passed over, so the guest may look for it before the
      // host has opened it.
      if (auto* found = rooms.Find(ring)) Rooms()->StartClientConnect(CustomRoomProperty::Of(*found), true);
    });
    ASSERT_TRUE(
        Play([] { return Portal()->LocalUser() && Portal()->LocalUser()->mOtherRoleInfoRes; }, GuestGame::kPatience));
    Play([] { return false; }, 0.5);
    // Set only after the guest's own hero data have come and half a second has gone by. The host's
    // GuestIsReady waits for this flag, so nothing starts earlier.
    Portal()->LocalUser()->IsReady.Set(true);
  }
  // Both heroes stand here, and may fight.
  static Handle<EntityPlayerMain> WaitForOpponent() {
    // The result of an earlier duel must go, because later checks read this field to learn how the
    // present one ended, or that it left no result.
    Store()->PvpFinishRes = nullptr;
    Handle<EntityPlayerMain> other;
    Play(
        [&] {
          auto duel = RelaySceneClient::Instance.As<NetworkSoloMgrClient>();
          if (duel && duel->teamCamp && !duel->networkPlayerList.empty()) other = duel->networkPlayerList[0];
          return other && other->m_EntityGo && !GameUIRoots::Get<LoadingPanel>();
        },
        GuestGame::kPatience);
    return other;
  }
  // What the host does to a hero its player sees, and the host what the player does.
  static bool IsWounded(EntityBase& hero) { return hero.GetUnitInfo()->Hp() * 2 <= hero.GetUnitInfo()->HpMax(); }
  static void Wound(EntityBase& hero) { hero.GetUnitInfo()->SetHp(hero.GetUnitInfo()->HpMax() / 2); }
  static void WoundUntilHeard(EntityBase& other) {
    // The wound is renewed at each turn, so healing or a blow in between can't hide it. The guest
    // answers by taking back his IsReady. That flag must have been set before the call: otherwise
    // the condition holds at once and proves nothing.
    EXPECT_TRUE(Play([&] { return Wound(other), !Rooms()->IsAllPlayerReadly(); }, 60))
        << "the other doesn't see how it is";
  }
  static void AnswerOnceWounded() {
    auto self = AppGlobal::m_MainPlayer;
    // The guest's half of WoundUntilHeard. He watches his own hero, whose life is lowered by the
    // host, so the flag goes down only when the change has crossed over.
    ASSERT_TRUE(Play([&] { return IsWounded(*self); }, 60));
    Portal()->LocalUser()->IsReady.Set(false);
  }

  // ---- What both windows show of both heroes
  static void Wear(int32 weapon) {
    auto wardrobe = Store()->FashionInfo();
    CClientSendMessage::SendFashionBuyReq(weapon);
    // Buying and wearing are two requests, and the second needs what the first brings: the item
    // must be in the wardrobe with its info before it can be sent back as worn.
    ASSERT_TRUE(Play([=] {
      return std::ranges::any_of(wardrobe->FashionInfoList(),
                                 [=](auto& own) { return own->info && own->data->fashion_id() == weapon; });
    }));
    for (auto& own : wardrobe->FashionInfoList()) {
      if (!own->info || own->data->fashion_id() != weapon) continue;
      // A copy is changed and sent. The wardrobe's own record stays as it is until the server's
      // answer alters it, and the last wait looks for that.
      auto worn = MakeShared<Proto::Com::FashionNetInfo>(*own->info);
      worn->clear_wearinfo();
      AddWearInfo(*worn, {FashionInfoManager::Wearer()}, 1);
      CClientSendMessage::SendFashionUpdateReq({worn});
      break;
    }
    ASSERT_TRUE(Play([=] { return wardrobe->GetMyLoadFashionInfo()->Holds(weapon); }));
  }
  static std::string Look() {
    // Each game lists its own hero first, so the two would write them in opposite order. The map
    // sorts them by name, and the same fight gives the same text in both processes.
    std::map<std::string, std::string> heroes;
    for (auto& hero : {AppGlobal::m_MainPlayer, RelaySceneClient::Instance->networkPlayerList[0]}) {
      UnitRoleInfo& role = *hero->roleInfo;
      std::string& seen = heroes[role.Name()];
      seen = std::to_string(role.Hp()) + " life, stance " + std::to_string(role.ThisEnduranceSys()->CurStatus()) +
             ", " + hero->m_ActorCtrl->m_AnimCtrl->NowAnimName();
      for (SceneObject* weapon : hero->FindWeaponTransfrom()->Children())
        if (weapon->ActiveSelf()) seen += ", " + weapon->name;
    }
    std::string all;
    for (auto& [name, seen] : heroes) all += name + ": " + seen + "\n";
    return all;
  }
  static std::string Strike() {
    auto isIn = [](const char* state) { return AppGlobal::m_MainPlayer->CurrentMotionState == state; };
    // A hero who is still busy wouldn't take the click, so he has to stand idle first. If no
    // attack begins within a second he "stands", which is the answer expected of one without
    // breath.
    Play([=] { return isIn(MotionState::IDLE); });
    Hands::Press(Keys::MouseLeft);
    return Play([=] { return isIn(MotionState::LATTACK); }, 1) ? "strikes" : "stands";
  }
  static std::string RunIntoATrap() {
    auto hero = AppGlobal::m_MainPlayer;
    auto trap = SceneObject::Create("trap");
    // The trap exists only in this game and is laid around the hero, so he need not walk. Any loss
    // of life within 20 s counts, and the trap is removed whatever the outcome.
    trap->SetPosition(hero->GetPos());
    auto body = trap->Add<BoxCollider>();
    body->isTrigger = true;
    body->size = {6, 6, 6};
    auto control = trap->Add<SceneTrapCtrl>();
    control->Init(trap, trap, 0, TrapType::FixedHurt, 7);
    control->EnableTrap(true);
    const int32 before = hero->roleInfo->Hp();
    const bool isHurt = Play([&] { return hero->roleInfo->Hp() < before; }, 20);
    Destroy(trap);
    return isHurt ? "hurt" : "unhurt";
  }

  // What a changed game could tell the host of a fight. None of it is so, and nothing comes of it.
  static void Lie() {
    auto mode = RelaySceneClient::Instance;
    // The calls go out before the guest answers the host's wound, so they are on their way before
    // the host hears that answer and runs ExpectNoneOfIt. Reports of loading are repeated three
    // times, as though more players had sent them.
    for (int32 i = 0; i < 3; i++) {
      mode->netServer->ClientLoadMangerServerRpc();
      mode->netServer->ClientLoadAllReadyServerRpc();
    }
    for (auto& hero : mode->networkPlayerList) hero->m_NetworkRoleServer->JXSendRespawnPvpServerRpc(0);
    // In a duel the cast gives null and this part is left out; only on a floor are a false death
    // and a false victory reported.
    if (auto floor = mode->netServer.As<NetworkInstanceRankServer>()) {
      floor->MultiplayerRoleDeadServerRpc();
      floor->CheckLevelFinishServerRpc(true);
    }
  }
  static void ExpectNoneOfIt() {
    EXPECT_FALSE(AppGlobal::m_MainPlayer->roleInfo->IsDie);
    // One entry is the other hero. More would mean that a false report of loading or rising had
    // brought him in again.
    EXPECT_EQ(RelaySceneClient::Instance->networkPlayerList.size(), 1u);
    EXPECT_FALSE(GameUIRoots::Get<InstanceResultScreen>());
  }

  // Both members fight, and what they fight is there.
  static bool SeeTheNest(int32 members = 2) {
    return Play(
        [=] {
          auto team = RelaySceneClient::Instance.As<NetworkTeamBattleClient>();
          return team && team->BattlePlayerCount() == members && !Enemies().empty() && Enemies()[0]->m_EntityGo;
        },
        GuestGame::kPatience);
  }

  // ---- A trial
  static Ptr<TTOBManager> Trial() { return TTOBManager::Instance(); }
  static int32 Gold() { return Store()->RoleBaseInfo->gold(); }
  // This returns a way to find the button, not the button itself. Lobby and control may not exist
  // yet when it is passed to Click, so both are looked up at each call, and null stands for "not
  // yet".
  static auto InLobby(Handle<Button> TheTrialOfBraveControl::*button) {
    return [button]() -> Handle<Button> {
      auto lobby = GameUIRoots::Get<TheTrialOfBraveScreen>();
      return lobby && lobby->control ? (*lobby->control).*button : nullptr;
    };
  }
  static bool SeeDoors() {
    return Play([] { return Trial()->doors.size() == 3 && Trial()->doors[0]->object->ActiveInHierarchy(); }, 60);
  }
  // What stands at the doors, and the score: the guest says it, and the host sees the same.
  static std::string Sight() {
    std::string text;
    // The result is a plain line that both games can compare: doors 4, 2 and 7 with the score text
    // 150 give "4 2 7 150". Without the fight's screen the score is left out.
    for (int32 door : Store()->TheTrialOfBraveNextOrderDoors) text += std::to_string(door) + " ";
    return text + (Trial()->ms ? Trial()->ms->control->rankScoreLb->Text() : "");
  }
  static void SaySight() {
    Play([] { return false; }, 0.5);  // the score has run up
    Portal()->LocalUser()->Get<NetworkUserClient>()->SendChatMessage(Sight());
  }
  static void HearSight() {
    // Only the newest line counts, so what was said about an earlier layer drops out once the
    // guest speaks again. Until then the host keeps comparing, which also gives his own score time
    // to run up.
    auto heard = [] {
      auto& lines = Portal()->LocalUser()->ChatMessage.Entries();
      return lines.empty() ? "" : lines.back().chatMessage;
    };
    EXPECT_TRUE(Play([&] { return heard() == Sight(); }, 20)) << "he sees " << heard() << ", I " << Sight();
  }
  static bool SeeBosses() {
    return Play([] { return !Enemies().empty() && Enemies()[0]->m_EntityGo; }, 60);
  }
  static void GoThroughADoor() {
    AppGlobal::m_MainPlayer->SetPosition(Trial()->doors[0]->object->Position(), Vector3::forward);
    Play([] { return false; }, 0.2);
    auto card = GameUIRoots::Get<FightUICommonPanel>()->control->tTOBDoorBtn;
    EXPECT_EQ(card->object->Find("go")->Get<Label>()->Text(), GetUIText("uiTTOBDoorEnter"));
    AppGlobal::m_MainPlayer->StartInterac();
  }
  using Offer = Handle<TheTrialOfBraveStoreBuffItem>;
  // The caller picks the offer, and everything else is the same for a buff and for a revival. The
  // purse is filled to 100 first, so that the price shows as a difference.
  static void BuyInTheStore(Offer (*offerOf)(TheTrialOfBraveStoreControl&)) {
    Store()->SetTTOBStoreCoin(100);
    GameUIRoots::Open<TheTrialOfBraveStoreScreen>();
    auto button = [=]() -> Handle<SceneObject> {
      auto shop = GameUIRoots::Get<TheTrialOfBraveStoreScreen>();
      auto offer = shop && shop->control ? offerOf(*shop->control) : nullptr;
      return offer ? offer->btnBuySell : nullptr;
    };
    ASSERT_TRUE(Click(button));
    // Taken between the two presses: the first must have cost something, and the second must leave
    // this amount untouched.
    const int32 left = Store()->TTOBStoreCoin();
    EXPECT_LT(left, 100);
    ASSERT_TRUE(Click(button));  // twice: he pays once
    EXPECT_EQ(Store()->TTOBStoreCoin(), left);
    GameUIRoots::Close<TheTrialOfBraveStoreScreen>();
  }
  static void BuyABuff() {
    BuyInTheStore([](TheTrialOfBraveStoreControl& shop) -> Offer {
      auto offers = shop.buyBuffGrid->object;
      return offers->ChildCount() ? offers->Child(0)->Get<TheTrialOfBraveStoreBuffItem>() : nullptr;
    });
  }
  static void ReviveThePartner() {
    BuyInTheStore([](TheTrialOfBraveStoreControl& shop) { return shop.reviveBuyItem; });
  }
  // To the city, with what it has brought.
  static testing::AssertionResult PartnerIs(TTOBOtherPlayerState state) {
    // A result object is returned where a bool would do, so that a failed ASSERT_TRUE prints the
    // state in which the partner really is.
    return Play([=] { return Trial()->otherPlayerState == state; }, GuestGame::kPatience)
               ? testing::AssertionSuccess()
               : testing::AssertionFailure() << static_cast<int32>(Trial()->otherPlayerState);
  }
  static void HostATrial() {
    Trial()->TheTrialOfBraveEnter();
    ASSERT_TRUE(Play([] { return CanClick(InLobby(&TheTrialOfBraveControl::btnEnter)()); }, 60));
    Store()->TTOBDiff = 1;
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOB_RoomIn, 0, Args{std::string("Trial"), std::string(), 1, 1});
    // The two states are awaited in this order: the guest has come, then he has pressed his own
    // button in JoinATrial. Only after that can the host confirm, and the doors appear for both.
    for (auto state : {TTOBOtherPlayerState::wait, TTOBOtherPlayerState::finish}) ASSERT_TRUE(PartnerIs(state));
    ASSERT_TRUE(Click(InLobby(&TheTrialOfBraveControl::friendOKBtn)));
    ASSERT_TRUE(SeeDoors());
  }
  static void JoinATrial() {
    Portal()->StartLobbyRelayTransport("", [](const Map<std::string, RelayRoom>& rooms) {
      if (auto* found = rooms.Find("Trial")) Portal()->JoinRoom(CustomRoomProperty::Of(*found));
    });
    ASSERT_TRUE(PartnerIs(TTOBOtherPlayerState::wait));
    ASSERT_TRUE(Click(InLobby(&TheTrialOfBraveControl::prepareBtn)));
  }
  // One press of each after its end, in whatever order.
  static void MeetInTheLobby() {
    // Neither game knows which of them is first. Each presses and then waits until two are in the
    // room, so the one who comes first stays for the other. The partner's state is back to
    // waiting, and the preparation begins anew.
    ASSERT_TRUE(Play([] { return CanClick(Named("btnBackLevel")()); }, GuestGame::kPatience));
    ASSERT_TRUE(Click(Named("btnBackLevel")));
    ASSERT_TRUE(Play([] { return Portal()->ConnectPlayerDic.size() == 2; }, GuestGame::kPatience));
    ASSERT_TRUE(PartnerIs(TTOBOtherPlayerState::wait));
  }
  // ---- The guild's hall: members come in side by side, and look along it.
  static void StandInTheHall() {
    GuildSimpleInfo lanterns;
    lanterns.guildId = 1;
    CClientSendMessage::SendGuildApplyReq({lanterns}, 1);
    ASSERT_TRUE(Play([] { return CommonUtil::Find("EventTriggerGuildCamp") && Store()->GuildNetInfo()->BeInGuild(); }));
    // Joining the guild isn't enough: the hero is put on the trigger that leads into the hall,
    // which exists only in the city scene. The wait above makes sure of both the trigger and the
    // membership.
    AppGlobal::m_MainPlayer->SetPosition(CommonUtil::Find("EventTriggerGuildCamp")->Position() + Vector3::down,
                                         Vector3::forward);
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::GuildCamp) && LabourUnionManager::Find(); }, 60));
    auto others = [] {
      // Each member's place follows from his id, so all games agree without a word: id 7 with 5
      // places stands at index 2. A member counts when he is within 0.3 of that place and turned
      // less than 5 degrees from forward.
      const auto places = XoqComplexRefresh::instance->GetGroupPos(1);
      return std::ranges::count_if(LabourUnionManager::Find()->members, [&](auto& member) {
        const Vector3 place = places[member->uid % places.size()]->Position();
        return member->IsHere() && Vector3::Distance(member->object->Position(), place) < 0.3f &&
               Vector3::Angle(member->object->Forward(), Vector3::forward) < 5;
      });
    };
    EXPECT_TRUE(Play([&] { return others() == 2; }, GuestGame::kPatience)) << others();
    // Whoever has seen both others must stay for a while, or the slower games would never find two
    // members beside them.
    Play([] { return false; }, 8);  // they see this one, too
  }

  static bool LeaveTheTrial() {
    return Click([]() -> Handle<Button> {
      auto result = GameUIRoots::Get<TTOBInstanceResultScreen>();
      return result && result->control ? result->control->btnBackToCity : nullptr;
    });
  }
  static void ReapTheTrial(int32 goldBefore) {
    ASSERT_TRUE(LeaveTheTrial());
    constexpr int32 kGold = 1001;
    // LeaveTheTrial must come first, because it waits for the result screen; the store's answer is
    // read afterwards.
    const auto& result = *Store()->TTOBLeaveRes;
    EXPECT_TRUE(result.is_success());
    int32 gold = 0;
    for (auto& item : result.warrior_reward_res().ever_reward_list())
      if (item.data_id() == kGold) gold += item.item_count();
    EXPECT_GE(gold, 3000);
    ComeHome();
    // The purse has to hold at least the old sum and the reward: with 500 before and a reward of
    // 3000, 3500 or more. The host reads his old sum only after the ticket is paid, since it would
    // otherwise be missing here.
    EXPECT_GE(Gold(), goldBefore + gold);  // and what he has picked up on the way
  }

  // Of the own hero: the same in the city and among friends.
  struct Strength {
    // The values are read when the object is made, so one made in the city and another made in the
    // fight can be compared. hero stands first because members are initialised in the order of
    // their declaration, and the others read through it.
    UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
    int32 life = hero.HpMax(), attack = hero.Atk(), defence = hero.Defense();
    bool hasSpirit = static_cast<bool>(hero.GetGhostGodSkill(Proto::Com::GGQ_PosOne));
    bool operator==(const Strength& other) const {
      return life == other.life && attack == other.attack && defence == other.defence && hasSpirit == other.hasSpirit;
    }
    friend std::ostream& operator<<(std::ostream& out, const Strength& of) {
      return out << of.life << " life, " << of.attack << " attack, " << of.defence << " defence, spirit "
                 << of.hasSpirit;
    }
  };

  // ---- A nest and a floor of a level, side by side
  static void HostANest(int32 members = 2) {
    constexpr int32 kBoss = 17001, kDifficulty = 20;
    // Must be taken here, while the hero is still in the city. It is compared once the nest has
    // been reached.
    const Strength own;
    Store()->ChangeTeamBattleInstanceInfo(MoreInstance3Type, kDifficulty, kBoss);
    Rooms()->TeamBattleStartHostConnect({.RoomName = "Nest",
                                         .LevelId = kBoss,
                                         .MaxRoomNum = 3,
                                         .Difficulty = kDifficulty,
                                         .TeamBattleType = MoreInstance3Type});
    ASSERT_TRUE(GuestIsReady(static_cast<size_t>(members)));
    Rooms()->StartTeamBattleGame();
    // The room has three seats. With one left free the game asks before it starts; with three
    // players no question comes, and waiting for one would fail.
    if (members < 3) {
      ASSERT_TRUE(Click([] { return GameUIRoots::Get<PopDialogScreen>()->control->btnYes; }));
    }
    ASSERT_TRUE(SeeTheNest(members));
    EXPECT_EQ(Strength(), own);
  }
  static void WinTheNest() {
    // The guest has to prove that he sees the boss's life before anything dies. After the kill
    // there would be nothing left to compare.
    WoundUntilHeard(*Enemies()[0]);
    ASSERT_TRUE(Play(
        [] {
          KillAll();
          return static_cast<bool>(Store()->TeamBattleInstanceFinishResMsg);
        },
        GuestGame::kPatience));
    ASSERT_NO_FATAL_FAILURE(LeaveTheNest());
  }
  static void HelpInTheNest(int32 members = 2) {
    const Strength own;
    ASSERT_NO_FATAL_FAILURE(Join("Nest"));
    ASSERT_TRUE(SeeTheNest(members));
    EXPECT_EQ(Strength(), own);
    // The other half of WinTheNest: the host lowers a foe's life, and the guest answers through
    // his flag. The host kills only after that, so a guest who leaves this out lets the host's
    // wait run out.
    ASSERT_TRUE(Play([] { return std::ranges::any_of(Enemies(), [](auto& each) { return IsWounded(*each); }); }, 60));
    Portal()->LocalUser()->IsReady.Set(false);
    ASSERT_TRUE(Play([] { return static_cast<bool>(Store()->TeamBattleInstanceFinishResMsg); }, GuestGame::kPatience));
    ASSERT_NO_FATAL_FAILURE(LeaveTheNest());
  }
  static void LeaveTheNest() {
    EXPECT_TRUE(Store()->TeamBattleInstanceFinishResMsg->is_success());
    ASSERT_TRUE(Click(Named("btnBackMainCity")));
    ASSERT_NO_FATAL_FAILURE(ComeHome());
  }

  static void MeetBeforeTheNest() {
    ASSERT_TRUE(Click(Named("btnOnceMore")));
    ASSERT_TRUE(Play(
        [] {
          return IsIn(GameAppState::MainCity) && GameUIRoots::Get<TeamBattleRoomScreen>() &&
                 Portal()->ConnectPlayerDic.size() == 2;
        },
        GuestGame::kPatience));
    // The level has to survive the return to the city, because the next start from this room reads
    // it.
    EXPECT_EQ(Rooms()->RoomProperty->LevelId, 17001);
  }

  static int32 Seals() {
    // The setting is a text that begins with the item's number. std::stoi reads the digits at its
    // start and leaves out what follows them, so only that number is used to count the bag.
    const auto price = DataManager::Instance()->GetInstanceGlobalValue(InstanceRankGlobalType::CostItem, "");
    return Store()->GetRoleBagItemVoQtyByDataId(std::stoi(price));
  }
  // On a busy machine the other takes long to come, and foes don't wait.
  static void StayWell() {
    auto hero = AppGlobal::m_MainPlayer;
    // Life is filled up but nobody is raised from the dead. The tests that let a hero fall can
    // therefore rely on his staying down, even if a later condition calls this.
    if (hero && hero->roleInfo && !hero->roleInfo->IsDie) hero->roleInfo->SetHp(hero->roleInfo->HpMax());
  }
  // A floor whose host waits for help, and a friend's way there.
  void CallForHelp(int32 level = 1011) {
    ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
    auto store = Store();
    // All of this has to be in the store before the request to enter goes out: the level, its
    // rank, and the room to be opened for help. The name "Floor" is what the guest searches for in
    // ComeToHelp.
    store->AutoCallHelp = true;
    store->roomeProperty = MakeShared<CustomRoomProperty>(CustomRoomProperty{.RoomName = "Floor"});
    store->roomeProperty->BattleMode = static_cast<int32>(MultiplayerType::InstanceRank);
    store->roomeProperty->InstanceRankType = static_cast<int32>(InstanceRankType::isWaitJoin);
    store->SetInstEnterId(level);
    store->LevelRank = 1;
    CClientSendMessage::SendInstanceEnter();
    ASSERT_TRUE(Play([] { return AppGlobal::IsWaitHelp; }, 120));
  }
  void ComeToHelp(bool disturbs = false) {
    ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
    Portal()->StartLobbyRelayTransport("", [](const Map<std::string, RelayRoom>& rooms) {
      if (auto* found = rooms.Find("Floor")) Portal()->JoinRoom(CustomRoomProperty::Of(*found));
    });
    ASSERT_TRUE(Click([=] {
      // The same question decides the guest's side: yes makes him a friend of the host, no lets
      // him come against him.
      auto& question = *GameUIRoots::Get<PopDialogScreen>()->control;
      return disturbs ? question.btnNo : question.btnYes;
    }));
  }
  // Both heroes are on the floor, each at a place of his own.
  static testing::AssertionResult SeeTheFloor() {
    // Three things load on their own: the other hero's body, a foe's body and the end of the
    // loading screen. All must be true in the same turn. The host is kept alive meanwhile, since
    // foes may already be striking him.
    const bool isThere = Play(
        [] {
          StayWell();
          auto floor = RelaySceneClient::Instance.As<NetworkInstanceRankClient>();
          return floor && !floor->networkPlayerList.empty() && floor->networkPlayerList[0]->m_EntityGo &&
                 !Enemies().empty() && Enemies()[0]->m_EntityGo && !GameUIRoots::Get<LoadingPanel>();
        },
        GuestGame::kPatience);
    if (!isThere) return testing::AssertionFailure() << "it never begins";
    auto areApart = [] {  // who comes late steps aside once all are there
      StayWell();
      return Vector3::Distance(AppGlobal::m_MainPlayer->GetPos(),
                               RelaySceneClient::Instance->networkPlayerList[0]->GetPos()) > 0.5f;
    };
    return Play(areApart, 5) ? testing::AssertionSuccess() : testing::AssertionFailure() << "they stand in each other";
  }
  // Going takes long on a busy machine, and foes don't wait.
  static bool SeeAFriendComeAndGo() {
    // The order matters. A room with one member looks the same before the friend has come and
    // after he has gone, so his presence must be seen first.
    return SeeTheFloor() &&
           Play([] { return StayWell(), Portal()->ConnectPlayerDic.size() == 1; }, GuestGame::kPatience);
  }

  static const std::vector<Handle<EntityBase>>& Enemies() { return BattleLogicManager::Instance()->enimyEntities; }
  static void KillAll() {
    // A copy, because kills may change the list during the loop. Foes whose body isn't loaded yet
    // are passed over; callers repeat the call, so those are caught in a later turn.
    for (auto& enemy : std::vector(Enemies()))
      if (enemy->m_EntityGo) BattleLogicManager::Instance()->KillMonster(enemy->GetUnitInfo()->property_id);
  }

  // At the host. Foes go on with whoever still stands: those who sleep turn every blow away.
  static void Fell(Handle<EntityPlayerMain> hero) {
    EXPECT_TRUE(Play(
        [&] {
          // A single blow may be turned away, so it is dealt again until he is dead. That alone
          // isn't the end: the first foe must be fighting and have its eye on somebody who still
          // stands. Tests that go on with the fight depend on this, and it can't come true if
          // nobody is left standing.
          if (!hero->roleInfo->IsDie) hero->HurtDamage(hero->roleInfo->Hp());  // not while he rolls or lies there
          const auto friends = Heroes::Standing();
          auto foe = Enemies().empty() ? nullptr : Enemies()[0].As<EntityMonsterNormal>();
          return hero->roleInfo->IsDie && foe && foe->IsFight() &&
                 Has(friends, foe->LockTarget().As<EntityPlayerMain>());
        },
        60))
        << "with " << hero->roleInfo->Name() << " the fight is over";
  }
  // The host freezes them and leaves them little life. His friend sees it, and executes one.
  static void FreezeAndWeaken() {
    StayWell();
    for (auto& enemy : std::vector(Enemies())) {
      auto& unit = *enemy->GetUnitInfo();
      // Foes without a body or not yet in the fight are left alone. The rest keep a tenth of their
      // life, 500 of 5000, and since this is called in a loop they don't thaw or heal before the
      // guest gets to one.
      if (!enemy->m_EntityGo || !enemy.As<EntityMonsterNormal>()->IsFight()) continue;
      unit.erEntity()->ERRecord(ELEMENT_RESIST_TYPE::ICE, 1000);
      unit.SetHp(unit.HpMax() / 10);
    }
  }
  // The host must have heard that he stands beside it.
  static bool ExecuteOneWhoIsFrozen() {
    Handle<EntityBase> victim;
    const bool isFrozen = Play(
        [&] {
          for (auto& enemy : Enemies())
            if (enemy->isFrozen && enemy.As<EntityMonsterNormal>()->monsterInfo->CanKilled()) victim = enemy;
          return static_cast<bool>(victim);
        },
        60);
    auto isDead = [&] { return victim->GetUnitInfo()->IsDie; };
    // isFrozen is tested before isDead, because without a victim there is nothing to ask. Each of
    // up to 20 tries puts the hero beside the victim again and gives the host a second to learn of
    // it. If BeKilled accepts, the death itself is awaited for up to 5 s, as it comes back from
    // the host.
    for (int32 tries = 20; isFrozen && tries > 0 && !isDead(); tries--) {
      AppGlobal::m_MainPlayer->SetPosition(victim->GetPos() + Vector3::back, Vector3::forward);
      Play([] { return false; }, 1);
      if (victim->BeKilled(AppGlobal::m_MainPlayer)) Play(isDead, 5);
    }
    return isFrozen && isDead();
  }

  // The host lets an ox reel between them; nobody else has a mind for now. His friend gets on its back.
  static Handle<EntityMonsterNormal> Ox() {
    constexpr int32 kLeadOx = 2082;
    // Null has a second meaning for the callers: the ox has left the list of enemies and so no
    // longer fights.
    auto ox = std::ranges::find(Enemies(), kLeadOx, [](auto& enemy) { return enemy->GetUnitInfo()->property_id; });
    return ox == Enemies().end() ? nullptr : ox->template As<EntityMonsterNormal>();
  }
  static void LetOthersThink(bool think) {
    // The ox itself is left out, whichever way the others are switched. Without an ox in the list,
    // all of them are switched.
    for (auto& enemy : Enemies())
      if (auto monster = enemy.As<EntityMonsterNormal>(); monster != Ox()) monster->m_ActorCtrl->SetAIEnable(think);
  }
  static void LetAnOxReel() {
    constexpr int32 kFoe = 123;
    BattleSceneManager::Instance()->CreateTrialRoomFoe(kFoe);
    ASSERT_TRUE(Play([] { return Ox() && Ox()->m_EntityGo; }, GuestGame::kPatience));
    // The handle is kept, because Ox() finds the beast only while it counts as an enemy. After it
    // has been mounted, this is the only way to follow it to its death.
    auto ox = Ox();
    auto falk = RelaySceneClient::Instance->networkPlayerList[0];
    auto rides = [=] { return falk->CurrentMotionState == MotionState::RIDING; };
    auto weaken = [=] {
      // Repeated at each turn, so a foe that comes later is stilled as well and can't throw the
      // rider off.
      LetOthersThink(false);
      UnitMonsterInfo& unit = *ox->monsterInfo;
      // Life is only lowered to the limit of its stage, never raised: with a limit of 500, 800
      // becomes 500 and 300 stays 300. The host does this until he sees his friend riding.
      unit.SetHp(std::min(unit.Hp(), unit.GetStageLimitHP(unit.CurHpStage)));
      return rides();
    };
    EXPECT_TRUE(Play(weaken, GuestGame::kPatience)) << "it is " << ox->GetCurStateName();
    EXPECT_FALSE(Ox()) << "it still fights";
    // The guest's position and the ox's come from different games; they have to meet in what the
    // host sees. After that the ride must end, and the ox must be dead or gone.
    EXPECT_TRUE(Play([=] { return Vector3::Distance(ox->GetPos(), falk->GetPos()) < 0.5f; }, 60));
    EXPECT_TRUE(Play([=] { return !rides(); }, GuestGame::kPatience));
    EXPECT_TRUE(Play([=] { return !ox || ox->GetCurStateName() == "death"; }, 60)) << "it stands there for ever";
    LetOthersThink(true);
  }
  static void RideTheOx() {
    auto hero = AppGlobal::m_MainPlayer;
    auto mount = [=] {
      // The hero is put behind the ox only while he stands idle, so a mount that has begun isn't
      // broken off. The key is pressed as soon as its button can be clicked, and the loop ends
      // only when he really rides.
      if (Ox() && Ox()->m_EntityGo && hero->CurrentMotionState == MotionState::IDLE)
        hero->SetPosition(Ox()->GetPos() + Vector3::back * 3, Vector3::forward);
      if (auto button = Named("QTEBtn")(); CanClick(button)) Hands::Press('f');
      return hero->CurrentMotionState == MotionState::RIDING;
    };
    ASSERT_TRUE(Play(mount, GuestGame::kPatience));
    Wait(6);
    EXPECT_EQ(hero->CurrentMotionState, MotionState::RIDING);
    // Ends the ride after he has stayed up for six seconds. The host's LetAnOxReel waits for just
    // this before it looks for the ox's death.
    hero->ForceChangeMotionState(MotionState::ROLL, {0});
  }

  // Whoever leads the fight may end it once the last foe lies there, also if he has fallen himself.
  static void TakeHome() {
    auto home = [] {
      auto panel = GameUIRoots::Get<FightUICommonPanel>();
      return panel ? panel->control->BackMainCity : nullptr;
    };
    // The menu may be closed or the last foe still alive, so each turn kills again and presses
    // Escape at most once per second of game time. The button must be free, and its label must
    // already offer to take the spoils home. Obstacle is asked first, since the label can be read
    // only if there is a button. next lives inside the lambda and keeps the time between calls.
    auto offers = [&, next = 0.0]() mutable {
      KillAll();
      if (Time::time > next) Hands::Press(Keys::Escape), next = Time::time + 1;
      return Hands::Obstacle(home()).empty() &&  // the pointer comes a frame after the menu
             home()->GetBelow<Label>(true)->Text() == GetUIText("uiFightTakeHome");
    };
    ASSERT_TRUE(Play(offers, 60));
    // A fight that is already won can't be started over, so this button has to be gone.
    EXPECT_FALSE(GameUIRoots::Get<FightUICommonPanel>()->control->btnAgain->ActiveSelf());
    Hands::Click(home());
    ASSERT_TRUE(
        Click([] { return GameUIRoots::Get<PopDialogScreen>()->control->btnYes; }));  // his friend is still there
  }

  static void SeeTheVictory() {
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<InstanceResultScreen>()); }, GuestGame::kPatience));
    EXPECT_FALSE(AppGlobal::isPlayerDead) << "it counts as lost";
    ASSERT_NO_FATAL_FAILURE(LeaveTheResult());
  }
  static void ReadResult(bool hasWon) {
    ASSERT_TRUE(Click([] {
      auto screen = GameUIRoots::Get<PvpResultScreen>();
      return screen && screen->control ? screen->control->btnMainCity : nullptr;
    }));
    // Read after the click, because the click waits for the result screen, while PvpFinishRes may
    // not be there when this method is called.
    EXPECT_EQ(Store()->PvpFinishRes->success(), hasWon);
    ComeHome();
  }
  // As soon as the duel is decided: the other gets his result all the same.
  static void LeaveWhileItFades() {
    // The room's status changes before the result screen comes. Going home at this point takes the
    // host away while his guest still waits; the guest's ReadResult(false) checks that he is
    // served all the same.
    ASSERT_TRUE(Play([] { return Rooms()->CheckRoomIsInStatus(TeamRoomStatus::Finish); }, 10));
    PvpResultScreen::BackToCity(false);
    ComeHome();
  }
  // In the room that the last fight has been fought in, with the same two.
  static testing::AssertionResult MeetAgain() {
    const bool isThere = Play(
        [] {
          return IsIn(GameAppState::MainCity) && GameUIRoots::Get<PvpRoomScreen>() &&
                 Portal()->ConnectPlayerDic.size() == 2 && Rooms()->IsAllPlayerReadly();
        },
        GuestGame::kPatience);
    return isThere ? testing::AssertionSuccess() : testing::AssertionFailure() << "they don't meet again";
  }
  static void ComeHome() {
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 90));
    // Nothing of the fight may be left behind. A room or a link that stayed would meet the next
    // Host or Join of the same process.
    EXPECT_FALSE(AppGlobal::isInPvp || AppGlobal::connectNetSuccess || Rooms()->RoomProperty);
  }
};

TEST_F(TwoGames, FightDuelsToTheEnd) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  {
    // The block limits this guest's life: he has to be gone before the next one, who opens a ring
    // himself, is started.
    GuestGame other(server, "LosesAndVanishes");
    for (const char* ring : {"First", "Second"}) {
      ASSERT_NO_FATAL_FAILURE(Host(ring)) << other.Words();
      auto falk = WaitForOpponent();
      ASSERT_TRUE(falk) << other.Words();
      EXPECT_EQ(falk->roleInfo->Name(), "Falk");
      if (ring == std::string("First")) {
        WoundUntilHeard(*falk);
        // The guest has already sent his false reports when he answers the wound, so this is the
        // first moment at which the check means something.
        ExpectNoneOfIt();
        falk->HurtDamage(falk->roleInfo->Hp());  // the host decides
        ASSERT_NO_FATAL_FAILURE(LeaveWhileItFades());
      } else {
        // The host deals no blow in the second ring. His guest waits three seconds and ends his
        // process, and the host has to be given the victory for that.
        ASSERT_NO_FATAL_FAILURE(ReadResult(true));
      }
    }
    EXPECT_EQ(other.End(), "");
  }
  GuestGame other(server, "HostsAndVanishes");
  ASSERT_NO_FATAL_FAILURE(Join("Third")) << other.Words();
  ASSERT_TRUE(WaitForOpponent()) << other.Words();
  // Now the host of the ring is the one who vanishes. The player gets a notice with a single
  // button, and the mail checked below tells him how the duel was counted.
  ASSERT_TRUE(
      Click([] { return GameUIRoots::Get<PopDialogScreen>()->control->btnSignleYes; }));  // nobody is there any more
  ASSERT_NO_FATAL_FAILURE(ComeHome());
  EXPECT_TRUE(std::ranges::any_of(Store()->LstMails, [](auto& mail) { return mail->title() == "mail_forfeit_title"; }));
  EXPECT_EQ(other.End(), "");
}

// The host keeps his friend's breath; what he wears and runs into, his own game knows.
TEST_F(TwoGames, SeeTheSameFight) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  ASSERT_NO_FATAL_FAILURE(Wear(kSickle));
  GuestGame other(server, "FightsAsHeIsTold");
  ASSERT_NO_FATAL_FAILURE(Host("First")) << other.Words();
  auto falk = WaitForOpponent();
  ASSERT_TRUE(falk) << other.Words();
  ASSERT_TRUE(Play([] { return CanClick(Named("btnGiveUp")()); }, 30));  // the count-down is over
  auto& breath = *falk->roleInfo->ThisEnduranceSys();
  for (auto& [order, answer] : std::vector<std::pair<std::string, std::string>>{{"strike", "strikes"},
                                                                                {"strike breathless", "stands"},
                                                                                {"strike", "strikes"},
                                                                                {"run into a trap", "hurt"}}) {
    // Breath is kept by the host, so he sets it here, and the guest strikes only once his own game
    // shows less than zero. At the end of each round the value must have climbed above zero again,
    // or the next order to strike would fail.
    if (order == "strike breathless") breath.SetCurEndurance(-200);  // enough until a busy machine has struck
    EXPECT_EQ(other.Ask(order), answer);
    std::string his;
    // The heroes move while they are looked at, so one difference proves nothing. Both
    // descriptions are taken anew at each turn until they are equal once; the last text of the
    // guest is kept for the message.
    EXPECT_TRUE(Play([&] { return (his = other.Ask("look")) == Look(); })) << "after " << order << "\n"
                                                                           << his << Look();
    EXPECT_TRUE(Play([&] { return breath.CurEndurance() > 0; })) << "a hammer is too heavy to breathe";
  }
}

// At first both want it; then only the guest does, and asks his host, who is in the city.
TEST_F(TwoGames, FightOnceMore) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  GuestGame other(server, "FightsOnceMore");
  ASSERT_NO_FATAL_FAILURE(Host("First")) << other.Words();
  for (const char* way : {"btnOnceMore", "btnMainCity"}) {
    auto falk = WaitForOpponent();
    ASSERT_TRUE(falk) << other.Words();
    Play([] { return false; }, 1);
    // In the first round the host falls and in the second the guest, so the guest must read a
    // victory and then a defeat. DISABLED_FightsOnceMore checks them in the same order.
    const auto falls = way == std::string("btnOnceMore") ? AppGlobal::m_MainPlayer : falk;
    EXPECT_TRUE(Play([&] { return falls->HurtDamage(falls->roleInfo->Hp()), falls->roleInfo->IsDie; }, 30));
    Play([] { return false; }, 0.1f);
    // A tenth of a second after the decision the host falls as well. The guest still has to read a
    // defeat, so this second death may not change the result.
    if (falls == falk) AppGlobal::m_MainPlayer->HurtDamage(AppGlobal::m_MainPlayer->roleInfo->Hp());  // too late
    ASSERT_TRUE(Click(Named(way))) << other.Words();
    if (way == std::string("btnMainCity")) break;
    ASSERT_TRUE(MeetAgain()) << other.Words();
    EXPECT_EQ(Rooms()->RoomProperty->RoomName, "First");
    ASSERT_TRUE(Click(Named("btnReadly")));
  }
  ASSERT_NO_FATAL_FAILURE(ComeHome());
  // The guest has asked for another fight while his host is already home. The request has to reach
  // him there, and by accepting it he gets back into the room as its host.
  ASSERT_TRUE(Play([] { return NoticeMessageScreen::IsShow; }, GuestGame::kPatience)) << other.Words();
  Untaught();  // who is led somewhere can't accept
  ASSERT_TRUE(Click(Named("btnAccept")));
  ASSERT_TRUE(MeetAgain()) << other.Words();
  EXPECT_TRUE(AppGlobal::isServer());
  EXPECT_EQ(other.End(), "");
}

TEST_F(TwoGames, MeetBeforeTheSameNest) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  GuestGame other(server, "ComesToTheNestOnceMore");
  ASSERT_NO_FATAL_FAILURE(HostANest()) << other.Words();
  // No wound is exchanged here: the test is about the way back, so the nest is cleared until the
  // server's result is there.
  ASSERT_TRUE(Play([] { return KillAll(), static_cast<bool>(Store()->TeamBattleInstanceFinishResMsg); }, 120));
  ASSERT_NO_FATAL_FAILURE(MeetBeforeTheNest()) << other.Words();
  EXPECT_EQ(other.End(), "");
}

// Who is far above the other looks for him; who is new only waits. Her time stands until he has come: else a mirror
// would take his seat.
TEST_F(TwoGames, MeetInAQuickMatch) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  ASSERT_NO_FATAL_FAILURE(OpenDuels());
  ASSERT_TRUE(Click(Named("BtnMatching")));
  // The host must sit in the room as the one who waits before time is stopped, and before the
  // guest starts to search.
  ASSERT_TRUE(Play([] { return GameUIRoots::Get<PvpRoomScreen>() && !Portal()->ConnectPlayerDic.empty(); }));
  Time::timeScale = 0;
  GuestGame other(server, "SearchesForAnybody");
  ASSERT_TRUE(Play([] { return Portal()->ConnectPlayerDic.size() == 2; }, GuestGame::kPatience)) << other.Words();
  Time::timeScale = 1;
  auto falk = WaitForOpponent();
  ASSERT_TRUE(falk) << other.Words();
  EXPECT_EQ(falk->roleInfo->Name(), "Falk");
  WoundUntilHeard(*falk);
  ASSERT_TRUE(Play([] { return CanClick(Named("btnGiveUp")()); }, 30));  // the count-down is over
  Hands::Press(Keys::Escape);                                            // so early he may leave, uncounted
  ASSERT_TRUE(Click(Named("BackMainCity")));
  ASSERT_TRUE(Click([] { return GameUIRoots::Get<PopDialogScreen>()->control->btnYes; }));
  ASSERT_NO_FATAL_FAILURE(ComeHome()) << other.Words();
  // Both left early, so neither game may hold a result. The guest makes the same check at his end.
  EXPECT_FALSE(Store()->PvpFinishRes);
  EXPECT_EQ(other.End(), "");
}

TEST_F(TwoGames, WinANestAndAFloor) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  GuestGame other(server, "HelpsTwiceAndVanishes");
  ASSERT_NO_FATAL_FAILURE(HostANest()) << other.Words();
  ASSERT_NO_FATAL_FAILURE(WinTheNest()) << other.Words();
  Rooms()->InstanceRankStartHostConnect(
      {.RoomName = "Floor", .LevelId = 1011, .MaxRoomNum = 2, .Difficulty = 1, .Rank = 1});
  ASSERT_TRUE(GuestIsReady()) << other.Words();
  Rooms()->StartInstanceRankGame();
  ASSERT_TRUE(SeeTheFloor()) << other.Words();
  // Here the guest's flag means that he has tried to execute a frozen foe, not that he has seen a
  // wound. Until it goes down, the foes are kept frozen and weak.
  ASSERT_TRUE(Play([] { return FreezeAndWeaken(), !Rooms()->IsAllPlayerReadly(); }, 60)) << other.Words();
  ExpectNoneOfIt();
  ASSERT_NO_FATAL_FAILURE(LetAnOxReel()) << other.Words();
  // The host dies on purpose: TakeHome has to work for one who leads the fight but no longer
  // stands.
  Fell(AppGlobal::m_MainPlayer);
  ASSERT_NO_FATAL_FAILURE(TakeHome()) << other.Words();
  ASSERT_NO_FATAL_FAILURE(LeaveTheResult()) << other.Words();
  // The roles change. The guest opens the nest this time and ends his process three seconds after
  // the fight has begun, so all that is left for this player is the way home.
  ASSERT_NO_FATAL_FAILURE(Join("Nest")) << other.Words();
  ASSERT_TRUE(SeeTheNest()) << other.Words();
  ASSERT_TRUE(Click(Named("btnBackMainCity")));  // the battle is lost with its host
  ASSERT_NO_FATAL_FAILURE(ComeHome());
  EXPECT_EQ(other.End(), "");
}

// Where a floor is the whole way, each of its battles begins with the first who comes to its place.
TEST_F(TwoGames, AFriendGoesOnWithoutHisHost) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  GuestGame other(server, "GoesOnWithoutHisHost");
  Rooms()->InstanceRankStartHostConnect(
      {.RoomName = "Floor", .LevelId = 1036, .MaxRoomNum = 2, .Difficulty = 1, .Rank = 1});
  ASSERT_TRUE(GuestIsReady()) << other.Words();
  Rooms()->StartInstanceRankGame();
  ASSERT_TRUE(SeeTheFloor()) << other.Words();
  Fell(AppGlobal::m_MainPlayer);
  auto battle = BattleSceneManager::Instance();
  auto isNext = [=] {
    // The host is dead but still clears the first battle, so that the way is free. The second can
    // begin only because the guest walks to its trigger in DISABLED_GoesOnWithoutHisHost; the
    // index must be 2 and foes must be there.
    if (battle->CurBattleIndex == 1) KillAll();
    return battle->CurBattleIndex == 2 && !Enemies().empty();
  };
  EXPECT_TRUE(Play(isNext, 120)) << battle->CurBattleIndex;
  EXPECT_EQ(other.End(), "");
}

// An invader comes when the boss lies there, and two minutes are left for treasure.
TEST_F(TwoGames, HaveWonAFloorWhateverComesAfterwards) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  GuestGame other(server, "HasWonTwoFloors");
  for (bool isCut : {false, true}) {
    Rooms()->InstanceRankStartHostConnect(
        {.RoomName = "Floor", .LevelId = 1022, .MaxRoomNum = 2, .Difficulty = 1, .Rank = 1});
    ASSERT_TRUE(GuestIsReady()) << other.Words();
    Rooms()->StartInstanceRankGame();
    ASSERT_TRUE(SeeTheFloor()) << other.Words();
    // StayWell stands in the same condition, so the host can't die before the story is won. What
    // happens after that is what the two rounds try out.
    auto isWon = [] { return StayWell(), KillAll(), IsStoryWon(); };
    ASSERT_TRUE(Play(isWon, 120)) << BattleSceneManager::Instance()->CurBattleIndex;
    Play([] { return false; }, 0.2);  // his friend knows it, too
    if (isCut) {
      server.Cut();
    } else {
      // In the first round both heroes die after the victory, the friend before the host; in the
      // second the server cuts the links. Both rounds must end with the victory screen in both
      // games.
      for (auto& hero : {RelaySceneClient::Instance->networkPlayerList[0], AppGlobal::m_MainPlayer})
        EXPECT_TRUE(Play([&] { return hero->HurtDamage(hero->roleInfo->Hp()), hero->roleInfo->IsDie; }, 30));
    }
    ASSERT_NO_FATAL_FAILURE(SeeTheVictory()) << other.Words();
  }
  EXPECT_EQ(other.End(), "");
}

TEST_F(TwoGames, AFriendComesWhenTheFloorIsWon) {
  ASSERT_NO_FATAL_FAILURE(CallForHelp());
  GuestGame other(server, "ComesTooLate");
  ASSERT_TRUE(Play([] { return StayWell(), Portal()->ConnectPlayerDic.size() == 2; }, GuestGame::kPatience))
      << other.Words();
  // The floor is ended as soon as two are in the room, while the guest has answered his question
  // only a moment ago. His own test then expects a dialog that the fight is over, not a level.
  BattleSceneManager::Instance()->GoTo(LevelStage::Result);
  EXPECT_EQ(other.End(), "");
}

// He would have won by opening a chest.
TEST_F(TwoGames, NobodyIsCalledToAFloorThatIsWon) {
  ASSERT_NO_FATAL_FAILURE(CallForHelp(1022));
  ASSERT_TRUE(Rooms()->RoomProperty);
  ASSERT_TRUE(Play([] { return StayWell(), KillAll(), IsStoryWon(); }, 120));
  // The floor isn't left yet, but it can't be lost any more. The room has to close on its own
  // within 5 s, so that nobody can join a fight that has been won.
  EXPECT_TRUE(Play([] { return !Rooms()->RoomProperty; }, 5));
}

TEST_F(TwoGames, AHostWhoseFriendHasLeftFightsOnWithoutHisRoom) {
  ASSERT_NO_FATAL_FAILURE(CallForHelp(1022));
  GuestGame other(server, "HelpsForAMoment");
  ASSERT_TRUE(SeeAFriendComeAndGo()) << other.Words();
  auto isFoeLoading = [] {
    StayWell();
    KillAll();
    // Looks for a foe that is in the world's list and alive but has no body yet. Cutting the links
    // at this moment is the hard case: the foe was begun while there was a room and must still
    // arrive after the room is gone.
    return std::ranges::any_of(AppGlobal::ActiveGameWrold->m_EntityList, [](auto& entity) {
      auto foe = entity.template As<EntityMonsterNormal>();
      return foe && !foe->m_EntityGo && !foe->monsterInfo->IsDie;
    });
  };
  ASSERT_TRUE(Play(isFoeLoading, 60));
  server.Cut();
  ASSERT_TRUE(Play([] { return StayWell(), !Rooms()->RoomProperty; }, 30));
  StayWell();
  // StayWell isn't part of this condition, unlike in the ones around it: it would fill up the very
  // loss that is looked for. Life is filled just before, so anything missing comes from a foe that
  // strikes him.
  auto isHurt = [] { return AppGlobal::m_MainPlayer->roleInfo->Hp() < AppGlobal::m_MainPlayer->roleInfo->HpMax(); };
  EXPECT_TRUE(Play(isHurt, 60)) << "foes leave him alone";
  EXPECT_TRUE(BattleSceneManager::Instance()->IsInLevel());
  EXPECT_TRUE(Play([] { return StayWell(), KillAll(), IsStoryWon(); }, 40)) << "a foe never comes";
  EXPECT_EQ(other.End(), "");
}

TEST_F(TwoGames, AHostWhoseLineDropsFightsOnWithoutHisFriend) {
  ASSERT_NO_FATAL_FAILURE(CallForHelp(1022));
  GuestGame other(server, "LosesHisHost");
  ASSERT_TRUE(SeeTheFloor()) << other.Words();
  ASSERT_TRUE(Play([] { return StayWell(), Rooms()->IsAllPlayerReadly(); }, GuestGame::kPatience)) << other.Words();
  server.Cut();
  // The room must go, yet the level must stay: the host fights on alone and can still win. The
  // guest, who has lost his host, expects a dialog that says so.
  ASSERT_TRUE(Play([] { return StayWell(), !Rooms()->RoomProperty; }, 30));
  EXPECT_TRUE(BattleSceneManager::Instance()->IsInLevel()) << "he is sent home";
  EXPECT_TRUE(Play([] { return StayWell(), KillAll(), IsStoryWon(); }, 60)) << "a foe never comes";
  EXPECT_EQ(other.End(), "");
}

// He has run ahead to the next battle, which then begins without anybody else to ask for it.
TEST_F(TwoGames, AHostWhoHasRunAheadLosesHisRoom) {
  ASSERT_NO_FATAL_FAILURE(CallForHelp(1036));
  GuestGame other(server, "HelpsForAMoment");
  ASSERT_TRUE(SeeAFriendComeAndGo()) << other.Words();
  // The same trigger starts the second battle when somebody comes to it. The host stands there for
  // three seconds, and the index must still be 1, because the first battle isn't cleared yet.
  auto fold = CommonUtil::Find("LevelManager")->Find("New XoqComplexTrigger/fold");
  AppGlobal::m_MainPlayer->SetPosition(fold->Position(), Vector3::forward);
  Play([] { return StayWell(), false; }, 3);
  auto battle = BattleSceneManager::Instance();
  ASSERT_EQ(battle->CurBattleIndex, 1);
  server.Cut();
  ASSERT_TRUE(Play([] { return StayWell(), !Rooms()->RoomProperty; }, 30));
  // After the cut nobody walks to the trigger again. Once the first foes are dead, the second
  // battle has to begin from the host's already standing there.
  auto isNext = [=] {
    StayWell();
    if (battle->CurBattleIndex == 1) KillAll();
    return battle->CurBattleIndex == 2 && !Enemies().empty();
  };
  EXPECT_TRUE(Play(isNext, 60));
  EXPECT_EQ(other.End(), "");
}

// The boss lies there, too, before the host falls.
TEST_F(TwoGames, WhoHasDrivenAnotherOffHasWon) {
  ASSERT_NO_FATAL_FAILURE(CallForHelp(1022));
  GuestGame other(server, "DisturbsAndFalls");
  ASSERT_TRUE(SeeTheFloor()) << other.Words();
  auto falk = RelaySceneClient::Instance->networkPlayerList[0];
  // The intruder falls first, then the boss, then the host. The order is the point of the test: a
  // host who dies after both still gets his victory, while the intruder's game must count his own
  // visit as lost.
  ASSERT_TRUE(Play([=] { return StayWell(), falk->HurtDamage(falk->roleInfo->Hp()), falk->roleInfo->IsDie; }, 30));
  ASSERT_TRUE(Play([] { return StayWell(), KillAll(), IsStoryWon(); }, 120));
  auto self = AppGlobal::m_MainPlayer;
  ASSERT_TRUE(Play([=] { return self->HurtDamage(self->roleInfo->Hp()), self->roleInfo->IsDie; }, 30));
  ASSERT_NO_FATAL_FAILURE(SeeTheVictory()) << other.Words();
  EXPECT_EQ(other.End(), "");
}

TEST_F(TwoGames, AFriendComesToWhereTheHostFights) {
  ASSERT_NO_FATAL_FAILURE(CallForHelp(1036));
  ASSERT_TRUE(Play([] { return !Enemies().empty() && Enemies()[0]->m_EntityGo; }, 60));
  // These foes are gone before the guest is called, and the host then moves to z = 60. The guest
  // must begin near him, beyond z = 50, and not where the level starts.
  KillAll();  // who comes doesn't see these fall
  AppGlobal::IgnoreHurt = true;
  AppGlobal::m_MainPlayer->SetPosition({0, 0, 60}, Vector3::forward);
  // A foe made from the host's own hero data stands in for an invader. The guest looks for an
  // enemy with isRoleMonster, which shows that such a foe, too, is passed on to one who comes
  // later.
  BattleSceneManager::Instance()->CreateM({.mPos = AppGlobal::m_MainPlayer->m_EntityGo,
                                           .camp = Data::CampENERMY,
                                           .createType = MonsterCreateType::LuanRu,
                                           .otherRoleInfoRes = Portal()->LocalUser()->mOtherRoleInfoRes});
  GuestGame other(server, "HelpsFarAway");
  ASSERT_TRUE(SeeTheFloor()) << other.Words();
  // The guest declares himself ready only after he has seen that the battle isn't over. The host
  // kills after that, so the guest can observe the change and doesn't find it already made.
  ASSERT_TRUE(GuestIsReady()) << other.Words();
  EXPECT_TRUE(Play([] { return KillAll(), BattleSceneManager::Instance()->IsBattleFinish; }, 60));
  EXPECT_EQ(other.End(), "");
}

// He has called for help and opened the menu: alone he would stand still.
TEST_F(TwoGames, AFriendComesWhileTheHostReadsTheMenu) {
  ASSERT_NO_FATAL_FAILURE(CallForHelp());
  auto store = Store();
  AppGlobal::IgnoreHurt = true;  // who is struck all the time can't step aside
  store->ChangeJobByTest(1);
  ASSERT_TRUE(Play([=] { return !store->DoingTestChangeJobSign(); }));
  AppGlobal::m_MainPlayer->roleInfo->EnergyLogic()->SetEnergy(1);
  Hands::Press(Keys::Tab);
  // The hero changes his shape before the friend is there. The guest later checks both the style
  // and the shape, so neither may depend on having seen the change.
  EXPECT_TRUE(Play([] { return AppGlobal::m_MainPlayer->roleInfo->BInBSStatus(); }, 2));
  Hands::Press(Keys::Escape);
  Play([] { return false; }, 0.2);
  auto& menu = *GameUIRoots::Get<FightUICommonPanel>()->control;
  // Alone, the open menu stops the battle and offers to start again. The checks below follow how
  // both change when the friend arrives and when he leaves.
  EXPECT_TRUE(menu.btnAgain->ActiveInHierarchy() && IsBattlePaused());
  GuestGame other(server, "HelpsAHostWhoReads");
  bool hasGoneOn = false;
  auto isThere = [&] {
    // Sampled at each turn, since the fault would last only for a moment: the battle running while
    // the friend is still loading. The flag keeps what it has once seen until the check after the
    // wait.
    hasGoneOn |= AppGlobal::IsPlayerLoading && !IsBattlePaused();
    return AppGlobal::isInPvp && !AppGlobal::IsPlayerLoading;
  };
  ASSERT_TRUE(Play(isThere, GuestGame::kPatience)) << other.Words();
  EXPECT_FALSE(hasGoneOn) << "foes strike him while his friend still loads";
  ASSERT_TRUE(SeeTheFloor()) << other.End();
  EXPECT_TRUE(menu.BackMainCity->ActiveInHierarchy());
  // With two in the fight, the menu may stay open but must neither stop the battle nor offer a new
  // start, which would concern the other player as well.
  EXPECT_TRUE(Play([&] { return !menu.btnAgain->ActiveInHierarchy() && !IsBattlePaused(); }, 1));
  EXPECT_EQ(Time::timeScale, 1);
  EXPECT_EQ(other.End(), "");
  // The guest's process has ended, so the host is alone with his menu again, and the pause must
  // return without his touching anything.
  EXPECT_TRUE(Play([] { return IsBattlePaused(); }, 5)) << "he is beaten while he reads, though nobody else is there";
  Hands::Press(Keys::Escape);
  store->ChangeJobByTest(0);
  EXPECT_TRUE(
      Play([=] { return !store->DoingTestChangeJobSign() && AppGlobal::m_MainPlayer->roleInfo->JobSign == 0; }));
  EXPECT_EQ(Strike(), "strikes");
  Hands::Press(Keys::Escape);
  Play([] { return false; }, 0.2);
  // Alone again, he may start over. The new level must come up without traces of the shared fight:
  // no versus state and no pause.
  Hands::Click(menu.btnAgain);
  ASSERT_TRUE(Click([] { return GameUIRoots::Get<PopDialogScreen>()->control->btnYes; }));
  EXPECT_TRUE(Play([] { return LoadingPanel::IsLoading; }, 10));
  ASSERT_TRUE(Play([] { return !LoadingPanel::IsLoading && !Enemies().empty(); }, 90));
  EXPECT_FALSE(AppGlobal::isInPvp || IsBattlePaused());
}

TEST_F(TwoGames, AndAThirdWinANest) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  // Both guests run the same test. The third argument reaches the process through the environment
  // and decides the hero's name and, for one of them, the language.
  GuestGame falk(server, "WinsANestOfThree"), gisa(server, "WinsANestOfThree", "gisa");
  ASSERT_NO_FATAL_FAILURE(HostANest(3)) << falk.Words() << gisa.Words();
  auto bars = [] { return GameUIRoots::Get<FightUICommonPanel>()->mPanelRoot->GetAllBelow<MemberInfoItem>(); };
  EXPECT_TRUE(Play([&] { return bars().size() == 3; }, 30)) << bars().size();
  // Set at the host for all three heroes. The same number on all three bars shows that each
  // member's damage is written to his own bar.
  for (auto& hero : Heroes::Standing()) hero->roleInfo->DamageNum = 700;
  auto isCounted = [](auto& bar) { return bar->lbPlayerDamageNum->Text() == "700"; };
  EXPECT_TRUE(Play([&] { return std::ranges::all_of(bars(), isCounted); }, 10)) << "not all see what they have done";
  auto names = [] {
    return std::ranges::count_if(MonsterHpBarManager::Instance()->MonsterHpBarList(), [](auto& bar) {
      return !bar->IsBoss && bar->spNameNoraml->object->ActiveSelf() && bar->spNameNoraml->Text() != "";
    });
  };
  // Two names are expected, one for each friend; the boss's bar is left out of the count. None of
  // them has been hurt yet.
  EXPECT_TRUE(Play([&] { return names() == 2; }, 10)) << "unhurt friends have no names";
  auto& members = Portal()->ConnectPlayerDic;
  EXPECT_TRUE(Play(
      [&] {
        Wound(*Enemies()[0]);
        // The entry with key 0 is left out, so the flags of the two guests remain, and both must
        // be down. The boss is wounded at each turn until then.
        return std::ranges::none_of(members, [](auto& one) { return one.key != 0 && one.value->IsReady; });
      },
      60))
      << "somebody doesn't see how the boss is";
  // First the host falls, then whoever stands first in the list of those left. One friend remains,
  // which Fell needs, because the boss must have somebody to turn to.
  Fell(AppGlobal::m_MainPlayer);
  Fell(Heroes::Standing()[0]);
  ASSERT_NO_FATAL_FAILURE(WinTheNest()) << falk.Words() << gisa.Words();
  EXPECT_EQ(falk.End(), "");
  EXPECT_EQ(gisa.End(), "");
}

TEST_F(TwoGames, WinANestFromWhichAFriendHasVanished) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  GuestGame other(server, "VanishesFromANest");
  ASSERT_NO_FATAL_FAILURE(HostANest()) << other.Words();
  // End waits for the guest's process, so he is certainly gone before the bars are read. After
  // that only one bar may still show life.
  EXPECT_EQ(other.End(), "");
  auto standing = [] {
    return std::ranges::count_if(GameUIRoots::Get<FightUICommonPanel>()->mPanelRoot->GetAllBelow<MemberInfoItem>(),
                                 [](auto& member) { return member->spHpStrand->fillAmount > 0; });
  };
  EXPECT_TRUE(Play([&] { return standing() == 1; }, 30));
  ASSERT_TRUE(Play(
      [] {
        KillAll();
        return CanClick(Named("btnDamageRank")());
      },
      120));
  auto list = GameUIRoots::Get<TeamBattleInstanceResultScreen>()->control->battleInfoPanel;
  // The list of damage keeps two rows, although only one hero stood at the end.
  EXPECT_EQ(list->grid->object->ChildCount(), 2u);  // what he had done counts
  ASSERT_NO_FATAL_FAILURE(LeaveTheNest());
}

TEST_F(TwoGames, ComeToTheSameEndsWhenAllIsHeldBack) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  GuestGame other(server, "PlaysInStep");
  // Messages are held back from here on, so everything the games tell each other comes late. Step
  // makes both take their frames together, here and in DISABLED_PlaysInStep; a game that waited
  // alone would stand still.
  server.HoldBack(3);
  Step::Keep();
  ASSERT_NO_FATAL_FAILURE(Host("First")) << other.Words();
  auto falk = WaitForOpponent();
  ASSERT_TRUE(falk) << other.Words();
  WoundUntilHeard(*falk);
  falk->HurtDamage(falk->roleInfo->Hp());
  ASSERT_NO_FATAL_FAILURE(ReadResult(true)) << other.Words();
  ASSERT_NO_FATAL_FAILURE(HostANest()) << other.Words();
  ASSERT_NO_FATAL_FAILURE(WinTheNest()) << other.Words();
  EXPECT_EQ(other.End(), "");
}

TEST_F(TwoGames, PassATrial) {
  constexpr int32 kLayers = 3;
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  GuestGame other(server, "HelpsInATrial");
  ASSERT_NO_FATAL_FAILURE(HostATrial()) << other.Words();
  const int32 gold = Gold();  // the ticket is paid
  int32 rest = 0;             // frames since the last boss has fallen
  for (int32 layer = 1; layer <= kLayers; layer++) {
    ASSERT_TRUE(SeeDoors()) << layer << other.Words();
    // Comes before anybody goes through a door, because the doors and the score change with the
    // layer. The guest speaks once per layer, so the two loops stay together.
    ASSERT_NO_FATAL_FAILURE(HearSight()) << layer;
    if (layer == 2) {  // the partner shops
      ASSERT_TRUE(Play([] { return !Store()->TTOBOtherPlayerBuffInfos.empty(); }, 60)) << other.Words();
    }
    // The host falls in the first layer and is down during the second, where the guest buys a buff
    // and opens the door. Before he speaks in the third, the guest has bought the host's return,
    // so hasFallen is false, true, false for layers 1, 2 and 3.
    const bool hasFallen = AppGlobal::m_MainPlayer->roleInfo->IsDie;
    EXPECT_EQ(hasFallen, layer == 2) << "his friend brings him back";
    auto& shown = *GameUIRoots::Get<FightUICommonPanel>()->control;
    auto words = shown.lbInstanceRankPlayerDeadTips;
    EXPECT_EQ(words->ActiveSelf(), hasFallen);
    if (hasFallen) EXPECT_EQ(words->Get<SetLabelLanguage>()->languageString, "uiTrialFallen") << "no fight goes on";
    EXPECT_EQ(shown.btnYoke->Parent()->ActiveSelf(), !hasFallen) << "his buttons go and come with his life";
    if (!hasFallen) GoThroughADoor();
    ASSERT_TRUE(SeeBosses()) << layer << other.Words();
    Play([] { return false; }, 1);
    EXPECT_TRUE(MonsterHpBarManager::Instance()->IsInBoss()) << "his bar isn't there";
    if (layer == 1) Fell(AppGlobal::m_MainPlayer);
    ASSERT_TRUE(Play(
        [&] {
          KillAll();
          // The counter rises only while the trial is won, so the host stops his network once, in
          // the 60th such frame, before the result screen is closed. Reward and result have to
          // come without the link.
          if (Trial()->isWon() && ++rest == 60) Portal()->NetManager()->Stop();  // what they have won is theirs
          // Each layer but the last ends when the doors are open again; the last ends with the
          // result screen. KillAll runs at each turn, since foes may appear late.
          return layer == kLayers ? static_cast<bool>(GameUIRoots::Get<TTOBInstanceResultScreen>())
                                  : Trial()->doors[0]->object->ActiveInHierarchy();
        },
        60))
        << layer << other.Words();
  }
  ReapTheTrial(gold);
  EXPECT_EQ(other.End(), "");
}

TEST_F(TwoGames, DareATrialOnceMore) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  GuestGame other(server, "DaresATrialOnceMore");
  ASSERT_NO_FATAL_FAILURE(HostATrial()) << other.Words();
  ASSERT_NO_FATAL_FAILURE(HearSight());
  // The call ends the first trial for both games without a fight. Both can then meet in the lobby
  // and go through the preparation once more with the same room.
  RelaySceneClient::Instance->netServer.As<NetworkTTOBMgrServer>()->TTOBHostDieServerRpc();
  ASSERT_NO_FATAL_FAILURE(MeetInTheLobby()) << other.Words();
  EXPECT_TRUE(AppGlobal::isServer());
  ASSERT_TRUE(PartnerIs(TTOBOtherPlayerState::finish));
  ASSERT_TRUE(Click(InLobby(&TheTrialOfBraveControl::friendOKBtn)));
  ASSERT_TRUE(SeeDoors()) << other.Words();
  GoThroughADoor();
  ASSERT_TRUE(SeeBosses()) << other.Words();
  Hands::Press(Keys::Escape);
  // The layer is won with the menu open, and the host leaves only after that. The stored order
  // must then be 2: what was won together stays his when he goes.
  ASSERT_TRUE(Play([] { return KillAll(), Trial()->isLayerWon; }, 30));
  ASSERT_TRUE(Click(Named("btnBackWorld")));
  ASSERT_TRUE(Click([] { return GameUIRoots::Get<PopDialogScreen>()->control->btnYes; })) << other.Words();
  EXPECT_EQ(other.End(), "");
  for (auto& label : GameUIRoots::Instance->object->GetAllBelow<Label>())
    EXPECT_NE(label->Text(), GetUIText("UITips_ExitConnect", {"Falk"}));
  EXPECT_EQ(Store()->TheTrialOfBraveOrderID(), 2) << "he loses what both have just won";
  // His partner has gone home by now, so the open menu must stop the battle, as it does for one
  // who plays alone.
  EXPECT_TRUE(IsBattlePaused() && Time::timeScale == 0) << "they strike him while he reads how things stand";
}

TEST_F(TwoGames, AndAThirdStandInTheHall) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  GuestGame falk(server, "StandsInTheHall"), gisa(server, "StandsInTheHall", "gisa");
  // All three processes run the same steps, and each waits until it sees the other two at their
  // places.
  ASSERT_NO_FATAL_FAILURE(StandInTheHall()) << falk.Words() << gisa.Words();
  EXPECT_EQ(falk.End(), "");
  EXPECT_EQ(gisa.End(), "");
}

using OtherGame = AsGuest<TwoGames>;

// googletest leaves out tests whose name begins with DISABLED_ unless it is told to run them, so
// the guests' halves don't start on their own in a normal run. This one plays through both rings
// of FightDuelsToTheEnd.
TEST_F(OtherGame, DISABLED_LosesAndVanishes) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  ASSERT_NO_FATAL_FAILURE(Join("First"));
  ASSERT_TRUE(WaitForOpponent());
  Lie();
  ASSERT_NO_FATAL_FAILURE(AnswerOnceWounded());
  ASSERT_NO_FATAL_FAILURE(ReadResult(false));
  ASSERT_NO_FATAL_FAILURE(Join("Second"));
  ASSERT_TRUE(WaitForOpponent());
  Play([] { return false; }, 3);  // the other sees him, too
  // _exit ends the process at once, without destructors or a farewell to the room, so the host
  // meets a partner who has simply vanished. The exit code is 0 only if no check has failed.
  _exit(HasFailure());
}

TEST_F(OtherGame, DISABLED_FightsAsHeIsTold) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  ASSERT_NO_FATAL_FAILURE(Wear(kHammer));
  ASSERT_NO_FATAL_FAILURE(Join("First"));
  ASSERT_TRUE(WaitForOpponent());
  auto isOn = [] {  // the count-down is over
    // Two signs are needed, the host's running clock and a button that can be clicked. Before both
    // are there, the first order to strike would be given to a hero who can't move.
    return RelaySceneClient::Instance->netServer.As<NetworkSoloMgrServer>()->Clock > 0 &&
           CanClick(GameUIRoots::Get<FightUICommonPanel>()->control->FemaleAttackBtn[1]);
  };
  EXPECT_TRUE(Play(isOn, 60)) << "he has no buttons";
  GuestGame::Obey([](const std::string& order) {
    const auto& breath = *AppGlobal::m_MainPlayer->roleInfo->ThisEnduranceSys();
    // The host lowers the breath in his own game. The guest waits until the change has arrived,
    // because a blow struck before that would succeed and give the wrong answer.
    if (order == "strike breathless") Play([&] { return breath.CurEndurance() < 0; });
    return order == "look" ? Look() : order.starts_with("strike") ? Strike() : RunIntoATrap();
  });
}

TEST_F(OtherGame, DISABLED_FightsOnceMore) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  ASSERT_NO_FATAL_FAILURE(Join("First"));
  for (int32 i = 0; i < 2; i++) {
    ASSERT_TRUE(WaitForOpponent());
    ASSERT_TRUE(Play([] { return CanClick(Named("btnOnceMore")()); }, GuestGame::kPatience));
    // The host lets himself fall in the first duel and his guest in the second, so only the first
    // is a victory.
    EXPECT_EQ(Store()->PvpFinishRes->success(), i == 0);
    ASSERT_TRUE(Click(Named("btnOnceMore")));
    ASSERT_TRUE(MeetAgain());
    const auto news = GameUIRoots::Instance->broadcaseInfo->Get<BroadcastControl>()->serverPanel;
    EXPECT_FALSE(news->ActiveInHierarchy()) << "he still waits: " << news->GetBelow<Label>(true)->Text();
  }
  Play([] { return false; }, 3);  // the other sees him, too
}

TEST_F(OtherGame, DISABLED_ComesToTheNestOnceMore) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  ASSERT_NO_FATAL_FAILURE(Join("Nest"));
  ASSERT_TRUE(Play([] { return CanClick(Named("btnOnceMore")()); }, GuestGame::kPatience));
  ASSERT_NO_FATAL_FAILURE(MeetBeforeTheNest());
  Play([] { return false; }, 3);  // the other sees him, too
}

TEST_F(OtherGame, DISABLED_SearchesForAnybody) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  ASSERT_NO_FATAL_FAILURE(OpenDuels());
  // A rank above that of a new player makes this game the one that searches, while the host only
  // waits. It must be set before the button is pressed.
  Store()->PvpSeasonInfoRes->set_rank(5);
  ASSERT_TRUE(Click(Named("BtnMatching")));
  ASSERT_TRUE(WaitForOpponent());
  ASSERT_NO_FATAL_FAILURE(AnswerOnceWounded());
  ASSERT_NO_FATAL_FAILURE(ComeHome());
  EXPECT_FALSE(Store()->PvpFinishRes);
}

TEST_F(OtherGame, DISABLED_HelpsTwiceAndVanishes) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  ASSERT_NO_FATAL_FAILURE(HelpInTheNest());
  const int32 seals = Seals();
  ASSERT_NO_FATAL_FAILURE(Join("Floor"));
  ASSERT_TRUE(SeeTheFloor());
  Lie();
  EXPECT_TRUE(ExecuteOneWhoIsFrozen());
  // Down only after the execution: the host stops freezing his foes as soon as he sees this, and
  // goes on to the ox.
  Portal()->LocalUser()->IsReady.Set(false);
  ASSERT_NO_FATAL_FAILURE(RideTheOx());
  // He opens the menu and the question about leaving, but never answers it. The host ends the
  // fight in the meantime, and the result must come through all the same.
  Hands::Press(Keys::Escape);
  ASSERT_TRUE(Click(Named("BackMainCity")));  // the fight ends while he thinks about it
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<InstanceResultScreen>()); }, GuestGame::kPatience));
  ASSERT_NO_FATAL_FAILURE(LeaveTheResult());
  // The count was taken before the floor. A friend who only helps keeps all of his seals.
  EXPECT_EQ(Seals(), seals) << "the host pays";
  ASSERT_NO_FATAL_FAILURE(HostANest());
  Play([] { return false; }, 3);
  _exit(HasFailure());
}

TEST_F(OtherGame, DISABLED_GoesOnWithoutHisHost) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  ASSERT_NO_FATAL_FAILURE(Join("Floor"));
  ASSERT_TRUE(SeeTheFloor());
  auto battle = BattleSceneManager::Instance();
  auto fold = CommonUtil::Find("LevelManager")->Find("New XoqComplexTrigger/fold");
  // The first battle must be cleared, but the second not yet begun. Only then does the guest step
  // on the trigger, so that he and not the fallen host starts it.
  ASSERT_TRUE(Play([=] { return battle->CurBattleIndex == 1 && Enemies().empty(); }, GuestGame::kPatience));
  AppGlobal::m_MainPlayer->SetPosition(fold->Position(), Vector3::forward);
  EXPECT_TRUE(Play([=] { return battle->CurBattleIndex == 2 && !Enemies().empty(); }, 120)) << battle->CurBattleIndex;
  Play([] { return false; }, 3);  // the other sees them, too
}

TEST_F(OtherGame, DISABLED_HasWonTwoFloors) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  for (int32 i = 0; i < 2; i++) {
    ASSERT_NO_FATAL_FAILURE(Join("Floor"));
    ASSERT_TRUE(SeeTheFloor());
    ASSERT_NO_FATAL_FAILURE(SeeTheVictory());
  }
}

TEST_F(OtherGame, DISABLED_ComesTooLate) {
  ASSERT_NO_FATAL_FAILURE(ComeToHelp());
  auto says = [] { return GameUIRoots::Get<PopDialogScreen>()->control->lbText->Text(); };
  EXPECT_TRUE(Play([&] { return says() == GetUIText("UITips_InstanceRankBattleFinish"); }, 60)) << says();
}

TEST_F(OtherGame, DISABLED_HelpsForAMoment) {
  ASSERT_NO_FATAL_FAILURE(ComeToHelp());
  EXPECT_TRUE(SeeTheFloor());
  // He stays long enough to be seen and then ends. The hosts' SeeAFriendComeAndGo depends on both
  // parts of this.
  Play([] { return StayWell(), false; }, 3);  // the other sees him, too
}

TEST_F(OtherGame, DISABLED_LosesHisHost) {
  ASSERT_NO_FATAL_FAILURE(ComeToHelp());
  ASSERT_TRUE(SeeTheFloor());
  // The host cuts the links only after this flag, so the guest is fully in the fight when it
  // happens and not still loading.
  Portal()->LocalUser()->IsReady.Set(true);
  auto says = [] { return GameUIRoots::Get<PopDialogScreen>()->control->lbText->Text(); };
  EXPECT_TRUE(Play([&] { return StayWell(), says() == GetUIText("UIPopTips_HostDropLine"); }, 60)) << says();
}

TEST_F(OtherGame, DISABLED_DisturbsAndFalls) {
  ASSERT_NO_FATAL_FAILURE(ComeToHelp(true));
  ASSERT_TRUE(SeeTheFloor());
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<InstanceResultScreen>()); }, GuestGame::kPatience));
  EXPECT_TRUE(AppGlobal::isPlayerDead) << "he has won, too";
}

TEST_F(OtherGame, DISABLED_HelpsFarAway) {
  ASSERT_NO_FATAL_FAILURE(ComeToHelp());
  ASSERT_TRUE(SeeTheFloor());
  EXPECT_GT(AppGlobal::m_MainPlayer->GetPos().z, 50) << "he begins where the level does";
  EXPECT_FALSE(PlayerAIeditor::isInMovieStory) << "he watches its opening";
  auto isImage = [](auto& foe) { return foe.template As<EntityMonsterNormal>()->isRoleMonster; };
  EXPECT_TRUE(Play([=] { return std::ranges::any_of(Enemies(), isImage); }, 10)) << "he doesn't see who has broken in";
  auto hasWon = [] { return BattleSceneManager::Instance()->IsBattleFinish; };
  // The battle must be seen as unfinished before the flag goes up. The host kills after that, so
  // the later victory is a change that this game has really been told of.
  ASSERT_TRUE(Play([=] { return !hasWon(); }, 60));
  Portal()->LocalUser()->IsReady.Set(true);
  EXPECT_TRUE(Play(hasWon, 60)) << "he fights nobody";
}

TEST_F(OtherGame, DISABLED_HelpsAHostWhoReads) {
  ASSERT_NO_FATAL_FAILURE(ComeToHelp());
  AppGlobal::IgnoreHurt = true;
  ASSERT_TRUE(SeeTheFloor());
  auto host = RelaySceneClient::Instance->networkPlayerList[0];
  EXPECT_EQ(host->roleInfo->JobSign, 1) << "it isn't the host's style";
  // The host changed before this game joined. The shape therefore has to be there almost at once,
  // within 2 s, though this game never saw it being taken on.
  EXPECT_TRUE(Play([=] { return host->m_EntityGoTemp->FindBelow("Shape1003")->ActiveInHierarchy(); }, 2))
      << "he has changed his shape before";
  Play([] { return false; }, 3);
}

TEST_F(OtherGame, DISABLED_WinsANestOfThree) {
  // The name of the player comes through the environment, since both guests run this same test.
  // One of them also changes the language, so the nest is won by games whose words differ.
  const bool isGisa = getenv(GuestGame::kPlayer) == std::string("gisa");
  ASSERT_NO_FATAL_FAILURE(GoToCity(isGisa ? "Gisa" : "Falk"));
  if (isGisa) SwitchWordsLanguage(LanguageType::zh_CN);
  ASSERT_NO_FATAL_FAILURE(HelpInTheNest(3));
}

TEST_F(OtherGame, DISABLED_VanishesFromANest) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  ASSERT_NO_FATAL_FAILURE(Join("Nest"));
  ASSERT_TRUE(SeeTheNest());
  Play([] { return false; }, 3);
  _exit(HasFailure());
}

TEST_F(OtherGame, DISABLED_PlaysInStep) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  Step::Keep();
  ASSERT_NO_FATAL_FAILURE(Join("First"));
  ASSERT_TRUE(WaitForOpponent());
  ASSERT_NO_FATAL_FAILURE(AnswerOnceWounded());
  ASSERT_NO_FATAL_FAILURE(ReadResult(false));
  ASSERT_NO_FATAL_FAILURE(HelpInTheNest());
}

TEST_F(OtherGame, DISABLED_HelpsInATrial) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  const int32 gold = Gold();
  ASSERT_NO_FATAL_FAILURE(JoinATrial());
  for (int32 layer = 1; layer <= 3; layer++) {
    ASSERT_TRUE(SeeDoors()) << layer;
    // The revival comes before he speaks, because the host checks his life right after he has
    // heard the sight of the layer. In the second layer the guest speaks first and shops
    // afterwards, and the host waits for the news of his buff.
    if (layer == 3) ASSERT_NO_FATAL_FAILURE(ReviveThePartner());
    ASSERT_NO_FATAL_FAILURE(SaySight());
    if (layer == 2) {
      ASSERT_NO_FATAL_FAILURE(BuyABuff());
      GoThroughADoor();  // the host can't
    }
    ASSERT_TRUE(SeeBosses()) << layer;
    // The guest kills nobody here: the host clears each layer, and an empty list shows that those
    // deaths have arrived.
    ASSERT_TRUE(Play([] { return BattleLogicManager::Instance()->enimyEntities.empty(); }, 60)) << layer;
  }
  ReapTheTrial(gold);
}

TEST_F(OtherGame, DISABLED_StandsInTheHall) {
  ASSERT_NO_FATAL_FAILURE(GoToCity(getenv(GuestGame::kPlayer) == std::string("gisa") ? "Gisa" : "Falk"));
  ASSERT_NO_FATAL_FAILURE(StandInTheHall());
}

TEST_F(OtherGame, DISABLED_DaresATrialOnceMore) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  ASSERT_NO_FATAL_FAILURE(JoinATrial());
  ASSERT_TRUE(SeeDoors());
  ASSERT_NO_FATAL_FAILURE(SaySight());
  ASSERT_NO_FATAL_FAILURE(MeetInTheLobby());
  ASSERT_TRUE(Click(InLobby(&TheTrialOfBraveControl::prepareBtn)));
  ASSERT_TRUE(SeeDoors());
  ASSERT_TRUE(LeaveTheTrial()) << "the host goes on another time, so this is where the guest gets his share";
  ASSERT_NO_FATAL_FAILURE(ComeHome());
}

TEST_F(OtherGame, DISABLED_HostsAndVanishes) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Gerd"));
  ASSERT_NO_FATAL_FAILURE(Host("Third"));
  ASSERT_TRUE(WaitForOpponent());
  // He doesn't answer and doesn't fight. The six seconds give the other player time to see him, so
  // that his end interrupts a duel that has really begun.
  Play([] { return false; }, 6);
  _exit(HasFailure());
}

}  // namespace
