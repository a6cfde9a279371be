/*
 * Keeps a number for how each person of the story feels about the hero, and plays the dialogues
 * that this number opens. Init indexes the events by type and rank and makes one entry per person
 * in npcEventsDic_. SensibilityChange stores changes as signs of the role; additions and
 * subtractions also refresh the cached totals and the special talks that wait. The trigger methods
 * choose a talk and hand it to StartPlotEvent, whose end marks the person as done and lets a
 * queued monster appear. Init has to come first, since changes and talks look people up in that
 * map.
 */
#include "story/SensibilityEventManager.h"

#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_npc_relationship.pb.h"
#include "data/data_npc_sensibility.pb.h"
#include "data/data_sensibility_cds.pb.h"
#include "data/data_sensibility_cfg.pb.h"
#include "data/data_sensibility_event.pb.h"
#include "engine/scene/Random.h"
#include "features/city/NPCFuncScreen.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "story/PlotDialogScreen.h"
#include "story/PlotManager.h"
#include "ui/GameUIRoots.h"
#include "ui/UISuspendTextMgr.h"

namespace {

constexpr auto kChannel = LoggerChannel::NORMAL_CHANNEL;
// The person's id and the rank follow, so rank 10 of mara is kept as
// "SensibilityAchievementmara10" with the value "1".
constexpr const char* kReached = "SensibilityAchievement";  // signs: a rank has been reached
// The plot's id follows, as in "plotSensibility501"; a "1" there keeps CollectSpecialEvents from
// offering that plot again.
constexpr const char* kPlayed = "plotSensibility";          // a plot has been played
enum NpcType : int32 { kMonster = 1, kSpecial = 3 };

}  // namespace

void SensibilityEventManager::Init() {
  if (std::exchange(ifInit_, true)) return;
  auto data = DataManager::Instance();
  // The events are indexed before the people are read, because CollectSpecialEvents below looks
  // into specialEventDic_.
  for (auto& row : data->GetNpcEvent()) {
    auto& index = row->event_type() == 2 ? specialEventDic_ : normalEventDic_;
    index[row->type()][row->sensibility_rank()].push_back(row);
  }
  for (auto& row : data->GetAllNpcSensibilityList()) {
    // Of several rows with one id the first makes the entry.
    if (npcEventsDic_.contains(row->id())) continue;
    auto& npc = npcEventsDic_[row->id()];
    npc.NpcId = row->id();
    npc.NpcType = row->npc_type();
    npc.BasicSenbility = row->sensibility();
    npc.SenbilityNum = GetSensibility(row->id());
    npc.modelPath = row->mode_path();
    npc.navRefrashId = row->nav_refreshid();
    CollectSpecialEvents(npc);
  }
}

// The fresh object has ifInit_ down, so the next Init builds everything anew.
void SensibilityEventManager::Clear() { *this = SensibilityEventManager(); }

// ---- Signs

std::string SensibilityEventManager::GetEventSign(const std::string& key) const {
  return Store()->GetSignStrValueWithOutClear(key);
}

void SensibilityEventManager::SaveEventSign(const std::string& key, const std::string& value) {
  CClientSendMessage::SaveRoleSignStrValue(key, value);
}

// ---- How they feel

int32 SensibilityEventManager::GetSensibility(const std::string& npcId) const {
  // The sign under the person's id holds only the change, not the total: a basic 10 and a sign "5"
  // give 15.
  auto row = DataManager::Instance()->GetNPCSensibilityById(npcId);
  return (row ? row->sensibility() : 0) + Ex::ParseInt(GetEventSign(npcId));
}

// The larger type gives a negative result: 3 compared with 1 gives 1 - 3 = -2.
int32 NPCSensibilityEvent::CompareTo(const NPCSensibilityEvent& other) const {
  return NpcType != other.NpcType ? other.NpcType - NpcType : NpcId.compare(other.NpcId);
}

