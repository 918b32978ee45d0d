#include "world/referee/automatic_choices.h"

#include <algorithm>

#include "master/look_up.h"
#include "pmaster/item.pb.h"

namespace world {
namespace {

// In semi-auto mode skills wait for the player, until no order has come for `kPatience` seconds.
bool UsesAllSkills(const FightingDeck& deck) {
  constexpr float kPatience = 20;
  using Mode = messages::AutoMode;
  if (deck.actorNr == 0 || deck.isAway) return true;
  return deck.autoMode == Mode::SemiAuto ? deck.sinceOrder >= kPatience : deck.autoMode != Mode::Manual;
}

// The line behind the front with the most HP; the front itself if there is no other.
size_t HealthiestLine(const FightingDeck& deck) {
  size_t best = deck.front;
  for (size_t line = 0; line < deck.fighters.size(); ++line) {
    if (line == deck.front) continue;
    if (best == deck.front || deck.fighters[line].HpRate() > deck.fighters[best].HpRate()) best = line;
  }
  return best;
}

}  // namespace

bool UsesByItself(const FightingDeck& deck, const FighterSkill& skill, float lowestHpRate) {
  constexpr float kHurt = 0.7f, kAboutToFall = 0.3f;
  const bool isHealing = skill.heals && !skill.isOffensive;
  if (UsesAllSkills(deck)) return !isHealing || lowestHpRate < kHurt;
  return deck.autoMode != messages::AutoMode::Manual && isHealing && lowestHpRate < kAboutToFall;
}

std::optional<size_t> LineToSwitchTo(const FightingDeck& deck) {
  if (deck.reservedSwitch && deck.fighters[*deck.reservedSwitch].IsAlive()) return deck.reservedSwitch;
  const size_t line = HealthiestLine(deck);
  const auto& front = deck.Front();
  if (!front.IsAlive()) return line;
  if (deck.autoMode != messages::AutoMode::FullAutoSwitchOn || line == deck.front) return std::nullopt;
  return front.HpRate() <= 0.25f && deck.fighters[line].HpRate() > 0.5f ? std::optional(line) : std::nullopt;
}

messages::Potion* PotionToDrink(FightingDeck& deck) {
  messages::Potion* choice = nullptr;
  for (auto& potion : deck.potions) {
    const bool isChosen =
        static_cast<int32_t>(master::Find<pmaster::Item>(potion.id)->rank()) == deck.potionSetting.rank;
    if (potion.num > 0 && (!choice || isChosen)) choice = &potion;
  }
  return choice;
}

FightingDeck* TargetAmong(const std::vector<FightingDeck*>& candidates, const FightingDeck& deck, bool isOffensive,
                          engine::Random& random) {
  if (candidates.empty()) return nullptr;
  const auto chosen =
      std::ranges::find(candidates, isOffensive ? deck.enemyTarget : deck.allyTarget, &FightingDeck::id);
  if (chosen != candidates.end()) return *chosen;
  const auto provokes = [](auto* each) { return each->Front().Has(proto::StatusAilment::Provocation); };
  if (const auto provoker = std::ranges::find_if(candidates, provokes); isOffensive && provoker != candidates.end())
    return *provoker;
  if (!isOffensive) return std::ranges::min(candidates, {}, [](auto* each) { return each->Front().HpRate(); });
  if (deck.IsAlly()) return std::ranges::min(candidates, {}, [](auto* each) { return each->Front().hp; });
  if (deck.Front().look.bossType != 0) return std::ranges::max(candidates, {}, &FightingDeck::hate);
  return candidates[static_cast<size_t>(random.Next(static_cast<int>(candidates.size())))];
}

}  // namespace world
