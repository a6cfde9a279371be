// Two games that play together again and again, while each leaves at any moment, in any way: nobody is ever stuck, and
// the server knows one winner.
#include <sys/socket.h>

#include <random>

#include "battle/unit/UnitRoleInfo.h"
#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkSoloMgrClient.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveDoor.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "features/trial/fight/TTOBInstanceResultScreen.h"
#include "features/versus/PvpResultScreen.h"
#include "features/versus/team/TeamBattleInstanceResultScreen.h"
#include "net/Frame.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Versus.h"
#include "tests/account/GuestGame.h"
#include "tests/account/Road.h"
#include "tests/account/WayHome.h"
#include "ui/fight/FightUICommonPanel.h"

using namespace Proto::CS;

namespace {

// All links of this game, as when its cable is pulled.
void CutLinks() {
  // Descriptors 0 to 2 are the standard streams. getpeername fails for plain files and for
  // unconnected or listening sockets, so only connected IPv4 links are hit. They are shut down,
  // not closed: the numbers stay with their owners and can't be given to another file meanwhile.
  for (int file = 3; file < 1024; file++) {
    sockaddr_storage peer;
    socklen_t length = sizeof peer;
    if (getpeername(file, reinterpret_cast<sockaddr*>(&peer), &length) == 0 && peer.ss_family == AF_INET)
      shutdown(file, SHUT_RDWR);
  }
}

// What host and guest share in the long game. GoToCity must come first, since it creates home_,
// which PlayAlong uses. PlayAlong then repeats the step it is given, mixes in disturbances, and
// leaves in one of three ways; whichever it is, the player must be home within a minute.
class Companion : public Road {
 protected:
  static Ptr<MultiplayManager> Rooms() { return MultiplayManager::Instance(); }
  static Handle<GameNetPortal> Portal() { return GameNetPortal::Instance(); }
  static Ptr<TTOBManager> Trial() { return TTOBManager::Instance(); }
  static bool Touch(const char* name) {
    auto button = WayHome::Find(*GameUIRoots::Instance->object, name);
    if (button) Hands::Click(button);
    return static_cast<bool>(button);
  }

  // At the first visit its rules lie above; they hide nothing from him.
  static bool TouchInLobby(const char* name) {
    auto lobby = GameUIRoots::Get<TheTrialOfBraveScreen>();
    auto widget = lobby && lobby->mPanelRoot ? lobby->mPanelRoot->FindBelow(name) : nullptr;
    return CanClick(widget) && EventCamera::Click(widget);
  }

  void GoToCity(const std::string& name) {
    ASSERT_NO_FATAL_FAILURE(BeginAs(name));
    ASSERT_TRUE(Play([] { return WayHome::IsInCity() && GuideMgr::Instance; }, 90));
    Untaught();
    Play([] { return false; }, 1);
    home_.emplace();
  }

  // What happens to one of them while both fight.
  static void Disturb(uint32 chance) {
    // PlayAlong passes a number from 0 to 19, and only 0, 1 and 2 do something: on average three
    // of twenty steps bring the menu, a loss of focus or a fatal blow. Outside a fight nothing
    // happens.
    if (!GameUIRoots::Get<FightUICommonPanel>() || WayHome::IsInCity()) return;
    if (chance == 0) return Hands::Press(Keys::Escape);
    if (chance == 1) return World::SendFocus(false), World::SendFocus(true);
    if (chance == 2) AppGlobal::m_MainPlayer->HurtDamage(AppGlobal::m_MainPlayer->roleInfo->Hp());
  }

  // What leads to the end of a game; twice a second until he has enough of it.
  void PlayAlong(uint32 seed, const std::function<void()>& step) {
    // The same seed gives the same choices, as long as the draws keep their order: whether he
    // stays, whether his link is cut, when he leaves, then one per step. One seed in three or so
    // stays; his 150 s lie beyond the 90 s limit of Play, so only a result screen or that limit
    // ends his game. The others leave after 0 to 59 s.
    std::mt19937 chance(seed);
    const bool stays = chance() % 3 == 0, isCut = chance() % 2;
    const double end = Time::unscaledTime + (stays ? 150 : chance() % 60);
    double next = 0;
    Play(
        [&] {
          if (Time::unscaledTime < next) return false;
          next = Time::unscaledTime + 0.5;
          Guard("a step of a game", step);
          Guard("a disturbance", [&] { Disturb(chance() % 20); });
          return Time::unscaledTime >= end || GameUIRoots::Get<PvpResultScreen>() ||
                 GameUIRoots::Get<TeamBattleInstanceResultScreen>() || GameUIRoots::Get<TTOBInstanceResultScreen>() ||
                 GameUIRoots::Get<InstanceResultScreen>();
        },
        90);
    home_->steps = stays ? "to the end," : isCut ? "his link is cut," : "he has enough,";
    if (!stays && isCut) CutLinks();
    ASSERT_TRUE(Play([&] { return home_->IsThere(); }, 60)) << home_->steps << '\n' << home_->Change();
  }

