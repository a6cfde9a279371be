/*
 * A blocking client for tests of the local server, with helpers that log an account in, make a
 * role and play it. Bytes from the socket gather in one buffer, from which Next cuts one frame at
 * a time; Wait and Ask are built on Next, and Enter, MakeRole and Player on those. Messages are
 * handed out in the order in which they came, so whoever wants a later one has to pass over the
 * earlier ones.
 */
#pragma once
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "localserver/LocalServer.h"
#include "net/CNetRecvMsg.h"
#include "net/Frame.h"
#include "net/records/Login.h"

// A client that does one thing after the other.
class Client {
 public:
  explicit Client(int32 port) : socket_(socket(AF_INET, SOCK_STREAM, 0)) {
    // After a minute of silence recv gives up, and Read then returns false as for a closed
    // connection. A reply that doesn't come can't block Next for good.
    timeval patience{.tv_sec = 60, .tv_usec = 0};
    setsockopt(socket_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<uint16_t>(port));
    EXPECT_EQ(connect(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  }
  ~Client() { close(socket_); }

  void Write(std::string_view bytes) {
    // Without MSG_NOSIGNAL, writing to a connection that the server has closed would end the whole
    // test process by SIGPIPE.
    EXPECT_EQ(send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL), static_cast<ssize_t>(bytes.size()));
  }
  void Send(int32 type, int32 code, std::string_view json) {
    std::string bytes;
    frame::WriteText(bytes, type, code, json);
    Write(bytes);
  }
  void Send(int32 type, int32 code, const google::protobuf::Message& message) {
    std::string bytes;
    frame::WriteRequest(bytes, type, code, message);
    Write(bytes);
  }

  bool Read() {  // false when the server has ended the connection
    char block[4096];
    ssize_t count = recv(socket_, block, sizeof block, 0);
    if (count > 0) received.append(block, static_cast<size_t>(count));
    return count > 0;
  }
  CNetRecvMsg Next() {  // command 0 when nothing more comes
    std::string_view rest = received;
    Frame got;
    while (frame::Take(rest, got) != frame::Cut::Whole) {
      if (!Read()) return {};
      // Read may have moved the buffer while appending, so the view has to be taken anew.
      rest = received;
    }
    // The body still points into the buffer, so it is copied before the frame is erased.
    current_ = std::string(got.body);
    received.erase(0, received.size() - rest.size());
    return CNetRecvMsg({got.type, got.code, current_});
  }
  CNetRecvMsg Wait(int32 type, int32 code) {  // passes over what comes before
    for (;;) {
      auto msg = Next();
      if (msg.m_nCmdType == type && msg.m_nCmdCode == code) return msg;
      // Notes the failure and still returns the empty message, which ends the loop.
      if (!msg.m_nCmdType) return ADD_FAILURE() << type << "/" << code << " doesn't come", msg;
    }
  }
  // Returns whatever comes next, so it fits only where the server sends nothing before the reply.
  template <class Request>
  CNetRecvMsg Ask(int32 type, int32 code, const Request& request) {
    Send(type, code, request);
    return Next();
  }

  std::string received;

 private:
  int socket_;
  std::string current_;
};

inline std::string Command(const CNetRecvMsg& msg) {
  return std::to_string(msg.m_nCmdType) + "/" + std::to_string(msg.m_nCmdCode);
}

// Into the logic server, as far as the role when there is one.
inline void Enter(const LocalServer& server, Client& client, const std::string& account, const std::string& role = "") {
  using namespace Proto::CS;
  const std::string who = R"({"acc":")" + account + R"(","token":")" + server.TokenOf(account) + "\"}";
  EXPECT_TRUE(client.Ask(CT_System, CC_SyncPvReq, who).GetMsgDataJson<CsvMd5Res>()->couldLogin);
  if (role.empty()) return;
  client.Send(CT_Account, CC_RoleLoginReq, R"({"charid":")" + role + "\"}");
  while (Command(client.Next()) != "50/40") {}
}

inline std::string MakeRole(Client& client, const std::string& name, int32 job = 1003) {
  using namespace Proto::CS;
  auto reply =
      client.Ask(CT_Account, CC_RoleCreatReq, R"({"name":")" + name + R"(","jobid":)" + std::to_string(job) + "}");
  EXPECT_EQ(reply.nRetCode, 0);
  return reply.GetMsgDataJson<RecRoleCreat>()->uid;
}

// Somebody who plays a new role.
struct Player {
  Player(const LocalServer& server, const std::string& account, const std::string& name)
      : client(server.GetPorts().logic) {
    using namespace Proto::CS;
    Enter(server, client, account);
    id = MakeRole(client, name);
    client.Send(CT_Account, CC_RoleLoginReq, R"({"charid":")" + id + "\"}");
    client.Wait(CT_Account, CC_RoleLoginRes);
  }
  uint64 Id() const { return std::stoull(id); }
  // Relies on a reply's code being the request's code plus one. Unlike Client::Ask it passes over
  // other messages, and it expects the given result code.
  template <class Reply, class Request>
  Shared<Reply> Ask(int32 type, int32 code, const Request& request, int32 result = 0) {
    client.Send(type, code, request);
    auto msg = client.Wait(type, code + 1);
    EXPECT_EQ(msg.nRetCode, result);
    return msg.GetMsgData<Reply>();
  }
  Client client;
  std::string id;
};
