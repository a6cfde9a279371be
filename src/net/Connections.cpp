/*
 * Sets the TCP options of one socket, so that small packets go out undelayed and a silent peer is
 * given up.
 */
#include "net/Connections.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

void PrepareConnection(int socket) {
  // An idle link gets its first probe after 10 s, then (30 - 10) / 5 = 4 probes 5 s apart, which
  // ends at 30 s. TCP_USER_TIMEOUT, in milliseconds, puts the same limit on sent data that nobody
  // acknowledges.
  constexpr int kPatience = 30, kQuiet = 10, kBetweenQuestions = 5;  // s
  const auto set = [socket](int level, int option, int value) {
    setsockopt(socket, level, option, &value, sizeof value);
  };
  set(IPPROTO_TCP, TCP_NODELAY, 1);
  set(SOL_SOCKET, SO_KEEPALIVE, 1);
  set(IPPROTO_TCP, TCP_KEEPIDLE, kQuiet);
  set(IPPROTO_TCP, TCP_KEEPINTVL, kBetweenQuestions);
  set(IPPROTO_TCP, TCP_KEEPCNT, (kPatience - kQuiet) / kBetweenQuestions);
  set(IPPROTO_TCP, TCP_USER_TIMEOUT, kPatience * 1000);
}