  std::optional<WayHome> home_;
};

class Together : public Companion {
 protected:
  enum Kind { Duel, Nest, BossRush, Floor, kKinds };

  // Three kinds open their room here. A boss rush only enters the trial's lobby; its room is asked
  // for in Lead, once the button to enter can be clicked.
  void MakeRoom(Kind kind, const std::string& name) {
    constexpr int32 kBoss = 17001, kDifficulty = 20;
    if (kind == Duel) Rooms()->PvpStartHostConnect({.RoomName = name, .MaxRoomNum = 2});
    if (kind == BossRush) Trial()->TheTrialOfBraveEnter();
    if (kind == Floor)
      Rooms()->InstanceRankStartHostConnect(
          {.RoomName = name, .LevelId = 1011, .MaxRoomNum = 2, .Difficulty = 1, .Rank = 1});
    if (kind != Nest) return;
    Store()->ChangeTeamBattleInstanceInfo(MoreInstance3Type, kDifficulty, kBoss);
    Rooms()->TeamBattleStartHostConnect({.RoomName = name,
                                         .LevelId = kBoss,
                                         .MaxRoomNum = 3,
                                         .Difficulty = kDifficulty,
                                         .TeamBattleType = MoreInstance3Type});
  }
  // Called again and again, it does what the present state allows: answer a question, start a full
  // and ready room, go through the lobby and a door, or fell whoever stands against the host.
  // Nothing is remembered between calls, so a step that had no effect is simply taken again.
  void Lead(Kind kind, const std::string& name) {
    if (Touch("btnYes")) return;  // a seat is free
    const bool isReady = Portal()->ConnectPlayerDic.size() == 2 && Rooms()->IsAllPlayerReadly();
    if (WayHome::IsInCity() && isReady && kind != BossRush)
      return kind == Duel    ? (void)Rooms()->StartPvpGame(0)
             : kind == Floor ? Rooms()->StartInstanceRankGame()
                             : Rooms()->StartTeamBattleGame();
    if (kind == BossRush) {
      if (!Rooms()->RoomProperty && CanClick(Named("btnEnter")())) {
        Store()->TTOBDiff = 1;
        return MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOB_RoomIn, 0, Args{name, std::string(), 1, 1});
      }
      if (TouchInLobby("friendOKBtn")) return;
      if (Trial()->doors.size() == 3 && Trial()->doors[0]->object->ActiveInHierarchy()) {
        AppGlobal::m_MainPlayer->SetPosition(Trial()->doors[0]->object->Position(), Vector3::forward);
        return AppGlobal::m_MainPlayer->StartInterac();
      }
    }
    if (auto duel = RelaySceneClient::Instance.As<NetworkSoloMgrClient>(); duel && !duel->networkPlayerList.empty()) {
      auto other = duel->networkPlayerList[0];
      if (other->m_EntityGo && duel->SecondsFought() > 1) other->HurtDamage(other->roleInfo->Hp());
    }
    // The loop runs over a copy, so a kill that alters the list can't upset it.
    for (auto& enemy : std::vector(BattleLogicManager::Instance()->enimyEntities))
      if (enemy->m_EntityGo) BattleLogicManager::Instance()->KillMonster(enemy->GetUnitInfo()->property_id);
  }

