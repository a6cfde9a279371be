#pragma once
#include "localserver/Connection.h"

namespace local {

class Troubles;

// A client of the web services: asked for a patch or, by the form field "opc", for one of their operations.
class WebSession final : public Connection {
 public:
  WebSession(int socket, Troubles& troubles) : Connection(socket), troubles_(troubles) {}

 private:
  void Answer(std::string_view& received) override;
  void Answer(std::string_view path, std::string_view form);

  Troubles& troubles_;
};

}  // namespace local
