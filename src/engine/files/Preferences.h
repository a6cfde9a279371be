#pragma once
#include <string>
#include <string_view>

#include "lang/Types.h"

// Small values of this installation under text keys. They stand in one file of the persistent folder, read at the first
// use and written by Save only. An entry of another type counts as missing. Keys and texts may hold any bytes.
class Preferences {
 public:
  static void SetInt(std::string_view key, int32 value);
  static void SetFloat(std::string_view key, float value);  // keeps all its bits
  static void SetString(std::string_view key, std::string_view value);
  static int32 GetInt(std::string_view key, int32 otherwise = 0);
  static float GetFloat(std::string_view key, float otherwise = 0);
  static std::string GetString(std::string_view key, std::string_view otherwise = "");
  template <class T>
  static const T* Find(std::string_view key);  // int32, float or std::string; null when missing

  static bool HasKey(std::string_view key);
  static void DeleteKey(std::string_view key);
  static void DeleteAll();
  static bool Save();  // whether all of them are safe
};
