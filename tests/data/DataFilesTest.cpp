/*
 * Checks where data files are looked up and how tables are found by their XML names. The fixture
 * points the writable folder to a temporary one, and the files map of its base class plays the
 * bundle.
 */
#include "data/DataFiles.h"

#include <filesystem>

#include "app/AppGlobal.h"
#include "core/Xml.h"
#include "data/Tables.h"
#include "data/data_foe.pb.h"
#include "engine/files/Files.h"
#include "engine/scene/Device.h"

namespace {

struct DataFiles : TablesTest {
  DataFiles() { Device::persistentPath = std::filesystem::temp_directory_path() / ("data" + std::to_string(getpid())); }
  ~DataFiles() override {
    // The folder has to go before the path is put back; the other way round this would delete the
    // real writable folder.
    std::filesystem::remove_all(Device::persistentPath);
    Device::persistentPath = home;
  }
  // Initialized before the constructor's body runs, so it still gets the path from before the
  // change.
  const std::string home = Device::persistentPath;
};

TEST_F(DataFiles, FromTheBundleOtherwiseFromTheWritableFolder) {
  // Bundle names are in lower case below "assets", so a request for A.xml finds a.xml here. A.xml
  // is in the folder too, but the bundle goes first; B.xml is only in the folder.
  files["assets/data/xml/a.xml"] = "<bundle/>";
  std::filesystem::create_directories(CommonVariable::PERSISTENT_DATA_PATH() + "/data/xml");
  ReplaceFile(CommonVariable::PERSISTENT_DATA_PATH() + "/data/xml/A.xml", "<folder/>");
  ReplaceFile(CommonVariable::PERSISTENT_DATA_PATH() + "/data/xml/B.xml", "<folder/>");
  auto root = [](const char* path) {
    XmlDocument document;
    CommonUtil::LoadXml(document, path);
    return document.Root() ? document.Root().Name() : "";
  };
  EXPECT_EQ(root("/data/xml/A.xml"), "bundle");
  EXPECT_EQ(root("/data/xml/B.xml"), "folder");
  EXPECT_EQ(root("/data/xml/none.xml"), "");
}

TEST_F(DataFiles, MessagesAreNamedByTheirXml) {
  Data::Foe foe;
  foe.set_id(5);
  files["assets/data/xml/foe.bytes"] = foe.SerializeAsString();
  files["assets/data/xml/bad.bytes"] = "no message";
  // The caller asks for the .xml name and gets the .bytes file beside it, parsed as a message.
  EXPECT_EQ(CommonUtil::LoadBin<Data::Foe>("/data/xml/foe.xml")->id(), 5);
  Console::Recording log;
  EXPECT_THROW(CommonUtil::LoadBin<Data::Foe>("/data/xml/bad.xml"), Abandon);
  try {
    CommonUtil::loadBin("/data/none");
    FAIL();
  } catch (const Abandon& failure) {
    // When nothing is found, the error names the path in the writable folder.
    EXPECT_EQ(failure.what(), CommonVariable::PERSISTENT_DATA_PATH() + "/data/none not exist");
  }
}

}  // namespace
