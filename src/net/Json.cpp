/*
 * Turns records and protobuf messages into JSON and back. For records, a FieldType describes each
 * value: Append and Read switch on its kind and call themselves for items, entries and members.
 * Messages are written through reflection, with ValueText passing single values to the record
 * writer; for reading, Rename first brings the member names to those of the schema and protobuf's
 * own JSON parser does the rest. Misfits travel as exceptions up to the public readers, which turn
 * them into false.
 */
#include "net/Json.h"

#include <google/protobuf/message.h>
#include <google/protobuf/util/json_util.h>

#include <charconv>
#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>
#include <utility>

#include "core/encoding/Base64.h"

namespace {

// Keeps the order of the members, which shows in maps. Looks for none while the text is read: replies may have
// thousands.
template <class Key, class Item, class Less, class Allocator>
struct Members : nlohmann::ordered_map<Key, Item, Less, Allocator> {
  using nlohmann::ordered_map<Key, Item, Less, Allocator>::ordered_map;
  // Appends without a search, so a name that occurs twice in a text gives two members. The items
  // lie in a vector: the reference holds only until the next member is added.
  Item& operator[](const Key& name) {
    this->emplace_back(name, Item());
    return this->back().second;
  }
};
using Value = nlohmann::basic_json<Members>;

// Nothing checks the cast: the kind in the FieldType has to match the real type behind the
// pointer.
template <class T>
const T& As(const void* field) {
  return *static_cast<const T*>(field);
}
template <class T>
T& As(void* field) {
  return *static_cast<T*>(field);
}

// ---- Writing

std::string Quoted(const std::string& text) {
  // Bytes that are no UTF-8 become the replacement character; by default dump would throw on them.
  return Value(text).dump(-1, ' ', false, Value::error_handler_t::replace);
}

template <class T>
std::string Shortest(T value) {
  // JSON has no number for infinity or NaN.
  if (!std::isfinite(value)) return "null";
  // Without a precision, to_chars writes the fewest digits that read back as the same value: the
  // float 0.1 stays 0.1 and doesn't become 0.10000000149. A double needs at most 24 characters,
  // and the returned end serves instead of a closing zero.
  char text[32];
  return std::string(text, std::to_chars(text, text + sizeof text, value).ptr);
}

void Append(std::string& out, const void* field, const FieldType& type);

std::string KeyText(const void* key, const FieldType& type) {
  // Returned bare because AppendItems quotes every key; through Append a text would be quoted
  // twice. A number has to pass as text, as JSON knows no other keys: 7 becomes "7".
  if (type.kind == FieldType::Text) return As<std::string>(key);
  if (type.names) return type.names().NameOf(As<int32>(key));
  std::string text;
  Append(text, key, type);
  return text;
}

// Serves lists, dictionaries and optional values alike. Only a dictionary has a key type; an
// optional value is a list of one here, written without brackets. The const_cast is there because
// at takes a mutable pointer; the item is only read.
void AppendItems(std::string& out, const void* field, const FieldType& type) {
  for (size_t i = 0; i < type.size(field); i++) {
    if (i) out += ',';
    if (type.key) out += Quoted(KeyText(type.keyAt(field, i), *type.key)) + ':';
    Append(out, type.at(const_cast<void*>(field), i), *type.item);
  }
}

struct AppendMembers final : FieldList {
  std::string& out;
  explicit AppendMembers(std::string& out) : out(out) {}
  void Visit(const Field& field) override {
    // Only the first member follows a '{'. No value can end in one, since even a text closes with
    // its quote, so no counter is needed.
    if (out.back() != '{') out += ',';
    out += Quoted(field.name) + ':';
    Append(out, field.value, field.type);
  }
};

void Append(std::string& out, const void* field, const FieldType& type) {
  switch (type.kind) {
    case FieldType::Bool: out += As<bool>(field) ? "true" : "false"; break;
    case FieldType::Int32: out += std::to_string(As<int32>(field)); break;
    case FieldType::UInt32: out += std::to_string(As<uint32>(field)); break;
    case FieldType::Int64: out += std::to_string(As<int64>(field)); break;
    case FieldType::UInt64: out += std::to_string(As<uint64>(field)); break;
    case FieldType::Float: out += Shortest(As<float>(field)); break;
    case FieldType::Double: out += Shortest(As<double>(field)); break;
    case FieldType::Text: out += Quoted(As<std::string>(field)); break;
    case FieldType::List:
      out += '[';
      AppendItems(out, field, type);
      out += ']';
      break;
    case FieldType::Dictionary:
      out += '{';
      AppendItems(out, field, type);
      out += '}';
      break;
    case FieldType::Record: {
      out += '{';
      AppendMembers members(out);
      type.fields(const_cast<void*>(field), members);
      out += '}';
      break;
    }
    case FieldType::Maybe:
      // The size is 0 or 1, and an absent value still has to be written, or the member would be
      // left with a name and no value.
      if (type.size(field))
        AppendItems(out, field, type);
      else
        out += "null";
      break;
    case FieldType::Reference: Give("an object has no JSON text");
  }
}

// ---- Reading

// What walks the value later goes as deep as it does.
void CheckDepth(std::string_view text) {
  // The 100th level still passes, the 101st is refused. Brackets inside quotes don't count, and a
  // backslash skips the character after it, so the text "a\"{" is seen as one string with no
  // depth. Whether brackets match is left to the parser.
  constexpr int kDeepest = 100;
  int depth = 0;
  bool isQuoted = false;
  for (size_t i = 0; i < text.size(); i++) {
    char c = text[i];
    if (isQuoted && c == '\\')
      i++;
    else if (c == '"')
      isQuoted = !isQuoted;
    else if (isQuoted)
      continue;
    else if (c == '{' || c == '[')
      depth++;
    else if (c == '}' || c == ']')
      depth--;
    if (depth > kDeepest) Give("nested too deeply");
  }
}

Value Parse(std::string_view text) {
  // Has to run before the parser, so that a text nested too deeply never becomes a value.
  CheckDepth(text);
  return Value::parse(text);
}

// Doesn't return, so the code behind a check can rely on the kind it asked for. The quoted value
// is cut to 100 bytes to keep the message short.
[[noreturn]] void Misfit(const Value& from) {
  Give("unexpected " + from.dump(-1, ' ', false, Value::error_handler_t::replace).substr(0, 100));
}

template <class T>
void ReadNumber(const Value& from, void* field) {
  if (from.is_null()) {
    As<T>(field) = 0;
    return;
  }
  // Numbers may come in quotes, as 64-bit ones do in protobuf's JSON. The text must hold a number
  // of type T.
  if (from.is_string()) {
    auto number = ParseNumber<T>(from.get_ref<const std::string&>());
    if (!number) Misfit(from);
    As<T>(field) = *number;
    return;
  }
  if constexpr (!std::is_floating_point_v<T>) {
    // Unsigned is asked first because is_number_integer is true for it as well, and values from
    // 2^63 on would turn negative as int64. So 4294967295 fits a uint32 but not an int32. A number
    // with a fraction part must be whole: 3.0 passes as 3, while 3.5 differs from what ToLong
    // makes of it.
    bool fits = from.is_number_unsigned()  ? std::in_range<T>(from.get<uint64>())
                : from.is_number_integer() ? std::in_range<T>(from.get<int64>())
                : from.is_number_float()   ? from.get<double>() == static_cast<double>(ToLong(from.get<double>())) &&
                                               std::in_range<T>(ToLong(from.get<double>()))
                                         : from.is_boolean();
    // Refused here, since get would convert an oversized number silently.
    if (!fits) Misfit(from);
  } else if (!from.is_number() || std::abs(from.get<double>()) > std::numeric_limits<T>::max()) {
    Misfit(from);
  }
  As<T>(field) = from.get<T>();
}

void Read(const Value& from, void* field, const FieldType& type);

// A number in decimal, or the name of an enumeration's value.
void ReadInt32(const Value& from, void* field, const FieldType& type) {
  // The name is tried first; a text that names no value, such as "3", goes on to be read as a
  // number.
  const int32* named = type.names && from.is_string() ? type.names().Find(from.get_ref<const std::string&>()) : nullptr;
  if (named)
    As<int32>(field) = *named;
  else
    ReadNumber<int32>(from, field);
}

void ReadEntry(const std::string& name, const Value& from, void* field, const FieldType& type) {
  // Eight bytes have room for a key of any integer kind. Read fills as many as the kind has, from
  // the start, and add looks at the same address with the same kind. The name arrives as a JSON
  // text, so "7" becomes 7 by way of ReadNumber.
  uint64 number = 0;
  const void* key = &name;
  if (type.key->kind != FieldType::Text) {
    Read(name, &number, *type.key);
    key = &number;
  }
  Read(from, type.add(field, key), *type.item);
}

struct ReadMembers final : FieldList {
  const Value& from;
  explicit ReadMembers(const Value& from) : from(from) {}
  void Visit(const Field& field) override {
    // The search runs from the front, so the first of two members with the same name counts. A
    // field without a member isn't touched.
    auto member = from.find(field.name);
    if (member != from.end()) Read(*member, field.value, field.type);
  }
};

void Read(const Value& from, void* field, const FieldType& type) {
  // Null, [] and {} are the same to lists, dictionaries and records, so the checks of the kind
  // below let them pass.
  bool isEmpty = from.is_null() || (from.is_structured() && from.empty());
  switch (type.kind) {
    case FieldType::Bool:
      if (!from.is_null() && !from.is_boolean() && !from.is_number()) Misfit(from);
      // Any number but 0 is true, null is false. Texts are refused above, even "true".
      As<bool>(field) = from.is_boolean() ? from.get<bool>() : from.is_number() && from != 0;
      break;
    case FieldType::Int32: ReadInt32(from, field, type); break;
    case FieldType::UInt32: ReadNumber<uint32>(from, field); break;
    case FieldType::Int64: ReadNumber<int64>(from, field); break;
    case FieldType::UInt64: ReadNumber<uint64>(from, field); break;
    case FieldType::Float: ReadNumber<float>(from, field); break;
    case FieldType::Double: ReadNumber<double>(from, field); break;
    case FieldType::Text:
      if (from.is_structured()) Misfit(from);
      // A number or a truth value gives its JSON text: 12 becomes "12".
      As<std::string>(field) = from.is_null() ? "" : from.is_string() ? from.get<std::string>() : from.dump();
      break;
    case FieldType::List:
      if (!isEmpty && !from.is_array()) Misfit(from);
      // Sized before the loop, because at needs the item to exist. Null and {} have size 0 and
      // empty the list.
      type.resize(field, from.size());
      for (size_t i = 0; i < from.size(); i++) Read(from[i], type.at(field, i), *type.item);
      break;
    case FieldType::Dictionary:
      if (!isEmpty && !from.is_object()) Misfit(from);
      // Emptied first, so that no old entry survives beside the new ones.
      type.resize(field, 0);
      for (auto& [name, value] : from.items()) ReadEntry(name, value, field, type);
      break;
    case FieldType::Record: {
      if (!isEmpty && !from.is_object()) Misfit(from);
      // There is no member to read, so the fields keep the values they have.
      if (isEmpty) break;
      ReadMembers members(from);
      type.fields(field, members);
      break;
    }
    case FieldType::Maybe:
      // Null removes the value; for anything else a place is made first, which the next line reads
      // into.
      type.resize(field, from.is_null() ? 0 : 1);
      if (!from.is_null()) Read(from, type.at(field, 0), *type.item);
      break;
    case FieldType::Reference: Give("an object has no JSON text");
  }
}

// ---- Messages

// fight_level and fightLevel are FightLevel.
std::string PropertyName(const std::string& field) {
  std::string name;
  bool starts = true;
  for (char c : field) {
    // Whatever is no letter makes the next letter a capital, digits included: top10rank becomes
    // Top10Rank. Clearing the bit 0x20 turns an ASCII letter into its capital and leaves a capital
    // as it is.
    bool isLetter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    if (c != '_') name += starts && isLetter ? static_cast<char>(c & ~0x20) : c;
    starts = !isLetter;
  }
  return name;
}

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using Record = google::protobuf::Message;

// One value of a field; position is -1 for the only one.
std::string ValueText(const Record& message, const FieldDescriptor* field, int position) {
  auto& reflection = *message.GetReflection();
  bool isOne = position < 0;
  // Picks between the two getters that reflection has for each type. The wrong one for a field is
  // a fatal error in protobuf, so position has to be -1 exactly when the field isn't repeated.
  auto get = [&](auto one, auto repeated) {
    return isOne ? (reflection.*one)(message, field) : (reflection.*repeated)(message, field, position);
  };
  using R = google::protobuf::Reflection;
  switch (field->cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32: return ToJson(get(&R::GetInt32, &R::GetRepeatedInt32));
    case FieldDescriptor::CPPTYPE_UINT32: return ToJson(get(&R::GetUInt32, &R::GetRepeatedUInt32));
    case FieldDescriptor::CPPTYPE_INT64: return ToJson(get(&R::GetInt64, &R::GetRepeatedInt64));
    case FieldDescriptor::CPPTYPE_UINT64: return ToJson(get(&R::GetUInt64, &R::GetRepeatedUInt64));
    case FieldDescriptor::CPPTYPE_FLOAT: return ToJson(get(&R::GetFloat, &R::GetRepeatedFloat));
    case FieldDescriptor::CPPTYPE_DOUBLE: return ToJson(get(&R::GetDouble, &R::GetRepeatedDouble));
    case FieldDescriptor::CPPTYPE_BOOL: return ToJson(get(&R::GetBool, &R::GetRepeatedBool));
    // Enumerations go out as numbers; ToText, by contrast, leaves them to protobuf, which writes
    // names.
    case FieldDescriptor::CPPTYPE_ENUM: return ToJson(get(&R::GetEnumValue, &R::GetRepeatedEnumValue));
    case FieldDescriptor::CPPTYPE_STRING: return ToJson(get(&R::GetString, &R::GetRepeatedString));
    case FieldDescriptor::CPPTYPE_MESSAGE:
      if (!isOne) return ToJson(reflection.GetRepeatedMessage(message, field, position));
      // An unset message is null, whereas an unset number or text gives its default. This also
      // ends the recursion for types that contain themselves.
      return reflection.HasField(message, field) ? ToJson(reflection.GetMessage(message, field)) : "null";
  }
  return "null";
}

// Gives the members the names that the schema has, so that any case will do. Bytes are expected in Base64.
void Rename(Value& record, const Descriptor& type, bool hasPlainBytes) {
  if (!record.is_object()) return;
  Value renamed = Value::object();
  for (auto& [name, value] : record.items()) {
    // Lower case alone finds Fight_Level as fight_level. FightLevel becomes fightlevel, which has
    // no underscore, so the loop compares it with the JSON name fightLevel, in lower case as well.
    const FieldDescriptor* field = type.FindFieldByLowercaseName(Lower(name));
    for (int i = 0; !field && i < type.field_count(); i++)
      if (Lower(type.field(i)->json_name()) == Lower(name)) field = type.field(i);
    // Left out, because protobuf's parser fails on members it doesn't know.
    if (!field) continue;
    if (field->message_type()) {
      if (value.is_array())
        for (auto& item : value) Rename(item, *field->message_type(), hasPlainBytes);
      else
        Rename(value, *field->message_type(), hasPlainBytes);
    }
    // The parser decodes bytes fields from Base64. FromJson gets them as plain text and must
    // encode them first; FromText reads what ToText wrote, where they are encoded already.
    if (hasPlainBytes && field->type() == FieldDescriptor::TYPE_BYTES && value.is_string())
      value = ToBase64(value.get<std::string>());
    renamed[field->name()] = std::move(value);
  }
  // Replaced only after the loop, which still walks the old members.
  record = std::move(renamed);
}

}  // namespace

