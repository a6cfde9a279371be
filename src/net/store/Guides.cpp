/*
 * Tracks which tutorial rings are finished, waiting or running, and moves the running one from
 * step to step. CurrentGuide holds the working state: the two lists of rings, and the current ring
 * with its step, where steps count from 1 and ring 0 means that none runs. HandleGuideInfos fills
 * it from the server, CheckInterruptGuides adds rings whose predecessor is done, ScheduleRing
 * picks the one to run and CheckNxtGuideStep advances it. Reports go through SetGuideInfoChange,
 * which also updates the role record, so several checks that look like plain questions can end a
 * ring.
 */
#include "com/com_role.pb.h"
#include "com/com_social.pb.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_guide.pb.h"
#include "features/guide/GuideMgr.h"
#include "features/guide/GuideTypes.h"
#include "features/quests/QuestNetInfo.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"

// Rings of the tutorial. The role record at the server is the lasting copy: what must outlast the run is reported.

namespace {

// One ring can be added from two places in a row: CheckNxtGuideStep adds what SetGuideInfoChange
// may just have added.
void Add(std::vector<int32>& rings, int32 ring) {
  if (!Has(rings, ring)) rings.push_back(ring);
}

}  // namespace

void NetDataMgr::HandleGuideInfos(const std::vector<Shared<Proto::Com::GuideInfo>>& guides) {
  std::vector<int32> finished, others;
  for (auto& guide : guides) (guide->finish() ? finished : others).push_back(guide->round());
  // The two lists are replaced together or not at all, so a ring doesn't end up in both.
  if (CurrentGuide.IsDirty(finished)) {
    CurrentGuide.completeRings = std::move(finished);
    CurrentGuide.doingRings = std::move(others);
  }
  // The loop runs over a copy because SetGuideInfoChange may add to completeRings. Rings that the
  // role record already shows as finished return early there and send nothing.
  for (const int32 ring : std::vector(CurrentGuide.completeRings))  // some may have ended on a broken line
    if (auto first = DataManager::Instance()->GetGuideInfoById(ring, 1))
      SetGuideInfoChange(ring, true, first->guide_id());
  if (auto guide = GuideMgr::Instance; guide && !guide->Enabled()) guide->EnableGuide(true);
  CurrentGuide.UpdateCurRing();
}

// A start is reported once for each ring, and so is its end.
void NetDataMgr::SetGuideInfoChange(int32 ring, bool finished, int32 guideId) {
  // Suppose ring 7 is recorded as unfinished. Another start returns without a message, the first
  // end sets the flag and is reported, and a second end returns again. A ring not yet recorded
  // gets a new entry.
  auto& rings = *RoleBaseInfo->mutable_guide_info();
  bool isKnown = false;
  for (auto& guide : rings) {
    if (guide.round() != ring) continue;
    if (guide.finish() || !finished) return;
    guide.set_finish(true);
    isKnown = true;
  }
  if (!isKnown) {
    auto& guide = *rings.Add();
    guide.set_round(ring);
    guide.set_finish(finished);
  }
  if (finished) {
    Add(CurrentGuide.completeRings, ring);
    std::erase(CurrentGuide.doingRings, ring);
  }
  CClientSendMessage::SendGuideInfoChangeNtf(ring, finished, guideId);
}

bool NetDataMgr::CheckNxtGuideStep(const Data::Guide& row, int32& completedRing) {
  auto& guide = CurrentGuide;
  // Whether a row for the next step exists decides the outcome: in a ring of three steps, step 3
  // finds no row 4, so the ring ends.
  if (DataManager::Instance()->GetGuideInfoById(guide.CurrentRing, guide.currentStep + 1)) {
    guide.currentStep++;
    // Called at each advance, but after the first start SetGuideInfoChange drops the repeats.
    if (!Has(guide.completeRings, guide.CurrentRing)) SetGuideInfoChange(row.ring(), false, row.guide_id());
    completedRing = -1;
    return false;
  }
  SetGuideInfoChange(row.ring(), true, row.guide_id());
  // The ring is handed out before CurrentRing is cleared. The lists are corrected here too,
  // because SetGuideInfoChange leaves them alone when the record already had the ring as finished.
  completedRing = guide.CurrentRing;
  std::erase(guide.doingRings, completedRing);
  Add(guide.completeRings, completedRing);
  guide.CurrentRing = 0;
  guide.currentStep = 1;
  return true;
}

