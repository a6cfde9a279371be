#pragma once
#include "core/Logger.h"

// Writes each record as one line to the console. Log and Debug records are not shown unless they name a channel.
class ConsoleLogger final : public Loggable {
 public:
  static std::string GetStringOf(const LogValues& values);

  void Init() override {}
  void Log(const LogValues&) override {}
  void Debug(const LogValues&) override {}
  void Warn(const LogValues& values) override;
  void Info(const LogValues& values) override;
  void Error(ErrorCode error, const LogValues& values) override;
  void LogCh(std::string_view, const LogValues& values) override { Info(values); }
  void DebugCh(std::string_view, const LogValues& values) override { Info(values); }
  void InfoCh(std::string_view, const LogValues& values) override { Info(values); }
  void WarnCh(std::string_view, const LogValues& values) override { Warn(values); }
  void ErrorCh(std::string_view, ErrorCode error, const LogValues& values) override { Error(error, values); }
  void FatalCh(std::string_view, ErrorCode error, const LogValues& values) override { Error(error, values); }
  void StartSession() override {}
  void EndSession() override {}
};
