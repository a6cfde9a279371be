/*
 * Plays lines of dialogue in the common dialog box and reads its label while time advances, to see
 * how a line is typed out, when it goes and that a second line replaces it.
 */
#include "battle/scene/SceneEventHandler.h"
#include "data/data_PlotDialog.pb.h"
#include "engine/ui/Widgets.h"
#include "tests/ui/GameUI.h"
#include "ui/dialogs/CommonDialog.h"

namespace {

using StoryBoxTest = GameUI;

TEST_F(StoryBoxTest, TypesWithoutShowingHalfAMark) {
  auto box = GameUIRoots::Instance->CommonDialog;
  Data::PlotDialog row;
  row.set_dialog_type(7);
  row.set_dialog_text_en("aé[ff0000]c[-]");
  row.set_dialog_speed(100);
  row.set_bg_enable(1);
  row.set_param1("1");
  row.set_dialog_color("255;0;0;255");
  box->TriggerDialog(&row);
  std::vector<std::string> seen;
  for (int32 frame = 0; frame < 40; frame++) {
    World::Advance(0.02f);
    if (seen.empty() || seen.back() != box->lbDialog->Text()) seen.push_back(box->lbDialog->Text());
  }
  // What isn't typed yet stands behind a fully transparent colour mark, without marks of its own.
  // Steps go by whole characters, so the two bytes of é come together, and [ff0000] is a step by
  // itself.
  EXPECT_EQ(seen, (std::vector<std::string>{"", "a[00000000]éc", "aé[00000000]c", "aé[ff0000][00000000]c",
                                            "aé[ff0000]c[-]"}));
  EXPECT_EQ(box->lbDialog->color, Color::red);
  EXPECT_TRUE(box->GoAppear->ActiveSelf());
  // The 40 frames of 0.02 made 0.8 seconds, with the box still up; now it is 1.1.
  World::AdvanceFor(0.3f);  // its time is over
  EXPECT_FALSE(box->GoAppear->ActiveSelf());
}

TEST_F(StoryBoxTest, WhatALevelSaysNextTakesThePlaceOfALineThatStillStandsThere) {
  auto level = GameUIRoots::Instance->object->Add<SceneEventHandler>();
  auto& words = GameUIRoots::Instance->CommonDialog->lbDialog;
  level->StartPlotDialog(303205);
  World::AdvanceFor(1);
  const std::string first = words->Text();
  EXPECT_FALSE(first.empty());
  level->StartPlotDialog(303202);
  World::AdvanceFor(1);
  EXPECT_FALSE(words->Text().empty());
  EXPECT_NE(words->Text(), first);
}

}  // namespace
