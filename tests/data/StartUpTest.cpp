/*
 * Checks start-up as a whole: which tables are registered, how many frames InitData takes, and
 * what remains when a table file cannot be read.
 */
#include <set>

#include "data/Tables.h"
#include "data/data_foe.pb.h"
#include "data/data_quest.pb.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

using StartUpTest = TablesTest;

TEST_F(StartUpTest, TheRegistryHasEveryTableOnce) {
  std::set<std::string> paths;
  size_t files = 0;
  for (const Table* table : Table::All()) {
    // The insertion reports false for a path already in the set, which exposes a table registered
    // twice.
    EXPECT_TRUE(paths.insert(table->resRelativePath).second) << table->resRelativePath;
    files += table->resRelativePath.starts_with("/data/excel/");
  }
  EXPECT_EQ(paths.size(), 312u);
  EXPECT_EQ(files, 304u);
  EXPECT_TRUE(paths.contains("/data/excel/guide_1003"));
}

TEST_F(StartUpTest, LoadsOneStepAFrame) {
  Put<Data::Quest>("quest", {"id: 7 type: 1", "id: 8", "id: 7 type: 2"});
  Console::Recording log;
  auto host = SceneObject::Create("start")->Add<Component>();
  auto run = host->StartRoutine(data->InitData());
  int32 frames = 0;
  // The limit ends the test even if the routine never does.
  while (run && frames < 100) {
    World::Advance(0.02f);
    frames++;
  }
  EXPECT_EQ(frames, 50);
  EXPECT_EQ(data->startError, "");
  // Of two rows with the same id the later one counts.
  EXPECT_EQ(DataManager::GetTaskById(7)->type(), 2);
}

TEST_F(StartUpTest, AMissingTableStopsNothingButIsNamed) {
  // Seven bytes are too few to hold even the row count, hence "row 1 of 0" in the message. Loading
  // still goes on to the other tables.
  files["assets/data/excel/foe.bytes"] = "damaged";
  Console::Recording log;
  auto host = SceneObject::Create("start")->Add<Component>();
  auto run = host->StartRoutine(data->InitData());
  while (run) World::Advance(0.02f);
  EXPECT_TRUE(data->_entryList.IsLoaded());
  EXPECT_EQ(data->startError, "The game needs these tables: /data/excel/foe");
  EXPECT_TRUE(log.Has("table /data/excel/foe, row 1 of 0: the file ends in the middle"));
}
