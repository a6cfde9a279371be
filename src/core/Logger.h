/*
 * Filters diagnostic records and hands them as text to the loggers. A call names a channel and
 * values; Passes tests level and channel, TextOf turns each value into a string, and Send calls
 * the matching operation on each Loggable. Errors take a path of their own through SendError,
 * because they carry an ErrorCode and skip the channel test. The filter and the list of loggers
 * are static, so the whole program shares them.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/TextOf.h"

// Spaced so that Logger::CurrentChannel can cut between them.
NAMED_ENUM(LoggerChannel, FIGHTING_CHANNEL = 1, NORMAL_CHANNEL = 10, MONSTER_FSM_CHANNEL = 20, PVP_CHANNEL = 30,
           EDITOR_CHANNEL = 40, LOADING_CHANNEL = 50, UI_CHANNEL = 60, EVENT_CHANNEL = 70, NET_CHANNEL = 80,
           NET_DEBUG_CHANNEL = 90, MIN_CHANNEL = 100, APP_INIT_CHANNEL = 110, APP_SDK_CHANNEL = 120, MAX_CHANNEL = 121);

enum class ErrorCode : int32 { UNKNOWN_ERROR = -1, NO_ERROR = 0 };

using LogValues = std::vector<std::string>;

// Where records go.
class Loggable {
 public:
  virtual ~Loggable() = default;
  // Logger::Init calls this when the list of loggers is already set, so a record written here goes
  // out, also to loggers whose turn is still to come.
  virtual void Init() = 0;
  virtual void Log(const LogValues& values) = 0;
  virtual void Debug(const LogValues& values) = 0;
  virtual void Warn(const LogValues& values) = 0;
  virtual void Info(const LogValues& values) = 0;
  virtual void Error(ErrorCode error, const LogValues& values) = 0;
  // The same with the name of a channel.
  virtual void LogCh(std::string_view channel, const LogValues& values) = 0;
  virtual void DebugCh(std::string_view channel, const LogValues& values) = 0;
  virtual void InfoCh(std::string_view channel, const LogValues& values) = 0;
  virtual void WarnCh(std::string_view channel, const LogValues& values) = 0;
  virtual void ErrorCh(std::string_view channel, ErrorCode error, const LogValues& values) = 0;
  virtual void FatalCh(std::string_view channel, ErrorCode error, const LogValues& values) = 0;
  virtual void StartSession() = 0;
  virtual void EndSession() = 0;
};

// Diagnostic records: Logger::Info(LoggerChannel::APP_INIT_CHANNEL, "loaded", count). Errors pass on every channel.
class Logger {
 public:
  // Each level is one bit, so CurrentLevel can hold a set: 24 is 8 + 16 and lets only warnings and
  // errors through.
  static constexpr uint32 LevelLog = 1, LevelDebug = 2, LevelInfo = 4, LevelWarn = 8, LevelError = 16, LevelFatal = 32,
                          LevelAll = 63;
  static inline uint32 CurrentLevel = LevelAll;
  // At 100, NET_CHANNEL (80) is dropped and APP_INIT_CHANNEL (110) passes.
  static inline LoggerChannel CurrentChannel = LoggerChannel::MIN_CHANNEL;  // lower channels are dropped

  // Until then every record is dropped.
  static void Init(std::vector<std::shared_ptr<Loggable>> loggers);
  static void StartSession();
  static void EndSession();

  template <class... Values>
  static void Log(LoggerChannel channel, const Values&... values) {
    // Values are turned into text only after the test, so a dropped record costs no conversion.
    if (Passes(LevelLog, channel)) Send(&Loggable::Log, {TextOf(values)...});
  }
  template <class... Values>
  static void Debug(LoggerChannel channel, const Values&... values) {
    if (Passes(LevelDebug, channel)) Send(&Loggable::Debug, {TextOf(values)...});
  }
  template <class... Values>
  static void Info(LoggerChannel channel, const Values&... values) {
    if (Passes(LevelInfo, channel)) Send(&Loggable::Info, {TextOf(values)...});
  }
  template <class... Values>
  static void Warn(LoggerChannel channel, const Values&... values) {
    if (Passes(LevelWarn, channel)) Send(&Loggable::Warn, {TextOf(values)...});
  }
  template <class... Values>
  static void Error(LoggerChannel channel, const Values&... values) {
    // With an ErrorCode in second place the compiler prefers the more specialised overload below,
    // so this doesn't call itself.
    Error(channel, ErrorCode::UNKNOWN_ERROR, values...);
  }
  template <class... Values>
  static void Error(LoggerChannel, ErrorCode error, const Values&... values) {
    if (CurrentLevel & LevelError) SendError(error, {TextOf(values)...});
  }

 private:
  // An empty list fails too, which spares the conversion of values before Init.
  static bool Passes(uint32 level, LoggerChannel channel) {
    return (CurrentLevel & level) && channel >= CurrentChannel && !loggers_.empty();
  }
  // The member pointer lets one loop serve Log, Debug, Info and Warn; the call still reaches each
  // logger's own override.
  static void Send(void (Loggable::*operation)(const LogValues&), const LogValues& values);
  static void SendError(ErrorCode error, const LogValues& values);

  static std::vector<std::shared_ptr<Loggable>> loggers_;
};
