/*
 * Sets one keyword of its material for each of three colour channels: on when the list names it,
 * off when it does not.
 */
#pragma once
#include <vector>

#include "fx/post/ShaderFilter.h"

namespace ShaderControl {

// Lets only some colours of a picture through.
class Effect final : public ShaderFilter {
 public:
  Effect() : ShaderFilter("ChromaScreen") {}
  std::vector<std::string> keywords{"ENABLE_RED_CHANNEL", "ENABLE_GREEN_CHANNEL", "ENABLE_BLUE_CHANNEL"};
  void Fields(FieldList& f) override { f("keywords", keywords, Optional); }

 private:
  void SetValues(Material& material, const RenderTexture&) override {
    // Walks the fixed names and not the list, so that a name taken out of the list is switched off
    // too.
    for (const char* all : {"ENABLE_RED_CHANNEL", "ENABLE_GREEN_CHANNEL", "ENABLE_BLUE_CHANNEL"})
      material.EnableKeyword(all, Has(keywords, all));
  }
};

}  // namespace ShaderControl
