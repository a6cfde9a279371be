#include <cstdio>
#include <cstdlib>
#include <string_view>

namespace {

constexpr const char* kHelp =
    "usage: ./run [options]\n"
    "  --frames N   end after N frames\n"
    "  --help       show this list\n";

}  // namespace

int main(int argc, char** argv) {
  long frames = -1;
  for (int i = 1; i < argc; ++i) {
    std::string_view option = argv[i];
    if (option == "--help") {
      std::fputs(kHelp, stdout);
      return 0;
    }
    char* end = nullptr;
    if (option == "--frames" && i + 1 < argc) frames = std::strtol(argv[++i], &end, 10);
    if (!end || end == argv[i] || *end || frames < 0) {
      std::fprintf(stderr, "bad option: %s\n%s", argv[i], kHelp);
      return 2;
    }
  }
  for (long frame = 0; frame != frames; ++frame) {
  }
  return 0;
}
