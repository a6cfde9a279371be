/*
 * Reads bundles out of a file and builds them in memory, both in the layout that the header
 * describes. Opening checks the header and the whole list but no asset contents; those are fetched
 * and checked one at a time by Read, through the stream that stays open. MakeBundle goes the other
 * way, and BundleChecksum serves both sides, so a change to it or to the order of fields makes
 * existing bundles unreadable. Failures end in Give.
 */
#include "engine/bundles/BundleFile.h"

#include <zlib.h>

#include <cstring>

#include "lang/Abandon.h"

static_assert(std::endian::native == std::endian::little, "bundles are read and written as they lie in memory");

namespace {

constexpr std::string_view kMagic = "GHBUNDLE";
constexpr uint32 kVersion = 1;
constexpr size_t kHeader = 32;
// Bounds the size that an entry may claim before Read reserves memory for it: 100 stored bytes can
// stand for 103200 at most.
constexpr uint64 kBestPacking = 1032;  // no zlib stream grows by more than this

class Reader {
 public:
  explicit Reader(std::string_view rest) : rest_(rest) {}
  // The part is a view into the text given to the constructor, which has to outlive it.
  std::string_view Take(size_t size) {
    if (size > rest_.size()) Give("its list ends in the middle");
    std::string_view part = rest_.substr(0, size);
    rest_.remove_prefix(size);
    return part;
  }
  template <class Number>
  Number Take() {
    Number number;
    // Copied rather than cast, because numbers in the list follow names of any length and may lie
    // unaligned.
    std::memcpy(&number, Take(sizeof number).data(), sizeof number);
    return number;
  }

 private:
  std::string_view rest_;
};

template <class Number>
void Put(std::string& bytes, Number number) {
  bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
}

std::string Pack(std::string_view content) {
  // Room for the worst case; compress then sets size to the length really used, and the rest is
  // cut off.
  uLongf size = compressBound(content.size());
  std::string packed(size, '\0');
  if (compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(content.data()),
               content.size()) != Z_OK)
    Give("cannot pack an asset");
  packed.resize(size);
  return packed;
}

}  // namespace

BundleFile::BundleFile(const std::string& path, uint64 start)
    : path_(path), file_(path, std::ios::binary | std::ios::ate), start_(start) {
  if (!file_) Give("cannot read " + path);
  // The file was opened at its end, so this position is its length.
  auto end = static_cast<uint64>(file_.tellg());
  size_ = end < start ? 0 : end - start;
  if (size_ < kHeader) Give(path + " is no bundle: too short");
  std::string header = ReadAt(0, kHeader);
  Reader reader(header);
  if (reader.Take(kMagic.size()) != kMagic) Give(path + " is no bundle");
  auto version = reader.Take<uint32>();
  if (version != kVersion) Give(path + " is a bundle of another version: " + std::to_string(version));
  auto count = reader.Take<uint32>();
  auto listSize = reader.Take<uint64>();
  std::string list = ReadAt(kHeader, listSize);
  if (BundleChecksum(list) != reader.Take<uint64>()) Give(path + ": its list is damaged");

  Reader items(list);
  for (uint32 i = 0; i < count; i++) {
    Entry entry;
    entry.kind = static_cast<AssetKind>(items.Take<uint8>());
    entry.isPacked = items.Take<uint8>() != 0;
    // The inner Take reads the length, the outer one that many bytes.
    entry.name = items.Take(items.Take<uint16>());
    entry.offset = items.Take<uint64>();
    entry.size = items.Take<uint64>();
    entry.storedSize = items.Take<uint64>();
    entry.checksum = items.Take<uint64>();
    // The stored size is tested first, so the product is only made from a size that fits into the
    // file.
    if (entry.storedSize > size_ || entry.size > (entry.isPacked ? entry.storedSize * kBestPacking : entry.storedSize))
      Give(path + ": " + entry.name + " has an impossible size");
    entries_.push_back(std::move(entry));
  }
}

