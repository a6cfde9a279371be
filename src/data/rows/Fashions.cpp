/*
 * Answers questions about fashion rows: who may wear one, which two clash, and which asset path or
 * colour a row stands for. Lists inside a row's texts come through Numbers, which parses each
 * distinct text once.
 */
#include "data/rows/Fashions.h"

#include <algorithm>

#include "com/com_item.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_job_change.pb.h"
#include "data/rows/Texts.h"

Proto::Com::FashionType FashionTypeOf(const Data::FashionInfo& row) {
  return static_cast<Proto::Com::FashionType>(row.fashion_type());
}

bool IsAbleWear(const Data::FashionInfo& row, int32 jobId, int32 status) {
  // Status 0 skips this check and a limit of "0" fits every state. Otherwise the text must equal
  // the number, so "2" lets in status 2 but not 1.
  if (status != 0 && row.state_limit() != "0" && row.state_limit() != std::to_string(status)) return false;
  auto& jobs = Numbers(row.job_limit(), ',');
  return Has(jobs, jobId);
}

bool HideEachOther(const Data::FashionInfo& a, const Data::FashionInfo& b) {
  using namespace Proto::Com;
  const auto one = FashionTypeOf(a), other = FashionTypeOf(b);
  return one == other || (one == FT_Helmet && other == FT_Hair) || (one == FT_Hair && other == FT_Helmet);
}

std::string GetRealFashionPath(const Data::FashionInfo& row, const Data::JobChange& jobInfo) {
  if (row.fashion_type() == 4) {  // clothes are cut for the job's style
    if (jobInfo.job() == 0) return row.fashion_path_0();
    if (jobInfo.job() == 1) return row.fashion_path_1();
    if (jobInfo.job() == 2) return row.fashion_path_2();
  }
  // Clothes for a job value outside 0 to 2 end up here too.
  return jobInfo.id() == 1006 && !row.fashion_path_yst().empty() ? row.fashion_path_yst() : row.fashion_path();
}

Color FashionColor(const Data::FashionInfo& row) {
  auto& parts = Numbers(row.fashion_path(), ',');
  // A text with fewer than three parts, such as a path, gives white instead of reading past the
  // end of the list.
  if (parts.size() < 3) return Color::white;
  return {static_cast<float>(parts[0]) / 255, static_cast<float>(parts[1]) / 255, static_cast<float>(parts[2]) / 255};
}
