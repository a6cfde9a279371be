/*
 * Joins the persistent folder, "/AssetBundles/" and the platform name into the folder for
 * downloads.
 */
#include "content/patch/PatchFolders.h"

#include "core/Util.h"
#include "engine/scene/Device.h"

std::string PatchFolders::RelativePath() { return "/AssetBundles/" + Utility::GetPlatformName(); }
std::string PatchFolders::sDestfolder() { return Device::persistentPath + RelativePath(); }
