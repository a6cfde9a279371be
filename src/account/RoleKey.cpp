#include "account/RoleKey.h"

#include "account/ProxyUser.h"
#include "com/com_role.pb.h"
#include "net/NetDataMgr.h"

std::string RoleKey() { return ProxyUser::Instance()->AccountID() + std::to_string(Store()->RoleBaseInfo->id()); }
