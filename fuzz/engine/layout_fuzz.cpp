// Feeds layouts to their parser, since downloaded bundles contain some.

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "support/fuzzer.h"

namespace {

// Builds a view from a parsed layout and runs it for one frame. The view has a plain reference, an
// optional one, a list and a setting, so the keys of a layout reach different ways of binding a
// field.
struct FuzzedView : engine::Component {
  engine::Ref<engine::Button> close{this, "close"};
  engine::Ref<engine::Text> note{this, "note", engine::Optional};
  engine::RefList<engine::Image> tabs{this, "tabs", 2};
  engine::Setting<float> duration{this, "duration"};
};

}  // namespace

std::vector<std::string> fuzz::Seeds() {
  // The first seed has null for the note and a number for the tabs, the second leaves out the
  // button and the duration, and the third names none of the fields but brings components and
  // children of its own.
  return {R"({ "close": { "@name": "Close", "@position": [0, 80, 0] }, "note": null, "tabs": 5, "duration": 0.4 })",
          R"({ "note": { "text": "<b>Hi</b>", "style": { "size": 30 } }, "tabs": [{}, { "@active": false }] })",
          R"({ "@components": [{ "@type": "LayoutElement", "rules": { "width": 30 } }],
     "@children": [{ "@type": "Slider", "@rect": { "anchorMin": [0, 1], "size": [80, 30] } }] })"};
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  engine::FrameLoop loop;
  // Layouts name component types as text, so the types are registered before Build looks them up.
  engine::RegisterComponents<engine::Image, engine::LayoutElement, engine::Slider, engine::Text>();
  engine::Build<FuzzedView>({.layout = engine::Layout::Parse(input)});
  loop.Step();
}
