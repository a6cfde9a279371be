#pragma once
#include <string_view>

#include "lang/Pointers.h"

class WebRequest;

namespace ExHTTPRequest {

// Adds the field "hash", by which the server tells that the form comes from this client. Without a form nothing
// changes.
Shared<WebRequest> Hash(Shared<WebRequest> request, std::string_view key);

}  // namespace ExHTTPRequest
