#pragma once
#include <string_view>

#include "lang/Action.h"
#include "ui/ScreenRows.h"

// A page that closes because it leads to another says so: who leaves that one by its way back, and has only the city
// before him or what lay below the page, sees it again, and behind it the one that has led there. If all below it has
// closed, too, that is the one to which the city has led. Whatever else takes him to the city lets him stay there.
// `prepare` chooses the tab that the page opens on, right before it does.
void ComeBackTo(std::string_view screen, Action<> prepare = {});

bool HasWayBack();     // somebody has said so, and the player hasn't been back
void ForgetWayBack();  // he has gone where no page of the city has led

template <class T>
void ComeBackTo(Action<> prepare = {}) {
  ComeBackTo(ScreenRow::Of<T>().name, std::move(prepare));
}

// GameUIRoots tells of each.
void OnPageOpens();
void OnPageCloses(std::string_view screen);
