/*
 * Asks web services signed questions and passes the outcome to the caller's callbacks. The public
 * functions gather their fields and give them to Ask under a fixed name; Ask adds salt and hash
 * and sends them through WWWRequest::RequestSigned. The names still waiting are kept in one global
 * set, shared by all questions, and either outcome removes the name again.
 */
#include "net/web/VerifyVersion.h"

#include <set>

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameCommon.h"
#include "core/ex/Encode.h"
#include "engine/scene/Random.h"
#include "lang/Statics.h"
#include "net/Json.h"
#include "net/web/WWWRequest.h"
#include "net/web/WebServices.h"

namespace {

using Texts = std::map<std::string, std::string>;
struct Asking : std::set<std::string> {};  // what has no answer yet

void Ask(const std::string& question, const char* service, Texts fields, Action<std::string> onSuccess,
         Action<std::string> onFail) {
  // The insertion is also the test: second is false if the name was already there. The repeated
  // call then ends without calling either of its callbacks.
  if (!Global<Asking>().insert(question).second) {
    Console::Info("Waiting for the answer to " + question);
    return;
  }
  int32 salt = Random::Range(0x3FFFFFFF, 0x7FFFFFFF);
  fields["salt"] = std::to_string(salt);
  // The salt must be in fields by now so that the hash covers it. The right side is evaluated
  // before fields["hash"] is created, so the hash doesn't include an entry for itself.
  fields["hash"] = Ex::Hash(fields, WebServices::Get().reqHashKey);
  Map<std::string, std::string> body;
  for (auto& [name, value] : fields) body[name] = value;

  std::string url = ProxyUser::GetServerUrl(GameCommon::isPrd()).Or(service);
  // Wraps both callbacks, so the name is freed on success and on failure, even when there is no
  // network and nothing is sent. It is erased before tell runs, so a callback may ask the same
  // question again at once.
  auto end = [question](Action<std::string> tell) {
    return [question, tell](std::string text) {
      Global<Asking>().erase(question);
      tell(text);
    };
  };
  WWWRequest::RequestSigned(WebRequest::PostBytes(url, ToJson(body)), WebServices::Get().recHashKey, salt,
                            end(onSuccess), end(onFail));
}

// NetPlayPreverify and FetchCOGControl go to the same service, so opc has to tell it which of them
// is meant.
Texts FieldsOf(const VerifyVersion::Client& client, const std::string& operation) {
  return {{"client_ver", std::to_string(client.clientVersion)},
          {"env", client.env},
          {"channel", client.channel},
          {"plf", client.platform},
          {"ver", client.version},
          {"opc", operation}};
}

}  // namespace

void VerifyVersion::VerifyValid(int32 clientVersion, Action<std::string> onSuccess, Action<std::string> onFail) {
  Ask("VerifyValid", "VerifyUrl",
      {{"channel_id", AppGlobal::GetChannelId()}, {"client_ver", std::to_string(clientVersion)}}, onSuccess, onFail);
}

void VerifyVersion::NetPlayPreverify(const Client& client, uint32 uin, uint64 roleId, const std::string& roleName,
                                     Action<std::string> onSuccess, Action<std::string> onFail) {
  Texts fields = FieldsOf(client, "NETPLAY_PREVERIFY");
  fields["uin"] = std::to_string(uin);
  fields["roleId"] = std::to_string(roleId);
  fields["roleName"] = roleName;
  Ask("NetPlayPreverify", "WebRequestUrl", fields, onSuccess, onFail);
}

void VerifyVersion::FetchCOGControl(const Client& client, Action<std::string> onSuccess, Action<std::string> onFail) {
  Ask("FetchCOGControl", "WebRequestUrl", FieldsOf(client, "NETPLAY_FETCH_CONTROL"), onSuccess, onFail);
}

void VerifyVersion::NetPlayTimeFreshRequest(int32 clientVersion, const std::string& env, Action<std::string> onSuccess,
                                            Action<std::string> onFail) {
  Ask("NetPlayTimeFreshRequest", "TimeRreshUrl", {{"client_ver", std::to_string(clientVersion)}, {"env", env}},
      onSuccess, onFail);
}
