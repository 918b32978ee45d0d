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
      CCACHE_MAXSIZE=30G ${CCACHE})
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

# Warnings are errors; a missing member in a designated initialiser means its default.
set(HOUSE_WARNINGS -Wall -Wextra -Werror -Wno-missing-field-initializers)
