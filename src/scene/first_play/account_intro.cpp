/*
 * Stores the last completed step of the introduction in the save data, for one player at a time.
 * Asking for another player's progress discards the saved one.
 */
#include "scene/first_play/account_intro.h"

#include "app/save_data/save_data.h"
#include "app/stored_data/player_queries.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "puser/player.pb.h"

namespace scene {

using app::SaveData;
using app::SaveDataKey;

AccountIntro::Progress AccountIntro::GetProgress(uint64_t playerId) {
  // After the reset no progress is saved, so the next line falls back to 0, which is None.
  if (SaveData::Instance().GetData(SaveDataKey::SelectedPlayerId, uint64_t{0}) != playerId) ResetProgress(playerId);
  return static_cast<Progress>(SaveData::Instance().GetData(SaveDataKey::AccountIntroProgress, uint8_t{0}));
}

AccountIntro::Progress AccountIntro::GetProgress(const puser::Player& player) {
  const Progress progress = GetProgress(player.id());
  if (!app::IsTmp(player) || progress < Progress::Create) return progress;
  // The saved progress is wrong: a temporary player hasn't created an avatar yet.
  engine::LogWarning(engine::Format("Invalid progress {0}.", engine::EnumName(progress)));
  // The step before Create: a saved Prologue2 becomes Prologue1, and the avatar's creation is
  // next.
  return Progress::Prologue1;
}

void AccountIntro::MakeProgress(Progress progress) {
  // Saved as a number, so the order of the enum's values must stay.
  SaveData::Instance().SetData(SaveDataKey::AccountIntroProgress, static_cast<uint8_t>(progress));
}

void AccountIntro::ResetProgress(uint64_t playerId) {
  SaveData::Instance().SetPlayerId(playerId);
  SaveData::Instance().DeleteData(SaveDataKey::AccountIntroProgress);
}

}  // namespace scene
