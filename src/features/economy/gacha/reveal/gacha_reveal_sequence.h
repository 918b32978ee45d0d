// The reveal of a draw: cut scenes on the stage, then a card for each piece.

#pragma once

#include "features/economy/gacha/reveal/gacha_result_character_view.h"
#include "features/economy/gacha/reveal/gacha_result_open_equipment_view.h"
#include "features/economy/gacha/reveal/gacha_result_ui_front_view.h"

namespace economy {

class GachaRevealSequence {
 public:
  // Draws the lotteries and makes the stage. The views must outlive it.
  GachaRevealSequence(RewardDataList rewards, GachaResultUIFrontView& front, GachaResultOpenEquipmentView& cards);

  engine::Task<> CreateAssets();  // characters that load too slowly are left out
  // Done when the player has seen everything or skips. A failure is logged and ends the reveal like a skip.
  engine::Task<> Play();

 private:
  engine::Task<> PlayAll();
  engine::Task<> PlayCutScene(int number);
  engine::Task<> PlayShot(GachaTimeline shot);
  engine::Task<> Reveal(GachaResultEquipmentData reward);
  engine::Task<> PlaySlashes(GachaSlashes slashes);
  engine::Task<> WaitForPicture();
  void Slash(int trigger, float angle, int cue);
  engine::Task<> CountDown(double seconds);  // the next button cuts it short

  const RewardDataList rewards;
  const GachaResultAssetsSetting setting = GachaResultAssetsSetting::Load();
  const GachaCast cast;
  GachaResultUIFrontView& front;
  GachaResultOpenEquipmentView& cards;
  engine::Weak<GachaResultCharacterView> stage;
};

}  // namespace economy
