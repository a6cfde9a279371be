#pragma once
#include "lang/NamedEnum.h"

// Where an affix entry of the role comes from.
NAMED_ENUM(EntryType, AllEntry, PreEntry, PostEntry, SpeEntry, SuitEntry, Strength, Rune);
