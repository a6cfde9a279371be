/*
 * Sends web requests and reduces the outcome to a text for one of two callbacks. Without a network
 * the failure is told at once and nothing is sent. Otherwise the timeout and the handler are set
 * before Send, and the handler sorts the answer by transport error, JSON and code. RequestSigned
 * also compares a hash before it reports success.
 */
#include "net/web/WWWRequest.h"

#include "core/ex/Encode.h"
#include "net/Json.h"
#include "net/web/WebReqBase.h"

namespace {

struct QevCollectMsg {
  int32 Code = 0;
  std::string Message;
  void Fields(FieldList& f) { f("Code", Code)("Message", Message); }
};

struct WWWMsg {
  int32 code = 0;
  std::string msg, hash;
  void Fields(FieldList& f) { f("code", code)("msg", msg)("hash", hash); }

  bool IsVerified(const std::string& recHashKey, int32 salt) const {
    // The salt is that of the question, not one read from the reply, so the hash of an answer to
    // another salt doesn't match.
    return hash == Ex::Hash({{"Code", std::to_string(code)}, {"Msg", msg}, {"Salt", std::to_string(salt)}}, recHashKey);
  }
};

}  // namespace

void WWWRequest::RequestServer(Shared<WebRequest> request, Action<std::string> onSuccess, Action<std::string> onFail) {
  if (!WebReqBase::IsNetReachable()) return onFail("No Work");
  request->timeout = 10;
  request->onFinished = [=](WebRequest& answer) {
    auto reply = answer.HasFailed() ? nullptr : FromJson<QevCollectMsg>(answer.data);
    if (!reply) return onFail("WWW Error");
    (reply->Code == 0 ? onSuccess : onFail)(reply->Message);
  };
  request->Send();
}

void WWWRequest::RequestSigned(Shared<WebRequest> request, const std::string& recHashKey, int32 salt,
                               Action<std::string> onSuccess, Action<std::string> onFail) {
  if (!WebReqBase::IsNetReachable()) return onFail("No Work");
  request->timeout = 5;
  request->onFinished = [=](WebRequest& answer) {
    // Tested before the general failure so that a timeout gets its own text.
    if (answer.state == WebRequest::State::TimedOut) return onFail("WWW request overtime!!");
    if (answer.HasFailed()) return onFail("WWW Error:" + answer.error);
    auto reply = FromJson<WWWMsg>(answer.data);
    if (!reply) return onFail("WWW Error:" + answer.data);
    if (reply->code != 0) return onFail(reply->msg);
    if (!reply->IsVerified(recHashKey, salt)) return onFail("Msg is modified illegally!!");
    onSuccess(reply->msg);
  };
  request->Send();
}
