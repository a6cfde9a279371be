/*
 * Reads and writes a file at a place of its own and XORs the bytes with a number made from their
 * position, unless the file began with the plain head when it was opened.
 */
#include "content/bundles/ABStream.h"

#include "lang/Abandon.h"

ABStream::ABStream(const std::string& path, std::ios::openmode mode) : file_(path, mode | std::ios::binary) {
  if (!file_) Give("cannot open " + path);
  constexpr std::string_view kHead = "GHBUNDL";
  std::string head(kHead.size(), '\0');
  file_.read(head.data(), static_cast<std::streamsize>(head.size()));
  // An empty or short file sets the failure bits, which would block later seeks. It counts as
  // scrambled.
  file_.clear();
  isEncrypt_ = head != kHead;
}

void ABStream::Scramble(char* bytes, size_t count) const {
  constexpr int32 kOffset = 113, kExtra = 251;
  if (!isEncrypt_) return;
  // XOR undoes itself, so reading and writing share this; place_ must still belong to the first
  // byte. Place 0 gives 113, place 138 gives 251 % 251 = 0.
  for (size_t i = 0; i < count; i++)
    bytes[i] = static_cast<char>(bytes[i] ^ (kOffset + static_cast<int32>(place_ + i)) % kExtra);
}

size_t ABStream::Read(char* bytes, size_t count) {
  file_.seekg(static_cast<std::streamoff>(place_));
  file_.read(bytes, static_cast<std::streamsize>(count));
  auto got = static_cast<size_t>(file_.gcount());
  file_.clear();
  Scramble(bytes, got);
  place_ += got;
  return got;
}

void ABStream::Write(std::string bytes) {
  Scramble(bytes.data(), bytes.size());
  file_.seekp(static_cast<std::streamoff>(place_));
  if (!file_.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush()) Give("cannot write a bundle");
  place_ += bytes.size();
}
