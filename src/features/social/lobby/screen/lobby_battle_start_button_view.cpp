#include "features/social/lobby/screen/lobby_battle_start_button_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"
#include "pmaster/contents.pb.h"

namespace social {

using app::Term;

namespace {

const char* LabelOf(const LobbyBattleStartButtonView::State& state, bool isPlayable) {
  if (!isPlayable) return "Lobby/StartBattle";
  if (!state.isLeader) return state.isReady ? "Lobby/InLobby" : "Lobby/Ready";
  if (!state.isAllInLobby) return "Lobby/GatherLobby";
  return state.isRepeated ? "Dungeon/AroundBattleStart" : "Lobby/StartBattle";
}

}  // namespace

void LobbyBattleStartButtonView::Show(const LobbyDungeon& dungeon, const State& state) {
  using Result = LobbyDungeon::Result;
  const auto result = dungeon.GetResult();
  const bool isPlayable = dungeon.IsPlayable(state.isLeader);
  const bool isCharge = !isPlayable && result == Result::FreeChallengeRightsLackFailure;

  startButton->Object().SetActive(!isCharge);
  const bool isWaiting = state.isAutoMatching || (state.isGathering && !state.isAllInLobby);
  startButton->SetInteractable(isPlayable && !(state.isLeader && isWaiting));
  startButton->SetText(Term(LabelOf(state, isPlayable)));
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
  if (state.isLeader && state.isAutoMatching) return ShowReason(notNow("Lobby/AutoMatching"));
  if (isPlayable) return ShowReason("");
  ShowReason(result == Result::NotPlayableTime ? notNow("Dungeon/NotPlayableTime") : dungeon.FailureText());
}

void LobbyBattleStartButtonView::ShowReason(const std::string& reason) {
  reasonText->Object().SetActive(!reason.empty());
  reasonText->SetText(reason);
}

}  // namespace social
