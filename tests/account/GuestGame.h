#pragma once
#include <fcntl.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "localserver/LocalServer.h"
#include "tests/net/Play.h"

// The other game: this program again, with one case.
class GuestGame {
 public:
  static constexpr const char *kGateway = "GREYHALL_TEST_GATEWAY", *kWeb = "GREYHALL_TEST_WEB";

  GuestGame(const LocalServer& server, const std::string& part) {
    std::string name = "tests", filter = "--gtest_filter=*.DISABLED_" + part,
                disabled = "--gtest_also_run_disabled_tests", brief = "--gtest_brief=1";
    char* arguments[] = {name.data(), filter.data(), disabled.data(), brief.data(), nullptr};
    setenv(kGateway, std::to_string(server.GetPorts().gateway).c_str(), 1);
    setenv(kWeb, std::to_string(server.GetPorts().web).c_str(), 1);
    unsetenv("GTEST_TOTAL_SHARDS");  // this share of the tests is chosen already
    unsetenv("GTEST_SHARD_INDEX");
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
  bool IsRunning() const {
    siginfo_t end{};
    return waitid(P_PID, static_cast<id_t>(process_), &end, WEXITED | WNOHANG | WNOWAIT) == 0 && end.si_pid == 0;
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

// What that one case plays: on the first game's server.
template <class Game>
class AsGuest : public Game {
 protected:
  int32 Gateway() const override { return atoi(getenv(GuestGame::kGateway)); }
  int32 Web() const override { return atoi(getenv(GuestGame::kWeb)); }
};
