#pragma once
#include <fcntl.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "features/rooms/ServerGameNetPortal.h"
#include "localserver/LocalServer.h"
#include "tests/net/Play.h"

// The other game: this program again, with one case.
class GuestGame {
 public:
  static constexpr double kPatience = 300;  // s: on a busy machine the other takes long to start and to load
  static constexpr const char *kGateway = "GREYHALL_TEST_GATEWAY", *kWeb = "GREYHALL_TEST_WEB",
                              *kLogic = "GREYHALL_TEST_LOGIC", *kPlayer = "GREYHALL_TEST_PLAYER",
                              *kToken = "GREYHALL_TEST_TOKEN";

  GuestGame(const LocalServer& server, const std::string& part, const std::string& player = "falk")
      : log_(std::filesystem::temp_directory_path() /
             ("greyhall-guest-" + std::to_string(getpid()) + "-" + player + ".log")) {
    std::string name = "tests", filter = "--gtest_filter=*.DISABLED_" + part,
                disabled = "--gtest_also_run_disabled_tests", brief = "--gtest_brief=1";
    char* arguments[] = {name.data(), filter.data(), disabled.data(), brief.data(), nullptr};
    setenv(kGateway, std::to_string(server.GetPorts().gateway).c_str(), 1);
    setenv(kWeb, std::to_string(server.GetPorts().web).c_str(), 1);
    setenv(kLogic, std::to_string(server.GetPorts().logic).c_str(), 1);
    setenv(kPlayer, player.c_str(), 1);
    setenv(kToken, server.TokenOf(player).c_str(), 1);
    unsetenv("GTEST_TOTAL_SHARDS");  // this share of the tests is chosen already
    unsetenv("GTEST_SHARD_INDEX");
    int ends[2];
    EXPECT_EQ(socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends), 0);
    line_ = ends[0];
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDIN_FILENO);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, log_.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    posix_spawn_file_actions_adddup2(&files, STDOUT_FILENO, STDERR_FILENO);
    posix_spawn_file_actions_addclosefrom_np(&files, 3);
    EXPECT_EQ(posix_spawn(&process_, "/proc/self/exe", &files, nullptr, arguments, environ), 0);
    posix_spawn_file_actions_destroy(&files);
    close(ends[1]);
    all_.insert(this);
    Others::KeepInStep(false);  // his thread isn't ours
    isHopeless = [] { return std::ranges::any_of(all_, &GuestGame::HasFailed); };
  }
  ~GuestGame() {
    ServerGameNetPortal::patience = hosts_;
    all_.erase(this);
    if (process_ > 0) kill(process_, SIGKILL), waitpid(process_, nullptr, 0);
    close(line_);
    std::filesystem::remove(log_);
  }
  bool IsRunning() const {
    siginfo_t end{};
    return waitid(P_PID, static_cast<id_t>(process_), &end, WEXITED | WNOHANG | WNOWAIT) == 0 && end.si_pid == 0;
  }
  bool HasFailed() const {
    siginfo_t end{};
    waitid(P_PID, static_cast<id_t>(process_), &end, WEXITED | WNOHANG | WNOWAIT);
    return end.si_status != 0;
  }
  // A word to a guest who obeys, and his answer.
  std::string Ask(const std::string& order) {
    std::string answer;
    Say(line_, order);
    if (!Play([&] { return Hear(line_, answer); }, kPatience)) return "no answer to " + order;
    return answer.empty() ? End() : answer;
  }
  // What he does with them, until no more come.
  static void Obey(const std::function<std::string(const std::string&)>& act) {
    for (std::string order; Play([&] { return Hear(STDIN_FILENO, order); }, 2 * kPatience) && !order.empty();
         order.clear())
      Say(STDIN_FILENO, act(order));
  }
  // Once it has ended: its last words when it isn't content.
  std::string End() {
    int status = 0;
    if (!Play([&] { return waitpid(process_, &status, WNOHANG) == process_; }, kPatience))
      return "it doesn't end\n" + Words();
    process_ = 0;
    return status == 0 ? "" : Words();
  }
  // What matters of all that it has said: the list of its failures, its first one, or else the last.
  std::string Words() const {
    std::ifstream file(log_);
    const std::string all{std::istreambuf_iterator<char>(file), {}}, list = "\nFailed:\n";
    constexpr size_t kLength = 3000;
    size_t begin = all.size() - std::min(all.size(), kLength);
    if (const size_t failure = all.find(": Failure"); failure != all.npos) begin = all.rfind('\n', failure) + 1;
    if (const size_t found = all.find(list); found != all.npos) begin = found + list.size();
    return all.substr(begin, kLength);
  }

 private:
  static void Say(int line, const std::string& text) {
    send(line, (text + '\0').data(), text.size() + 1, MSG_NOSIGNAL);
  }
  // True once it has come whole; empty when nobody is there any more.
  static bool Hear(int line, std::string& text) {
    for (char c;;) {
      const auto count = recv(line, &c, 1, MSG_DONTWAIT);
      if (count < 0) return false;
      if (count == 0) text.clear();
      if (count == 0 || c == 0) return true;
      text += c;
    }
  }

  static inline std::set<const GuestGame*> all_;
  const float hosts_ = std::exchange(ServerGameNetPortal::patience, static_cast<float>(kPatience));  // by a fast clock
  const std::string log_;
  pid_t process_ = 0;
  int line_ = 0;
};

// What that one case plays: on the first game's server.
template <class Game>
class AsGuest : public Game {
 protected:
  AsGuest() { Others::KeepInStep(false); }
  int32 Gateway() const override { return atoi(getenv(GuestGame::kGateway)); }
  int32 Web() const override { return atoi(getenv(GuestGame::kWeb)); }
};
