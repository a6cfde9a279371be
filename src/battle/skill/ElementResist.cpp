#include "battle/skill/ElementResist.h"