Ptr<Data::SensibilityEvent> SensibilityEventManager::GetSensibilityEvent(int32 npctype, const std::string& npcid,
                                                                         int32 sensibilityNum) const {
  Ptr<Data::SensibilityEvent> nearest;
  for (auto& row : DataManager::Instance()->GetNpcEvent()) {
    const int32 here = row->sensibility_rank();
    if (row->type() != npctype || row->npc_id() != npcid) continue;
    // Only ranks between 0 and the number count, and 0 itself belongs to the upper side. With
    // ranks -20, 10 and 30, a number of 25 finds 10, -25 finds -20 and -5 finds none.
    if (sensibilityNum >= 0 ? here < 0 || here > sensibilityNum : here >= 0 || here < sensibilityNum) continue;
    // Only what is farther away is skipped, so of rows with the same rank the last one wins.
    if (nearest && std::abs(sensibilityNum - here) > std::abs(sensibilityNum - nearest->sensibility_rank())) continue;
    nearest = row;
  }
  return nearest;
}
int32 SensibilityEventManager::RankOf(const NPCSensibilityEvent& npc, int32 total) const {
  auto row = GetSensibilityEvent(npc.NpcType, npc.NpcId, total);
  return row ? row->sensibility_rank() : 0;
}

const SensibilityEventManager::Events* SensibilityEventManager::GetSpcialEvents(int32 npcType, int32 level) const {
  auto* ranks = specialEventDic_.Find(npcType);
  return ranks ? ranks->Find(level) : nullptr;
}

// Looks up just the rank that SenbilityNum gives now, so that number has to be current before the
// call.
void SensibilityEventManager::CollectSpecialEvents(NPCSensibilityEvent& npc) {
  auto* events = GetSpcialEvents(npc.NpcType, RankOf(npc, npc.SenbilityNum));
  // A rank without special events leaves the talks that already wait as they are.
  if (!events) return;
  npc.SpecialEvent.clear();
  for (auto& row : *events)
    if (row->npc_id() == npc.NpcId && GetEventSign(kPlayed + std::to_string(row->ploat_id())) != "1")
      npc.SpecialEvent.push_back(row);
  // The exchange stands last so that isInQueue rises only for a monster with talks, and its id is
  // queued once at a time.
  if (npc.NpcType != kMonster || npc.SpecialEvent.empty() || std::exchange(npc.isInQueue, true)) return;
  monsterEventsQueue_.push_back(npc.NpcId);
}

void SensibilityEventManager::SensibilityChange(int32 id, const std::string& targetId, bool isChange) {
  // An empty or unknown current id also ends here, as IsTrigger is true for it.
  if (!isChange && IsTrigger(currentNpcId_)) return;
  auto row = DataManager::Instance()->GetSensibilityCfgById(id);
  if (!row) return;
  // An entry is an id, a kind of change and a value. In "mara,1,5;,2,3" mara gains 5, then the
  // target loses 3; without a target it is mara again if she is in npcEventsDic_, because AddTo
  // has made her current.
  for (auto& entry : Split(row->sensibility_change(), ';')) {
    auto parts = Split(entry, ',');
    if (parts.size() < 3) continue;
    if (parts[0].empty()) {
      if (!targetId.empty()) currentNpcId_ = targetId;
      parts[0] = currentNpcId_;
    }
    ChangeStored(parts[0], Ex::ParseInt(parts[1]), parts[2]);
  }
  // Comes after the entries, because the tip names currentNpcId_, which they may have changed.
  if (row->ifnotice() == 1) ShowTips(row->notice_content());
}

void SensibilityEventManager::ChangeStored(const std::string& key, int32 type, const std::string& value) {
  enum ChangeType : int32 { Addition = 1, Subtraction, Replace, AddRange };
  const std::string current = GetEventSign(key);
  const int32 points = Ex::ParseInt(value);
  switch (type) {
    case Addition:
    case Subtraction: AddTo(key, type == Addition ? points : -points, points); return;
    case Replace: return SaveEventSign(key, value);
    case AddRange:
      if (current.find(value) != std::string::npos) break;
      // The first value stands alone and later ones follow a comma: "a", then "a,b".
      return SaveEventSign(key, current.empty() ? value : current + "," + value);
    default: break;
  }
  SaveEventSign(key, current);
}

