/*
 * Keeps a ConditionIcon for each character of a deck, fed by that character's ailments, buffs and
 * debuffs, and passes on the changes and pop-ups of the active one. The icons of the others are
 * kept up to date too, so a switch needs just a change signal, after which listeners read the new
 * list with IconDatas.
 */
#include "features/battle/hud/conditions/deck_condition_icon.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/battle/hud/conditions/condition_icon_data_creator.h"
#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {
namespace {

using Creator = ConditionIconDataCreator;

void BindAilments(const AilmentStatus& status, ConditionIcon& icons, rx::CompositeDisposable& owner) {
  owner << status.ObserveAdd().Merge(status.ObserveChanged()).Subscribe([&icons](const AilmentCount& ailment) {
    if (const auto icon = Creator::CreateAilmentIconData(*ailment.data, ailment.count)) icons.Set(*icon);
  });
  owner << status.ObserveRemove().Subscribe([&icons](const AilmentDataPtr& data) {
    // The icon is built again just to learn its side and id, so the count of 0 has no effect.
    if (const auto icon = Creator::CreateAilmentIconData(*data, 0)) icons.Remove(icon->dichotomy, icon->id);
  });
}

// The key type selects the overloads: a DependencyParam passes its count as a level, an
// AccumBuffKey as an accumulated count.
template <class Key>
void BindBuffs(const CountedStatus<Key>& status, ConditionDichotomy side, ConditionIcon& icons,
               rx::CompositeDisposable& owner) {
  owner << status.ObserveAdd().Merge(status.ObserveChanged()).Subscribe([&icons, side](const auto& buff) {
    if (const auto icon = Creator::CreateBuffDebuffIconData(buff.key, buff.count, side)) icons.Set(*icon);
  });
  owner << status.ObserveRemove().Subscribe(
      [&icons, side](const Key& key) { icons.Remove(side, Creator::GetConditionIconId(key)); });
}

}  // namespace

DeckConditionIcon::DeckConditionIcon(const BattleDeckData& deck) {
  for (const auto& character : deck.characters) Bind(*character);
  subscriptions << deck.activeIndex.Observe().Subscribe([this](uint8_t index) {
    currentIndex = index;
    changed.OnNext({});
  });
}

void DeckConditionIcon::Bind(const BattleCharacterData& character) {
  // Creates the entry on first use. The subscriptions below keep references to it, which stay
  // valid because std::map doesn't move its elements when it grows.
  ConditionIcon& icons = conditionIcons[character.deckIndex];
  BindAilments(character.ailment, icons, subscriptions);
  // A buff and a debuff of the same param have the same id, so only the side keeps their icons
  // apart.
  BindBuffs(character.buff, ConditionDichotomy::Good, icons, subscriptions);
  BindBuffs(character.debuff, ConditionDichotomy::Bad, icons, subscriptions);
  BindBuffs(character.accumBuff, ConditionDichotomy::Good, icons, subscriptions);
  BindBuffs(character.accumDebuff, ConditionDichotomy::Bad, icons, subscriptions);

  // The character's index is copied, but currentIndex is read at each emission, so a switch takes
  // effect without new subscriptions.
  const auto isCurrent = [this, index = character.deckIndex](const auto&) { return index == currentIndex; };
  subscriptions << icons.ObserveChanged().Where(isCurrent).Subscribe([this](auto) { changed.OnNext({}); });
  subscriptions << icons.ObservePopup().Where(isCurrent).Subscribe([this](const auto& icon) { popups.OnNext(icon); });
}

std::vector<ConditionIconData> DeckConditionIcon::IconDatas() const {
  const auto found = conditionIcons.find(currentIndex);
  if (found == conditionIcons.end()) {
    throw engine::InvalidOperation(engine::Format("Invalid deck index condition. index:{0}.", int{currentIndex}));
  }
  return found->second.IconDatas();
}

}  // namespace battle
