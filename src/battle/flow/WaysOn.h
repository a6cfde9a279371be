#pragma once
#include <string>

#include "lang/Types.h"

// What can be done with the fight that is on, and where that leads. Whoever offers a way out or once more asks here
// when he shows it, and again when a member comes or goes; nobody else looks at the kind of fight for it.
struct WaysOn {
  enum class Home { City, Map, Page, Camp } home = Home::City;  // from where it was entered
  int32 page = 0, shown = 0;          // what the city opens to go on there: backToWorld, ShowCurInstance
  int32 world = 0;                    // that the map shows there; 0: the same as before
  bool again = false;                 // it can begin anew, as often as he likes
  bool rests = false;                 // he can go on with it another time
  bool isWon = false;                 // only treasure is left: whoever leaves takes it home
  const char* word = "uiFightLeave";  // on the button
  std::string loses;                  // what he must know before he leaves

  static WaysOn Now();
  void RememberPlace() const;  // for the city
};

// The last wave is beaten: only treasure is left, though somebody may guard it.
bool IsStoryWon();
bool IsLastWaveBeaten();  // in towers and levels of the day, too
