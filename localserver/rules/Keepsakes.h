#pragma once
#include "localserver/Session.h"

// What a role keeps for ever of some deeds: a portrait, a frame or a title of a task, a gem of the old tree.

namespace local {

// For each step but the first of a world: six of each, for the door in the city.
inline int32 GemOf(int32 step) {
  constexpr int32 kFirstGem = 10161, kInWorld = 6;
  const int32 world = step / 100, place = step % 100;
  return place > 1 ? kFirstGem + (world - 1) * kInWorld + place - 2 : 0;
}

void BringKeepsakes(Role& role);  // of deeds from before there were any

}  // namespace local
