/*
 * Builds a preference key from account, role id and purpose, first moving any value still kept
 * under the role's name.
 */
#include "account/RoleKey.h"

#include "account/ProxyUser.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "net/NetDataMgr.h"

std::string RoleKey(const std::string& what) {
  auto prefs = QevPlayerPrefs::Instance();
  const auto role = Store()->RoleBaseInfo;
  const std::string account = ProxyUser::Instance()->AccountID();
  const std::string key = account + std::to_string(role->id()) + what, older = account + role->name() + what;
  if (!prefs->HasKey(key) && prefs->HasKey(older)) {
    // Text that comes back empty is taken to mean the value was stored as a number.
    if (const auto text = prefs->GetString(older, ""); !text.empty())
      prefs->SetString(key, text);
    else
      prefs->SetInt(key, prefs->GetInt(older, 0));
    prefs->DeleteKey(older);
  }
  return key;
}
