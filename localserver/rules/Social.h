#pragma once
#include <vector>

#include "Forward.h"
#include "net/records/Chat.h"
#include "net/records/Friends.h"

namespace local {

struct House;
struct Role;
class Session;

// Whom a role knows.
struct Social {
  std::vector<uint64> friends, blocked;
  std::vector<uint64> applicants, applied;          // who has asked for friendship; who has been asked
  std::vector<uint64> recent;                       // chats, newest first
  Map<uint64, int32> unread;                        // lines, by friend
  Map<uint64, std::vector<ChatMessageTemp>> chats;  // by friend; oldest line first
  std::string lastSeen;                             // "2026-12-23 20:15:00", in the device's zone
  void Fields(FieldList& f) {
    f("friends", friends)("blocked", blocked)("applicants", applicants)("applied", applied)("recent", recent);
    f("unread", unread)("chats", chats)("lastSeen", lastSeen);
  }
};

bool Refuses(const Role& role, Proto::Com::SystemSetupType wish);  // what others ask of it
FriendInfoTemp InfoOf(House& house, uint64 role);                  // as others see it
Proto::CS::OtherRoleInfoRes ProfileOf(House& house, Role& role);   // with all that it wears and can do
void TellFriends(House& house, uint64 role, bool isThere);         // it comes or goes
void TellOfChange(Session& session);  // friends and guild, when others would see his role differently than before
void RemoveFromFriends(House& house, uint64 role);  // and from all else that others keep of it
void InviteGuild(Session& session, const std::string& line);  // into the room of which its chat reads

}  // namespace local
