#pragma once
#include "localserver/rules/Goods.h"

namespace local {

// What a role had earned and not fetched when a day, a season or an event ended. It comes by mail.
struct Leftovers {
  int32 lastDay = 0;  // on which the role was here
  std::vector<Goods> goods;
  int32 experience = 0;
  void Add(const std::vector<Goods>& more) { goods.insert(goods.end(), more.begin(), more.end()); }
};

// Before the role does anything on a new day.
void SendLeftovers(Session& session);
void BeginDay(Role& role);  // what he has done so many times today

// Each takes it from what it keeps, once.
void LeavePassport(Role& role, Leftovers& left);
void LeaveQuests(Role& role, Leftovers& left);
void LeaveEvents(Role& role, Leftovers& left);
void LeaveVersion(Role& role, Leftovers& left);
void LeaveParty(Role& role, Leftovers& left);
void LeaveCards(Role& role, Leftovers& left);
void LeaveLotteries(Role& role, Leftovers& left);

}  // namespace local
