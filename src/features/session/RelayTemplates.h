#pragma once
#include "lang/Handle.h"

class RelayManager;

// What members of a room share, by name. A new kind takes a line in the table.
void AddRelayTemplates(Handle<RelayManager> manager);
