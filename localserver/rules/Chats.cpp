#include "localserver/rules/Chats.h"

#include <filesystem>

#include "engine/files/Files.h"
#include "net/Json.h"

namespace local {

static std::string KeyOf(int32 channel, int32 circle) { return std::to_string(channel) + "," + std::to_string(circle); }

Chats::Chats(const std::string& folder) : path_(folder.empty() ? "" : std::filesystem::path(folder) / "chats.json") {
  auto text = path_.empty() ? std::nullopt : ReadFile(path_);
  if (!text || json::Read(*text, &lines_, TypeOf<decltype(lines_)>(), nullptr)) return;
  lines_.clear();
  std::filesystem::rename(path_, path_ + ".damaged");  // nobody stays outside for that
  Console::Warning("local server: what was said is lost, it stands in " + path_ + ".damaged");
}

void Chats::Add(int32 channel, int32 circle, const ChatLog& line) {
  constexpr size_t kMost = 50;
  auto& lines = lines_[KeyOf(channel, circle)];
  lines.push_back(line);
  if (lines.size() > kMost) lines.erase(lines.begin());
  if (!path_.empty()) ReplaceFile(path_, ToJson(lines_));
}

std::vector<ChatLog> Chats::Of(int32 channel, int32 circle) const { return lines_.Or(KeyOf(channel, circle)); }

}  // namespace local
