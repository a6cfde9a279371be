/*
 * Runs the events that a monster's state names by text. Run looks the name up in one table and
 * calls the function beside it with the list of strings. Apart from roads and self events, the
 * results land as text in a map: the monster's own variables or the shared ones in AppGlobal.
 * Variables set for a while also leave a timer, and go back only when the matching check is
 * called, for the monster's list or for the one kept in this object. SetGlobalVar also tells the
 * entity; timers, the state count and the countdown of random choices write to the map alone.
 */
#include "battle/mind/FsmStateEvents.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityAIBase.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/MonsterRoad.h"
#include "battle/mind/SelfEvents.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "engine/scene/Random.h"

namespace {

using Params = FsmStateEvents::Params;
using Variables = Map<std::string, std::string>;
using Timers = std::vector<sTimerValueInfo>;

constexpr auto kChannel = LoggerChannel::MONSTER_FSM_CHANNEL;

// ---- Variables that go back to "0". Their time is real time, but stands in a menu.

void SetForAWhile(Variables& variables, Timers& timers, const std::string& name, const std::string& milliseconds) {
  // In milliseconds, while the timer keeps its start in seconds; CheckTimers brings the two
  // together.
  const auto life = ParseNumber<float>(milliseconds);
  if (!life) Give("no time for the variable " + name);
  // Goes straight into the map, since this helper also serves the shared variables and has no
  // entity that SetGlobalVar could tell.
  variables[name] = "1";
  // A name has one timer at most: setting the variable again restarts it, even when it has already
  // run out.
  auto timer = std::find_if(timers.begin(), timers.end(), [&](auto& one) { return one.sValName == name; });
  // Inserting may move the whole vector, so the iterator has to be taken from the result.
  if (timer == timers.end()) timer = timers.insert(timer, {name});
  timer->fInitTime = static_cast<float>(AppGlobal::CurServerTimeTick() / 1e7);
  timer->fValTimeResetLife = *life;
  timer->bEnable = true;
}

// Seconds passed, times 1000, are compared with the life in milliseconds. A life of 500 begun at
// 10 still holds at 10.5, as 500 >= 500, and is over at 10.75. Because of abs, a clock that was
// set back counts as time passed too. A finished timer is switched off, not erased, so it writes
// its "0" once and SetForAWhile can use it again.
void CheckTimers(Variables& variables, Timers& timers) {
  const float now = static_cast<float>(AppGlobal::CurServerTimeTick() / 1e7);
  for (auto& timer : timers) {
    if (!timer.bEnable || timer.fValTimeResetLife >= std::abs(timer.fInitTime - now) * 1000) continue;
    variables[timer.sValName] = "0";
    timer.bEnable = false;
  }
}

// ---- Random choice: mode, variable that gets the name of the choice, then pairs of a name and a number. By ratio the
// numbers are weights. Otherwise they say how often each is chosen before all begin anew; variables of those names
// count what is left.

enum RandomMode : int32 { Any = 1, MostFrequent, ByRatio };

// Refers to strings in the event's parameters, so a choice must not outlive them.
struct Choice {
  const std::string& name;
  const std::string& number;
  int32 Number() const { return Ex::ParseInt(number); }
};

// Walks along the weights until the draw falls within one. With 1 and 3 the sum is 4: a draw of 0
// takes the first; a draw of 2 fails 2 < 1, becomes 1 and takes the second. If no weight catches
// it, as when all are 0, the first choice is the answer.
size_t ChooseByRatio(const std::vector<Choice>& choices) {
  int32 sum = 0;
  for (auto& choice : choices) sum += choice.Number();
  int32 draw = Random::Range(0, sum);
  for (size_t i = 0; i < choices.size(); i++) {
    const int32 weight = std::max(choices[i].Number(), 0);
    if (draw < weight) return i;
    draw -= weight;
  }
  return 0;
}

// The result points into choices, or is null when nothing is open.
Ptr<const Choice> ChooseFromRest(RandomMode mode, const std::vector<Choice>& choices, const Variables& left) {
  std::vector<const Choice*> open;
  for (auto& choice : choices)
    if (Ex::ParseInt(left.Or(choice.name)) > 0 && (mode == Any || choice.Number() > 0)) open.push_back(&choice);
  if (open.empty()) return nullptr;
  // Each open choice is equally likely, however much it has left.
  if (mode == Any) return open[static_cast<size_t>(Random::Range(0, static_cast<int32>(open.size())))];
  // Compares the configured numbers, not what is left, and the first wins a tie. With a at 2 and b
  // at 1, the calls give a, a, b; the next finds both at 0 and only refills.
  return *std::max_element(open.begin(), open.end(), [](auto* a, auto* b) { return a->Number() < b->Number(); });
}

// False when it was time to begin anew: then nothing is chosen.
bool Refill(EntityAIBase& entity, const std::vector<Choice>& choices) {
  auto all = [&](auto&& test) {
    return std::all_of(choices.begin(), choices.end(),
                       [&](auto& choice) { return test(entity.mGlobalStrValue[choice.name]); });
  };
  auto refill = [&](const char* why) {
    for (auto& choice : choices) FsmStateEvents::SetGlobalVar(entity, choice.name, choice.number);
    Logger::Debug(kChannel, why);
  };
  // The first filling goes on to a choice in the same call, whereas a round that is used up ends
  // the call below.
  if (all([](auto& left) { return left.empty(); })) refill("ResetAllRandValTimes for first init!!");
  if (!all([](auto& left) { return Ex::ParseInt(left) < 1; })) return true;
  refill("ResetAllRandValTimes!!");
  return false;
}

void RandSetVarValue(EntityAIBase& entity, const Params& params) {
  // The entry at 0, the mode and the target make three, and each choice adds two. An odd size
  // therefore means that params[i + 1] exists in the loop.
  if (params.size() % 2 == 0) return Logger::Debug(kChannel, "RandSetVarValue needs an odd number of parameters");
  const auto mode = static_cast<RandomMode>(Ex::ParseInt(params.at(1)));
  const std::string& target = params.at(2);
  std::vector<Choice> choices;
  for (size_t i = 3; i < params.size(); i += 2) choices.push_back({params[i], params[i + 1]});
  // Without choices, the code below would index an empty vector.
  if (choices.empty() || mode < Any || mode > ByRatio) return;

  if (mode == ByRatio) {
    const size_t chosen = ChooseByRatio(choices);
    FsmStateEvents::SetGlobalVar(entity, target, choices[chosen].name);
    return Logger::Debug(kChannel, "Drawn: ", choices[chosen].name, " at ", chosen);
  }
  // In a call that only refills, the target keeps its old value.
  if (!Refill(entity, choices)) return;
  const auto chosen = ChooseFromRest(mode, choices, entity.mGlobalStrValue);
  if (!chosen) return Logger::Debug(kChannel, "Nothing is left to draw");
  std::string& left = entity.mGlobalStrValue[chosen->name];
  left = std::to_string(Ex::ParseInt(left) - 1);
  Logger::Debug(kChannel, "Drawn: ", chosen->name, ", left: ", left);
  FsmStateEvents::SetGlobalVar(entity, target, chosen->name);
}

// ---- The rest

void AddVarValue(EntityAIBase& entity, const Params& params) {
  // A variable that doesn't exist yet takes the amount as it is written; otherwise "3" and "2"
  // give "5", and a negative amount subtracts.
  const std::string &name = params.at(1), &amount = params.at(2);
  auto* value = entity.mGlobalStrValue.Find(name);
  FsmStateEvents::SetGlobalVar(entity, name,
                               value ? std::to_string(Ex::ParseInt(*value) + Ex::ParseInt(amount)) : amount);
}

void CountState(EntityAIBase& entity, const Params& params) {
  // at(2) throws when the list is too short, so params[1] further down is in range.
  const int32 count =
      BattleLogicManager::Instance()->CountAllMonstersByStateGroup(params.at(2), entity.CurrentAttractionPlayer());
  entity.mGlobalStrValue[params[1]] = std::to_string(count);
}

// Group of the road, and if two more follow, the way to choose a point, and a special point.
void TakeRoad(EntityAIBase& entity, const Params& params, decltype(&MonsterRoad::Walk) move) {
  const int32 group = Ex::ParseInt(params.at(1));
  // Has to come before the move: a walk that only looks for arrival reads the group from this
  // variable at once.
  FsmStateEvents::SetGlobalVar(entity, MonsterRoad::kRoad, std::to_string(group));
  // The two extra parameters count only together; with just one, both stay -1. Then Jump takes the
  // first point and Walk picks no new one.
  const bool isChosen = params.size() > 3;
  move(entity, MonsterRoad::Points(group), isChosen ? Ex::ParseInt(params[2]) : -1,
       isChosen ? Ex::ParseInt(params[3]) : -1);
}

struct Kind {
  const char* name;
  void (*run)(EntityAIBase& entity, const Params& params, Timers& sharedTimers);
};
// IsKind and Run both read this table, so a new kind needs just a row. The lambdas must capture
// nothing to fit the plain function pointer.
constexpr Kind kKinds[] = {
    {"eEvent_SetVarValue",
     [](auto& entity, auto& params, auto&) { FsmStateEvents::SetGlobalVar(entity, params.at(1), params.at(2)); }},
    {"eEvent_AddVarValue", [](auto& entity, auto& params, auto&) { AddVarValue(entity, params); }},
    {"eEvent_RandSetVarValue", [](auto& entity, auto& params, auto&) { RandSetVarValue(entity, params); }},
    {"eEvent_CountState", [](auto& entity, auto& params, auto&) { CountState(entity, params); }},
    {"eEvent_NextRoadPoint", [](auto& entity, auto& params, auto&) { TakeRoad(entity, params, MonsterRoad::Walk); }},
    {"eEvent_AppearToRoadPoint",
     [](auto& entity, auto& params, auto&) { TakeRoad(entity, params, MonsterRoad::Jump); }},
    {"eEvent_SendEvent", [](auto& entity, auto& params, auto&) { SendSelfEvent(entity, params); }},
    {"eEvent_TimerToResetVarValue",
     [](auto& entity, auto& params, auto&) {
       // The name stands at 2 and the time at 3; parameter 1 isn't read.
       SetForAWhile(entity.mGlobalStrValue, entity.m_sTimerValueInfo, params.at(2), params.at(3));
     }},
    {"eEvent_TimerToResetCommonVarValue",
     [](auto&, auto& params, auto& sharedTimers) {
       SetForAWhile(AppGlobal::mGlobalStrValue, sharedTimers, params.at(2), params.at(3));
     }},
    {"eEvent_SetGlobalVarValue",
     [](auto&, auto& params, auto&) { AppGlobal::mGlobalStrValue[params.at(1)] = params.at(2); }},
};

}  // namespace

