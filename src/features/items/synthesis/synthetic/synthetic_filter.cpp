#include "features/items/synthesis/synthetic/synthetic_filter.h"

#include "engine/ui/toggle.h"
#include "ui/dialogs/open_closable.h"

namespace items {

// Edits a copy, which is its result after OK.
class SyntheticFilterDialogView : public ui::ClosableDialogView<std::optional<FilterData>> {
 public:
  void Setup(const FilterData& data) {
    filterData = data;
    for (const Switch& each : Switches()) each.toggle->SetOn((data.*each.mask >> each.bit & 1) != 0);
  }

 private:
  struct Switch {
    engine::Toggle* toggle;
    int32_t FilterData::* mask;
    int bit;
  };

  std::vector<Switch> Switches() const {
    std::vector<Switch> switches{{&*buttonBG, &FilterData::filterBG, 1},
                                 {&*buttonCanSelect, &FilterData::filterCanSelect, 1}};
    for (size_t i = 0; i < kRarities; ++i)
      switches.push_back({&*rarities[i], &FilterData::filterRarity, static_cast<int>(i) + 1});
    return switches;
  }

  void Created() override {
    subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
    subscriptions << resetButton->ObserveClick().Subscribe([this](auto) { Setup({.settings = filterData.settings}); });
    subscriptions << okButton->ObserveClick().Subscribe([this](auto) {
      for (const auto& [toggle, mask, bit] : Switches())
        filterData.*mask = toggle->IsOn() ? filterData.*mask | 1 << bit : filterData.*mask & ~(1 << bit);
      SendResult(filterData);
    });
  }

  static constexpr size_t kRarities = 6;

  engine::Ref<engine::Toggle> rarities[kRarities] = {{this, "buttonRarity1"}, {this, "buttonRarity2"},
                                                     {this, "buttonRarity3"}, {this, "buttonRarity4"},
                                                     {this, "buttonRarity5"}, {this, "buttonRarity6"}};
  engine::Ref<engine::Toggle> buttonBG{this, "buttonBG"}, buttonCanSelect{this, "buttonCanSelect"};
  engine::Ref<engine::Button> okButton{this, "okButton"}, resetButton{this, "resetButton"};
  FilterData filterData;
};

SyntheticFilter::SyntheticFilter(PossessionEquipment& list, SubTitleType kind)
    : repository(kind == SubTitleType::UnitSynthetic ? FilterSettings::SelectionCharacterSynthetic
                                                     : FilterSettings::SelectionEquipmentSynthetic) {
  using Dialog = SyntheticFilterDialogView;
  list.FilterButton().Object().SetActive(true);
  subscriptions << repository.ObserveFilterData().Subscribe([&list](const FilterData& data) {
    list.Model().SetPlayerFilter(
        [data](const LightweightEquipment& piece) { return data.PassesSyntheticFilter(piece); });
  });
  subscriptions << list.FilterButton().ObserveClick().Subscribe([this, &list](auto) {
    list.KeepDialog(ui::OpenChoice<Dialog>([data = repository.GetFilterData()](Dialog& dialog) { dialog.Setup(data); },
                                           [this](const FilterData& data) { repository.SetData(data); }));
  });
}

}  // namespace items
