#pragma once
#include <atomic>
#include <map>
#include <string>
#include <thread>

#include "lang/Types.h"

// Serves texts by their paths, until it is destroyed. Change them only while nobody asks.
class FileServer {
 public:
  FileServer();
  ~FileServer();
  std::string url;

  std::map<std::string, std::string> files;  // "/a/b.txt"
  std::map<std::string, int32> cuts;         // breaks off in the middle of the file, so many times
  std::map<std::string, int32> requests;     // so far
  std::string lastBody;

 private:
  void Run();
  void Answer(int client);
  int listener_;
  std::thread thread_;
};
