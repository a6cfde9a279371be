/*
 * Checks how messages are cut out of a byte stream and turned into replies. A frame is a head of
 * eight bytes and a body, which is either a protobuf message or compressed JSON text. The tests go
 * from the bytes themselves over partial and impossible frames to damaged bodies, which must end
 * as errors.
 */
#include "net/Frame.h"

#include "core/encoding/CompressStream.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "net/CNetRecvMsg.h"
#include "net/records/Login.h"
#include "net/records/ServerTimeRes.h"

using namespace Proto::CS;

namespace {

std::string Bytes(std::initializer_list<int> bytes) { return {bytes.begin(), bytes.end()}; }

TEST(Frame, StandsOnTheWireAsAgreed) {
  std::string out;
  frame::Write(out, {CT_Role, 0x0122, "abc"});
  // The length comes first, high byte first, and counts the whole frame: 4 + 2 + 2 + 3 = 11. Code
  // and type follow with the low byte first.
  EXPECT_EQ(out, Bytes({0, 0, 0, 11, 0x22, 0x01, 21, 0, 'a', 'b', 'c'}));

  out.clear();
  frame::WriteText(out, CT_Account, 23, "null");
  // 0x78 0xDA is the start of a zlib stream, so even a short text is packed.
  EXPECT_EQ(out.substr(4, 6), Bytes({23, 0, 50, 0, 0x78, 0xDA}));
  EXPECT_EQ(frame::Text(out.substr(frame::kHead)), "null");
}

TEST(Frame, FramesAreTakenOnlyWhenWhole) {
  std::string out;
  frame::WriteText(out, CT_System, 1, "{\"a\":\"some text\"}");
  frame::WriteText(out, CT_System, 2, "");
  frame::Write(out, {CT_Role, 3, "x"});
  // The last frame has 8 + 1 bytes and the empty text 8, so 17 from the end is where the second
  // frame starts.
  size_t second = out.size() - 17;

  for (size_t size = 0; size <= out.size(); size++) {
    std::string_view rest(out.data(), size);
    Frame got;
    int32 count = 0;
    while (frame::Take(rest, got) == frame::Cut::Whole) EXPECT_EQ(got.code, ++count);
    EXPECT_EQ(count, size < second ? 0 : size < out.size() - 9 ? 1 : size < out.size() ? 2 : 3);
    EXPECT_EQ(frame::Take(rest, got), frame::Cut::Partial);
  }
}

TEST(Frame, AnImpossibleLengthIsBroken) {
  // 0 and 7 are shorter than the head itself; 1048577 and 2147483648 are too long.
  for (auto& head : {Bytes({0, 0, 0, 0}), Bytes({0, 0, 0, 7}), Bytes({0, 0x10, 0, 1}), Bytes({0x80, 0, 0, 0})}) {
    std::string_view bytes = head;
    Frame got;
    EXPECT_EQ(frame::Take(bytes, got), frame::Cut::Broken);
  }
}

CNetRecvMsg Received(const std::string& bytes) {
  std::string_view rest = bytes;
  Frame got;
  EXPECT_EQ(frame::Take(rest, got), frame::Cut::Whole);
  return CNetRecvMsg(got);
}

TEST(Frame, RepliesCarryTheirReturnCode) {
  EnterRes reply;
  reply.set_continuous_log_days(7);
  std::string bytes;
  frame::WriteReply(bytes, CT_Login, 16, -3, reply);
  auto msg = Received(bytes);
  EXPECT_EQ(msg.m_nMsgID, CT_Login << 16 | 16);
  EXPECT_EQ(msg.nRetCode, -3);
  EXPECT_EQ(msg.GetMsgData<EnterRes>()->continuous_log_days(), 7u);

  bytes.clear();
  // Texts carry their return code inside, as "result".
  frame::WriteText(bytes, CT_System, 66, R"({"result":5,"ServerTime":"12"})");
  msg = Received(bytes);
  EXPECT_EQ(msg.nRetCode, 5);
  EXPECT_EQ(msg.GetMsgDataJson<ServerTimeRes>()->ServerTime, "12");
}

TEST(Frame, ASmallBodyCannotFillTheMemory) {
  CompressStream zip;
  // Spaces pack so well that the size on the wire gives no warning; the limit must hold while
  // unpacking.
  auto packed = zip.Compress(std::string(frame::kLargestText + 1, ' '));
  EXPECT_LT(packed.size(), frame::kLargest);
  EXPECT_THROW(frame::Text(packed), Abandon);
}

// A reply that can't be read must not look like the success of the one before it.
TEST(Frame, DamagedRepliesAreErrors) {
  Console::Recording log;
  for (Frame damaged : {Frame{CT_Login, 16, "abc"}, Frame{CT_System, 66, ""}, Frame{CT_System, 66, "{\"result\":"},
                        Frame{CT_System, 66, "\x78\xDA broken"}})
    EXPECT_EQ(CNetRecvMsg(damaged).nRetCode, EC_Unknown);
  EXPECT_EQ(CNetRecvMsg({CT_System, 66, "[]"}).nRetCode, 0);
  EXPECT_EQ(CNetRecvMsg({CT_Guild, 84, R"({"result":0,"RoleGuildInfo":})"}).nRetCode, 0);  // as they are

  CNetRecvMsg({CT_Account, CC_AccountRegisterRes, R"({"result":0,"Password":"hidden","Account":{"a":1}})"})
      .GetMsgDataJson<RecRegAccount>();
  CNetRecvMsg({CT_Account, CC_AccountRegisterRes, R"({"Password":"hidden)"});
  EXPECT_FALSE(log.Has("hidden"));

  log.entries.clear();
  EXPECT_EQ(CNetRecvMsg({CT_System, 20, "0C001100 refused"}).Msg_Body1, "0C001100 refused");
  EXPECT_TRUE(log.entries.empty());
}

}  // namespace
