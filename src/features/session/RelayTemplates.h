#pragma once
#include "lang/Handle.h"
#include "lang/Types.h"

class RelayManager;

// What members of a room share, by name. A new kind takes a line in the table.
void AddRelayTemplates(Handle<RelayManager> manager);

// Another one whenever members can tell each other something else: only games of the same build meet in rooms.
uint64 RoomBuild();
