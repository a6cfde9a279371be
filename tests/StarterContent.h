#pragma once
#include <gtest/gtest.h>

#include "app/StartUp.h"
#include "engine/scene/Others.h"

// A test that runs in the started game, with the tables, models and templates of starter/.
class StarterContent : public testing::Test {
 protected:
  StarterContent() { Others::KeepInStep(true); }
  ~StarterContent() override { Others::KeepInStep(false); }
  void SetUp() override;
  static Handle<StartUp> Start();  // until everything is loaded
};
