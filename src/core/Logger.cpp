/*
 * Holds the list of loggers and passes each record to all of them in order.
 */
#include "core/Logger.h"

#include "engine/scene/Device.h"
#include "lang/Statics.h"

std::vector<std::shared_ptr<Loggable>> Logger::loggers_;

void Logger::Init(std::vector<std::shared_ptr<Loggable>> loggers) {
  // Level, channel and loggers are static, so a reset has to put them back to their first values.
  AtReset([] {
    CurrentLevel = LevelAll;
    CurrentChannel = LoggerChannel::MIN_CHANNEL;
    loggers_.clear();
  });
  bool isDesktop = Device::platform == Platform::Windows || Device::platform == Platform::OSX ||
                   Device::platform == Platform::Editor;
  // On other platforms only errors pass: LevelInfo, for one, is 4, and 4 & 16 is 0.
  if (!isDesktop) CurrentLevel = LevelError;
  loggers_ = std::move(loggers);
  for (auto& logger : loggers_) logger->Init();
}

void Logger::StartSession() {
  for (auto& logger : loggers_) logger->StartSession();
}
void Logger::EndSession() {
  for (auto& logger : loggers_) logger->EndSession();
}
void Logger::Send(void (Loggable::*operation)(const LogValues&), const LogValues& values) {
  for (auto& logger : loggers_) (logger.get()->*operation)(values);
}
void Logger::SendError(ErrorCode error, const LogValues& values) {
  for (auto& logger : loggers_) logger->Error(error, values);
}
