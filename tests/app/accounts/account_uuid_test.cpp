/*
 * Checks that AccountUUID reads upper-case text, prints it in lower case, survives a second parse
 * and throws for text of another form.
 */
#include "app/accounts/account_uuid.h"

#include <gtest/gtest.h>

namespace app {
namespace {

TEST(AccountUUID, SurvivesARoundTrip) {
  const auto account = AccountUUID::Parse("0F8FAD5B-D9CB-469F-A165-70867728950E");
  EXPECT_EQ(account.ToString(), "0f8fad5b-d9cb-469f-a165-70867728950e");
  EXPECT_EQ(account, AccountUUID::Parse(account.ToString()));
  EXPECT_THROW(AccountUUID::Parse("guest"), engine::FormatError);
}

}  // namespace
}  // namespace app
