#include "ui/buttons/buttons.h"

#include "assets/content_test.h"
#include "engine/scene/build.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "pmaster/shop.pb.h"
#include "support/master.h"
#include "ui/buttons/badge_view.h"
#include "ui/values/value_views.h"

namespace ui {
namespace {

using engine::Part;
using engine::Text;

class Buttons : public testing::Test {
 protected:
  engine::FrameLoop loop;
};

TEST_F(Buttons, ShowBadgesWithANumber) {
  auto& badge = engine::Build<BadgeView>();
  const std::pair<int, const char*> cases[] = {{0, ""}, {99, "99"}, {100, "99+"}, {-3, "-3"}};
  for (const auto& [quantity, text] : cases) {
    badge.Hide();
    badge.Show(quantity);
    EXPECT_TRUE(badge.IsShow());
    EXPECT_EQ(Part<Text>(badge, "textQuantity").String(), text);
  }
}

struct PriceButton : assets::ContentTest {};

TEST_F(PriceButton, ShowsThePriceAndItsCurrency) {
  Offer(700, R"({ "700.texture": { "size": [8, 4] } })");
  Publish(1);
  ASSERT_TRUE(LoadList());
  const support::MasterInTest master("item { id: 7 resource_id: 700 }");
  auto& button = engine::Build<CommonButtonCurrencyView>();
  const auto price = [&] { return Part<Text>(button, "textPrice").String(); };
  button.SetPrice(0);
  EXPECT_EQ(price(), "0");
  button.SetPriceZeroHyphen(0);
  EXPECT_EQ(price(), "-");

  button.SetData(Record<pmaster::ShopPayment>("type: 12 item_id: 7 price: 1234567"));
  EXPECT_EQ(price(), "1,234,567");
  const auto& icon = Part<engine::Image>(button, "currencyIcon");
  EXPECT_FALSE(icon.IsEnabled()) << "its picture isn't there yet";
  ASSERT_TRUE(StepUntil([&] { return icon.IsEnabled(); }));
  EXPECT_EQ(icon.MainTexture()->width, 8);
}

TEST_F(Buttons, CampaignFlagShowsItsDiscount) {
  auto& flag = engine::Build<CampaignDiscountFlagView>();
  const std::pair<float, const char*> rates[] = {{0.2f, "-20"}, {0.15f, "-15"}, {0.29f, "-29"}, {0, "0"}};
  for (const auto& [rate, text] : rates) {
    flag.SetValueByRate(rate);
    EXPECT_EQ(Part<Text>(flag, "textCampaignValue").String(), text);
  }
}

TEST_F(Buttons, BeforeAfterValueShowsAChange) {
  auto& value = engine::Build<BeforeAfterValueView>();
  value.SetDifferenceValue("10", "12");
  EXPECT_FALSE(Part<Text>(value, "defaultValue").Object().IsActive());
  EXPECT_TRUE(Part<Text>(value, "afterValue").Object().IsActiveInHierarchy());
  value.SetDefaultValue("12");
  EXPECT_TRUE(Part<Text>(value, "defaultValue").Object().IsActive());
  EXPECT_FALSE(Part<Text>(value, "afterValue").Object().IsActiveInHierarchy());
}

}  // namespace
}  // namespace ui
