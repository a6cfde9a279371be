#pragma once
#include <pugixml.hpp>
#include <unordered_map>
#include <unordered_set>

#include "tools/ContentLinks.h"

size_t LineAt(const std::string& text, size_t place);
std::string ValueIn(const std::string& text, const std::string& words);  // the rest of the line behind them

struct XmlFile {
  std::string path, text;
  pugi::xml_document document;

  XmlFile(const ContentSources& sources, const std::string& name);  // without such a file it is empty
  std::vector<pugi::xml_node> All(const std::string& name) const;
  size_t LineOf(pugi::xml_node node, const std::string& attribute) const;
};

// What all checks of the content share: they ask for its rows and files, and say where something is wrong.
class ContentChecker {
 public:
  using Names = std::unordered_map<std::string, std::unordered_set<std::string>>;  // by table
  ContentChecker(const ContentSources& sources, ContentReport& report, Names& names)
      : sources_(sources), report_(report), names_(names) {}

 protected:
  using Value = TableText::Value;
  const TableText& Table(const std::string& name) const;
  std::string In(const std::string& table, size_t row, const std::string& field) const;  // empty: it says nothing there
  const std::unordered_set<std::string>& NamesOf(const std::string& table);
  bool IsThere(const std::string& name, const std::string& target);  // "Link" says what a target is
  static std::string KeyOf(const TableText& table);                  // rows are named by their first field
  static std::string FileOf(const std::string& table);
  static std::string PathOf(const std::string& name, const std::string& target);
  static std::string Missing(const std::string& field, const std::string& name, const std::string& target);

  void Mistake(const std::string& file, size_t line, const std::string& what);
  void MistakeInTable(const std::string& table, const Value& value, const std::string& what);
  // "hurtID: there is no 9 in skill_hurt" is told where hurtID stands.
  void MistakeIn(const XmlFile& xml, pugi::xml_node node, const std::string& what);
  void Remark(const std::string& file, size_t line, const std::string& what);  // perhaps it is meant
  void RemarkInTable(const std::string& table, const Value& value, const std::string& what);

  const ContentSources& sources_;
  ContentReport& report_;
  Names& names_;
};

void CheckFigures(const ContentChecker& shared);  // first: links ask for their movements
void CheckXml(const ContentChecker& shared);
void CheckLevels(const ContentChecker& shared);
