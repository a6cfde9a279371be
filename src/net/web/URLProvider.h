/*
 * Names the account pages and the areas with hosts of their own, and declares the one function
 * that turns a page, an area and the environment into an address.
 */
#pragma once
#include <string>

#include "lang/NamedEnum.h"

// Pages of the account web service.
NAMED_ENUM(URLCode, REQUEST_VERIFY_CODE_URL = 1, CHECK_VERIFY_CODE_URL, MODIFY_PHONE_URL, CHECK_USER_TOKEN_URL,
           WX_MANUAL_LOGIN_URL, WX_AUTO_LOGIN_URL, QQ_LOGIN_URL, ANTI_ADDICTION_URL, USER_POLICY_URL,
           PRIVACY_POLICY_URL, FACEBOOK_LOGIN_VERIFY_URL, GOOGLE_LOGIN_VERIFY_URL, CONFIDENTIALITY_AGREEMENT,
           DELETE_ACCOUNT, REQUEST_MAIL_VERIFY_CODE);
NAMED_ENUM(URLArea, China, HongKong, NorthAmerica);

namespace URLProvider {
std::string GetUrl(URLCode code, URLArea area, bool isPrd);  // empty for an unknown page
}
