/*
 * Tests the lists and containers behind the content bundles: the manifest, the table of hashed
 * names, the scrambled stream, the delayed actions and the priority queue. The file tests write
 * into the persistent folder first and then read the same file back through the class under test.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "content/BinaryFile.h"
#include "content/bundles/ABManifest.h"
#include "content/bundles/ABNameHash.h"
#include "content/bundles/ABStream.h"
#include "content/bundles/CacheMgr.h"
#include "core/containers/PriorityQueue.h"
#include "engine/scene/Device.h"

namespace {

using Names = std::vector<std::string>;

std::string PathOf(const std::string& name) {
  std::filesystem::create_directories(Device::persistentPath);
  return Device::persistentPath + "/" + name;
}

TEST(BundleLists, SurviveTheirFile) {
  ABManifest list;
  list.Update("a", std::string(32, '1'), {"b"});
  list.Update("b", std::string(32, '2'), {"c"});
  list.Update("c", std::string(32, '3'), {"a"});
  list.Save(PathOf("list"));
  ABManifest read;
  read.Load(PathOf("list"));
  EXPECT_EQ(read.GetAllAssetBundles(), (Names{"a", "b", "c"}));
  EXPECT_EQ(read.GetAssetBundleHash("b"), std::string(32, '2'));
  // The three depend on each other in a circle, so the search has to stop by itself, and "a" is
  // among its own dependencies.
  EXPECT_EQ(read.GetAllDependencies("a"), (Names{"b", "c", "a"}));
  EXPECT_EQ(read.GetDepended("a"), Names{"c"});

  std::filesystem::resize_file(PathOf("list"), 60);
  EXPECT_ANY_THROW(read.Load(PathOf("list")));
  // A list that breaks off is refused as a whole, and what was loaded before stays.
  EXPECT_EQ(read.GetAllAssetBundles().size(), 3u);
}

// Writes a list of texts in the form that ABNameHash loads. Each text gets an id of its own,
// counted from 3.
std::string Serialised(const Names& texts) {
  std::string bytes(17, '\0');
  bytes += '\4';
  PutInt32(bytes, 1);
  PutText(bytes, "List");
  PutInt32(bytes, 3);
  for (auto* field : {"_items", "_size", "_version"}) PutText(bytes, field);
  // The length is given because the text has zero bytes in it and would otherwise end at the
  // first.
  bytes += std::string("\6\0\0\x08\x08\x09", 6);
  PutInt32(bytes, 2);
  PutInt32(bytes, static_cast<int32>(texts.size()));
  PutInt32(bytes, 0);
  bytes += '\x11';
  PutInt32(bytes, 2);
  PutInt32(bytes, 4);
  int32 id = 3;
  for (auto& text : texts) {
    bytes += '\6';
    PutInt32(bytes, id++);
    PutText(bytes, text);
  }
  return bytes + std::string("\x0D\2\x0B", 3);
}

TEST(BundleLists, NamesAreFoundBothWays) {
  // The file holds two lists in a row, hashes and then names, which belong together by position:
  // "h2" is "two".
  std::ofstream(PathOf("names"), std::ios::binary) << Serialised({"h1", "h2"}) << Serialised({"one", "two"});
  ABNameHash names;
  names.Load(PathOf("missing"));
  names.Load(PathOf("names"));
  EXPECT_EQ(names.Convert2Hash("two"), "h2");
  EXPECT_EQ(names.Convert2Hash("three"), "three");
  EXPECT_EQ(names.Revert2ABName("h1"), "one");
  EXPECT_EQ(ABNameHash::StoredName("Data.Bundle3D"), ABNameHash::StoredName("data.bundle3d"));
}

TEST(BundleLists, ScrambledFilesReadTheSameInAnyPieces) {
  // Opening for both reading and writing doesn't create a file, so an empty one is made first.
  std::ofstream(PathOf("file")) << "";
  ABStream file(PathOf("file"), std::ios::in | std::ios::out);
  const std::string text(1000, 'x');
  file.Write(text);
  file.Seek(0);
  std::string read(1000, '\0');
  // Reading in unequal pieces shows that the scrambling goes by the place in the file and not by
  // the call.
  EXPECT_EQ(file.Read(read.data(), 300) + file.Read(read.data() + 300, 700), 1000u);
  EXPECT_EQ(read, text);
  std::string raw(1000, '\0');
  std::ifstream(PathOf("file"), std::ios::binary).read(raw.data(), 1000);
  EXPECT_NE(raw, text);
}

TEST(CacheMgr, ActionsRunOnceUnlessCancelled) {
  CacheMgr cache;
  Names runs;
  auto run = [&](const std::string& key, bool data) { runs.push_back(key + (data ? " all" : "")); };
  cache.Keep("a", 5, false, run);
  cache.Keep("b", 5, false, run);
  cache.Update(3);
  // The second Keep changes only the flag: 3 + 2 completes the first 5 seconds, and the action
  // then runs with " all".
  cache.Keep("a", 5, true, run);  // its time doesn't begin anew
  cache.Cancel("b");
  cache.Update(2);
  cache.Update(9);
  EXPECT_EQ(runs, Names{"a all"});
  EXPECT_FALSE(cache.IsExecuting("a"));
}

TEST(PriorityQueue, HandsOutTheLast) {
  auto compare = [](const int32& a, const int32& b) { return a - b; };
  PriorityQueue<int32> up(compare, true), down(compare, false);
  for (int32 number : {3, 1, 2}) {
    up.Enqueue(number);
    down.Enqueue(number);
  }
  // The flag gives the order of the items, and Dequeue takes from the end: 3 when they rise, 1
  // when they fall.
  EXPECT_EQ(up.Items(), (std::vector<int32>{1, 2, 3}));
  EXPECT_EQ(up.Dequeue(), 3);
  EXPECT_EQ(down.Dequeue(), 1);
  up.Clear();
  EXPECT_ANY_THROW(up.Dequeue());
}

}  // namespace
