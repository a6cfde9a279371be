#include "net/web/VerifyVersion.h"

#include "account/ProxyUser.h"
#include "app/GameCommon.h"
#include "core/ex/Encode.h"
#include "engine/scene/Random.h"
#include "lang/Statics.h"
#include "net/Json.h"
#include "net/web/WWWRequest.h"
#include "net/web/WebServices.h"

namespace {
struct Asking {
  bool time = false;
};
}  // namespace

void VerifyVersion::NetPlayTimeFreshRequest(int32 clientVersion, const std::string& env, Action<std::string> onSuccess,
                                            Action<std::string> onFail) {
  if (std::exchange(Global<Asking>().time, true)) {
    Console::Info("Waiting for the time played");
    return;
  }
  int32 salt = Random::Range(0x3FFFFFFF, 0x7FFFFFFF);
  std::map<std::string, std::string> fields = {
      {"client_ver", std::to_string(clientVersion)}, {"env", env}, {"salt", std::to_string(salt)}};
  fields["hash"] = Ex::Hash(fields, WebServices::Get().reqHashKey);
  Map<std::string, std::string> body;
  for (auto& [name, value] : fields) body[name] = value;

  std::string url = ProxyUser::GetServerUrl(GameCommon::isPrd()).Or("TimeRreshUrl");
  auto end = [](Action<std::string> tell) {
    return [tell](std::string text) {
      Global<Asking>().time = false;
      tell(text);
    };
  };
  WWWRequest::RequestSigned(WebRequest::PostBytes(url, ToJson(body)), WebServices::Get().recHashKey, salt,
                            end(onSuccess), end(onFail));
}
