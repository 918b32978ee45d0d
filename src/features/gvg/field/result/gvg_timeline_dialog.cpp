#include "features/gvg/field/result/gvg_timeline_dialog.h"

#include "engine/text/format.h"
#include "features/gvg/field/client_const.h"
#include "features/gvg/field/result/result_rules.h"
#include "features/gvg/session/war_sgl.h"
#include "ui/resident_view.h"

namespace gvg {

void GvGTimelineView::Setup(const Moment& moment) {
  const auto& [key, timeline] = moment;
  const int seconds = std::max(0, key);
  time->SetText(engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));

  const eTeam own = WarSgl::Instance().GetPlayer()->team;
  auto [score, otherScore] = timeline.scores;
  if (own == eTeam::Blue) std::swap(score, otherScore);
  playerScore->SetText(engine::Format("{0:#,0}", score));
  opponentScore->SetText(engine::Format("{0:#,0}", otherScore));
  playerGauge->SetColor(HpColor(own));
  opponentGauge->SetColor(HpColor(Opponent(own)));
  const float lead = LeadShare(score, otherScore);
  playerGauge->SetFillAmount(score > otherScore ? lead : 0);
  opponentGauge->SetFillAmount(otherScore > score ? lead : 0);
}

void TimelineEventView::Setup(const Timeline& event) {
  description->SetText(event.description.text);
  description->SetColor(HpColor(event.team));
}

void GvgTimelineDialog::Open(const WarResult& result) {
  using Dialog = ui::ClosableDialog<GvgTimelineDialog>;
  Dialog::Builder(ui::ResidentView<GvgTimelineDialog>(), [&result](GvgTimelineDialog& view) {
    view.Setup(result);
  }).BuildOnWindow();
}

void GvgTimelineDialog::Created() {
  moments.emplace(*timelineScrollView);
  details.emplace(*events);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  subscriptions << detailCloseButton->ObserveClick().Subscribe([this](auto) { ShowList(true); });
}

void GvgTimelineDialog::Setup(const WarResult& result) {
  const auto& own = WarSgl::Instance();
  const eTeam side = own.GetPlayer()->team;
  playerGuild->Load(own.GetWar()->TeamOf(side).guildInfo);
  opponentGuild->Load(own.GetWar()->TeamOf(Opponent(side)).guildInfo);
  clicks.Clear();
  moments->SetList({result.timelines.begin(), result.timelines.end()}, &GvGTimelineView::Setup,
                   [this](GvGTimelineView& view, const auto&) {
                     clicks << view.ObserveClick().Subscribe([this, &view](auto) {
                       if (const auto* const pair = moments->GetPair(view)) ViewTimelineDetail(pair->model);
                     });
                   });
  ShowList(true);
}

void GvgTimelineDialog::ViewTimelineDetail(const GvGTimelineView::Moment& moment) {
  ShowList(false);
  timelineView->Setup(moment);
  details->SetList(moment.second.timelines, &TimelineEventView::Setup, {}, true);
}

void GvgTimelineDialog::ShowList(bool isShown) {
  timelineScrollView->Object().SetActive(isShown);
  timelineDetail->SetActive(!isShown);
}

}  // namespace gvg
