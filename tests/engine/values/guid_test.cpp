#include "engine/values/guid.h"

#include <gtest/gtest.h>

#include "engine/text/format.h"

namespace engine {
namespace {

TEST(Guid, TextSurvivesARoundTrip) {
  const std::string text = "0f8fad5b-d9cb-469f-a165-70867728950e";
  const auto guid = Guid::Parse("0F8FAD5B-D9CB-469F-A165-70867728950E");
  ASSERT_TRUE(guid);
  EXPECT_EQ(Format("{0}", *guid), text);
  EXPECT_EQ(Guid::Parse("0f8fad5bd9cb469fa16570867728950e"), guid);
  for (const auto* bad :
       {"", "0f8fad5b", "0f8fad5b-d9cb-469f-a165-70867728950g", "0f8fad5bd-9cb-469f-a165-70867728950e"})
    EXPECT_FALSE(Guid::Parse(bad)) << bad;
}

TEST(Guid, IsNewEachTime) {
  const Guid guid = Guid::New();
  EXPECT_NE(guid, Guid::New());
  EXPECT_EQ(guid.ToString()[14], '4');
}

}  // namespace
}  // namespace engine
