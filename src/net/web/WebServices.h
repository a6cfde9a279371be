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
  std::string CollectKey;                                 // signs what the collector gets
  std::string SurveySalt;                                 // signs addresses of surveys
  std::string AccountKey;                                 // public key of the account service, as Base64
  std::string UserPolicy, PrivacyPolicy, SupportContact;  // pages, and whom players can write to
  // Where rooms of players meet when their server names no place of its own.
  std::string RelayId = "5c0f7e91-d2b6-4a1e-9f3c-0b6e2d7a18c4", RelayVoiceId = "a6e2c9f0-71d4-4b8e-a3f5-9e04c7b21d6f";
  std::string RelayRegion = "asia", RelayServer = "127.0.0.1";

  void Fields(FieldList& f) {
    f("SecretHashKey", SecretHashKey)("reqHashKey", reqHashKey)("recHashKey", recHashKey)("Prd", Prd)("Dev", Dev);
    f("AccountHosts", AccountHosts)("RelayId", RelayId)("RelayVoiceId", RelayVoiceId)("RelayRegion", RelayRegion);
    f("RelayServer", RelayServer)("AccountKey", AccountKey)("UserPolicy", UserPolicy)("PrivacyPolicy", PrivacyPolicy);
    f("SupportContact", SupportContact)("CollectKey", CollectKey)("SurveySalt", SurveySalt);
  }
};
