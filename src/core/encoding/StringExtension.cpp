/*
 * Helpers for URL and JSON texts, and keys derived from the device's id. The short keys are cut
 * from the front and the back of its Base64 form, while the number key comes from a hash.
 */
#include "core/encoding/StringExtension.h"

#include <nlohmann/json.hpp>

#include "core/encoding/Base64.h"
#include "core/encoding/Digest.h"
#include "engine/scene/Device.h"
#include "lang/Hash.h"

namespace StringExtension {

std::string UrlEncode(std::string_view text) {
  std::string digits = ToHex(text), encoded;
  for (size_t i = 0; i < digits.size(); i += 2) encoded.append("%").append(digits, i, 2);
  return encoded;
}

bool ContainsKey(std::string_view json, std::string_view key) {
  // Parsing without exceptions: broken JSON yields a value that is no object, hence false.
  auto object = nlohmann::json::parse(json, nullptr, false);
  return object.is_object() && object.contains(key);
}

// Its 8 bytes are enough for a full key even if the id is empty.
static constexpr std::string_view kFiller = "greyhall";  // for short ids

std::string KeyStr() { return ToBase64(Device::UniqueId()); }
std::string KeyChars1() { return KeyStr().append(kFiller).substr(0, 8); }
std::string KeyChars2() {
  std::string text = std::string(kFiller) + KeyStr();
  return text.substr(text.size() - 8);
}
int32 KeyInt() { return static_cast<int32>(HashOf(Device::UniqueId()) & 0x7FFFFFFF); }

int32 Encrypt(int32 value) {
  static const int32 key = KeyInt();
  // Applying this twice restores the value, since both complements and both XORs cancel out.
  return ~value ^ key;
}

}  // namespace StringExtension
