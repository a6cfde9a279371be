#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
struct xml_node_struct;
class xml_document;
}  // namespace pugi

// An element of a document, or nothing. Comments are never seen. It may be copied; the document must live on.
class XmlNode {
 public:
  XmlNode() = default;
  explicit XmlNode(pugi::xml_node_struct* node) : node_(node) {}
  explicit operator bool() const { return node_; }

  std::string Name() const;
  std::string Text() const;  // everything written inside, untrimmed
  bool Has(const char* attribute) const;
  std::string Attribute(const char* name) const;  // missing: given up
  std::string Attribute(const char* name, std::string_view otherwise) const;
  XmlNode Child(const char* name) const;       // the first, or nothing
  XmlNode FirstBelow(const char* name) const;  // at any depth, in document order
  std::vector<XmlNode> Children(const char* name = nullptr) const;

  XmlNode Add(const char* name);
  XmlNode& Set(const char* attribute, std::string_view value);
  void SetText(std::string_view text);

 private:
  pugi::xml_node_struct* node_ = nullptr;
};

class XmlDocument {
 public:
  XmlDocument();
  ~XmlDocument();

  // Malformed text is given up, with the place of the mistake. The document is then empty.
  void Parse(std::string_view bytes);
  XmlNode Root() const;                  // nothing while the document is empty
  XmlNode Root(const char* name) const;  // only if it is called so
  XmlNode AddRoot(const char* name);
  std::string ToText() const;

 private:
  std::unique_ptr<pugi::xml_document> document_;
};
