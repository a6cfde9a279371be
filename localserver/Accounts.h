#pragma once
#include <map>
#include <string>

#include "lang/Lang.h"
#include "localserver/Disk.h"
#include "localserver/Guesses.h"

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
  // A client that has logged in at the gateway shows it to the logic server. It fits until the password changes.
  std::string TokenOf(const std::string& id) const;
  std::map<std::string, Guesses> guesses;  // of their passwords

 private:
  struct Account {
    std::string name, salt, digest;
  };
  void Save() const;

  Disk& disk_;
  const std::string secret_;
  std::map<std::string, Account> accounts_;  // by id
};

}  // namespace local
