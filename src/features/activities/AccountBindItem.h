#pragma once
#include "account/ProxyUser.h"

// A way to bind the account, by phone or by mail.
struct AccountBindItem {
  static bool IsAbleBind(int64 boundAt) {  // never bound, or more than 30 days ago
    return boundAt == 0 || (ProxyUser::Instance()->ServerTime() - boundAt) / 86400 > 30;
  }
};
