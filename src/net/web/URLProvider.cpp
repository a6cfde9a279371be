#include "net/web/URLProvider.h"

#include "lang/Console.h"
#include "net/web/WebServices.h"

std::string URLProvider::GetUrl(URLCode code, URLArea area, bool isPrd) {
  static constexpr std::pair<URLCode, const char*> pages[] = {
      {URLCode::REQUEST_VERIFY_CODE_URL, "getSmsCode.php"}, {URLCode::CHECK_VERIFY_CODE_URL, "checkSmsCode.php"},
      {URLCode::MODIFY_PHONE_URL, "changePhone.php"},       {URLCode::CHECK_USER_TOKEN_URL, "login.php"},
      {URLCode::DELETE_ACCOUNT, "delAccount.php"},          {URLCode::REQUEST_MAIL_VERIFY_CODE, "getSmsCodeMail.php"},
  };
  for (auto& [known, page] : pages)
    if (known == code)
      return "https://" + WebServices::Get().AccountHosts.Or(area) + (isPrd ? "/prd/" : "/dev/") + page;
  Console::Error("There is no address for " + NameOf(code));
  return "";
}
