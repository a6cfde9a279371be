#pragma once
#include <string>

// Chores on files. What the system refuses is given up.
namespace Ex {

// Makes room for a new file: its folder exists afterwards, the file itself doesn't. The backup beside it has the
// file's time in its name.
void Prepare(const std::string& path, bool backup);
void Rename(const std::string& path, const std::string& newName);  // within its folder; never over another file
void Copy(const std::string& source, const std::string& target);   // over an old file, into a new folder if need be

}  // namespace Ex
