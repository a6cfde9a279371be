#pragma once
#include <string>

// The name under which this device remembers something that concerns the present role alone. Its own name wouldn't do:
// another hero may get it later. What was kept under that moves to the new one.
std::string RoleKey(const std::string& what);
