#include "content/bundles/ABNameHash.h"

#include <vector>

#include "content/BinaryFile.h"
#include "core/LuaFileUtil.h"
#include "core/encoding/Digest.h"
#include "lang/Text.h"

namespace {

// The records of one list: a header, the list itself with its fields, the array of its texts, an end.
std::vector<std::string> ReadTexts(BinaryReader& reader) {
  enum Record { Header, List = 4, Text = 6, Reference = 9, Null, End, Nulls = 13, ManyNulls, Texts = 17 };
  std::vector<std::string> texts;
  Map<int32, std::string> known;  // texts that come again are only referred to
  size_t size = 0;                // how many count; the array may be longer
  for (;;) {
    switch (reader.Byte()) {
      case Header: reader.Take(16); break;
      case List: {
        reader.Int32();
        reader.Text();
        size_t fields = reader.Count(1);
        for (size_t i = 0; i < fields; i++) reader.Text();
        // Types: an array of texts, then two numbers. Values: a reference to the array, the size, a version.
        constexpr size_t kTypes = 5, kReference = 5;
        if (fields != 3) Give("this is no list of texts");
        reader.Take(kTypes + kReference);
        size = static_cast<uint32>(reader.Int32());
        reader.Int32();
        break;
      }
      case Texts:
        reader.Int32();
        reader.Int32();
        break;
      case Text: {
        int32 id = reader.Int32();
        texts.push_back(known[id] = reader.Text());
        break;
      }
      case Reference: texts.push_back(known.at(reader.Int32())); break;
      case Null: texts.emplace_back(); break;
      case Nulls: texts.resize(texts.size() + reader.Byte()); break;
      case ManyNulls: reader.Int32(); break;  // room at the end of the array
      case End:
        if (size > texts.size()) Give("a list of texts is cut short");
        texts.resize(size);
        return texts;
      default: Give("this is no list of texts");
    }
  }
}

}  // namespace

std::string ABNameHash::StoredName(std::string_view name) {
  return EnableABName2Hash ? Md5Text(Lower(name)) : Lower(name);
}

void ABNameHash::Load(const std::string& file) {
  auto bytes = LuaFileUtil::GetFileBuffer(file);
  if (!bytes) return;
  BinaryReader reader(*bytes);
  auto stored = ReadTexts(reader), names = ReadTexts(reader);
  if (names.size() < stored.size()) Give("the second list of " + file + " is shorter than the first");
  for (size_t i = 0; i < stored.size(); i++) names_[names[i]] = stored[i];
}

std::string ABNameHash::Revert2ABName(const std::string& hash) const {
  for (auto& [name, stored] : names_)
    if (stored == hash) return name;
  return "";
}
