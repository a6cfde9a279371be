#include "localserver/Reply.h"

std::vector<local::Replies> local::ChapterReplies() { return {}; }
