/*
 * Turns indented text into a tree of lines and reads those lines into typed values through
 * descriptions of their fields. ReadLines builds the tree; ReadFields then matches "field: value"
 * lines with fields and passes them to ReadValue, which chooses by the kind of the type and calls
 * itself, ReadRecord or ReadFields for what lies inside. A value pointer must point to storage of
 * the type that comes with it, as it is cast without a check. Failures travel as exceptions, and
 * ReadFields adds its line number unless a line further in has already given one.
 */
#include "engine/template/FieldText.h"

#include <charconv>

#include "engine/scene/Maths.h"
#include "lang/Text.h"

// Reading the tree recurses from level to level, so this limit bounds the stack as well.
static constexpr size_t kDeepest = 100;  // levels of lines below each other

// The indents in open rise from the outermost line to the innermost. A new line closes those
// indented as far or further, then joins the list below the last one left: with indents 0, 4, 2
// both later lines stand below the first. A tab counts as one character, like a blank.
std::vector<TextLine> ReadLines(std::string_view text) {
  std::vector<TextLine> top;
  std::vector<std::pair<size_t, std::vector<TextLine>*>> open;  // indents that lead here, and what stands below each
  int number = 0;
  for (auto& line : Split(text, '\n')) {
    number++;
    std::string_view content = Trim(line);
    if (content.empty() || content.starts_with('#')) continue;
    size_t indent = line.find_first_not_of(" \t");
    while (!open.empty() && open.back().first >= indent) open.pop_back();
    if (open.size() >= kDeepest) throw LineMistake(number, "nested too deeply");
    auto& list = open.empty() ? top : *open.back().second;
    // Growing the list can move its lines, so open must hold no pointer into them at this moment.
    // It holds none, because earlier lines of the same list were closed above.
    list.push_back({std::string(content), number, {}});
    open.push_back({indent, &list.back().below});
  }
  return top;
}

// Cuts at the first colon with a blank behind it, so "a: b: c" is field a with the value "b: c",
// while "a:b" is refused. Both results are views into the line and live no longer than its text.
bool SplitValue(std::string_view line, std::string_view& field, std::string_view& value) {
  size_t colon = line.find(": ");
  if (colon == std::string_view::npos && line.ends_with(':')) colon = line.size() - 1;
  if (colon == std::string_view::npos) return false;
  field = Trim(line.substr(0, colon));
  value = Trim(line.substr(colon + 1));
  return true;
}

namespace {

// Parts between separators; quotes hold together.
std::vector<std::string_view> Parts(std::string_view text, char separator) {
  // Quotes stay in the parts, and empty parts are dropped: "1,,2" gives two.
  std::vector<std::string_view> parts;
  bool isQuoted = false;
  size_t start = 0;
  // The step past the last character closes the last part, even when a quote is still open.
  for (size_t i = 0; i <= text.size(); i++) {
    if (i < text.size() && text[i] == '"') isQuoted = !isQuoted;
    if (i < text.size() && (isQuoted || text[i] != separator)) continue;
    std::string_view part = Trim(text.substr(start, i - start));
    if (!part.empty()) parts.push_back(part);
    start = i + 1;
  }
  return parts;
}

std::string Unquote(std::string_view text) {
  if (text.size() >= 2 && text.starts_with('"') && text.ends_with('"')) text = text.substr(1, text.size() - 2);
  // Unquoted text gets its line breaks this way too, since ReadLines has split the text at real
  // ones.
  return Replace(text, "\\n", "\n");
}

std::string Quote(std::string_view text) { return "\"" + std::string(text) + "\""; }

template <class Number>
void ReadNumber(void* value, std::string_view text) {
  // from_chars stops at the first character that does not fit, so without the check of the end
  // "12x" would pass as 12.
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), *static_cast<Number*>(value));
  if (error != std::errc() || end != text.data() + text.size()) Give(Quote(text) + " is no number of this kind");
}

void ReadName(const EnumNames& names, void* value, std::string_view text) {
  // A number is accepted as well, whether or not a name belongs to it.
  const int32* found = names.Find(text);
  if (!found) return ReadNumber<int32>(value, text);
  *static_cast<int32*>(value) = *found;
}

const std::vector<TextLine> kNothing;

std::string_view WithoutQuotes(std::string_view text) {
  bool isQuoted = text.size() >= 2 && text.starts_with('"') && text.ends_with('"');
  return isQuoted ? text.substr(1, text.size() - 2) : text;
}

// Values in the order of the fields; "sides=8" goes to the field of that name.
void ReadRecord(const std::vector<Field>& fields, std::string_view text, const SetReference& refer) {
  // Only values without a field name move this on. With fields x, y, z the text "5 z=7 2" sets x
  // to 5, z to 7 and y to 2. Fields left out keep what they had.
  size_t next = 0;
  for (std::string_view part : Parts(text, ' ')) {
    auto named = fields.end();
    if (size_t sign = part.find('='); sign != std::string_view::npos) {
      named =
          std::find_if(fields.begin(), fields.end(), [&](auto& field) { return field.name == part.substr(0, sign); });
      // If no field has the name before the sign, the whole part counts as a plain value for the
      // next field.
      if (named != fields.end()) part.remove_prefix(sign + 1);
    }
    if (named == fields.end() && next == fields.size()) Give(Quote(text) + " has too many values");
    auto& field = named == fields.end() ? fields[next++] : *named;
    // ReadValue takes the quotes off a text itself. For other kinds they only hold a part
    // together, so that a quoted "1 2 3" can fill a record within this one.
    bool isText = field.type.kind == FieldType::Text;
    ReadValue(field.type, field.value, isText ? part : WithoutQuotes(part), kNothing, refer);
  }
}

