/*
 * Keeps one global WebServices, filled from its JSON file on construction; without the file the
 * defaults stay, and if it can't be parsed they stay and the reason is logged.
 */
#include "net/web/WebServices.h"

#include "engine/files/Files.h"
#include "engine/scene/Device.h"
#include "lang/Statics.h"
#include "net/Json.h"

namespace {

struct Installed : WebServices {
  Installed() {
    std::string why, path = Device::streamingPath + "/WebServices.json";
    auto text = ReadFile(path);
    if (!text) return;
    if (auto services = FromJson<WebServices>(*text, &why))
      static_cast<WebServices&>(*this) = *services;
    else
      Console::Error(path + ": " + why);
  }
};

}  // namespace

WebServices& WebServices::Get() { return Global<Installed>(); }
