/*
 * Registers this feature's component types with the engine and fills in the function members of
 * the shared scene::Surroundings. Through these, code that knows just the surroundings can ask
 * whether content is unlocked or open this feature's dialogs. Register is the single entry point
 * and replaces whatever those members held before.
 */
#include "features/common/register.h"

#include "app/stored_data/stored_context.h"
#include "engine/scene/build.h"
#include "features/common/header/status/device_status.h"
#include "features/common/header/status/portal_buttons.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/common/rewards/bonus_tooltip_launcher.h"
#include "features/common/rewards/dialogs/live_stream_dialog.h"
#include "features/common/unlocks/content_button_view.h"
#include "features/common/unlocks/content_transition.h"
#include "features/common/unlocks/dialog_launcher.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "features/common/unlocks/rules/unlock_providers.h"
#include "scene/surroundings.h"

namespace common {
namespace {

void RegisterUnlocks() {
  engine::RegisterComponents<ContentButtonDiscord, ContentButtonLobby, ContentButtonView>();

  auto& surroundings = scene::Surroundings::Instance();
  // The generic lambda takes the id in whatever type the hook passes it and leaves any conversion
  // to Launch.
  surroundings.launchCarousel = [](auto id) { return CarouselDialogLauncher::Launch(id); };
  // The hook asks the opposite of IsLock, hence the negation.
  surroundings.isContentUnlocked = [](ContentType::Enum type) { return !ContentLock::IsLock(type); };
  surroundings.tellIfLocked = ContentTransition::TellIfLocked;
  // The provider is made anew for each question from the stored context, so the lambda keeps no
  // answer that could go stale.
  surroundings.isDungeonUnlocked = [](uint32_t contentsId) {
    return DungeonUnlockProvider(app::StoredContext::Instance(), contentsId).CheckUnlockable();
  };
  surroundings.waitsForUnlock = UnlockPrefsUtil::IsContentsUnlockable;
  surroundings.openLiveStream = [] { LiveStreamDialog::Show(LiveStreamDialog::Type::Banner); };
}

}  // namespace

void Register() {
  RegisterUnlocks();
  engine::RegisterComponents<BroadcastingButton, DeviceStatus, GvEPortalButtonView>();
  engine::RegisterComponents<BonusIconView, BonusTooltipLauncher>();
}

}  // namespace common
