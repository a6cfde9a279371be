// Content that comes while the player is already there.
#include <cmath>

#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"

namespace {

PlatformInteraction& Sdk() { return *PlatformInteraction::Instance(); }
// True while a small package still lacks some of its content. The three methods that steer the
// download do nothing otherwise.
bool IsComing() { return Sdk().IsSmallPkg() && !Sdk().IsSmallPackageDownloadFinished(); }

}  // namespace

void ProxyUser::openSmallPackageDownload() {
  if (!IsComing()) return;
  Sdk().OpenSmallPackageDownload();
  // The flag is 1 after opening and 2 after closing. It keeps its value when nothing is left to
  // download.
  SmallPackageDownloadingFlag = 1;
}
void ProxyUser::closeSmallPackageDownload() {
  if (!IsComing()) return;
  Sdk().CloseSmallPackageDownload();
  SmallPackageDownloadingFlag = 2;
}
void ProxyUser::startFastDownload() {
  if (IsComing()) Sdk().StartFastDownload();
}

int32 ProxyUser::GetSmallPackageDownloadPercentInt() const {
  const int64 total = Sdk().GetSmallPackageTotalSize();
  // The current size is capped at the total, so the result stays within 0 and 100, and a total of
  // 0 gives 0 instead of a division by zero. Multiplying first keeps the fraction: 150 of 400 is
  // 15000 / 400 = 37.
  return total ? static_cast<int32>(std::min(Sdk().GetSmallPackageCurrentDlSize(), total) * 100 / total) : 0;
}

bool ProxyUser::isSmallPackageDownloadEnd() const {
  return Sdk().GetSmallPackageCurrentDlSize() >= Sdk().GetSmallPackageTotalSize();
}

std::string ProxyUser::GetSmallPackageDownloadProgressDes() const {
  const int64 total = Sdk().GetSmallPackageTotalSize();
  if (total == 0) return "0/0";
  return "[f5f3de]" + ByteToShowStage(std::min(Sdk().GetSmallPackageCurrentDlSize(), total)) + "[-]/" +
         ByteToShowStage(total) + " (" + std::to_string(GetSmallPackageDownloadPercentInt()) + "%) ";
}

std::string ProxyUser::ByteToShowStage(int64 bytes) {
  if (bytes < 1024) return std::to_string(bytes) + "B";
  // The stage is both the power of 1024 and the index of the unit. 1536 bytes are stage 1: 1536 /
  // 1024 = 1.5, shown as "1.50KB". From 1 << 30 on it stays at GB.
  const int32 stage = bytes < 1 << 20 ? 1 : bytes < 1 << 30 ? 2 : 3;
  const float share = std::ldexp(static_cast<float>(bytes), -10 * stage);
  char text[32];
  std::snprintf(text, sizeof text, "%.2f", static_cast<double>(share));
  static constexpr const char* units[] = {"", "KB", "MB", "GB"};
  return std::string(text) + units[stage];
}
