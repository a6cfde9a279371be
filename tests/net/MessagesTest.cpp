/*
 * Pins the bytes of protobuf messages and the text keys made from enum values. A table drives the
 * main test: each row's content must serialize to the given bytes, those bytes must decode to an
 * equal message, and without their last byte they must be refused. The other tests decode bytes in
 * forms that this side wouldn't write, copy a message with a member outside the wire format, and
 * spell out keys for named and unnamed values.
 */
#include <google/protobuf/text_format.h>
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

#include "com/com_ghost_god.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_area.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_event.pb.h"
#include "cs/cs_friend.pb.h"
#include "cs/cs_gm.pb.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_proxyd.pb.h"
#include "cs/cs_pve.pb.h"
#include "cs/cs_pvp.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "cs/cs_space.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "cs/cs_world_boss.pb.h"
#include "data/data_hurt_entry.pb.h"
#include "db/db_Archive.pb.h"
#include "db/db_ChestLotteryHistory.pb.h"
#include "db/db_game.pb.h"
#include "db/db_log.pb.h"
#include "db/db_social.pb.h"
#include "lang/Lang.h"
#include "net/Decode.h"
#include "net/TextKey.h"
#include "quenra/base/dispatch/msg.pb.h"
#include "ss/session.pb.h"

namespace {

// The pairs carry no 0x, so stoi is told base 16. The result knows its own length, so zero bytes
// count like others.
std::string Bytes(std::string_view hex) {
  std::string bytes;
  for (auto& byte : Split(hex, ' ')) bytes += static_cast<char>(std::stoi(byte, nullptr, 16));
  return bytes;
}

// The type refers to a default instance, which lives as long as the program; the loop calls New()
// on it to get empty messages of the same class.
struct Case {
  const google::protobuf::Message& type;
  const char* content;
  const char* bytes;
};
template <class Message>
const google::protobuf::Message& Of() {
  return Message::default_instance();
}

// Bytes worked out by hand from field numbers and kinds.
TEST(Messages, KeepTheirWireForm) {
  using namespace Proto;
  // A tag is field number * 8 + wire type: in the first row 15 is field 2 with four fixed bytes,
  // and 2621487 is 0x28002F, lowest byte first. Varints hold seven bits a byte, lowest first: 300
  // is AC 02. Negative numbers take ten bytes here, and a submessage that is set but empty still
  // writes its tag and length 0.
  const Case cases[] = {
      {Of<Quenra::CSMsgHead>(), "cmd: 2621487", "15 2F 00 28 00"},
      {Of<Quenra::MsgBody>(), "null_req {}", "92 01 00"},
      {Of<Data::HurtEntry>(), "id: 1 hurt_id: 'abc'", "08 01 12 03 61 62 63"},
      {Of<Com::GhoestGodBaseInfo>(), "id: 7 pos: GGQ_PosTwo", "08 07 40 02"},
      {Of<CS::LoginReq>(), "uin: 1", "08 01"},
      {Of<CS::EventInfo>(), "type: ET_TalkNpc param: 7 val: 1", "08 D9 4F 10 07 18 01"},
      {Of<CS::SearchMatchingReq>(), "matching_type: MTRole", "08 03"},
      {Of<CS::SpaceGenerateMonsterReq>(), "battle_id: 101 battle_id: 102", "0A 02 65 66"},
      {Of<CS::BattleMonsterInfo>(),
       "monster_id: 2001 cur_hp: 500 pos { x: 150 z: -250 } role_id: 9 face_angle { y: 90 }",
       "08 D1 0F 10 F4 03 1A 0E 08 96 01 18 86 FE FF FF FF FF FF FF FF 01 20 09 32 02 10 5A"},
      {Of<CS::GetActiveAreaGiftRes>(), "id: 3 gift_info { key: 1001 value: 2 }", "08 03 12 05 08 E9 07 10 02"},
      {Of<CS::PVEArenaStartRes>(), "object_attr {}", "1A 00"},
      {Of<CS::ChapterHookRewardsInfoGetRes>(), "hook_quest_info { quest_id: 5 complete_count: 2 }",
       "1A 04 08 05 10 02"},
      {Of<CS::MoveUpdateRly>(), "role_id: 5 targetPoint {}", "08 05 12 00"},
      {Of<CS::SkillRly>(), "exc_param: 1 exc_param: 2 exc_param: 300", "3A 04 01 02 AC 02"},
      {Of<CS::PVPStartReq>(), "pvp_mode: 1 battle_roles: 0 battle_roles: 1", "08 01 1A 02 00 01"},
      {Of<CS::WorldBossAttackBossReq>(), "weapon_id: 101001 weak: 1", "08 89 95 06 18 01"},
      {Of<CS::WarriorRoleAttrInfo>(), "hp: 1 energy: 0.5", "0D 00 00 80 3F 15 00 00 00 3F"},
      {Of<CS::FriendReplyReq>(), "object_ids: 5 object_ids: 300", "12 03 05 AC 02"},
      {Of<CS::GuildCreateSync>(), "guild_id: 300 guild_name: 'ab' max_skill_level: 5 guild_contribution_clear: true",
       "08 AC 02 12 02 61 62 18 05 20 01"},
      {Of<CS::GmGetRoleInfoReq>(), "role_id: 'abc'", "0A 03 61 62 63"},
      {Of<DB::ChapterDailyQuest>(), "activity_chest: false activity_chest: true", "22 02 00 01"},
      {Of<DB::ChapterDailyQuest>(), "opt_daily_quest { key: 5 value {} }", "52 04 08 05 12 00"},
      {Of<DB::ChapterHookInfo>(), "latestRefreshChaosTime: -1", "20 FF FF FF FF FF FF FF FF FF 01"},
      {Of<DB::SkillArchive>(), "active_top_tree: 3 infos { key: 1 value { level: 5 } }",
       "08 03 12 06 08 01 12 02 10 05"},
      {Of<DB::ShopInfoArchive>(), "daily_rewards_shop_buyinfo { key: 7 value: 2 }", "A2 01 04 08 07 10 02"},
      {Of<DB::DailyTaskBlob>(), "daily_tasks {}", "0A 00"},
      {Of<DB::Role>(), "pve_info {}", "82 01 00"},
      {Of<DB::SocialRole>(), "equip_info { equips: 3 equips: 4 }", "32 04 0A 02 03 04"},
      {Of<DBLOG::logs_instance>(), "is_auto: true", "80 01 01"},
      {Of<SS::SessionConnectReq>(), "role_info {}", "0A 00"},
  };
  for (auto& [type, content, hex] : cases) {
    SCOPED_TRACE(type.GetTypeName());
    std::unique_ptr<google::protobuf::Message> message(type.New()), back(type.New());
    ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(content, message.get()));
    std::string bytes = Bytes(hex);
    EXPECT_EQ(message->SerializeAsString(), bytes);
    EXPECT_TRUE(decode::Whole(bytes, *back));
    EXPECT_TRUE(google::protobuf::util::MessageDifferencer::Equals(*message, *back));

    // A field takes at least two bytes here, tag and value, so the cut falls inside one and never
    // between two. A row without bytes wouldn't do. The recording starts after the good decode, so
    // the name must come from the failed one.
    Console::Recording log;
    EXPECT_FALSE(decode::Whole(std::string_view(bytes).substr(0, bytes.size() - 1), *back));
    EXPECT_TRUE(log.Has(type.GetTypeName()));
  }
}

