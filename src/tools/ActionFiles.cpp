/*
 * Completes XML texts that name others in a "like" attribute, so that the result needs no other
 * file. Actions and minds follow "like" from file to file and remember the names, so that a circle
 * ends in an error; levels take a list of names and follow it no further. What the text has itself
 * stays, and nearer files are taken before farther ones. For actions, the patterns are expanded
 * once everything has been gathered, and then dropped.
 */
#include "tools/ActionFiles.h"

#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "lang/Lang.h"

namespace {

using pugi::xml_document;
using pugi::xml_node;

// Gives an empty node if nothing fits. A missing name counts as "", so two nameless nodes of one
// kind are taken as the same.
xml_node Named(xml_node list, const std::string& kind, const std::string& name) {
  return list.find_child(
      [&](xml_node child) { return child.name() == kind && child.attribute("name").value() == name; });
}

// Whatever `own` doesn't have, from sections down to single actions.
void TakeMissing(xml_node own, xml_node other) {
  for (xml_node section : other) {
    xml_node there = own.child(section.name());
    // The handle stays empty after the copy, so the next line skips a section that was just taken
    // whole. Only "events" is merged entry by entry.
    if (!there) own.append_copy(section);
    if (!there || there.name() != std::string("events")) continue;
    for (xml_node action : section)
      if (!Named(there, action.name(), action.attribute("name").value())) there.append_copy(action);
  }
}

// With hurt="1" each "{hurt}" becomes "1", in nested nodes too. Placeholders without a value are
// left for CheckFilled to find.
void Fill(xml_node event, xml_node values) {
  for (auto attribute : event.attributes()) {
    std::string text = attribute.value();
    for (auto value : values.attributes()) text = Replace(text, "{" + std::string(value.name()) + "}", value.value());
    attribute.set_value(text.c_str());
  }
  for (xml_node part : event) Fill(part, values);
}

void CheckFilled(xml_node event) {
  for (auto attribute : event.attributes())
    if (std::string(attribute.value()).find('{') != std::string::npos)
      Give("nobody says what " + std::string(attribute.value()) + " is");
  for (xml_node part : event) CheckFilled(part);
}

// An event, or those of the pattern that it names. Patterns may name others.
void Append(xml_node action, xml_node event, xml_node patterns) {
  const std::string name = event.name();
  if (name == "actionEventItem") {
    CheckFilled(event);
    action.append_copy(event);
    return;
  }
  xml_node pattern = Named(patterns, "pattern", name);
  // A pattern that directly contains an event of its own name would expand without end, so it
  // counts as missing.
  if (!pattern || pattern.child(name.c_str())) Give("there is no pattern " + name);
  for (xml_node part : pattern) {
    // Filled in a copy, because the pattern itself must keep its placeholders for the next event
    // that names it.
    xml_document filled;
    Fill(filled.append_copy(part), event);
    Append(action, filled.first_child(), patterns);
  }
}

// What another state does or where it leads, before what this one has of that kind.
void PutFirst(xml_node state, xml_node others) {
  xml_node list = state.child(others.name());
  if (others && !list) list = state.prepend_child(others.name());
  // Taken once before the loop, so the others keep their order: A1 and A2 put before B give A1,
  // A2, B.
  xml_node first = list.first_child();
  for (xml_node one : others) first ? list.insert_copy_before(one, first) : list.append_copy(one);
}

std::string TextOf(const xml_document& document) {
  std::ostringstream text;
  document.save(text, " ");
  return text.str();
}

}  // namespace

std::string CompleteActions(const std::string& text, const std::function<std::string(const std::string&)>& read) {
  xml_document document;
  document.load_string(text.c_str());
  xml_node root = document.child("actionEditor");
  std::set<std::string> seen;
  for (std::string like = root.attribute("like").value(); !like.empty();) {
    if (!seen.insert(like).second) Give(like + " is like itself");
    xml_document other;
    if (!other.load_string(read(like).c_str())) Give("like: there is no " + like + ".xml");
    TakeMissing(root, other.child("actionEditor"));
    like = other.child("actionEditor").attribute("like").value();
  }
  xml_node events = root.child("events");
  for (xml_node action : events.children("eventItem")) {
    // The events are expanded from a copy, since the action is emptied to receive the results in
    // the same order.
    xml_document brief;
    xml_node parts = brief.append_copy(action);
    action.remove_children();
    for (xml_node event : parts) Append(action, event, events);
  }
  while (events.remove_child("pattern")) continue;
  return TextOf(document);
}

std::string CompleteMind(const std::string& text, const std::function<std::string(const std::string&)>& read) {
  xml_document document;
  document.load_string(text.c_str());
  xml_node states = document.document_element().child("StateNodeList");
  std::set<std::string> seen;
  for (std::string like = document.document_element().attribute("like").value(); !like.empty();) {
    if (!seen.insert(like).second) Give(like + " is like itself");
    xml_document other;
    if (!other.load_string(read(like).c_str())) Give("like: there is no " + like + ".xml");
    // Asked before this file's states come in, so its own start still counts if no nearer file has
    // one. From then on the starts of farther files are dropped.
    const bool begins = states.find_child_by_attribute("isStart", "true");
    for (xml_node state : other.document_element().child("StateNodeList")) {
      if (begins) state.remove_attribute("isStart");
      xml_node own = Named(states, "state", state.attribute("name").value());
      if (!own) own = states.append_child("state");
      for (auto said : state.attributes())
        if (!own.attribute(said.name())) own.append_copy(said);
      // Each farther file goes in front of what is already there: own C, like B, and B like A give
      // A, B, C.
      for (const char* list : {"LinkOutList", "EventList"}) PutFirst(own, state.child(list));
    }
    like = other.document_element().attribute("like").value();
  }
  return TextOf(document);
}

std::string CompleteLevel(const std::string& text, const std::function<std::string(const std::string&)>& read) {
  xml_document document;
  document.load_string(text.c_str());
  xml_node root = document.document_element();
  const std::string like = root.attribute("like").value();
  if (like.empty()) return text;
  // Earlier names win, since a part that has been taken is no longer missing when the next level
  // is read.
  for (auto& name : Split(like, ' ')) {
    xml_document other;
    if (!other.load_string(read(name).c_str())) Give("like: there is no such file of " + name);
    for (xml_node part : other.document_element())
      if (!Named(root, part.name(), part.attribute("name").value())) root.append_copy(part);
  }
  return TextOf(document);
}
