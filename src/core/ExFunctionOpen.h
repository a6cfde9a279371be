#pragma once
#include <string>

enum class FunctionType : int;

namespace ExFunctionOpen {

// Whether the player can use a function of the game. If not, and it is wanted, tips say why: "{0}" in the given text
// stands for the reason, without a text it is the reason alone.
bool CheckFunctionOpen(FunctionType function, const std::string& tips, bool showTips);

}  // namespace ExFunctionOpen
