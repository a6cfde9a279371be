#include <cstdio>
#include <cstdlib>
#include <string_view>

int main(int argc, char** argv) {
  long frames = -1;
  for (int i = 1; i < argc; i += 2) {
    char* end = nullptr;
    if (argv[i] == std::string_view("--frames") && i + 1 < argc) frames = std::strtol(argv[i + 1], &end, 10);
    if (!end || end == argv[i + 1] || *end || frames < 0) {
      std::fprintf(stderr, "Cannot use this option: %s (./run --help lists them)\n", argv[i]);
      return 2;
    }
  }
  for (long frame = 0; frame != frames; ++frame) {}
  return 0;
}
