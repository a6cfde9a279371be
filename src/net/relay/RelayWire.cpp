/*
 * Turns values into bytes and back by walking their FieldType at run time, so a record needs only
 * its Fields method to cross the line. Write appends to a string and gives up on references. Read
 * takes from the front of a view and answers false at the first thing that doesn't fit, by when
 * the value may be half filled. Nothing in the bytes names a type or a field, so both ends have to
 * walk the same fields in the same order.
 */
#include "net/relay/RelayWire.h"

#include <cmath>
#include <cstring>

#include "core/encoding/Digest.h"
#include "net/Frame.h"

using namespace relay;

namespace {

template <class T>
void PutPlain(std::string& out, const void* value) {
  out.append(static_cast<const char*>(value), sizeof(T));
}
// On false the view is untouched. The copy goes through memcpy because the bytes in a frame
// needn't be aligned for T.
template <class T>
bool TakePlain(std::string_view& bytes, void* value) {
  if (bytes.size() < sizeof(T)) return false;
  std::memcpy(value, bytes.data(), sizeof(T));
  bytes.remove_prefix(sizeof(T));
  return true;
}
// Refuses NaN and infinity, which would spoil every sum that they are added to.
template <class T>
bool TakeNumber(std::string_view& bytes, void* value) {
  return TakePlain<T>(bytes, value) && std::isfinite(*static_cast<T*>(value));
}
void PutSize(std::string& out, size_t size) {
  const auto count = static_cast<uint32>(size);
  PutPlain<uint32>(out, &count);
}
// A count of 5 with 3 bytes left is refused here, before anything is made for it. For a text the
// size is its bytes, for a container its number of items.
bool TakeSize(std::string_view& bytes, uint32& size) {  // of something that still follows
  return TakePlain<uint32>(bytes, &size) && size <= bytes.size();
}

struct Writing final : FieldList {
  std::string& out;
  explicit Writing(std::string& out) : out(out) {}
  void Visit(const Field& field) override { Write(out, field.type, field.value); }
};
// Fields can't be stopped halfway, so after the first failure isWhole stays false and the && keeps
// the later fields from being read. The view is held by reference: what the fields take is gone
// for the caller too.
struct Reading final : FieldList {
  std::string_view& bytes;
  bool isWhole = true;
  explicit Reading(std::string_view& bytes) : bytes(bytes) {}
  void Visit(const Field& field) override { isWhole = isWhole && Read(bytes, field.type, field.value); }
};

// K has to be the key's real C++ type, as Read fills it through a void pointer. The key comes
// first, since add needs it to give the item its place.
template <class K>
bool ReadEntry(std::string_view& bytes, const FieldType& type, void* map) {
  K key{};
  return Read(bytes, *type.key, &key) && Read(bytes, *type.item, type.add(map, &key));
}

}  // namespace

void relay::Write(std::string& out, const FieldType& type, const void* value) {
  auto* place = const_cast<void*>(value);  // the type only knows how to walk what may be changed
  switch (type.kind) {
    case FieldType::Bool: return PutPlain<bool>(out, value);
    case FieldType::Int32:
    case FieldType::UInt32:
    // Only the width counts when writing, so a float goes out as its four raw bytes. Read keeps it
    // apart, to check the number.
    case FieldType::Float: return PutPlain<int32>(out, value);
    case FieldType::Int64:
    case FieldType::UInt64:
    case FieldType::Double: return PutPlain<int64>(out, value);
    case FieldType::Text: {
      auto& text = *static_cast<const std::string*>(value);
      PutSize(out, text.size());
      out += text;
      return;
    }
    case FieldType::Record: {
      Writing list(out);
      return type.fields(place, list);
    }
    case FieldType::List:
    case FieldType::Maybe:
    case FieldType::Dictionary:
      // A Maybe travels as a list of none or one: an empty one is a count of 0 in four bytes, an
      // int32 in it makes eight.
      PutSize(out, type.size(value));
      for (size_t i = 0; i < type.size(value); i++) {
        if (type.key) Write(out, *type.key, type.keyAt(value, i));
        Write(out, *type.item, type.at(place, i));
      }
      return;
    case FieldType::Reference: break;
  }
  // Stands after the switch, so a kind without a case of its own gives up here too instead of
  // silently writing nothing.
  Give("a reference means nothing to others");
}

