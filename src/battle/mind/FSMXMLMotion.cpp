#include "battle/mind/FSMXMLMotion.h"
