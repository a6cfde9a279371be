#include "localserver/Reply.h"

std::vector<local::Replies> local::SoulCoreReplies() { return {}; }
