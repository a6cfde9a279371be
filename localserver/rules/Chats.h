#pragma once
#include <string>
#include <vector>

#include "localserver/Disk.h"
#include "net/records/Chat.h"

namespace local {

// The latest lines of the chat's channels.
class Chats {
 public:
  explicit Chats(Disk& disk);
  void Add(int32 channel, int32 circle, const ChatLog& line);  // a circle: the guild, the camp, ...
  std::vector<ChatLog> Of(int32 channel, int32 circle) const;  // oldest first

 private:
  Disk& disk_;
  Map<std::string, std::vector<ChatLog>> lines_;  // by "channel,circle"
};

}  // namespace local
