#pragma once
#include <string>

#include "Forward.h"
#include "lang/Map.h"

// Version of each kind of stored record; of two entries for one kind the later counts.
Map<std::string, std::string> ModuleArchiveVersionConfigMap(const Proto::DB::ArchiveVersionInfo& versions);
