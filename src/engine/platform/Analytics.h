#pragma once
#include <deque>
#include <string>

#include "lang/Boxed.h"
#include "lang/Map.h"

// Takes what is reported about the player's doings. Nothing is sent; the latest events can be read.
class Analytics {
 public:
  struct Event {
    std::string name;
    Map<std::string, Boxed> properties;
  };

  static void Start(const std::string& newToken) { token = newToken; }
  static void SetDistinctId(const std::string& id) { distinctId = id; }
  static void Login(const std::string& account) { accountId = account; }
  static void Logout() { accountId.clear(); }
  static void Track(std::string name, Map<std::string, Boxed> properties);

  static inline std::string token, distinctId, accountId;
  static inline std::deque<Event> events;  // the last 1000, oldest first
};
