/*
 * Drives the client's connection layer against a real socket on the loopback address. Peer plays
 * the server and acts only when told, so a test connects, accepts, and then updates until the
 * layer has noticed. The fixture gathers the connection events in one string, whose order is
 * compared. Time and network are kept apart: Pass moves the layer's timers, UpdateUntil waits for
 * bytes without moving them.
 */
#include "net/NetProcessLayer.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <random>
#include <thread>

#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/scene/World.h"
#include "net/Frame.h"
#include "net/NetManager.h"

using namespace Proto::CS;

namespace {

// A server that only does what it is told.
class Peer {
 public:
  // Port 0 is bound, so the system picks a free one; getsockname then reads back which, and it is
  // turned into host byte order for ConnectToServer.
  Peer() {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    EXPECT_EQ(bind(listener_, reinterpret_cast<sockaddr*>(&address), size), 0);
    EXPECT_EQ(listen(listener_, 1), 0);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
  }
  ~Peer() {
    Hang();
    close(listener_);
  }
  // Blocks until somebody connects, and lets go of the previous client first, so one Peer can
  // serve many connections in turn.
  void Accept() {
    Hang();
    client_ = accept(listener_, nullptr, nullptr);
  }
  // Without MSG_NOSIGNAL, writing to a connection that the client has closed would end the test
  // process with SIGPIPE.
  void Send(std::string_view bytes) { send(client_, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
  std::string Read() {  // what has come, or waits for it
    char block[4096];
    ssize_t count = recv(client_, block, sizeof block, 0);
    return {block, static_cast<size_t>(std::max<ssize_t>(count, 0))};
  }
  // The descriptor is set to -1 as it is closed, so hanging up twice, as a test and then the
  // destructor do, closes it once.
  void Hang() {
    if (client_ >= 0) close(std::exchange(client_, -1));
  }
  int32 port = 0;

 private:
  int listener_ = socket(AF_INET, SOCK_STREAM, 0);
  int client_ = -1;
};

class NetProcessLayerTest : public testing::Test {
 protected:
  NetProcessLayerTest() {
    for (auto event : {MsgConst::Msg_ConnectOK, MsgConst::Msg_ConnectFail, MsgConst::Msg_ConnectMiss,
                       MsgConst::Msg_AccLoginElseWhere})
      MessageDispatcher<MsgConst>::AddListener(
          event, [this](auto& message) { heard += NameOf(message.type).substr(4) + " "; });
  }
  void Connect() {
    // ConnectToServer has to set out by itself: no Update runs before Accept, which blocks.
    layer.ConnectToServer("127.0.0.1", peer.port);
    peer.Accept();
    EXPECT_TRUE(UpdateUntil([&] { return layer.IsConnected(); }));
  }
  void Pass(float seconds) {  // in frames; of one long frame only a second counts
    for (; seconds > 1; seconds--) layer.Update(1);
    layer.Update(seconds);
  }
  template <class F>
  bool UpdateUntil(F over) {
    // Gives up after 50000 rounds of at least 100 microseconds, so after five seconds or more.
    // Update(0) keeps heartbeat and timeout where they are, however long the machine takes.
    for (int32 i = 0; i < 50000 && !over(); i++) {
      layer.Update(0);
      std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    return over();
  }

  Console::Recording log;
  Peer peer;
  NetProcessLayer layer{eNetLayerType_CrossSrvPVP};
  std::string heard;
};

TEST_F(NetProcessLayerTest, ARefusalAndALossAreNoticedAtOnce) {
  Connect();
  EXPECT_EQ(heard, "ConnectOK ");
  peer.Hang();
  EXPECT_TRUE(UpdateUntil([&] { return !layer.IsConnected(); }));
  EXPECT_EQ(heard, "ConnectOK ConnectMiss ");
  EXPECT_FALSE(layer.SendNetMessage(CT_System, CC_TickReq, ""));

  layer.ConnectToServer("127.0.0.1", 1);
  EXPECT_TRUE(UpdateUntil([&] { return !layer.IsConnecting(); }));
  EXPECT_EQ(heard, "ConnectOK ConnectMiss ConnectFail ");

  layer.ConnectToServer("192.0.2.1", 1);  // nobody answers there, or there is no way to it
  for (int32 second = 0; second < 9; second++) layer.Update(1);
  EXPECT_FALSE(layer.IsConnecting());
}

TEST_F(NetProcessLayerTest, ASilentServerIsAskedAndThenGivenUp) {
  Connect();
  layer.EnableHeartBeat(CT_System, CC_TickReq);
  // 4.9 and 0.2 seconds step over the fifth second of silence, when the request is due. Read would
  // block if none had been sent.
  Pass(4.9f);
  layer.Update(0.2f);
  std::string asked;
  frame::WriteText(asked, CT_System, CC_TickReq, "null");
  EXPECT_EQ(peer.Read(), asked);

  Pass(9);
  std::string frames;
  frame::WriteText(frames, CT_Account, CC_AccountLoginAnotherDevice, "{}");
  peer.Send(frames);
  EXPECT_TRUE(UpdateUntil([&] { return heard.ends_with("AccLoginElseWhere "); }));
  // The frame just heard starts the silence anew: 14.9 seconds later the connection stands, at
  // 15.1 it is gone. Counted from the start, it would have ended long before.
  Pass(14.9f);
  EXPECT_TRUE(layer.IsConnected());
  layer.Update(0.2f);
  EXPECT_FALSE(layer.IsConnected());
}

// Or the server would refuse it: it doesn't know the role yet.
TEST_F(NetProcessLayerTest, ARolesRequestsWaitForItsLogin) {
  layer.ConnectToServer("127.0.0.1", peer.port);
  // From here on requests are accepted but held, even before the connection stands. The login
  // request alone passes, though it is sent last; OnRoleLoggedIn then releases the others in the
  // order they were made.
  layer.HoldUntilLogin();
  EXPECT_TRUE(layer.SendNetMessage(CT_System, CS_SyncServerTimeReq, ""));  // nobody would answer if it were dropped
  peer.Accept();
  EXPECT_TRUE(UpdateUntil([&] { return layer.IsConnected(); }));
  EXPECT_TRUE(layer.SendNetMessage(CT_Account, CC_RoleUpdateReq, ""));
  EXPECT_TRUE(layer.SendNetMessage(CT_Account, CC_RoleLoginReq, ""));
  std::string login, update;
  frame::WriteText(login, CT_Account, CC_RoleLoginReq, "\"\"");
  frame::WriteText(update, CT_System, CS_SyncServerTimeReq, "\"\"");
  frame::WriteText(update, CT_Account, CC_RoleUpdateReq, "\"\"");
  EXPECT_EQ(peer.Read(), login);
  layer.OnRoleLoggedIn();
  EXPECT_EQ(peer.Read(), update);
}

// Damage in one frame harms none of the others.
TEST_F(NetProcessLayerTest, FramesBehindAFailureStillCome) {
  Connect();
  std::string frames;
  frame::WriteText(frames, CT_System, CS_SyncServerTimeRes, R"({"ServerTime":"soon"})");  // its handler gives up
  // The body can't be unpacked, yet its event must still be heard.
  frame::Write(frames, {CT_Account, CC_AccountLoginAnotherDevice, "\x78\xDA damaged"});
  // One byte at a time, so the layer has to put heads and bodies together across many reads.
  for (char byte : frames) {
    peer.Send({&byte, 1});
    layer.Update(0);
  }
  EXPECT_TRUE(UpdateUntil([&] { return heard.ends_with("AccLoginElseWhere "); }));
  EXPECT_TRUE(layer.IsConnected());
  // Unlike a bad body, a bad length costs the connection, since it no longer tells where the next
  // frame begins.
  peer.Send(std::string(8, '\0'));  // a length that can't be
  EXPECT_TRUE(UpdateUntil([&] { return !layer.IsConnected(); }));
}

TEST_F(NetProcessLayerTest, NoBytesCrashOrBlockTheClient) {
  // A fixed seed gives the same streams in each run, so the number printed on failure is enough to
  // find one again.
  std::mt19937 random(7);
  auto below = [&](uint32 limit) { return static_cast<int32>(random() % limit); };
  const char* texts[] = {R"({"result":0,"CharacterInfoLst":[{"Name":"a"}],"AccountId":"1","StorableDic":[]})",
                         R"({"serverList":[{"id":1,"loaction":"a:b:c"},null]})",
                         R"({"approveLogin":true,"logintoken":null})",
                         R"({"couldLogin":1,"csvMd5":{"a":"b"}})",
                         R"({"ServerTime":"99999999999999999","TimeZone":-2147483648})",
                         "FFFFFFFF",
                         "[]"};
  for (int32 stream = 0; stream < 1000; stream++) {
    std::string bytes;
    // Four kinds take turns: 0 is plain noise, 1 has one byte changed in each body, 2 is whole
    // text frames, and 3 has one byte changed anywhere, heads included. A stream may be empty,
    // hence the check before the last change: below(0) would divide by zero.
    if (stream % 4 == 0) {
      for (int32 i = below(200); i > 0; i--) bytes += static_cast<char>(random());
    } else {
      for (int32 i = below(20); i > 0; i--) {
        int32 type = std::array{CT_System, CT_Account, CT_Login}[below(3)];
        std::string body = texts[below(std::size(texts))];
        if (stream % 4 == 1) body[below(body.size())] = static_cast<char>(random());
        stream % 2 ? frame::Write(bytes, {type, below(90), body}) : frame::WriteText(bytes, type, below(90), body);
      }
      if (stream % 4 == 3 && !bytes.empty()) bytes[below(bytes.size())] = static_cast<char>(random());
    }
    layer.ConnectToServer("127.0.0.1", peer.port);
    peer.Accept();
    peer.Send(bytes);
    peer.Hang();
    ASSERT_TRUE(UpdateUntil([&] { return !layer.IsConnecting() && !layer.IsConnected(); })) << stream;
  }
}

}  // namespace
