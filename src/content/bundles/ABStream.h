#pragma once
#include <fstream>
#include <string>

#include "lang/Types.h"

// A file whose bytes may be scrambled by their places. Files that begin as bundles do are not.
class ABStream {
 public:
  ABStream(const std::string& path, std::ios::openmode mode);
  bool IsEncrypt() const { return isEncrypt_; }

  size_t Read(char* bytes, size_t count);  // how many there were
  void Write(std::string bytes);
  void Seek(size_t place) { place_ = place; }

 private:
  void Scramble(char* bytes, size_t count) const;

  std::fstream file_;
  size_t place_ = 0;
  bool isEncrypt_ = false;
};
