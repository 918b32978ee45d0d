/*
 * Lets the player toggle filter bits in a copy of the caller's data and hands it back on OK.
 * Bind() ties a button to one bit of a mask: a tap writes the property, and the property's
 * subscriptions redraw the markers, so taps and reset take the same path.
 */
#include "features/character/decks/selection/filter_dialog.h"

#include "app/text/localized_format_string.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/job.pb.h"
#include "proto/enum_battle.pb.h"
#include "ui/dialogs/open_closable.h"

namespace character {

rx::Disposable FilterDialog::Create(const items::FilterData& data, std::function<void(const items::FilterData&)> onOk) {
  return ui::OpenChoice<FilterDialog>([data](FilterDialog& view) { view.filterData = data; }, std::move(onOk));
}

void FilterDialog::Created() {
  // Ids start at 1 and the list at 0. A job without a master row is hidden and gets no binding.
  for (uint32_t id = 1; id <= jobs.size(); ++id) {
    const auto job = master::Find<pmaster::Job>(id);
    jobs[id - 1]->Object().SetActive(job != nullptr);
    if (job) Bind(*jobs[id - 1], &items::FilterData::filterJob, id, master::MasterUtil::GetText(job->text_name()));
  }
  const bool offersAllRaces = master::MasterUtil::GetConstantValue<bool>("special_effect_filter", false);
  for (uint32_t race = 1; race <= races.size(); ++race) {
    // Hidden races are bound too, and a bit already set for one stays set unless the player
    // resets.
    races[race - 1]->Object().SetActive(offersAllRaces || (race != proto::Race::Saint && race != proto::Race::Human));
    Bind(*races[race - 1], &items::FilterData::filterRace, race,
         master::Localize(static_cast<proto::Race::Enum>(race)));
  }
  for (uint32_t rarity = 1; rarity <= rarities.size(); ++rarity)
    Bind(*rarities[rarity - 1], &items::FilterData::filterRarity, rarity,
         app::Term(engine::Format("Rarity{0}", rarity)));
  Bind(*buttonBG, &items::FilterData::filterBG, 1, app::Term("Deck/FilterHideBlack"));

  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  subscriptions << okButton->ObserveClick().Subscribe([this](auto) { SendResult(filterData.Value()); });
  // Puts the choices back to their defaults but keeps the settings. The dialog stays open, and the
  // caller sees the change only after OK.
  subscriptions << resetButton->ObserveClick().Subscribe(
      [this](auto) { filterData = items::FilterData{.settings = filterData.Value().settings}; });
}

void FilterDialog::Bind(FilterButtonObject& button, int32_t items::FilterData::* mask, uint32_t value,
                        const std::string& label) {
  // Value 3 gives 8. With a mask of 8, tapping 2 gives 12 and tapping 3 gives 0.
  const int32_t bit = 1 << value;
  button.SetLabel(label);
  subscriptions << filterData.Subscribe(
      [&button, mask, bit](const items::FilterData& data) { button.SetActive(data.*mask & bit); });
  subscriptions << button.OnClickAsObservable().Subscribe([this, mask, bit](auto) {
    items::FilterData data = filterData.Value();
    data.*mask ^= bit;
    filterData = data;
  });
}

}  // namespace character
