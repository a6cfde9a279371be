#pragma once
#include <string>

#include "engine/web/WebRequest.h"

// Questions to services that answer with a code and a text.
namespace WWWRequest {

// The answer's text, whether it is a good one or not.
void RequestServer(Shared<WebRequest> request, Action<std::string> onSuccess, Action<std::string> onFail);

// The same for services that sign: only an answer to this very question counts, told by its salt.
void RequestSigned(Shared<WebRequest> request, const std::string& recHashKey, int32 salt, Action<std::string> onSuccess,
                   Action<std::string> onFail);

}  // namespace WWWRequest
