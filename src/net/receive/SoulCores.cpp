#include "net/receive/Themes.h"

std::span<const CHandleRecveMsg::Handler> CHandleRecveMsg::SoulCoreHandlers() { return {}; }