TEST(Messages, ReadWhatOthersWrite) {
  // A list with a tag for each number, a field that the schema lacks, a map key that comes twice.
  auto skill = Decode<Proto::CS::SkillRly>(Bytes("38 01 38 02 38 AC 02"));
  // 38 is field 7 as a single varint. On writing, 1, 2 and 300 come together under tag 3A with one
  // length.
  EXPECT_EQ(skill->SerializeAsString(), Bytes("3A 04 01 02 AC 02"));
  // Tag 20 is field 4, which the schema lacks: its value 7 is kept, and written after the known
  // field 1.
  EXPECT_EQ(Decode<Proto::CS::Point>(Bytes("20 07 08 01"))->SerializeAsString(), Bytes("08 01 20 07"));
  // A player's name that was cut inside a character.
  EXPECT_EQ(Decode<Proto::Com::RoleInfo>(Bytes("12 02 61 E5"))->name(), "a\xE5");
  Console::Recording log;
  EXPECT_FALSE(Decode<Proto::CS::GmGetRoleInfoReq>(Bytes("0A 01 E5")));  // no UTF-8
}

TEST(Messages, LocalMembersStayHere) {
  Proto::Com::EntryAttr affix;
  affix.set_val(2);
  // Count is no protobuf field: a copy starts at 1 again instead of taking the 5, and it adds no
  // bytes.
  affix.Count = 5;
  Proto::Com::EntryAttr copy = affix;
  EXPECT_EQ(copy.val(), 2);
  EXPECT_EQ(copy.Count, 1);
  EXPECT_EQ(affix.SerializeAsString(), copy.SerializeAsString());
}

// The enum's own name is dropped as a prefix. A run of capitals is lowered after its first letter,
// even the capital that begins the next word: GUILDInvalid becomes Guildinvalid. A value without a
// name gives its decimal number.
TEST(TextKey, NamesValuesAsTheLanguageTableDoes) {
  using namespace Proto::CS;
  EXPECT_EQ(TextKey(ErrorCodeNone), "None");
  EXPECT_EQ(TextKey(EC_RoleGoldNoEnough), "EcRoleGoldNoEnough");
  EXPECT_EQ(TextKey(EC_LEVEL_ALREADY_CHAOS), "EcLevelAlreadyChaos");
  EXPECT_EQ(TextKey(EC_GUILDInvalidParameter), "EcGuildinvalidParameter");
  EXPECT_EQ(TextKey(TC_TipsStrengthCrit), "TcTipsStrengthCrit");
  EXPECT_EQ(TextKey(CT_GhostGod), "CtGhostGod");
  EXPECT_EQ(TextKey(static_cast<ErrorCode>(19)), "19");
  EXPECT_EQ(TextKey(static_cast<ErrorCode>(-173005)), "-173005");
}
}  // namespace
