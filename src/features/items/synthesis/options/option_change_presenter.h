// The option redraw: for orbs or a video the server draws a piece's options anew. The old ones are gone.

#pragma once

#include "features/items/synthesis/options/option_change_views.h"

namespace items {

class OptionChangePresenter : public SingleBasePresenter {
 public:
  OptionChangePresenter(BlacksmithRootBehaviour& root, BlacksmithOptionChangeView& view);

 private:
  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  engine::Task<> Redraw(bool isForAd);

  BlacksmithOptionChangeView& view;
};

}  // namespace items
