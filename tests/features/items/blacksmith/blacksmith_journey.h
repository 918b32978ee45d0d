// The fixture of the journey tests of the blacksmith's operations.

#pragma once

#include "app/busy/shared_interactable_mask.h"
#include "features/items/blacksmith/rules/sub_menus.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"
#include "ui/marquee/general_marquee.h"

namespace items {

struct BlacksmithJourney : support::JourneyTest {
  void OpenAt(SubTitleType menu, uint64_t baseId = 0, const std::string& sceneName = "blacksmith") {
    arg->subTitle = menu;
    arg->baseEquipmentId = baseId;
    LogIn();
    scene::Transition::Jump(sceneName, arg);
    WaitUntil([] { return Scene() == "blacksmith"; });
    Settle();
  }
  // Adds a piece to the player, or replaces one.
  void Give(uint64_t id, const std::string& record) {
    ChangePlayer(
        engine::Format("equipment {{ list {{ key: {0} value {{ id: {0} acquired_at: '1' {1} }} }} }}", id, record));
  }
  void PressPiece(uint64_t id) { Press(engine::Format("equipment{0}/button", id)); }
  void PressItem(uint32_t id) { Press(engine::Format("item{0}/button", id)); }
  void Confirm() {
    Press("decision");
    Press("positiveButton");
  }

  const puser::Equipment& Piece(uint64_t id) { return Stored().equipment().list().at(id); }
  bool Owns(uint64_t id) { return Stored().equipment().list().contains(id); }
  uint32_t Quantity(uint32_t id) {
    return Stored().item().list().contains(id) ? Stored().item().list().at(id).quantity() : 0;
  }
  uint64_t Coins() { return Stored().player().dodo(); }
  static bool IsReleased() {
    return app::SharedInteractableMask::Instance().Mask() == app::InteractableMask::None &&
           ui::GeneralMarquee::Instance().IsEnable();
  }

  const std::shared_ptr<scene::BlacksmithSceneParameter> arg = std::make_shared<scene::BlacksmithSceneParameter>();
};

}  // namespace items
