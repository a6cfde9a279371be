#pragma once

// The minds of all monsters, by the name of their file.
class XmlFSMData {
 public:
  void Load();
};
