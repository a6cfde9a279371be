/*
 * Finds the behaviour of a one-time event by its name, in an index over the three theme tables,
 * and plays or resets it. Both entry points first drop events that fail IsInFight, and a name
 * without a behaviour does nothing.
 */
#include "battle/action/NormalOneEvents.h"

#include "battle/action/ActionEventHandler.h"
#include "battle/skill/EnduranceSystem.h"
#include "core/ex/Parse.h"
#include "player/ActorCtrl.h"

namespace NormalEvents {

// Only too few parts are an error; surplus ones are returned for the caller to judge.
std::vector<std::string> Parts(const std::string& text, size_t atLeast) {
  auto parts = Split(text, ',');
  if (parts.size() < atLeast) Give("too few parameters of an action's event: \"" + text + "\"");
  return parts;
}
float FrameSeconds(const std::string& frames) { return EnduranceSystem::GetFrameSeconds(Ex::ParseFloat(frames)); }

Handle<AnimCtrl> AnimOf(Owner owner) {
  if (auto player = owner.As<EntityPlayerBase>()) return player->m_ActorCtrl->m_AnimCtrl;
  if (auto actor = owner.As<EntityAIBase>()) return actor->CurAnimCtrl();
  return nullptr;
}

// Others, which some files name, have never done anything.
static const Behaviour* Find(Name name) {
  // Built on first use, with the name's value as the index, so each name in a table must lie below
  // the count of named values. If a name is listed twice, the later entry wins.
  static const auto byName = [] {
    std::vector<const Behaviour*> events(NamesOf(Name()).Values().size());
    for (auto theme : {EventsOfStates(), EventsOfFights(), EventsOfLooks()})
      for (auto& event : theme) events[static_cast<size_t>(event.name)] = &event;
    return events;
  }();
  const auto position = static_cast<size_t>(name);
  return position < byName.size() ? byName[position] : nullptr;
}

}  // namespace NormalEvents

void ActionEventHandler::PlayNormalOneEvent(const ActionNormalOneEventData& data) {
  if (!IsInFight(data)) return;
  if (auto* behaviour = NormalEvents::Find(data.eventName)) behaviour->play(data.entity, data);
}

void ActionEventHandler::ResetNormalOneEvent(const ActionNormalOneEventData& data) {
  if (!IsInFight(data)) return;
  if (auto* behaviour = NormalEvents::Find(data.eventName)) behaviour->reset(data.entity, data);
}
