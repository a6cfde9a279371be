/*
 * Gives InputManager's keyboard handling a source file of its own.
 */
#include "player/InputManager.h"

void InputManager::KeyBoardHandle() { NOT_BUILT; }
