/*
 * Masks numbers with a key and texts by shifting their UTF-16 units. The installation's key is
 * read from the preferences, or made and stored there on first need, and then stays in encryptKey
 * until a reset.
 */
#include "core/encoding/ExEncrypt.h"

#include <bit>

#include "core/encoding/Base64.h"
#include "engine/files/Preferences.h"
#include "lang/Hash.h"
#include "lang/Statics.h"

namespace {

constexpr std::string_view keyStr = "xlbrun", encryptProfilerKey = "481516";
// -1 means not loaded yet.
int32 encryptKey = -1;

std::string Shift(std::string_view text, int by) {
  std::u16string units = ToU16(text);
  for (char16_t& unit : units) unit = static_cast<char16_t>(unit + by);
  return FromU16(units);
}

}  // namespace

int32 ExEncrypt::EncryptKey() {
  if (encryptKey != -1) return encryptKey;
  AtReset([] { encryptKey = -1; });
  if (Preferences::HasKey(encryptProfilerKey)) return encryptKey = Preferences::GetInt(encryptProfilerKey);
  // Clearing the sign bit keeps the key from ever being -1.
  encryptKey = static_cast<int32>(HashOf(keyStr) & 0x7FFFFFFF);
  Preferences::SetInt(encryptProfilerKey, encryptKey);
  return encryptKey;
}

// Its own inverse under the same key: with key 3, 5 becomes ~(5 ^ 3) = -7, and -7 becomes 5 again.
int32 ExEncrypt::Encrypt(int32 source, int32 key) { return ~(source ^ (key < 0 ? EncryptKey() : key)); }
int64 ExEncrypt::Encrypt(int64 source, int32 key) { return ~(source ^ int64(key < 0 ? EncryptKey() : key)); }
float ExEncrypt::Encrypt(float source, int32 key) {
  return std::bit_cast<float>(Encrypt(std::bit_cast<int32>(source), key));
}

std::string ExEncrypt::Encrypt(std::string_view source) { return Shift(source, 1); }
std::string ExEncrypt::Decrypt(std::string_view source) { return Shift(source, -1); }
