// Sets the line spacing of the text on its object by the language:
//
//   { "@type": "LocalizedLineSpacing", "preset": { "english": 1.0, "japanese": 1.2 } }

#pragma once

#include "engine/ui/text.h"

namespace ui {

class LocalizedLineSpacing : public engine::Component {
 public:
  void Apply();

 private:
  struct LineSpacing : engine::Block {
    engine::Setting<float> japanese{this, "japanese"}, english{this, "english"}, simplified{this, "simplified"},
        traditional{this, "traditional"}, korean{this, "korean"};
    float Of(const std::string& language) const;  // 0 for other languages
  };

  void Created() override { Apply(); }

  engine::Ref<engine::Text> text{this, "text", engine::OnSelf};
  engine::Nested<LineSpacing> preset{this, "preset"};        // usually set by a style
  engine::Nested<LineSpacing> overwrite{this, "overwrite"};  // 0 uses the preset
};

}  // namespace ui
