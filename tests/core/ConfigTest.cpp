/*
 * Checks which of two sources the game's configuration is read from, and pins the exact text of
 * some key constants.
 */
#include "core/LuaFileUtil.h"
#include "core/config/GameConfig.h"
#include "core/keys/SignValueConst.h"
#include "core/keys/UIPictureConst.h"
#include "core/keys/UITextConst.h"
#include "engine/scene/Device.h"

namespace {

struct Files : LocalFilePath {
  std::string path = Device::persistentPath + "/config";
  std::string GetLocalConfigFilePath() override { return path; }
  std::string GetConfigFromResource() override { return "shipped"; }
};

TEST(GameConfig, TheLocalFileComesFirst) {
  Files files;
  EXPECT_EQ(GameConfigRepository::LoadBytes(files), "shipped");
  // An empty file still counts as present, so "shipped" is no longer used.
  LuaFileUtil::CreateFile(files.path, "");
  EXPECT_EQ(GameConfigRepository::LoadBytes(files), "");
}

TEST(KeyCatalogues, MostKeysAreTheirNames) {
  EXPECT_STREQ(UITextConst::uiFunctionPurchase, "uiFunctionPurchase");
  // The tab belongs to the key, as does the space in the next one; lookups need the exact text.
  EXPECT_STREQ(UITextConst::uiShortcutButton_Up, "uiShortcutButton_Up\t");
  EXPECT_STREQ(UIPictureConst::Btn_CJJS, "Btn _CJJS");
  EXPECT_STREQ(SignValueConst::GuideStep, "GuideStep");
}

}  // namespace
