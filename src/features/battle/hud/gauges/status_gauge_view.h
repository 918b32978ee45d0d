// An HP gauge. The front gauge jumps to a new value and the back gauge follows slowly, which makes hits visible. A
// boss's gauge is split into stacked bars with different colours.

#pragma once

#include "features/battle/hud/hud_widget.h"

namespace battle {

class StatusGaugeView : public HudWidget {
 public:
  // Returns the index of the bar that contains `value`. A whole number belongs to the full bar below it.
  static int CalcSplitIndex(float value);
  static float CalcSplitRatio(float value);

  void SetupSplitGauge(int split);  // limited by the number of bar colours
  void SetRatio(float ratio, bool isImmediate);
  float GetRatio() const { return totalGaugeRatio; }
  float GetBackGaugeAnimationTime() const { return backGaugeAnimationTime; }

 private:
  void Update() override;
  void Show(float backValue);

  engine::Ref<engine::Image> nextGaugeImage{this, "nextGaugeImage"};
  engine::Ref<engine::Image> backGauge{this, "backGauge", engine::Optional};
  engine::Ref<engine::Image> gauge{this, "gauge"};
  engine::RefList<engine::Image> splitIcons{this, "splitIcons", 0};
  engine::Setting<std::vector<engine::Color>> splitGauges{this, "splitGauges"};  // the lowest bar first
  engine::Setting<float> backGaugeAnimationTime{this, "backGaugeAnimationTime", 0.5f};

  float totalGaugeRatio = 1;
  int splitCount = 1;
  float fromValue = 1, toValue = 1, shownValue = 1;  // values of the back gauge in bars
  float remainTime = 0;
};

// Logs a ratio that is not between 0 and 1.
float ClampGaugeRatio(float ratio);

}  // namespace battle
