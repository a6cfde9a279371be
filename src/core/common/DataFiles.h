#pragma once
#include <string>

#include "lang/Text.h"
#include "net/Decode.h"

class XmlDocument;

// Files of the data bundle, by their path from "/data/" on. What the bundle lacks comes from the persistent folder.
namespace CommonUtil {

void LoadXml(XmlDocument& document, const std::string& path);  // without such a file it stays as it is
std::string loadBin(const std::string& path);                  // without such a file the step is given up

// An editor's file, named as the XML that it was made from.
template <class Message>
Shared<Message> LoadBin(const std::string& path) {
  return Decode<Message>(loadBin(Replace(path, ".xml", ".bytes")));
}

}  // namespace CommonUtil
