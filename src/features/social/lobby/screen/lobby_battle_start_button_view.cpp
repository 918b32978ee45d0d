#include "features/social/lobby/screen/lobby_battle_start_button_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"
#include "pmaster/contents.pb.h"

namespace social {

using app::Term;

namespace {

const char* LabelOf(const LobbyRoom& room, bool isPlayable) {
  if (!isPlayable) return "Lobby/StartBattle";
  if (!room.isLeader) return room.isReady ? "Lobby/InLobby" : "Lobby/Ready";
  if (!room.isAllInLobby) return "Lobby/GatherLobby";
  return room.repeats > 0 ? "Dungeon/AroundBattleStart" : "Lobby/StartBattle";
}

}  // namespace

void LobbyBattleStartButtonView::Show(const LobbyRoom& room, const LobbyDungeon& dungeon, bool isFree) {
  using Result = LobbyDungeon::Result;
  const auto result = dungeon.GetResult();
  const bool isPlayable = dungeon.IsPlayable(room.isLeader);
  const bool isMatching = room.isLeader && room.isSeeking;
  const bool isCharge = !isPlayable && !isMatching && result == Result::FreeChallengeRightsLackFailure;

  startButton->Object().SetActive(!isCharge);
  startButton->SetInteractable(isPlayable && isFree && !isMatching);
  startButton->SetText(Term(LabelOf(room, isPlayable)));
  chargeButton->Object().SetActive(isCharge);
  if (const auto cost = isCharge ? dungeon.ChallengeRights()->PurchaseCost() : nullptr) {
    chargeButton->SetPrice(cost->cost());
    if (dungeon.ChallengeRights()->PurchaseCostType() == app::Currency::Item)
      chargeButton->SetCurrencyItemType(cost->item_id());
    else
      chargeButton->SetCurrencyType(cost->payment_type());
  }
  challengeCount->Object().SetActive(isPlayable && dungeon.IsChallengeRightsRequired());
  if (isPlayable && dungeon.IsChallengeRightsRequired())
    challengeCount->SetText(Term("Dungeon/ChallengePossibleCount", dungeon.ChallengeRights()->CurrentCount()));

  const auto notNow = [](const char* why) {
    return Term(why).ToString() + "\n" + Term("Dungeon/NotBattle").ToString();
  };
  if (isMatching) return ShowReason(notNow("Lobby/AutoMatching"));
  if (isPlayable) return ShowReason("");
  ShowReason(result == Result::NotPlayableTime ? notNow("Dungeon/NotPlayableTime") : dungeon.FailureText());
}

void LobbyBattleStartButtonView::ShowReason(const std::string& reason) {
  reasonText->Object().SetActive(!reason.empty());
  reasonText->SetText(reason);
}

}  // namespace social
