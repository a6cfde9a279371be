/*
 * Exercises the file helpers on real files below the persistent path. The fixture's Make fills a
 * folder and its List turns the folder's content into one string, so each test compares the whole
 * tree before and after an operation. Tables and archives are also checked byte by byte or by
 * their unpacked content, including input that is cut short or names a place outside the target
 * folder.
 */
#include "core/LuaFileUtil.h"

#include <zip.h>

#include <filesystem>

#include "core/ex/Encode.h"
#include "engine/scene/Device.h"

namespace {

using Names = std::vector<std::string>;

struct LuaFileUtilTest : testing::Test {
  std::string root = Device::persistentPath + "/files/";
  Console::Recording console;

  // Each file holds its own name as content, so after a move the content tells where a file came
  // from.
  void Make(const Names& names) {
    for (auto& name : names) LuaFileUtil::CreateFile(root + name, name);
  }
  // Names are relative to the folder; files come first, then folders with a slash at the end.
  std::string List(const std::string& folder, const char* pattern = "*.*") {
    Names folders, files;
    LuaFileUtil::GetFileList(folder, pattern, folders, files, true);
    std::string all;
    for (auto& name : files) all += name.substr(folder.size()) + " ";
    for (auto& name : folders) all += name.substr(folder.size()) + "/ ";
    return all;
  }
};

TEST_F(LuaFileUtilTest, ReadsWhatItWrites) {
  LuaFileUtil::CreateFile("a/b.txt", "hi", true, {root + "x", "", root + "y"});
  // The raw buffer shows the three bytes of the UTF-8 byte order mark ahead of the text.
  EXPECT_EQ(LuaFileUtil::GetFileBuffer(root + "x/a/b.txt"), "\xEF\xBB\xBFhi");
  EXPECT_EQ(LuaFileUtil::GetFileString(root + "none"), std::nullopt);
  EXPECT_EQ(LuaFileUtil::GetFileString(root), std::nullopt);
  EXPECT_TRUE(console.Has("A file can't be read: "));
  EXPECT_EQ(LuaFileUtil::GetMD5FromFile(root + "none"), std::nullopt);
  EXPECT_EQ(LuaFileUtil::FormatPath("a\\b"), "a/b");
  EXPECT_EQ(LuaFileUtil::ToOneUpper("abc"), "Abc");
}

TEST_F(LuaFileUtilTest, PatternsAndOrder) {
  Make({"b.txt", "a", "a.b.txt", "c/d.png", "c/e.txt"});
  // A folder's own files come before those of its subfolders, and "*.*" also matches "a", which
  // has no dot.
  EXPECT_EQ(List(root), "a a.b.txt b.txt c/d.png c/e.txt c/ ");
  // The question mark stands for exactly one character, so "a.b.txt" is out. Folders are listed
  // whatever the pattern.
  EXPECT_EQ(List(root, "?.txt"), "b.txt c/e.txt c/ ");
  EXPECT_EQ(List(root, "*.*.txt"), "a.b.txt c/ ");
}

TEST_F(LuaFileUtilTest, DeletesFoldersWithWhatMatches) {
  Make({"a.txt", "b.png", "c/d.txt", "c/e.txt", "f/g.txt"});
  // The emptied folder goes too, which is why no "f/" is left in the list.
  LuaFileUtil::DeleteFiles(root + "f", "*", false);
  EXPECT_EQ(List(root), "a.txt b.png c/d.txt c/e.txt c/ ");
  // Kept names are relative to the root. Keeping c/d.txt also keeps its folder, while c/e.txt is
  // deleted.
  LuaFileUtil::DeleteFiles(root, "*.*", true, {"c/d.txt"});
  EXPECT_EQ(List(root), "c/d.txt c/ ");
  Make({"b.png"});
  // The matching c/d.txt and its folder are already gone when b.png stops the removal of the root,
  // so the exception does not mean that nothing was deleted.
  EXPECT_THROW(LuaFileUtil::DeleteFiles(root, "*.txt", true), std::filesystem::filesystem_error);
  EXPECT_EQ(List(root), "b.png ");
}

TEST_F(LuaFileUtilTest, CopiesAndMoves) {
  Make({"a.png", "a.png.meta", "svn/x", "b/c"});
  std::string copy = Device::persistentPath + "/copy/";
  // Files ending in "meta" and the folder "svn" are left out.
  LuaFileUtil::CopyFolder(root, copy, "*.*", "meta", "svn");
  EXPECT_EQ(List(copy), "a.png b/c b/ ");
  // Without leave to overwrite, an existing target makes both calls throw, and the source has to
  // stay for the move further down.
  EXPECT_ANY_THROW(LuaFileUtil::CopyFile(root + "a.png", copy + "b/c", false));
  EXPECT_ANY_THROW(LuaFileUtil::MoveFile(root + "a.png", copy + "b/c", false));
  LuaFileUtil::CopyFile(root + "b/c", copy + "new/c", false);
  LuaFileUtil::MoveFile(root + "a.png", copy + "b/c", true);
  EXPECT_EQ(LuaFileUtil::GetFileString(copy + "b/c"), "a.png");
  EXPECT_FALSE(LuaFileUtil::FileExist(root + "a.png"));
}

TEST_F(LuaFileUtilTest, TableFilesKeepDigestAndRows) {
  // A table is the 32 characters of the digest, a row count, then each row's length and bytes.
  // Numbers take four bytes, highest first: 300 is 0x012C, written as 0, 0, 1, 0x2C. The digest is
  // cut to 32 characters, so "more" does not reach the file.
  std::string digest(32, 'd'), file = root + "t.byte";
  LuaFileUtil::UpdateCsv(root, "t.byte", {"ab", std::string(300, 'x')}, digest + "more");
  EXPECT_EQ(LuaFileUtil::Get32MD5FromFile(file), digest);
  std::string content = *LuaFileUtil::GetFileBuffer(file);
  Ex::Decrypt(content, LuaFileUtil::kTableKey, LuaFileUtil::kTableOffset);
  // The length 14 is given because the literal contains zero bytes, at which it would otherwise
  // end.
  std::string expected = digest + std::string("\0\0\0\2\0\0\0\2ab\0\0\1\x2C", 14) + std::string(300, 'x');
  EXPECT_EQ(content, expected);

  EXPECT_THROW(LuaFileUtil::UpdateCsv(root, "t.byte", {}, digest.substr(1)), Abandon);
  // A name that leads out of the folder, contains a slash or is empty writes nothing; the list
  // below still shows just t.byte.
  for (const char* name : {"../t.byte", "..", "a/b", ""}) LuaFileUtil::UpdateCsv(root + "sub/", name, {}, digest);
  EXPECT_EQ(List(root), "t.byte ");
  LuaFileUtil::UpdateCsv(root, "t.byte", {}, digest);
  // An empty table is the digest and a row count of zero: 32 + 4 bytes.
  EXPECT_EQ(LuaFileUtil::GetFileBuffer(file)->size(), 36u);
  LuaFileUtil::CreateFile(file, "short");
  EXPECT_EQ(LuaFileUtil::Get32MD5FromFile(file), std::nullopt);
}

TEST_F(LuaFileUtilTest, ArchivesStayInTheirFolder) {
  std::string archive = root + "a.zip", target = root + "out/in/";
  LuaFileUtil::CreateDirectory(root);
  zip_t* zip = zip_open(archive.c_str(), ZIP_CREATE, nullptr);
  // libzip reads the buffer in zip_close and, with the last argument 0, does not free it, so the
  // string has to live until then.
  std::string large(100'000, 'z');
  for (const char* name : {"a.txt", "b/c.txt", "../bad.txt", "b/../../bad.txt", "/tmp/greyhall-bad.txt"})
    zip_file_add(zip, name, zip_source_buffer(zip, large.data(), large.size(), 0), 0);
  zip_dir_add(zip, "empty", 0);
  ASSERT_EQ(zip_close(zip), 0);
  EXPECT_TRUE(LuaFileUtil::UnpackFiles(archive, target));
  EXPECT_EQ(List(root + "out/"), "in/a.txt in/b/c.txt in/ in/b/ in/empty/ ");
  EXPECT_EQ(LuaFileUtil::GetFileString(target + "b/c.txt"), large);

  std::string content = *LuaFileUtil::GetFileBuffer(archive);
  // A zip file has its directory at the end, so the first half alone can't be opened as an
  // archive.
  LuaFileUtil::CreateFile(archive, content.substr(0, content.size() / 2));
  EXPECT_THROW(LuaFileUtil::UnpackFiles(archive, target), Abandon);
}

}  // namespace
