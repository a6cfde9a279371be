#pragma once
#include <string>
#include <string_view>

#include "lang/Handle.h"

class EntityAIBase;
class StateCommon;

// What an entity plays when it enters a state. One that stands for a player moves as that player would with the weapon
// in hand.
void PlayStateAnimation(Handle<EntityAIBase> entity, const StateCommon& state);

void PlayForAll(Handle<EntityAIBase> entity, const std::string& animation);  // in rooms others see it, too

// Whether minds of such entities call a move so.
bool IsMoveOfPlayer(std::string_view action);
