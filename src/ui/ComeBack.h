#pragma once
#include <string_view>

#include "ui/ScreenRows.h"

// A page that closes because it leads to another says so: who leaves that one by its way back, and has only the city
// before him, sees the first one again. Whatever else takes him to the city lets him stay there.
void ComeBackTo(std::string_view screen);

template <class T>
void ComeBackTo() {
  ComeBackTo(ScreenRow::Of<T>().name);
}
