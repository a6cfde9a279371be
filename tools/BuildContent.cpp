/*
 * Builds content from a folder of sources, tells mistakes and remarks on stderr, and ends with 2
 * for a wrong call, 1 for any mistake and otherwise 0, after printing the counts.
 */
#include <cstdio>

#include "engine/scene/World.h"
#include "tools/ContentBuilder.h"

int main(int argc, char** argv) {
  if (argc != 3) {
    std::fprintf(stderr, "usage: buildcontent SOURCES CONTENT\n");
    return 2;
  }
  ContentReport report;
  try {
    // If this throws, the report is still empty, and the failure becomes its one mistake.
    report = BuildContent(argv[1], argv[2]);
  } catch (const std::exception& failure) { report.mistakes.push_back(failure.what()); }
  for (auto& lines : {report.mistakes, report.remarks})
    for (auto& line : lines) std::fprintf(stderr, "%s\n", line.c_str());
  if (!report.mistakes.empty()) return 1;
  std::printf("Content: %zu tables with %zu rows, %zu bundles with %zu assets\n", report.tables, report.rows,
              report.bundles, report.assets);
  World::Reset();
  return 0;
}
