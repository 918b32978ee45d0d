// The common part of the operations that raise a rarity: the rows of the preview, the request and its result.

#pragma once

#include "features/items/blacksmith/operation_presenter.h"
#include "net/api/equipment_api.h"

namespace items {

StatusRow RarityRow(uint32_t before, uint32_t after);

class RarityChangePresenter : public SingleBasePresenter {
 protected:
  using SingleBasePresenter::SingleBasePresenter;

  struct ResultStyle {
    ResultVoice voice;
    bool comparesStats;
  };
  static constexpr ResultStyle kRankUpResult{{audio::VoiceCategory::OutGame, 23}, true};
  static constexpr ResultStyle kSynthesisResult{{audio::VoiceCategory::OutGame, 21}, false};

  static StatusRows ChangeRows(const puser::Equipment& before, const puser::Equipment& after);
  static std::vector<net::ItemQuantity> ToRequestItems(const ItemQuantities& quantities);

  // Sends the request, shows the base before and after it, and returns to the choice of a base.
  engine::Task<> Raise(std::function<net::Call<proto::Nocontent>()> request, std::string caption, ResultStyle style);
  // Plays before the result.
  virtual engine::Task<> PlayEffect(Record) const { return engine::Finished(); }
};

}  // namespace items
