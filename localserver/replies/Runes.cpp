#include "localserver/Reply.h"

std::vector<local::Replies> local::RuneReplies() { return {}; }
