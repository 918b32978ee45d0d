#include "features/gvg/bidding/rules/bidding_action.h"

#include "features/gvg/bidding/rules/bidding.h"

namespace gvg {

GvGBiddingAction GvGBiddingAction::Of(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field) {
  const GvGBiddingSchedule& schedule = bidding.Schedule();
  const GvGBiddingDates& dates = schedule.Dates();
  constexpr int kWeek = 7;
  const bool isTimeToFight = schedule.IsInBattle() || schedule.EnableEnterBattleField();
  if (isTimeToFight && !field.isMatching) return {Kind::DeActive, dates.bidStart.AddDays(kWeek)};
  const bool mayEnter = bidding.IsEnableEnterBattleField(field);
  if (schedule.IsInBattle()) return {mayEnter ? Kind::EntryToEnd : Kind::DeActiveInProgress, dates.battleEnd};
  if (schedule.EnableEnterBattleField()) return {mayEnter ? Kind::EntryToStart : Kind::WaitBattle, dates.battleStart};

  const bool isOpen = schedule.IsInBidding(field, !field.isLeader);
  if (isOpen && !field.isLeader) return {Kind::Bid, field.bidEndDate};
  if (isOpen || schedule.IsInInterval(field)) return {Kind::WaitEntry, dates.entryStart};
  return {Kind::DeActive, dates.bidStart};
}

const char* GvGBiddingAction::Label() const {
  constexpr const char* kLabels[] = {"Gvg/ActionBid",        "Gvg/ActionWait",        "Gvg/ActionWaitForBattle",
                                     "Gvg/ActionEnterEarly", "Gvg/ActionEnterBattle", "Gvg/ActionNone",
                                     "Gvg/ActionOthersFight"};
  return kLabels[static_cast<size_t>(kind)];
}

}  // namespace gvg
