/*
 * Keeps the look of a content button in step with two separate conditions: whether its content is
 * locked and whether the button is interactable. The lock is asked for once and then held, and
 * each setter ends in the same refresh of the look. The wish for a badge is remembered apart from
 * the lock, so it can be honoured after an unlock. The two small components at the end adjust
 * their own object from outside: one follows the party state, the other reads a master constant
 * once.
 */
#include "features/common/unlocks/content_button_view.h"

#include "engine/errors.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "features/common/unlocks/content_transition.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "pmaster/advertising.pb.h"
#include "scene/surroundings.h"
#include "ui/buttons/badge_view.h"

namespace common {
namespace {

constexpr float kDimmedAlpha = 0.4f;

// The campaign marks by GlobalMenuCampaignIcon.campaign_icon_id: a campaign, more rewards, a sale.
const std::map<uint32_t, std::string_view> kCampaignGlyphs = {{1, "star"}, {2, "arrow_up"}, {3, "ticket"}};

}  // namespace

ContentButtonView::ContentButtonView() = default;
ContentButtonView::~ContentButtonView() = default;

void ContentButtonView::Created() {
  SetContentLock(IsLock());
  if (campaignIcon) ShowCampaignIcon();
}

ContentType::Enum ContentButtonView::Type() const {
  ContentType::Enum type;
  if (ContentType::Enum_Parse(contentType.Get(), &type)) return type;
  throw engine::FormatError("A layout names the content " + contentType.Get() + ", which is no ContentType.");
}

// The type is read here, not at the tap, so a wrong name in the layout throws as soon as a menu
// asks for the clicks.
rx::Observable<ContentType::Enum> ContentButtonView::ObserveClicked() const {
  return button->ObserveClick().Select([type = Type()](auto) { return type; });
}

bool ContentButtonView::IsLock() {
  if (!isLocked) isLocked = ContentLock::IsLock(Type());
  return *isLocked;
}

void ContentButtonView::SetContentLock(bool value) {
  // Compared before the new value is stored, or a change could never be seen.
  const bool hasChanged = IsLock() != value;
  isLocked = value;
  // A badge asked for during the lock appears now, and one that was showing goes when the content
  // locks.
  if (hasChanged) SetShowBadge(wantsBadge);
  UpdateLook();
}

void ContentButtonView::SetInteractable(bool value) {
  button->SetInteractable(value);
  UpdateLook();
}

// The lock dims the button but doesn't disable it, so a tap on a locked content still comes
// through.
void ContentButtonView::UpdateLook() {
  lockObject->SetActive(IsLock());
  canvasGroup->SetAlpha(button->IsInteractable() && !IsLock() ? 1 : kDimmedAlpha);
}

void ContentButtonView::SetShowBadge(bool value) {
  wantsBadge = value;
  value && !IsLock() ? badgeView->Show(0) : badgeView->Hide();
}

// A quantity of 3 shows 3 on the present box, but a plain badge on the shop.
void ContentButtonView::SetBadgeQuantity(int quantity) {
  const bool isCounted = Type() == ContentType::PresentBox || Type() == ContentType::Mission;
  quantity != 0 ? badgeView->Show(isCounted ? quantity : 0) : badgeView->Hide();
}

bool ContentButtonView::IsShowBadge() const { return badgeView->IsShow(); }

void ContentButtonView::ShowCampaignIcon() {
  for (const auto* const campaign : master::MasterCache::GetCampaignIcons(Type())) {
    if (!master::IsInPeriod(*campaign)) continue;
    const auto glyph = kCampaignGlyphs.find(campaign->campaign_icon_id());
    // The first campaign in its period decides. If its id has no glyph, later campaigns aren't
    // tried.
    if (glyph == kCampaignGlyphs.end()) return;
    campaignIcon->SetSprite(engine::Glyph(glyph->second));
    campaignIcon->Object().SetActive(true);
    return;
  }
}

void ContentButtonLobby::Created() {
  const auto isInParty = [] { return std::optional(scene::Surroundings::Instance().isInPartyRoom()); };
  subscriptions << rx::EveryValueChanged<bool>(isInParty).Subscribe([this](bool value) {
    // The view is looked up at each change and may be absent. Going through its setter also
    // updates the dimming.
    if (auto* const view = Object().Get<ContentButtonView>()) view->SetInteractable(value);
  });
}

void ContentButtonDiscord::Created() {
  if (master::MasterUtil::GetConstantValue<uint32_t>("discord_display") == 0) Object().SetActive(false);
}

}  // namespace common
