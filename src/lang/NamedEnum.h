#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "lang/Types.h"

// Names and values of an enumeration, in the order of its listing.
class EnumNames {
 public:
  struct Value {
    std::string_view name;
    int32 value;
  };
  explicit EnumNames(std::string_view listing);  // the text between the braces

  std::string NameOf(int32 value) const;  // the first name of the value, or its digits
  const int32* Find(std::string_view name) const;
  const std::vector<Value>& Values() const { return values_; }

 private:
  std::vector<Value> values_;
};

// NAMED_ENUM(Fruit, None, Apple, Pear = 5) defines `enum class Fruit : int32` whose names can be read and written as
// text. Values are decimal numbers or earlier names.
#define NAMED_ENUM(Name, ...)                   \
  enum class Name : int32 { __VA_ARGS__ };      \
  inline const EnumNames& NamesOf(Name) {       \
    static const EnumNames names(#__VA_ARGS__); \
    return names;                               \
  }                                             \
  static_assert(true)

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) {
  NamesOf(value);
};

template <NamedEnum E>
std::string NameOf(E value) {
  return NamesOf(value).NameOf(static_cast<int32>(value));
}
template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view name) {
  const int32* value = NamesOf(E()).Find(name);
  return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}
