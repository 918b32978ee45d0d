// What the player can do with the owner of a profile: its lower row of buttons.

#pragma once

#include <memory>

namespace proto {
class PlayerDetail;
}

namespace social {

class PlayerProfileDialogView;

// `detail` takes in what has changed.
void ConnectSocialActions(PlayerProfileDialogView& view, std::shared_ptr<proto::PlayerDetail> detail);

}  // namespace social