// "#rrggbb" or "#rrggbbaa".
bool ReadColor(const FieldType& type, void* value, std::string_view text) {
  // False sends ReadValue on to read the value as an ordinary record.
  if (type.type != &typeid(Color) || !text.starts_with('#')) return false;
  uint32 number = 0;
  auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), number, 16);
  if (error != std::errc() || end != text.data() + text.size() || (text.size() != 7 && text.size() != 9))
    Give(Quote(text) + " is no colour");
  // Without alpha the colour is opaque: "#ff8000" becomes ff8000ff, which gives 1, 128/255, 0 and
  // 1.
  if (text.size() == 7) number = number << 8 | 255;
  auto part = [&](int shift) { return static_cast<float>(number >> shift & 255) / 255; };
  *static_cast<Color*>(value) = {part(24), part(16), part(8), part(0)};
  return true;
}

}  // namespace

void ReadValue(const FieldType& type, void* value, std::string_view text, const std::vector<TextLine>& below,
               const SetReference& refer) {
  // This relies on the order of the kinds: one that takes lines below must not come before List.
  if (type.kind < FieldType::List && !below.empty())
    throw LineMistake(below[0].number, "it stands too far to the right");
  switch (type.kind) {
    case FieldType::Bool:
      if (text != "true" && text != "false") Give(Quote(text) + " is neither true nor false");
      *static_cast<bool*>(value) = text == "true";
      return;
    case FieldType::Int32: return type.names ? ReadName(type.names(), value, text) : ReadNumber<int32>(value, text);
    case FieldType::UInt32: return ReadNumber<uint32>(value, text);
    case FieldType::Int64: return ReadNumber<int64>(value, text);
    case FieldType::UInt64: return ReadNumber<uint64>(value, text);
    case FieldType::Float: return ReadNumber<float>(value, text);
    case FieldType::Double: return ReadNumber<double>(value, text);
    case FieldType::Text: *static_cast<std::string*>(value) = Unquote(text); return;
    case FieldType::Record: {
      if (ReadColor(type, value, text)) return;
      auto fields = FieldsOf(type, value);
      return below.empty() ? ReadRecord(fields, text, refer) : ReadFields(fields, below, refer);
    }
    case FieldType::List: {
      auto parts = Parts(text, ',');
      // Sized once before reading, so that no item moves while it is filled. "1, 2" with one line
      // below makes three items, and that line fills the third.
      type.resize(value, parts.size() + below.size());
      for (size_t i = 0; i < parts.size(); i++) ReadValue(*type.item, type.at(value, i), parts[i], kNothing, refer);
      for (size_t i = 0; i < below.size(); i++)
        ForLine(below[i],
                [&] { ReadValue(*type.item, type.at(value, parts.size() + i), below[i].text, below[i].below, refer); });
      return;
    }
    case FieldType::Dictionary:
      type.resize(value, 0);
      for (auto& line : below) {
        std::string_view key, entry;
        if (!SplitValue(line.text, key, entry)) Give(Quote(line.text) + " has no colon");
        if (type.key->kind == FieldType::Text) {
          std::string name(key);
          ReadValue(*type.item, type.add(value, &name), entry, line.below, refer);
        } else {
          // Starts at zero because a key of a smaller kind writes only some of its bytes.
          int64 number = 0;
          ReadValue(*type.key, &number, key, kNothing, refer);
          ReadValue(*type.item, type.add(value, &number), entry, line.below, refer);
        }
      }
      return;
    case FieldType::Maybe: type.resize(value, 1); return ReadValue(*type.item, type.at(value, 0), text, below, refer);
    case FieldType::Reference:
      if (!refer(type, value, text)) Give("there is nothing fitting called " + Quote(text));
  }
}

void ReadFields(const std::vector<Field>& fields, const std::vector<TextLine>& lines, const SetReference& refer) {
  // Lines are read in their order, so a plain field named twice ends with the last value.
  for (auto& line : lines) {
    std::string_view name, text;
    if (!SplitValue(line.text, name, text)) throw LineMistake(line.number, "no value: " + line.text);
    auto field = std::find_if(fields.begin(), fields.end(), [&](auto& field) { return field.name == name; });
    if (field == fields.end()) throw LineMistake(line.number, "no field is called " + Quote(name));
    try {
      ReadValue(field->type, field->value, text, line.below, refer);
    } catch (const LineMistake&) { throw; } catch (const std::exception& failure) {
      throw LineMistake(line.number, std::string(name) + ": " + failure.what());
    }
  }
}
