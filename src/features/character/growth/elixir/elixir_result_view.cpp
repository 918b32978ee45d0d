/*
 * Fills the result with the state before and after making an elixir, plays its entrance, and
 * speaks the matching line once the entrance is over.
 */
#include "features/character/growth/elixir/elixir_result_view.h"

#include "app/text/localized_format_string.h"
#include "audio/voice_helper.h"

namespace character {

engine::Task<> ElixirResultView::Play(CharacterElixirModel before, CharacterElixirModel after,
                                      items::PowerChange power) {
  // A change of rank decides the whole wording: going from rank 2 to 3 shows the two ranks, title
  // and voice of a rank-up, while a rise within one rank shows the two levels.
  const bool isRankUp = after.Rank() != before.Rank();
  const auto number = [isRankUp](const CharacterElixirModel& elixir) {
    return isRankUp ? app::Term("Elixir/Rank", elixir.Rank()) : app::Term("Level", elixir.NowLevel());
  };
  ShowElixirIcon(*iconImage, after.ElixirId());
  nameText->SetText(after.ElixirName());
  beforeNumber->SetText(number(before));
  currentNumber->SetText(number(after));
  gains->Show(GainRows(before.CreateParameters(), after.CreateParameters()));
  ShowPower(power);
  // All texts are set before this wait, so the view does not appear with old content.
  co_await Appear(isRankUp ? app::Term("Elixir/RankUp") : app::Term("Elixir/LevelUp"), /*isSuccess=*/true, nullptr);
  audio::VoiceHelper::Play(isRankUp ? "V900_0017" : "V900_0016");
}

}  // namespace character
