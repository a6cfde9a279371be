#pragma once
#include <functional>
#include <string>

#include "tools/ContentLinks.h"

// What a page promises in one table, another one keeps. Pages take their numbers from the row that gives them; here is
// compared what has to stand twice: discounts and prices, what bosses fear, foes of harder levels, from when on a piece
// fits, what quests bring. Mistakes are told with the table and the value that is wrong.
void CheckPromises(const ContentSources& sources,
                   const std::function<void(const std::string&, const TableText::Value&, const std::string&)>& tell);
