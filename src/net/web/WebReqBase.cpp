/*
 * Sends an operation as a signed form and routes the answer to the reader or the failure callback.
 * HttpRequest chooses the address, fills in the common fields and lets the subclass add its own
 * through AddFields. Once the answer is there, the part behind the bar goes to the function that
 * Reader supplied.
 */
#include "net/web/WebReqBase.h"

#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "app/GameCommon.h"
#include "core/encoding/ExHTTPRequest.h"
#include "db/db_game.pb.h"
#include "engine/scene/Device.h"

namespace {

constexpr float kTimeout = 9, kConnectTimeout = 9;  // s

// The part behind the first bar; empty without one.
std::string_view Split(std::string_view text) {
  // Just the first bar divides, so the JSON may contain more: "a|b|c" gives "b|c". The result is a
  // view into text and is valid no longer than it.
  size_t bar = text.find('|');
  return bar == std::string_view::npos ? "" : text.substr(bar + 1);
}

const char* ServiceOf(WEB_MSG code) {
  if (code == WEB_MSG::REQ_SERVER_CONTROL) return "ServerControlUrl";
  // Chosen by number: any code from 401 to 501 goes to QevSDK, including one added in between
  // later.
  return code >= WEB_MSG::REQ_SEND_VERIFY_CODE && code <= WEB_MSG::REQ_VERIFY_THIRD_LOGIN ? "QevSDK" : "ServerUrl";
}

}  // namespace

bool WebReqBase::IsNetReachable() { return Device::reachability != Reachability::None; }

void WebReqBase::HttpRequest() const {
  const std::string url =
      webPath.empty() ? ProxyUser::GetServerUrl(GameCommon::isPrd()).Or(ServiceOf(WebMsgType)) : webPath;
  if (url.empty() || !IsNetReachable()) return ReqFailedCallback(0);

  uint64 role = AccountSystem::Instance()->accountData().role_id();
  auto request = WebRequest::Post(url, {{"idg", GameCommon::IDG},
                                        {"opc", std::to_string(static_cast<int32>(WebMsgType))},
                                        {"userid", WebMsgType == WEB_MSG::REQ_REG_NAME ? "-1" : std::to_string(role)},
                                        {"sid", std::to_string(GameCommon::SERVER_ID())},
                                        {"pv", GameCommon::WEB_PV},
                                        {"env", GameCommon::ENV()}});
  AddFields(request->fields);
  request->timeout = kTimeout;
  request->connectTimeout = kConnectTimeout;
  // Copies are captured instead of this, so the object may be gone when the answer comes.
  // Callbacks changed after sending have no effect.
  request->onFinished = [read = Reader(), failed = ReqFailedCallback, name = NameOf(WebMsgType)](WebRequest& answer) {
    std::string_view json = answer.IsNetworkError() ? "" : Split(answer.data);
    if (!json.empty()) return read(json);
    Console::Error(answer.IsNetworkError() ? name + ": " + answer.error : name + ": the answer is empty");
    failed(0);
  };
  // Comes last so that the fields from AddFields are there when the form is hashed.
  ExHTTPRequest::Hash(request, GameCommon::SECRET_KEY())->Send();
}
