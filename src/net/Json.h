#pragma once
#include <string>
#include <string_view>

#include "lang/FieldList.h"

namespace google::protobuf {
class Message;
}

// JSON texts of records: the members are the fields of the record's list, by their exact names.
//
// Writing is compact and leaves no field out. What is absent becomes null: a text that can be is an
// std::optional<std::string>.
// Reading forgives what servers do: unknown members are skipped, missing ones keep their start value, null empties a
// field, an empty list stands for an empty record or map and the other way round.

namespace json {
std::string Write(const void* value, const FieldType& type);
bool Read(std::string_view text, void* value, const FieldType& type, std::string* why);
}  // namespace json

template <class T>
requires(!std::is_base_of_v<google::protobuf::Message, T>) std::string ToJson(const T& value) {
  return json::Write(&value, TypeOf<T>());
}
// A message goes by the names of its properties: the field fight_level is "FightLevel".
std::string ToJson(const google::protobuf::Message& message);
bool FromJson(std::string_view text, google::protobuf::Message& message);  // on failure the message is cleared

// A new record with what the text says; absent when the text is damaged or says something else.
template <class T>
Shared<T> FromJson(std::string_view text, std::string* why = nullptr) {
  auto value = MakeShared<T>();
  return json::Read(text, value.Get(), TypeOf<T>(), why) ? value : nullptr;
}

// Text form of a stored message: lower camel case, 64-bit numbers in quotes, fields at their default left out. Names
// are read back whatever their case.
std::string ToText(const google::protobuf::Message& message);
bool FromText(std::string_view text, google::protobuf::Message& message);  // on failure the message is cleared
