#include "features/items/inventory/inventory_icon_list_view.h"

#include "engine/rx/property.h"
#include "engine/scene/build.h"
#include "ui/window_test.h"

namespace items {
namespace {

struct NumberIcon : engine::Component {
  rx::Observable<rx::Unit> ObserveClicked() const { return clicks; }
  void ActivateSelectedAnimation() { isSelected = true; }
  void DeactivateSelectedAnimation() { isSelected = false; }

  rx::Subject<rx::Unit> clicks;
  bool isSelected = false;
};

using InventoryIconListTest = ui::WindowTest;

TEST_F(InventoryIconListTest, RecycledIconFollowsItsCurrentModel) {
  auto& view = engine::Build<InventoryIconListView>();
  std::map<int, NumberIcon*> shown;
  InventoryIconList<NumberIcon, int> list(view, [&](NumberIcon& icon, int number) { shown[number] = &icon; });
  std::vector<int> taps;
  const rx::Guard listening(list.ObserveSelected().Subscribe([&](int number) { taps.push_back(number); }));
  rx::ReactiveProperty<int> chosen(1);

  list.SetList({1});
  list.SetSelectedStateProvider(
      [&](int number) { return rx::Observable<int>(chosen).Select([number](int each) { return each == number; }); });
  EXPECT_TRUE(shown.at(1)->isSelected);

  list.SetList({2});
  ASSERT_EQ(shown.at(2), shown.at(1));
  EXPECT_FALSE(shown.at(2)->isSelected);
  chosen = 2;
  EXPECT_TRUE(shown.at(2)->isSelected);
  shown.at(2)->clicks.OnNext({});
  EXPECT_EQ(taps, std::vector{2});

  list.SetSelectedStateProvider({});
  EXPECT_FALSE(shown.at(2)->isSelected);
}

}  // namespace
}  // namespace items