bool relay::Read(std::string_view& bytes, const FieldType& type, void* value) {
  uint32 size = 0;
  switch (type.kind) {
    case FieldType::Bool: {
      char byte = 0;
      if (!TakePlain<char>(bytes, &byte)) return false;
      *static_cast<bool*>(value) = byte != 0;
      return true;
    }
    case FieldType::Int32:
    case FieldType::UInt32: return TakePlain<int32>(bytes, value);
    case FieldType::Int64:
    case FieldType::UInt64: return TakePlain<int64>(bytes, value);
    case FieldType::Float: return TakeNumber<float>(bytes, value);
    case FieldType::Double: return TakeNumber<double>(bytes, value);
    case FieldType::Text:
      if (!TakeSize(bytes, size)) return false;
      static_cast<std::string*>(value)->assign(bytes.substr(0, size));
      bytes.remove_prefix(size);
      return true;
    case FieldType::Record: {
      Reading list(bytes);
      type.fields(value, list);
      return list.isWhole;
    }
    case FieldType::List:
    case FieldType::Maybe:
      if (!TakeSize(bytes, size)) return false;
      // Emptied first, so that nothing of a former value survives, also when the count is 0.
      type.resize(value, 0);
      for (size_t i = 0; i < size; i++) {
        type.resize(value, i + 1);  // one by one: the size may be a lie
        if (!Read(bytes, *type.item, type.at(value, i))) return false;
      }
      return true;
    case FieldType::Dictionary:
      if (!TakeSize(bytes, size)) return false;
      type.resize(value, 0);
      for (uint32 i = 0; i < size; i++) {
        // The key needs a real object to be read into, so its type is chosen here. Whatever is
        // neither Text nor Int32 is read into a uint64; a map with another sort of key needs its
        // own branch.
        const bool isWhole = type.key->kind == FieldType::Text    ? ReadEntry<std::string>(bytes, type, value)
                             : type.key->kind == FieldType::Int32 ? ReadEntry<int32>(bytes, type, value)
                                                                  : ReadEntry<uint64>(bytes, type, value);
        if (!isWhole) return false;
      }
      return true;
    case FieldType::Reference: break;
  }
  return false;
}

// What two games that write the same here can tell one another. The value is one to look into.
void relay::Describe(std::string& out, const FieldType& type, void* value) {
  out += static_cast<char>('a' + type.kind);
  // Null is enough for plain keys: the value is only looked into for records, lists and Maybes.
  if (type.key) Describe(out, *type.key, nullptr);
  if (type.kind == FieldType::Record) {
    for (auto& field : FieldsOf(type, value)) Describe(out, field.type, field.value);
    // Closes the record. Without it a record of {record of one int, int} would read the same as a
    // record of {record of two ints}.
    out += '.';
  }
  if (type.kind == FieldType::List || type.kind == FieldType::Maybe) {
    // Makes one item to look into, which changes the value: pass a scratch one, not one in use.
    type.resize(value, 1);
    Describe(out, *type.item, type.at(value, 0));
  }
}

// The digest covers the exact text: nickname "7" with token "abc" gives "room 7 abc". Whoever
// compares proofs has to build the same one, spaces included.
std::string relay::ProofOf(const std::string& nickname, const std::string& token) {
  return ToHex(Digest("room " + nickname + " " + token, HashAlgorithm::Sha256));
}

void relay::PutFrame(std::string& out, Kind kind, std::string_view body) { frame::Write(out, {0, kind, body}); }
