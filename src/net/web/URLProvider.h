#pragma once
#include <string>

#include "lang/NamedEnum.h"

// Pages of the account web service.
NAMED_ENUM(URLCode, REQUEST_VERIFY_CODE_URL = 1, CHECK_VERIFY_CODE_URL, MODIFY_PHONE_URL, CHECK_USER_TOKEN_URL,
           DELETE_ACCOUNT = 14, REQUEST_MAIL_VERIFY_CODE);
NAMED_ENUM(URLArea, China, HongKong, NorthAmerica);

namespace URLProvider {
std::string GetUrl(URLCode code, URLArea area, bool isPrd);  // empty for an unknown page
}
