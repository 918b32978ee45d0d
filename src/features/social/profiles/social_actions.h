// Connects the buttons at the bottom of a profile with their actions.

#pragma once

#include <memory>

namespace proto {
class PlayerDetail;
}

namespace social {

class PlayerProfileDialogView;

// `detail` is updated after each action.
void ConnectSocialActions(PlayerProfileDialogView& view, std::shared_ptr<proto::PlayerDetail> detail);

}  // namespace social
