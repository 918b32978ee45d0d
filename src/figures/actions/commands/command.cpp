/*
 * Turns clip callbacks into Begin, Tick, Blend and End calls on a character. The provider is
 * looked up again for each callback, so once the character is destroyed the calls do nothing. The
 * folder's family tables are joined into one list on first use, which is then searched by type
 * name.
 */
#include "figures/actions/commands/command.h"

#include "figures/actions/track_names.h"
#include "figures/data/preset.h"

namespace figures {

ProviderHandle::ProviderHandle(const engine::TimelinePlayer& player)
    : source(player.Reference<IStateMachineCommandProviderSource>(kTrackBindingProviderKey)) {}

float ProgressOf(const engine::ClipMoment& moment) {
  // Time 0.5 of 2 gives 0.25, and times past the end stay at 1. A clip without length counts as
  // complete, which avoids dividing by zero.
  return moment.duration > 0 ? static_cast<float>(std::min(1.0, moment.time / moment.duration)) : 1;
}

void Command::Started(const engine::ClipMoment& moment) {
  clipTime = moment.time;
  if (Provider* const character = provider.Get()) Begin(*character);
}

void Command::Frame(const engine::ClipMoment& moment) {
  clipTime = moment.time;
  Provider* const character = provider.Get();
  if (!character) return;
  // Tick comes before Blend and ignores the weight.
  Tick(*character, ProgressOf(moment));
  if (HasWeight(moment)) Blend(*character, ProgressOf(moment));
}

void Command::Stopped() {
  if (Provider* const character = provider.Get()) End(*character);
}

const std::vector<CommandFamily>& AllCommandFamilies() {
  static const auto all = [] {
    std::vector<CommandFamily> families;
    for (const auto table : {AnimationCommands, AppearanceCommands, BattleStateCommands, CameraCommands, EffectCommands,
                             MovementCommands, ScreenCommands, SoundCommands, TwoEndedEffectCommands})
      std::ranges::move(table(), std::back_inserter(families));
    return families;
  }();
  return all;
}

const CommandFamily* FindCommandFamily(std::string_view type) {
  return FindEntry(AllCommandFamilies(), &CommandFamily::type, type);
}

}  // namespace figures
