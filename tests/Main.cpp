#include <execinfo.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <array>
#include <filesystem>
#include <iostream>

#include "engine/input/Input.h"
#include "engine/render/Painter.h"
#include "engine/scene/Device.h"
#include "engine/scene/Random.h"
#include "engine/scene/World.h"
#include "lang/Places.h"
#include "localserver/rules/Goods.h"
#include "tools/Truths.h"

namespace {

// Each case finds the program as if freshly started, with an empty persistent folder.
class CleanSlate final : public testing::EmptyTestEventListener {
  const std::string home_ = std::filesystem::temp_directory_path() / ("greyhall-" + std::to_string(getpid()));
  const char* seed_ = std::getenv("GREYHALL_SEED") ? std::getenv("GREYHALL_SEED") : "1";
  std::optional<testing::ScopedTrace> dice_;

  void OnTestStart(const testing::TestInfo&) override {
    std::filesystem::remove_all(home_);  // of one that was killed and had this number
    Device::persistentPath = home_;
    Device::streamingPath = home_ + "/streaming";
    Display::width = 2400, Display::height = 1080;
    local::isForTesters = true;
    Random::Seed(std::stoul(seed_));
    dice_.emplace(__FILE__, __LINE__, std::string("all dice: GREYHALL_SEED=") + seed_);
    Painter::finish = [] {  // after each frame
      if (testing::Test::HasFailure()) return;
      if (auto broken = BrokenTruth(); !broken.empty()) ADD_FAILURE() << broken;
    };
  }
  void OnTestEnd(const testing::TestInfo&) override {
    dice_.reset();
    World::Reset();
    Input::cursorLocked = false;
    std::filesystem::remove_all(home_);
  }
};

// The calls that have led to what was given up last.
thread_local std::array<void*, 64> calls;

// The test's own line among them, if that is what has ended it.
std::string LineOfTest() {
  try {
    if (auto thrown = std::current_exception()) std::rethrow_exception(thrown);
  } catch (const Abandon& failure) {
    for (void* call : calls)
      if (const std::string place = call ? FileAndLine(call) : ""; place.find("tests/") != place.npos) return place;
    return FileAndLine(failure.at);
  } catch (...) {}
  return "";
}

// What failed stands at the end, too: before it come thousands of lines that the games of the tests have logged.
class Failures final : public testing::EmptyTestEventListener {
  std::string test_, list_;

  void OnTestStart(const testing::TestInfo& test) override {
    test_ = std::string(test.test_suite_name()) + "." + test.name();
  }
  void OnTestPartResult(const testing::TestPartResult& part) override {
    if (!part.failed()) return;
    list_ += test_ + ", " + (part.file_name() ? part.file_name() : "") + ":" + std::to_string(part.line_number()) +
             "\n" + part.message() + "\n";
    if (part.file_name()) return;
    if (const std::string line = LineOfTest(); !line.empty()) list_ += "given up at " + line + "\n";
  }
  void OnTestProgramEnd(const testing::UnitTest&) override {
    if (!list_.empty()) std::cerr << "\nFailed:\n" << list_;
  }
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new CleanSlate);
  testing::UnitTest::GetInstance()->listeners().Append(new Failures);
  // Several may run at once.
  const std::string files = std::filesystem::temp_directory_path() / ("greyhall-files-" + std::to_string(getpid()));
  std::filesystem::create_directories(files);
  setenv("TEST_TMPDIR", (files + "/").c_str(), 1);
  onGivingUp = [] {
    calls = {};
    backtrace(calls.data(), static_cast<int>(calls.size()));
  };
  const int result = RUN_ALL_TESTS();
  std::filesystem::remove_all(files);
  return result;
}
