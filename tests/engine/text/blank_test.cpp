#include "engine/text/blank.h"

#include <gtest/gtest.h>

namespace engine {

TEST(IsBlank, KnowsTheSpacesOfAllScripts) {
  for (const auto* text : {"", " \t\n", "\u3000", "\u00A0 "}) EXPECT_TRUE(IsBlank(text)) << text;
  for (const auto* text : {"a", " \u3042", "\u3000.", "\xFF"}) EXPECT_FALSE(IsBlank(text)) << text;
}

}  // namespace engine
