// The dialog that shows a price and asks whether to pay it.

#pragma once

#include "app/currency.h"
#include "app/text/localized_format_string.h"
#include "assets/loaders/asset_loader.h"
#include "ui/dialogs/button_dialog.h"

namespace engine {
class Image;
struct Texture;
}  // namespace engine
namespace pmaster {
class Boost;
}
namespace proto {
enum BoostSourceMain_Enum : int;
}

namespace ui {

// An item that serves as a currency.
struct CurrencyItem {
  std::string name;
  assets::AssetPath icon;
  assets::AssetLoader<engine::Texture> loader = {};
};

class ConfirmCurrencyDialogView : public ButtonDialogView {
 public:
  struct Content {
    std::string body, attentionBody = {};
    app::Currency currency = app::Currency::None;
    std::optional<CurrencyItem> item = {};           // for Currency::Item
    std::string useCurrencyValue;                    // the price or the player's balance
    std::string value = {}, expansionValue = {};     // texts on the positive button and on the one beside it
    proto::BoostSourceMain_Enum boostCampaign = {};  // the kind of campaign that may lower the price
  };

  ConfirmCurrencyDialogView();
  ~ConfirmCurrencyDialogView() override;
  void Show(const Content& content);
  std::optional<InBuildSe> SoundOf(BackKeyButton button) const override;

 protected:
  void Disabled() override { shown.Clear(); }

 private:
  void ShowCurrency(const Content& content);
  void ShowCampaign(const pmaster::Boost* boost);

  engine::Ref<engine::Text> body{this, "body"};
  engine::Ref<engine::Text> attentionBody{this, "attentionBody"};
  engine::Ref<engine::Image> currencyIcon{this, "currencyIcon"};
  engine::Ref<engine::Image> positiveIcon{this, "positiveIcon", engine::Under{"positiveButton"}};
  engine::Ref<engine::Image> expansionIcon{this, "expansionIcon", engine::Under{"neutralButton"}};
  engine::Ref<engine::Text> currencyName{this, "currencyName"};
  engine::Ref<engine::Text> useCurrencyValue{this, "useCurrencyValue"};
  engine::Ref<engine::Text> positiveValue{this, "positiveValue", engine::Under{"positiveButton"}};
  engine::Ref<engine::Text> expansionValue{this, "expansionValue", engine::Under{"neutralButton"}};
  engine::Ref<engine::Text> positiveCampaign{this, "positiveCampaign", engine::Under{"positiveButton"},
                                             engine::Optional};  // the campaign's discount in percent
  engine::Ref<engine::Text> expansionCampaign{this, "expansionCampaign", engine::Under{"neutralButton"},
                                              engine::Optional};
  app::Currency currency = {};
  rx::CompositeDisposable shown;
};

// Its neutral button is a second positive one, such as "draw ten". Open it with AskForPrice() (ask_for_price.h).
using ConfirmCurrencyDialog = ButtonDialog<ConfirmCurrencyDialogView>;

}  // namespace ui