  struct Record {
    int32 duels = 0, wins = 0;
  };
  static Record RecordOf(uint64 role) {
    // This is a reference to the store's own field. Emptying it makes the wait below see a fresh
    // answer, not the one from the last call. Five requests of 4 s each make 20 s at most.
    auto& history = Store()->PvpHistoryInfos;
    history = nullptr;
    for (int32 tries = 5; tries > 0 && !history; tries--) {  // the link may have been cut
      CClientSendMessage::SendGetPVPHistoryInfoReq(role);
      Play([&] { return static_cast<bool>(history); }, 4);
    }
    Record record;
    for (auto& season : history->historyseason_info())
      record.duels += season.battle_times(), record.wins += season.success_times();
    return record;
  }
};

TEST_F(Together, NobodyIsEverStuck) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  std::optional<GuestGame> guest;
  auto invite = [&] {
    auto players = [this] {
      return std::ranges::count(server.Sent(), frame::CommandWord(CT_Account, CC_RoleLoginRes));
    };
    const auto before = players();
    guest.emplace(server, "FollowsHisHost");
    ASSERT_TRUE(Play([&] { return players() > before; }, GuestGame::kPatience)) << guest->Words();
  };
  ASSERT_NO_FATAL_FAILURE(invite());
  PlayDays(3, [&](uint32 seed) {
    const auto kind = static_cast<Kind>(seed % kKinds);
    const std::string name = std::to_string(seed);
    const uint64 self = Store()->roleId;
    const Record before = RecordOf(self);
    uint64 other = 0;
    Record otherBefore;
    MakeRoom(kind, name);
    PlayAlong(seed, [&] {
      // The partner's id is known only once he has joined. His old record is read in the same
      // step, before Lead can start the duel, and only for the first partner found.
      for (auto& [id, member] : Portal()->ConnectPlayerDic)
        if (other == 0 && member->UID != self && member->UID != 0) otherBefore = RecordOf(other = member->UID);
      Lead(kind, name);
    });
    if (HasFatalFailure()) return;
    if (other != 0) {
      Play([] { return false; }, 1);  // the other reports, too
      const Record now = RecordOf(self), otherNow = RecordOf(other);
      const int32 duels = now.duels - before.duels, otherDuels = otherNow.duels - otherBefore.duels;
      const int32 wins = now.wins - before.wins + otherNow.wins - otherBefore.wins;
      // Wins of both sides are added up. If both count a duel, exactly one may have won: 1 + 0
      // passes, 0 + 0 and 1 + 1 fail. If a cut kept one side from counting, no win at all is
      // allowed, too.
      EXPECT_LE(wins, 1);
      if (duels + otherDuels == 2) { EXPECT_EQ(wins, 1); }
    }
    ASSERT_TRUE(guest->IsRunning()) << guest->Words();
    // With four kinds this is the day of a Floor, so each guest lives through at most one round of
    // all kinds.
    if (seed % 4 == 3) invite();  // he is killed, and another comes
  });
}

class Follower : public AsGuest<Companion> {
 protected:
  void Follow() {
    if (auto self = Portal()->LocalUser()) {
      if (self->mOtherRoleInfoRes && !self->IsReady) self->IsReady.Set(true);
      TouchInLobby("prepareBtn");
    }
  }
  // A room of a later day than the last.
  void LookForRoom() {
    Portal()->StartLobbyRelayTransport("", [this](const Map<std::string, RelayRoom>& rooms) {
      // Rooms are named by their seed. A name that is no number becomes 0 and is never chosen,
      // since day_ starts at 0 and only grows; so a room left over from an earlier day isn't
      // joined again.
      for (auto& [name, room] : rooms)
        if (const int32 day = std::atoi(name.c_str()); day > day_) {
          day_ = day;
          auto found = CustomRoomProperty::Of(room);
          return static_cast<MultiplayerType>(found->BattleMode) == MultiplayerType::BossRush
                     ? Portal()->JoinRoom(found)
                     : Rooms()->StartClientConnect(found, true);
        }
    });
  }
  int32 day_ = 0;
};

TEST_F(Follower, DISABLED_FollowsHisHost) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk" + std::to_string(getpid())));
  for (;;) {
    const int32 last = day_;
    LookForRoom();
    if (!Play([&] { return day_ > last; }, 5)) continue;
    // The complement gives the guest other draws than his host, who uses the day itself: day 5
    // becomes 4294967290. Otherwise both would leave at the same moment and in the same way.
    ASSERT_NO_FATAL_FAILURE(PlayAlong(static_cast<uint32>(~day_), [this] { Follow(); })) << day_;
  }
}

}  // namespace
