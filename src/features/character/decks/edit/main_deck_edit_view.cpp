#include "features/character/decks/edit/main_deck_edit_view.h"

#include <algorithm>
#include <cmath>

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/tween/tween.h"
#include "features/character/decks/rules/deck_helper.h"
#include "puser/job.pb.h"

namespace character {
namespace {

// Returns the side from which a swipe brings the next page: -1 or +1, or 0 for other drags.
int SideOfSwipe(const engine::PointerEvent& drag) {
  constexpr float kShortest = 120;
  const glm::vec2 way = drag.position - drag.pressPosition;
  if (std::abs(way.x) < std::max(kShortest, 2 * std::abs(way.y))) return 0;
  return way.x < 0 ? 1 : -1;
}

}  // namespace

void MainDeckEditView::SetDeck(const MainDeck& deck, const MainDeckLock& lock) {
  const puser::JobDeck& record = *deck.Source();
  jobIconImage->SetSprite(assets::ResourceContext::Instance().JobIcon(record.job_id()));
  deckNameText->SetText(DeckHelper::GetDeckName(record));
  indicatorGroup->SetMax(DeckConstants::MaxDeckEachGroup());
  indicatorGroup->SetIndicator(DeckHelper::GetDeckIndexInGroup(record.idx()) - 1);
  deckView->SetDeck(deck, lock);
  bonusView->SetDeck(deck);
  autoHpAmount->SetText(engine::Format("{0}%", record.hp_use_at()));
  potionOrder->SetText(app::Term(engine::Format("Deck/PotionSize{0}", std::clamp(record.hp_use_order(), 1u, 3u))));
}

void MainDeckEditView::SetSubDeckButton(bool isUnlocked, bool hasBadge) {
  subDeckButtonLock->SetActive(!isUnlocked);
  subDeckButtonBadge->SetActive(hasBadge);
}

void MainDeckEditView::ToggleCopyAndPaste(bool offersCopy) {
  copyButton->Object().SetActive(offersCopy);
  pasteButton->Object().SetActive(!offersCopy);
}

void MainDeckEditView::PlaySwitchDeckAnimation(int side) {
  constexpr float kDistance = 70, kSeconds = 0.2f;
  const auto move = [slider = engine::Weak<engine::RectTransform>(slider->Rectangle())](float x) {
    if (slider) slider->SetAnchoredPosition({x, 0});
  };
  sliding = engine::Tween::FromTo(static_cast<float>(side) * kDistance, 0.f, kSeconds, move).Play().Owned();
}

rx::Observable<int> MainDeckEditView::ObservePageTurned() const {
  const auto swipes = slider->ObserveEnd().Select(SideOfSwipe).Where([](int side) { return side != 0; });
  return leftButton->ObserveClick()
      .Select([](auto) { return -1; })
      .Merge(rightButton->ObserveClick().Select([](auto) { return 1; }))
      .Merge(swipes);
}

}  // namespace character
