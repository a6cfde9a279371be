#pragma once
#include <string>

enum class FunctionType : int;

namespace ExFunctionOpen {

// Whether the player can use a function of the game. If not, and it is wanted, tips say why: "{0}" in the given text
// stands for the reason, without a text it is the reason alone.
bool CheckFunctionOpen(FunctionType function, const std::string& tips, bool showTips);

// For modes and places that a level of the role or a passed instance opens, without any other condition. What has no
// row is locked.
bool IsUnlocked(FunctionType function);
bool InstanceLockTips(FunctionType function);        // or the player learns what is missing
bool TellLevelToWin(int32 level, int32 difficulty);  // false when there is no such level

}  // namespace ExFunctionOpen
