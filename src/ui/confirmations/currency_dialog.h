// Asks before something is paid for. Whether the player has enough is checked when they agree: who has not is told so,
// and led to where there is more.
//
//   subscriptions << ConfirmCurrency({.body = Term("Blacksmith/DialogConfirmLvup"),
//                                     .payment = {.currency = Currency::Dodo, .price = cost},
//                                     .positive = [=] { LevelUp(); }});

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
namespace pmisc {
class Guild;
}
namespace proto {
enum BoostSourceMain_Enum : int;
}

namespace ui {

// An item of the game that is paid with.
struct CurrencyItem {
  uint32_t id;
  std::string name;
  assets::AssetPath icon;
  assets::AssetLoader<engine::Texture> loader;
};

class ConfirmCurrencyDialogView : public ButtonDialogView {
 public:
  struct Content {
    std::string body, attentionBody = {};
    app::Currency currency = app::Currency::None;
    std::optional<CurrencyItem> item = {};           // for Currency::Item
    std::string useCurrencyValue;                    // how much it costs, or how much there is
    std::string value = {}, expansionValue = {};     // on the positive button, and on the one beside it
    proto::BoostSourceMain_Enum boostCampaign = {};  // what may make it cheaper for a while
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
                                             engine::Optional};  // by how many percent it is cheaper
  engine::Ref<engine::Text> expansionCampaign{this, "expansionCampaign", engine::Under{"neutralButton"},
                                              engine::Optional};
  app::Currency currency = {};
  rx::CompositeDisposable shown;
};

// Its neutral button is the second positive one, such as "draw ten".
using ConfirmCurrencyDialog = ButtonDialog<ConfirmCurrencyDialogView>;

struct CurrencyPayment {
  app::Currency currency;
  uint32_t price;
  std::optional<CurrencyItem> item = {};           // for Currency::Item
  std::shared_ptr<const pmisc::Guild> guild = {};  // for currencies that a guild has
};

struct CurrencyConfirmation {
  std::string body;
  CurrencyPayment payment;
  std::function<void()> positive = {};
  std::string positiveText = app::Term("OK");
  std::function<void()> negative = {};  // "Cancel", and when there is not enough
  std::string attentionBody = {};
  std::string expansionText = {};
  std::function<void()> expansion = {};
  proto::BoostSourceMain_Enum boostCampaign = {};
  std::function<void()> closed = {};
  std::function<void()> showed = {};
  DialogSetup<ConfirmCurrencyDialogView> setup = {};  // runs last when the view is filled
};

// The handle ends the dialog and all that was opened from it.
rx::Disposable ConfirmCurrency(const CurrencyConfirmation& confirmation);
// The same to be awaited, without `positive`: whether the player agreed and can pay.
engine::Task<bool> ConfirmCurrencyAsync(CurrencyConfirmation confirmation);

// For dialogs of a feature's own: one of the two actions follows, and what is opened on the way there joins `opened`.
void ValidateCurrency(const OpenedDialogs& opened, const CurrencyPayment& payment, std::function<void()> positive,
                      std::function<void()> negative);

// Blue orbs may pay what red ones lack, if the player agrees. The shop can ask in its own way.
using AskForBlueOrbs =
    std::function<rx::Disposable(uint32_t price, std::function<void()> positive, std::function<void()> negative)>;
void UseAskForBlueOrbs(AskForBlueOrbs ask);

// For so many tickets that the player has: one draw, or as many as `ticketsPerDraw` is above one.
std::shared_ptr<ConfirmCurrencyDialog> ConfirmGachaTicket(const CurrencyItem& ticket, uint32_t ticketQuantity,
                                                          uint32_t possessed, std::function<void()> drawOne,
                                                          std::function<void()> drawAll);

}  // namespace ui
