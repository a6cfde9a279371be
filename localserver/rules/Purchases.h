#pragma once
#include <string>

#include "localserver/rules/Goods.h"

namespace local {

// How long what a role has bought counts against a limit.
enum class Span : int32 { Ever, Day, Week, Month };
Span SpanOf(int32 limitType);  // as tables say it: 1 is a day, 2 a week, 3 a month
int32 Number(Span span);       // of the present one, by the calendar at UTC+8
int64 EndOf(Span span);        // s since 1970; 0 for ever

int64 Bought(Role& role, const std::string& key, int32 span = 0);            // in that span
void Note(Role& role, const std::string& key, int64 count, int32 span = 0);  // it is so many now

// Takes the price and hands out the goods, so many times: they become what he has got. A limit of 0 is none. The return
// code is that of the reply.
struct Offer {
  std::string key;
  Goods price;  // without an id or a count: free
  std::vector<Goods> goods;
  int32 limit = 0;
  Span span = Span::Ever;
};
int32 Sell(Session& session, Offer& offer, int32 count = 1);
inline int32 Sell(Session& session, Offer&& offer, int32 count = 1) { return Sell(session, offer, count); }

std::vector<Goods> Times(std::vector<Goods> goods, int32 count);
template <class Entries>
void Tell(const std::vector<Goods>& goods, Entries* entries) {  // of a reply, as a map
  std::map<int32, int32> sums;
  for (auto& [id, count] : goods) sums[id] += count;
  for (auto& [id, count] : sums) {
    auto* entry = entries->Add();
    entry->set_key(id);
    entry->set_value(count);
  }
}

}  // namespace local
