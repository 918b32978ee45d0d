/*
 * Walks through the deck and character scenes by pressing named buttons, and captures the lists,
 * dialogs and details on the way. Two tests need a particular player and merge stored data before
 * they open the scene; the others take the world as it is. Where a button name is too common to be
 * pressed directly, PressButtonIn narrows the search to one area.
 */
#include "engine/scene/scene_object.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "gallery/gallery.h"

namespace {

// Presses the first button of that name below `area`.
void PressButtonIn(Gallery& gallery, const std::string& area, const std::string& name) {
  // Settles first so that the area is there to be found, and again afterwards so that the next
  // step sees the outcome. The search result is dereferenced at once, so the button must exist
  // below the area.
  gallery.player.Settle();
  engine::simulation::Press(*engine::simulation::FindVisible(area).FindRecursively(name));
  gallery.player.Settle();
}

TEST_F(Gallery, DeckOfABeginner) {
  // Only job 1 has a deck index. Jobs 2 and 3 leave the field out, which protobuf reads as 0.
  world.Player().Merge(R"(proto.StoredData {
    job { list { key: 1 value { job_id: 1 level: 3 job_deck_idx: 2 } } list { key: 2 value { job_id: 2 level: 4 } }
          list { key: 3 value { job_id: 3 level: 4 } } } })");
  Open("character_deck");
  Look();
}

TEST_F(Gallery, DeckSelection) {
  Open("character_deck");
  PressButtonIn(*this, "line1", "button");
  Look();
  Press("filterButton");
  Press("jobs.1/button");
  Look("filter");
}

TEST_F(Gallery, DeckSubAndSkins) {
  Open("character_deck");
  Press("subDeckButton");
  Look("sub");
  Press("back");
  PressButtonIn(*this, "line1", "skinEditButton");
  Look("skins");
  Press("head/checkButton");
  PressButtonIn(*this, "skins", "button");
  Look("dressed");
}

TEST_F(Gallery, DeckGroups) {
  Open("character_deck");
  Press("switchDeckGroupButton");
  Look();
  Press("Cell0/markButton/detailButton");
  Look("detail");
  Press("Sub deck/buttonTab");
  Look("detail sub");
}

TEST_F(Gallery, DeckDialogs) {
  Open("character_deck");
  // The first pair is spelled out because the list takes its element type from it; the bare braces
  // after it could not supply one. Closing the dialog at the end of each pass brings back the
  // deck, where the next button is.
  for (const auto& [button, name] : {std::pair("editNameButton", "name"),
                                     {"recommendDeckButton", "recommend"},
                                     {"battleSettingButton", "potions"},
                                     {"specialEffectRaceBonus/button", "race"}}) {
    Press(button);
    Look(name);
    Press("closeButton");
  }
}

TEST_F(Gallery, DeckWithARaceBonus) {
  world.Player().Merge(R"(proto.StoredData { job_deck { list { key: 1 value { id: 1 idx: 1 job_id: 1
    line1_main_front: 501 line1_main_rear: 502 line2_main_front: 505 line2_main_rear: 528 line3_main_front: 516 } } } })");
  Open("character_deck");
  Look();
  Press("specialEffectRaceBonus/button");
  Look("dialog");
}

TEST_F(Gallery, CharacterListSale) {
  Open("character_detail");
  Press("beginSale");
  Press("saleSettingButton");
  Look("settings");
  Press("okButton");
  Look();
  Press("sell");
  // Ends at the question without accepting it, so the sale is not carried out.
  Look("confirmation");
}

TEST_F(Gallery, CharacterListDetail) {
  Open("character_detail");
  PressButtonIn(*this, "list", "button");
  Look();
  Press("characterFullViewButton");
  Look("picture");
  Press("threeDButton");
  Look("model");
}

TEST_F(Gallery, CharacterInformation) {
  Open("character_portal");
  Press("informationButton");
  Look();
}

TEST_F(Gallery, CharacterCatalogue) {
  Open("character_detail_information");
  Press("Cell1/buttonSelect");
  Look();
}

}  // namespace
