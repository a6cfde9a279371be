#pragma once
#include <optional>
#include <string>
#include <string_view>

// Whole files. Failures are std::filesystem_error.
std::optional<std::string> ReadFile(const std::string& path);  // absent when there is none
// Whoever reads sees the old content or the new one, whenever the machine stops.
enum class Folder { Synced, SyncedLater };  // by who replaces several of its files
void ReplaceFile(const std::string& path, std::string_view content, Folder folder = Folder::Synced);
void SyncFolder(const std::string& path);
