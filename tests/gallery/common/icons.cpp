/*
 * Captures a sheet of item and skill icons, a sheet of player views and the quantity dialog. Each
 * sheet is a component whose references are filled from a JSON layout, and the test then loads
 * data through those references. Names and counts in the layout must therefore agree with the
 * strings in the component and the indices used by the test. The contents are master rows picked
 * by index and varied by plain arithmetic, so the same tables give the same sheet on each run.
 */
#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "features/common/icons/avatar/avatar_view.h"
#include "features/common/icons/equipment_slot_views.h"
#include "features/common/icons/item_icon_view.h"
#include "features/common/icons/players/player_info_views.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/common/icons/quantity_dialogs.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/common/icons/rune_icon_view.h"
#include "features/common/icons/skill_icon_view.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "figures/composers/create_character_data.h"
#include "gallery/gallery.h"
#include "master/master_repository.h"
#include "net/api/guild_api.h"
#include "pmaster/all.pb.h"

namespace {

// The quoted names tie the references to the parts of the layout in CommonIcons, so a part has to
// be renamed in both places. A list receives as many views as the "@count" of its part.
struct IconSheet : engine::Component {
  engine::RefList<common::EquipmentIconView> equipment{this, "equipment"}, sizes{this, "sizes"};
  engine::RefList<common::ItemIconView> items{this, "items"};
  engine::RefList<common::RuneIconView> runes{this, "runes"};
  engine::RefList<common::SkillIconView> skills{this, "skills"};
  engine::Ref<common::EquipmentSetIconView> locked{this, "locked"};
  engine::Ref<common::EquipmentSelectionIconView> empty{this, "empty"};
  engine::Ref<common::EquipmentSkinIconView> skin{this, "skin"};
  engine::Ref<common::RankingIconView> ranking{this, "ranking"};
  engine::Ref<common::RarityMarkView> stars{this, "stars"};
};

// Wraps the index around the table, so callers may pass large ones: in a table of 100 rows, index
// 299 gives row 99. The table must not be empty, since its size is the divisor. The result refers
// to the row itself and not to the local list of pointers, so it outlives this call.
template <class Row>
const Row& SampleRow(size_t index) {
  const auto rows = master::MasterRepository::Get<Row>();
  return *rows[index % rows.size()];
}

// Derives each field from the index with a different period, so that neighbouring icons differ and
// many combinations appear. Index 13, for example, gives rarity 7, level 66, enhancement 7 and
// awakening level 6; it is protected, since 13 % 4 is 1, but has no boost, since 13 % 8 is 5.
common::EquipmentIconData SampleEquipmentIcon(size_t index) {
  auto data = common::EquipmentIconDataFactory::Create(
      *items::LightweightEquipment::SimulateMaxGrowth(SampleRow<pmaster::Equipment>(index * 13)));
  // The remainder runs from 0 to 6, which keeps the cast value between 1 and 7.
  data.rarityType = static_cast<proto::Rarity::Enum>(1 + index % 7);
  data.level = 1 + index * 5;
  data.enhancement = index % 3 * 7;
  data.isProtected = index % 4 == 1;
  data.isEquipmentBoost = index % 8 == 1;
  data.displaySkinIcon = index == 9;
  // Among the 24 icons of the sheet only 6, 13 and 20 are awakened, with levels 3, 6 and 10.
  data.awakeningLevel = index % 7 == 6 ? index / 2 : 0;
  return data;
}

TEST_F(Gallery, CommonIcons) {
  Open();
  // The grid's 24, 12, 6 and 6 icons make 48, which fills exactly four rows of twelve. Changing
  // one count shifts the icons after it.
  auto& sheet = Show<IconSheet>(R"({ "@style": "screen", "@gap": "small", "@column": [
      { "@columns": 12, "@gap": "tiny", "@grid": [
        { "@part": "equipment", "@count": 24 }, { "@part": "items", "@count": 12 },
        { "@part": "runes", "@count": 6 }, { "@part": "skills", "@count": 6 } ] },
      { "@row": [ "locked", "empty", "skin", "ranking", "stars" ] },
      { "@row": [ { "@part": "sizes", "@count": 6, "@style": "icon" } ] } ] })");
  for (size_t index = 0; index < sheet.equipment.size(); ++index) {
    sheet.equipment[index]->SetEquipmentIconData(SampleEquipmentIcon(index));
    // The first six icons also run through the equipment states 0 to 5.
    if (index < 6) sheet.equipment[index]->SetEquipmentState(static_cast<items::EquipmentState>(index));
  }
  // These marks go to icons from index 7 on, clear of the six that already show an equipment
  // state.
  sheet.equipment[7]->SetNew(true);
  sheet.equipment[12]->SetSelected(true);
  sheet.equipment[14]->SetButtonInteractable(false);
  sheet.equipment[15]->SetActiveRemove(true);
  // Squaring the index spreads the quantities from 0 through 1,234 to 149,314 on the twelfth icon,
  // so short and long numbers are both seen.
  for (size_t index = 0; index < sheet.items.size(); ++index)
    sheet.items[index]->SetItem(SampleRow<pmaster::Item>(index * 5), index * index * 1234);
  // One loop fills three lists, so the layout must give sizes, runes and skills at least six views
  // each.
  for (uint32_t index = 0; index < 6; ++index) {
    sheet.sizes[index]->SetEquipmentIconData(SampleEquipmentIcon(index));
    sheet.runes[index]->SetStackedIconData({common::RuneIconData::From(SampleRow<pmaster::Rune>(index * 6)), index});
    // Skills 0 to 3 are active and 4 and 5 passive, which decides the table their picture comes
    // from. The last active one, index 3, is also the one at its highest level.
    const bool isActive = index < 4;
    sheet.skills[index]->Load({.skillId = isActive ? SampleRow<pmaster::ActiveSkillGroup>(index * 3 + 7).resource_id()
                                                   : SampleRow<pmaster::PassiveSkill>(index).resource_id(),
                               .isActive = isActive,
                               .cost = index * 12,
                               .level = int(index),
                               .isMaxLevel = index == 3,
                               .rarity = proto::Rarity::Sr});
  }
  sheet.locked->ShowLockObject();
  sheet.skin->Activate(true);
  sheet.ranking->SetRank(1);
  sheet.ranking->EquipmentIcon().SetEquipmentIconData(SampleEquipmentIcon(5));
  sheet.stars->SetRarity(5);
  Look();
}

