// The worked example of docs/layouts.md. Its layouts are in data/resources/Layouts/example.

#include <numeric>

#include "app/text/number_text.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "gallery/gallery.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace example {

// The glyph is the name of an icon, and the rarity is the ending of a theme colour's name, so both
// must exist in the theme's resources.
struct Ware {
  std::string name, kind, glyph, rarity;
  int64_t price;
};

// Shared by the rows and the detail panel, so a ware looks the same in both. The iron sword gets
// the glyph "sword" in the colour "rarityN".
void ShowIcon(engine::Image& image, const Ware& ware) {
  image.SetSprite(engine::Glyph(ware.glyph));
  image.SetColor(engine::ThemeColor("rarity" + ware.rarity));
}

// One line of the list. It keeps no ware of its own, and Show sets every part, the selection mark
// included, so that a row used again for another ware carries nothing over.
class WareRow : public engine::Component {
 public:
  void Show(const Ware& ware, bool isSelected) {
    ShowIcon(*icon, ware);
    name->SetText(ware.name);
    kind->SetText(ware.kind);
    price->SetText(app::ToCommaString(ware.price));
    selected->SetActive(isSelected);
  }
  rx::Observable<rx::Unit> ObserveClicked() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> name{this, "name"}, kind{this, "kind"}, price{this, "price"};
  engine::Ref<engine::SceneObject> selected{this, "selected"};
};

// Gives the presenter access to the layout's parts and holds no state of the market. The names in
// the references have to match those in the layout.
class MarketView : public engine::Component {
 public:
  ui::TabButtonGroup& Tabs() const { return *tabs; }
  ui::ScrollView& List() const { return *list; }
  rx::Observable<rx::Unit> ObserveSell() const { return sell->ObserveClick(); }

  // Null hides the panel and returns early. The old texts stay in it unseen until the next ware
  // replaces them.
  void ShowDetail(const Ware* ware) {
    detail->SetActive(ware != nullptr);
    if (!ware) return;
    ShowIcon(*picture, *ware);
    name->SetText(ware->name);
    description->SetText("Made in the forges under the castle, and well looked after by whoever had it before you.");
    price->SetText(app::ToCommaString(ware->price));
  }

 private:
  engine::Ref<engine::Button> back{this, "back"}, sell{this, "sell"};
  engine::Ref<ui::TabButtonGroup> tabs{this, "tabs"};
  engine::Ref<ui::VerticalScrollView> list{this, "list"};
  engine::Ref<engine::SceneObject> detail{this, "detail"};
  engine::Ref<engine::Image> picture{this, "picture"};
  engine::Ref<engine::Text> name{this, "name"}, description{this, "description"}, price{this, "price"};
};

// Holds the wares and the selection and brings the view up to date. A change of tab, a click on a
// row and a confirmed sale all end in Select, which redraws both list and detail. The callbacks
// capture this, so the presenter must stay in place while they are connected. The subscriptions
// are declared last and so are destroyed before the members that the callbacks use.
class MarketPresenter {
 public:
  MarketPresenter(MarketView& view, std::vector<Ware> weapons) : view(view), tabs(view.Tabs()), rows(view.List()) {
    tabs.Setup({tabs.CreateTabNode(true, "Weapons"), tabs.CreateTabNode(false, "Armour")});
    // Nothing else fills the list at the start, so the first tab has to arrive through this
    // subscription. The weapons are captured by copy, and wares is filled anew from that copy
    // whenever their tab is chosen.
    subscriptions << tabs.ObserveTabChanged().Subscribe([this, weapons](bool isWeapons) {
      wares = isWeapons ? weapons : std::vector<Ware>();
      Select(0);
    });
    subscriptions << view.ObserveSell().Subscribe([this](auto) { AskToSell(); });
  }

 private:
  // An index past the end is allowed: with no wares, Select(0) passes null and hides the detail.
  // The list's models are positions, not wares, so that two equal wares can still be told apart.
  void Select(size_t index) {
    selected = index;
    view.ShowDetail(index < wares.size() ? &wares[index] : nullptr);
    std::vector<size_t> indexes(wares.size());
    std::iota(indexes.begin(), indexes.end(), 0);
    // Must come before SetList, whose second callback adds the new subscriptions. Clearing
    // afterwards would drop those, and without clearing one click could select several times.
    clicks.Clear();
    rows.SetList(
        indexes, [this](WareRow& row, size_t shown) { row.Show(wares[shown], shown == selected); },
        [this](WareRow& row, size_t) {
          // Asks for the row's position at the time of the click, since the row may show another
          // ware by then.
          clicks << row.ObserveClicked().Subscribe([this, &row](auto) { Select(rows.GetPair(row)->model); });
        });
  }

  // Relies on selected lying within wares. The sale happens in the callback, once the player
  // agrees; selling position 2 of eight leaves seven, and the first of them becomes selected.
  void AskToSell() {
    ui::OpenOkCancel(app::Term("Example/AskSell", wares[selected].name), [this] {
      wares.erase(wares.begin() + static_cast<ptrdiff_t>(selected));
      Select(0);
    });
  }

  MarketView& view;
  ui::GeneralTabGroup<bool> tabs;
  ui::ScrollListController<WareRow, size_t> rows;
  std::vector<Ware> wares;
  size_t selected = 0;
  rx::CompositeDisposable subscriptions, clicks;
};

// Cell2 is the third ware, the tide spear. Its sale is confirmed before the change to Armour,
// which has no wares and so shows the market without a detail.
TEST_F(Gallery, ExampleMarket) {
  const MarketPresenter presenter(Show<MarketView>(), {{"Iron sword", "Sword", "sword", "N", 120},
                                                       {"Ash bow", "Bow", "bow", "Hn", 450},
                                                       {"Tide spear", "Spear", "spear", "R", 1800},
                                                       {"Harp of dusk", "Harp", "harp", "Hr", 7200},
                                                       {"Sunforged axe", "Axe", "axe", "Sr", 24000},
                                                       {"Ember rod", "Rod", "rod", "Ur", 96000},
                                                       {"Book of stars", "Book", "book", "Lr", 250000},
                                                       {"Oak staff", "Staff", "staff", "N", 90}});
  Press("Cell2/button");
  Look();
  Press("sell");
  Look("confirmation");
  Press("positiveButton");
  Press("Armour/buttonTab");
  Look("empty");
}

}  // namespace example
