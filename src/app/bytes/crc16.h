#pragma once

#include <cstdint>
#include <string_view>

namespace app {

// The reflected checksum with polynomial 0x8005: 0xBB3D for "123456789".
uint16_t Crc16(std::string_view bytes);

}  // namespace app
