/*
 * Builds a player's profile panel from their deck data, from the outside in.
 * BattlePlayerProfileView fills the header and gives each profile line to a ProfileDeckLine, which
 * in turn fills its equipment and skill icons. Parts without data are hidden, not left with old
 * content. Once visible, the panel closes itself when no touch remains.
 */
#include "features/battle/hud/status/battle_player_profile_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "engine/ui/input.h"
#include "features/battle/hud/rules/beginner.h"
#include "master/look_up.h"
#include "pmaster/all.pb.h"
#include "pmaster/equipment.pb.h"
#include "puser/equipment.pb.h"
#include "realtime/messages/profile.h"

namespace battle {

using realtime::messages::ProfileEquipment;
using realtime::messages::ProfileLine;

namespace {

void ShowEquipment(common::EquipmentIconView& icon, const ProfileLine& line, uint8_t category) {
  // A category that isn't worn and an equipment id missing from the master data both end as null,
  // and both hide the icon.
  const auto worn = std::ranges::find(line.equipments, category, &ProfileEquipment::category);
  const auto equipment = worn == line.equipments.end() ? nullptr : master::Find<pmaster::Equipment>(worn->equipmentId);
  icon.Object().SetActive(equipment != nullptr);
  if (!equipment) return;

  // Rebuilds a user record from the profile's values, because the icon factory takes the master
  // data and a user record as separate arguments.
  puser::Equipment piece;
  piece.set_rarity(worn->rarity);
  piece.set_level(worn->level);
  piece.set_enhancement(worn->enhancement);
  piece.set_awakening(worn->awakeningLevel);
  auto data = common::EquipmentIconDataFactory::Create(*equipment, piece);
  data.displaySkinIcon = false;  // no mark for a skin, which is only of interest to its owner
  icon.SetEquipmentIconData(data);
}

}  // namespace

void ProfileIconView::Show(const SkillData* skill) {
  SetActive(skill != nullptr);
  if (!skill) return;
  // A skill without an icon name gets an empty path, so the icon of the skill shown before isn't
  // requested again.
  image->SetAssetPath(skill->iconName.empty() ? assets::AssetPath() : assets::AssetPath(skill->iconName));
  level->SetText(app::Term("Battle/LabelLevel", skill->level));
}

void ProfileDeckLine::Show(const BattleCharacterData& character, const ProfileLine& line) {
  ShowEquipment(*frontEquipment, line, 1);
  ShowEquipment(*rearEquipment, line, 2);

  // The four icons take skills 1 to 4. A character with three skills in total fills two icons from
  // indices 1 and 2, and the other two get null and hide.
  size_t skill = 1;  // skip the normal attack
  for (const auto icon : skillIcons) {
    icon->Show(skill < character.skills.size() ? &character.skills[skill] : nullptr);
    ++skill;
  }
  SetActive(true);
}

void BattlePlayerProfileView::Show(const BattleDeckData& deck) {
  const auto& profile = deck.profile.profile;
  if (!profile) return;

  nickname->SetText(deck.ActiveCharacter().characterName);
  jobIcon->SetSprite(assets::ResourceContext::Instance().JobIcon(profile->jobId));
  jobLevel->SetText(app::Term("Battle/LabelLevel", profile->jobLevel));
  power->SetText(app::ToCommaString(profile->power));
  beginnerIcon->SetActive(IsBeginner(deck));

  // Hides all lines first, because the profile may have fewer lines than the last one, and the
  // loop below shows only those that it fills.
  for (const auto line : deckLines) line->SetActive(false);
  for (const ProfileLine& line : profile->lines) {
    const auto character = deck.TryFindCharacter(line.deckIndex);
    // `deckIndex` comes from the profile and selects the row, so it is checked against the number
    // of row views. A line without a matching character is skipped.
    if (character && line.deckIndex < deckLines.size()) deckLines[line.deckIndex]->Show(*character, line);
  }
  SetActive(true);
}

void BattlePlayerProfileView::Update() {
  if (engine::Input::Current().Touches().empty()) Hide();
}

}  // namespace battle
