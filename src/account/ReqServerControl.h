#pragma once
#include "net/records/ServerControl.h"
#include "net/web/WebReqBase.h"

// What do the operators allow this client?
struct ReqServerControl final : WebReq<RecServerControl> {
  ReqServerControl() : WebReq(WEB_MSG::REQ_SERVER_CONTROL) {}
  void AddFields(WebRequest::Pairs& form) const override;
};