std::string json::Write(const void* value, const FieldType& type) {
  std::string out;
  Append(out, value, type);
  return out;
}

bool json::Read(std::string_view text, void* value, const FieldType& type, std::string* why) {
  try {
    Value from = Parse(text);
    // A whole text of null is damage, though inside a record null is welcome.
    if (from.is_null() && type.kind == FieldType::Record) Misfit(from);
    ::Read(from, value, type);
    return true;
  } catch (const std::exception& failure) {
    // The value may be filled in part by now; FromJson throws it away.
    if (why) *why = failure.what();
    return false;
  }
}

std::string ToJson(const Record& message) {
  std::string out = "{";
  for (int i = 0; i < message.GetDescriptor()->field_count(); i++) {
    const FieldDescriptor* field = message.GetDescriptor()->field(i);
    if (i) out += ',';
    out += Quoted(PropertyName(field->name())) + ':';
    if (!field->is_repeated()) {
      // The -1 asks ValueText for the single value.
      out += ValueText(message, field, -1);
      continue;
    }
    out += '[';
    for (int item = 0; item < message.GetReflection()->FieldSize(message, field); item++) {
      if (item) out += ',';
      out += ValueText(message, field, item);
    }
    out += ']';
  }
  return out + '}';
}

std::string ToText(const Record& message) {
  std::string text;
  if (!google::protobuf::util::MessageToJsonString(message, &text).ok())
    Give("no text form of " + message.GetTypeName());
  return text;
}

static bool Read(std::string_view text, Record& message, bool hasPlainBytes) {
  try {
    Value record = Parse(text);
    Rename(record, *message.GetDescriptor(), hasPlainBytes);
    std::string renamed = record.dump(-1, ' ', false, Value::error_handler_t::replace);
    // Cleared first, so that nothing the message held before mixes with the new fields.
    message.Clear();
    // Rename passes over anything that is no object, so a bare list or number is turned away here.
    if (record.is_object() && google::protobuf::util::JsonStringToMessage(renamed, &message).ok()) return true;
  } catch (const std::exception&) {  // no JSON
  }
  // Reached after an exception as well as after a failed parse, which may have filled some fields.
  message.Clear();
  return false;
}
bool FromText(std::string_view text, Record& message) { return Read(text, message, false); }
bool FromJson(std::string_view text, Record& message) { return Read(text, message, true); }
