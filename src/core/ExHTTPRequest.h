#pragma once
#include <string_view>

#include "lang/Pointers.h"

class WebRequest;

namespace ExHTTPRequest {

// Adds the field "hash", by which the server knows that the form is this client's. A request without a form stays as it is.
Shared<WebRequest> Hash(Shared<WebRequest> request, std::string_view key);
bool HasException(const WebRequest& finished);  // whether it has failed

}  // namespace ExHTTPRequest
