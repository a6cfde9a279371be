/*
 * Wraps pugixml so that callers see only XmlNode and XmlDocument. An XmlNode is a bare pointer
 * into the tree that its document owns, so Parse and AddRoot, which replace the tree, make earlier
 * nodes invalid. Looking up something missing yields an empty node, and using that one gives up in
 * Node, through which every access passes.
 */
#include "core/Xml.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

static pugi::xml_node Node(pugi::xml_node_struct* node) {
  if (!node) Give("no such XML element");
  return pugi::xml_node(node);
}

// The XML declaration and other nodes that are no elements can precede the root, so the first
// child won't do.
static XmlNode FirstElement(const pugi::xml_node& parent) {
  for (auto child : parent.children())
    if (child.type() == pugi::node_element) return XmlNode(child.internal_object());
  return {};
}

static void AppendText(const pugi::xml_node& node, std::string& text) {
  for (auto child : node.children()) {
    // Elements have no value of their own and add nothing here; their text comes from the
    // recursion. "a<b>c</b>d" gives "acd".
    text += child.value();
    AppendText(child, text);
  }
}

std::string XmlNode::Name() const { return Node(node_).name(); }

std::string XmlNode::Text() const {
  std::string text;
  AppendText(Node(node_), text);
  return text;
}

bool XmlNode::Has(const char* attribute) const { return Node(node_).attribute(attribute); }

std::string XmlNode::Attribute(const char* name) const {
  auto attribute = Node(node_).attribute(name);
  if (!attribute) Give("no attribute \"" + std::string(name) + "\" in the XML element \"" + Name() + "\"");
  return attribute.value();
}

std::string XmlNode::Attribute(const char* name, std::string_view otherwise) const {
  auto attribute = Node(node_).attribute(name);
  return attribute ? attribute.value() : std::string(otherwise);
}

XmlNode XmlNode::Child(const char* name) const { return XmlNode(Node(node_).child(name).internal_object()); }

XmlNode XmlNode::FirstBelow(const char* name) const {
  // The search covers the nodes below this one, not the node itself.
  auto found = Node(node_).find_node([&](const pugi::xml_node& node) { return std::strcmp(node.name(), name) == 0; });
  return XmlNode(found.internal_object());
}

std::vector<XmlNode> XmlNode::Children(const char* name) const {
  std::vector<XmlNode> children;
  for (auto child : Node(node_).children())
    if (child.type() == pugi::node_element && (!name || std::strcmp(child.name(), name) == 0))
      children.emplace_back(child.internal_object());
  return children;
}

XmlNode XmlNode::Add(const char* name) { return XmlNode(Node(node_).append_child(name).internal_object()); }

XmlNode& XmlNode::Set(const char* attribute, std::string_view value) {
  auto node = Node(node_);
  auto found = node.attribute(attribute);
  (found ? found : node.append_attribute(attribute)).set_value(std::string(value).c_str());
  return *this;
}

void XmlNode::SetText(std::string_view text) { Node(node_).text().set(std::string(text).c_str()); }

XmlDocument::XmlDocument() : document_(std::make_unique<pugi::xml_document>()) {}
// Defined here, where pugi::xml_document is complete; the unique_ptr couldn't delete it from the
// header.
XmlDocument::~XmlDocument() = default;

void XmlDocument::Parse(std::string_view bytes) {
  // The added flag keeps text made of blanks only if it is the sole content of its element. The
  // bytes are copied, so they needn't outlive the call.
  auto result = document_->load_buffer(bytes.data(), bytes.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
  if (result) return;
  // After an error pugixml keeps the part it has read, which must not pass for a document.
  document_->reset();
  size_t line = 1 + static_cast<size_t>(std::count(
                        bytes.begin(), bytes.begin() + std::min<ptrdiff_t>(result.offset, std::ssize(bytes)), '\n'));
  Give("XML, line " + std::to_string(line) + ": " + result.description());
}

XmlNode XmlDocument::Root() const { return FirstElement(*document_); }

XmlNode XmlDocument::Root(const char* name) const { return XmlNode(document_->child(name).internal_object()); }

XmlNode XmlDocument::AddRoot(const char* name) {
  document_->reset();
  return XmlNode(document_->append_child(name).internal_object());
}

std::string XmlDocument::ToText() const {
  std::ostringstream text;
  document_->save(text, "  ");
  return std::move(text).str();
}
