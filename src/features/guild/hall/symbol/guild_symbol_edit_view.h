// The editor of a guild's symbol. For a new guild it also asks for the name.

#pragma once

#include "engine/ui/text.h"
#include "features/guild/hall/symbol/guild_symbol_edit_node_view.h"
#include "ui/lists/scroll_list_controller.h"

namespace engine {
class InputField;
}

namespace guild {

enum class GuildSymbolEditMode { Formed, Change };

class GuildSymbolEditView : public engine::Component {
 public:
  GuildSymbolEditView();
  ~GuildSymbolEditView() override;

  engine::Task<> Initialize(GuildSymbolEditMode mode);

 private:
  using Symbol = assets::GuildSymbolData;
  using Rows = ui::ScrollListController<GuildSymbolEditNodeView, uint32_t>;
  // One part of the symbol, with its possible values.
  struct Choice {
    uint32_t Symbol::* part;
    std::vector<uint32_t> values;
    Rows rows;
  };

  void SetUpChoice(uint32_t Symbol::* part, std::vector<uint32_t> values, ui::ScrollView& list);
  void Offer(Choice& choice, std::vector<uint32_t> values);
  engine::Task<> LeaveOutMissingPictures();
  void Choose(uint32_t Symbol::* part, uint32_t value);
  void ShowChoices();
  void ShowPrices();

  engine::Task<> Found();
  engine::Task<> ChangeSymbol();

  engine::Ref<ui::VerticalScrollView> symbolList{this, "symbolList"};
  engine::Ref<ui::VerticalScrollView> frameList{this, "frameList"};
  engine::Ref<ui::VerticalScrollView> colorList{this, "colorList"};
  engine::Ref<common::GuildSymbolIconView> preview{this, "preview"};
  engine::Ref<engine::SceneObject> nameRoot{this, "nameRoot"};
  engine::Ref<engine::InputField> inputFieldGuildName{this, "inputFieldGuildName"};
  engine::Ref<engine::Button> buttonFormed{this, "buttonFormed"}, buttonChange{this, "buttonChange"};
  engine::Ref<engine::Text> price{this, "price"};

  bool isNew = false;  // the player founds a guild
  Symbol current;
  std::vector<Choice> choices;
  rx::CompositeDisposable rowSubscriptions;
  const uint32_t formedPrice, changePrice;
};

}  // namespace guild
