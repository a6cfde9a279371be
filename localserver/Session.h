#pragma once
#include <concepts>
#include <functional>
#include <map>

#include "localserver/Accounts.h"
#include "localserver/Connection.h"
#include "localserver/Relay.h"
#include "localserver/Roles.h"
#include "localserver/Trouble.h"
#include "localserver/rules/Boards.h"
#include "localserver/rules/Chats.h"
#include "localserver/rules/Guilds.h"
#include "localserver/rules/Robots.h"
#include "net/Frame.h"
#include "net/Json.h"

namespace local {

enum class Door { Gateway, Logic };
enum class Stage { Stranger, Account, Role };

class Session;

// What all sessions share.
struct House {
  explicit House(const std::string& folder)
      : disk(folder), roles(disk), guilds(disk), accounts(disk), boards(disk), chats(disk) {
    SeedRobots(roles);
    guilds.Seed(roles);
  }
  Disk disk;
  Roles roles;
  Guilds guilds;
  Accounts accounts;
  Boards boards;
  Chats chats;
  Troubles troubles;
  int32 logicPort = 0, relayPort = 0, webPort = 0;
  Relay relay;
  std::vector<Session*> sessions;                 // the open ones
  Session* answered = nullptr;                    // whose requests are dealt with at the moment
  Session* Playing(uint64 role) const;            // the client that plays it; null: nobody does
  bool IsHere(const std::string& account) const;  // its player is in the game, with any of its heroes

  std::multimap<double, std::function<void()>> later;  // what is to be done, by its time
  void Later(double seconds, std::function<void()> what) { later.emplace(Now() + seconds, std::move(what)); }
  std::map<uint64, int32> early;  // requests of a role that are answered later
  double DoWhatIsDue();           // and says when there will be more
};

template <class T>
concept IsMessage = std::derived_from<T, google::protobuf::Message>;

// A client at one of the doors: who it is, and the way to tell it something.
class Session final : public Connection {
 public:
  Session(int socket, House& house, Door door);
  ~Session() override;

  House& house;
  const Door door;
  std::string account;     // empty before the login
  bool isChinese = false;  // what its player reads
  uint64 roleId = 0;       // 0 before a role is chosen
  int32 guildPage = 0;     // of the list of guilds: the one that the client has seen last
  bool knowsOfFullDisk = false;
  bool hasAskedForNews = false;  // since its login
  Allowance guesses;             // wrong passwords of any account
  uint64 awaited = 0;            // whom its hero has asked to fight once more
  std::string looks;             // what others have been told of its hero: TellOfChange

  std::string Owner() const override { return account; }
  void LeaveRole();
  void EndLogin();  // the player reads that somebody else has logged in
  local::Role* Role() const { return house.roles.Find(roleId); }
  std::vector<uint64> Others() const;  // heroes of other players
  Stage Progress() const { return Role() ? Stage::Role : account.empty() ? Stage::Stranger : Stage::Account; }

  template <IsMessage T>
  void Send(int32 type, int32 code, const T& message, int32 result = 0) {
    std::string bytes;
    frame::WriteReply(bytes, type, code, result, message);
    Send(type, code, std::move(bytes));
  }
  template <HasFields T>
  void Send(int32 type, int32 code, const T& record) {
    SendText(type, code, ToJson(record));
  }
  void SendText(int32 type, int32 code, std::string_view json);

 private:
  void Answer(std::string_view& received) override;
  void Answer(const Frame& request);
  void AnswerLater(const Frame& request);
  void Refuse(const Frame& request);
  void Send(int32 type, int32 code, std::string frame);
};

}  // namespace local
