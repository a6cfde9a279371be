/*
 * Describes each request as a type whose constructor takes the values and turns them into named
 * fields. SdkReq passes these through WithPlatform and on to FormReq together with the message
 * code, so a new form needs only its code, its own fields and the type of its reply. Replies add
 * their fields to those of WebRecBase.
 */
#pragma once
#include "account/SmallRequests.h"

// Signed forms of the account service. The core asks for the real name with one; for all else it sends texts of its own
// (QevCore::Ask), and the other forms wait for a service that wants them.
namespace QevSDK {

inline constexpr const char *kVersion = "0.0.1", *kGame = "kyv2";

WebRequest::Pairs WithPlatform(WebRequest::Pairs own);  // behind what all of them say

// A form that expects nothing beyond the common reply leaves Reply at its default.
template <class Reply = WebRecBase>
class SdkReq : public FormReq<Reply> {
 protected:
  SdkReq(WEB_MSG code, WebRequest::Pairs own) : FormReq<Reply>(code, WithPlatform(std::move(own))) {}
};

struct RecToken : WebRecBase {
  std::string accountId, token;
  // The base goes first, so that the common part of the reply is read too.
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("accountId", accountId)("token", token);
  }
};
struct RecCheckAntiAddiction : WebRecBase {
  // Text and not a number; QevCore takes it as a string as well.
  std::string returnCode;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("returnCode", returnCode);
  }
};

struct ReqSendVerifyCode final : SdkReq<> {
  // The phone comes before the area code here, while QevCore's methods mostly take the area code
  // first. Both are strings, so the compiler won't notice a swap.
  ReqSendVerifyCode(const std::string& phone, const std::string& areaCode)
      : SdkReq(WEB_MSG::REQ_SEND_VERIFY_CODE, {{"phone", phone}, {"areaCode", areaCode}}) {}
};
struct ReqSendMailVerifyCode final : SdkReq<> {
  explicit ReqSendMailVerifyCode(const std::string& mail)
      : SdkReq(WEB_MSG::REQ_SEND_MAIL_VERIFY_CODE, {{"mail", mail}}) {}
};
struct ReqCheckVerifyCode final : SdkReq<RecToken> {
  ReqCheckVerifyCode(const std::string& phone, const std::string& areaCode, const std::string& verifyCode)
      : SdkReq(WEB_MSG::REQ_CHECK_VERIFY_CODE, {{"phone", phone}, {"areaCode", areaCode}, {"verifyCode", verifyCode}}) {
  }
};
struct ReqCheckToken final : SdkReq<RecToken> {
  ReqCheckToken(const std::string& phone, const std::string& areaCode, const std::string& token)
      : SdkReq(WEB_MSG::REQ_CHECK_TOKEN, {{"phone", phone}, {"areaCode", areaCode}, {"token", token}}) {}
};
struct ReqCheckAntiAddiction final : SdkReq<RecCheckAntiAddiction> {
  // opc says which operation is meant, so one form serves several of them.
  ReqCheckAntiAddiction(const std::string& opc, const std::string& accountId, const std::string& realName,
                        const std::string& realIdentity)
      : SdkReq(WEB_MSG::REQ_CHECK_ANTIADDICTION, {{"antiAddictionOPC", opc},
                                                  {"accountId", accountId},
                                                  {"realName", realName},
                                                  {"realIdentity", realIdentity}}) {}
};
struct ReqModifyPhone final : SdkReq<> {
  // Unlike the other forms, this one takes each area code before its phone. The account goes out
  // as "accountid", all in lower case, where the others write "accountId".
  ReqModifyPhone(const std::string& oldAreaCode, const std::string& oldPhone, const std::string& newAreaCode,
                 const std::string& newPhone, const std::string& newVerifyCode, const std::string& accountId)
      : SdkReq(WEB_MSG::REQ_MODIFY_PHONE, {{"oldAreaCode", oldAreaCode},
                                           {"oldPhone", oldPhone},
                                           {"newAreaCode", newAreaCode},
                                           {"newPhone", newPhone},
                                           {"newVerifyCode", newVerifyCode},
                                           {"accountid", accountId}}) {}
};
struct ReqDeleteAccount final : SdkReq<> {
  ReqDeleteAccount(const std::string& phone, const std::string& areaCode, const std::string& accountId)
      : SdkReq(WEB_MSG::REQ_DELETE_ACCOUNT, {{"phone", phone}, {"areaCode", areaCode}, {"accountId", accountId}}) {}
};

}  // namespace QevSDK
