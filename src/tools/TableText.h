#pragma once
#include <google/protobuf/descriptor.h>
#include <google/protobuf/io/tokenizer.h>

#include <string>
#include <unordered_map>
#include <vector>

// Takes what is wrong with a message's text as "file:line: what", so that editors can jump there.
class TextMistakes final : public google::protobuf::io::ErrorCollector {
 public:
  TextMistakes(std::string file, std::vector<std::string>& mistakes) : file_(std::move(file)), mistakes_(mistakes) {}
  void AddError(int line, int column, const std::string& what) override;

 private:
  const std::string file_;
  std::vector<std::string>& mistakes_;
};

// The source of a table, "row { id: 1 name: "..." } row { id: 2 }".
struct TableText {
  struct Value {
    std::string text;
    size_t row, line;
  };
  std::vector<std::string> rows;                                // as bytes
  const google::protobuf::Descriptor* type = nullptr;           // of a row
  std::unordered_map<std::string, std::vector<Value>> written;  // what the source says, by field

  const std::vector<Value>& At(const std::string& field) const;  // empty when no row has it
};

// Without somebody who takes its mistakes it is given up for them.
TableText ReadTableText(const std::string& text, const std::string& rowType, TextMistakes* mistakes = nullptr);