// The sign gets the change alone and the map the total: with a basic 10, a sign "5" and 3 points,
// 8 is saved and 18 cached. A key that is nobody's id is still counted in its sign, but has no
// ranks, talks or friends.
void SensibilityEventManager::AddTo(const std::string& npcId, int32 points, std::optional<int32> spread) {
  const int32 stored = Ex::ParseInt(GetEventSign(npcId)) + points;
  if (auto* npc = npcEventsDic_.Find(npcId)) {
    if (spread) currentNpcId_ = npcId;
    const int32 before = npc->SenbilityNum, total = stored + npc->BasicSenbility, rank = RankOf(*npc, total);
    if (total != before) {
      const std::string sign = kReached + npcId + std::to_string(rank);
      if (std::abs(rank) >= std::abs(spread ? total : before) && GetEventSign(sign) != "1") SaveEventSign(sign, "1");
      // Has to precede CollectSpecialEvents, which works out the rank from it.
      npc->SenbilityNum = total;
      CollectSpecialEvents(*npc);
    }
    if (spread) SpreadTo(npcId, *spread);
  }
  SaveEventSign(npcId, std::to_string(stored));
}

void SensibilityEventManager::SpreadTo(const std::string& npcId, int32 points) {
  for (auto& row : DataManager::Instance()->GetNPCRelationshipById(npcId)) {
    // Rounded up: weight 2 and 4 points give 8 / 5 = 1.6, thus 2, while -1.6 becomes -1.
    const int32 share = ToInt(std::ceil(row->weight() * static_cast<float>(points) / 5));
    for (auto& other : Split(row->relationship(), ',')) {
      // The nullopt ends the chain here; two friends who list each other would otherwise call each
      // other without end.
      if (npcEventsDic_.contains(other))
        AddTo(other, share, std::nullopt);
      else
        Logger::Error(kChannel, "Nobody of the story is called ", other);
    }
  }
}

void SensibilityEventManager::ShowTips(const std::string& tips) const {
  // Stays empty without a current person, and {0} is then replaced by nothing.
  std::string name;
  if (auto row = currentNpcId_.empty() ? nullptr : DataManager::Instance()->GetNPCSensibilityById(currentNpcId_)) {
    if (auto screen = GameUIRoots::Get<PlotDialogScreen>()) screen->SetHeadAndName(row->icon_res(), row->name_id());
    name = GetUIText(row->name_id());
  }
  UISuspendTextMgr::PushCommonTipText(Replace(GetUIText(tips), "{0}", name));
}

// ---- Conditions

bool SensibilityEventManager::CheckRole_JobCds(int32 id) const { return id == -1 || id == Store()->RoleJob(); }

bool SensibilityEventManager::CheckSensibilityCds(int32 id) const {
  if (auto row = DataManager::Instance()->GetSensibilityCdsById(id)) return CheckSensibilityCds(row);
  Logger::Error(kChannel, "There is no condition of affection " + std::to_string(id));
  return false;
}

