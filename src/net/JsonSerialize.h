#pragma once
#include "lang/Console.h"
#include "lang/TypeName.h"
#include "net/Json.h"

namespace JsonSerialize {

// Absent when the text cannot be read; the log says why.
template <class T>
Shared<T> DeserializeObject(std::string_view text) {
  std::string why;
  auto object = FromJson<T>(text, &why);
  if (!object) Console::Error(std::string(TypeName<T>()) + " can't be read: " + why);
  return object;
}

}  // namespace JsonSerialize
