#pragma once
#include <string>
#include <string_view>

#include "lang/Types.h"

namespace StringExtension {

std::string UrlEncode(std::string_view text);                   // every byte, letters too: "%41"
bool ContainsKey(std::string_view json, std::string_view key);  // of a JSON object's own members

// Keys that belong to this device.
std::string KeyStr();
std::string KeyChars1();  // 8 bytes
std::string KeyChars2();
int32 KeyInt();

// Numbers in a form that only this device reads back. It hides them from a glance, not from an attacker.
int32 Encrypt(int32 value);
inline int32 Decrypt(int32 value) { return Encrypt(value); }

}  // namespace StringExtension
