/*
 * Talks to the account service in RSA blocks: a JSON request is encrypted with the service's
 * public key, wrapped in an envelope and posted, and the answer is recovered with the same key.
 * EachBlock does the work for both directions and parses the key anew at each call, so no key is
 * kept between requests.
 */
#include "account/sdk/RSAUtil.h"

#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

#include <memory>

#include "account/ProxyUser.h"
#include "core/encoding/Base64.h"
#include "engine/web/WebRequest.h"
#include "net/Json.h"
#include "net/web/WebServices.h"

namespace {

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Context = std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)>;

Key ServiceKey() {
  const std::string bytes = FromBase64(WebServices::Get().AccountKey);
  auto* at = reinterpret_cast<const unsigned char*>(bytes.data());
  // The result is null when the bytes are no key; EachBlock then makes no context and gives up
  // before asking for the size.
  return {d2i_PUBKEY(nullptr, &at, static_cast<long>(bytes.size())), &EVP_PKEY_free};
}

// Piece by piece: a key can't take more at once.
template <class Begin, class Run>
std::string EachBlock(std::string_view bytes, bool isClosing, Begin begin, Run run) {
  constexpr size_t kPadding = 11;
  Key key = ServiceKey();
  Context context{key ? EVP_PKEY_CTX_new(key.get(), nullptr) : nullptr, &EVP_PKEY_CTX_free};
  const char* failure = isClosing ? "a request can't be encrypted" : "an answer can't be decrypted";
  if (!context || begin(context.get()) <= 0 || EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0)
    Give(failure);
  const auto size = static_cast<size_t>(EVP_PKEY_get_size(key.get()));
  // The padding takes at least 11 bytes of each block. With a 256-byte key, 600 bytes of text go
  // as 245, 245 and 110, and come out as 768.
  const size_t limit = isClosing ? size - kPadding : size;
  std::string all;
  for (; !bytes.empty(); bytes.remove_prefix(std::min(limit, bytes.size()))) {
    std::string block(size, '\0');
    // Goes in as the room in the block and comes back as the bytes written, which are fewer than
    // the room when decrypting.
    size_t length = size;
    const auto piece = bytes.substr(0, limit);
    if (run(context.get(), reinterpret_cast<unsigned char*>(block.data()), &length,
            reinterpret_cast<const unsigned char*>(piece.data()), piece.size()) <= 0)
      Give(failure);
    all.append(block, 0, length);
  }
  return all;
}

struct Envelope {
  std::string content;
  void Fields(FieldList& f) { f("content", content); }
};

}  // namespace

std::string RSAUtil::EncryptByPublicKey(std::string_view text) {
  return ToBase64(EachBlock(text, true, EVP_PKEY_encrypt_init, EVP_PKEY_encrypt));
}
std::string RSAUtil::DecryptByPublicKey(std::string_view text) {
  // Recovering is the public-key half of a private-key signature, so it opens just what the
  // service closed with its private key.
  return EachBlock(FromBase64(text), false, EVP_PKEY_verify_recover_init, EVP_PKEY_verify_recover);
}

void ProxyUser::SendNetworkRequest(const std::string& url, const std::string& json, Action<const std::string&> success,
                                   Action<const std::string&> failed) {
  if (WebServices::Get().AccountKey.empty()) return failed("no account service is set up");
  auto request = WebRequest::PostBytes(url, ToJson(Envelope{RSAUtil::EncryptByPublicKey(json)}));
  request->headers = {{"Content-Type", "application/json;charset=utf-8"}};
  request->timeout = 10;
  request->onFinished = [success, failed](WebRequest& answer) {
    if (answer.HasFailed()) return failed(answer.error.empty() ? std::to_string(answer.status) : answer.error);
    std::string text;
    if (!Guard("an answer of the account service", [&] { text = RSAUtil::DecryptByPublicKey(answer.data); }))
      return failed("the answer can't be read");
    // Called outside the guard, so an error in the caller's handler isn't reported as an
    // unreadable answer.
    success(text);
  };
  request->Send();
}
