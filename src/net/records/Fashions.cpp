/*
 * Edits and queries the list in a fashion message that pairs a job with the weapon states it is
 * worn in. Adding rewrites a job's states, removing takes out one or all, and the query goes
 * through the job's entries until one fits. Entries whose states are gone stay in the list.
 */
#include "net/records/Fashions.h"

#include <algorithm>

#include "com/com_item.pb.h"

using Proto::Com::FashionNetInfo;
using Proto::Com::FashionWearInfo;

namespace {
FashionWearInfo* FindWear(FashionNetInfo& fashion, int32 jobId) {
  for (auto& wear : *fashion.mutable_wearinfo())
    if (wear.job_id() == jobId) return &wear;
  return nullptr;
}
}  // namespace

void AddWearInfo(FashionNetInfo& fashion, const std::vector<int32>& wearJobList, int32 wearStatus) {
  for (int32 jobId : wearJobList) {
    auto* wear = FindWear(fashion, jobId);
    if (!wear) wear = fashion.add_wearinfo();
    wear->set_job_id(jobId);
    // The new state replaces the old ones: an entry with {1} that is given 2 ends as {2}.
    wear->clear_status_list();
    if (wearStatus != 0) {
      wear->add_status_list(wearStatus);
    } else {
      wear->add_status_list(1);
      wear->add_status_list(2);
    }
  }
}

void RemoveWearInfo(FashionNetInfo& fashion, const std::vector<int32>& wearJobList, int32 wearStatus) {
  for (int32 jobId : wearJobList) {
    auto* wear = FindWear(fashion, jobId);
    if (!wear) continue;
    auto& states = *wear->mutable_status_list();
    auto state = std::find(states.begin(), states.end(), wearStatus);
    if (wearStatus == 0)
      states.Clear();
    else if (state != states.end())
      states.erase(state);
  }
}

bool RemoveWearinfo(FashionNetInfo& fashion, int32 jobId, int32 status) {
  for (auto& wear : *fashion.mutable_wearinfo()) {
    if (wear.job_id() != jobId) continue;
    auto& states = *wear.mutable_status_list();
    if (status == 0) {
      states.Clear();
      // False even if states were cleared: only the removal of one named state counts as a hit.
      return false;
    }
    auto state = std::find(states.begin(), states.end(), status);
    // A job can have several entries, such as {1} and {2}; taking off 2 has to pass over the
    // first.
    if (state == states.end()) continue;
    states.erase(state);
    return true;
  }
  return false;
}

bool IsCurrentStateWear(const FashionNetInfo& fashion, int32 jobId, int32 wearStatus) {
  return std::any_of(fashion.wearinfo().begin(), fashion.wearinfo().end(), [&](const FashionWearInfo& wear) {
    auto& states = wear.status_list();
    if (wear.job_id() != jobId) return false;
    // An entry left with no states doesn't count as worn.
    return wearStatus == 0 ? !states.empty() : Has(states, wearStatus);
  });
}
