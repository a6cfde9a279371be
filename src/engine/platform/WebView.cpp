#include "engine/platform/WebView.h"

#include <spawn.h>

extern char** environ;

void WebView::OpenOutside(const std::string& address) {
  if (!address.starts_with("https://") && !address.starts_with("http://"))
    return Console::Warning("Not an address for a browser: " + address);
  std::string program = "xdg-open", text = address;
  char* arguments[] = {program.data(), text.data(), nullptr};
  pid_t process;
  if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments, environ) != 0)
    Console::Warning("No browser opens " + address);
}
