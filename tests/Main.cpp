#include <gtest/gtest.h>

#include "engine/scene/World.h"

namespace {

// Each case finds the program as if freshly started.
class CleanSlate final : public testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo&) override { World::Reset(); }
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new CleanSlate);
  return RUN_ALL_TESTS();
}
