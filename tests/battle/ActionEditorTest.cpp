/*
 * Takes action files through the editor and back: loading turns the XML into a tree of scene
 * objects, and saving writes that tree out again. The first test then hands the result to the
 * game's own loader, so both readers have to agree on the format. Input comes from the in-memory
 * files map, while saved files go to a temporary folder that the fixture creates and removes.
 */
#include "battle/action/editor/XoqActionEditor.h"

#include <filesystem>

#include "battle/action/XoqActionEventManager.h"
#include "battle/action/editor/ActionEventBase.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "tests/data/Tables.h"

namespace {

constexpr const char* kFile = R"xml(<actionEditor beHittedRadius="0.5" Version="1.0.1">
  <virtualPoint><vpItem name="hand" parentTransformName="hero/Bip001" deltaPos="(0,1.26,0)"/></virtualPoint>
  <getHitArea><ghaItem name="body" parentTransformName="hero" deltaPos="(0,0,0)" radius="0.6"/></getHitArea>
  <events>
    <eventItem name="attack">
      <actionEventItem name="swing" eventType="PLAY_SOUND" startNormalTime="0.25" endNormalTime="1" level="0"
          anotherParam="" soundID="0" soundName="swing" soundParamName=""/>
      <actionEventItem name="cut" eventType="ADD_ATTACK_AREA" startNormalTime="0.3" endNormalTime="0.5" level="0"
          anotherParam="" parentTransformName="body" isFollowParent="True" hurtID="1" hitDirectionParent="body"
          hitDeltaEluAngle="(0,0,0)">
        <points><pointItem deltaPos="(0,1,1.2)" rotateAngle="(0,0,0)" radius="1.2"/></points>
      </actionEventItem>
    </eventItem>
  </events>
</actionEditor>)xml";

struct ActionEditorTest : TablesTest {
  ActionEditorTest() {
    std::filesystem::create_directories(folder);
    // Keys in this map are lower case and begin with assets, whereas the editor is given
    // /data/xml/ActionDatas/rat.xml; the lookup has to bridge the two.
    files["assets/data/xml/actiondatas/rat.xml"] = kFile;
  }
  ~ActionEditorTest() override { std::filesystem::remove_all(folder); }
  const std::string folder = testing::TempDir() + "actions/";
};

TEST_F(ActionEditorTest, WhatItWritesTheGameReads) {
  auto editor = SceneObject::Create("editor")->Add<XoqActionEditor>();
  editor->LoadXML("/data/xml/ActionDatas/rat.xml");
  EXPECT_EQ(editor->object->name, "rat");
  ASSERT_TRUE(editor->object->Find("events/attack/cut"));
  auto swing = editor->object->Find("events/attack/swing")->Get<ActionEventBase>();
  EXPECT_EQ(swing->eventType, ActionEventType::PLAY_SOUND);
  // The editor keeps attributes as text, so a change is made in the map and becomes a number only
  // when the game loads the file.
  swing->data["startNormalTime"] = "0.75";
  editor->SaveXML(folder + "mouse.xml");

  const std::string written = *ReadFile(folder + "mouse.xml");
  // Vectors are written with one decimal, so 1.26 becomes 1.3. A file that is loaded and saved
  // again can lose precision.
  EXPECT_NE(written.find("deltaPos=\"(0.0, 1.3, 0.0)\""), std::string::npos) << written;
  // The source has no such element; the editor adds it when it saves.
  EXPECT_NE(written.find("<colliderArea"), std::string::npos);
  files["assets/data/xml/actiondatas/mouse.xml"] = written;
  XoqActionEventManager::LoadData("mouse", XoqActionEventManager::PathOf("mouse"));
  auto actions = XoqActionEventManager::GetRoleActionData("mouse");
  ASSERT_EQ(actions.ActionEvents["attack"]->size(), 2u);
  // Events keep their order in the file: swing comes first with its changed start, then cut.
  EXPECT_FLOAT_EQ(actions.ActionEvents["attack"]->at(0)->startNormalTime, 0.75f);
  EXPECT_EQ(actions.ActionEvents["attack"]->at(1)->eventType, ActionEventType::ADD_ATTACK_AREA);
}

TEST_F(ActionEditorTest, ReadsWhatIsNotYetComplete) {
  // Without the attribute the event must still be loaded, with hurtID filled in as 0.
  files["assets/data/xml/actiondatas/draft.xml"] = Replace(kFile, " hurtID=\"1\"", "");
  auto editor = SceneObject::Create("editor")->Add<XoqActionEditor>();
  editor->LoadXML("/data/xml/ActionDatas/draft.xml");
  ASSERT_TRUE(editor->object->Find("events/attack/cut"));
  EXPECT_EQ(editor->object->Find("events/attack/cut")->Get<ActionEventBase>()->data.Or("hurtID"), "0");
}

TEST_F(ActionEditorTest, OtherVersionsStayEmpty) {
  files["assets/data/xml/actiondatas/old.xml"] = Replace(kFile, "1.0.1", "1.0.0");
  auto editor = SceneObject::Create("editor")->Add<XoqActionEditor>();
  // A child from earlier work shows that loading clears the tree even when the version does not
  // match.
  SceneObject::Create("before", editor->object);
  editor->LoadXML("/data/xml/ActionDatas/old.xml");
  EXPECT_EQ(editor->object->ChildCount(), 0u);
  // With nothing loaded, saving must not create a file, so an empty tree cannot replace existing
  // data.
  editor->SaveXML(folder + "old.xml");
  EXPECT_FALSE(ReadFile(folder + "old.xml"));
}

}  // namespace