bool SensibilityEventManager::CheckSensibilityCds(Ptr<Data::SensibilityCds> row) const {
  if (!row) {
    Logger::Error(kChannel, "A condition of affection is missing");
    return false;
  }
  // The first instance must be passed and the second, if given, must not be: "12,15" holds from
  // passing 12 until 15 is passed.
  if (!row->level_need().empty()) {
    auto isPassed = [](const std::string& id) {
      const int32 instance = Ex::ParseInt(id);
      // Id 0 counts as passed without asking the store, so a leading 0 sets no lower bound.
      return instance == 0 || Store()->IsInstancePass(instance, 1);
    };
    const auto levels = Split(row->level_need(), ',');
    if (!isPassed(levels[0]) || (levels.size() > 1 && isPassed(levels[1]))) return false;
  }
  // All entries have to hold. "mara,20" asks for at least 20; with three parts the first picks the
  // comparison, so "4,mara,tom" asks that mara's number is at most tom's. Entries of another
  // length or with an unknown comparison hold.
  for (auto& entry : Split(row->sensibility_need(), ';')) {
    const auto parts = Split(entry, ',');
    auto feels = [&](size_t part) { return GetSensibility(parts[part]); };
    auto number = [&](size_t part) { return Ex::ParseInt(parts[part]); };
    bool holds = true;
    if (parts.size() == 2) {
      holds = feels(0) >= number(1);
    } else if (parts.size() == 3) {
      switch (number(0)) {
        case 1: holds = feels(1) >= number(2); break;
        case 2: holds = feels(1) >= feels(2); break;
        case 3: holds = feels(1) <= number(2); break;
        case 4: holds = feels(1) <= feels(2); break;
        // 5 and 6 compare the signs as texts, so "05" differs from "5".
        case 5: holds = GetEventSign(parts[1]) == parts[2]; break;
        case 6: holds = GetEventSign(parts[1]) == GetEventSign(parts[2]); break;
        default: break;
      }
    }
    if (!holds) return false;
  }
  return true;
}

// ---- Talks

bool SensibilityEventManager::IsTrigger(const std::string& npcId) const {
  const auto* npc = npcEventsDic_.Find(npcId);
  // Somebody unknown counts as done, which also keeps EndTalk and its at() away from ids that have
  // no entry.
  return !npc || npc->IsTrigger;
}

// A waiting special talk goes first; only without one is a normal talk drawn at random from the
// rank reached.
bool SensibilityEventManager::TriggerSensilityEvent(const std::string& npcId, Action<> ended, Action<> started) {
  currentNpcId_ = npcId;
  auto* npc = npcEventsDic_.Find(npcId);
  if (!npc) return false;
  if (!npc->SpecialEvent.empty()) {
    PlaySpecial(npcId, ended, started);
    return true;
  }
  const auto* ranks = normalEventDic_.Find(npc->NpcType);
  if (!ranks) return false;
  // The highest rank that his favour has reached; below 0 the lowest.
  const int64 favour = npc->SenbilityNum;
  const Events* events = nullptr;
  int64 reached = 0;
  // A positive product means the same side of 0, so a favour or a rank of 0 matches nothing; int64
  // keeps it from overflowing. A favour of 25 with ranks -10, 10, 20 and 30 ends at 20.
  for (auto& [rank, talks] : *ranks)
    if (favour * rank > 0 && std::abs(rank) <= std::abs(favour) && std::abs(rank) > reached) {
      reached = std::abs(rank);
      events = &talks;
    }
  if (!events) return false;
  // The list has at least one row, as Init makes lists only by adding to them.
  const auto& row = (*events)[static_cast<size_t>(Random::Range(0, static_cast<int32>(events->size())))];
  RecordSensibilityEvent(npcId, std::to_string(row->ploat_id()));
  auto end = [this, npcId, ended] {
    ended();
    if (!IsTrigger(npcId)) EndTalk(npcId);
  };
  StartPlotEvent(row->ploat_id(), npcId, end, started);
  return true;
}

bool SensibilityEventManager::MainCityTriggerSensilityEvent() {
  for (auto& [npcId, npc] : npcEventsDic_) {
    if (npc.SpecialEvent.empty()) continue;
    PlaySpecial(std::string(npcId));
    return true;
  }
  return false;
}

