// Shows the theme's styles and all glyphs, which layouts can name.

#include "engine/io/resources.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "engine/ui/toggle.h"
#include "gallery/gallery.h"
#include "ui/buttons/badge_view.h"
#include "ui/lists/scroll_list_controller.h"

namespace example {

// Serves both the scrolled list in Theme and the full grid in Glyphs, so its two part names have
// to exist in either layout.
struct GlyphTile : engine::Component {
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> name{this, "name"};
};

struct ThemeSheet : engine::Component {
  engine::Ref<engine::Slider> slider{this, "slider"};
  engine::Ref<engine::InputField> input{this, "input"};
  engine::Ref<engine::Toggle> checkbox{this, "checkbox"}, toggle{this, "toggle"};
  engine::Ref<ui::BadgeView> badge{this, "badge"};
  engine::Ref<ui::VerticalScrollView> tiles{this, "tiles"};
};

struct ScriptSheet : engine::Component {
  engine::Ref<engine::Text> heading{this, "heading"};
  engine::RefList<engine::Text> lines{this, "lines"};
};

// The reference list gathers the parts that the layout repeats under one name, so its length is
// the layout's "@count".
struct GlyphSheet : engine::Component {
  engine::RefList<GlyphTile> tiles{this, "tiles"};
};

// Texts in scripts with joined letters, with marks or from right to left, and a title with kerning.
constexpr const char* kLines[] = {"مرحبًا! هل تلعب معي؟ المستوى 12",
                                  "Aldric: אני בדרך (5 דקות)",
                                  "สวัสดี ไปที่ปราสาทกันเถอะ",
                                  "नमस्ते, क्या तुम तैयार हो?",
                                  "Zoe\u0308 n\u0303andu\u0301, Việt Nam, a\u0302\u0301",
                                  "城へ行こう！ 성으로 가자!",
                                  "<color=#ffc04d>Well done</color> 👍🏽 👩\u200d🚀 ❤️ 🇧🇷 😀",
                                  "<b>سيف</b> <i>of Valour</i> +12"};

// Uses the asset's name as both key and caption, so the text under each icon is what a layout has
// to write to get it.
void ShowGlyph(GlyphTile& tile, const engine::AssetPointer& glyph) {
  tile.icon->SetSprite(engine::Glyph(glyph->name));
  tile.name->SetText(glyph->name);
}

TEST_F(Gallery, Theme) {
  auto& sheet = Show<ThemeSheet>();
  sheet.badge->Show(3);
  // The controller is a named variable so that it outlives the picture.
  ui::ScrollListController<GlyphTile, engine::AssetPointer> tiles(*sheet.tiles);
  tiles.SetList(engine::LoadAllResources("Glyphs"), ShowGlyph);
  Look();
}

TEST_F(Gallery, Glyphs) {
  const auto glyphs = engine::LoadAllResources("Glyphs");
  // The number of glyphs is written into the layout, which gives each glyph a tile and keeps the
  // index in the loop below within range. With 12 columns, 30 glyphs would fill two rows and half
  // of a third.
  auto& sheet = Show<GlyphSheet>(
      R"({ "@at": "Fill", "@columns": 12, "@gap": 4, "@grid": [ { "@part": "tiles", "@count": )" +
      std::to_string(glyphs.size()) +
      R"(, "@padding": 4, "@gap": 0, "icon": { "@size": 52 }, "name": { "wraps": false, "overflow": "Shrink" } } ] })");
  for (size_t i = 0; i < glyphs.size(); ++i) ShowGlyph(*sheet.tiles[i], glyphs[i]);
  Look();
}

TEST_F(Gallery, Scripts) {
  // The count comes from kLines, so a text added there gets its own line without a change to the
  // layout.
  auto& sheet = Show<ScriptSheet>(
      R"({ "@style": "dialog", "@column": [
        { "@part": "heading", "@style": ["title", "centered"] }, { "@part": "lines", "@style": "centered", "@count": )" +
      std::to_string(std::size(kLines)) + "} ] }");
  sheet.heading->SetText("AVATAR To Valour, LT. Yvette");
  // Some of the lines carry colour, bold or italic tags, which have to be read as markup, unlike
  // the plain heading above.
  for (size_t i = 0; i < std::size(kLines); ++i) sheet.lines[i]->SetRichText(kLines[i]);
  Look();
}

}  // namespace example
