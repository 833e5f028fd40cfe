# room(NAME [LIBRARIES ...] [SOURCES ...]): one library from all .cpp files of the current folder, and from
# generated SOURCES.
#
# Headers are included as "room/path/header.h". A room's include path holds only the rooms that stand
# before it in ROOMS (each reached through a link of its own in the build folder), so an include that
# points upward doesn't compile.
#
# Folders named debug/ (and engine/gui/) hold developer tools, which players don't get.
#
# Folders named tests/ and benchmarks/ hold what their names say: one program each per room. What stands in
# tools/ and program/ are programs of their own, which the room adds itself.

set(ROOM_LINKS ${CMAKE_BINARY_DIR}/rooms)

function(room NAME)
  cmake_parse_arguments(ROOM "" "" "LIBRARIES;SOURCES" ${ARGN})
  set(root ${CMAKE_CURRENT_SOURCE_DIR})
  file(GLOB_RECURSE all CONFIGURE_DEPENDS ${root}/*.cpp)
  room_pick(sources "${all}" EXCLUDE "/(tests|benchmarks|tools|program)/")
  if(NOT VELMORA_DEVELOPER)
    room_pick(sources "${sources}" EXCLUDE "/(debug|gui)/")
  endif()
  list(APPEND sources ${ROOM_SOURCES})
  room_pick(tests "${all}" INCLUDE "/tests/")
  room_pick(benchmarks "${all}" INCLUDE "/benchmarks/")
  if(NOT sources)
    return()  # nothing lives there yet
  endif()

  file(MAKE_DIRECTORY ${ROOM_LINKS}/${NAME})
  file(CREATE_LINK ${root} ${ROOM_LINKS}/${NAME}/${NAME} SYMBOLIC)

  add_library(${NAME} STATIC ${sources})
  target_include_directories(${NAME} PUBLIC ${ROOM_LINKS}/${NAME})
  room_below(${NAME} below)
  target_link_libraries(${NAME} PUBLIC ${below} ${ROOM_LIBRARIES})
  room_precompile(${NAME} "${sources}")

  if(VELMORA_TESTS AND tests)
    find_package(GTest REQUIRED)
    add_executable(${NAME}_tests ${tests})
    target_link_libraries(${NAME}_tests PRIVATE ${NAME} GTest::gmock GTest::gtest_main)
    room_precompile(${NAME}_tests "${tests}")
    include(GoogleTest)
    # One ctest entry per room: its program runs all of the room's tests in one process.
    add_test(NAME ${NAME} COMMAND ${NAME}_tests --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  endif()

  if(VELMORA_BENCHMARKS AND benchmarks)
    find_package(benchmark REQUIRED)
    add_executable(${NAME}_benchmarks EXCLUDE_FROM_ALL ${benchmarks})
    target_link_libraries(${NAME}_benchmarks PRIVATE ${NAME} benchmark::benchmark_main)
    room_precompile(${NAME}_benchmarks "${benchmarks}")
  endif()
endfunction()

# The nearest room below that exists; it brings the ones below it along.
function(room_below NAME RESULT)
  set(found "")
  foreach(room IN LISTS ROOMS)
    if(room STREQUAL NAME)
      break()
    endif()
    if(TARGET ${room})
      set(found ${room})
    endif()
  endforeach()
  set(${RESULT} ${found} PARENT_SCOPE)
endfunction()

# The standard library's headers are parsed once for all rooms. CMake's own precompiled headers name the
# build folder in every command, which keeps checkouts from sharing a compiler cache; these paths are relative.
set(PRECOMPILED precompiled/standard.pch)

function(room_precompile TARGET_NAME SOURCES)
  set(header ${CMAKE_SOURCE_DIR}/cmake/standard.h)
  if(NOT TARGET precompiled)
    string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
    separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}} ${COMMON_FLAGS}")
    add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/${PRECOMPILED}
      COMMAND ${CMAKE_CXX_COMPILER} ${flags} -std=c++20 -x c++-header ${header} -o ${PRECOMPILED}
      DEPENDS ${header} WORKING_DIRECTORY ${CMAKE_BINARY_DIR} VERBATIM)
    add_custom_target(precompiled DEPENDS ${CMAKE_BINARY_DIR}/${PRECOMPILED})
    # The cache looks at this file in place of the precompiled header, whose bytes differ from folder to folder.
    file(SHA256 ${header} content)
    file(WRITE ${CMAKE_BINARY_DIR}/${PRECOMPILED}.sum ${content})
  endif()
  add_dependencies(${TARGET_NAME} precompiled)
  target_compile_options(${TARGET_NAME} PRIVATE "SHELL:-Xclang -include-pch -Xclang ${PRECOMPILED}")
  set_source_files_properties(${SOURCES} PROPERTIES OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${PRECOMPILED})
endfunction()

function(room_pick RESULT FILES MODE PATTERN)
  list(FILTER FILES ${MODE} REGEX ${PATTERN})
  set(${RESULT} ${FILES} PARENT_SCOPE)
endfunction()
