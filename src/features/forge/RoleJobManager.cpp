#include "features/forge/RoleJobManager.h"

#include "data/DataManager.h"
#include "data/data_job_change.pb.h"

std::string RoleJobManager::GetAnimCtrPrefabName(int32 jobId, const std::string& groupName, int32 skillType) {
  const int32 job = DataManager::Instance()->GetJobChangeByIDJOB(jobId, skillType)->other_job_id();
  if (job > 1098) return "";
  const std::string number = std::to_string(job - 1000);
  return (number.size() < 2 ? "role0" : "role") + number + "_" + groupName + "_pf";
}
