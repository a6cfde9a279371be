/*
 * Declares an inline SendInstanceEnter that takes the instance's number as argument.
 */
#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {
inline void SendInstanceEnter(int32 instance) { NOT_BUILT; }
}  // namespace CClientSendMessage