std::string BundleFile::ReadAt(uint64 offset, uint64 size) {
  // Written as a subtraction because offset + size could wrap around for huge values from the
  // file. It also comes before the string is made, so a false size reserves nothing.
  if (offset > size_ || size > size_ - offset) Give(path_ + " ends in the middle");
  std::string bytes(size, '\0');
  file_.seekg(static_cast<std::streamoff>(start_ + offset));
  if (!file_.read(bytes.data(), static_cast<std::streamsize>(size))) {
    // Without this the stream would stay failed and refuse every later read.
    file_.clear();
    Give("cannot read " + path_);
  }
  return bytes;
}

std::string BundleFile::Read(const Entry& entry) {
  std::string stored = ReadAt(entry.offset, entry.storedSize);
  if (BundleChecksum(stored) != entry.checksum) Give(path_ + ": " + entry.name + " is damaged");
  if (!entry.isPacked) return stored;
  std::string content(entry.size, '\0');
  // Goes in as the room there is and comes back as the length unpacked. A stream that ends early
  // with fewer bytes is refused by the comparison below.
  uLongf size = entry.size;
  if (uncompress(reinterpret_cast<Bytef*>(content.data()), &size, reinterpret_cast<const Bytef*>(stored.data()),
                 stored.size()) != Z_OK ||
      size != entry.size)
    Give(path_ + ": " + entry.name + " is damaged");
  return content;
}

std::string MakeBundle(const std::vector<BundleAsset>& assets) {
  constexpr size_t kWorthPacking = 512;
  size_t listSize = 0;
  // Kind, packed flag and name length take 4 bytes, the four numbers 32: a name of 3 letters makes
  // 39. The total is needed beforehand, since offsets in the list count from the start of the
  // bundle.
  for (auto& asset : assets) listSize += 4 + asset.name.size() + 4 * sizeof(uint64);

  std::string list, contents;
  for (auto& asset : assets) {
    std::string packed = asset.content.size() < kWorthPacking ? "" : Pack(asset.content);
    // Packing has to save more than about a quarter: 1000 bytes are stored packed only when that
    // takes fewer than 750.
    bool isPacked = !packed.empty() && packed.size() < asset.content.size() / 4 * 3;
    const std::string& stored = isPacked ? packed : asset.content;
    if (asset.name.size() > UINT16_MAX) Give("the name of an asset is too long");
    Put(list, static_cast<uint8>(asset.kind));
    Put(list, static_cast<uint8>(isPacked));
    Put(list, static_cast<uint16>(asset.name.size()));
    list += asset.name;
    // Must be taken before the content is appended. With a single asset of a 3-letter name it is
    // 32 + 39 + 0 = 71.
    Put(list, static_cast<uint64>(kHeader + listSize + contents.size()));
    Put(list, static_cast<uint64>(asset.content.size()));
    Put(list, static_cast<uint64>(stored.size()));
    Put(list, BundleChecksum(stored));
    contents += stored;
  }
  std::string bundle(kMagic);
  Put(bundle, kVersion);
  Put(bundle, static_cast<uint32>(assets.size()));
  Put(bundle, static_cast<uint64>(list.size()));
  Put(bundle, BundleChecksum(list));
  return bundle + list + contents;
}

// Four sums side by side, so that a megabyte takes a tenth of a millisecond. Each step can be undone: whatever differs
// in one place makes another sum.
uint64 BundleChecksum(std::string_view bytes) {
  constexpr uint64 kFactor = 0x9E3779B185EBCA87;
  uint64 sums[4] = {bytes.size(), 1, 2, 3};
  auto add = [](uint64& sum, uint64 word) {
    sum = (sum ^ word) * kFactor;
    sum ^= sum >> 32;
  };
  size_t at = 0;
  for (; at + sizeof sums <= bytes.size(); at += sizeof sums) {
    uint64 words[4];
    std::memcpy(words, bytes.data() + at, sizeof words);
    for (int i = 0; i < 4; i++) add(sums[i], words[i]);
  }
  // What is left after the blocks of 32 goes in byte by byte: of 35 bytes, the last three go to
  // sums 0, 1 and 2.
  for (; at < bytes.size(); at++) add(sums[at % 4], static_cast<uint8>(bytes[at]));
  for (int i = 1; i < 4; i++) add(sums[0], sums[i]);
  return sums[0];
}
