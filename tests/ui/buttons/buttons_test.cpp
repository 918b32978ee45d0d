#include "ui/buttons/buttons.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/text.h"
#include "pmaster/shop.pb.h"
#include "support/record.h"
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

TEST_F(Buttons, ShowBadgesWithACount) {
  auto& badge = engine::Build<BadgeView>();
  const std::pair<int, const char*> cases[] = {{0, ""}, {99, "99"}, {100, "99+"}, {-3, "-3"}};
  for (const auto& [quantity, text] : cases) {
    badge.Hide();
    badge.Show(quantity);
    EXPECT_TRUE(badge.IsShow());
    EXPECT_EQ(Part<Text>(badge, "textQuantity").String(), text);
  }
}

TEST_F(Buttons, ShowAPriceAndWhatItIsPaidIn) {
  const engine::LogCapture missingIcons;
  auto& button = engine::Build<CommonButtonCurrencyView>();
  const auto price = [&] { return Part<Text>(button, "textPrice").String(); };
  button.SetPrice(0);
  EXPECT_EQ(price(), "0");
  button.SetPriceZeroHyphen(0);
  EXPECT_EQ(price(), "-");
  button.SetData(Record<pmaster::ShopPayment>("type: 3 item_id: 7 price: 1234567"));
  EXPECT_EQ(price(), "1,234,567");
  EXPECT_TRUE(missingIcons.Contains("ItemCurrency_7"));
}

TEST_F(Buttons, ShowDiscountsAndChanges) {
  auto& flag = engine::Build<CampaignDiscountFlagView>();
  const std::pair<float, const char*> rates[] = {{0.2f, "-20"}, {0.15f, "-15"}, {0.29f, "-29"}, {0, "0"}};
  for (const auto& [rate, text] : rates) {
    flag.SetValueByRate(rate);
    EXPECT_EQ(Part<Text>(flag, "textCampaignValue").String(), text);
  }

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
