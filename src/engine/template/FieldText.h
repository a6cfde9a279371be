#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "lang/Abandon.h"
#include "lang/FieldList.h"

// A line with those that are indented below it.
struct TextLine {
  std::string text;  // without blanks at its ends
  int number;
  std::vector<TextLine> below;
};
std::vector<TextLine> ReadLines(std::string_view text);  // without comments and empty lines

// A mistake in a line of a text.
struct LineMistake : Abandon {
  LineMistake(int line, const std::string& what) : Abandon(what, nullptr), line(line) {}
  int line;
};

// Runs a step for a line. The innermost line where something fails is the one to be told.
template <class Step>
void ForLine(const TextLine& line, Step step) {
  try {
    step();
  } catch (const LineMistake&) { throw; } catch (const std::exception& failure) {
    throw LineMistake(line.number, failure.what());
  }
}

// Runs a step for a file: its failure becomes "file:line: what".
template <class Step>
void ForFile(const std::string& file, Step step) {
  try {
    step();
  } catch (const LineMistake& mistake) {
    Give(file + ":" + std::to_string(mistake.line) + ": " + mistake.what());
  } catch (const std::exception& failure) { Give(file + ":1: " + failure.what()); }
}

// "field: value"; the value can be empty. False for any other line.
bool SplitValue(std::string_view line, std::string_view& field, std::string_view& value);

// Points a reference to what a text calls by this name. False when there is no such thing for it.
using SetReference = std::function<bool(const FieldType&, void* value, std::string_view name)>;

// Reads what a line says into a value of any type: what stands behind its colon, or the lines below it. Gives up with a
// reason when it makes no sense.
void ReadValue(const FieldType& type, void* value, std::string_view text, const std::vector<TextLine>& below,
               const SetReference& refer);
// "field: value" lines into the fields of that name.
void ReadFields(const std::vector<Field>& fields, const std::vector<TextLine>& lines, const SetReference& refer);
