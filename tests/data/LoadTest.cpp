/*
 * Follows a table from its bytes to its rows: it is read at its first use, searched by one or more
 * fields, exchanged for another file and read again after a failure. Bundle files are entries of
 * the map files, which Put fills and some tests then change by hand. Without a bundle the
 * persistent folder takes its place, and tables from the server have a folder and loading calls of
 * their own. A bad bundle table throws, whereas a bad server table is only logged.
 */
#include "core/LuaFileUtil.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "data/Tables.h"
#include "data/data_foe.pb.h"
#include "engine/scene/Device.h"
#include "xml_data/data_PVP_Rank.pb.h"

using TableTest = TablesTest;

TEST_F(TableTest, ReadsRowsInFileOrderAtFirstUse) {
  // An empty text is still a row, with default values in all its fields, so four rows are
  // expected.
  Put<Data::Foe>("foe", {"id: 3 roleID: 30", "", "id: 3 roleID: 31", "id: 4"});
  // Bytes after the last row are ignored. They can be added after Put because nothing has been
  // read yet.
  files["assets/data/excel/foe.bytes"] += "what follows does not count";
  EXPECT_FALSE(data->_foeDatas.IsLoaded());

  const Rows<Data::Foe>& foes = data->_foeDatas();
  ASSERT_EQ(foes.size(), 4u);
  EXPECT_EQ(foes[2]->roleid(), 31);

  // The rows are compared as pointers: a search hands out the very objects of the table and no
  // copies.
  EXPECT_EQ(data->_foeDatas.First<&Data::Foe::id>(3), foes[0]);
  EXPECT_EQ(data->_foeDatas.Last<&Data::Foe::id>(3), foes[2]);
  EXPECT_EQ(data->_foeDatas.All<&Data::Foe::id>(3), (Rows<Data::Foe>{foes[0], foes[2]}));
  EXPECT_EQ((data->_foeDatas.First<&Data::Foe::id, &Data::Foe::roleid>(3, 31)), foes[2]);
  // Values belong to the fields in the order of the template arguments, so swapped values find
  // nothing.
  EXPECT_FALSE((data->_foeDatas.First<&Data::Foe::id, &Data::Foe::roleid>(31, 3)));
  EXPECT_FALSE(data->_foeDatas.First<&Data::Foe::id>(5));
}

TEST_F(TableTest, FindsByTextsAndByManyFields) {
  Put<Data::Foe>("foe",
                 {"id: 1 monsterTag: 'a'", "id: 1 monsterTag: 'b' feature: 2", "id: 1 monsterTag: 'b' feature: 3"});
  const Rows<Data::Foe>& foes = data->_foeDatas();
  EXPECT_EQ(data->_foeDatas.First<&Data::Foe::monstertag>("b"), foes[1]);
  // A text can be given as a literal or as a std::string, and a search without a match gives null.
  EXPECT_EQ(data->_foeDatas.First<&Data::Foe::monstertag>(std::string("c")), nullptr);
  EXPECT_EQ((data->_foeDatas.First<&Data::Foe::id, &Data::Foe::monstertag, &Data::Foe::feature>(1, "b", 3)), foes[2]);
}

TEST_F(TableTest, AnotherFileLeavesOldRowsInPlace) {
  Put<Data::Foe>("foe", {"id: 1 maxMount: 5"});
  Put<Data::Foe>("foe_hard", {"id: 1 maxMount: 9"});
  Ptr<Data::Foe> old = data->_foeDatas.First<&Data::Foe::id>(1);
  // Replace takes the path without the assets folder and the extension. The row held in old
  // outlives it, since its pointer shares ownership.
  data->_foeDatas.Replace("/data/excel/foe_hard");
  EXPECT_EQ(data->_foeDatas.First<&Data::Foe::id>(1)->maxmount(), 9);
  EXPECT_EQ(old->maxmount(), 5);
}

