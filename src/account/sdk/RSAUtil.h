#pragma once
#include <string>
#include <string_view>

// Closes and opens what the account service and this client say to each other, with the service's public key
// (WebServices::AccountKey). Both give the step up when it doesn't work, and never quote the text.
namespace RSAUtil {
std::string EncryptByPublicKey(std::string_view text);  // as Base64
std::string DecryptByPublicKey(std::string_view text);
}  // namespace RSAUtil
