#pragma once
#include <string>
#include <string_view>
#include <vector>

// The log: one text an entry, three levels. It goes to the terminal, or to a file.
class Console {
 public:
  enum class Level { Info, Warning, Error };
  struct Entry {
    Level level;
    std::string text;
  };

  static void Info(std::string_view text) { Write(Level::Info, text); }
  static void Warning(std::string_view text) { Write(Level::Warning, text); }
  static void Error(std::string_view text) { Write(Level::Error, text); }
  static void Write(Level level, std::string_view text);
  static void SaveTo(const std::string& path);  // from now on, in place of the file's old text

  static inline Level filter = Level::Info;  // lower entries are dropped

  // While a recording exists, entries go nowhere else.
  class Recording {
   public:
    Recording();
    ~Recording();
    Recording(const Recording&) = delete;
    Recording& operator=(const Recording&) = delete;
    bool Has(std::string_view part) const;  // some entry contains this text
    std::vector<Entry> entries;

   private:
    Recording* outer_;
  };
};
