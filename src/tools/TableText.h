#pragma once
#include <string>
#include <vector>

namespace google::protobuf::io {
class ErrorCollector;
}

// The rows of a table's source, each as its bytes: "row { id: 1 name: "..." } row { id: 2 }". Without somebody who
// takes its mistakes it is given up for them.
std::vector<std::string> ReadTableText(const std::string& text, const std::string& rowType,
                                       google::protobuf::io::ErrorCollector* mistakes = nullptr);
