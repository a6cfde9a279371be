#pragma once
#include "com/com_role.pb.h"

namespace CClientSendMessage {

// All of the role that a battle server needs to make a fighter of it.
Proto::Com::RoleBattleInfo GetRoleBattleInfo();

}  // namespace CClientSendMessage
