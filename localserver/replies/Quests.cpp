#include "localserver/Reply.h"

std::vector<local::Replies> local::QuestReplies() { return {}; }
