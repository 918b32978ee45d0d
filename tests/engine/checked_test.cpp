#include "engine/checked.h"

#include <gmock/gmock.h>

#include <vector>

#include "engine/errors.h"

namespace shop {
struct Offer {
  int price = 3;
};
}  // namespace shop

namespace engine {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(Checked, EmptyPointerThrowsWithItsType) {
  const Checked<const shop::Offer> raw;
  const CheckedShared<const shop::Offer> shared;
  const auto namesTheType = ThrowsMessage<NullReference>(HasSubstr("A shop::Offer is needed"));
  EXPECT_THAT([&] { return raw->price; }, namesTheType);
  EXPECT_THAT([&] { return *raw; }, namesTheType);
  EXPECT_THAT([&] { return shared->price; }, namesTheType);
  EXPECT_THAT([&] { return *shared; }, namesTheType);
}

TEST(Checked, InvalidIndexThrows) {
  const std::vector<shop::Offer> offers(2);
  EXPECT_EQ(&At(offers, 1u), &offers[1]);
  EXPECT_THAT([&] { At(offers, 2); }, ThrowsMessage<ArgumentOutOfRange>(HasSubstr("2 shop::Offer has no index 2")));
  EXPECT_THROW(At(offers, -1), ArgumentOutOfRange);
}

}  // namespace
}  // namespace engine
