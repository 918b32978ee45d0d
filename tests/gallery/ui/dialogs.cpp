#include "app/currency.h"
#include "assets/resource_context.h"
#include "engine/rx/sources.h"
#include "engine/scene/scenes.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "gallery/gallery.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/buttons/help_button.h"
#include "ui/carousel/carousel_dialog_view.h"
#include "ui/confirmations/currency_dialog.h"
#include "ui/confirmations/items_dialog.h"
#include "ui/confirmations/scene_jump_dialog.h"
#include "ui/confirmations/sell_dialog.h"
#include "ui/indicators/connect_sign.h"
#include "ui/indicators/loading_gauge_views.h"
#include "ui/messages/fighting_power_dialog_view.h"
#include "ui/messages/general_message.h"
#include "ui/quantities/quantity_dialog.h"

namespace ui {
namespace {

using app::Currency;
using app::Term;

template <class TDialog>
void OpenQuestion(typename TDialog::View::Content content) {
  typename TDialog::Builder()
      .SetContent(std::move(content))
      .SetNegativeButton(Term("Cancel"))
      .SetPositiveButton(Term("OK"))
      .SetBackKeyButton(BackKeyButton::Negative)
      .BuildOnWindow();
}

TEST_F(Gallery, Alert) {
  Open();
  OpenOk("Your bag is full.");
  Look("short");
  Press("positiveButton");
  OpenOkCancel(
      "The battle that you left is still going on, and your party is waiting for you.\n\nIf you give up now, the "
      "points that you spent on it are lost. Do you want to go back to it?",
      [] {});
  Look("long");
}

TEST_F(Gallery, ConfirmCurrency) {
  Open();
  OpenQuestion<ConfirmCurrencyDialog>({.body = "Raise the Iron sword to level 12?",
                                       .attentionBody = "The materials are used up.",
                                       .currency = Currency::Dodo,
                                       .useCurrencyValue = "128,400",
                                       .value = "2,400"});
  Look();
}

TEST_F(Gallery, ConfirmSell) {
  Open();
  OpenQuestion<ConfirmSellDialog>({"Sell these 3 items?", "One of them is rare.", Currency::Dodo, 15200});
  Look();
}

TEST_F(Gallery, ConfirmReceiveItem) {
  Open();
  OpenQuestion<ConfirmReceiveItemDialog>({"You received:",
                                          {DialogItem::Of(Currency::RedOrb, 50), DialogItem::Of(Currency::Dodo, 12000)},
                                          "They are in your bag."});
  Look();
}

TEST_F(Gallery, ConfirmSceneJump) {
  Open();
  OpenQuestion<ConfirmSceneJumpDialog>({"Where would you like to spend them?",
                                        {{engine::Glyph("shop"), "Shop"}, {engine::Glyph("anvil"), "Blacksmith"}}});
  Look();
}

TEST_F(Gallery, SelectQuantity) {
  Open();
  const assets::AssetLoader<engine::Texture> glyphs(
      [](const assets::AssetPath& path) { return rx::Return(engine::Glyph(*path.contentPath)->texture); });
  SelectItemQuantity({.name = "Small potion", .icon = {"", "potion"}, .loader = glyphs, .max = 24}, [](int) {});
  Look();
}

TEST_F(Gallery, HelpMenu) {
  Show<HelpMenuDialogView>();
  Look();
}

TEST_F(Gallery, Messages) {
  Open();
  GeneralMessage::Instance().Post("Aldric is your friend now.");
  GeneralMessage::Instance().PostNoticeDialog("Mission complete: win three battles.");
  Show<ConnectSignView>();
  Show<FightingPowerDialogView>(R"({ "@offset": 0 })").SetValue(12400, 13150);
  Show<LoadingGaugeView>(R"({ "raycastBlocker": { "@active": false } })");
  Show<MovieSceneLoadingGaugeView>().SetRate(0.42f);
  Look();
}

struct UnstyledDialogView : ButtonDialogView {
  struct Content {};
  void Show(const Content&) { body->SetText("This dialog has no layout file."); }
  engine::Ref<engine::Text> body{this, "body"};
};

TEST_F(Gallery, DialogWithoutLayout) {
  Open();
  OpenQuestion<ButtonDialog<UnstyledDialogView>>({});
  Look();
}

}  // namespace
}  // namespace ui