// Defined here because the header only declares sTimerValueInfo, and the vector needs the whole
// type to be built and destroyed.
FsmStateEvents::FsmStateEvents() = default;
FsmStateEvents::~FsmStateEvents() = default;

bool FsmStateEvents::IsKind(std::string_view name) {
  return std::ranges::find(kKinds, name, &Kind::name) != std::end(kKinds);
}

// True says that the kind is known, not that anything has changed. The entity is dereferenced even
// for kinds that touch shared variables only, so it must be there.
bool FsmStateEvents::Run(const std::string& kind, Handle<EntityAIBase> entity, const Params& params) {
  for (auto& known : kKinds) {
    if (kind != known.name) continue;
    Guard(known.name, [&] { known.run(*entity, params, m_sGlobalTimerValueInfo); });
    return true;
  }
  return false;
}

void FsmStateEvents::CheckResetTimerVal(EntityAIBase& entity) {
  CheckTimers(entity.mGlobalStrValue, entity.m_sTimerValueInfo);
}
void FsmStateEvents::CheckResetGlobalTimerVal() { CheckTimers(AppGlobal::mGlobalStrValue, m_sGlobalTimerValueInfo); }

// The map is written before the entity is told, so the new value already stands there during that
// call.
void FsmStateEvents::SetGlobalVar(EntityAIBase& entity, const std::string& name, const std::string& value) {
  entity.mGlobalStrValue[name] = value;
  entity.SetGlobalStrValueBack(name, value);
}
