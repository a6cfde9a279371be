#pragma once
#include <map>
#include <span>
#include <string>
#include <string_view>

#include "engine/web/WebRequest.h"
#include "lang/Map.h"

// Scrambled files, signatures, web forms and comparisons of texts.
namespace Ex {

// Scrambles in place; once more with the same arguments and the bytes are back. Key and offset belong to a kind of
// file: its writer and all its readers use the same.
void Encrypt(std::span<char> bytes, uint8 key, int32 offset);
void Encrypt(std::span<char> bytes, std::string_view key, size_t from);  // the bytes before stay
inline void Decrypt(std::span<char> bytes, uint8 key, int32 offset) { Encrypt(bytes, key, offset); }
inline void Decrypt(std::span<char> bytes, std::string_view key, size_t from) { Encrypt(bytes, key, from); }

// 32 hexadecimal digits.
std::string MD5Hash(std::string_view text);
// The signature of a form: its values in the order of their names, then the key.
std::string Hash(const std::map<std::string, std::string>& fields, std::string_view key);

std::string UnBase64String(std::string_view text);          // the same bytes in tidy Base64
std::string ToBase64String(std::string_view text);          // its bytes read as GBK
std::string ToDefaultString(std::string_view text);         // ASCII in Base64
std::string ToDefaultUnicodeString(std::string_view text);  // 16-bit units in Base64
std::string ToASCII(std::string_view text);                 // every other byte becomes "?"

// From maps of texts, in their order.
template <class Fields>
WebRequest::Pairs Convert2WWWForm(const Fields& fields) {
  WebRequest::Pairs form;
  for (auto& [name, value] : fields) form.push_back({name, value});
  return form;
}
std::string Convert2GetParam(const WebRequest::Pairs& fields);  // "?a=1&b=2", nothing escaped
template <class Fields>
std::string Convert2GetParam(const Fields& fields) {
  return Convert2GetParam(Convert2WWWForm(fields));
}
std::string GetUrl(const WebRequest& request);  // with its fields, for logs

bool IsUpper(std::string_view text);  // no lower-case letter in it
bool IsLower(std::string_view text);
std::string Upper(std::string_view text);
std::string Lower(std::string_view text);

bool IsSame(std::string_view a, std::string_view b, int32 count, size_t from = 0);  // `from` counts in a only
int32 SamePrefixLen(std::string_view a, std::string_view b, size_t from = 0);

}  // namespace Ex
