/*
 * Checks how texts are looked up and filled in, along with the word filter, random names and the
 * writing of numbers. Rows are put into a table first; texts then go through loadLanguageDatas
 * into a dictionary, by putLanguageInDictionary or ReloadLanguageData, before GetUIText is asked.
 */
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/LuaFileUtil.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "data/Language.h"
#include "data/Tables.h"
#include "data/data_filter_words.pb.h"
#include "data/data_language.pb.h"
#include "data/data_npc_property.pb.h"
#include "data/data_rnd_name.pb.h"
#include "engine/scene/Device.h"
#include "net/NetDataMgr.h"

namespace {

class TextsTest : public TablesTest {
 protected:
  Console::Recording log;

  // One text under the key "t".
  std::string Text(const std::string& text, const std::vector<std::string>& args = {}) {
    Data::Language row;
    row.set_stringid("t");
    row.set_value_en(text);
    // The row 'rat' is there in each call, so an NPC named 'rat' shows as Rat King.
    // ShortDebugString escapes quotes and backslashes, so the text survives being parsed again.
    Put<Data::Language>("language", {"StringId: 'rat' Value_En: 'Rat King'", row.ShortDebugString().c_str()});
    data->loadLanguageDatas();
    data->putLanguageInDictionary();
    return GetUIText("t", args);
  }
};

}  // namespace

TEST_F(TextsTest, PlaceholdersAreFilled) {
  Put<Data::NpcProperty>("npc_property", {"id: 101 name: 'rat'", "id: 102 name: 'loop'"});
  Store()->RoleBaseInfo->set_name("Ada$1");
  struct {
    std::string text, shown;
    std::vector<std::string> args = {};
  } cases[] = {
      {"Hello", "Hello"},
      {"{@MyName} and {@myname}", "Ada$1 and Ada$1"},
      {"{@npc_101}, {@npc_101}!", "Rat King, Rat King!"},
      {"{@npc_101}{@npc_999}.", "Rat King."},
      {"{@npc_12} {@npc_ {@npc_abc} {@npc_101}", "{@npc_12} {@npc_ {@npc_abc} Rat King"},
      {"{1} {0} {2}", "b a {2}", {"a", "b"}},
      {"{0}", "b", {"{1}", "b"}},
      {"{0}", "{@myname}", {"{@myname}"}},
      {"one\\ntwo", "one\ntwo"},
      {"one\\n{0}", "one\ntwo", {"two"}},
  };
  // The unknown NPC 999 leaves nothing, while {@npc_12}, {@npc_abc} and a {2} without argument
  // stay as written. {0} becomes {1} and then b, but a {@myname} that comes in with an argument
  // isn't filled.
  for (auto& [text, shown, args] : cases) EXPECT_EQ(Text(text, args), shown) << text;
}

TEST_F(TextsTest, NamesThatNameThemselvesEnd) {
  Put<Data::NpcProperty>("npc_property", {"id: 101 name: 't'"});
  // The name's text holds the name again: the text itself and five fillings give six pairs of
  // brackets, then the innermost placeholder ends empty.
  EXPECT_EQ(Text("<{@npc_101}>"), "<<<<<<>>>>>>");
}

TEST_F(TextsTest, TheServersTextsWinAndLanguagesDiffer) {
  const std::string folder = Device::persistentPath + "/Android/Data/";
  auto row = [](const char* id, const char* chinese, const char* english) {
    Proto::CS::Language_server text;
    text.set_stringid(id);
    text.set_value_cn(chinese);
    text.set_value_en(english);
    return text.SerializeAsString();
  };
  LuaFileUtil::UpdateCsv(folder, "lang.byte", {row("a", "A!", ""), row("b", "", "b!"), row("", "x", "x")},
                         std::string(32, '0'));
  Put<Data::Language>("language", {"StringId: 'a' Value: 'A' Value_En: 'a'", "StringId: 'b' Value: 'B' Value_En: 'b'",
                                   "StringId: 'c' Value: 'C'"});
  data->loadLanguageDatas();
  auto texts = [&] {
    data->ReloadLanguageData();
    std::string all;
    for (auto key : {"a", "b", "c", "d"}) all += GetUIText(key) + ",";
    return all;
  };
  // An empty server text doesn't hide the table's: a stays a, but b becomes b!. A row without
  // English gives an empty text, a missing row the key itself.
  EXPECT_EQ(texts(), "a,b!,,d,");
  AppGlobal::WordsLanguage = LanguageType::ja;
  EXPECT_EQ(texts(), "A!,B,C,d,");
  EXPECT_FALSE(DataManager::CheckLanguageKey("d"));
}

TEST_F(TextsTest, WordsThatMustNotBeWritten) {
  Put<Data::FilterWords>("filter_words", {"word: '坏蛋'", "word: ''", "word: 'bad'", "word: 'badger'"});
  EXPECT_TRUE(DataManager::IsSensitiveWord("a badger", false));
  EXPECT_FALSE(DataManager::IsSensitiveWord("a badger", true));
  EXPECT_FALSE(DataManager::IsSensitiveWord("Bad", false));
  // One star stands for each character, not each byte. The word bad is masked first, which leaves
  // the ger of badger, and the written-out \n and \t vanish.
  EXPECT_EQ(DataManager::ReplaceSensitiveWord("坏蛋 bad badger\\n\\t."), "** *** ***ger.");
}

TEST_F(TextsTest, RandomNames) {
  Put<Data::RndName>("rnd_name", {"id: 1 name: 'a'", "id: 2 name: 'b'", "id: 3 name: 'c'", "id: 1 name: 'd'"});
  // Neither c, which has the highest id, nor d, whose id 1 is already taken, may be drawn.
  for (int i = 0; i < 50; i++) EXPECT_LT(data->GetRndName(), "c");
}

TEST_F(TextsTest, Numbers) {
  EXPECT_EQ(DataManager::NumToChinese(10), "十");
  EXPECT_EQ(DataManager::NumToChinese(11), "一十一");
  EXPECT_EQ(DataManager::NumToChinese(20), "二十");
  EXPECT_EQ(DataManager::NumToChinese(100), "100");
  EXPECT_EQ(DataManager::NumMultiLanguage(11), "11");
}
