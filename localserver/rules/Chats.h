#pragma once
#include <string>
#include <vector>

#include "net/records/Chat.h"

namespace local {

// What was said last in the channels, in memory and in a file when there is a folder.
class Chats {
 public:
  explicit Chats(const std::string& folder);
  void Add(int32 channel, int32 circle, const ChatLog& line);  // a circle: the guild, the camp, ...
  std::vector<ChatLog> Of(int32 channel, int32 circle) const;  // oldest first

 private:
  const std::string path_;
  Map<std::string, std::vector<ChatLog>> lines_;  // by "channel,circle"
};

}  // namespace local