TEST_F(TableTest, PathsAreLookedUpInLowerCase) {
  Put<Data::PVPRank>("pvp_rank", {"rank: 2"});
  EXPECT_EQ(data->pvpRankData().size(), 1u);
}

TEST_F(TableTest, ADamagedTableIsNamedAndReadAgainOnceMended) {
  // The number 300 takes two bytes as a varint, so with its tag the last row is three bytes long.
  // The cases below cut or overwrite exactly that row.
  const std::string good = TableFile<Data::Foe>({"id: 1", "id: 300"});
  struct {
    std::string file;
    const char* why;
  } cases[] = {
      {"", "row 1 of 0: the file ends"},
      {good.substr(0, 33), "row 1 of 0: the file ends"},
      {good.substr(0, 35), "row 1 of 2: the file ends"},
      {good.substr(0, good.size() - 1), "row 2 of 2: the file ends"},
      {good.substr(0, good.size() - 3) + "\xff\xff\xff", "row 2 of 2: the row is damaged"},
  };
  std::string& file = files["assets/data/excel/foe.bytes"];
  // A failed read leaves the table unloaded, so each round reads the new bytes, and so does the
  // good file after the loop.
  for (auto& [bytes, why] : cases) {
    file = bytes;
    try {
      data->_foeDatas();
      ADD_FAILURE() << why;
    } catch (const Abandon& failure) {
      // A position of 0 means that the message starts with this text; more may follow.
      EXPECT_EQ(std::string(failure.what()).find("table /data/excel/foe, " + std::string(why)), 0u) << failure.what();
    }
  }
  file = good;
  EXPECT_EQ(data->_foeDatas().size(), 2u);

  // Each file that takes the place of another is named anew.
  files["assets/data/excel/foe_hard.bytes"] = "";
  // The reason for a failure also goes to the console, where this recording picks it up.
  Console::Recording log;
  data->_foeDatas.Replace("/data/excel/foe_hard");
  EXPECT_THROW(data->_foeDatas(), Abandon);
  EXPECT_TRUE(log.Has("table /data/excel/foe_hard, row 1 of 0"));
}

TEST_F(TableTest, WithoutTheBundleTablesComeFromThePersistentFolder) {
  DataManager::DataAssetBundle = nullptr;
  EXPECT_THROW(data->_foeDatas(), Abandon);
  // The persistent folder uses the extension .bin, but the content has the same form as in the
  // bundle.
  LuaFileUtil::CreateFile(Device::persistentPath + "/data/excel/foe.bin", TableFile<Data::Foe>({"id: 8"}));
  EXPECT_EQ(data->_foeDatas()[0]->id(), 8);
}

TEST_F(TableTest, TablesFromTheServer) {
  Console::Recording log;
  // A server table without a file is empty and logged, where a bundle table would throw.
  EXPECT_TRUE(data->_shopGoodsList().empty());
  EXPECT_TRUE(log.Has("No table from the server: "));

  const std::string folder = Device::persistentPath + "/Android/Data/";
  Proto::CS::Shop_goods goods;
  goods.set_good_id(70000);
  LuaFileUtil::UpdateCsv(folder, "shop_goods.byte", {goods.SerializeAsString(), ""}, std::string(32, 'a'));
  Device::platform = Platform::Windows;  // the folder is the same everywhere
  // The table was already asked for above, when there was no file, so it is told to load now.
  data->_shopGoodsList.LoadDatas();
  Device::platform = Platform::Android;
  EXPECT_TRUE(data->_shopGoodsList.IsLoaded());
  ASSERT_EQ(data->_shopGoodsList().size(), 2u);
  EXPECT_EQ(data->_shopGoodsList()[0]->good_id(), 70000);

  // A failed reload keeps the rows that were there: the two from before are still found.
  LuaFileUtil::CreateFile(folder + "shop_goods.byte", "damaged");
  data->_shopGoodsList.ReloadDatas();
  EXPECT_TRUE(log.Has("A table from the server can't be read: "));
  EXPECT_EQ(data->_shopGoodsList().size(), 2u);
}
