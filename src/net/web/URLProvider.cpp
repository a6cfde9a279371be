/*
 * Builds the address of an account page from a fixed table, the area's host and the environment.
 * The code is looked up in the table, and the host comes from the AccountHosts of WebServices. A
 * code that isn't in the table is logged and gives an empty text.
 */
#include "net/web/URLProvider.h"

#include "lang/Console.h"
#include "lang/Text.h"
#include "net/web/WebServices.h"

std::string URLProvider::GetUrl(URLCode code, URLArea area, bool isPrd) {
  using enum URLCode;
  static constexpr std::pair<URLCode, const char*> pages[] = {
      {REQUEST_VERIFY_CODE_URL, "{1}/getSmsCode.php"},
      {CHECK_VERIFY_CODE_URL, "{1}/checkSmsCode.php"},
      {MODIFY_PHONE_URL, "{1}/changePhone.php"},
      {CHECK_USER_TOKEN_URL, "{1}/login.php"},
      {WX_MANUAL_LOGIN_URL, "{1}/wx/wx_oath20.php"},
      {WX_AUTO_LOGIN_URL, "{1}/wx/wx_login.php"},
      {QQ_LOGIN_URL, "{1}/qq/qq_login.php"},
      {ANTI_ADDICTION_URL, "{1}/antiapi/antiapi.php"},
      {USER_POLICY_URL, "htdoc/UserAgreement.html"},
      {PRIVACY_POLICY_URL, "htdoc/PrivacyPolicy.html"},
      {FACEBOOK_LOGIN_VERIFY_URL, "{1}/facebook/fb_login.php"},
      {GOOGLE_LOGIN_VERIFY_URL, "{1}/google/verifyIdToken.php"},
      {CONFIDENTIALITY_AGREEMENT, "htdoc/ConfidentialityAgreement.html"},
      {DELETE_ACCOUNT, "{1}/delAccount.php"},
      {REQUEST_MAIL_VERIFY_CODE, "{1}/getSmsCodeMail.php"},
  };
  // CHECK_USER_TOKEN_URL with isPrd false gives the path dev/login.php. USER_POLICY_URL has no
  // {1}, so its path is the same in both environments.
  for (auto& [known, page] : pages)
    if (known == code)
      return "https://" + WebServices::Get().AccountHosts.Or(area) + "/" + Replace(page, "{1}", isPrd ? "prd" : "dev");
  Console::Error("There is no address for " + NameOf(code));
  return "";
}
