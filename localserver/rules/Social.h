#pragma once
#include <vector>

#include "net/records/Chat.h"
#include "net/records/Friends.h"

namespace local {

// Whom a role knows.
struct Social {
  std::vector<uint64> friends, blocked;
  std::vector<uint64> applicants, applied;          // who has asked for friendship; who has been asked
  std::vector<uint64> recent;                       // chats, newest first
  Map<uint64, int32> unread;                        // lines, by friend
  Map<uint64, std::vector<ChatMessageTemp>> chats;  // by friend; oldest line first
  std::string lastSeen;                             // "2026-12-23 20:15:00", by the server's calendar
  void Fields(FieldList& f) {
    f("friends", friends)("blocked", blocked)("applicants", applicants)("applied", applied)("recent", recent);
    f("unread", unread)("chats", chats)("lastSeen", lastSeen);
  }
};

}  // namespace local
