/*
 * Signs a form over the fields it has at that moment, so call it after adding the last one.
 */
#include "core/encoding/ExHTTPRequest.h"

#include "core/ex/Encode.h"

namespace ExHTTPRequest {

Shared<WebRequest> Hash(Shared<WebRequest> request, std::string_view key) {
  if (!request || request->fields.empty()) return request;
  request->fields.emplace_back("hash", Ex::Hash({request->fields.begin(), request->fields.end()}, key));
  return request;
}

}  // namespace ExHTTPRequest
