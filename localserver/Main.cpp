#include <csignal>
#include <cstdio>
#include <cstring>
#include <string>

#include "localserver/LocalServer.h"
#include "localserver/Tables.h"

int main(int argc, char** argv) {
  if (argc > 2 || (argc == 2 && argv[1][0] == '-')) {
    std::puts(
        "usage: localserver [folder]\nA server for one machine. Accounts and roles are kept in the folder; without one "
        "they last as long as "
        "it runs.");
    return argc == 2 && !std::strcmp(argv[1], "--help") ? 0 : 2;
  }
  sigset_t stop;
  sigemptyset(&stop);
  sigaddset(&stop, SIGINT);
  sigaddset(&stop, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &stop, nullptr);  // before the server starts its thread
  try {
    local::AnyServerTable::ReadAll();
    LocalServer server(argc == 2 ? argv[1] : "", {.gateway = 8002, .logic = 8003, .web = 8004, .relay = 8005});
    std::printf("gateway 127.0.0.1:8002, web services http://127.0.0.1:8004\n");
    std::fflush(stdout);
    int signal;
    sigwait(&stop, &signal);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "The game's own server can't start:\n%s\n", failure.what());
    auto* ofSystem = dynamic_cast<const std::system_error*>(&failure);
    if (ofSystem && ofSystem->code() == std::errc::address_in_use)
      std::fputs("If somebody plays here already, ./run --server 127.0.0.1:8002 joins him. If nobody does, another\n"
                 "program uses this port and has to end first: ss -ltnp tells which.\n",
                 stderr);
    return 1;
  }
}
