#pragma once
#include <gtest/gtest.h>

// A test that runs in the started game, with the tables, models and templates of starter/.
class StarterContent : public testing::Test {
 protected:
  void SetUp() override;
};
