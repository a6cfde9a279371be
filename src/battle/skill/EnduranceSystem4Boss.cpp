#include "battle/skill/EnduranceSystem4Boss.h"
