# Targets by convention: src/PATH is a library, tests/PATH its test program, bench/PATH its benchmarks, and each source
# in fuzz/PATH a fuzzer. New files are found by themselves.

set(LARGEST_UNIT 80000) # bytes

# Sets `result` to the translation units of the sources at or below `path`, without those in the folders that follow.
# Neighbouring folders share a unit: one of 2,000 lines compiles hardly longer than one of 200, since most of the time goes
# into the same headers and templates. CMake's own unity files hold absolute paths, which would keep work trees from
# sharing ccache.
function(folder_units result path)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/${path}/*.cpp)
  foreach(folder ${ARGN})
    list(FILTER sources EXCLUDE REGEX "^${path}/${folder}/")
  endforeach()

  set(folders)
  foreach(source ${sources})
    cmake_path(GET source PARENT_PATH folder)
    file(SIZE ${CMAKE_SOURCE_DIR}/${source} bytes)
    list(APPEND folders ${folder})
    string(APPEND includes_${folder} "#include \"${source}\"\n")
    string(APPEND bytes_${folder} " + ${bytes}")
  endforeach()
  list(REMOVE_DUPLICATES folders)
  list(SORT folders)

  set(units)
  set(unit_bytes ${LARGEST_UNIT})
  foreach(folder ${folders})
    math(EXPR unit_bytes "${unit_bytes}${bytes_${folder}}")
    if(unit_bytes GREATER LARGEST_UNIT)
      string(REPLACE "/" "." name ${folder})
      set(unit ${CMAKE_BINARY_DIR}/units/${name}.cpp)
      list(APPEND units ${unit})
      math(EXPR unit_bytes "0${bytes_${folder}}")
    endif()
    string(APPEND content_${unit} "${includes_${folder}}")
  endforeach()
  foreach(unit ${units})
    file(CONFIGURE OUTPUT ${unit} CONTENT "${content_${unit}}")
  endforeach()
  set(${result} ${units} PARENT_SCOPE)
endfunction()

# The project's warnings and one of the precompiled headers of compiler.cmake.
function(project_flags target header)
  target_compile_options(${target} PRIVATE ${PROJECT_WARNINGS} -iquote ${CMAKE_SOURCE_DIR}) # for the units
  target_precompile_headers(${target} REUSE_FROM precompiled_${header})
endfunction()

function(module_library name path header optimised_folders)
  folder_units(units src/${path} ${optimised_folders})
  set(optimised)
  foreach(folder ${optimised_folders})
    folder_units(units_of_folder src/${path}/${folder})
    list(APPEND optimised ${units_of_folder})
  endforeach()

  add_library(${name} STATIC ${units})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  project_flags(${name} ${header})
  if(optimised)
    add_library(${name}_optimised OBJECT ${optimised})
    target_compile_options(${name}_optimised PRIVATE -O2)
    target_include_directories(${name}_optimised PRIVATE $<TARGET_PROPERTY:${name},INCLUDE_DIRECTORIES>)
    project_flags(${name}_optimised optimised)
    if(NOT name STREQUAL engine)
      add_dependencies(${name}_optimised records streaming) # their headers are generated
    endif()
    target_sources(${name} PRIVATE $<TARGET_OBJECTS:${name}_optimised>)
  endif()
endfunction()

# Tests run at the top of the project, so "data/…" means the same to them and to the client.
function(discover_tests program)
  gtest_discover_tests(${program} NO_PRETTY_VALUES DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    PROPERTIES TIMEOUT 600)
endfunction()

# The program NAME_tests. Those that use the local world link the whole client, which makes them large: the suite has all
# of them in one program, client_tests, and builds them singly only when asked to.
function(module_tests name path libraries)
  folder_units(units tests/${path})
  if(NOT units)
    return()
  endif()
  add_library(${name}_test_units OBJECT EXCLUDE_FROM_ALL ${units})
  target_link_libraries(${name}_test_units PRIVATE ${libraries} test_support)
  project_flags(${name}_test_units tests)

  add_executable(${name}_tests $<TARGET_OBJECTS:${name}_test_units>)
  target_link_libraries(${name}_tests PRIVATE ${libraries} test_main)
  if(world IN_LIST libraries)
    set_target_properties(${name}_tests PROPERTIES EXCLUDE_FROM_ALL YES)
    target_sources(client_tests PRIVATE $<TARGET_OBJECTS:${name}_test_units>)
  else()
    discover_tests(${name}_tests)
  endif()
endfunction()

function(module_benchmarks name path libraries)
  folder_units(units bench/${path})
  if(NOT units)
    return()
  endif()
  add_executable(${name}_bench EXCLUDE_FROM_ALL ${units})
  target_link_libraries(${name}_bench PRIVATE ${libraries} benchmark::benchmark_main)
  project_flags(${name}_bench tests)
  add_dependencies(benchmarks ${name}_bench)
endfunction()

function(module_fuzzers path libraries)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/fuzz/${path}/*.cpp)
  foreach(source ${sources})
    cmake_path(GET source STEM fuzzer)
    add_executable(${fuzzer} EXCLUDE_FROM_ALL ${source})
    target_link_libraries(${fuzzer} PRIVATE ${libraries})
    target_link_options(${fuzzer} PRIVATE -fsanitize=fuzzer)
    project_flags(${fuzzer} tests)
    add_dependencies(fuzzers ${fuzzer})
  endforeach()
endfunction()

add_custom_target(benchmarks)
add_custom_target(fuzzers)

# module(PATH [REPLIES] [OPTIMISE FOLDER…] USES LIBRARY… [TESTS_USE LIBRARY…])
#   REPLIES   many of its sources read replies of the server
#   OPTIMISE  hot code, which is optimised in every preset
function(module path)
  cmake_parse_arguments(MODULE "REPLIES" "" "OPTIMISE;USES;TESTS_USE" ${ARGN})
  cmake_path(GET path FILENAME name)
  set(header engine)
  if(MODULE_REPLIES)
    set(header replies)
  endif()

  module_library(${name} ${path} ${header} "${MODULE_OPTIMISE}")
  target_link_libraries(${name} PUBLIC ${MODULE_USES})

  set(libraries ${name} ${MODULE_TESTS_USE} test_support)
  module_tests(${name} ${path} "${libraries}")
  module_benchmarks(${name} ${path} "${libraries}")
  module_fuzzers(${path} "${libraries}")
endfunction()
