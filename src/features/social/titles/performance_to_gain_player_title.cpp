/*
 * Presents a newly gained title in a closable dialog. Play hands the dialog a set-up function that
 * calls SetDifference on the view, then waits for the dialog's answer. SetDifference fills in the
 * title, the bonus and the power, and plays two sounds.
 */
#include "features/social/titles/performance_to_gain_player_title.h"

#include "audio/sound.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "ui/dialogs/until_closed.h"

namespace social {
namespace {

void PlaySe(const char* cue) { audio::Sound::Instance().GetSePlayer(cue).Play(cue); }

}  // namespace

void PerformanceToGainPlayerTitle::SetDifference(const PlayerTitlePossessionDifference& gain, uint32_t powerBefore,
                                                 uint32_t powerAfter) {
  constexpr double kSecondSound = 0.5;

  playerTitleView->SetPlayerTitle(*gain.gainedTitle);
  battleEfficiencyView->SetDifference(gain.battleEfficiency);
  // With equal values, such as 5000 and 5000, the row is hidden and the sequence below isn't
  // reset.
  powerRow->SetActive(powerBefore != powerAfter);
  powerView->SetValue(static_cast<int>(powerBefore), static_cast<int>(powerAfter));
  // Dialogs reuse their views, which start only once.
  if (powerBefore != powerAfter) powerView->ResetSequence();
  PlaySe("se_ui_men_24");
  subscriptions << rx::Timer(kSecondSound).Subscribe([](auto) { PlaySe("se_ui_men_33"); });
}

engine::Task<> PerformanceToGainPlayerTitle::Play(PlayerTitlePossessionDifference gain, uint32_t powerBefore,
                                                  uint32_t powerAfter) {
  using View = PerformanceToGainPlayerTitle;
  // Captures copies of the gain and both powers for the view's set-up.
  const auto setUp = [=](View& view) { view.SetDifference(gain, powerBefore, powerAfter); };
  co_await ui::AnswerOf(ui::ClosableDialog<View>::Builder(ui::ResidentView<View>(), setUp).BuildOnWindow());
}

}  // namespace social
