/*
 * Checks the JSON that is exchanged with servers and kept in storage. Plain structs list their
 * members in Fields(), and that one list serves both writing and reading. Protobuf messages go two
 * ways: ToJson and FromJson use the property names of the wire, ToText and FromText the form in
 * which records are stored.
 */
#include "net/Json.h"

#include <gtest/gtest.h>

#include "cs/cs_chat.pb.h"
#include "cs/cs_login.pb.h"
#include "db/db_game.pb.h"
#include "net/records/OtherRoles.h"
#include "net/records/WebRecBase.h"

namespace {

NAMED_ENUM(Slot, None, Head, Feet = 5);

struct Reward {
  // The defaults are not zero, so a test can tell a member that was left alone from one that was
  // cleared.
  int32 item = 1001;
  float count = 1;
  void Fields(FieldList& f) { f("item", item)("count", count); }
};

struct Reply : WebRecBase {
  uint64 role = 0;
  std::string name = "nobody";
  std::optional<std::string> motto;
  bool online = true;
  Slot slot = Slot::Head;
  Reward best;
  Shared<Reward> next;
  std::vector<Reward> rewards;
  Map<Slot, int32> worn;
  void Fields(FieldList& f) {
    // The base goes first, which puts result, errMsg and attach at the head of the text.
    WebRecBase::Fields(f);
    f("role", role)("name", name)("motto", motto)("online", online)("slot", slot);
    f("best", best)("next", next)("rewards", rewards)("worn", worn);
  }
};

TEST(Json, WritesEveryFieldInOrder) {
  Reply reply;
  reply.attach = {{7, 1}, {3, 2}};
  // The largest uint64. Passing it through a double would change its last digits.
  reply.role = 18446744073709551615u;
  reply.name = "夜\n\"";
  reply.rewards = {{5, 0.5f}};
  reply.worn[Slot::Feet] = 9;
  EXPECT_EQ(
      ToJson(reply),
      R"({"result":0,"errMsg":"","attach":{"7":1,"3":2},"role":18446744073709551615,"name":"夜\n\"","motto":null,)"
      R"("online":true,"slot":1,"best":{"item":1001,"count":1},"next":null,"rewards":[{"item":5,"count":0.5}],)"
      R"("worn":{"Feet":9}})");
  EXPECT_EQ(ToJson(std::string()), R"("")");
}

TEST(Json, ForgivesWhatServersDo) {
  auto reply =
      FromJson<Reply>(R"({"unknown":{"a":[1,{}]},"name":null,"online":null,"role":18446744073709551615,"slot":5,)"
                      R"("best":[],"next":{"count":2.5},"rewards":[{"item":3,"count":1e2},{}],"attach":[],)"
                      R"("worn":{"Feet":2,"Head":"4"}})");
  ASSERT_TRUE(reply);
  EXPECT_EQ(reply->result, 0);
  // A null clears the member, while a missing one keeps its default: name becomes empty, not
  // "nobody".
  EXPECT_EQ(reply->name, "");
  EXPECT_FALSE(reply->online);
  EXPECT_EQ(reply->role, 18446744073709551615u);
  EXPECT_EQ(reply->slot, Slot::Feet);
  // An empty list in place of an object counts as an object without fields, so the default stays.
  EXPECT_EQ(reply->best.item, 1001);
  EXPECT_EQ(reply->next->count, 2.5f);
  ASSERT_EQ(reply->rewards.size(), 2u);
  EXPECT_EQ(reply->rewards[0].count, 100);
  EXPECT_EQ(reply->rewards[1].item, 1001);
  // The map keeps the order of the text, where Feet stands before Head.
  EXPECT_EQ(reply->worn.begin()->key, Slot::Feet);
  EXPECT_EQ(reply->worn.at(Slot::Head), 4);
}

TEST(Json, GivesNothingForWrongTexts) {
  // Among these, 3000000000 exceeds the int32 limit of 2147483647, -1 doesn't fit an unsigned
  // role, and Hat is no name of a Slot.
  for (const char* text : {"", "null", "{", R"({"result":)", R"({"result":1.5})", R"({"result":3000000000})",
                           R"({"result":"x"})", R"({"result":{}})", R"({"rewards":{"item":1}})", R"({"best":[1]})",
                           R"({"worn":{"Hat":1}})", "[1]", R"({"name":["a"]})", R"({"role":-1})"}) {
    std::string why;
    EXPECT_FALSE(FromJson<Reply>(text, &why)) << text;
    EXPECT_FALSE(why.empty()) << text;
  }
  // A million open brackets must be refused before the nesting uses up the stack.
  EXPECT_FALSE(FromJson<Reply>(R"({"result":)" + std::string(1000000, '[')));
}

TEST(Json, MessagesGoByTheirPropertyNames) {
  Proto::CS::SyncRoleInfoReq request;
  request.set_cp(3);
  EXPECT_EQ(ToJson(request), R"({"Cp":3,"FightLevel":0})");
}

TEST(Json, StoredMessagesReadBackInAnyCase) {
  Proto::DB::AccountInfo account, back;
  account.set_uname("0");
  // This is 2^53 + 1, the first whole number that a double can't hold.
  account.set_role_id(9007199254740993);
  account.add_rank_infos()->set_used_times(2);
  EXPECT_EQ(ToText(account), R"({"uname":"0","roleId":"9007199254740993","rankInfos":[{"usedTimes":2}]})");
  ASSERT_TRUE(
      FromText(R"({"UName":"0","ROLEID":9007199254740993,"rankinfos":[{"UsedTimes":2}],"gone":1,"Uin":null})", back));
  EXPECT_EQ(ToText(back), ToText(account));
  EXPECT_FALSE(FromText(R"({"uname":"0","roleId":"x"})", back));
  // A failed read leaves the message empty, not half filled.
  EXPECT_EQ(back.ByteSizeLong(), 0u);
  EXPECT_FALSE(FromText("null", back));
}

TEST(Json, BytesOfAMessageArePlainText) {
  // Protobuf's own JSON would write bytes as base64; here the text stays readable.
  Proto::CS::DiyMsg said, heard;
  said.set_msg_content("hello, Ann");
  ASSERT_TRUE(FromJson(ToJson(said), heard));
  EXPECT_EQ(heard.msg_content(), "hello, Ann");
}

TEST(OtherRoles, TextsInTheProfile) {
  Proto::CS::OtherRoleInfoRes role;
  role.set_skill_link(R"({"data":{"1":{"1":103,"2":0}},"job":2})");
  role.set_skill_tree(R"({"103":{"skillLeaf_id":103,"level":4,"graduate":0}})");
  role.set_equiped_soulcore(R"([{"Id":7,"StarLv":3,"protect":true,"sk1":{"lv":2,"lvMax":5,"bblv":1},"sk2":null}])");
  // Broken on purpose: the reader must return an empty list and log the text.
  role.set_soulcore_link("[{");
  EXPECT_EQ(GetSkillLinkInfo(role)->data.at(1).at(1), 103);
  EXPECT_EQ(GetDicSkillTree(role).at(103).level, 4);
  auto cores = GetEquipedSoulCoreList(role);
  EXPECT_EQ(cores.at(0)->sk1->lvMax, 5);
  EXPECT_FALSE(cores[0]->sk2);

  Console::Recording log;
  EXPECT_TRUE(GetSoulcoreLinkInfoList(role).empty());
  EXPECT_TRUE(log.Has("EquipedSoulcore can't be read: [{"));
}
}  // namespace
