#pragma once
#include <string>

// Making, choosing and leaving a role.
namespace CClientSendMessage {
void SendRoleLoginReq(const std::string& roleId);
}
