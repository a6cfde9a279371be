#pragma once
#include <string>

#include "engine/ui/Widgets.h"

// An attribute with a tag, such as the level that it comes with.
class StAttribute final : public Component {
 public:
  Handle<Label> att, tag_;
  void SetInfo(const std::string& atts, const std::string& tags, Color colorAtts, Color colorTag) {
    att->SetText(atts);
    att->color = colorAtts;
    tag_->SetText(tags);
    tag_->color = colorTag;
  }
  void Fields(FieldList& f) override { f("att", att)("tag_", tag_); }
};
