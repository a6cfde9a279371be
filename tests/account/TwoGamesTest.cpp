// Two games, each in a process of its own: a member of a room can't be had cheaper.
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "battle/unit/UnitRoleInfo.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/DataManager.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkSoloMgrClient.h"
#include "features/session/NetworkUserData.h"
#include "features/versus/PvpResultScreen.h"
#include "features/versus/PvpResultScreenControl.h"
#include "net/relay/RelayManager.h"
#include "tests/account/Road.h"

using namespace Proto::CS;

namespace {

constexpr const char* kGateway = "GREYHALL_TEST_GATEWAY";
constexpr const char* kWeb = "GREYHALL_TEST_WEB";

class TwoGames : public Road {
 protected:
  static Ptr<MultiplayManager> Rooms() { return MultiplayManager::Instance(); }
  static Handle<GameNetPortal> Portal() { return GameNetPortal::Instance(); }

  static void GoToCity(const std::string& name) {
    ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
    ASSERT_NO_FATAL_FAILURE(GoToSlots());
    ASSERT_NO_FATAL_FAILURE(MakeRole(name));
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 90));
  }
  static void Host(const char* ring) {
    Rooms()->PvpStartHostConnect({.RoomName = ring, .MaxRoomNum = 2});
    ASSERT_TRUE(Play([] { return Portal()->ConnectPlayerDic.size() == 2 && Rooms()->IsAllPlayerReadly(); }, 120));
    ASSERT_TRUE(Rooms()->StartPvpGame(0));
  }
  static void Join(const char* ring) {
    Portal()->StartLobbyRelayTransport("", [ring](const Map<std::string, RelayRoom>& rooms) {
      if (auto* found = rooms.Find(ring)) Rooms()->StartClientConnect(CustomRoomProperty::Of(*found), true);
    });
    ASSERT_TRUE(Play([] { return Portal()->LocalUser() && Portal()->LocalUser()->mOtherRoleInfoRes; }, 120));
    Play([] { return false; }, 0.5);
    Portal()->LocalUser()->IsReady.Set(true);
  }
  // Both heroes stand here, and may fight.
  static Handle<EntityPlayerMain> WaitForOpponent() {
    Handle<EntityPlayerMain> other;
    Play(
        [&] {
          auto duel = RelaySceneClient::Instance.As<NetworkSoloMgrClient>();
          if (duel && duel->teamCamp && !duel->networkPlayerList.empty()) other = duel->networkPlayerList[0];
          return other && other->m_EntityGo;
        },
        120);
    return other;
  }
  static void ReadResult(bool hasWon) {
    AppGlobal::NetData()->PvpFinishRes = nullptr;
    ASSERT_TRUE(Click([] {
      auto screen = GameUIRoots::Get<PvpResultScreen>();
      return screen && screen->control ? screen->control->btnMainCity : nullptr;
    }));
    EXPECT_EQ(AppGlobal::NetData()->PvpFinishRes->success(), hasWon);
    ComeHome();
  }
  static void ComeHome() {
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 90));
    EXPECT_FALSE(AppGlobal::isInPvp || AppGlobal::connectNetSuccess || Rooms()->RoomProperty);
  }
};

// The other game: this program again, with one case.
class GuestGame {
 public:
  GuestGame(const LocalServer& server, const std::string& part) {
    std::string name = "tests", filter = "--gtest_filter=OtherGame.DISABLED_" + part,
                disabled = "--gtest_also_run_disabled_tests", brief = "--gtest_brief=1";
    char* arguments[] = {name.data(), filter.data(), disabled.data(), brief.data(), nullptr};
    setenv(kGateway, std::to_string(server.GetPorts().gateway).c_str(), 1);
    setenv(kWeb, std::to_string(server.GetPorts().web).c_str(), 1);
    unsetenv("GTEST_TOTAL_SHARDS");  // this share of the tests is chosen already
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, log_.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    posix_spawn_file_actions_adddup2(&files, STDOUT_FILENO, STDERR_FILENO);
    posix_spawn_file_actions_addclosefrom_np(&files, 3);
    EXPECT_EQ(posix_spawn(&process_, "/proc/self/exe", &files, nullptr, arguments, environ), 0);
    posix_spawn_file_actions_destroy(&files);
  }
  ~GuestGame() {
    if (process_ > 0) kill(process_, SIGKILL), waitpid(process_, nullptr, 0);
    std::filesystem::remove(log_);
  }
  // Its last words when it isn't content.
  std::string End() {
    int status = 0;
    if (!Play([&] { return waitpid(process_, &status, WNOHANG) == process_; }, 90)) return "it doesn't end";
    process_ = 0;
    if (status == 0) return "";
    std::ifstream file(log_);
    const std::string all{std::istreambuf_iterator<char>(file), {}};
    return all.substr(all.size() - std::min<size_t>(all.size(), 3000));
  }

 private:
  const std::string log_ =
      std::filesystem::temp_directory_path() / ("greyhall-guest-" + std::to_string(getpid()) + ".log");
  pid_t process_ = 0;
};

TEST_F(TwoGames, FightDuelsToTheEnd) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Edda"));
  constexpr int32 kDuels = 6002;
  if (!DataManager::Instance()->GetInstById(kDuels, -1)) GTEST_SKIP() << "there is no place for duels";
  {
    GuestGame other(server, "LosesAndVanishes");
    for (const char* ring : {"First", "Second"}) {
      ASSERT_NO_FATAL_FAILURE(Host(ring)) << other.End();
      auto falk = WaitForOpponent();
      ASSERT_TRUE(falk) << other.End();
      EXPECT_EQ(falk->roleInfo->Name(), "Falk");
      if (ring == std::string("First")) falk->HurtDamage(falk->roleInfo->Hp());  // the host decides
      ASSERT_NO_FATAL_FAILURE(ReadResult(true)) << ring;
    }
    EXPECT_EQ(other.End(), "");
  }
  GuestGame other(server, "HostsAndVanishes");
  ASSERT_NO_FATAL_FAILURE(Join("Third")) << other.End();
  ASSERT_TRUE(WaitForOpponent()) << other.End();
  ASSERT_TRUE(Click(Named("btnSignleYes")));  // nobody is there any more
  ASSERT_NO_FATAL_FAILURE(ComeHome());
  EXPECT_EQ(other.End(), "");
}

class OtherGame : public TwoGames {
 protected:
  int32 Gateway() const override { return atoi(getenv(kGateway)); }
  int32 Web() const override { return atoi(getenv(kWeb)); }
};

TEST_F(OtherGame, DISABLED_LosesAndVanishes) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Falk"));
  ASSERT_NO_FATAL_FAILURE(Join("First"));
  ASSERT_TRUE(WaitForOpponent());
  ASSERT_NO_FATAL_FAILURE(ReadResult(false));
  ASSERT_NO_FATAL_FAILURE(Join("Second"));
  ASSERT_TRUE(WaitForOpponent());
  _exit(HasFailure());
}

TEST_F(OtherGame, DISABLED_HostsAndVanishes) {
  ASSERT_NO_FATAL_FAILURE(GoToCity("Gerd"));
  ASSERT_NO_FATAL_FAILURE(Host("Third"));
  ASSERT_TRUE(WaitForOpponent());
  Play([] { return false; }, 2);
  _exit(HasFailure());
}

}  // namespace
