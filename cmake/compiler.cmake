# One set of flags for the whole house: the precompiled header only serves sources built with the same ones.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

find_program(CCACHE ccache)
if(CCACHE)
  # Work trees that lie beside each other share what they compiled.
  get_filename_component(beside "${CMAKE_SOURCE_DIR}" DIRECTORY)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_BASEDIR=${beside} CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_INODECACHE=1 CCACHE_MAXSIZE=30G ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# Headers that nearly every source reads, parsed once.
add_library(precompiled OBJECT ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
target_compile_options(precompiled PRIVATE -fpch-preprocess)
target_precompile_headers(precompiled PRIVATE
  <algorithm> <any> <array> <chrono> <coroutine> <cstdint> <deque> <exception> <filesystem> <functional> <map> <memory>
  <mutex> <optional> <ranges> <set> <span> <sstream> <stdexcept> <string> <string_view> <tuple> <type_traits>
  <typeindex> <unordered_map> <unordered_set> <utility> <variant> <vector>
  <glm/gtc/quaternion.hpp> <glm/mat4x4.hpp> <glm/vec2.hpp> <glm/vec3.hpp> <glm/vec4.hpp>
  <google/protobuf/message.h> <google/protobuf/map.h> <google/protobuf/repeated_field.h>)

# The same with the player's stored data, which nearly every reply of the server brings with it: 3 s for a source that
# includes a reply, 0.9 s with this header. Sources without replies take 0.4 s longer, so each room has its choice.
add_library(precompiled_replies OBJECT EXCLUDE_FROM_ALL ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
target_compile_options(precompiled_replies PRIVATE -fpch-preprocess)
target_precompile_headers(precompiled_replies PRIVATE
  $<TARGET_PROPERTY:precompiled,PRECOMPILE_HEADERS> <proto/stored_data.pb.h>)
target_link_libraries(precompiled_replies PRIVATE records)

# Warnings are errors; a missing member in a designated initialiser means its default. When g++ 12 optimises, it sees
# overflows in joined strings where there are none; the sanitizers know better.
set(HOUSE_WARNINGS -Wall -Wextra -Werror -Wno-missing-field-initializers
    -Wno-array-bounds -Wno-restrict -Wno-stringop-overflow)
