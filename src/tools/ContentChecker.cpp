/*
 * Looks up rows, names and XML elements in the readable sources and turns what a check finds wrong
 * into "file:line: what" messages. A check asks IsThere about a reference and hands the words of
 * Missing to MistakeIn or MistakeInTable, which work out the file and line and end in Mistake. The
 * report and the sets of names are shared by the checks; a set is filled on first use, so the
 * tables must be complete before that.
 */
#include "tools/ContentChecker.h"

#include <algorithm>

#include "engine/files/Files.h"
#include "lang/Lists.h"
#include "lang/Text.h"

size_t LineAt(const std::string& text, size_t place) {
  const auto end = text.begin() + static_cast<ptrdiff_t>(std::min(place, text.size()));
  return static_cast<size_t>(std::count(text.begin(), end, '\n')) + 1;
}

std::string ValueIn(const std::string& text, const std::string& words) {
  // The added line break lets words that begin with one match on the first line, too. It also
  // shifts the place by one: for "\nid: " in "id: 5", at is 0 and the value starts at 0 + 5 - 1 =
  // 4.
  const size_t at = ("\n" + text).find(words);
  return at == text.npos ? "" : text.substr(at + words.size() - 1, text.find('\n', at + 1) - at - words.size() + 1);
}

XmlFile::XmlFile(const ContentSources& sources, const std::string& name) {
  auto found = sources.files.find(Lower(name));
  if (found == sources.files.end()) return;
  path = found->second;
  text = *ReadFile(sources.folder + "/" + path);
  document.load_buffer(text.data(), text.size());
}

std::vector<pugi::xml_node> XmlFile::All(const std::string& name) const {
  std::vector<pugi::xml_node> nodes;
  for (auto& found : document.select_nodes(("//" + name).c_str())) nodes.push_back(found.node());
  return nodes;
}

size_t XmlFile::LineOf(pugi::xml_node node, const std::string& attribute) const {
  const size_t begin = static_cast<size_t>(node.offset_debug());
  // The space in front keeps "ID=" from matching inside "groupID=".
  const size_t at = node.attribute(attribute.c_str()) ? text.find(" " + attribute + "=", begin) : begin;
  return LineAt(text, at);
}

const TableText& ContentChecker::Table(const std::string& name) const {
  static const TableText kNone;
  auto found = sources_.tables.find(name);
  return found == sources_.tables.end() ? kNone : found->second;
}
std::string ContentChecker::In(const std::string& table, size_t row, const std::string& field) const {
  for (auto& value : Table(table).At(field))
    if (value.row == row) return value.text;
  return "";
}

void ContentChecker::Mistake(const std::string& file, size_t line, const std::string& what) {
  const std::string mistake = sources_.folder + "/" + file + ":" + std::to_string(line) + ": " + what;
  // Checks can reach the same mistake twice, as when a level starts a battle twice, so equal
  // messages are kept once.
  if (!Has(report_.mistakes, mistake)) report_.mistakes.push_back(mistake);
}
std::string ContentChecker::FileOf(const std::string& table) {
  return (table.find('/') == table.npos ? "tables/" : "") + table + ".txt";
}
void ContentChecker::MistakeInTable(const std::string& table, const Value& value, const std::string& what) {
  Mistake(FileOf(table), value.line, what);
}

void ContentChecker::Remark(const std::string& file, size_t line, const std::string& what) {
  const std::string remark = sources_.folder + "/" + file + ":" + std::to_string(line) + ": " + what;
  if (!Has(report_.remarks, remark)) report_.remarks.push_back(remark);
}
void ContentChecker::RemarkInTable(const std::string& table, const Value& value, const std::string& what) {
  Remark(FileOf(table), value.line, what);
}

std::string ContentChecker::KeyOf(const TableText& table) { return table.type ? table.type->field(0)->name() : ""; }

const std::unordered_set<std::string>& ContentChecker::NamesOf(const std::string& table) {
  // Only a new entry is filled; later calls skip the table, even if it gave no names.
  auto [names, isNew] = names_.try_emplace(table);
  if (isNew)
    for (auto& field : {KeyOf(Table(table)), std::string("name")})
      for (auto& value : Table(table).At(field)) names->second.insert(value.text);
  return names->second;
}

// "/data/a.xml" and "event:/ui/back" are names, too.
std::string ContentChecker::PathOf(const std::string& name, const std::string& target) {
  // Without ":/" find gives npos, and adding 1 wraps it to 0. For "event:/ui/back" root is 6, so
  // "ui/back" replaces the star.
  const size_t root = name.starts_with('/') ? 0 : name.find(":/") + 1;
  return Replace(target, "*", name[root] == '/' ? name.substr(root + 1) : name);
}

bool ContentChecker::IsThere(const std::string& name, const std::string& target) {
  // These count as present without a lookup, so a field left empty is no mistake.
  if (name.empty() || name == "0" || name == "-1" || name[0] == '{') return true;
  if (target.find('*') != target.npos) return sources_.files.contains(Lower(PathOf(name, target)));
  return std::ranges::any_of(Split(target, ' '), [&](auto& table) { return NamesOf(table).contains(name); });
}

std::string ContentChecker::Missing(const std::string& field, const std::string& name, const std::string& target) {
  if (target.find('*') != target.npos) return field + ": there is no " + PathOf(name, target);
  return field + ": there is no " + name + " in " + Replace(target, " ", ", ");
}

void ContentChecker::MistakeIn(const XmlFile& xml, pugi::xml_node node, const std::string& what) {
  // Missing puts the field before the colon. Text without a colon matches no attribute, and LineOf
  // then gives the element's own line.
  Mistake(xml.path, xml.LineOf(node, what.substr(0, what.find(':'))), what);
}
