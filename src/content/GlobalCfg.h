#pragma once
#include "content/bundles/ABNameHash.h"
#include "core/encoding/Digest.h"

// Files that start-up looks for among the bundles.
namespace GlobalCfg {
inline constexpr const char* DATA = "data.bundle3d";                      // tables and XML
inline constexpr const char* HASH = "ab_hash.cfg";                        // bundles and their stored names
inline constexpr const char* PERSIST_ENCRYPT = "persist_encrypt_ab.cfg";  // which bundles stand behind a prefix
inline std::string DATA_ABNAME() { return ABNameHash::StoredName(DATA); }
inline std::string HASH_ABNAME() { return Md5Text(HASH); }
inline std::string PERSIST_ENCRYPT_ABNAME() { return Md5Text(PERSIST_ENCRYPT); }
inline constexpr const char* PlatformLst[] = {"Android", "Windows", "iOS"};
}  // namespace GlobalCfg

namespace PathTool {
inline constexpr const char* Platform = "Android/";  // below the persistent folder, on every platform
}
