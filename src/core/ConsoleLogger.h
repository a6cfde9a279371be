#pragma once
#include "core/Logger.h"

// Writes each record as one line to the console. Log and Debug records are not shown.
class ConsoleLogger final : public Loggable {
 public:
  static std::string GetStringOf(const LogValues& values);

  void Init() override {}
  void Log(const LogValues&) override {}
  void Debug(const LogValues&) override {}
  void Warn(const LogValues& values) override;
  void Info(const LogValues& values) override;
  void Error(ErrorCode error, const LogValues& values) override;
  void StartSession() override {}
  void EndSession() override {}
};
