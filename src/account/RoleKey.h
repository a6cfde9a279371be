#pragma once
#include <string>

// Begins the names under which this device remembers what concerns the present role alone. Its own name wouldn't do:
// another hero may get it later.
std::string RoleKey();
