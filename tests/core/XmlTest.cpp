/*
 * Checks reading, error reports and writing of XML. Nodes are reached through their document,
 * which has no root until a parse succeeds or AddRoot is called. A missing root converts to false,
 * while reading a missing attribute without a default, or the text of a missing child, throws
 * Abandon.
 */
#include "core/Xml.h"

#include <gtest/gtest.h>

namespace {

TEST(Xml, ReadsElementsAttributesAndText) {
  XmlDocument document;
  EXPECT_FALSE(document.Root());
  document.Parse(
      "\xEF\xBB\xBF<?xml version=\"1.0\"?>\n<!-- note --><Root id=\"5\"><!-- note -->"
      "<a> one &amp; <b>two</b></a><c/><a x=''/></Root>");
  XmlNode root = document.Root("Root");
  EXPECT_EQ(document.Root().Name(), "Root");
  EXPECT_FALSE(document.Root("other"));
  // The comment inside the root is not counted, which leaves a, c and a.
  EXPECT_EQ(root.Children().size(), 3u);
  EXPECT_EQ(root.Children("a").size(), 2u);
  // The text joins that of nested elements, decodes &amp; and keeps the space at the front.
  EXPECT_EQ(root.Child("a").Text(), " one & two");
  // b is a grandchild of the root, so this search goes deeper than Child.
  EXPECT_EQ(root.FirstBelow("b").Text(), "two");
  EXPECT_EQ(root.Attribute("id"), "5");
  EXPECT_EQ(root.Attribute("none", "-"), "-");
  EXPECT_THROW(root.Attribute("none"), Abandon);
  EXPECT_THROW(root.Child("none").Text(), Abandon);
}

TEST(Xml, SaysWhereAMistakeIs) {
  XmlDocument document;
  std::string why;
  try {
    document.Parse("<a>\n<b>\n</a>");
  } catch (const Abandon& failure) { why = failure.what(); }
  EXPECT_NE(why.find("line 3"), std::string::npos) << why;
  EXPECT_FALSE(document.Root());
}

TEST(Xml, WritesWhatItReads) {
  XmlDocument document, again;
  XmlNode root = document.AddRoot("Root");
  // Setting the same name again replaces the value. Quotes and < have to be escaped on writing, or
  // the second parse would fail.
  root.Set("name", "a<\"b\"").Set("name", "c<\"d\"");
  root.Add("item").SetText(" x & y ");
  again.Parse(document.ToText());
  EXPECT_EQ(again.Root().Attribute("name"), "c<\"d\"");
  EXPECT_EQ(again.Root().Child("item").Text(), " x & y ");
}

}  // namespace
