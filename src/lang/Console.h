#pragma once
#include <string>
#include <string_view>
#include <vector>

// The console log: one text an entry, three levels. Nothing else writes to the terminal.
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

  static inline Level filter = Level::Info;  // lower entries are dropped

  // While a recording exists, entries go there instead of the terminal.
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
