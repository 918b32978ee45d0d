#include "features/dungeons/stages/party/party_button_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/theme.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/unlocks/content_transition.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/dungeons/stages/rules/start/dungeon_auto_matching.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"

namespace dungeons {

namespace {

struct PartyLook {
  app::LocalizedFormatString text;
  std::string_view color;
  bool isMatching = false;
};

PartyLook CurrentPartyLook() {
  const bool isInRoom = DungeonParty::IsInRoom();
  if (DungeonParty::MaxPlayers() == social::party::RoomProperty::MaxPlayer8)
    return {app::Term("Party/PartyJoined"), "bad"};
  if (DungeonParty::IsAutoMatching())
    return {app::Term("Party/PartyMatching"), isInRoom ? "warning" : "attributeWater", true};
  return isInRoom ? PartyLook{app::Term("Party/PartyJoined"), "warning"} : PartyLook{app::Term("PartyEdit"), "text"};
}

}  // namespace

void PartyButtonView::Started() {
  rootLock->SetActive(common::ContentLock::IsLock(client::ContentType::Party));
  subscriptions << ObserveStartConditions().Subscribe([this](auto) { Refresh(); });
  subscriptions
      << common::BadgePolling::Instance().ObserveState(client::ContentType::ReliefPoint).Subscribe([this](int count) {
           count > 0 ? badge->Show(0) : badge->Hide();
         });
  RunOn(partyButton->ObserveClick(), [this] { return Open(); });
}

void PartyButtonView::Refresh() {
  const auto look = CurrentPartyLook();
  statusText->SetText(look.text);
  const engine::Color color = engine::ThemeColor(look.color);
  statusImage->SetColor(color);
  matchingEffect->startColor = engine::Gradient({{0, color}});
  matchingEffect->Object().SetActive(look.isMatching);
  const int64_t waitsSince = social::party::CurrentParty::Get().Matching().GetOldestStartAt();
  timeText->Object().SetActive(waitsSince != 0);  // hidden once a match is found
  if (waitsSince != 0) timeText->SetText(DungeonAutoMatching::WaitingTimeText(waitsSince));
}

engine::Task<> PartyButtonView::Open() {
  if (!common::ContentTransition::TellIfLocked(client::ContentType::Party)) partyMenu.Open();
  co_await engine::Seconds(0.3);  // a double tap counts once
}

}  // namespace dungeons
