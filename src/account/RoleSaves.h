#pragma once
#include <string>

#include "lang/Action.h"

// The records that this device and the server both keep of the account and its roles.
namespace RoleSaves {

bool CheckNeedUpdateSave(const std::string& md5);  // the server keeps others than this device, says their digest

// Takes over those of the role in play, as often as the account has roles. It fails with the server's reason, or -1.
void LoginRoles(size_t roles, Action<> success, Action<int32> failed);

}  // namespace RoleSaves