// Unfinished means a jump to the given step, with no report. Finished records the ring's end but
// doesn't touch the current ring or step.
void NetDataMgr::ChangeGuideRing(int32 ring, int32 step, int32 guideId, bool finished) {
  auto& guide = CurrentGuide;
  if (!finished) {
    guide.CurrentRing = ring;
    guide.currentStep = step;
    return;
  }
  std::erase(guide.doingRings, ring);
  Add(guide.completeRings, ring);
  SetGuideInfoChange(ring, true, guideId);
}

// The highest ring that may run takes over. Those below an earlier one wait for their event to come again; those that
// have become needless don't.
void NetDataMgr::ScheduleRing(Ptr<Data::Guide> row, Action<> callback) {
  // With 3, 8 and 5 waiting and all allowed, 3 and 8 are kept, 5 is dropped for coming after a
  // higher one, and 8 runs. The loop needs a copy, since CheckGuideFinish can end a ring and so
  // erase it from doingRings.
  const int32 oldRing = CurrentGuide.CurrentRing;
  int32 newRing = 0;
  std::vector<int32> kept;
  for (int32 ring : std::vector(CurrentGuide.doingRings))
    if (ring > newRing && !CheckGuideFinish(ring) && checkGuidePre(ring, RoleBaseInfo->level()))
      kept.push_back(newRing = ring);
  CurrentGuide.doingRings = std::move(kept);
  if (newRing < 1 || newRing == oldRing) return;
  // The callback runs while CurrentRing still names the old ring.
  callback();
  CurrentGuide.CurrentRing = newRing;
  CurrentGuide.currentStep = 1;
  auto data = DataManager::Instance();
  if (auto first = data->GetGuideInfoById(newRing, 1)) SetGuideInfoChange(newRing, false, first->guide_id());
  if (oldRing > 0 && row && row->bforce())  // the player has been led there already
    SetGuideInfoChange(oldRing, true, data->GetGuideInfoByRingId(oldRing).at(0)->guide_id());
}

bool NetDataMgr::checkGuidePre(int32 ring, int32 level) {
  auto row = DataManager::Instance()->GetGuideInfoById(ring, 1);
  return row && checkGuidePre(*row, level);
}
bool NetDataMgr::checkGuidePre(const Data::Guide& row, int32 level) {
  const std::string& param = row.guide_pre_type_param();
  auto isWrong = [&] {
    Console::Error("Wrong precondition of tutorial step " + std::to_string(row.guide_id()));
    return false;
  };
  switch (static_cast<GuidePreType>(row.guide_pre_type())) {
    case GuidePreType::None: return true;
    case GuidePreType::GuidePreType_Level: {
      auto least = ParseNumber<int32>(param);
      return least ? level >= *least : isWrong();
    }
    case GuidePreType::GuidePreType_PreGuide: {
      auto ring = ParseNumber<int32>(param);
      return ring ? Has(CurrentGuide.completeRings, *ring) : isWrong();
    }
    case GuidePreType::GuidePreTtype_Instance:
      if (param.empty()) return isWrong();
      // Pairs of instance and difficulty, as in "101,1;102,2", must all be passed. A pair that
      // can't be read doesn't hold the ring back.
      return std::ranges::all_of(Split(param, ';'), [this](auto& pair) {
        auto parts = Split(pair, ',');
        if (parts.size() != 2) return true;
        auto instance = ParseNumber<int32>(parts[0]), difficulty = ParseNumber<int32>(parts[1]);
        return !instance || !difficulty || IsInstancePass(*instance, *difficulty);
      });
    // The chapter must be equal, not just reached: the condition stops holding once the player
    // moves on.
    case GuidePreType::GuidePreTtype_Partnum: return Ex::ParseInt(param) == QuestInfo()->chapterId;
  }
  return false;
}