// The two avatars have the same type and differ only by the "defaultShot" that the layout sets on
// the bust. As in IconSheet, the quoted names must match the layout's parts.
struct PlayerSheet : engine::Component {
  engine::Ref<common::AvatarView> full{this, "full"}, bust{this, "bust"};
  engine::Ref<common::ThumbnailPlayerIconView> thumbnail{this, "thumbnail"};
  engine::RefList<common::GuildSymbolIconView> symbols{this, "symbols"};
  engine::Ref<common::GuildInfoView> guild{this, "guild"};
  engine::Ref<common::CPView> power{this, "power"};
  engine::Ref<common::GuildContributeView> contribution{this, "contribution"};
  engine::Ref<common::OnlineStatusView> online{this, "online"};
  engine::Ref<common::JobMIconView> job{this, "job"};
  engine::Ref<common::PassiveParameterView> bonus{this, "bonus"};
  engine::Ref<common::ElixirSNodeView> elixir{this, "elixir"};
};

TEST_F(Gallery, PlayerIcons) {
  Open();
  auto& sheet = Show<PlayerSheet>(R"({ "@style": "screen", "@column": [ { "@style": "content", "@row": [
      { "@part": "full", "@grow": 1 }, { "@part": "bust", "@grow": 1, "defaultShot": "Bust" },
      { "@style": "panel", "@width": 560, "@column": [
        "thumbnail", { "@columns": 4, "@grid": [ { "@part": "symbols", "@count": 12 } ] },
        "guild", "power", "contribution", "online", "job", "bonus", "elixir" ] } ] } ] })");
  int loaded = 0;
  for (common::AvatarView* const avatar : {sheet.full.Get(), sheet.bust.Get()}) {
    // Subscribes before the avatar is loaded, so an image that arrives at once is still counted.
    // The counter is captured by reference and is declared outside the loop, because the images
    // may arrive long after it.
    sheet.Subscriptions() << avatar->ObserveImage().Subscribe([&loaded](auto) { ++loaded; });
    avatar->LoadAvatar(figures::CreateCharacterData::ForPlayer(app::StoredContext::Instance()));
  }
  const auto colors = common::GuildSymbolBGColorSettings::Colors();
  // Symbols count from 1 to 12, the second number cycles through 1 to 4, and the colours start
  // over when they run out. The list of colours must not be empty.
  for (uint32_t index = 0; index < sheet.symbols.size(); ++index)
    sheet.symbols[index]->Load({index + 1, index % 4 + 1, colors[index % colors.size()]});
  sheet.thumbnail->LoadPlayer(
      assets::ThumbnailPlayerData::Create(SampleRow<pmaster::Equipment>(30).id(), 4, 37, true, false));
  sheet.guild->Setup("Lantern Keepers", {2, 1, colors[0]}, net::GuildMemberType::Leader);
  sheet.power->SetValue(1234567);
  sheet.contribution->SetValue(8200);
  // 7200 seconds back makes the last sign of the player two hours old.
  sheet.online->Setup(app::AppDateTime::GetUtcHexTextByBackSeconds(7200));
  sheet.job->Setup(3, 41);
  sheet.bonus->Setup(character::Parameter::PhyAtk, 1250);
  sheet.elixir->Setup(2, 14);
  // Waits for both avatars, because a picture taken earlier could lack one. The exact comparison
  // relies on each of them reporting one image by then.
  player.WaitUntil([&] { return loaded == 2; });
  Look();
}

TEST_F(Gallery, QuantityWithIcons) {
  Open();
  // The chosen quantity is ignored, since the dialog is only pictured and not answered.
  ui::SelectItemQuantity(common::ItemQuantityQuestion(SampleRow<pmaster::Item>(5), 120, 30), [](uint32_t) {});
  Look();
}

}  // namespace
