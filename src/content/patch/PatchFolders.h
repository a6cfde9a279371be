#pragma once
#include <string>

// Where content and its updates lie, and what their files are called. Folders have no slash at the end.
struct PatchFolders {
  static constexpr const char* AppInfo = "/appinfo.txt";  // version of the resources, a whole number
  static constexpr const char* PatchInfo = "/PatchInfo.txt";
  static constexpr const char* PatchedInfo = "/patchedinfo.txt";
  static constexpr const char* downLoadedInfo = "/downLoadedInfo.txt";
  static constexpr const char* ChannelParams = "/ChannelParams.txt";
  static std::string RelativePath();  // of bundles, in both folders
  static std::string sDestfolder();   // where downloads go
  static std::string PersistentPatchedInfo() { return sDestfolder() + PatchedInfo; }
  static std::string loadedInfoPath() { return sDestfolder() + downLoadedInfo; }
};