// A level that the ring leads to has been passed without it, or what it teaches has been done.
bool NetDataMgr::CheckGuideClose(const Data::Guide& row) {
  constexpr int32 kFirstCore = 12;
  if (row.ring() == kFirstCore && !isLimitState && !SoulCoresOnSkills().empty()) {  // lent ones teach nothing
    SetGuideInfoChange(row.ring(), true, row.guide_id());
    return true;
  }
  if (row.close_level().empty()) return false;
  // One passed level out of the list is enough here, while the precondition above needs them all.
  for (auto& pair : Split(row.close_level(), ';')) {
    auto parts = Split(pair, ',');
    if (parts.size() < 2 || !IsInstancePass(Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1], 1))) continue;
    SetGuideInfoChange(row.ring(), true, row.guide_id());
    return true;
  }
  return false;
}
// A ring without rows counts as finished, so it is never scheduled. Otherwise the check may report
// the ring's end, which changes the lists a caller might be walking.
bool NetDataMgr::CheckGuideFinish(int32 ring) {
  auto rows = DataManager::Instance()->GetGuideInfoByRingId(ring);
  return rows.empty() || CheckGuideClose(*rows[0]);
}

// Those that follow a finished ring, but had no time to begin.
void NetDataMgr::CheckInterruptGuides() {
  auto& guide = CurrentGuide;
  for (auto& [ring, rows] : DataManager::Instance()->GetGuideInfoDictionary()) {
    if (rows.empty() || CheckCurVersionGuideNotOpen(ring) || Has(guide.completeRings, ring) ||
        Has(guide.doingRings, ring))
      continue;
    auto& row = *rows[0];
    if (row.guide_start_type() != static_cast<int32>(GuideStartType::GuideStartType_PreGuide)) continue;
    const auto before = Split(row.guide_start_type_param(), ',');
    // One finished predecessor is enough. CheckGuideClose comes last because it may report an end,
    // which must not happen to a ring that wasn't due.
    if (std::ranges::any_of(before, [&](auto& part) { return Has(guide.completeRings, Ex::ParseInt(part)); }) &&
        !CheckGuideClose(row))
      guide.doingRings.push_back(ring);
  }
}

void NetDataMgr::CheckCurrentStepIfInterrupt(Action<> clearGuide, Action<> updateGuideData, Action<> checkNextStep) {
  auto row = DataManager::Instance()->GetGuideInfoById(CurrentGuide.CurrentRing, CurrentGuide.currentStep);
  if (!row) return;
  switch (static_cast<GuideInterruptType>(row->reset_if_interrupt())) {
    case GuideInterruptType::None: return;
    case GuideInterruptType::AutoFinish: return checkNextStep();
    case GuideInterruptType::Reset:
      if (Has(CurrentGuide.completeRings, row->ring())) return;
      // The state is cleared first and updated last, so updateGuideData sees step 1, and ring 0 if
      // the ring turned out to be needless.
      clearGuide();
      if (CheckGuideFinish(row->ring())) CurrentGuide.CurrentRing = 0;
      CurrentGuide.currentStep = 1;
      updateGuideData();
  }
}

// The ring about gifts of friends: once one has come.
bool NetDataMgr::PushNewGuideRing(int32 ring) {
  if (!std::ranges::any_of(FriendPowerList(), [](auto& other) { return other->send_flag(); })) return false;
  if (Has(CurrentGuide.completeRings, ring)) return false;
  Add(CurrentGuide.doingRings, ring);
  return true;
}
std::vector<Shared<Proto::Com::FriendInfo>> NetDataMgr::FriendPowerList() {
  // Works on a copy, so blocked friends vanish from the answer but stay in mFriendInfoList.
  auto friends = mFriendInfoList;
  std::erase_if(friends, [](auto& other) { return other->is_black(); });
  return friends;
}

void NetDataMgr::UpdateGuideInfo(const Map<int32, std::vector<Ptr<Data::Guide>>>& rings) {
  // After a ring's first row has been reported the ring is complete, and its other rows are
  // skipped.
  for (auto& [ring, rows] : rings)
    for (auto& row : rows)
      if (!Has(CurrentGuide.completeRings, row->ring())) SetGuideInfoChange(row->ring(), true, rows[0]->guide_id());
}
