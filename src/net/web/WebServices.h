#pragma once
#include <string>

#include "lang/FieldList.h"
#include "net/web/URLProvider.h"

// Where the operator's web services are, and the keys shared with them: WebServices.json of the streaming folder.
struct WebServices {
  static WebServices& Get();

  std::string SecretHashKey;               // signs forms
  std::string reqHashKey, recHashKey;      // sign questions of version and time, and their answers
  Map<std::string, std::string> Prd, Dev;  // addresses by the service's name
  Map<URLArea, std::string> AccountHosts;

  void Fields(FieldList& f) {
    f("SecretHashKey", SecretHashKey)("reqHashKey", reqHashKey)("recHashKey", recHashKey)("Prd", Prd)("Dev", Dev);
    f("AccountHosts", AccountHosts);
  }
};
