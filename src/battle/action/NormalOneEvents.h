#pragma once
#include <span>

#include "battle/StateEventType.h"
#include "battle/action/EventNames.h"
#include "battle/action/NormalEventData.h"
#include "battle/action/NormalEvents.h"

class AnimCtrl;

// What the events of actions do that happen once: a table for each theme, with a source of its own.
namespace NormalEvents {

using One = ActionNormalOneEventData;
using Name = EventNameType;

inline void Nothing(Owner, const One&) {}
struct Behaviour {
  Name name;
  void (*play)(Owner owner, const One& event);
  void (*reset)(Owner owner, const One& event) = Nothing;
};
std::span<const Behaviour> EventsOfStates();  // skills, states and gauges of whoever acts
std::span<const Behaviour> EventsOfFights();  // his targets, blows and quick presses
std::span<const Behaviour> EventsOfLooks();   // what is seen and heard of it, bodies and cameras

// ---- For them

std::vector<std::string> Parts(const std::string& text, size_t atLeast);  // of a parameter
float FrameSeconds(const std::string& frames);
Handle<AnimCtrl> AnimOf(Owner owner);

template <StateEventType event>
void Send(Owner owner, const One&) {
  owner->SendEvent(event);
}

}  // namespace NormalEvents
