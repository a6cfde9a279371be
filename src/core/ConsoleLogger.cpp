/*
 * Joins the values of a record with spaces and picks the console call by severity, leaving out the
 * error code.
 */
#include "core/ConsoleLogger.h"

#include "lang/Console.h"

std::string ConsoleLogger::GetStringOf(const LogValues& values) { return Join(values, " "); }
void ConsoleLogger::Warn(const LogValues& values) { Console::Warning(GetStringOf(values)); }
void ConsoleLogger::Info(const LogValues& values) { Console::Info(GetStringOf(values)); }
void ConsoleLogger::Error(ErrorCode, const LogValues& values) { Console::Error(GetStringOf(values)); }