void SensibilityEventManager::PlaySpecial(const std::string& npcId, Action<> ended, Action<> started) {
  auto& events = npcEventsDic_.at(npcId).SpecialEvent;
  // Read before the erase takes the row out of the list; the closure below needs only the number.
  const int32 plot = events.front()->ploat_id();
  events.erase(events.begin());
  RecordSensibilityEvent(npcId, std::to_string(plot));
  auto end = [this, npcId, plot, ended] {
    ended();
    // Saved only at the end, so a dialogue broken off earlier leaves no sign and can be collected
    // again.
    SaveEventSign(kPlayed + std::to_string(plot), "1");
    EndTalk(npcId);
  };
  StartPlotEvent(plot, npcId, end, started);
}

// The mark comes first because the count reads it, and the message last so that listeners find
// both up to date.
void SensibilityEventManager::EndTalk(const std::string& npcId) {
  npcEventsDic_.at(npcId).IsTrigger = true;
  CheckCoontaisSensilityEvent();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_SpecialEventLoadSuccess, 0);
}

void SensibilityEventManager::RecordSensibilityEvent(const std::string& npcId, const std::string& plotId) {
  sensibilityEventLog_.push_back(npcId + ":" + plotId);
}
void SensibilityEventManager::AddNewSenibilityEventLog(bool isLevelUp, bool isFriend, const std::string& npcId,
                                                       int32 val) {
  sensiblityLogList_.push_back({isLevelUp, isFriend, npcId, val});
}

void SensibilityEventManager::StartPlotEvent(int32 plotId, const std::string& npcId, Action<> ended, Action<> started) {
  Logger::Warn(kChannel, "Dialogue " + std::to_string(plotId) + " with NPC " + npcId);
  // When the dialogue is refused, neither `started` nor `ended` is called.
  if (PlotManager::IsPlotting || PlotManager::IsSimplePlotting)
    return Logger::Error(kChannel, "A dialogue can't start: another one is running");
  auto talk = GameUIRoots::Get<NPCFuncScreen>();
  if (talk) talk->ShowNpcTalkUI(false);
  PlotManager::TriggerPlot(
      plotId,
      [this, talk, ended] {
        // The screen is back before `ended` runs, so the callback finds it as it was before the
        // talk.
        if (talk) talk->ShowNpcTalkUI(true);
        ended();
        LoadMonster();  // its talk follows this one
      },
      started);
}

// One a run. Its talk begins once it stands there.
void SensibilityEventManager::LoadMonster() {
  if (isLoadMonster_ || monsterEventsQueue_.empty()) return;
  // Stays up until ClearAllTrigger, which is what keeps a second monster away.
  isLoadMonster_ = true;
  const std::string npcId = monsterEventsQueue_.front();
  monsterEventsQueue_.pop_front();
  auto& npc = npcEventsDic_.at(npcId);
  npc.isInQueue = false;
  if (npc.modelPath.empty()) return;
  ResourceManager::Instance()->LoadResource(npc.modelPath, [this, npcId](Shared<ResLoadParams>, Handle<Object> loaded) {
    // Found anew by its id, because the loading may end after LoadMonster has returned.
    auto& npc = npcEventsDic_.at(npcId);
    const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(npc.navRefrashId);
    // Without a model or a place nothing is copied, but the talk below is tried all the same.
    if (auto model = loaded.As<SceneObject>(); model && !places.empty())
      npc.monster = model->Copy(places[0]->Position(), places[0]->Rotation());
    TriggerSensilityEvent(npcId);
  });
}

void SensibilityEventManager::CheckCoontaisSensilityEvent() {
  constainsSensibilityEvent_ = false;
  for (auto& [npcId, npc] : npcEventsDic_)
    if (npc.NpcType == kSpecial && !npc.IsTrigger) constainsSensibilityEvent_ = true;
}

// Starts a new run: everybody may talk again and one more monster may load. The flag for special
// talks goes up without a count, until CheckCoontaisSensilityEvent works it out.
void SensibilityEventManager::ClearAllTrigger() {
  for (auto& [npcId, npc] : npcEventsDic_) npc.IsTrigger = false;
  isLoadMonster_ = false;
  constainsSensibilityEvent_ = true;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_SpecialEventLoadSuccess, 0);
}
