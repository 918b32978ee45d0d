// Messages for testing the connection to the battle server. Members are in wire order.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace realtime::messages {

struct SampleClass {
  int32_t intValue = 0;
  std::string strValue;
  static constexpr const char* Text = "SampleClass: IntValue:{0}, StrValue:{1}";
};

struct SampleStruct {
  float x = 0;
  float y = 0;
  float z = 0;
  static constexpr const char* Text = "SampleStruct: X:{0}, Y:{1}, Z:{2}";
};

struct SampleComposite {
  SampleClass sampleClass;
  std::vector<int32_t> intArray;
  std::vector<SampleStruct> sampleStructs;
  static constexpr const char* Text = "{0}\n{1}\n{2}";
};

}  // namespace realtime::messages
