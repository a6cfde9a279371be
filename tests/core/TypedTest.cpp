/*
 * Checks that a name put through Typed shows as it is: neither the label's markup nor the {0}
 * placeholders of language texts take effect in it.
 */
#include "core/common/Typed.h"

#include <gtest/gtest.h>

#include "data/DataManager.h"
#include "engine/ui/Label.h"

TEST(Typed, NothingOfItMeansAnything) {
  // Taking the inner [b] out of [b[b]] would leave a new [b], so a single pass of removal is not
  // enough.
  for (const char* name : {"[ff0000]Rosa", "[url=http_x]here[/url]", "a[-]b[i]", "{0}{1}", "[b[b]]"}) {
    const std::string shown = CommonUtil::Typed(name);
    EXPECT_EQ(Label::StripMarkup(shown), shown);
    EXPECT_EQ(DataManager::LanguageReplaceParamMulti(shown, {"x", "y"}), shown);
  }
  EXPECT_EQ(CommonUtil::Typed("[Wolf] Anna"), "[Wolf] Anna");
}
