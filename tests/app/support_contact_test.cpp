#include "app/support_contact.h"

#include "app/accounts/owner.h"
#include "app/app_test.h"
#include "engine/text/localization.h"

namespace app {
namespace {

using SupportContact = AppTest;

TEST_F(SupportContact, MailWithoutASupportPage) {
  const engine::TextsInTest texts(
      {{"SupportEmailAddress", "help@x"}, {"SupportEmailTitle", "a b"}, {"SupportEmailBody", "{0}\n{1}"}});
  ContactSupport();
  EXPECT_EQ(services.system->opened.back(), "mailto:help@x?subject=a%20b&body=%0D%0A" + Owner::GetDigest());
}

TEST_F(SupportContact, OpensSupportAndFaqPages) {
  const engine::TextsInTest texts({{"SupportUrl", "https://help"}, {"FAQUrl", "https://faq"}});
  ContactSupport();
  EXPECT_EQ(services.system->opened, std::vector<std::string>{"https://help"});
  EXPECT_EQ(FaqAddress("two words"), "https://faq?q=two%20words");
}

TEST_F(SupportContact, MailHidesTheGuid) {
  EXPECT_EQ(Owner::GetDigest(), Owner::GetDigest());
  EXPECT_EQ(Owner::GetDigest().size(), 32u);
  EXPECT_EQ(Owner::GetGuid().ToString().find(Owner::GetDigest().substr(0, 8)), std::string::npos);
}

}  // namespace
}  // namespace app
