#pragma once
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

#include "lang/NamedEnum.h"

// What an asset is made into. A request for Any takes whatever has the name.
NAMED_ENUM(AssetKind, Any, Text, Template, Screen, Scene, Controller, Avatar, Material, Shader, Texture, Texture3D,
           Sprite, Mesh, LensFlare, Manifest);

// Many assets in one file, after any number of other bytes. Numbers are little-endian:
//
//   "GHBUNDLE"  version 32  entries 32  size of the list 64  checksum of the list 64
//   the list:   kind 8  packed 8  length of the name 16  name  offset 64  size 64  stored size 64  checksum 64
//   the assets, each where its offset from the start of the bundle says; packed ones are zlib streams
//
// Checksums are of the bytes as they are stored.
class BundleFile {
 public:
  struct Entry {
    std::string name;
    AssetKind kind = AssetKind::Text;
    bool isPacked = false;
    uint64 offset = 0;
    uint64 size = 0;
    uint64 storedSize = 0;
    uint64 checksum = 0;
  };

  // Gives up with the reason when no whole bundle begins there.
  BundleFile(const std::string& path, uint64 start);

  const std::vector<Entry>& Entries() const { return entries_; }
  std::string Read(const Entry& entry);  // gives up when it is damaged

 private:
  std::string ReadAt(uint64 offset, uint64 size);

  std::string path_;
  std::ifstream file_;
  uint64 start_;
  uint64 size_ = 0;
  std::vector<Entry> entries_;
};

struct BundleAsset {
  std::string name;
  AssetKind kind = AssetKind::Text;
  std::string content;
};
std::string MakeBundle(const std::vector<BundleAsset>& assets);

uint64 BundleChecksum(std::string_view bytes);
