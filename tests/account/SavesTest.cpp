/*
 * Checks how saved records are stored, read back, copied, replaced and upgraded. Typed messages go
 * through Save and Get, raw texts through the archive string calls, and both reach the same
 * records by kind and role. Statics are reset where a test must see only what outlives the
 * process.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include "account/saves/ArchiveUpgrade.h"
#include "account/saves/DBDataMrg.h"
#include "account/saves/IdGenerater.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "db/db_Archive.pb.h"
#include "db/db_game.pb.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/scene/Device.h"
#include "lang/Statics.h"

namespace {

Proto::DB::IDSeedInfo Seed(uint64 number) {
  Proto::DB::IDSeedInfo seed;
  seed.set_item_id_seed(number);
  return seed;
}

// Opening the stream truncates the file, so each call replaces the earlier bundle; the temporary
// stream closes at the end of its statement, before a test loads anything.
void WriteBuiltIn(std::vector<BundleAsset> assets) {
  std::filesystem::create_directories(Device::streamingPath);
  std::ofstream(Device::streamingPath + BuiltIn::kFile, std::ios::binary) << MakeBundle(assets);
}

TEST(Saves, RecordsComeBackByKindAndRole) {
  Proto::DB::QuestBlob quests;
  quests.add_committed_quest_ids(7);
  DBDataMrg::Save(11, quests);
  EXPECT_EQ(DBDataMrg::Get<Proto::DB::QuestBlob>(11)->committed_quest_ids(0), 7);
  EXPECT_FALSE(DBDataMrg::Get<Proto::DB::QuestBlob>(12));
  EXPECT_NE(QevPlayerPrefs::Instance()->GetString("QUEST_DB_11", ""), "");

  EXPECT_FALSE(DBDataMrg::SaveRoleArchiveString(DB_TYPE::PLAYER_DB, "x", 11));
  EXPECT_FALSE(DBDataMrg::SaveCommonArchiveString(DB_TYPE::ROLE_DB, "x"));
  // Storing a text doesn't decode it, so the bad one is accepted here and only Get throws.
  EXPECT_TRUE(DBDataMrg::SaveRoleArchiveString(DB_TYPE::QUEST_DB, "not Base64!", 11));
  EXPECT_ANY_THROW(DBDataMrg::Get<Proto::DB::QuestBlob>(11));
}

// The saving program is killed at any moment: what it had saved before is there, whole.
TEST(Saves, AKillWhileSavingLosesNothing) {
  DBDataMrg::Save(0, Seed(1));
  for (int round = 0; round < 10; round++) {
    int told[2];
    ASSERT_EQ(pipe(told), 0);
    pid_t child = fork();
    if (child == 0) {
      for (uint64 number = 2;; number++) {
        DBDataMrg::Save(0, Seed(number));
        // A number is told only after its Save has returned, so the last one told must be in the
        // store.
        if (write(told[1], &number, sizeof number) < 0) _exit(1);
      }
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(5 + round * 3));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // With this write end still open, the read loop would wait forever instead of meeting the end
    // of the pipe.
    close(told[1]);
    uint64 saved = 1;
    while (read(told[0], &saved, sizeof saved) == sizeof saved) {}
    close(told[0]);

    ResetStatics();  // as after a restart
    auto seed = DBDataMrg::Get<Proto::DB::IDSeedInfo>();
    ASSERT_TRUE(seed);
    EXPECT_GE(seed->item_id_seed(), saved);
    // A kill between Save and write leaves one number untold: with 41 told, the store may hold 41
    // or 42.
    EXPECT_LE(seed->item_id_seed(), saved + 1);
    // The next child counts from 2 again, so a higher number left here would break the upper bound
    // if that child dies early.
    DBDataMrg::Save(0, Seed(1));
  }
}

TEST(Saves, IdsGoOnAfterARestart) {
  EXPECT_EQ(IdGenerater::GenGirdUID(), 100001u);
  EXPECT_EQ(IdGenerater::GenSpaceUID(), 1u);
  ResetStatics();
  EXPECT_EQ(IdGenerater::GenGirdUID(), 100002u);
  EXPECT_EQ(IdGenerater::GenSpaceUID(), 1u);
}

TEST(Saves, RolesAreCopiedAndDeletedWhole) {
  Proto::Com::RoleInfo info;
  info.set_id(11);
  info.set_level(9);
  DBDataMrg::Save(11, info);
  Proto::DB::QuestBlob quests;
  quests.add_committed_quest_ids(7);
  DBDataMrg::Save(11, quests);
  // The target comes first; the copy takes the target's id, 12, and keeps level 9.
  DBDataMrg::CopyRole(12, 11);
  EXPECT_EQ(DBDataMrg::Get<Proto::Com::RoleInfo>(12)->id(), 12u);
  EXPECT_EQ(DBDataMrg::Get<Proto::Com::RoleInfo>(12)->level(), 9);
  EXPECT_TRUE(DBDataMrg::Get<Proto::DB::QuestBlob>(12));
  DBDataMrg::DeletRole(11);
  EXPECT_FALSE(DBDataMrg::Get<Proto::DB::QuestBlob>(11));
  EXPECT_ANY_THROW(DBDataMrg::CopyRole(13, 11));
}

TEST(Saves, AnArchiveIsTakenOverOrNothingOfIt) {
  Proto::DB::MultiArchive archive;
  archive.mutable_player()->set_active_role_id(21);
  archive.add_roles()->mutable_role_info()->set_id(21);
  archive.mutable_roles(0)->mutable_quest_blob()->add_committed_quest_ids(3);
  // Its first role is filled in, with quest ids 3 and 4, and its second is empty. Storing roles
  // one by one until the failure would leave two ids instead of one.
  auto broken = archive;
  broken.add_roles();
  broken.mutable_roles(0)->mutable_quest_blob()->add_committed_quest_ids(4);
  WriteBuiltIn({{"Archive/two.bytes", AssetKind::Text, archive.SerializeAsString()},
                {"Archive/broken.bytes", AssetKind::Text, broken.SerializeAsString()}});
  DBDataMrg::LoadMultiArchive("two");
  EXPECT_ANY_THROW(DBDataMrg::LoadMultiArchive("broken"));
  EXPECT_ANY_THROW(DBDataMrg::LoadMultiArchive("none"));
  EXPECT_EQ(DBDataMrg::Get<Proto::DB::QuestBlob>(21)->committed_quest_ids_size(), 1);
  EXPECT_EQ(DBDataMrg::Get<Proto::DB::Player>()->active_role_id(), 21u);
}

TEST(Saves, OldTextsAreUpgradedStepByStep) {
  WriteBuiltIn({{"archive_version/VersionCfg.txt", AssetKind::Text,
                 "modules:\n  QUEST_DB: 1.2.0\n  ITEM_DB: 9.0.0\n  SKILL_DB: 9.0.0\n"}});
  auto append = [](std::string what) { return [what](const std::string& text) { return text + what; }; };
  auto& steps = ArchiveUpgrade::Upgraders();
  steps = {{DB_TYPE::QUEST_DB, "1.0.0", "1.1.0", append("b")}, {DB_TYPE::QUEST_DB, "1.1.0", "1.2.0", append("c")}};
  steps.push_back({DB_TYPE::SKILL_DB, "1.0.0", "9.0.0", [](auto&) -> std::string { Give("unreadable"); }});
  Proto::DB::Player player;
  player.add_login_role_info()->set_id(11);
  player.add_login_role_info()->set_id(12);
  DBDataMrg::Save(0, player);
  DBDataMrg::SaveRoleArchiveString(DB_TYPE::QUEST_DB, "a", 11);
  DBDataMrg::SaveRoleArchiveString(DB_TYPE::ITEM_DB, "i", 11);
  DBDataMrg::SaveRoleArchiveString(DB_TYPE::SKILL_DB, "s", 11);
  Console::Recording console;
  for (int again = 0; again < 2; again++) {
    // The failing skill step makes both passes throw, yet quests go from a to ab to abc. The
    // second pass must not append again, and role 12, which has no quest text, must stay empty.
    EXPECT_ANY_THROW(ArchiveUpgrade::CheckVersionUpgrade());
    EXPECT_EQ(DBDataMrg::GetArchiveString(DB_TYPE::QUEST_DB, 11), "abc");
    EXPECT_EQ(DBDataMrg::GetArchiveString(DB_TYPE::QUEST_DB, 12), "");
    EXPECT_EQ(DBDataMrg::GetArchiveString(DB_TYPE::ITEM_DB, 11), "i");  // nothing leads to its version
    EXPECT_EQ(DBDataMrg::GetArchiveString(DB_TYPE::SKILL_DB, 11), "s");
  }
  // Upgraders hands out a reference to a shared list, so these steps would otherwise outlast the
  // test.
  steps.clear();
}

}  // namespace
