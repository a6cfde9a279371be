/*
 * Declares the table of level replies, defined in Levels.cpp.
 */
#pragma once
#include "net/CHandleRecveMsg.h"

namespace CHandleRecveMsg {
std::span<const Handler> LevelHandlers();
}
