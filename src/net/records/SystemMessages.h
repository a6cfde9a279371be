#pragma once
#include <string>

#include "lang/FieldList.h"

// An announcement of the server.
struct NotifyMsg {
  int32 Type = 0;
  bool IsTop = false;    // runs through the bar of notices
  int32 SetTopTime = 0;  // s that the chat keeps it on top
  std::string Content;
  int64 StartTime = 0;  // s since 1970
  std::string Sender;
  int32 ShowCnt = 0;
  bool AlreadyShow = false;
  void Fields(FieldList& f) {
    f("Type", Type)("IsTop", IsTop)("SetTopTime", SetTopTime)("Content", Content)("StartTime", StartTime);
    f("Sender", Sender)("ShowCnt", ShowCnt)("AlreadyShow", AlreadyShow);
  }
};

struct KicksOfflineMsg {
  std::string Title, Info;
  int32 ExitType = 0;  // 0 ends the program, 1 goes back to the login; others only tell
  void Fields(FieldList& f) { f("Title", Title)("Info", Info)("ExitType", ExitType); }
};
