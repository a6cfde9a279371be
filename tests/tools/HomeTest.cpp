/*
 * Runs the tools/home program in small made-up folders and checks where the hero's files end up.
 * Every case gets its own folder under the persistent path, a shell line that prepares it and two
 * runs of the tool in a row, so the second run must not spoil what the first did. The checks then
 * read the hero both at the expected home and through the old path.
 */
#include <cstdlib>
#include <filesystem>
#include <string_view>

#include "engine/files/Files.h"
#include "engine/scene/Device.h"

namespace fs = std::filesystem;

// An older version has left a hero in the build folder.
TEST(HomeTest, HeroesMoveWholeOrNotAtAll) {
  constexpr std::string_view kOld = "game/build/home", kNew = "user/.local/share/greyhall";
  // The link inside points to ../../../far, which is right from game/build/home but from the new
  // home would lead to user/far, so moving it as it stands would lose the hero.
  const struct {
    const char *what, *before;
    std::string_view home;
  } cases[] = {
      {"nothing set", "unset XDG_DATA_HOME", kNew},
      {"a relative folder is none", "XDG_DATA_HOME=data", kNew},
      {"a folder", "XDG_DATA_HOME=$PWD/data", "data/greyhall"},
      {"one that goes with the build", "XDG_DATA_HOME=$PWD/game/build/trial", kOld},
      {"he has moved before", "mkdir -p user/.local/share; mv game/build/home user/.local/share/greyhall", kNew},
      {"others live there", "mkdir -p user/.local/share/greyhall/server", kOld},
      {"a move was interrupted", "mkdir -p user/.local/share/greyhall.new/server/hero", kNew},
      {"there is no room", "ulimit -f 0", kOld},
      {"he is played", "cp /bin/sleep game/build/greyhall; game/build/greyhall 60 & sleep 0.1", kOld},
      {"a link", "mv game/build/home far; ln -s ../../far game/build/home", kNew},
      {"another folder later", "game/tools/home; XDG_DATA_HOME=$PWD/trial", kNew},
      {"a link inside", "mv game/build/home/server far; ln -s ../../../far game/build/home/server", kNew},
  };
  const fs::path tool = fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "tools/home";
  for (auto& [what, before, home] : cases) {
    const fs::path place = fs::path(Device::persistentPath) / what;
    fs::create_directories(place / "game/tools");
    fs::create_directories(place / "game/build/home/server");
    fs::copy(tool, place / "game/tools");
    ReplaceFile(place / "game/build/home/server/hero", "Edda");
    const std::string start = "\ngame/tools/home >told 2>&1";
    // XDG_DATA_HOME is exported without a value, so a plain assignment in before reaches the tool.
    // The kill ends the sleep that one case leaves in the background.
    const std::string commands =
        "cd '" + place.string() + "'\nexport HOME=\"$PWD/user\" XDG_DATA_HOME\n" + before + start + start + "\nkill $!";
    std::system((commands + " 2>/dev/null").c_str());
    EXPECT_EQ(ReadFile(place / home / "server/hero"), "Edda") << what;
    EXPECT_EQ(fs::is_symlink(place / kOld), home != kOld) << what;
    EXPECT_EQ(ReadFile(place / kOld / "server/hero"), "Edda") << what;  // older versions go on with him
    EXPECT_FALSE(fs::exists(place / "trial")) << what;
  }
}
