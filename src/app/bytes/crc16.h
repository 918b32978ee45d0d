#pragma once

#include <cstdint>
#include <string_view>

namespace app {

// CRC-16 with polynomial 0x8005, reflected: 0xBB3D for "123456789".
uint16_t Crc16(std::string_view bytes);

}  // namespace app
