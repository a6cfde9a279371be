#pragma once
#include "Forward.h"
#include "lang/Map.h"
#include "lang/NamedEnum.h"
#include "lang/Pointers.h"

// Affixes by id. Equal ones are merged into one: the values are summed, the best quality counts.
using EntryMap = Map<int32, Shared<Proto::Com::EntryAttr>>;

// Where an affix of the role comes from.
NAMED_ENUM(EntryType, AllEntry, PreEntry, PostEntry, SpeEntry, SuitEntry, Strength, Rune);
