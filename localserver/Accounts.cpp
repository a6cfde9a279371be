/*
 * Keeps the accounts in memory by id and writes them through Disk as one text file. Passwords are
 * stored as salted digests, and login tokens are derived from such a digest and a secret that
 * outlasts restarts. Each change ends in Save, which only registers how to make the text;
 * Disk::Write makes it later.
 */
#include "localserver/Accounts.h"

#include <random>
#include <sstream>

#include "core/encoding/Digest.h"
#include "localserver/replies/Quests.h"

namespace local {

namespace {

std::string Salted(const std::string& salt, const std::string& password) {
  constexpr int32 kRounds = 2000;  // guessing shall take time
  std::string digest = password;
  // Each round digests the salt with the result of the last one. The number of rounds is part of
  // every stored digest: with another one, no password kept so far would fit.
  for (int32 i = 0; i < kRounds; i++) digest = Digest(salt + digest, HashAlgorithm::Sha256);
  return ToHex(digest);
}

bool IsHex(const std::string& text) {
  return text.size() % 2 == 0 && text.find_first_not_of("0123456789abcdef") == text.npos;
}
std::string FromHex(const std::string& text) {
  std::string bytes;
  // Two digits make a byte: "4a6f" becomes "Jo". Other characters make stoi throw, so callers
  // check with IsHex first.
  for (size_t i = 0; i + 1 < text.size(); i += 2) bytes += static_cast<char>(std::stoi(text.substr(i, 2), nullptr, 16));
  return bytes;
}

// Kept, so that players who are in the game get back in after a restart.
std::string SecretOf(Disk& disk) {
  constexpr const char* kSecret = "secret";
  std::string secret = disk.Read(kSecret).value_or("");
  if (!secret.empty()) return secret;
  std::random_device random;
  for (int32 i = 0; i < 4; i++) secret += std::to_string(random()) + " ";
  // Captured by value, since the disk asks for it after this function has returned. Without a
  // folder nothing is kept, and each start has a new secret.
  disk.Keep(kSecret, [secret] { return secret; });
  return secret;
}

constexpr const char* kFile = "accounts";

}  // namespace

// A line for each account. Ids and names may hold anything, so they stand there in hexadecimal digits.
Accounts::Accounts(Disk& disk) : disk_(disk), secret_(SecretOf(disk)) {
  constexpr size_t kDigest = 64;
  std::istringstream lines(disk.Read(kFile).value_or(""));
  for (std::string text; std::getline(lines, text);) {
    std::string id, name, salt, digest;
    std::istringstream line(text);
    line >> id >> name >> salt >> digest;
    // Checked before FromHex sees the text. A line that was cut short is found out by its digest,
    // which isn't 64 digits long.
    if (!IsHex(id) || !IsHex(name) || !IsHex(digest) || digest.size() != kDigest)
      Give("damaged file " + disk.PathOf(kFile));
    Account& account = accounts_[FromHex(id)] = {FromHex(name), salt, digest, {}};
    // Only the devices are in the file, not their used-up guesses: after a restart each has its
    // full allowance.
    for (std::string device; line >> device;) account.devices.try_emplace(device);
  }
}

void Accounts::Save() const {
  // Reads the accounts when the disk gets to it, so several saves in a row end in one file with
  // the latest state. The accounts must live until then.
  disk_.Keep(kFile, [this] {
    std::string text;
    for (auto& [id, account] : accounts_) {
      text += ToHex(id) + " " + ToHex(account.name) + " " + account.salt + " " + account.digest;
      for (auto& [device, guesses] : account.devices) text += " " + device;
      text += "\n";
    }
    return text;
  });
}

std::string Accounts::IdOf(const std::string& name) const {
  // Goes by id order, and the first account whose id or name matches wins.
  for (auto& [id, account] : accounts_)
    if (id == name || account.name == name) return id;
  return "";
}

void Accounts::Add(const std::string& id, const std::string& password) {
  {
    std::lock_guard lock(mutex_);
    accounts_[id].name = id;
  }
  // Outside the block above, for SetPassword locks the same mutex, which can't be locked twice by
  // one thread. For an id that exists already, the name goes back to the id and its devices stay.
  SetPassword(id, password);
}

void Accounts::Rename(const std::string& id, const std::string& name) {
  accounts_.at(id).name = name;
  Save();
}

void Accounts::SetPassword(const std::string& id, const std::string& password) {
  std::random_device random;
  Account& account = accounts_.at(id);
  account.salt = ToHex(Digest(std::to_string(random()) + " " + std::to_string(random()), HashAlgorithm::Md5));
  // The slow part runs before the lock, so that TokenOf needn't wait for it. The salt may change
  // without the lock, since TokenOf doesn't read it.
  const std::string digest = Salted(account.salt, password);
  std::lock_guard lock(mutex_);
  account.digest = digest;
  Save();
}

bool Accounts::Fits(const std::string& id, const std::string& password) const {
  auto found = accounts_.find(id);
  return found != accounts_.end() && Salted(found->second.salt, password) == found->second.digest;
}

Allowance& Accounts::Guesses(const std::string& id, const std::string& device) {
  auto& known = accounts_.at(id).devices;
  const auto own = known.find(Md5Text(device));
  // All unknown devices of an account share one allowance: twenty at once, then two a second, so
  // half a second after the twentieth there is one more. It is made once, and later calls get it
  // as used as it is.
  return own == known.end() ? strangers_.try_emplace(id, 20, 2).first->second : own->second;
}
void Accounts::Know(const std::string& id, const std::string& device) {
  constexpr size_t kMost = 10;
  auto& known = accounts_.at(id).devices;
  // Beyond ten devices no more are added, and further ones go on counting as strangers. Saves only
  // when the device is new.
  if (!device.empty() && known.size() < kMost && known.try_emplace(Md5Text(device)).second) Save();
}

std::string Accounts::TokenOf(const std::string& id) const {
  std::unique_lock lock(mutex_);
  auto known = accounts_.find(id);
  const std::string password = known == accounts_.end() ? "" : known->second.digest;
  lock.unlock();
  // A new password brings a new salt and so a new digest, which makes older tokens useless even if
  // the password is the same.
  return ToHex(Digest(secret_ + Digest(secret_ + password + id, HashAlgorithm::Sha256), HashAlgorithm::Sha256));
}

}  // namespace local
