#pragma once
#include <string>
#include <vector>

// Makes what the game loads out of readable sources:
//   tables/    a file for each table: "row { id: 1 name: "..." }", as its schema names the fields
//   data/      XML and, as text, single messages; they go with the tables
//   assets/    templates, materials and so on at the paths that the game asks for
//   builtin/   the same for what comes with the program, and records of settings
//   streaming/ goes along as it is
struct ContentReport {
  std::vector<std::string> mistakes;  // "file:line: what"; the old content stays then
  std::vector<std::string> remarks{};  // the same, but nothing is broken
  size_t tables = 0, rows = 0, bundles = 0, assets = 0;
};
ContentReport BuildContent(const std::string& source, const std::string& target);
