/*
 * Parses bytes into a protobuf message; when that fails, the console log gets the type and the
 * size, besides what the library itself has to say.
 */
#include "net/Decode.h"

#include <google/protobuf/message_lite.h>

#include "lang/Console.h"

bool decode::Whole(std::string_view bytes, google::protobuf::MessageLite& message) {
  using google::protobuf::SetLogHandler;
  // A static is initialised once, so the first call installs the handler and later ones skip it.
  static auto* standard = SetLogHandler([](google::protobuf::LogLevel, const char*, int, const std::string& text) {
    Console::Error(text);  // names the field of a text that is no UTF-8
  });
  (void)standard;
  if (message.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()))) return true;
  Console::Error("Not a whole " + message.GetTypeName() + ": " + std::to_string(bytes.size()) + " bytes");
  return false;
}
