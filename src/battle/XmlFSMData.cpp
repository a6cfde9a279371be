/*
 * Defines Load, whose body is NOT_BUILT alone.
 */
#include "battle/XmlFSMData.h"

void XmlFSMData::Load() { NOT_BUILT; }
