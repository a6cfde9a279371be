#pragma once
#include <map>
#include <string>
#include <vector>

#include "tools/ContentBuilder.h"
#include "tools/TableText.h"

// What the sources of the content say of each other.
struct ContentSources {
  std::string folder;
  std::map<std::string, TableText> tables;   // "foe", "sales/shop_goods"
  std::map<std::string, std::string> files;  // paths below the folder, by themselves in lower case

  std::string ControllerOf(const std::string& prefab) const;  // its path; empty when there is none
};

// While the bundles are open: tells of names that lead nowhere and of rows that are there twice, as "file:line: what".
// Which field names what stands in the tables at the top of ContentLinks.cpp, and of ContentXml.cpp for XML files: a new
// link is a line there.
void CheckLinks(const ContentSources& sources, ContentReport& report);
