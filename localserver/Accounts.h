#pragma once
#include <map>
#include <mutex>
#include <string>

#include "lang/Lang.h"
#include "localserver/Allowance.h"
#include "localserver/Disk.h"

namespace local {

inline constexpr int32 kServer = 1;  // its number in the list that players choose from

// The accounts that may log in. Of their passwords the file keeps digests only.
class Accounts {
 public:
  explicit Accounts(Disk& disk);
  std::string IdOf(const std::string& name) const;  // of a name or an id; empty when no account has it
  void Add(const std::string& id, const std::string& password);
  void Rename(const std::string& id, const std::string& name);
  void SetPassword(const std::string& id, const std::string& password);
  bool Fits(const std::string& id, const std::string& password) const;
  // A client that has logged in at the gateway shows it to the logic server. It fits until the password changes. Other
  // threads may ask for it, too.
  std::string TokenOf(const std::string& id) const;

  // Wrong passwords of an account. A device that has been let in counts for itself, so that nobody who guesses
  // elsewhere keeps the player out.
  Allowance& Guesses(const std::string& id, const std::string& device);
  void Know(const std::string& id, const std::string& device);
  Allowance newOnes{200, 1 / 60.0};

 private:
  struct Account {
    std::string name, salt, digest;
    std::map<std::string, Allowance> devices;  // that have been let in, by their digests
  };
  void Save() const;

  mutable std::mutex mutex_;  // TokenOf reads what Add and SetPassword change
  Disk& disk_;
  const std::string secret_;
  std::map<std::string, Account> accounts_;     // by id
  std::map<std::string, Allowance> strangers_;  // wrong passwords from other devices, by id
};

}  // namespace local
