/*
 * Makes random ids and keeps one in a file, so that later calls and runs read the same; a missing
 * or empty file gets a new one.
 */
#include "engine/scene/Device.h"

#include <filesystem>
#include <fstream>
#include <random>

std::string Device::NewId() {
  std::random_device source;
  std::string id;
  // Eight hex digits and the closing zero; four parts give 32 digits.
  char part[9];
  for (int i = 0; i < 4; i++) {
    std::snprintf(part, sizeof part, "%08x", source());
    id += part;
  }
  return id;
}

std::string Device::UniqueId() {
  const std::string path = persistentPath + "/device-id";
  std::string id;
  if (std::ifstream(path) >> id) return id;
  id = NewId();
  std::filesystem::create_directories(persistentPath);
  std::ofstream(path) << id << '\n';
  return id;
}
