/*
 * Writes emission records to XML, reads them back and packs them into binary files. Saving puts a
 * .bin with the serialized record next to the XML, and ConvertAll makes the same from the XML
 * files of a folder. The tests work on real files in a temporary folder that the fixture creates
 * and removes around each test.
 */
#include "battle/action/editor/EmissionFiles.h"

#include <google/protobuf/text_format.h>
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/files/Files.h"
#include "xml_data/data_XoqEmissionData.pb.h"
#include "xml_data/data_XoqEmissionGroupData.pb.h"

namespace {

struct EmissionFilesTest : testing::Test {
  EmissionFilesTest() { std::filesystem::create_directories(folder); }
  ~EmissionFilesTest() override { std::filesystem::remove_all(folder); }
  // A text that doesn't parse marks the test as failed but still returns the record, perhaps half
  // filled.
  template <class Record>
  static Record Parse(const char* text) {
    Record record;
    EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &record));
    return record;
  }
  template <class Record>
  static void ExpectSame(const Record& a, const Record& b) {
    EXPECT_TRUE(google::protobuf::util::MessageDifferencer::Equals(a, b)) << b.DebugString();
  }
  // The path is built from the folder, so the folder has to be declared first. Both are set before
  // the constructor's body creates the directory.
  const std::string folder = testing::TempDir() + "emissions/", path = folder + "bolt.xml";
};

TEST_F(EmissionFilesTest, KeepWhatTheXmlCanSay) {
  // The fractions have no more than one decimal, so the comparison after the round trip can be
  // exact.
  auto bolt = Parse<Data::XoqEmissionData>(
      "name: 'bolt' hurtID: 3 existTime: 2.5 deltaPosY: 0.5 deltaPosZ: -1 emissionType: SOUL_HP appearType: ENERMY "
      "IsHurtReturn: true backTriggerType: BackByHit skeletonPos: 'hand' AddBuffArea: true "
      "BuffAreaItemData { areaName: 'fire' areaType: Cube camp: CampFRIENDLY areaX: 2 buffID: 4 onlyAddSelf: true } "
      "attackArea { radiusX: 1.5 radiusY: 1 areaType: 1 isUseAdditivePos: true } unattackArea { deltaPosX: 1 } "
      "disappear { type: ATTACK_FLOOR effectName: 'dust' } disappear { type: Attack_LAUNCHER } "
      "flyingSpeed { isTracking: true acceleSpeed: 3 offsetAngleY: 90 } otherEmissions { emissionID: 'spark' "
      "startTime: 1 }");
  EmissionFiles::SaveXML(bolt, path);
  ExpectSame(bolt, *EmissionFiles::EmissionFromXML(path));
  EXPECT_EQ(*ReadFile(folder + "bolt.bin"), bolt.SerializeAsString());

  // The XML keeps one decimal, so 0.26 comes back as 0.3. Without its block the camp reads as
  // CampENERMY, not as the CampFRIENDLY saved before under the same path.
  bolt.set_deltaposy(0.26f);
  bolt.clear_buffareaitemdata();
  EmissionFiles::SaveXML(bolt, path);
  const auto read = EmissionFiles::EmissionFromXML(path);
  EXPECT_FLOAT_EQ(read->deltaposy(), 0.3f);
  EXPECT_EQ(read->buffareaitemdata().camp(), Data::CampENERMY);
}

TEST_F(EmissionFilesTest, AWholeFolderIsPacked) {
  const auto volley = Parse<Data::XoqEmissionGroupData>(
      "name: 'volley' attackDifEnemy: true randomCount: 2 datalist { emissionName: 'bolt' startTime: 0.5 }");
  EmissionFiles::SaveXML(volley, path);
  // SaveXML has already written this file; once it is removed, only ConvertAll can bring it back.
  std::filesystem::remove(folder + "bolt.bin");
  ReplaceFile(folder + "info.xml", "<info/>");
  ReplaceFile(folder + "broken.xml", "<Emission duration='long'/>");
  ReplaceFile(folder + "shapeless.xml", "<Emission><attackArea><i areaType='round'/></attackArea></Emission>");
  EmissionFiles::ConvertAll(folder);
  // The output is named after the file, not after the record's name 'volley', and a group is
  // recognised although the file is called bolt.xml. The info list, the duration that is no number
  // and the unknown area type leave no .bin, and don't keep this one from being made.
  EXPECT_EQ(*ReadFile(folder + "bolt.bin"), volley.SerializeAsString());
  EXPECT_FALSE(ReadFile(folder + "info.bin"));
  EXPECT_FALSE(ReadFile(folder + "broken.bin"));
  EXPECT_FALSE(ReadFile(folder + "shapeless.bin"));
}

}  // namespace
