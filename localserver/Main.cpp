#include <csignal>
#include <cstdio>
#include <cstring>
#include <string>

#include "localserver/LocalServer.h"

int main(int argc, char** argv) {
  if (argc > 2 || (argc == 2 && argv[1][0] == '-')) {
    std::puts(
        "usage: localserver [folder]\nA server for one machine. Accounts and roles are kept in the folder; without one "
        "they go with "
        "it.");
    return argc == 2 && !std::strcmp(argv[1], "--help") ? 0 : 2;
  }
  sigset_t stop;
  sigemptyset(&stop);
  sigaddset(&stop, SIGINT);
  sigaddset(&stop, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &stop, nullptr);  // before the server starts its thread
  try {
    LocalServer server(argc == 2 ? argv[1] : "", {.gateway = 8002, .logic = 8003, .web = 8004, .relay = 8005});
    std::printf("gateway 127.0.0.1:8002, web services http://127.0.0.1:8004\n");
    std::fflush(stdout);
    int signal;
    sigwait(&stop, &signal);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}
