/*
 * Runs the server on four fixed ports until a signal stops it, and then keeps trying to save until
 * all is written or another stop gives up the rest. The signals are blocked instead of handled, so
 * that main and SaveTheRest can wait for them at places of their choice. The exit status is 1 when
 * the start fails or changes are lost, and 2 for wrong arguments.
 */
#include <csignal>
#include <cstdio>
#include <cstring>
#include <string>

#include "localserver/LocalServer.h"
#include "localserver/Tables.h"
#include "localserver/rules/Days.h"

static constexpr const char* kHelp = R"(usage: localserver [folder]
A server for one machine. Accounts and roles are kept in the folder; without one they last as long as it runs.

A friend on another machine needs all four ports, by the same numbers:
  ssh -N -L 8002:127.0.0.1:8002 -L 8003:127.0.0.1:8003 -L 8004:127.0.0.1:8004 -L 8005:127.0.0.1:8005 YOUR-MACHINE
  ./run --server 127.0.0.1:8002
A copy of the folder is a backup, also while the server runs, and all that another machine needs to go on with it.
When the disk is full, all play on, but what they win is only in memory: make room before you stop the server.)";

// While the disk is full, the server can't end: it waits until there is room, or until it is stopped once more. Says
// whether all is saved.
static bool SaveTheRest(LocalServer& server, const sigset_t& stop) {
  constexpr int kSameWish = 5;  // s: Ctrl+C reaches the server itself, and then by ./run
  const timespec second{.tv_sec = 1, .tv_nsec = 0};
  auto unsaved = server.Close();
  if (unsaved.empty()) return true;
  std::fputs("The server can't end yet: the disk is full, and what players have won isn't saved.\n"
             "Make room, and it ends by itself. Stop it once more to lose these files' changes:",
             stderr);
  for (auto& file : unsaved) std::fprintf(stderr, " %s", file.c_str());
  std::fputs("\n", stderr);
  // Each turn tries to write again and then waits up to a second for a signal. One that comes at
  // waited = 3 is swallowed as the same wish, while at waited = 5 it ends the loop with changes
  // unsaved.
  for (int waited = 0; !server.Close().empty(); waited++)
    if (sigtimedwait(&stop, nullptr, &second) > 0 && waited >= kSameWish) return false;
  return true;
}

int main(int argc, char** argv) {
  if (argc > 2 || (argc == 2 && argv[1][0] == '-')) {
    std::puts(kHelp);
    return argc == 2 && !std::strcmp(argv[1], "--help") ? 0 : 2;
  }
  sigset_t stop;
  sigemptyset(&stop);
  sigaddset(&stop, SIGINT);
  sigaddset(&stop, SIGTERM);
  // Signal returns what was set before, so SIG_DFL stands here only for a moment, to find out
  // whether SIGHUP was ignored.
  if (std::signal(SIGHUP, SIG_DFL) == SIG_IGN)
    std::signal(SIGHUP, SIG_IGN);  // nohup: it outlives its terminal
  else
    sigaddset(&stop, SIGHUP);
  // Threads inherit the mask. In one that didn't block them, a stop signal would end the process
  // before anything is saved.
  pthread_sigmask(SIG_BLOCK, &stop, nullptr);  // before the server starts its thread
  local::shortestFight = 5;
  try {
    local::AnyServerTable::ReadAll();
    LocalServer server(argc == 2 ? argv[1] : "", {.gateway = 8002, .logic = 8003, .web = 8004, .relay = 8005});
    std::printf("gateway 127.0.0.1:8002, web services http://127.0.0.1:8004\n");
    std::fflush(stdout);
    int signal;
    sigwait(&stop, &signal);
    const bool isSaved = SaveTheRest(server, stop);
    std::fputs(isSaved ? "" : "The server ends, and these changes are lost.\n", stderr);
    return isSaved ? 0 : 1;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "The game's own server can't start:\n%s\n", failure.what());
    // Null for a failure of another kind, which then gets no advice about ports.
    auto* ofSystem = dynamic_cast<const std::system_error*>(&failure);
    if (ofSystem && ofSystem->code() == std::errc::address_in_use)
      std::fputs("If somebody plays here already, ./run --server 127.0.0.1:8002 joins him. If nobody does, another\n"
                 "program uses this port and has to end first: ss -ltnp tells which.\n",
                 stderr);
    return 1;
  }
}
