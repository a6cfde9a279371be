#pragma once
#include <string>

#include "core/Singletons.h"
#include "lang/Text.h"
#include "net/Decode.h"

class XmlDocument;

// Configuration files: from the data bundle, otherwise from the writable folder.
namespace CommonUtil {

void LoadXml(XmlDocument& document, const std::string& path);  // left as it is when there is no such file
void load(XmlDocument& document, std::string_view asset);      // malformed text is given up
std::string loadBin(const std::string& path);                  // given up when there is no such file

// The one message that a file holds, named by the path of the XML it was made from.
template <class Message>
Shared<Message> LoadBin(const std::string& path) {
  auto message = Decode<Message>(loadBin(Replace(path, ".xml", ".bytes")));
  if (!message) Give("damaged file " + path);
  return message;
}

// Hands on what stands under an address; a failure is only logged.
inline Routine LoadFileInfite(std::string url, Action<const std::string&> loaded) { return LoadFileFrom(url, loaded); }

}  // namespace CommonUtil
