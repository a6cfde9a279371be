/*
 * Signs the form of a request with an MD5 over its values and a key.
 */
#include "core/ExHTTPRequest.h"

#include "core/ExString.h"
#include "core/Util.h"
#include "engine/web/WebRequest.h"

namespace ExHTTPRequest {

Shared<WebRequest> Hash(Shared<WebRequest> request, std::string_view key) {
  if (!request || request->fields.empty()) return request;
  // A copy is sorted, so the form keeps its own order. Fields b=2 and a=1 with the key "k" give
  // the text "12k".
  auto fields = request->fields;
  Sort(fields, [](auto& a, auto& b) { return a.first < b.first; });
  std::string text;
  for (auto& [name, value] : fields) text += value;
  request->fields.emplace_back("hash", ExString::Md5Hash(text.append(key)));
  return request;
}

bool HasException(const WebRequest& finished) { return Util::hasException(finished); }

}  // namespace ExHTTPRequest
