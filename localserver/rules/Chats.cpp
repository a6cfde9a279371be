/*
 * Keeps the recent chat in memory, in one list per channel and circle, and stores all lists
 * together as one JSON file. The file is read once, at construction; afterwards Add changes the
 * lists and hands them to the disk, and Of answers from memory.
 */
#include "localserver/rules/Chats.h"

#include <filesystem>

#include "net/Json.h"

namespace local {

static constexpr const char* kFile = "chats.json";
static std::string KeyOf(int32 channel, int32 circle) { return std::to_string(channel) + "," + std::to_string(circle); }

Chats::Chats(Disk& disk) : disk_(disk) {
  auto text = disk.Read(kFile);
  if (!text || json::Read(*text, &lines_, TypeOf<decltype(lines_)>(), nullptr)) return;
  // A failed read may have filled part of the map; the server starts with no lines instead.
  lines_.clear();
  const std::string path = disk.PathOf(kFile);
  std::filesystem::rename(path, path + ".damaged");  // nobody stays outside for that
  Console::Warning("local server: what was said is lost, it stands in " + path + ".damaged");
}

void Chats::Add(int32 channel, int32 circle, const ChatLog& line) {
  constexpr size_t kMost = 50;
  auto& lines = lines_[KeyOf(channel, circle)];
  lines.push_back(line);
  // The 51st line pushes out the oldest, so the order stays oldest first.
  if (lines.size() > kMost) lines.erase(lines.begin());
  disk_.Keep(kFile, [this] { return ToJson(lines_); });
}

std::vector<ChatLog> Chats::Of(int32 channel, int32 circle) const { return lines_.Or(KeyOf(channel, circle)); }

}  // namespace local
