/*
 * Loads a configuration, asking for the built-in copy only when reading the local file fails.
 */
#include "core/config/GameConfig.h"

#include "engine/files/Files.h"

std::string GameConfigRepository::LoadBytes(LocalFilePath& localFilePath) {
  auto local = ReadFile(localFilePath.GetLocalConfigFilePath());
  return local ? *local : localFilePath.GetConfigFromResource();
}
