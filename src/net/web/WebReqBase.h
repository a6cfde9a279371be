#pragma once
#include <string>
#include <type_traits>

#include "engine/web/WebRequest.h"
#include "lang/NamedEnum.h"
#include "net/JsonSerialize.h"
#include "net/records/WebRecBase.h"

// Operations of the web services.
NAMED_ENUM(WEB_MSG, REQ_SERVER_CONTROL = 51, REQ_SERVER_TIME = 60, REQ_REG_NAME = 100, REQ_RAND_NAME = 102,
           REQ_ADD_CONSUMPTION = 113, REQ_RECORD_DRQWED_GIFTS, REQ_RESET_NUM, REQ_RECORD_SOLD_GIFTBAGS,
           REQ_RESET_SOLD_GIFTBAGS, REQ_RESET_DRAWED_GIFTS, REQ_UPLAOD_USERSAVE = 160, REQ_LOAD_USERSAVE,
           REQ_PICK_CDKEY, REQ_SAVE_LIST, REQ_UPLOAD_USERSAVE_BY_ID, REQ_SAVE_USER_TAGS, REQ_USER_LOGIN,
           REQ_USER_CHANGE_PWD, REQ_CHECK_ACCOUNTBIND, REQ_GET_INVITE_AWARD = 170, REQ_MARK_AS_SKILLED_PLAYER,
           REQ_GET_ROLE = 173, REQ_CHANGE_ACC_PWD, REQ_CHANGE_ACC_NAME, REQ_DELETE_ROLE, REQ_UPLAOD_ACCOUNTSAVE,
           REQ_DEL_MAIL = 202, REQ_UPDATE_ROLERANK = 300, REQ_UPDATE_ROLESCORE, REQ_SEND_VERIFY_CODE = 401,
           REQ_CHECK_VERIFY_CODE, REQ_CHECK_TOKEN, REQ_CHECK_ANTIADDICTION, REQ_MODIFY_PHONE, REQ_SEND_MAIL_VERIFY_CODE,
           REQ_DELETE_ACCOUNT = 408, REQ_VERIFY_THIRD_LOGIN = 501, RANK_SEASON_INFO = 4001, RANK_REWARD_INFO,
           RANK_LST_INFO, RANK_UPDATE_RECORD, REQ_REFRESH_TIME, REQ_UPDATE_ROLEINFO, REQ_FETCH_ROLEINFO,
           REQ_HISTORY_RANKINFO, REQ_DAILY_TASK = 6001, REQ_ADDUP_TASK);

// A signed form for a web service, and what becomes of it. Made, filled and sent; it need not be kept.
class WebReqBase {
 public:
  virtual ~WebReqBase() = default;
  static bool IsNetReachable();

  std::string webPath;              // empty: the service that the operation belongs to
  Action<int32> ReqFailedCallback;  // the service's own code; 0: there was no valid answer

  void HttpRequest() const;

 protected:
  explicit WebReqBase(WEB_MSG code) : WebMsgType(code) {}
  virtual void AddFields(WebRequest::Pairs& form) const {}
  virtual std::function<void(std::string_view json)> Reader() const = 0;  // of the answer; outlives the request

  const WEB_MSG WebMsgType;
};

// One whose answer is a Reply.
template <class Reply>
class WebReq : public WebReqBase {
 public:
  Action<const Shared<Reply>&> ReqSuccessCallback;

 protected:
  using WebReqBase::WebReqBase;

 private:
  std::function<void(std::string_view json)> Reader() const override {
    return [success = ReqSuccessCallback, failed = ReqFailedCallback](std::string_view json) {
      auto reply = JsonSerialize::DeserializeObject<Reply>(json);
      if (reply && reply->result == 0) return success(reply);
      if (reply) Console::Error("The server refuses: " + reply->errMsg);
      failed(reply ? reply->result : 0);
    };
  }
};
